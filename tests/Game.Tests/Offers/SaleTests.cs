/*
 * Feeds the sale model with handmade replies and checks which sales open, how they look and what
 * they pay. Bundle turns the JSON tables into one entry of a reply, Announce passes a whole reply
 * through both parsing steps and lets the game run on for a moment, and Open reads back the result
 * as bundle id plus sale id. The constructor makes the player regular before each test. Purchases
 * change what later replies open, so the order of the steps matters.
 */
using System.Text.Json.Nodes;
using Dwellory.Tools;

namespace Game.Tests.Offers;

/// <summary>What the special sales make of replies that our own server never gives.</summary>
public sealed class SaleTests : OfferGame
{
    /// <summary>
    /// Sales 1 and 2 share product 32 but hold different goods, so the product alone doesn't tell
    /// what to pay. The single links 1 and 2 point at each other, which would trap a walk that
    /// doesn't notice the loop. Group 5 leads to single list 3 and group 6 to list 1, so the sale
    /// that opens tells which group was chosen. The second double link names a sale 77 that doesn't
    /// exist.
    /// </summary>
    const string Tables = """
        { "config": {
            "config": [
              { "Id": 1, "ShopItemId": 32, "MaxBuyCount": 9, "Discount": 30, "RewardItemList": [101], "RewardItemCountList": [1200] },
              { "Id": 2, "ShopItemId": 32, "MaxBuyCount": 9, "Discount": 60, "RewardItemList": [1, 101], "RewardItemCountList": [1, 500] },
              { "Id": 3, "ShopItemId": 33, "MaxBuyCount": 9, "Discount": 50, "RewardItemList": [1], "RewardItemCountList": [2] } ],
            "singlesalelist": [
              { "Id": 1, "MaxBuyCount": 1, "NextSaleId": 2, "SaleConfigId": 1 }, { "Id": 2, "MaxBuyCount": 1, "NextSaleId": 1, "SaleConfigId": 2 },
              { "Id": 3, "MaxBuyCount": 1, "SaleConfigId": 3 } ],
            "doublesalelist": [ { "Id": 1, "MaxBuyCount": 1, "NextSaleId": 2, "SaleConfigId": [1, 2] }, { "Id": 2, "SaleConfigId": [3, 77] } ],
            "usergroup": [
              { "Id": 5, "PaymentAmountMin": "0", "PaymentAmountMax": "10", "AvgPaymentMin": "0", "AvgPaymentMax": "10",
                "LastPaymentTimeMin": "0", "LastPaymentTimeMax": "7", "SingleSaleListId": 3 },
              { "Id": 6, "PaymentAmountMin": "-1", "SingleSaleListId": 1, "DoubleSaleListId": 1 } ] },
          "uiconfig": {
            "ItemCount": 1, "Name": "UI_offer_sale", "ShowUI": "UINewYearHolidaySale/SpecialOffer1", "Atlas": "UIStoreAtlas",
            "ItemCellUI": "UINewYearHolidaySale/SpecialOfferCell", "MainUIButton": "UINewYearHolidaySale/HolidaySaleButton",
            "Icons": [ { "ItemId": 101, "RewardItemPic": "Store_Diamond_1" }, { "ItemId": 101, "RewardItemPic": "Store_Diamond_3" } ] } }
        """;

    public SaleTests() => OfferRun.MakeRegular();

    static SaleModel Sales => SaleModel.Instance;

    static string Open => string.Join(' ', Sales.OpenSales.Select(static sale => $"{sale.ServerActivityBundleId}{sale.Id}"));

    /// <summary>
    /// A bundle lasts two days. By default it began yesterday and has one day left; with 1 it
    /// begins tomorrow, and with -3 it ended yesterday. A given member replaces that one entry of
    /// the uiconfig, to spoil or vary a single thing.
    /// </summary>
    static BundleResActivity Bundle(string id, int beginsInDays = -1, string? member = null, JsonNode? value = null)
    {
        var tables = JsonNode.Parse(Tables)!;
        if (member is not null)
            tables["uiconfig"]![member] = value;
        var start = (ulong)((long)APIManager.Instance.GetServerTime() + beginsInDays * TimeSpan.MillisecondsPerDay);
        return new() { BundleId = id, StartTime = start, EndTime = start + 2 * TimeSpan.MillisecondsPerDay, Config = tables.ToJsonString() };
    }

    static void Announce(params BundleResActivity[] bundles)
    {
        Sales.ParseActivityServerData(Sales.ParseServerData(new() { BundleActivities = { bundles } }));
        // The buttons and windows need some frames to follow the new list.
        Play(3);
    }

    [Fact]
    public void Each_reply_gives_the_whole_list_and_bad_bundles_spoil_no_other()
    {
        var good = Bundle("a");
        Announce(good);
        Assert.Equal("a1 a2", Open); // the chain leads back to its first link
        // One of the two days is over, so 86,400,000 ms are left, less at most 100 seconds for the
        // time played since.
        Assert.All(Sales.OpenSales, static sale =>
            Assert.InRange(Sales.GetActivityLeftTime(sale.ActivityBundleId), 86_300_000ul, 86_400_000ul));
        // Item 1 has no icon in the tables and gets an empty name, which keeps the pictures in
        // step with the rewards. Item 101 has two: the 1200 of sale 1 take the second, the 500 of
        // sale 2 the first.
        Assert.Equal([["Store_Diamond_3"], ["", "Store_Diamond_1"]], Sales.OpenSales.Select(static sale => sale.RewardItemPic));

        // The unusable bundles stand before the good ones, so one that stopped the reading would
        // lose a and pair as well. They fail by their time, their window or button path, a missing
        // cell, broken JSON or empty tables.
        Announce(
            Bundle("later", beginsInDays: 1),
            Bundle("over", beginsInDays: -3),
            Bundle("window", member: "ShowUI", value: "UICommon/DebugUi"),
            Bundle("outside", member: "MainUIButton", value: "../../Secret"),
            Bundle("missing", member: "ItemCellUI", value: "UINewYearHolidaySale/Nothing"),
            new() { BundleId = "broken", Config = "[" },
            new() { BundleId = "empty", Config = "{}" },
            good,
            Bundle("pair", member: "ItemCount", value: 2));
        Assert.Equal("a1 a2 pair1 pair2", Open);
        // Sales with 30 and 60 percent are open, and the button shows the higher discount.
        Assert.Equal("60%", Windows.GetUIWindow<UIWorldMainController>()!.Node.GetInTree<HolidaySaleButtonController>()!
            .Part<Label>("Root/Flag/Text").Text);

        // An empty reply is a whole list too, so it takes away all sales and their button.
        Announce();
        Assert.Null(Aim.At("HolidaySaleButton/Root"));
    }

    [Fact]
    public void A_player_keeps_the_first_group_of_a_bundle_and_gets_the_row_that_was_shown()
    {
        Announce(Bundle("a"));
        Assert.True(Sales.OpenWindowWithCheck());
        Expect<SpecialOffer1Controller>();
        Buy(1, (101, 1200, "x1,200"));
        Tap("Root/CloseButton");
        // The next link is open by now, but the window doesn't come up again unasked; the button
        // still leads to it.
        Assert.False(Sales.OpenWindowWithCheck());

        // The next link sells the same product.
        Tap("HolidaySaleButton/Root");
        Expect<SpecialOffer1Controller>();
        Buy(1, (1, 1, "x1"), (101, 500, "x500"));
        // The chain leads back to sale 1, which has reached its limit of one purchase, so nothing
        // is left to show.
        Assert.Null(Shown);

        // Bundle a stays with the list it began with, which is sold out, and opens nothing. Bundle
        // b is new and chooses its group after the purchases, which leads to list 3.
        Announce(Bundle("a"), Bundle("b"));
        Assert.Equal("b3", Open);
        // An older record of a purchase has no goods: its product's sale has.
        Assert.Equal([new(1, 2)], Sales.FindGoods(Config.Common.GetShopConfig(33)!)!.Lines);
    }
}
