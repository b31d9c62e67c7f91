/*
 * Checks the live events, their announcements and the offers in the store. CheckCalendar and
 * CheckAnnouncements share the list of events that Check reads once, while CheckOffers works from
 * the book and from the StorePrices of this instance. It holds the price of an offer against what
 * the same goods cost elsewhere, after InDiamonds has exchanged those that are tied to an event.
 */
using System.Numerics;
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>Events come with their tables and at their times; what is sold beside them has a product, its price and contents.</summary>
sealed class EventLaws(TableBook book) : Laws(book)
{
    const string SummerKitchen = "OPS_EVENT_TYPE_EXTERNAL_RESTAURANT";

    readonly StorePrices prices = new(book);

    static readonly string[] OnlyWithSummerKitchen = ["OPS_EVENT_TYPE_BEACH_PARTY", "OPS_EVENT_TYPE_PROPS_RUSH"];

    public override void Check()
    {
        List<LiveEventConfig> events = [.. Book.Rows<LiveEventConfig>()];
        CheckCalendar(events);
        CheckAnnouncements(events);
        CheckOffers();
    }

    void CheckCalendar(List<LiveEventConfig> events)
    {
        foreach (var row in events)
        {
            if (!Book.HasRows(CalendarConfigManager.PathOf(row.Id)))
                Report(row, $"The event \"{row.Id}\" has no tables.", "Write them in content/tables/events, under its name.");
            // Meet gives the same answer both ways round, so both events of a pair are reported,
            // each with the first clash that Find comes to.
            if (events.Find(other => other != row && other.Type == row.Type && Meet(row, other)) is { } same)
                Report(row, $"It runs at the same time as \"{same.Id}\", which is of the same type.",
                    "Let one begin when the other is over.");
            // Begin, Length and Every must all agree with one and the same kitchen row;
            // RewardLength isn't compared.
            if (OnlyWithSummerKitchen.Contains(row.Type)
                && !events.Exists(kitchen => kitchen.Type == SummerKitchen
                    && (kitchen.Begin, kitchen.Length, kitchen.Every) == (row.Begin, row.Length, row.Every)))
                Report(row, $"\"{row.Id}\" is nothing without the summer kitchen.", "Give both the same times.");
        }
    }

    void CheckAnnouncements(List<LiveEventConfig> events)
    {
        foreach (var row in Book.Rows<AnnouncementConfig>().Where(row => row.Event != "" && !events.Exists(other => other.Id == row.Event)))
            Report(row, $"It announces \"{row.Event}\", which is no event.", "Write an id of the table [event], or nothing.");
    }

    /// <summary>Whether two seasons ever run at once, in whatever round. One without "Every" comes only once.</summary>
    static bool Meet(LiveEventConfig a, LiveEventConfig b)
    {
        // Over the rounds, the gap between two starts shifts by multiples of this divisor. With
        // Every 28 and 42 it is 14, so starts 10 apart are also 4 apart the other way round, and
        // an event of length 7 is met. If one Every is 0, the divisor is the other; if both are,
        // it is 0 and the plain gap counts.
        var period = (int)BigInteger.GreatestCommonDivisor(a.Every, b.Every);
        return RunsAtStartOf(a, b) || RunsAtStartOf(b, a);

        bool RunsAtStartOf(LiveEventConfig one, LiveEventConfig other)
        {
            var since = other.Begin - one.Begin;
            // The remainder keeps the sign in C#, so the period is added once more: -10 % 14 is
            // -10, plus 14 is 4.
            if (period > 0)
                since = (since % period + period) % period;
            // The time for rewards counts as running. The end itself doesn't, so an event may
            // begin at the moment when the other is over.
            return since >= 0 && since < one.Length + one.RewardLength;
        }
    }

    void CheckOffers()
    {
        var products = ById<ShopConfig>(product => product.Id);
        // A Halloween bundle with ShopItemId 0 skips all three checks of this loop.
        foreach (var offer in Book.Rows<OfferConfig>().Where(offer => offer is not HalloweenBundleConfig { ShopItemId: 0 }))
        {
            if (MustSell(offer, products, offer.ShopItemId) is { } product && product.Price != offer.Price)
                Report(offer, $"It shows the price {offer.Price}, but product {offer.ShopItemId} costs {product.Price}.",
                    "Write the same price in both places.");
            if (offer is not StoreDailySaleConfig && offer.RewardItemList.Count == 0)
                Report(offer, "There is nothing in this offer.", "Fill the column Reward.");
            if (prices.PriceOf(InDiamonds(offer)) is var elsewhere && elsewhere < offer.Price)
                Report(offer, $"It asks {offer.Price} for what costs {elsewhere} elsewhere in the store.", "Put more into it.");
        }
        // Stricter than for offers: a bundle must be worth more than its price, where an offer may
        // be worth just as much. A bundle without a product is passed over here and left to
        // CommonLaws.CheckProducts.
        foreach (var bundle in Book.Rows<BundleConfig>())
            if (products.GetValueOrDefault(bundle.ShopItemId) is { } product
                && prices.PriceOf(Proceeds.FromList(bundle.BundleItemList, bundle.BundleItemCountList)) is var elsewhere && elsewhere <= product.Price)
                Report(bundle, $"It asks {product.Price} for what costs {elsewhere} elsewhere in the store.", "Put more into it.");
        foreach (var group in prices.Drawn.GroupBy(static item => item.GroupType))
            foreach (var item in group.Where(item => PriceOf(item) != PriceOf(group.First())))
                Report(item, $"It costs {PriceOf(item)} elsewhere, but others of its group {PriceOf(group.First())}.",
                    "Let all be worth the same: the basket has one price.");

        float PriceOf(ShopDailySaleConfig item) => prices.PriceOf(Proceeds.Parse(item.Content));
    }

    /// <summary>The goods of an offer, with what comes in place of those that only its event can use.</summary>
    IEnumerable<Proceeds> InDiamonds(OfferConfig offer)
    {
        var worth = ById<ResourceConfig>(static resource => resource.Id);
        var goods = prices.LinesOf(offer);
        if (offer is BeachPartyActivityBuildingSaleConfig hut)
        {
            // Buildings and buff are added before the exchange below, so that the buff goes
            // through it like the other goods.
            goods.Add(new(ConstDefine.RESOURCE_GEM_ID, OfferConfig.BuildingWorth * hut.RewardBuildingList.Count));
            if (hut.BuffRewardFactor > 0)
                goods.Add(new(ConstDefine.RESOURCE_BUFF_BEACHPARTY_DOUBLE, hut.BuffRewardFactor + 1));
        }
        // A resource without a row gives null, doesn't match the pattern and keeps its line
        // unchanged.
        return goods.Select(line =>
            worth.GetValueOrDefault(line.m_ResourceId) is { Kind: RewardType.ActivityCurrency or RewardType.BuffDelegate } token
                ? new(ConstDefine.RESOURCE_GEM_ID, token.WorthOf(line.m_Amount)) : line);
    }
}
