namespace Dwellory;

/// <summary>
/// All that belongs to the cooking level being played: its rows, the player's kitchen, the boosts and the living parts.
/// It stays the same through all tries at the level.
/// </summary>
public sealed class LevelCollection
{
    public LevelCollection(int levelId, List<BoostTypeEnum> boostIds, EActivityType activityType, List<BoostTypeEnum> adBoosts)
    {
        (LevelId, BoostIds, ActivityType, AdBoosts) = (levelId, boostIds, activityType, adBoosts);
        MapConfigSet = Config.Maps.MapConfigDict.GetValueOrDefault(MapId) ??
            throw new InvalidOperationException($"Level {levelId} can't be played: no table describes restaurant {MapId}.");

        var prepared = StartCollection.Instance;
        if (prepared.LevelId != levelId)
            prepared.Init(levelId, null);
        (CopyConfig, TimelineConfig) = (prepared.CopyConfig, prepared.TimelineConfig);

        WorldConfig = Config.Worlds.WorldConfigs.Find(world => world.MapConfigs.Exists(map => map.MapId == MapId));
        WorldMapConfig = WorldConfig?.MapConfigs.Find(map => map.MapId == MapId);
        if (WorldConfig is null)
            DebugUtil.LogError("LevelCollection Error:" + MapId);
        GenerateManualConfig();
        LevelResult = new LevelResult(this);
    }

    // The living parts, there once the level is loaded.
    public DeskController DeskCtr { get; set; } = null!;
    public CustomerManager CustomerMgr { get; set; } = null!;
    public UICookingMainController GameUICtr { get; set; } = null!;
    public SceneFsmGame SceneFsmGame { get; set; } = null!;
    public ComboManager ComboMgr { get; set; } = null!;

    /// <summary>The level's row for this try: a copy, made easier for who has lost before.</summary>
    public CopyConfig CopyConfig { get; private set; }

    /// <summary>The customers of this try.</summary>
    public TimelineConfig TimelineConfig { get; private set; }

    public List<CustomerTypeConfig> CustomerTypeConfigs { get; } = Config.Common.CustomerTypeConfigs;
    public List<ComboConfig> ComboConfigs { get; } = Config.Common.ComboConfigs;
    public List<BoostConfig> BoostConfigs { get; } = Config.Common.BoostConfigs;

    public WorldConfig? WorldConfig { get; }
    public WorldMapConfig? WorldMapConfig { get; }
    public MapConfigSet MapConfigSet { get; }

    public int LevelId { get; }
    public int MapId => LevelIds.MapOf(LevelId);
    public int WorldId => WorldConfig?.WorldId ?? 0;

    /// <summary>The highest level won on this map; 1000000 when there is none.</summary>
    public int CurrentMapUnlockLevelId { get; private set; }

    /// <summary>The highest level open on any map.</summary>
    public int MaxUnlockLevelId { get; private set; }

    public int MaxUnlockMapId { get; private set; }

    public int ActivityLevelId => LevelId;
    public EActivityType ActivityType { get; }
    public bool IsActivityRestaurant => ActivityType == EActivityType.OPS_EVENT_TYPE_EXTERNAL_RESTAURANT;

    /// <summary>The levels of events bring customers of their own.</summary>
    public bool IsUseActivityTimeline() => ActivityType is
        EActivityType.OPS_EVENT_TYPE_NO_DIE_CHALLENGE or EActivityType.OPS_EVENT_TYPE_ENDLESS
            or EActivityType.OPS_EVENT_TYPE_EXTERNAL_RESTAURANT;

    /// <summary>Whether a win streak was counted when the level was won.</summary>
    public bool IsWinStreakEnable { get; set; }

    /// <summary>The spin energy that the win has paid.</summary>
    internal LevelSpinReward SpinReward { get; set; }

    /// <summary>The diamonds that the win has put into the piggy bank.</summary>
    public int PiggyBankDrop { get; set; }

    /// <summary>"1-12", and only "12" in the activity restaurant.</summary>
    public string LevelName => IsActivityRestaurant ? CopyConfig.GetShortLevelName() : CopyConfig.GetLevelName();

    public LevelResult LevelResult { get; private set; }

    /// <summary>The upgrade level of each food that has one.</summary>
    public Dictionary<int, int> FoodLevels { get; private set; } = [];

    /// <summary>The upgrade level of each place of the kitchen that has one.</summary>
    public Dictionary<int, int> AreaLevels { get; private set; } = [];

    public List<BoostTypeEnum> BoostIds { get; private set; }

    /// <summary>The boosts that a video has paid for.</summary>
    public List<BoostTypeEnum> AdBoosts { get; private set; }

    /// <summary>Takes up how far the player has come and what the kitchen can do.</summary>
    public void GenerateManualConfig()
    {
        var player = UserDataMoudule.Instance;
        MaxUnlockLevelId = player.GetMaxUnlockLevelId();
        MaxUnlockMapId = player.GetMaxUnlockMapId();
        CurrentMapUnlockLevelId = player.GetMaxPassedLevelId(MapId);
        if (IsActivityRestaurant)
        {
            FoodLevels = ActivityRestaurantModel.Instance.GetFoodLevelDict(LevelId);
            AreaLevels = ActivityRestaurantModel.Instance.GetAreaLevelDict(LevelId);
        }
        else
            GetUpgradeDataFromStorage();
    }

    public void GetUpgradeDataFromStorage()
    {
        FoodLevels = KitchenLevels.Of(MapConfigSet, static item => item.FoodIds);
        AreaLevels = KitchenLevels.Of(MapConfigSet, static item => item.AreaIds);
    }

    /// <summary>The level of an upgrade item.</summary>
    [NotUsed] public int GetUpgradeLevel(int id) => KitchenLevels.OfItem(MapId, id);

    /// <summary>Begins another try, with rows that know how often the player has lost.</summary>
    public void ResetByGame(List<BoostTypeEnum> boosts, List<BoostTypeEnum> adBoosts)
    {
        (BoostIds, AdBoosts) = (boosts, adBoosts);
        var prepared = StartCollection.Instance;
        CopyConfig = prepared.GetLevelConfig().Clone();
        TimelineConfig = prepared.RawTimelineConfig.DeepClone();
        TimelineManager.Instance.AdjustLevelConfigAndTimeline(CopyConfig, TimelineConfig);
        LevelResult = new LevelResult(this);
    }
}
