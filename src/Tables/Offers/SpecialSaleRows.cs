using System.Text.Json.Serialization;

namespace Dwellory.Tables;

/// <summary>One special sale, as the server describes it.</summary>
public class ServerSaleConfig : OfferConfig
{
    public int MaxBuyCount { get; set; } // counts only without a chain
    public string CurPrice { get; set; } = "";
    public string OriginalPriceString { get; set; } = "";
    public int AloneLineRewardNum { get; set; } // so many rewards have a line of their own

    /// <summary>The link of a chain that has brought this sale.</summary>
    [JsonIgnore] public SingleSaleListConfig? Single { get; set; }
    [JsonIgnore] public DoubleSaleListConfig? Double { get; set; }

    /// <summary>The first line that holds diamonds; -1 for none.</summary>
    public int GetGemIndex() => RewardItemList.IndexOf(ConstDefine.RESOURCE_GEM_ID);
}

/// <summary>How the sales of one bundle look.</summary>
public sealed class ServerSaleUIConfig
{
    public int ItemCount { get; set; } // 2: sales come in pairs
    public string Name { get; set; } = "";
    public string ShowUI { get; set; } = "";
    public string ItemCellUI { get; set; } = "";
    public string MainUIButton { get; set; } = "";
    public string Atlas { get; set; } = "";
    public List<ServerSaleItemPicConfig> Icons { get; set; } = [];
}

public sealed class ServerSaleItemPicConfig
{
    public int Id { get; set; }
    public int ItemId { get; set; }
    public string RewardItemPic { get; set; } = "";
}
