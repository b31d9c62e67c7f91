/*
 * Checks the rules of the bundles sold during activities: which goods they hold, when they close,
 * and what a purchase does that arrives late. WaitDays restarts the game some days further on, and
 * its days add up within a test; 21 leads to the clovers and pumpkins, 35 to the beach party.
 * Grant pays out an offer object without the store, which lets a test keep an offer of one run and
 * pay it in another. Where the card itself matters, Buy and Tap go through the window instead.
 */
using Dwellory.Tools;
using static Dwellory.BuffModel.BuffType;

namespace Game.Tests.Offers;

/// <summary>Caps, days and sections of the activity bundles.</summary>
public sealed class BundleTests : OfferGame
{
    /// <summary>
    /// The huts that the sale offers in the first run of the calendar and in the next.
    /// </summary>
    const int SurfersHut = 33001306, CaptainsHut = 33001506;

    public BundleTests() => OfferRun.MakeRegular();

    static BeachPartyActivityBuildingSaleModel Huts => BeachPartyActivityBuildingSaleModel.Instance;
    static LevelPropRushBundleModel Basket => LevelPropRushBundleModel.Instance;
    static float ShellFactor => BuffModel.Instance.CalculateResourceBuffFactor(ConstDefine.RESOURCE_SHELL);

    /// <summary>Grants an offer as the store does when its purchase arrives.</summary>
    static void Grant(Offer offer)
    {
        // The goods are taken from the offer passed in, not from what the model sells now. The
        // reward windows are closed afterwards, or they would stay on top.
        Assert.True(StoreUIModel.Instance.GetProduct(Config.Common.GetShopConfig(offer.ShopItemId)!, "transaction", offer.Goods));
        CloseAll();
    }

    [Fact]
    public void Without_a_network_an_offer_says_so_and_asks_no_store()
    {
        WaitDays(35);
        UIManager.Instance.OpenWindow<UIBeachPartyActivityBuildingSaleController>();
        // The window opens while there is still a connection, so it is the tap on the button that
        // must notice the loss.
        IServerClient.Current = new IServerClient.Offline();
        Tap("Card1/BuyButton");
        Assert.Equal("The store needs a connection.", Expect<NoticeController>().DescText.GetText());
        Assert.Null(Sheet.Shown);
    }

    [Fact]
    public void The_hut_sale_keeps_its_buffs_when_sold_out_and_starts_afresh_with_the_next_section()
    {
        WaitDays(35);
        // Both offers are kept as objects, because the hut is granted once more when its run is
        // over.
        var (hut, shells) = (Huts.Offers.First(), Huts.Offers.Last());
        Assert.Equal([SurfersHut], hut.Goods.Buildings);
        Grant(hut);
        // The hut brings a factor of 3 for shells, and the second purchase raises it to 4. That
        // sells the bundle out: it closes, but the factor stays, also after the restart a day
        // later.
        Assert.Equal((true, 3), (Huts.IsActivityOpened(), ShellFactor));
        Grant(shells);
        PlaySeconds(2);
        Assert.Equal((false, 4), (Huts.IsActivityOpened(), ShellFactor));
        WaitDays(1);
        Assert.Equal((false, 4), (Huts.IsActivityOpened(), ShellFactor));

        // 35 + 1 + 41 = 77 days, which is 42 after day 35: the same place in the next six weeks.
        // The factor is back to 1 and the other hut is on sale.
        WaitDays(41);
        Assert.Equal((true, 1), (Huts.IsActivityOpened(), ShellFactor));
        Assert.Equal([CaptainsHut], Huts.Offers.First().Goods.Buildings);
        // A purchase of the last run arrives: it pays its own row and takes nothing from this run.
        Grant(hut);
        Assert.Equal((true, 1), (HomeMap.Map.IsBuildingLock(CaptainsHut), ShellFactor));
        Assert.DoesNotContain(Huts.Offers, static offer => offer.IsSoldOut);

        Grant(Huts.Offers.Last());
        BeachPartyActivityModel.Instance.Shut();
        Assert.False(Huts.IsActivityOpened());
        // The buff is still there just after the party was shut, so the fall to 1 within two
        // seconds comes from the end of the party and not from a purchase that brought nothing.
        Assert.True(BuffModel.Instance.IsBuffActive(Buff_BeachParty_Double));
        PlaySeconds(2);
        Assert.Equal(1, ShellFactor);
    }

    /// <summary>The last minutes of a party whose next hut costs 300: what doesn't bring it comes as diamonds.</summary>
    [Theory]
    [InlineData(100, "101x180 101x520"), InlineData(200, "101x180 801x120 101x160"), InlineData(260, "801x40 101x60 801x120 101x160")]
    public void Shells_are_sold_only_as_long_as_they_can_bring_a_hut(int held, string goods)
    {
        // A day has 1440 minutes, so this stops five minutes before day 41.5.
        WaitDays(41.5 - 5 / 1440.0);
        Player.SetResourceAmount(ConstDefine.RESOURCE_SHELL, held, dispathEvent: true);
        // The two offers hold 40 and 120 shells, and a shell that is replaced counts three
        // diamonds: 40 x 3 + 60 = 180 and 120 x 3 + 160 = 520. With 100 held neither reaches 300.
        // With 200 the first gets only to 240 and is changed, while the second gets to 320 and
        // keeps its shells. With 260 the first arrives at exactly 300, which is enough.
        Assert.Equal(goods, string.Join(' ', BeachPartyActivitySaleModel.Instance.Offers.SelectMany(static offer => offer.Goods.Lines)
            .Select(static line => $"{line.m_ResourceId}x{line.m_Amount}")));
    }

    [Fact]
    public void The_bucket_of_shells_leaves_the_party_with_the_last_hut()
    {
        WaitDays(35);
        var party = BeachPartyActivityModel.Instance;
        party.OpenMainUI(isAuto: false);
        PlaySeconds(1);
        var buttons = Windows.GetOpenWindow<UIBeachPartyActivityMainUIController>()!.Node.GetInTree<RestaurantActivityButtonListController>()!;
        // The entry must be there at first, or its absence at the end would prove nothing.
        Assert.NotNull(buttons.Find<UIBeachPartyActivitySaleEntryController>());
        // Awards the huts the party lists, so that no shells are needed any more.
        party.GetBuildingsStatus().ForEach(hut => party.AwardBuilding(hut.m_BuildingId));
        PlaySeconds(1);
        Assert.Null(buttons.Find<UIBeachPartyActivitySaleEntryController>());
    }

    [Fact]
    public void A_shell_buff_that_arrives_before_the_list_of_events_lasts_as_long_as_its_party()
    {
        WaitDays(35);
        // The offer is fetched while the list of events is still known.
        var hut = Huts.Offers.First();
        // Loses just the request for the events; the restart by WaitDays(0) then brings up a game
        // that knows of no party.
        Server.Fault = static request => request == nameof(CGetResActivities) ? WireFault.RequestLost : WireFault.None;
        WaitDays(0);
        Grant(hut);
        PlaySeconds(2);
        // The buff is granted but has no effect while its party is unknown. After a restart with
        // the list it counts, without a second purchase.
        Assert.Equal(1, ShellFactor);
        Server.Fault = static _ => WireFault.None;
        WaitDays(0);
        PlaySeconds(2);
        Assert.Equal(3, ShellFactor);
    }

    [Fact]
    public void A_purse_s_bonus_that_is_bound_to_a_building_comes_with_each_purchase_until_that_is_owned()
    {
        const int Tent = 33004108;
        WaitDays(21);
        // The row is changed in the live config before the window opens: type 1 with the tent as
        // parameter binds the bonus to that building.
        var row = LiveConfig.GreenNotes.GetFirstConfig()!;
        (row.ExtraRewardType, row.ExtraRewardParam) = (1, Tent);
        Tap("UIOpenTreasureBoxActivityButton/Root");
        Tap("UIGreenNotesButton/Root");
        Expect<UIGreenNotesSaleController>();
        // The last line, 30 of 901, is the bonus. Buy adds up lines of the same resource, so 130
        // must arrive. The second purchase has to bring the bonus again.
        Buy(1, (901, 100, "x100"), (101, 70, "x70"), (901, 30, "x30"));
        Shoot("Offers_BoundBonus");
        Buy(1, (901, 100, "x100"), (101, 70, "x70"), (901, 30, "x30"));
        Tap("UIGreenNotesSale/Root/CloseButton");
        // The tent is unlocked while the window is closed; opened again, the card must show and
        // pay only the two plain lines.
        HomeMap.Map.FindBuilding(Tent)!.Unlock();
        Tap("UIGreenNotesButton/Root");
        Expect<UIGreenNotesSaleController>();
        Buy(1, (901, 100, "x100"), (101, 70, "x70"));
    }

    [Theory]
    [InlineData(8, 50, "$8.00", "50%")]
    [InlineData(8, 0, "$8.00", "")]
    [InlineData(2, 0, "", "")]
    [InlineData(0, 0, "", "")]
    public void A_card_strikes_out_only_a_higher_price_and_promises_no_empty_discount(
        float original, int discount, string oldPrice, string label)
    {
        WaitDays(21);
        // The price is 2 in all rows, so an original price of 8 is struck out, while 2, being
        // equal, and 0 are not shown.
        var row = LiveConfig.GreenNotes.GetFirstConfig()!;
        (row.Price, row.OriginalPrice, row.Discount) = (2, original, discount);
        Windows.OpenWindow<UIGreenNotesSaleController>();
        Expect<UIGreenNotesSaleController>();
        Assert.Equal((oldPrice, label), (Shown("OldPrice"), Shown("Discount")));

        // A part that is missing and one that is hidden both count as empty text.
        static string Shown(string part) => Card().Part(part) is { ActiveInTree: true } node ? node.Part<Label>("Text").Text : "";
    }

    [Fact]
    public void The_tent_for_two_pumpkins_comes_home_after_the_event_and_is_then_no_longer_promised()
    {
        const int Tent = 33004108;
        WaitDays(21);
        // A list of its own keeps the offers of this run, for the second is granted after the run
        // has passed.
        var pumpkins = HalloweenBundleModel.Instance.Offers.ToList();
        Grant(pumpkins[0]);
        Assert.Empty(Player.StorageCook.Dues);
        StorageManager.Instance.SaveToLocal();
        ComeBack(TimeSpan.FromDays(41)); // the last one arrives when the next run is on
        GameRun.PlayUntil(static () => !UIRoot.Instance.mUILoadingRoot.Active);
        Grant(pumpkins[1]);
        Assert.True(HomeMap.Map.IsBuildingLock(Tent));
        StorageManager.Instance.SaveToLocal();
        // ComeBack is called directly, as WaitDays would close the window that is tapped next.
        ComeBack(TimeSpan.FromDays(1));
        Tap("ButtonObject/RetryButton"); // its clovers come as diamonds
        Tap("ButtonObject/RetryButton");
        PlaySeconds(1);
        // The tent was still locked after the late grant; it comes with the start of the next day,
        // once the windows are confirmed.
        Assert.False(HomeMap.Map.IsBuildingLock(Tent));
        CloseAll();
        // Both offers of the present run are still for sale, so the late purchase took nothing
        // from it.
        Assert.Equal((true, 2), (HalloweenBundleModel.Instance.IsActivityOpened(), HalloweenBundleModel.Instance.Offers.Count(static offer => !offer.IsSoldOut)));
        UIManager.Instance.OpenWindow<UIHalloweenBundleController>();
        Shoot("Offers_PumpkinsWithoutTent");
        // With the tent owned there is nothing to preview, and buying the whole bundle again
        // leaves no dues.
        Assert.Null(Aim.At("Extra/LookButton"));
        HalloweenBundleModel.Instance.Offers.ToList().ForEach(Grant);
        Assert.Empty(Player.StorageCook.Dues);
    }

    [Fact]
    public void The_rush_basket_follows_the_day_and_waits_for_the_starter_pack()
    {
        WaitDays(35);
        var first = Basket.Offers.Single();
        // Without a begin time of the starter pack the basket stays closed; any time that is set,
        // here one tick, opens it.
        Player.StorageCook.StarterPackBeginTime = default;
        Assert.False(Basket.IsActivityOpened());
        Player.StorageCook.StarterPackBeginTime = new(1);

        // Ends the pause between popups, so that the first call may open the window. The second,
        // straight after it, must refuse.
        JobModule.Instance.StopJob(JobType.LevelPropRushBundlePopCD);
        Assert.Equal((true, false), (Basket.OpenWindowWithCheck(), Basket.OpenWindowWithCheck()));
        Grant(first);
        Assert.False(Basket.IsActivityOpened());

        WaitDays(1);
        Assert.NotEqual(first.Goods.Lines, Basket.Offers.Single().Goods.Lines);
        var superCooks = Player.GetResourceAmount(1);
        // The offer of the day before still pays its six of resource 1 when it is granted today.
        // The basket is closed at this point and opens once level 18 is passed.
        Grant(first);
        Assert.Equal((superCooks + 6, false), (Player.GetResourceAmount(1), Basket.IsActivityOpened()));
        Player.PassLevel(1, LevelIds.Of(1, 18)); // the next brings the boost of this day
        Assert.True(Basket.IsActivityOpened());
    }
}
