/*
 * Plays the calendar by real taps, with one helper for each stop. The helpers must run in the
 * order of the first test, for the waits add up to the days 0, 1, 5, 11, 17, 21 and 35, and a stop
 * leaves behind what the next one finds, such as sold offers and an open wheel. They share the
 * reports: an expected list holds what came since the last Assert or Forget, limited to the kinds
 * named in its first argument. Buy compares the card with the goods received.
 */
using Dwellory.Tools;
using Game.Tests.Store;

namespace Game.Tests.Offers;

/// <summary>
/// Through the six weeks of the calendar: every offer opens, is reached from its place, pays what its window showed,
/// and tells the analytics so.
/// </summary>
public sealed class CalendarWalkTests : OfferGame
{
    /// <summary>
    /// Collects what the game tells the server's analytics; a helper that checks nothing at its end
    /// forgets them for the next.
    /// </summary>
    readonly StoreReports reports;

    public CalendarWalkTests() => reports = new(Server);

    [Fact]
    public void Every_offer_of_the_calendar_is_reached_bought_and_paid()
    {
        OfferRun.MakeRegular(withStarterPack: true);
        Player.SetResourceAmount(990007, 1, false); // the spin gift is over
        // A restart without a day gone by, so that the home comes up with the calendar and the
        // player set above.
        WaitDays(0);
        StarterPack();
        DoublePetals();
        WaitDays(1);
        DoublePetalsOfTheNextDay();
        WaitDays(4);
        NightMarket();
        WaitDays(6);
        MarketDay();
        WaitDays(6);
        FreshBreeze();
        WaitDays(4);
        CloverPurse();
        // Follows without a wait, since clovers and pumpkins are on sale on the same day.
        Pumpkins();
        WaitDays(14);
        BeachParty();
    }

    [Fact]
    public void Four_tiles_share_the_right_edge_and_the_sale_pops_up_after_a_won_level()
    {
        // The point is read from the config, so the test builds just as far as the sale asks.
        var point = Config.Common.GlobalConfig.FriendTreeSpecialGiftUnlockCondition;
        OfferRun.MakeRegular();
        HomeMap.BuildUpTo(point);
        HomeMap.TakeRewards();
        // Day 11 is also the one on which the walk visits the market day.
        WaitDays(11);
        SalePackModel.Instance.OnUnlockBuildingPoint(point);
        CloseAll();
        Shoot("Offers_Lobby");
        var main = Windows.GetUIWindow<UIWorldMainController>()!;
        var tiles = main.Part("RightGroup/FunctionGroup").GetAllInTree<Button>(hidden: false).ToList();
        Assert.Equal(4, tiles.Count);
        // Aim finds the spot where a tile can be tapped; its height must lie between 170 and 510
        // for the four to fit the edge.
        Assert.All(tiles, static tile => Assert.InRange(Aim.At(tile.Node)!.Value.Y, 170, 510));

        var world = GameMain.App.WorldMgr;
        // Other popups would come first or cover the sale, so only its own step is left.
        world.PopupSteps.RemoveAll(static step => step.Name != "CheckSaleBag");
        UIRoot.Instance.Run(world.Check);
        // Without a won level the same check must open nothing; only after the flag is set does
        // the sale come up.
        Expect<UIWorldMainController>();
        world.IsLastLevelSuccess = true;
        UIRoot.Instance.Run(world.Check);
        Expect<SpecialOffer2Controller>();
    }

    void DoublePetals()
    {
        // The wheel has no spins left, so the tap on its button opens the offer instead of turning
        // it.
        OpenDryWheel();
        Tap(WheelRun.SpinButton);
        Expect<UIDoubleFlowerActivityController>();
        // Times are counted in seconds: 86400 are the 24 hours on the card.
        Buy(1, (10203, 86400, "24h"), (401, 250, "x250"));
        // After one purchase the offer no longer opens by itself, though it can still be bought
        // from its tile.
        Assert.False(DoubleFlowerActivityModel.Instance.OpenActivityWindowWithCheck(null));
        // Drops the first purchase, so that the list below tells of exactly one.
        reports.Forget();
        Tap("UIDoubleFlowerActivityButton(Clone)/Root");
        Expect<UIDoubleFlowerActivityController>();
        Buy(1, (10203, 86400, "24h"), (401, 250, "x250"));
        // Two purchases are the limit of the day; the tile goes with the second.
        Assert.Null(Aim.At("UIDoubleFlowerActivityButton(Clone)/Root"));
        reports.Assert("Click Success SpinDecorationCollect", """
            Click FlowerBundle double_petals 1.99 doublepetals0
            Success FlowerBundle double_petals 86400xBoost 10203 doublepetals0 paid
            Success FlowerBundle double_petals 250xSpin 401 doublepetals0 paid
            SpinDecorationCollect GetDoubleFlower doublepetals0 bundle
            """);
    }

    /// <summary>The day before was sold out. It takes nothing from this one, which sells as many.</summary>
    void DoublePetalsOfTheNextDay()
    {
        WheelRun.Open();
        Tap("UIDoubleFlowerActivityButton(Clone)/Root");
        Expect<UIDoubleFlowerActivityController>();
        Buy(1, (10203, 86400, "24h"), (401, 250, "x250"));
        // The tile stays after one purchase. Had the two of the day before been counted, it would
        // be gone.
        Assert.NotNull(Aim.At("UIDoubleFlowerActivityButton(Clone)/Root"));
        reports.Forget();
    }

    void CloverPurse()
    {
        Tap("UIOpenTreasureBoxActivityButton/Root");
        Expect<UIOpenTreasureBoxActivityMainController>();
        Shoot("Offers_Chests");
        Tap("UIGreenNotesButton/Root");
        Expect<UIGreenNotesSaleController>();
        // The last line is a bonus for the first purchase of a card: the second purchase of card 1
        // comes without its 30, while card 2 still brings its own 80.
        Buy(1, (901, 100, "x100"), (101, 70, "x70"), (901, 30, "x30"));
        Buy(1, (901, 100, "x100"), (101, 70, "x70"));
        Buy(2, (901, 280, "x280"), (101, 160, "x160"), (901, 80, "x80"));
        Tap("UIGreenNotesSale/Root/CloseButton");
        // Success is among the kinds looked for but not in the list, so the test also holds that
        // these purchases send no such report.
        reports.Assert("BanknotePack Click Success", """
            BanknotePack ShowIcon lobby
            Click Sale clovers 1.99 cloverpurse0
            Click Sale clovers 1.99 cloverpurse0
            Click Sale clovers_2 4.99 cloverpurse0
            """);
    }

    void Pumpkins()
    {
        const int Tent = 33004108;
        Tap("UIHalloweenBundleButton/Root");
        LookAtBuilding("Offers_TentPreview");
        // The preview has left the window, so it has to be opened from its tile again.
        Tap("UIHalloweenBundleButton/Root");
        Expect<UIHalloweenBundleController>();
        Buy(1, (901, 40, "x40"), (101, 50, "x50"));
        // One of the two purchases doesn't earn the tent; the button to claim it comes only with
        // the second.
        Assert.Null(Aim.At("Extra/ClaimButton"));
        Buy(2, (901, 150, "x150"), (101, 230, "x230"), (7, 3, "x3"));
        Shoot("Offers_TentEarned");
        Tap("Extra/ClaimButton");
        Assert.False(HomeMap.Map.IsBuildingLock(Tent));
        PlaySeconds(3);
        Shoot("Offers_TentPlaced");
        // Being unlocked is not enough: the tent must also stand on its building point as the
        // current building.
        Assert.Equal(Tent, HomeMap.Map.FindBuilding(Tent)!.BuildingPoint.CurrentBuilding!.Id);
        Assert.False(HalloweenBundleModel.Instance.IsActivityOpened());
        reports.Assert("HalloweenBundle Click Success", """
            HalloweenBundle ShowIcon lobby
            HalloweenBundle ShowIcon lobby
            Click Sale pumpkins_1 0.99 pumpkins0
            HalloweenBundle PopPurchaseSuccess pumpkins0 29
            Click Sale pumpkins_3 4.99 pumpkins0
            HalloweenBundle PopPurchaseSuccess pumpkins0 31
            """);
    }

    void BeachParty()
    {
        const string Party = "UIBeachPartyActivityButton/Root";
        // Ends the pause between popups, so that the first tap on the party leads to the hut sale.
        // The second tap, after the preview, opens the party itself.
        JobModule.Instance.StopJob(JobType.ActivityPopCD_BeachPartyBuildingSale);
        Tap(Party);
        Expect<UIBeachPartyActivityBuildingSaleController>();
        LookAtBuilding("Offers_HutPreview");
        Tap(Party);
        var tiles = Expect<UIBeachPartyActivityMainUIController>().Node.GetInTree<RestaurantActivityButtonListController>()!;
        Shoot("Offers_Party");

        Tap(tiles.Find<UIBeachPartyActivityBuildingSaleEntryController>()!.Part("Root"));
        Expect<UIBeachPartyActivityBuildingSaleController>();
        // The last line is the factor for shells. Its amount of 0 keeps it out of the goods Pays
        // expects, so only its text is compared here, and the factor is checked below.
        Buy(1, (101, 200, "x200"), (1, 3, "x3"), (10202, 0, "x3"));
        Assert.False(HomeMap.Map.IsBuildingLock(33001306));
        Assert.Equal(3, BuffModel.Instance.CalculateResourceBuffFactor(ConstDefine.RESOURCE_SHELL));

        Tap(tiles.Find<UIBeachPartyActivitySaleEntryController>()!.Part("Root"));
        Expect<UIBeachPartyActivitySaleController>();
        // Shells are compared by the total of the party's currency, to show that bought ones count
        // there too. It grows by 120 and not by 360, so the factor of 3 doesn't apply to a
        // purchase.
        var earned = ActivityRestaurantModel.Instance.GetTotalCurrencyNum();
        Buy(2, (801, 120, "x120"), (101, 160, "x160"));
        Assert.Equal(earned + 120, ActivityRestaurantModel.Instance.GetTotalCurrencyNum());

        Tap("UILevelPropRushButton/Root");
        Expect<UILevelPropRushController>();
        Buy(1, (1, 6, "x6"), (101, 240, "x240"), (302, 3600, "1h"));
        // The basket sells once a day, so its tile goes with the first purchase.
        Assert.Null(Aim.At("UILevelPropRushButton/Root"));
        // The shell factor has no Success line, only the diamonds and boosts do, and the basket is
        // reported by its click alone.
        reports.Assert("PropRushPack Click Success", """
            Click Sale beach_huts 4.99 beachhuts0
            Success Sale beach_huts 200xDiamond 101 beachhuts0 paid
            Success Sale beach_huts 3xBoost 1 beachhuts0 paid
            Click Sale beach_chest 4.99 beachshells0
            Success Sale beach_chest 120xBoost 801 beachshells0 paid
            Success Sale beach_chest 160xDiamond 101 beachshells0 paid
            PropRushPack ShowIcon lobby
            Click Sale prop_rush 2.99 rushbasket0
            """);
    }

    /// <summary>
    /// Needs an open offer with a button for the preview, and ends in the home without that offer:
    /// callers must open it again.
    /// </summary>
    static void LookAtBuilding(string picture)
    {
        Tap("LookButton");
        PlaySeconds(1.5f);
        Expect<UIExitPreviewActivityStateController>();
        Shoot(picture);
        Tap("GoBackButton");
    }

    void StarterPack()
    {
        Tap("UIStarterPackButton/Root");
        Expect<UIStarterPackController>();
        Buy(1, (101, 400, "x400"), (401, 200, "x200"), (1, 3, "x3"), (7, 3, "x3"), (6, 3, "x3"));
        Expect<UIWorldMainController>();
        Assert.Null(Aim.At("UIStarterPackButton/Root"));
        // The seconds left depend on how long the test took, so they are read from the store's
        // data and put into the expected text. Of the three days, 259,200 seconds, at most 60 may
        // have passed.
        var left = int.Parse(StoreUIModel.Instance.biExtraData.data2);
        Assert.InRange(3 * 86_400 - left, 0, 60);
        reports.Assert("Game Click Got", $"""
            Game StarterpackFrommainui
            Game StarterpackClickbuy starter_pack
            Game StarterPackPurchase starter_pack
            Click StarterPack starter_pack 1000016 {left}
            Got 400xDiamond starter_pack paid
            Got 200xSpin starter_pack paid
            Got 3xBoost 1 starter_pack
            Got 3xBoost 7 starter_pack
            Got 3xBoost 6 starter_pack
            Game StarterpackBuysuc starter_pack
            """);
    }

    void NightMarket()
    {
        Tap("NightMarketButton/Root");
        Expect<SpecialOffer1Controller>();
        Buy(1, (101, 170, "x170"), (6, 3, "x3"), (7, 2, "x2"));
        Tap("Root/CloseButton");
        // The night market sells in steps: opened again, the same card holds the next goods. In
        // the reports the id goes from nightmarket0_0 to nightmarket0_1.
        Tap("NightMarketButton/Root");
        Expect<SpecialOffer1Controller>();
        Buy(1, (101, 340, "x340"), (9, 3, "x3"), (8, 3, "x3"), (302, 7200, "2h"));
        // With the last step sold the window closes by itself, and the tile goes too.
        Expect<UIWorldMainController>();
        Assert.Null(Aim.At("NightMarketButton/Root"));
        reports.Assert("Sale", """
            Sale ShowIcon nightmarket0_0 lobby
            Sale PopMain nightmarket0_0 lobby
            Sale Purchase nightmarket0_0 lobby special_sale_3
            Sale PopPurchaseSuccess nightmarket0_0 lobby
            Sale PopMain nightmarket0_1 lobby
            Sale Purchase nightmarket0_1 lobby special_sale_4
            Sale PopPurchaseSuccess nightmarket0_1 lobby
            """);
    }

    void MarketDay()
    {
        Tap("HolidaySaleButton/Root");
        Expect<SpecialOffer2Controller>();
        Buy(1, (101, 250, "x250"), (1, 3, "x3"), (2, 3, "x3"));
        Shoot("Offers_SoldOut");
        // The two cards are sold side by side: the first loses its button, while the window stays
        // open for the second.
        Assert.Null(Aim.At("Card1/BuyButton"));
        reports.Forget();
        // The 7200 seconds read as 2h on the card. The Got report gives them in milliseconds, as
        // 7200000, the Success report in seconds.
        Buy(2, (101, 500, "x500"), (3, 5, "x5"), (302, 7200, "2h"));
        Expect<UIWorldMainController>();
        // Until it is paid, the second of a pair goes by the id of the first.
        reports.Assert("Sale Click Got Success", """
            Sale Purchase marketday0_0 lobby special_sale_2
            Click SaleSegmentation special_sale_2 marketday0_0
            Got 500xDiamond
            Got 5xBoost 3
            Got 7200000xEnergyInfinite
            Success SaleSegmentation special_sale_2 500xDiamond 101 paid
            Success SaleSegmentation special_sale_2 5xBoost 3 paid
            Success SaleSegmentation special_sale_2 7200xEnergyInfinite 302 paid
            Sale PopPurchaseSuccess marketday0_1 lobby
            """);
    }

    void FreshBreeze()
    {
        OpenDryWheel();
        Tap(WheelRun.SpinButton);
        Expect<UINewYearBuyEnergyController>();
        // Declining must not use up the offer: the next tap on the dry wheel has to bring it back.
        Tap("Root/CloseButton");
        Expect<UISpinNoticeGetEnergyBuyVideoController>().Close(); // who declines is told what costs nothing
        reports.Forget();
        Tap(WheelRun.SpinButton);
        Expect<UINewYearBuyEnergyController>();
        Buy(1, (401, 300, "x300"));
        Expect<UIWorldMainController>();
        reports.Assert("Sale Click Success", """
            Sale PopMain freshbreeze0 spin
            Sale Purchase freshbreeze0 spin 22
            Click SpinSale season_spin_1 1.99 freshbreeze0
            Success SpinSale season_spin_1 300xSpin 401 freshbreeze0 paid
            Sale PopPurchaseSuccess freshbreeze0 spin season_spin_1
            """);
        // The purchase led back to the home, so the wheel is opened again to reach the button
        // beside it.
        WheelRun.Open();
        Shoot("Offers_BreezeButton");
        var flag = Stage.Root.GetInTree<NewYearBuyButtonController>()!.Part("Root/Flag");
        Assert.True(flag.ActiveInTree);
        Tap("BuyEnergyButton(Clone)/Root");
        Expect<UINewYearBuyEnergyController>();
        // The flag on the button must promise the discount that the second card really shows.
        Assert.Contains(Card(2).Part<Label>("Discount/Text").Text, flag.Part<Label>("Text").Text);
        Buy(2, (401, 1500, "x1,500"));
        reports.Forget();
    }
}
