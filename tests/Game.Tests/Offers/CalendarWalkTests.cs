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
        WaitDays(5);
        NightMarket();
        WaitDays(6);
        MarketDay();
        WaitDays(6);
        FreshBreeze();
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
        Shoot("Offers_Lobby");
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
