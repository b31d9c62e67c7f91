namespace Dwellory;

/// <summary>
/// Prepares a level before its start window opens: its row and its customers, written or made by the game, and made easier for
/// who has lost. The tables' own rows never change.
/// </summary>
public sealed class StartCollection : Manager<StartCollection>
{
    public int LevelId { get; private set; }
    public int MapId => LevelIds.MapOf(LevelId);
    public MapConfigSet MapConfigSet { get; private set; } = null!;

    /// <summary>The upgrade level of each food that has one.</summary>
    public Dictionary<int, int> FoodLevels { get; private set; } = [];

    /// <summary>The level's row for the next try.</summary>
    public CopyConfig CopyConfig { get; private set; } = new();

    /// <summary>The customers of the next try.</summary>
    public TimelineConfig TimelineConfig { get; private set; } = new();

    /// <summary>The customers as they were written or made.</summary>
    public TimelineConfig RawTimelineConfig { get; private set; } = new();

    /// <summary>No table has the level: its row was made by the game.</summary>
    public bool IsAutoCopy { get; private set; }

    /// <summary>No table has the level's customers.</summary>
    public bool IsAutoTimeLine { get; private set; }

    /// <param name="givenFoodlvs">The food levels of an event's kitchen; none for the player's own.</param>
    public void Init(int levelId, Dictionary<int, int>? givenFoodlvs)
    {
        LevelId = levelId;
        MapConfigSet = Config.Maps.MapConfigDict[MapId];
        if (givenFoodlvs is null)
            InitFoodLevels();
        else
            FoodLevels = givenFoodlvs;

        var level = GetLevelConfig();
        RawTimelineConfig = GetTimelineConfig(level);
        CopyConfig = level.Clone();
        TimelineConfig = RawTimelineConfig.DeepClone();
        TimelineManager.Instance.AdjustLevelConfigAndTimeline(CopyConfig, TimelineConfig);
    }

    public void InitFoodLevels() => FoodLevels = KitchenLevels.Of(MapConfigSet, static item => item.FoodIds);

    /// <summary>The level's row as it was written or made.</summary>
    public CopyConfig GetLevelConfig()
    {
        var written = MapConfigSet.GetCopyConfig(LevelId);
        IsAutoCopy = written is null;
        return written ?? TimelineManager.Instance.GenerateLevelConfig(MapConfigSet, LevelId, FoodLevels);
    }

    /// <summary>The customers as they were written, or made for a level's row.</summary>
    public TimelineConfig GetTimelineConfig(CopyConfig level)
    {
        var written = MapConfigSet.GetTimeLineConfigByLvId(LevelId);
        IsAutoTimeLine = written is not { Infos.Count: > 0 };
        return IsAutoTimeLine ? TimelineManager.Instance.GenerateTimelineConfig(LevelId, level) : written!;
    }

    /// <summary>The level of an upgrade item.</summary>
    [NotUsed] public int GetUpgradeLevel(int id) => KitchenLevels.OfItem(MapId, id);
}
