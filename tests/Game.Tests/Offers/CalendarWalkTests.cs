using Dwellory.Tools;

namespace Game.Tests.Offers;

/// <summary>
/// Through the six weeks of the calendar: every offer opens, is reached from its place, and pays what its window showed.
/// </summary>
public sealed class CalendarWalkTests : OfferGame
{
    [Fact]
    public void Every_offer_of_the_calendar_is_reached_bought_and_paid()
    {
        OfferRun.MakeRegular(withStarterPack: true);
        Player.SetResourceAmount(990007, 1, false); // the spin gift is over
        WaitDays(0);
        StarterPack();
        DoublePetals();
        WaitDays(1);
        Assert.True(DoubleFlowerActivityModel.Instance.IsActivityOpened());
        WaitDays(4);
        NightMarket();
        WaitDays(6);
        MarketDay();
        WaitDays(6);
        FreshBreeze();
        WaitDays(4);
        CloverPurse();
        Pumpkins();
        WaitDays(14);
        BeachParty();
    }

    [Fact]
    public void Four_tiles_share_the_right_edge_and_the_sale_pops_up_after_a_won_level()
    {
        var point = Config.Common.GlobalConfig.FriendTreeSpecialGiftUnlockCondition;
        OfferRun.MakeRegular();
        HomeMap.BuildUpTo(point);
        WaitDays(11);
        SalePackModel.Instance.OnUnlockBuildingPoint(point);
        CloseAll();
        Shoot("Offers_Lobby");
        var main = Windows.GetUIWindow<UIWorldMainController>()!;
        var tiles = main.Part("RightGroup/FunctionGroup").GetAllInTree<Button>(hidden: false).ToList();
        Assert.Equal(4, tiles.Count);
        Assert.All(tiles, static tile => Assert.InRange(Aim.At(tile.Node)!.Value.Y, 170, 510));

        var world = GameMain.App.WorldMgr;
        world.PopupSteps.RemoveAll(static step => step.Name != "CheckSaleBag");
        UIRoot.Instance.Run(world.Check);
        Expect<UIWorldMainController>();
        world.IsLastLevelSuccess = true;
        UIRoot.Instance.Run(world.Check);
        Expect<SpecialOffer2Controller>();
    }

    static void DoublePetals()
    {
        OpenDryWheel();
        Tap(WheelRun.SpinButton);
        Expect<UIDoubleFlowerActivityController>();
        Buy(1, (10203, 7200, "2h"), (401, 250, "x250"));
        Assert.False(DoubleFlowerActivityModel.Instance.OpenActivityWindowWithCheck(null));
        Tap("UIDoubleFlowerActivityButton(Clone)/Root");
        Expect<UIDoubleFlowerActivityController>();
        Buy(1, (10203, 7200, "2h"), (401, 250, "x250"));
        Assert.Null(Aim.At("UIDoubleFlowerActivityButton(Clone)/Root"));
    }

    static void CloverPurse()
    {
        Tap("UIOpenTreasureBoxActivityButton/Root");
        Expect<UIOpenTreasureBoxActivityMainController>();
        Shoot("Offers_Chests");
        Tap("UIGreenNotesButton/Root");
        Expect<UIGreenNotesSaleController>();
        Buy(1, (901, 100, "x100"), (101, 60, "x60"), (901, 30, "x30"));
        Buy(1, (901, 100, "x100"), (101, 60, "x60"));
        Buy(2, (901, 280, "x280"), (101, 160, "x160"), (901, 80, "x80"));
        Tap("UIGreenNotesSale/Root/CloseButton");
    }

    static void Pumpkins()
    {
        const int Tent = 33004108;
        Tap("UIHalloweenBundleButton/Root");
        LookAtBuilding("Offers_TentPreview");
        Tap("UIHalloweenBundleButton/Root");
        Expect<UIHalloweenBundleController>();
        Buy(1, (901, 40, "x40"), (101, 30, "x30"));
        Assert.Null(Aim.At("Extra/ClaimButton"));
        Buy(2, (901, 150, "x150"), (101, 200, "x200"), (7, 3, "x3"));
        Shoot("Offers_TentEarned");
        Tap("Extra/ClaimButton");
        Assert.False(HomeMap.Map.IsBuildingLock(Tent));
        PlaySeconds(3);
        Shoot("Offers_TentPlaced");
        Assert.Equal(Tent, HomeMap.Map.FindBuilding(Tent)!.BuildingPoint.CurrentBuilding!.Id);
        Assert.False(HalloweenBundleModel.Instance.IsActivityOpened());
    }

    static void BeachParty()
    {
        const string Party = "UIBeachPartyActivityButton/Root";
        JobModule.Instance.StopJob(JobType.ActivityPopCD_BeachPartyBuildingSale);
        Tap(Party);
        Expect<UIBeachPartyActivityBuildingSaleController>();
        LookAtBuilding("Offers_HutPreview");
        Tap(Party);
        var tiles = Expect<UIBeachPartyActivityMainUIController>().Node.GetInTree<RestaurantActivityButtonListController>()!;
        Shoot("Offers_Party");

        Tap(tiles.Find<UIBeachPartyActivityBuildingSaleEntryController>()!.Part("Root"));
        Expect<UIBeachPartyActivityBuildingSaleController>();
        Buy(1, (101, 200, "x200"), (1, 3, "x3"), (10202, 0, "x3"));
        Assert.False(HomeMap.Map.IsBuildingLock(33001306));
        Assert.Equal(3, BuffModel.Instance.CalculateResourceBuffFactor(ConstDefine.RESOURCE_SHELL));

        Tap(tiles.Find<UIBeachPartyActivitySaleEntryController>()!.Part("Root"));
        Expect<UIBeachPartyActivitySaleController>();
        var earned = ActivityRestaurantModel.Instance.GetTotalCurrencyNum();
        Buy(2, (801, 120, "x120"), (101, 160, "x160"));
        Assert.Equal(earned + 120, ActivityRestaurantModel.Instance.GetTotalCurrencyNum());

        Tap("UILevelPropRushButton/Root");
        Expect<UILevelPropRushController>();
        Buy(1, (1, 6, "x6"), (101, 100, "x100"), (302, 3600, "1h"));
        Assert.Null(Aim.At("UILevelPropRushButton/Root"));
    }

    static void LookAtBuilding(string picture)
    {
        Tap("LookButton");
        PlaySeconds(1.5f);
        Expect<UIExitPreviewActivityStateController>();
        Shoot(picture);
        Tap("GoBackButton");
    }

    static void StarterPack()
    {
        Tap("UIStarterPackButton/Root");
        Expect<UIStarterPackController>();
        Buy(1, (101, 400, "x400"), (401, 200, "x200"), (1, 3, "x3"), (3, 3, "x3"), (6, 3, "x3"));
        Expect<UIWorldMainController>();
        Assert.Null(Aim.At("UIStarterPackButton/Root"));
    }

    static void NightMarket()
    {
        Tap("NightMarketButton/Root");
        Expect<SpecialOffer1Controller>();
        Buy(1, (101, 160, "x160"), (6, 3, "x3"), (7, 2, "x2"));
        Tap("Root/CloseButton");
        Tap("NightMarketButton/Root");
        Expect<SpecialOffer1Controller>();
        Buy(1, (101, 340, "x340"), (9, 3, "x3"), (8, 3, "x3"), (302, 5400, "90min"));
        Expect<UIWorldMainController>();
        Assert.Null(Aim.At("NightMarketButton/Root"));
    }

    static void MarketDay()
    {
        Tap("HolidaySaleButton/Root");
        Expect<SpecialOffer2Controller>();
        Buy(1, (101, 250, "x250"), (1, 3, "x3"), (2, 3, "x3"));
        Shoot("Offers_SoldOut");
        Assert.Null(Aim.At("Card1/BuyButton"));
        Buy(2, (101, 500, "x500"), (3, 5, "x5"), (302, 7200, "2h"));
        Expect<UIWorldMainController>();
    }

    static void FreshBreeze()
    {
        OpenDryWheel();
        Tap(WheelRun.SpinButton);
        Expect<UINewYearBuyEnergyController>();
        Buy(1, (401, 300, "x300"));
        Expect<UIWorldMainController>();
        WheelRun.Open();
        Shoot("Offers_BreezeButton");
        Tap("BuyEnergyButton(Clone)/Root");
        Expect<UINewYearBuyEnergyController>();
        Buy(2, (401, 1500, "x1,500"));
    }
}
