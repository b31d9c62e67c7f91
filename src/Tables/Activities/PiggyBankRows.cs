namespace Dwellory.Tables;

/// <summary>One piggy bank.</summary>
public sealed class PiggyBankActivityConfig
{
    public string Id { get; set; } = ""; // a number, but compared as text
    [NotUsed] public string Name { get; set; } = "";
    public int UnlockLevel { get; set; }
    public List<int> OpenType { get; set; } = [];
    public List<int> OpenTypeParam { get; set; } = [];
    public int RewardBegin { get; set; }
    public int RewardDown { get; set; } // diamonds from which it can be bought
    public int RewardUp { get; set; } // diamonds that fit
    public int ShopItemId { get; set; }
    [NotUsed] public int InitialDiamond { get; set; }
    public float Price { get; set; }
    public string CurPrice { get; set; } = "";
    public int LiveTime { get; set; } // seconds
    public bool IsTimeoutClear { get; set; }
    public List<int> RandomDropDiamond { get; set; } = []; // from, below
    [NotUsed] public string BoxPriceDiscount { get; set; } = "";
    [NotUsed] public string IconPriceDiscount { get; set; } = "";
    [NotUsed] public string IconBox { get; set; } = "";
    [NotUsed] public string IconBoxFull { get; set; } = "";
}

/// <summary>A link in a row of piggy banks.</summary>
public sealed class PiggyListConfig
{
    public int Id { get; set; }
    public int PiggyConfigId { get; set; }
    public int NextPiggyId { get; set; }
    [NotUsed] public string Desc1 { get; set; } = "";
}
