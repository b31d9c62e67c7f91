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
        Assert.Equal("x2", tag.Text);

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
        Assert.Equal((energy + 2 * reward, 10), (Player.SpinEnergy, Kitchen.GetTotalCurrencyNum()));
    }

    [Fact]
    public void The_hut_sale_says_why_it_can_neither_show_nor_sell()
    {
        OpenSale();
        var needs = HomeMap.Point(3300130).Config.OpenValueList;
        var diner = needs[0];
        needs[0] = "3101680"; // not built yet
        Tap("LookButton");
        needs[0] = diner;
        Confirm("UI_activity_beach_party_txt1", "Summer_Locked");
        FetchesArtFirst("LookButton", "Summer_Fetch");
        Shoot("Summer_Preview");
        Tap("GoBackButton");

        ClosePopups();
        OpenSale();
        try
        {
            (APIManager.NextDoor, Machine.IsOnline) = (null, false);
            PlayUntil(static () => !APIManager.Instance.HasNetwork);
            Tap("Card1/BuyButton");
            Confirm("UI_store_common_offlineerr_text", "Summer_Offline");
            PlaySeconds(1);
            Assert.Null(Sheet.Shown);
            Assert.IsType<UIBeachPartyActivityBuildingSaleController>(Habits.TopWindow);
        }
        finally
        {
            Machine.IsOnline = true;
        }

        static void OpenSale() => Tap(OpenStart().Node.GetInTree<UIBeachPartyActivityBuildingSaleEntryController>()!.Part("Root"));
    }

    static UIActivityRestaurantStartUIController OpenStart()
    {
        Tap("UIActivityRestaurantButton/Root");
        PlaySeconds(1);
        return Assert.IsType<UIActivityRestaurantStartUIController>(Habits.TopWindow);
    }
}
