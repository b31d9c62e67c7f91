using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>
/// What goods cost on the store's own shelves. Offers strike out this price and no other, and never ask for more.
/// </summary>
sealed class StorePrices(TableBook book)
{
    /// <summary>Of one piece, in diamonds: boosts by their packs, and what has none by the daily deals.</summary>
    readonly Dictionary<int, double> prices = book.Rows<BoostConfig>()
        .Select(static boost => (boost.Id, Price: boost.CostDiamond / (double)boost.BuyCount))
        .Concat(book.Rows<ShopDailySaleConfig>(GameConfigManager.Path, ConfigConst.C_ShopDailySaleTableName).Where(static deal => deal.Price > 0)
            .Select(static deal => (deal, Goods: Proceeds.Parse(deal.Content)[0]))
            .Select(static deal => (deal.Goods.m_ResourceId, deal.deal.Price / (double)deal.Goods.m_Amount)))
        .Append((ConstDefine.RESOURCE_GEM_ID, 1))
        .GroupBy(static price => price.Item1).ToDictionary(static same => same.Key, static same => same.First().Item2);

    /// <summary>Writes into each offer what its goods cost elsewhere, and how much less it asks: nothing when it isn't less.</summary>
    public void StrikeOut()
    {
        foreach (var offer in book.Rows<OfferConfig>())
        {
            if (offer is { OriginalPrice: > 0 } or { Discount: > 0 })
                book.Report(offer, "It strikes out a price of its own.",
                    "Take the columns OriginalPrice and Discount away: the build fills in what the goods cost elsewhere in the store.");
            (offer.OriginalPrice, offer.Discount) = Compare(offer.Price, PriceOf(LinesOf(offer)));
        }
        foreach (var pack in book.Rows<SpecialOfferConfig>())
        {
            var price = book.Rows<ShopConfig>().FirstOrDefault(product => product.Id == pack.ShopItemId)?.Price ?? 0;
            (pack.OriginPrice, var discount) = Compare(price, PriceOf(Proceeds.FromList(pack.RewardItemList, pack.RewardItemCountList)));
            pack.Discount = $"{discount}%";
        }
    }

    /// <summary>The lines of an offer; of the daily sale those of its first draw, as all draws cost the same.</summary>
    public List<Proceeds> LinesOf(OfferConfig offer) => offer is StoreDailySaleConfig
        ? [.. Drawn.GroupBy(static item => item.GroupType).SelectMany(static group => Proceeds.Parse(group.First().Content))]
        : Proceeds.FromList(offer.RewardItemList, offer.RewardItemCountList);

    /// <summary>What the daily sale is drawn from.</summary>
    public IEnumerable<ShopDailySaleConfig> Drawn => book.Rows<ShopDailySaleConfig>(GameConfigManager.Path, ConfigConst.C_ShopDailyBundleTableName);

    /// <summary>In dollars. What only events sell counts for nothing.</summary>
    public float PriceOf(IEnumerable<Proceeds> goods)
    {
        var all = goods.ToLookup(static line => line.m_ResourceId == ConstDefine.RESOURCE_SPIN_ENERGY_ID);
        return MathF.Floor(100 * (OnShelf(ProductType.SpinEnergy, all[true].Sum(static line => line.m_Amount))
            + OnShelf(ProductType.Diamonds, all[false].Sum(line => line.m_Amount * prices.GetValueOrDefault(line.m_ResourceId)))) + 0.01f) / 100;
    }

    /// <summary>The least for which the packs of a type bring as much; of the smallest pack a part counts, too.</summary>
    float OnShelf(ProductType type, double amount) =>
        (float)book.Rows<ShopConfig>().Where(pack => pack.ProductType == (int)type).OrderBy(static pack => pack.Amount)
            .Select((pack, i) => pack.Price * Math.Max(i == 0 ? 0 : 1, amount / pack.Amount)).DefaultIfEmpty().Min();

    static (float OldPrice, int Discount) Compare(float price, float elsewhere) =>
        price > 0 && elsewhere > price ? (elsewhere, (int)(100 * (1 - price / elsewhere))) : (0, 0);
}
