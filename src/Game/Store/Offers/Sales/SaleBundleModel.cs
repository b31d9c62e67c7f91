/*
 * Joins one sale's row with the look of its bundle and turns the pair into a SaleConfig. The
 * pictures are chosen on construction, with gem lines taking the last gem picture. SizePiles
 * corrects one of them afterwards and needs the complete list of the bundle's sales, because it
 * compares the first with the last.
 */
namespace Dwellory;

/// <summary>One sale as it was read from the server's reply.</summary>
public sealed record SaleBundleModel(
    string ServerBundleId, string ClientBundleId, ServerSaleConfig ServerSaleConfig, ServerSaleUIConfig ServerSaleUIConfig)
{
    public ulong StartTime { get; init; }
    public ulong EndTime { get; init; }
    public bool ManualEnd { get; init; }
    public List<string> ResourcePath { get; init; } = [];

    /// <summary>A sprite for each line; empty where the resource shows its own icon.</summary>
    public List<string> RewardItemPic { get; } =
        [.. ServerSaleConfig.RewardItemList.Select(id => PicturesOf(ServerSaleUIConfig, id) is [var first, ..] all
            ? id == ConstDefine.RESOURCE_GEM_ID ? all[^1] : first
            : "")];

    /// <summary>Of the first and the last sale of a bundle, the one with fewer diamonds shows the smaller pile.</summary>
    public static void SizePiles(List<SaleBundleModel> sales)
    {
        // Needs at least two sales, with gems in both the first and the last. Equal amounts, or no
        // gem picture, change nothing.
        if (sales is not [{ Diamonds: { } a } first, .., { Diamonds: { } z } last] || a == z
            || PicturesOf(first.ServerSaleUIConfig, ConstDefine.RESOURCE_GEM_ID) is not [var small, ..])
            return;
        // With 500 diamonds in the first sale and 1200 in the last, the first gets the small
        // picture. The last keeps its own, as do the sales between them.
        var cheaper = a < z ? first : last;
        // The index is valid, since Diamonds isn't null without a gem line, and RewardItemPic has
        // one entry for each reward line.
        cheaper.RewardItemPic[cheaper.ServerSaleConfig.GetGemIndex()] = small;
    }

    public SaleConfig ToSaleConfig()
    {
        var (row, look) = (ServerSaleConfig, ServerSaleUIConfig);
        return new()
        {
            ServerActivityBundleId = ServerBundleId, ActivityBundleId = ClientBundleId,
            StartTime = StartTime, EndTime = EndTime, ManualEnd = ManualEnd,
            Id = row.Id, ShopItemId = row.ShopItemId, MaxBuyCount = row.MaxBuyCount, Single = row.Single, Double = row.Double,
            OpenType = row.OpenType, OpenTypeParam = row.OpenTypeParam,
            Discount = row.Discount, Price = row.Price, CurPrice = row.CurPrice,
            OriginalPrice = row.OriginalPrice, OriginalPriceString = row.OriginalPriceString,
            RewardItemList = row.RewardItemList, RewardItemCountList = row.RewardItemCountList,
            AloneLineRewardNum = row.AloneLineRewardNum, RewardItemPic = RewardItemPic,
            ItemCount = look.ItemCount, Name = look.Name, Atlas = look.Atlas,
            ShowUI = look.ShowUI, ItemCellUI = look.ItemCellUI, MainUIButton = look.MainUIButton,
        };
    }

    /// <summary>
    /// Null without a gem line; 0 when the list of counts is too short to reach that line.
    /// </summary>
    int? Diamonds =>
        ServerSaleConfig.GetGemIndex() is >= 0 and var line ? ServerSaleConfig.RewardItemCountList.ElementAtOrDefault(line) : null;

    /// <summary>
    /// Keeps the order of Icons, on which the choice between first and last picture depends.
    /// </summary>
    static List<string> PicturesOf(ServerSaleUIConfig look, int resourceId) =>
        [.. look.Icons.Where(icon => icon.ItemId == resourceId).Select(static icon => icon.RewardItemPic)];
}
