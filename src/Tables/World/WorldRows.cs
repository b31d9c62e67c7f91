/*
 * Rows of the world file: worlds, their restaurants, and the actions of customer figures from the
 * file beside it. A world's own columns come from the table row, while its restaurants are
 * attached afterwards by WorldConfigManager.
 */
using System.Text.Json.Serialization;

namespace Dwellory.Tables;

/// <summary>A world: a group of restaurants.</summary>
public sealed class WorldConfig
{
    /// <summary>
    /// Besides being the key of WorldConfigMap, it completes the name of the table with this
    /// world's restaurants, so changing an id means renaming that table too.
    /// </summary>
    public int WorldId { get; set; }
    [NotUsed] public string WorldName { get; set; } = "";
    [NotUsed] public int InitiallyUnlocked { get; set; }
    [NotUsed] public string UnlockImage { get; set; } = "";
    [NotUsed] public int Debug { get; set; }
    public string LevelTopCoinImage { get; set; } = "";
    [NotUsed] public string UpgradeCoinIconImage { get; set; } = "";
    public string ComboCoinIconImage { get; set; } = "";
    [NotUsed] public string WorldBGM { get; set; } = "";
    [NotUsed] public string NewWorldEntranceBg { get; set; } = "";
    [NotUsed] public string NewWorldEntranceBarCode { get; set; } = "";
    public string PayEffect { get; set; } = ""; // template below "UI/UIEffect/", like the next
    public string FlyCoinEffect { get; set; } = "";
    [NotUsed] public int MaxLevelAmount { get; set; }
    [NotUsed] public string Sublevel1Rewards { get; set; } = "";
    [NotUsed] public string Sublevel2Rewards { get; set; } = "";
    [NotUsed] public string Sublevel3Rewards { get; set; } = "";

    // Filled on loading, from the world's own table.
    [JsonIgnore] public List<WorldMapConfig> MapConfigs { get; set; } = [];
    /// <summary>
    /// The rows of MapConfigs by MapId. Both are set together and have to stay in step, since
    /// GetWorldId searches this one and GetMaxMapId the list.
    /// </summary>
    [JsonIgnore] public Dictionary<int, WorldMapConfig> MapConfigMap { get; set; } = [];
}

/// <summary>A restaurant as the world sees it.</summary>
public sealed class WorldMapConfig
{
    /// <summary>
    /// Looked up across all worlds without naming one, so an id should occur in one world only.
    /// </summary>
    public int MapId { get; set; }
    public string MapMusic { get; set; } = "";
    [NotUsed] public int Priority { get; set; }
    [NotUsed] public string UpgradeImage { get; set; } = "";
    public string MapUnlockImage { get; set; } = "";
    [NotUsed] public int CoinGemExchangeRate { get; set; }
    public int DishPriceMultiplier { get; set; }
    public int LikePriceMultiplier { get; set; }
    public int ComboMultiplier { get; set; }
    public float ReduceMultiplier { get; set; } // on the spin energy of levels below the newest restaurant
    public int SpinEnergyReward { get; set; }
    [NotUsed] public string ExtraJobImage { get; set; } = "";
    [NotUsed] public string BGMUpgrade { get; set; } = "";
    public bool OrderFlipX { get; set; }
    public int OrderMarginX { get; set; }
    [NotUsed] public List<int> UnlockBonusType { get; set; } = [];
    [NotUsed] public List<int> UnlockBonusAmount { get; set; } = [];
    public string CustomerBlackList { get; set; } = ""; // customers that never come, joined by "#"
    /// <summary>
    /// A key for LocalizationManager, not the name itself.
    /// </summary>
    public string NameKey { get; set; } = "";
}

/// <summary>One action of a customer's figure.</summary>
public sealed class ActionConfig
{
    /// <summary>
    /// Rows of this kind are kept per figure, so the same id may stand in the tables of several
    /// figures.
    /// </summary>
    public string AnimationId { get; set; } = "";
    [NotUsed] public string Animation { get; set; } = "";
    public bool BMirror { get; set; }
    public bool Loop { get; set; }
}
