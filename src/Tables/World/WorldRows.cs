using System.Text.Json.Serialization;

namespace Dwellory.Tables;

/// <summary>A world: a group of restaurants.</summary>
public sealed class WorldConfig
{
    public int WorldId { get; set; }
    public string WorldName { get; set; } = ""; // not used
    public int InitiallyUnlocked { get; set; } // not used
    public string UnlockImage { get; set; } = ""; // not used
    public int Debug { get; set; } // not used
    public string LevelTopCoinImage { get; set; } = "";
    public string UpgradeCoinIconImage { get; set; } = ""; // not used
    public string ComboCoinIconImage { get; set; } = "";
    public string WorldBGM { get; set; } = ""; // not used
    public string NewWorldEntranceBg { get; set; } = ""; // not used
    public string NewWorldEntranceBarCode { get; set; } = ""; // not used
    public string PayEffect { get; set; } = ""; // template below "UI/UIEffect/", like the next
    public string FlyCoinEffect { get; set; } = "";
    public int MaxLevelAmount { get; set; } // not used
    public string Sublevel1Rewards { get; set; } = ""; // not used
    public string Sublevel2Rewards { get; set; } = ""; // not used
    public string Sublevel3Rewards { get; set; } = ""; // not used

    // Filled on loading, from the world's own table.
    [JsonIgnore] public List<WorldMapConfig> MapConfigs { get; set; } = [];
    [JsonIgnore] public Dictionary<int, WorldMapConfig> MapConfigMap { get; set; } = [];
}

/// <summary>A restaurant as the world sees it.</summary>
public sealed class WorldMapConfig
{
    public int MapId { get; set; }
    public string MapMusic { get; set; } = "";
    public int Priority { get; set; } // not used
    public string UpgradeImage { get; set; } = ""; // not used
    public string MapUnlockImage { get; set; } = "";
    public int CoinGemExchangeRate { get; set; } // not used
    public int DishPriceMultiplier { get; set; }
    public int LikePriceMultiplier { get; set; }
    public int ComboMultiplier { get; set; }
    public float ReduceMultiplier { get; set; } // on the spin energy of levels below the newest restaurant
    public int SpinEnergyReward { get; set; }
    public string ExtraJobImage { get; set; } = ""; // not used
    public string BGMUpgrade { get; set; } = ""; // not used
    public bool OrderFlipX { get; set; }
    public int OrderMarginX { get; set; }
    public List<int> UnlockBonusType { get; set; } = []; // not used
    public List<int> UnlockBonusAmount { get; set; } = []; // not used
    public string CustomerBlackList { get; set; } = ""; // customers that never come, joined by "#"
    public string NameKey { get; set; } = "";
}

/// <summary>One action of a customer's figure.</summary>
public sealed class ActionConfig
{
    public string AnimationId { get; set; } = "";
    public string Animation { get; set; } = ""; // not used
    public bool BMirror { get; set; }
    public bool Loop { get; set; }
}
