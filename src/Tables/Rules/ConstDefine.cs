/*
 * Fixes the numbers by which code and tables mean the same resource, building point or building.
 * Resource ids, building points and buildings share one class but are separate sets of numbers,
 * told apart by the prefix of the constant. Most of it is plain constants; IsFragment is the one
 * test, for resources that are known by their range and not by a single id. Constants are copied
 * into the assemblies that use them, so a changed number needs all of those rebuilt, besides
 * matching tables.
 */
namespace Dwellory.Tables;

/// <summary>Ids that the program knows by number. Tables must use them as they are.</summary>
public static class ConstDefine
{
    // Boosts, stored under their BoostTypeEnum value
    public const int RESOURCE_ULTRA_COOKER_ID = 1;
    public const int RESOURCE_DOUBLE_PRICE_ID = 2;
    public const int RESOURCE_INSTANT_COOK_ID = 3;
    public const int RESOURCE_MORE_CUSTOMERS_ID = 4;
    public const int RESOURCE_MORE_TIME_ID = 5;
    public const int RESOURCE_CANDY_ID = 6;
    public const int RESOURCE_BIGCAKE_ID = 7;
    public const int RESOURCE_RESURGENCE_ID = 8;
    public const int RESOURCE_AUTO_SERVE_ID = 9;

    /// <summary>
    /// OfferConfig rows name diamonds by this id in RewardItemList; ServerSaleConfig.GetGemIndex
    /// searches for it there.
    /// </summary>
    public const int RESOURCE_GEM_ID = 101;
    public const int RESOURCE_COIN_1_ID = 201;
    public const int RESOURCE_COIN_2_ID = 202;
    public const int RESOURCE_COIN_3_ID = 203;
    public const int RESOURCE_ENERGY_ID = 301;
    /// <summary>
    /// The amount is a length of time: 1800 stands for half an hour, not for 1800 units of energy.
    /// </summary>
    public const int RESOURCE_INFINITY_ENERGY_ID = 302; // in seconds
    public const int RESOURCE_SPIN_ENERGY_ID = 401; // held by the server
    public const int RESOURCE_BUILDING_COIN_ID = 501;
    public const int RESOURCE_FRIEND_COIN_ID = 601; // held by the server
    public const int RESOURCE_FRIENDTREE_UPGRADE_COST = 701;
    public const int RESOURCE_SHELL = 801;
    public const int RESOURCE_GREEN = 901;
    public const int RESOURCE_HALLOWEEN = 902;
    public const int RESOURCE_BUFF_BEACHPARTY_DOUBLE = 10201; // buffs are granted, never stored
    public const int RESOURCE_BUFF_BEACHPARTY_TRIPLE = 10202;
    public const int RESOURCE_BUFF_FLOWER_DOUBLE = 10203;
    public const int MIN_FRAGEMENT_RESOURCES_ID = 21100000;
    public const int MAX_FRAGEMENT_RESOURCES_ID = 21199999;

    /// <summary>
    /// Both ends belong to the range, unlike those of the buildings below: 21100000 and 21199999
    /// are fragments, 21200000 is not.
    /// </summary>
    public static bool IsFragment(int resourceId) => resourceId is >= MIN_FRAGEMENT_RESOURCES_ID and <= MAX_FRAGEMENT_RESOURCES_ID;

    // Marks in the player's purse; never a reward
    public const int RESOURCE_TAG_FIRST_VISIT_CHEST = 990001;
    public const int RESOURCE_TAG_FRIENDTREE_UNLOCK = 990002;
    public const int RESOURCE_TAG_SYNC_HOME_LEVEL = 990003;
    public const int RESOURCE_TAG_LAST_BUILD_BUILDING_POINT = 990004;
    public const int RESOURCE_TAG_TASK_PROFILE_CONVERT = 990005;
    public const int RESOURCE_TAG_STORY_FOREVER_CONVERT = 990006;
    public const int RESOURCE_TAG_SPIN_SPECIAL_GIFT = 990007;
    public const int RESOURCE_TAG_FRIEND_TREE_SPECIAL_GIFT = 990008;

    public const int BUILDING_POINT_CANDY = 3100010;
    public const int BUILDING_POINT_CANDY_UPGRADE = 3100020;
    public const int BUILDING_POINT_FRIEND_TREE = 3100030;
    public const int BUILDING_POINT_FRIEND_TREE_UPGRADE = 3100040;
    /// <summary>
    /// Has the same number as BUILDING_POINT_FRIEND_TREE_UPGRADE, so the id alone can't tell the
    /// two apart, and one switch can't have a case for each.
    /// </summary>
    public const int BUILDING_POINT_FRIEND_TREE_DEFENCE = 3100040;
    public const int BUILDING_POINT_DOG_HOME = 3100050;
    public const int BUILDING_POINT_MAIL_BOX = 3100210;
    public const int BUILDING_POINT_DINER = 3101620;

    // Each range ends before its maximum
    public const int CANDY_BUILDING_ID_MIN = 12000101;
    /// <summary>
    /// The first id outside the range: 12999999 still counts as candy, 13000000 does not.
    /// CANDY_SUGAR_ID lies inside, so a range test takes it in too.
    /// </summary>
    public const int CANDY_BUILDING_ID_MAX = 13000000;
    public const int CANDY_SUGAR_ID = 12000201;
    /// <summary>
    /// The upgrade and defense ids below, 13000041 to 13000061, lie under this minimum. A test of
    /// the range misses them, so they must be compared one by one.
    /// </summary>
    public const int FRIEND_TREE_BUILDING_ID_MIN = 13000300;
    public const int FRIEND_TREE_BUILDING_ID_MAX = 14000000;
    public const int FRIEND_TREE_BUILDING_UPGRADE_ID = 13000041;
    public const int FRIEND_TREE_DEFENSE_ID = 13000051;
    public const int FRIEND_TREE_DEFENSE_ID2 = 13000061;
    public const int FRIEND_TREE_BUILDING_STEAL_ID = 4100020;

    [NotUsed] public const string GAME_SAVE_KEY = "FQCMQCVZYR";
    public const int MAX_SHIELD_NUM = 3;
    public const int CONST_RES_PRODUCE_INTERVAL = 10000;
    public const int SPIN_GUIDE_COST_ENERGY_EVERY = 10;
    public const int PLAY_RETRY_AD_UNLOCK_LEVEL = 1000021;
}
