namespace Dwellory;

/// <summary>All that belongs to the cooking level being played.</summary>
public sealed class LevelCollection
{
    public DeskController DeskCtr { get; set; } = null!;
    public CustomerManager CustomerMgr { get; set; } = null!;
    public CopyConfig CopyConfig { get; set; } = new();
    public WorldConfig? WorldConfig { get; set; }
    public MapConfigSet MapConfigSet { get; set; } = null!;
    public int LevelId { get; set; }
    public int MapId => LevelIds.MapOf(LevelId);
    public int CurrentMapUnlockLevelId { get; set; }
    public LevelResult LevelResult { get; set; } = new();
    public Dictionary<int, int> FoodLevels { get; set; } = [];
    public Dictionary<int, int> AreaLevels { get; set; } = [];
    public List<BoostConfig> BoostConfigs { get; } = Config.Common.BoostConfigs;
    public List<ComboConfig> ComboConfigs { get; } = Config.Common.ComboConfigs;
    public WorldMapConfig? WorldMapConfig { get; set; }
}
