/*
 * Lists the tables that need no computing, unlike those of a restaurant, which are derived from a
 * description. Each entry ties the name of a source table to the path and table name under which
 * the game finds it, and to the class that describes one row. Nothing is read or written here: the
 * two helpers only build PlainTable records, and All collects them for whoever stores the tables.
 * OfEvent works out the path from the event's id and hands the rest to Of, so that all entries
 * come from one place. A new table of this sort needs one more entry and no other code here.
 */
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>A table that is stored as it is written: its name in the sources, and where the game finds it.</summary>
public sealed record PlainTable(string Name, string Path, string Table, Type Row)
{
    /// <summary>Whether several rows may begin with the same cell.</summary>
    public bool HasGroups { get; init; }
}

/// <summary>All tables that are stored as they are written.</summary>
static class PlainTables
{
    /// <summary>
    /// The type argument becomes a plain Type value, which lets tables with different row classes
    /// stand in one list. Nothing ties T to the name or the path: a wrong class still compiles, so
    /// the three must be matched by hand. The same class may serve several tables, as
    /// WorldMapConfig does for "restaurant" and "eventrestaurant". HasGroups stays false unless the
    /// entry sets it by "with", which makes a changed copy of the record.
    /// </summary>
    static PlainTable Of<T>(string name, string path, string table) => new(name, path, table, typeof(T));

    /// <summary>A table that the server sends with an event of the calendar.</summary>
    static PlainTable OfEvent<T>(string name, string? id = null, string table = ConfigConst.C_ActivityTableName) =>
        Of<T>(name, CalendarConfigManager.PathOf(id ?? name), table);

    /// <summary>
    /// Built once, when the class is first used, in the order written; an exception from a PathOf
    /// call would then surface as a failure to initialize the class. Each source name stands here
    /// once, and a new one should keep to that. An event with several tables names its id in the
    /// further entries: "piggyrow" is the source, but its path is that of "piggybank", next to
    /// "piggygroup". Without an id the source name is the id, and without a table name
    /// C_ActivityTableName is taken. Mark an entry with HasGroups where rows share their first
    /// cell, as "wheelslot" does.
    /// </summary>
    public static IReadOnlyList<PlainTable> All { get; } =
    [
        Of<ResourceConfig>("resource", GameConfigManager.Path, ConfigConst.C_ResourceTableName),
        Of<ShopConfig>("shop", GameConfigManager.Path, ConfigConst.C_ShopTableName),
        Of<BundleConfig>("bundle", GameConfigManager.Path, ConfigConst.C_BundleTableName),
        Of<SpecialOfferConfig>("starterpack", GameConfigManager.Path, ConfigConst.C_SpecialOfferTableName),
        Of<ShopDailySaleGroupConfig>("dailysalegroup", GameConfigManager.Path, ConfigConst.C_ShopDailySaleGroupTableName),
        Of<ShopDailySaleConfig>("dailysale", GameConfigManager.Path, ConfigConst.C_ShopDailySaleTableName),
        Of<ShopDailySaleGroupConfig>("dailybundlegroup", GameConfigManager.Path, ConfigConst.C_ShopDailyBundleeGroupTableName),
        Of<ShopDailySaleConfig>("dailybundle", GameConfigManager.Path, ConfigConst.C_ShopDailyBundleTableName),
        Of<MoreguestBundleConfig>("failbundle", MoreguestBundleConfigManager.Path, "config"),
        Of<BoostConfig>("boost", GameConfigManager.Path, ConfigConst.C_BoostTableName),
        Of<ComboConfig>("combo", GameConfigManager.Path, ConfigConst.C_ComboTableName),
        Of<CustomerTypeConfig>("customer", GameConfigManager.Path, ConfigConst.C_CustomerTableName),
        Of<PlayerTierConfig>("playertier", GameConfigManager.Path, ConfigConst.C_PlayerTierTableName),
        Of<RoundConfig>("round", GameConfigManager.Path, ConfigConst.C_RoundTableName),
        Of<Day7BonusConfig>("sevendays", GameConfigManager.Path, ConfigConst.C_Day7BonusTableName),
        Of<Day7BonusRewardConfig>("sevendaysreward", GameConfigManager.Path, ConfigConst.C_Day7BonusRewardTableName),
        Of<LevelPassGuideConfig>("levelpass", GameConfigManager.Path, ConfigConst.C_LevelPassGuideTableName),
        Of<LevelPassGuideRewardConfig>("levelpassreward", GameConfigManager.Path, ConfigConst.C_LevelPassGuideRewardTableName),
        Of<NotificationConfig>("reminder", GameConfigManager.Path, ConfigConst.C_NotificationTableName),
        Of<AdConfig>("videolevels", GameConfigManager.Path, ConfigConst.C_ADTableName),
        Of<AdSettingConfig>("interstitial", GameConfigManager.Path, ConfigConst.C_ADSettingTableName),
        Of<AdRewardConfig>("video", AdConfigManager.Path, ConfigConst.C_AdRewardTableName),
        Of<AdBonusConfig>("videobonus", AdConfigManager.Path, ConfigConst.C_AdBonusTableName),
        Of<AdRegistrationTimeConfig>("videopause", AdConfigManager.Path, ConfigConst.C_AdRegTimeTableName),
        Of<AdCountryConfig>("videocountry", AdConfigManager.Path, ConfigConst.C_AdCountryTableName),

        Of<WorldConfig>("world", WorldConfigManager.Path, ConfigConst.C_WorldTableName),
        Of<WorldMapConfig>("restaurant", WorldConfigManager.Path, "world1"),
        Of<WorldMapConfig>("eventrestaurant", WorldConfigManager.Path, "world2"),
        Of<OrderConfig>("window", "Configs/CommonConfig/conflict", "order") with { HasGroups = true },
        Of<FragmentConvertConfig>("oldfragment", ConvertProfileConfigManager.Path, ConfigConst.C_ConvertFragmentTableName),
        Of<BuildingConvertConfig>("oldbuilding", ConvertProfileConfigManager.Path, ConfigConst.C_ConvertBuildingTableName),
        Of<CheckPointConfig>("oldcheckpoint", ConvertProfileConfigManager.Path, ConfigConst.C_CheckPointTableName),

        Of<DecorationHomeLevel>("homelevel", DecorationConfigManager.Path, ConfigConst.C_HomeLevelTableName),
        Of<DecorationBuildingLevelConfig>("candylevel", DecorationConfigManager.Path, ConfigConst.C_CandyBuildingLevelTableName),
        Of<DecorationBuildingLevelConfig>("treelevel", DecorationConfigManager.Path, ConfigConst.C_FriendTreeLevelTableName),

        Of<StoryConfig>("story", StoryConfigManager.Path, ConfigConst.C_StoryTableName),
        Of<StoryNpcConfig>("speaker", StoryConfigManager.Path, ConfigConst.C_StoryNpcTableName),
        Of<TaskLineConfig>("taskline", TaskConfigManager.Path, ConfigConst.C_TaskLineTableName),
        Of<DailyTaskConfig>("dailytask", TaskConfigManager.Path, ConfigConst.C_DailyTaskTableName),
        Of<DailyTaskBonusConfig>("dailytaskbonus", TaskConfigManager.Path, ConfigConst.C_DailyTaskBonusTableName),
        Of<WorldGuideStep>("guide", WorldGuideConfigManager.Path, "step"),
        Of<GGGroup>("lesson", GGConfigManager.Path, "group"),
        Of<GGStep>("lessonstep", GGConfigManager.Path, "step"),

        Of<WheelStageConfig>("wheelstage", WheelConfigManager.Path, "stage"),
        Of<WheelSlotConfig>("wheelslot", WheelConfigManager.Path, "slot") with { HasGroups = true },
        Of<WheelBetConfig>("wheelbet", WheelConfigManager.Path, "bet"),
        Of<VisitBoxConfig>("visitbox", WheelConfigManager.Path, "visitbox") with { HasGroups = true },
        Of<SpinGuideRewardItem>("guidedwheel1", SpinGuideConfigManager.Path, "spin_100"),
        Of<SpinGuideRewardItem>("guidedwheel2", SpinGuideConfigManager.Path, "spin_101"),
        Of<SpinGuideBoxItem>("guidedvisit", SpinGuideConfigManager.Path, "box_list") with { HasGroups = true },
        Of<SpinGuideResult>("guidedresult", SpinGuideConfigManager.Path, "result"),

        Of<LiveEventConfig>("event", CalendarConfigManager.Path, "event"),
        Of<LiveEventConfig>("sale", CalendarConfigManager.Path, "sale"),
        Of<PromotionConfig>("promotion", CalendarConfigManager.Path, "promotion"),
        Of<LetterConfig>("letter", CalendarConfigManager.Path, "letter"),
        Of<CouponConfig>("coupon", CalendarConfigManager.Path, "coupon"),
        Of<AnnouncementConfig>("announcement", CalendarConfigManager.Path, "announcement"),
        OfEvent<WinStreakConfig>("winstreak"),
        OfEvent<LevelRushConfig>("levelrush", table: "config"),
        OfEvent<PiggyBankActivityConfig>("piggybank"),
        OfEvent<UserGroupConfig>("piggygroup", "piggybank", ConfigConst.C_UserGroupTableName),
        OfEvent<PiggyListConfig>("piggyrow", "piggybank", ConfigConst.C_PiggyListTableName),
        OfEvent<ActivityRestaurantConfig>("summerkitchen"),
        OfEvent<BeachPartyActivityConfig>("beachparty"),
        OfEvent<PropsRushConfig>("proprush", table: "config"),
        OfEvent<BeachPartyActivityBuildingSaleConfig>("beachhuts"),
        OfEvent<BeachPartyActivitySaleConfig>("beachshells"),
        OfEvent<LevelPropRushBundleConfig>("rushbasket"),
        OfEvent<SpringChallengeConfig>("petalweek", table: ConfigConst.C_ChristmasCollectTableName),
        OfEvent<LanternFestivalConfig>("lanternweek", table: ConfigConst.C_ChallengeActivityLanternFestival),
        OfEvent<EasterChallengeConfig>("egghunt", table: ConfigConst.C_EasterCollectTableName),
        OfEvent<GreenbackTreasureConfig>("cloverchests", table: "config"),
        OfEvent<GreenbackTreasureWeightConfig>("cloverodds", "cloverchests", "weight"),
        OfEvent<StoreDailySaleConfig>("dailybasket"),
        OfEvent<NewYearBundleConfig>("freshbreeze", table: ConfigConst.C_NewYearBundleTableNmae),
        OfEvent<DoubleFlowerActivityConfig>("doublepetals"),
        OfEvent<GreenNotesConfig>("cloverpurse"),
        OfEvent<HalloweenBundleConfig>("pumpkins"),
        OfEvent<ServerSaleConfig>("marketday", table: "config/config"),
        OfEvent<DoubleSaleListConfig>("marketpair", "marketday", "config/doublesalelist"),
        OfEvent<SaleUserGroupConfig>("marketgroup", "marketday", "config/usergroup"),
        OfEvent<ServerSaleUIConfig>("marketlook", "marketday", "uiconfig"),
        OfEvent<ServerSaleItemPicConfig>("marketpictures", "marketday", "uiconfig/Icons"),
        OfEvent<ServerSaleConfig>("nightmarket", table: "config/config"),
        OfEvent<SingleSaleListConfig>("nightsingle", "nightmarket", "config/singlesalelist"),
        OfEvent<SaleUserGroupConfig>("nightgroup", "nightmarket", "config/usergroup"),
        OfEvent<ServerSaleUIConfig>("nightlook", "nightmarket", "uiconfig"),
    ];
}
