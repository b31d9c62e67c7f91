/*
 * Loads the common tables from one file and keeps them as typed lists, dictionaries and single
 * rows. InitConfigs has the three guides read their data, opens the file and passes it to Read,
 * which fills the properties one after the other; the lookups by id then search those lists.
 * Before that the lists are empty and every lookup gives null. A later load puts other objects
 * into the properties, so callers should ask the manager again rather than hold on to a list.
 */
namespace Dwellory.Tables;

/// <summary>The common tables: store, resources, boosts, bonuses and the game's constants.</summary>
public sealed class GameConfigManager(GameTables tables)
{
    public const string Path = "Configs/CommonConfig/game";

    public List<ShopConfig> ShopConfigs { get; private set; } = [];
    public List<ShopDailySaleConfig> ShopDailySaleConfigs { get; private set; } = [];
    public List<ShopDailySaleGroupConfig> ShopDailySaleGroupConfigs { get; private set; } = [];
    /// <summary>
    /// Bundles use the same row types as the daily sales but come from tables of their own, so an
    /// id is only meaningful together with the list it was found in.
    /// </summary>
    public List<ShopDailySaleConfig> ShopDailyBundleConfigs { get; private set; } = [];
    public List<ShopDailySaleGroupConfig> ShopDailyBundleGroupConfigs { get; private set; } = [];
    /// <summary>
    /// Starts as an object with default values, so reading it before the load gives defaults
    /// instead of failing on null.
    /// </summary>
    public GlobalConfig GlobalConfig { get; private set; } = new();
    public List<RecommendedLevelConfig> RecommendedLevelConfigs { get; private set; } = [];
    public List<DailyBonusConfig> DailyBonusConfigs { get; private set; } = [];
    public List<HourlyBonusConfig> HourlyBonusConfigs { get; private set; } = [];
    public List<BoostConfig> BoostConfigs { get; private set; } = [];
    public List<AchievementConfig> AchievementConfigs { get; private set; } = [];
    public List<RoundConfig> RoundConfigs { get; private set; } = [];
    public List<MapConfig> MapConfigs { get; private set; } = [];
    public List<TutorialConfig> TutorialConfigs { get; private set; } = [];
    public List<HelpConfig> HelpConfigs { get; private set; } = [];
    /// <summary>
    /// Null until a load finds a row, unlike GlobalConfig and DynamicTimelineConfig, so callers
    /// have to check it.
    /// </summary>
    public AdConfig? AdConfig { get; private set; }
    /// <summary>
    /// Keyed by PlaceId, not by the row's Id: a row with Id 7 and PlaceId 2 is found under 2.
    /// </summary>
    public Dictionary<int, AdSettingConfig> AdSettingConfigs { get; private set; } = [];
    public List<ComboConfig> ComboConfigs { get; private set; } = [];
    public List<BonusLimitConfig> BonusLimitConfigs { get; private set; } = [];
    public List<CustomerTypeConfig> CustomerTypeConfigs { get; private set; } = [];
    public List<SpecialOfferConfig> SpecialOfferConfigs { get; private set; } = [];
    public Dictionary<int, NotificationConfig> NotificationConfigs { get; private set; } = [];
    public List<TaskBonusConfig> TaskBonusConfigs { get; private set; } = [];
    public List<BundleConfig> BundleConfigs { get; private set; } = [];
    public List<ResourceConfig> ResourceConfigs { get; private set; } = [];
    public List<PlayerTierConfig> PlayerTierConfigs { get; private set; } = [];
    public DynamicTimelineConfig DynamicTimelineConfig { get; private set; } = new();
    public List<FragementConfig> FragementConfigs { get; private set; } = [];
    public List<Day7BonusConfig> Day7BonusConfigs { get; private set; } = [];
    public List<Day7BonusRewardConfig> Day7BonusRewardConfigs { get; private set; } = [];
    public List<LevelPassGuideConfig> LevelPassGuideConfigs { get; private set; } = [];
    public List<LevelPassGuideRewardConfig> LevelPassGuideRewardConfigs { get; private set; } = [];

    /// <summary>
    /// Gives the first row with the id, or null. IsType relies on that null: compared with a number
    /// it is false, so an unknown resource matches no kind, not even 0.
    /// </summary>
    public ResourceConfig? GetResourceConfig(int resourceId) => ResourceConfigs.Find(r => r.Id == resourceId);

    public FragementConfig? GetFragementConfig(int id) => FragementConfigs.Find(f => f.Id == id);

    public ShopConfig? GetShopConfig(int id) => ShopConfigs.Find(s => s.Id == id);

    /// <summary>Whether a reward is of a kind; a resource without a row is of none.</summary>
    public bool IsType(int rewardId, int rewardType) => GetResourceConfig(rewardId)?.Type == rewardType;

    /// <summary>Reads the guides first, then this manager's own file.</summary>
    /// <exception cref="InvalidDataException">The constants or the rules of difficulty are missing.</exception>
    public void InitConfigs()
    {
        // The guides are read before the file is opened, so they are read even when it can't be,
        // and an exception from one of them keeps this manager's tables from loading.
        tables.GameGuides.ReadData();
        tables.WorldGuides.ReadData();
        tables.SpinGuides.ReadData();

        using var file = TableFile.Open(tables.Texts, Path, "game");
        // No file means that all properties keep what they held before.
        if (file != null)
            Read(file);
    }

    /// <summary>
    /// The caller owns the file and disposes of it after this returns. Properties are set in the
    /// order below, so when a read throws, those above it hold the new rows and those below it the
    /// earlier ones.
    /// </summary>
    void Read(TableFile file)
    {
        ShopConfigs = file.Rows<ShopConfig>(ConfigConst.C_ShopTableName);
        ShopDailySaleConfigs = file.Rows<ShopDailySaleConfig>(ConfigConst.C_ShopDailySaleTableName);
        ShopDailySaleGroupConfigs = file.Rows<ShopDailySaleGroupConfig>(ConfigConst.C_ShopDailySaleGroupTableName);
        ShopDailyBundleConfigs = file.Rows<ShopDailySaleConfig>(ConfigConst.C_ShopDailyBundleTableName);
        ShopDailyBundleGroupConfigs = file.Rows<ShopDailySaleGroupConfig>(ConfigConst.C_ShopDailyBundleeGroupTableName);
        // Needs a row: the game can't run without its constants, so their absence ends the load
        // with an exception, while AdConfig below may be missing.
        GlobalConfig = file.First<GlobalConfig>(ConfigConst.C_GlobalTableName);
        RecommendedLevelConfigs = file.Rows<RecommendedLevelConfig>(ConfigConst.C_RecommendLevelTableName);
        DailyBonusConfigs = file.Rows<DailyBonusConfig>(ConfigConst.C_DailyBonusTableName);
        HourlyBonusConfigs = file.Rows<HourlyBonusConfig>(ConfigConst.C_HourlyBonusTableName);
        BoostConfigs = file.Rows<BoostConfig>(ConfigConst.C_BoostTableName);
        AchievementConfigs = file.Rows<AchievementConfig>(ConfigConst.C_AchievementTableName);
        RoundConfigs = file.Rows<RoundConfig>(ConfigConst.C_RoundTableName);
        MapConfigs = file.Rows<MapConfig>(ConfigConst.C_MapTableName);
        TutorialConfigs = file.Rows<TutorialConfig>(ConfigConst.C_TutorialTableName);
        HelpConfigs = file.Rows<HelpConfig>(ConfigConst.C_HelpTableName);
        // Only the first row counts. An empty table keeps the settings of the earlier load, or
        // null if there were none.
        AdConfig = file.Rows<AdConfig>(ConfigConst.C_ADTableName).FirstOrDefault() ?? AdConfig;
        // Asks only whether the table is there. One that is present but has no rows still replaces
        // the dictionary, while an absent one leaves the earlier settings in place.
        if (file.Has(ConfigConst.C_ADSettingTableName))
            AdSettingConfigs = file.Rows<AdSettingConfig>(ConfigConst.C_ADSettingTableName).ByKey(s => s.PlaceId);
        ComboConfigs = file.Rows<ComboConfig>(ConfigConst.C_ComboTableName);
        BonusLimitConfigs = file.Rows<BonusLimitConfig>(ConfigConst.C_BonusLimitTableName);
        CustomerTypeConfigs = file.Rows<CustomerTypeConfig>(ConfigConst.C_CustomerTableName);
        SpecialOfferConfigs = file.Rows<SpecialOfferConfig>(ConfigConst.C_SpecialOfferTableName);
        // Here the rows decide, not the presence of the table: with none, the earlier
        // notifications stay; with one or more, the whole dictionary is replaced and nothing is
        // merged.
        if (file.Rows<NotificationConfig>(ConfigConst.C_NotificationTableName) is { Count: > 0 } notifications)
            NotificationConfigs = notifications.ByKey(n => n.Id);
        TaskBonusConfigs = file.Rows<TaskBonusConfig>(ConfigConst.C_TaskBonusTableName);
        BundleConfigs = file.Rows<BundleConfig>(ConfigConst.C_BundleTableName);
        // Catches its own InvalidDataException, so the tables after it are still read when the
        // resources are broken.
        ReadResources(file);
        PlayerTierConfigs = file.Rows<PlayerTierConfig>(ConfigConst.C_PlayerTierTableName);
        // The second table that must have a row; without it the load stops here, and the tables
        // below keep their earlier content.
        DynamicTimelineConfig = file.First<DynamicTimelineConfig>(ConfigConst.C_DynamicTimelineTableName);
        FragementConfigs = file.Rows<FragementConfig>(ConfigConst.C_FragementTableName);
        Day7BonusConfigs = file.Rows<Day7BonusConfig>(ConfigConst.C_Day7BonusTableName);
        Day7BonusRewardConfigs = file.Rows<Day7BonusRewardConfig>(ConfigConst.C_Day7BonusRewardTableName);
        LevelPassGuideConfigs = file.Rows<LevelPassGuideConfig>(ConfigConst.C_LevelPassGuideTableName);
        LevelPassGuideRewardConfigs = file.Rows<LevelPassGuideRewardConfig>(ConfigConst.C_LevelPassGuideRewardTableName);
    }

    /// <summary>Without its resources the game still starts, so a broken table of them is only reported.</summary>
    void ReadResources(TableFile file)
    {
        try
        {
            // Assigned before the rows are worked on. If the read itself throws, the earlier list
            // stays; if the split throws at the third of ten rows, all ten are in the list, but
            // the split hasn't run for the fourth to the tenth.
            ResourceConfigs = file.Rows<ResourceConfig>(ConfigConst.C_ResourceTableName);
            // Each row has to be split once after it is read, before anybody uses its icon and
            // atlas.
            foreach (var resource in ResourceConfigs)
                resource.SplitIconAndAtlas();
        }
        catch (InvalidDataException e)
        {
            // Only InvalidDataException ends here; any other exception goes on through Read to the
            // caller of InitConfigs.
            TableLog.Error("#######" + e.Message);
        }
    }
}
