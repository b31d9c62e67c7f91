/*
 * Gives each level activity a typed view of the rows that its base class, ServerConfig or
 * OfferConfigManager, holds in Rows. A manager only hands the base its error text and, for some,
 * further options. The list getters pass Rows on as it is, so callers should only read it, and the
 * lookups scan Rows at each call.
 */
namespace Dwellory.Tables;

public sealed class ActivityRestaurantConfigManager()
    : ServerConfig<ActivityRestaurantConfig>("ActivityRestaurantConfigManager activity config error!")
{
    public List<ActivityRestaurantConfig> ActivityRestaurantConfigs => Rows;
    /// <summary>
    /// The first row in table order counts; an empty table gives null.
    /// </summary>
    public ActivityRestaurantConfig? GetActivityRestaurantConfig() => Rows.FirstOrDefault();
}

public sealed class BeachPartyActivityConfigManager()
    : ServerConfig<BeachPartyActivityConfig>("BeachPartyActivityConfigManager::activity config error!", hasTexts: false)
{
    public List<BeachPartyActivityConfig> BeachPartyConfigs => Rows;
}

public sealed class BeachPartyActivityBuildingSaleConfigManager()
    : OfferConfigManager<BeachPartyActivityBuildingSaleConfig>("BeachPartyActivityBuildingSaleConfigManager activity config error!")
{
    public List<BeachPartyActivityBuildingSaleConfig> BeachPartyActivityBuildingSaleConfigs => Rows;
}

public sealed class BeachPartyActivitySaleConfigManager()
    : OfferConfigManager<BeachPartyActivitySaleConfig>("BeachPartyActivitySaleConfigManager activity config error!")
{
    public List<BeachPartyActivitySaleConfig> BeachPartyActivitySaleConfigs => Rows;
}

public sealed class LevelRushConfigManager() : ServerConfig<LevelRushConfig>("LevelRushConfigManager activity config error!", "config")
{
    public List<LevelRushConfig> LevelRushConfigs => Rows;
    public LevelRushConfig? GetDefaultLevelRushConfig() => Rows.FirstOrDefault();
    public LevelRushConfig? GetLevelRushConfig(int configId) => Rows.Find(r => r.Id == configId);
    /// <summary>
    /// Asks for the group, not for the row's own Id. Of several rows with one group the first wins,
    /// and an unknown group gives null instead of the default row.
    /// </summary>
    public LevelRushConfig? GetLevelRushConfigByUserGroupId(int userGroupId) => Rows.Find(r => r.UserGroupId == userGroupId);
}

public sealed class WinStreakConfigManager() : ServerConfig<WinStreakConfig>("WinStreakConfig activity config error!")
{
    public List<WinStreakConfig> WinStreakConfigs => Rows;
    public WinStreakConfig? GetWinStreakConfig() => Rows.FirstOrDefault();
}
