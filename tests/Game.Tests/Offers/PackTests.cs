/*
 * Plays the offers that depend on the player's progress in the running game. A test first brings
 * about the state that calls up an offer, such as an empty wheel, a reached building point or a
 * lost level, then buys by tapping as a player would, and checks what was paid and whether the way
 * to the offer is gone. The steps of a test build on one another, since stocks, open windows and
 * the clock carry over from one to the next. The rules that are plain functions are checked in a
 * second class that needs no running game.
 */
using Dwellory.Tools;
using Game.Tests.Store;

namespace Game.Tests.Offers;

/// <summary>The offers that come with the player's progress, each from its place.</summary>
public sealed class PackTests : OfferGame
{
    static StarterPackModel Starter => StarterPackModel.Instance;

    /// <summary>
    /// The same tap on the spin button leads to two different windows: to the gift as long as it is
    /// unsold, and to the common purchase notice afterwards. The wheel therefore has to be run dry
    /// twice.
    /// </summary>
    [Fact]
    public void A_dry_wheel_offers_its_gift_once_and_then_the_plain_pack()
    {
        var reports = new StoreReports(Server);
        OpenDryWheel();
        EffectManager.Instance.SpinEffectBuildCoin(1, 200);
        Tap(WheelRun.SpinButton);
        // The coin effect was started just before the tap, so it is still under way when the gift
        // comes up and has to be invisible by then.
        Assert.Equal(0, UIRoot.Instance.EffectRoot.FindDeep("CoinText")!.Parent!.Alpha);
        var closed = 0;
        Expect<UISpinSpecialGiftMianController>().CloseCallback += () => closed++;
        Shoot("Offers_DryWheel");
        Tap("Root/CloseButton");
        Assert.Equal(1, closed);
        CloseAllBut<UISpinController>();
        Shoot("Offers_WheelButtons");

        Tap("UISpinSpecialGiftButton(Clone)/Root");
        Expect<UISpinSpecialGiftMianController>().CloseCallback += () => closed++;
        Buy(1, (401, 200, "x200"));
        // The callback was hooked up again on the second window. The count stays at the one from
        // the close button, so a purchase must not run it.
        Assert.Equal(1, closed);
        Assert.Null(Aim.At("UISpinSpecialGiftButton(Clone)/Root"));
        Assert.Contains(UISpinController.Shown!.Node.GetAllInTree<Label>(hidden: false), static label => label.Text.Contains("+80"));

        OpenDryWheel();
        Tap(WheelRun.SpinButton);
        Expect<UICommonNoticeBuyPropsController>();
        Buy(1, (401, 250, "x250"));
        Expect<UIWorldMainController>();
        // The rows follow the order of the steps above. The gift leaves a click and no success,
        // while the plain pack leaves both.
        reports.Assert("SpinStarterPack Click Success", """
            SpinStarterPack ShowIcon lobby auto
            SpinStarterPack ShowIcon lobby
            Click Unknown spin_gift
            Click SpinNotEnough spinenergy_pack 1000001
            Success SpinNotEnough spinenergy_pack 250xSpin 401 paid
            """);
    }

    /// <summary>
    /// Only the configured point brings the gift: ten points further answers false, and so does the
    /// right point once the gift has been bought.
    /// </summary>
    [Fact]
    public void The_friend_tree_s_gift_comes_with_its_point_and_never_again()
    {
        var point = Config.Common.GlobalConfig.FriendTreeSpecialGiftUnlockCondition;
        OfferRun.MakeRegular();
        Assert.False(SalePackModel.Instance.OnUnlockBuildingPoint(point + 10));
        Assert.True(SalePackModel.Instance.OnUnlockBuildingPoint(point));
        // Half a day passes before the tap, so the button must outlast the moment at which the
        // point was reached.
        WaitDays(0.5);
        Tap("UIFriendTreeSpecialGiftButton/Root");
        Expect<UIFriendTreeSpecialGiftController>();
        Buy(1, (601, 100, "x100"), (101, 50, "x50"));
        Assert.Null(Aim.At("UIFriendTreeSpecialGiftButton/Root"));
        Assert.False(SalePackModel.Instance.OnUnlockBuildingPoint(point));
    }

    [Fact]
    public void The_starter_pack_pops_up_once_a_day_and_ends_on_its_last_second()
    {
        // Before the player is made regular there is no pack, not even for one who asks for it.
        Assert.False(Starter.TryOpenDialog(isAuto: false));
        OfferRun.MakeRegular(withStarterPack: true);
        Assert.Equal(3 * 86_400_000, Starter.GetLeftTime());
        // Select is lazy, so the three calls run in this order while the assertion reads them. The
        // first automatic opening succeeds, the second on the same day is refused, and one at the
        // player's wish is still granted.
        Assert.Equal([true, false, true], new[] { true, true, false }.Select(Starter.TryOpenDialog));
        // Completing LevelIds.Of(1, 16) does not lift the refusal of the day, but LevelIds.Of(1,
        // 30) does, so the pack can pop up a second time on the same day.
        Starter.OnCompleteLevel(1, LevelIds.Of(1, 16));
        Assert.False(Starter.CheckIfCanOpen(isAuto: true));
        Starter.OnCompleteLevel(1, LevelIds.Of(1, 30));
        Assert.True(Starter.TryOpenDialog(isAuto: true));

        Starter.OpenWindowWithCheck(isAuto: false);
        // The skip is as long as the whole time left that was read above, so the clock stands
        // right at the end, where the pack can still open. After 2.5 more seconds it can't, even
        // on request, and the open window has gone by itself.
        Server.Skip(TimeSpan.FromDays(3));
        Assert.True(Starter.CheckIfCanOpen(isAuto: true));
        PlaySeconds(2.5f);
        Assert.False(Starter.CheckIfCanOpen(isAuto: false));
        Assert.Null(Shown);
    }

    [Fact]
    public void A_boost_out_of_the_starter_pack_joins_the_level_for_which_it_was_bought()
    {
        const int Boost = (int)BoostTypeEnum.E_SupperCook;
        OfferRun.MakeRegular(withStarterPack: true);
        Player.PassLevel(1, LevelIds.Of(1, 19));
        // With none in stock, the tap on the boost leads to a purchase.
        Player.SetResourceAmount(Boost, 0, false);
        GameMain.App.WorldMgr.OpenStartUIWithMapId(1, -1);
        PlaySeconds(1);
        Tap("MiddleBG/Boost1");
        StoreRun.Buy("Card1/BuyButton");
        StoreRun.Collect();
        Expect<CookingLevelStartUIController>();
        Tap("ButtonGroup/PlayButton");
        // The level's result can be read only when the level has been loaded and is ready.
        GameRun.PlayUntil(static () => GameGuideManager.Instance.LevelCollection is { SceneFsmGame.IsReady: true });
        // The stock began at zero, so the 2 are what the purchase brought, less what the level
        // took at its start.
        Assert.Equal((true, 2), (GameGuideManager.Instance.LevelCollection!.LevelResult.UseSuperCookBoost, Player.GetResourceAmount(Boost)));
    }

    [Fact]
    public void A_level_that_is_lost_offers_the_boost_that_would_have_saved_it()
    {
        var reports = new StoreReports(Server);
        OfferRun.MakeRegular();
        // The bundles are meant for boosts that the player lacks, so both stocks are emptied
        // before the level is entered.
        Player.SetResourceAmount((int)BoostTypeEnum.E_Resurgence, 0, false);
        Player.SetResourceAmount((int)BoostTypeEnum.E_AddCustomer, 0, false);
        var level = GameRun.Enter(LevelIds.Of(1, 12));
        Assert.False(MoreguestBundleModel.Instance.GetOpenState(BoostTypeEnum.E_SupperCook, level.LevelResult));
        // More guests save only a level that is nearly won.
        var nearlyWon = new LevelResult(level);
        // The success is forced on a separate result made from the level. The running level itself
        // stays unwon and can be lost below.
        nearlyWon.DebugForceSuccess();
        Assert.Equal((false, true), (IsOffered(level.LevelResult), IsOffered(nearlyWon)));
        GameRun.PlayUntil(static () => Habits.TopWindow is UICookingMoreguestController);
        Shoot("Offers_FailBundle");
        // The 3600 of resource 302 appear in the report below as 3600000, a thousand times as
        // much.
        Pays(static () => StoreRun.Buy("Root/GetBuy"), new(8, 5), new(101, 60), new(302, 3600));
        // The window stays open after the purchase and only its buy button goes.
        Expect<UICookingMoreguestController>();
        Assert.Null(Aim.At("Root/GetBuy"));
        Player.SetResourceAmount((int)BoostTypeEnum.E_Resurgence, 1, false);
        Assert.False(MoreguestBundleModel.Instance.GetOpenState(BoostTypeEnum.E_Resurgence, level.LevelResult));
        reports.Assert("Click Got Success", """
            Click FailBundle fail_heart 1000016
            Got 5xBoost 8
            Got 60xDiamond
            Got 3600000xEnergyInfinite
            """);

        static bool IsOffered(LevelResult result) => MoreguestBundleModel.Instance.GetOpenState(BoostTypeEnum.E_AddCustomer, result);
    }

    /// <summary>
    /// Closes from the top down until T is on top. T must already be open underneath, because with
    /// no window left the loop would fail on null. The half second lets windows that are still on
    /// their way arrive first.
    /// </summary>
    static void CloseAllBut<T>()
    {
        PlaySeconds(0.5f);
        while (Habits.TopWindow is not T)
            Habits.TopWindow!.Close();
    }
}

public sealed class OfferRuleTests
{
    /// <summary>
    /// The coin limit is a share of the goal: with 80, a score of 80 out of 100 passes and 79 does
    /// not, although only 21 are missing. The limits for dishes and happy guests are gaps: 17 of 20
    /// lacks 3 and passes, 16 lacks 4 and fails. A goal of zero counts as nearly won.
    /// </summary>
    [Theory]
    [InlineData(GamePassTypeEnum.E_Coin, 79, 100, false)]
    [InlineData(GamePassTypeEnum.E_ComboCoin, 80, 100, true)]
    [InlineData(GamePassTypeEnum.E_Coin, 0, 0, true)]
    [InlineData(GamePassTypeEnum.E_Dish, 17, 20, true)]
    [InlineData(GamePassTypeEnum.E_Dish, 16, 20, false)]
    [InlineData(GamePassTypeEnum.E_Happy, 18, 20, true)]
    [InlineData(GamePassTypeEnum.E_Happy, 17, 20, false)]
    public void The_fail_bundle_needs_a_level_that_was_nearly_won(GamePassTypeEnum goal, int score, int needed, bool shows) =>
        Assert.Equal(shows, MoreguestBundleModel.IsNearlyWon(
            new() { CoinDifference = 80, DishDifference = 3, HappyDifference = 2 }, goal, score, needed));

    /// <summary>
    /// The first lines get a row each and the rest are filled up in twos. Of 7 lines with 2 alone,
    /// 5 remain, which gives 1 1 2 2 1. Asking for more lone lines than there are gives no empty
    /// rows.
    /// </summary>
    [Theory]
    [InlineData(7, 0, "2 2 2 1")]
    [InlineData(7, 1, "1 2 2 2")]
    [InlineData(7, 2, "1 1 2 2 1")]
    [InlineData(1, 3, "1")]
    public void The_first_lines_of_a_sale_stand_alone(int lines, int alone, string rows) =>
        Assert.Equal(rows, string.Join(' ', OfferCard.RowLengths(lines, alone, 2)));
}
