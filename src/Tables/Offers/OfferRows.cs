namespace Dwellory.Tables;

/// <summary>The daily bundle of the store: the first row counts. What is in it is drawn anew each day.</summary>
public sealed class StoreDailySaleConfig : ActivityBundleConfig;

/// <summary>The bundle that is offered when a level was nearly won.</summary>
public sealed class MoreguestBundleConfig
{
    [NotUsed] public int Id { get; set; }
    [NotUsed] public string Name { get; set; } = "";
    public int ShopItemId { get; set; }
    public int OriginalItem { get; set; } // the boost that would have helped
    public int CoinDifference { get; set; } // percent of the goal that must have been reached
    public int DishDifference { get; set; } // dishes that may be missing
    public int HappyDifference { get; set; } // likes that may be missing
    public List<int> OpenType { get; set; } = [];
    public List<int> OpenTypeParam { get; set; } = [];
    public int IsOpen { get; set; }
    [NotUsed] public float Price { get; set; }
    [NotUsed] public string CurPrice { get; set; } = "";
    public List<int> RewardItemList { get; set; } = [];
    public List<int> RewardItemCountList { get; set; } = [];
}

/// <summary>The two bundles of seasonal spin energy: the first row counts.</summary>
public sealed class NewYearBundleConfig
{
    [NotUsed] public string ActivityAssetName { get; set; } = "";
    public List<int> OpenType { get; set; } = [];
    public List<int> OpenTypeParam { get; set; } = [];
    public int Bundle1 { get; set; }
    public int Bundle2 { get; set; }
}

/// <summary>A bundle of the pumpkin sale; the row without a shop item is the extra for buying all.</summary>
public sealed class HalloweenBundleConfig : ActivityBundleConfig;

/// <summary>The bundle beside the prop rush.</summary>
public sealed class LevelPropRushBundleConfig : ActivityBundleConfig
{
    [NotUsed] public int DailyBuyCount { get; set; }
    public int BindActivityID { get; set; }
}

/// <summary>A link in a chain of single sales.</summary>
public sealed class SingleSaleListConfig
{
    public int Id { get; set; }
    public int MaxBuyCount { get; set; }
    public int NextSaleId { get; set; }
    public int SaleConfigId { get; set; }
}

/// <summary>A link in a chain of double sales.</summary>
public sealed class DoubleSaleListConfig
{
    public int Id { get; set; }
    public int MaxBuyCount { get; set; }
    public int NextSaleId { get; set; }
    public List<int> SaleConfigId { get; set; } = [];
}
