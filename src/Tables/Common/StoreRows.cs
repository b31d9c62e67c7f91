namespace Dwellory.Tables;

/// <summary>One product of the store.</summary>
public sealed class ShopConfig
{
    public int Id { get; set; }
    public string Name { get; set; } = "";
    [NotUsed] public string Description { get; set; } = "";
    public int Amount { get; set; } // of diamonds or spin energy
    public float Price { get; set; } // US dollars
    public float Discount { get; set; } // percent that Amount holds on top of the plain pack
    public string Product_Id { get; set; } = "";
    [NotUsed] public string Product_Id_IOS { get; set; } = "";
    public float Best_Deal { get; set; } // 1 "best", 2 "sale"
    [Kind<Named<ProductType>>] public int ProductType { get; set; }
    [NotUsed] public string Gems { get; set; } = "";
    public string Image { get; set; } = "";
    public string Icon { get; set; } = "";
    public int IsRecomended { get; set; } // 1: shown among the recommended, too

    /// <summary>The amount without the pack's bonus.</summary>
    public int PlainAmount() => (int)MathF.Round(Amount * 100f / (Math.Max(0, Discount) + 100));
}

/// <summary>One item that a daily sale may offer.</summary>
public sealed class ShopDailySaleConfig
{
    public int Id { get; set; }
    public int GroupType { get; set; }
    public int ItemWeight { get; set; }
    public string Content { get; set; } = ""; // reward text; its first entry is the good
    public string Name { get; set; } = "";
    [NotUsed] public string Desc { get; set; } = "";
    [NotUsed] public string Icon { get; set; } = "";
    public int Price { get; set; } // diamonds; 0 is free
}

/// <summary>One group of daily items. The daily sale goes through the groups in table order.</summary>
public sealed class ShopDailySaleGroupConfig
{
    public int GroupType { get; set; }
    public int GroupWeight { get; set; }
    public int BindActivityType { get; set; } // 0, or the event during which the group counts
}

/// <summary>What a store bundle holds.</summary>
public sealed class BundleConfig
{
    [NotUsed] public int BundleId { get; set; }
    public string Name { get; set; } = "";
    [NotUsed] public string Description { get; set; } = "";
    public int ShopItemId { get; set; }
    public string Icon { get; set; } = "";
    [NotUsed] public string Image { get; set; } = "";
    public List<int> BundleItemList { get; set; } = [];
    public List<uint> BundleItemCountList { get; set; } = [];
}

/// <summary>The starter pack: the first row of its table.</summary>
public sealed class SpecialOfferConfig
{
    [NotUsed] public int Id { get; set; }
    [NotUsed] public int OfferType { get; set; }
    public int ShopItemId { get; set; }
    [NotUsed] public string Group { get; set; } = "";
    public int MaxBuyCount { get; set; }
    [NotUsed] public int StartTime { get; set; }
    [NotUsed] public int EndTime { get; set; }
    public int Duration { get; set; } // seconds
    [NotUsed] public string Title { get; set; } = "";
    [NotUsed] public string Desc { get; set; } = "";
    public string Discount { get; set; } = "";
    public float OriginPrice { get; set; }
    public string CurPrice { get; set; } = "";
    public List<int> OpenType { get; set; } = []; // StarterPackOpenType
    public List<int> OpenTypeParam { get; set; } = [];
    public List<int> RewardItemList { get; set; } = [];
    public List<int> RewardItemCountList { get; set; } = [];
    [NotUsed] public string Icon { get; set; } = "";
}
