/*
 * Gives loaders the keys under which they ask a TableFile for its rows, grouped by the file that
 * holds them. MapConfigSet, for one, passes the map group's keys to Rows. A value has to be
 * spelled as its file spells it, while the constant's own name is free to differ. As these are
 * constants, the compiler copies them into the code that uses them, so another assembly must be
 * built again to see a changed value.
 */
namespace Dwellory.Tables;

/// <summary>The keys of all tables. A key is unique only within its file.</summary>
public static class ConfigConst
{
    // Configs/CommonConfig/game
    public const string C_ShopTableName = "shop";
    public const string C_ShopDailySaleTableName = "shopdailysale";
    public const string C_ShopDailySaleGroupTableName = "shopdailysalegroup";
    public const string C_ShopDailyBundleTableName = "shopdailybundle";
    /// <summary>
    /// The doubled e is only in the constant's name; the key is spelled with one.
    /// </summary>
    public const string C_ShopDailyBundleeGroupTableName = "shopdailybundlegroup";
    public const string C_GlobalTableName = "global";
    public const string C_RecommendLevelTableName = "recommendedlevel";
    public const string C_DailyBonusTableName = "dailybonus";
    public const string C_HourlyBonusTableName = "hourlybonus";
    public const string C_BoostTableName = "boosts";
    public const string C_AchievementTableName = "achievement";
    public const string C_RoundTableName = "rounds";
    /// <summary>
    /// A table inside the common game file, not to be confused with mapconfigs, the last part of
    /// the path of each restaurant's own file.
    /// </summary>
    public const string C_MapTableName = "mapconfig";
    public const string C_TutorialTableName = "tutorial";
    public const string C_HelpTableName = "help";
    public const string C_ADTableName = "configad";
    public const string C_ADSettingTableName = "configsettingads";
    public const string C_ComboTableName = "comboconfig";
    public const string C_BonusLimitTableName = "bonuslimit";
    public const string C_CustomerTableName = "customer";
    public const string C_SpecialOfferTableName = "specialofferconfig";
    public const string C_NotificationTableName = "pushnotification";
    /// <summary>
    /// Belongs to the common game file; dailytaskbonus further down is a different key in the task
    /// file.
    /// </summary>
    public const string C_TaskBonusTableName = "taskbonus";
    public const string C_BundleTableName = "bundle";
    public const string C_ResourceTableName = "resource";
    public const string C_PlayerTierTableName = "playertier";
    /// <summary>
    /// Lies in the common file, apart from the timeline table that each restaurant has.
    /// </summary>
    public const string C_DynamicTimelineTableName = "dynamictimeline";
    /// <summary>
    /// Here the unusual spelling is part of the key itself, so it can change only together with the
    /// files. The key fragmentconvert below is spelled differently.
    /// </summary>
    public const string C_FragementTableName = "fragement";
    public const string C_Day7BonusTableName = "day7bonus";
    public const string C_Day7BonusRewardTableName = "day7bonusreward";
    public const string C_LevelPassGuideTableName = "levelpassguide";
    public const string C_LevelPassGuideRewardTableName = "levelpassguidereward";

    // Configs/Map{n}Config/mapconfigs
    public const string C_LevelTableName = "level";
    /// <summary>
    /// MapConfigSet needs these rows before the machines, whose ingredients it looks up in them.
    /// </summary>
    public const string C_FoodTableName = "food";
    public const string C_FoodGroupTableName = "foodgroup";
    /// <summary>
    /// These rows become DecorationConfig, the furnishing that follows the player's progress, not
    /// the Decoration of the map editor, which is read under decorationList.
    /// </summary>
    public const string C_DecorationTableName = "decorationbindconfigs";
    public const string C_TimelineTableName = "timeline";
    /// <summary>
    /// Tray stands for plates here: the rows become PlateRegionConfig.
    /// </summary>
    public const string C_TrayRegionTableName = "trayareaconfigs";
    /// <summary>
    /// Dish stands for the places that hold food: the rows become FoodRegionConfig.
    /// </summary>
    public const string C_DishRegionTableName = "dishareaconfigs";
    /// <summary>
    /// Several rows may share an AreaId; MapConfigSet merges them into one machine after reading.
    /// </summary>
    public const string C_CookRegionTableName = "cookareaconfigs";
    /// <summary>
    /// The words stand the other way round in the key than in the constant's name.
    /// </summary>
    public const string C_UnlockRegionTableName = "regionunlock";
    public const string C_FormulaTableName = "formula";
    /// <summary>
    /// The order of these rows in the file matters only between equal ShowPriority, since
    /// MapConfigSet sorts them by it.
    /// </summary>
    public const string C_UpgradeTableName = "upgrade";
    public const string C_ActivityUpgradeTableName = "activityupgrade";

    // Configs/DecorationConfig/decoration
    public const string C_BuildingTableName = "building";
    public const string C_BuildingPointsTableName = "buildingpoints";
    public const string C_WorldTableName = "worlds";
    public const string C_AreaTableName = "areas";
    public const string C_DigPointsTableName = "visitdigpoints";
    public const string C_HomeLevelTableName = "homelevel";
    public const string C_CandyBuildingLevelTableName = "candybuildinglevel";
    public const string C_FriendTreeLevelTableName = "friendtreelevel";

    // Configs/StoryConfig/story, Configs/TaskConfig/task, Configs/SpinConfig/spin
    public const string C_StoryTableName = "story";
    public const string C_StoryNpcTableName = "npc";
    public const string C_TaskLineTableName = "taskline";
    public const string C_TaskTableName = "task";
    public const string C_DailyTaskTableName = "dailytask";
    public const string C_DailyTaskBonusTableName = "dailytaskbonus";
    /// <summary>
    /// The three files of this group are separate, so a key from here must be asked of the right
    /// one: this one belongs to the spin file.
    /// </summary>
    public const string C_SpinTableName = "spin";

    // Configs/CommonConfig/convertprofile
    public const string C_ConvertFragmentTableName = "fragmentconvert";
    public const string C_ConvertBuildingTableName = "buildingconvert";
    public const string C_CheckPointTableName = "checkpoint";

    // Configs/AdConfig/ad
    public const string C_AdRewardTableName = "configrewardad";
    /// <summary>
    /// Such a short, general key works because it is looked up only within the ad file.
    /// </summary>
    public const string C_AdBonusTableName = "bonus";
    public const string C_AdRegTimeTableName = "registrationtime";
    public const string C_AdCountryTableName = "country";

    // What the server sends with events and sales
    public const string C_ActivityTableName = "activityconfig";
    public const string C_I18nTableName = "i18n";
    /// <summary>
    /// The key is just config, so the constant's name alone tells that it is about sales.
    /// </summary>
    public const string C_SaleTableName = "config";
    public const string C_SaleUITableName = "uiconfig";
    public const string C_UserGroupTableName = "usergroup";
    public const string C_PiggyListTableName = "piggylist";
    /// <summary>
    /// The swapped letters are in the constant's name only, not in the key.
    /// </summary>
    public const string C_NewYearBundleTableNmae = "activityspinbundle";
    public const string C_ChristmasCollectTableName = "christmascollect";
    public const string C_EasterCollectTableName = "eastercollect";
    public const string C_ChallengeActivityLanternFestival = "lanternfestival";

    // Names that no loader reads
    public const string C_RewardMapTableName = "rewards";
    public const string C_NewWorldBonusTableName = "newworldbonus";
    /// <summary>
    /// Has the same value as C_ActivityTableName, as do the piggy bank and win streak constants
    /// below. They are separate constants, so changing one leaves the others as they are.
    /// </summary>
    public const string C_ChallengeActivityTableName = "activityconfig";
    /// <summary>
    /// This and the next three repeat keys of the restaurant files: food, level, timeline and
    /// activityupgrade.
    /// </summary>
    public const string C_ChallengeFoodTableName = "food";
    public const string C_ChallengeLevelTableName = "level";
    public const string C_ChallengeTimeLineTableName = "timeline";
    public const string C_ChallengeActivityUpgradeTableName = "activityupgrade";
    public const string C_PiggyBankTableName = "activityconfig";
    public const string C_WinStreakTableName = "activityconfig";
    public const string C_SpinMissionTargetTableName = "spinmissiontarget";
    public const string C_AdUserGroupTableName = "common";
}
