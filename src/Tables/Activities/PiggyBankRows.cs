namespace Dwellory.Tables;

/// <summary>One piggy bank.</summary>
public sealed class PiggyBankActivityConfig
{
    public string Id { get; set; } = ""; // a number, but compared as text
    public string Name { get; set; } = ""; // not used
    public int UnlockLevel { get; set; }
    public List<int> OpenType { get; set; } = [];
    public List<int> OpenTypeParam { get; set; } = [];
    public int RewardBegin { get; set; }
    public int RewardDown { get; set; } // diamonds from which it can be bought
    public int RewardUp { get; set; } // diamonds that fit
    public int ShopItemId { get; set; }
    public int InitialDiamond { get; set; } // not used
    public float Price { get; set; }
    public string CurPrice { get; set; } = "";
    public int LiveTime { get; set; } // seconds
    public bool IsTimeoutClear { get; set; }
    public List<int> RandomDropDiamond { get; set; } = []; // from, below
    public string BoxPriceDiscount { get; set; } = ""; // not used
    public string IconPriceDiscount { get; set; } = ""; // not used
    public string IconBox { get; set; } = ""; // not used
    public string IconBoxFull { get; set; } = ""; // not used
}

/// <summary>A link in a row of piggy banks.</summary>
public sealed class PiggyListConfig
{
    public int Id { get; set; }
    public int PiggyConfigId { get; set; }
    public int NextPiggyId { get; set; }
    public string Desc1 { get; set; } = ""; // not used
}
