/*
 * Walks through the windows around the summer kitchen by tapping, as a player would: the start
 * window, the sale of buildings and buffs, the party and the reward after a level. The constructor
 * brings every test to the middle of the event's first day with no popups open. OpenStart is the
 * way in, and the sale is reached from there.
 */
using Dwellory.Tools;
using static Game.Tests.Samples.LevelEventSamples;

namespace Game.Tests.Activities;

/// <summary>What is sold and offered around the summer kitchen.</summary>
public sealed class SummerOfferTests : LevelEventGame
{
    public SummerOfferTests()
    {
        OfferRun.MakeRegular();
        ComeBackOn(SummerDay + 0.5);
        ClosePopups();
    }

    [Fact]
    public void A_buff_bought_at_the_start_window_multiplies_the_shells_and_a_video_doubles_the_spin_energy()
    {
        var start = OpenStart();
        var tag = start.Node.GetInTree<UIActivityRestaurantMultipleTagController>()!.Part<Label>("Root/MulitpleText");
        Assert.Equal("", tag.Text);
        Tap("Boost1");
        Shoot("Summer_Column");
        Tap(start.Node.GetInTree<UIBeachPartyActivityBuildingSaleEntryController>()!.Part("Root"));
        StoreRun.Buy("Card2/BuyButton");
        StoreRun.Collect();
        PlaySeconds(1.5f);
        Shoot("Summer_Doubled");
        // The label was found before the purchase, so the window that is already open must update
        // itself.
        Assert.Equal("x2", tag.Text);

        // The energy is read after the level has started, so the later difference holds only what
        // the win and the video brought.
        var (level, energy) = (StartLevel(), Player.SpinEnergy);
        level.SceneFsmGame.OnGameWin();
        PlayUntil(IsOpen<UICookingCompleteRewardController>);
        var reward = Windows.GetOpenWindow<UICookingCompleteRewardController>()!.TotalSpinEnergyReward;
        PlaySeconds(1.2f);
        Shoot("Summer_Drop");
        Tap("ButtonGroup/WatchButton");
        PlayUntil(static () => Sheet.Shown is BreakSheet);
        PlayUntil(static () => Sheet.Shown is null);
        PlaySeconds(2);
        Shoot("Summer_Video");
        Tap("ConfirmButton");
        Settle();
        Assert.Empty(Player.StorageCook.ActivityLevelSpinRewardInfoMap);
        ComeBackOn(SummerDay + 0.5001); // the server's count
        // The video pays the reward a second time, hence twice. The shells are the usual 5 doubled
        // by the bought buff.
        Assert.Equal((energy + 2 * reward, 10), (Player.SpinEnergy, Kitchen.GetTotalCurrencyNum()));
    }

    [Fact]
    public void Sale_and_party_say_why_a_hut_can_not_be_shown_or_sold()
    {
        OpenSale();
        PreviewsAfterBothNotices("LookButton", point: 3300130);
        Tap("GoBackButton");

        ClosePopups();
        Windows.OpenWindow<UIBeachPartyActivityMainUIController>();
        PreviewsAfterBothNotices("PreviewButton", point: 3300110);
        Tap("GoBackButton");

        ClosePopups();
        OpenSale();
        (APIManager.NextDoor, Machine.IsOnline) = (null, false);
        // The game needs a moment to notice that it is offline; a tap before that would not meet
        // the notice.
        PlayUntil(static () => !APIManager.Instance.HasNetwork);
        Tap("Card1/BuyButton");
        Confirm("UI_store_common_offlineerr_text", "Summer_Offline");
        PlaySeconds(1);
        Assert.Null(Sheet.Shown);
        Assert.IsType<UIBeachPartyActivityBuildingSaleController>(Habits.TopWindow);

        static void OpenSale() => Tap(OpenStart().Node.GetInTree<UIBeachPartyActivityBuildingSaleEntryController>()!.Part("Root"));
    }

    static void PreviewsAfterBothNotices(string button, int point)
    {
        var needs = HomeMap.Point(point).Config.OpenValueList;
        // The test adds a condition to the configuration itself, which makes the hut locked. It is
        // taken out again right after the tap, so that the next try gets past the lock to the
        // second notice, about art that must be fetched first.
        needs.Add("3300410"); // the fairground's tent, which is not built
        Tap(button);
        needs.RemoveAt(needs.Count - 1);
        Confirm("UI_activity_beach_party_txt1", "Summer_Locked");
        FetchesArtFirst(button, "Summer_Fetch");
        Assert.IsType<UIExitPreviewActivityStateController>(Habits.TopWindow);
    }

    static UIActivityRestaurantStartUIController OpenStart()
    {
        Tap("UIActivityRestaurantButton/Root");
        PlaySeconds(1);
        return Assert.IsType<UIActivityRestaurantStartUIController>(Habits.TopWindow);
    }
}
