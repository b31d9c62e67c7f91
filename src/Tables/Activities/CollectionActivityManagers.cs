/*
 * Binds the tables of the collection activities and their offers to typed rows. Each manager hands
 * its base class an error text and, where the base asks for one, a table name, and then shows the
 * inherited Rows under a name of its own. Only the chest manager reads a second table, from the
 * same file as its rows.
 */
namespace Dwellory.Tables;

public sealed class SpringChallengeConfigManager()
    : ServerConfig<SpringChallengeConfig>(
        "SpringChallengeConfigManager::activity config error!", ConfigConst.C_ChristmasCollectTableName, hasTexts: false)
{
    public List<SpringChallengeConfig> SpringCollectConfigs => Rows;
}

public sealed class LanternFestivalConfigManager()
    : ServerConfig<LanternFestivalConfig>(
        "LanternFestivalConfigManager activity config error!", ConfigConst.C_ChallengeActivityLanternFestival, hasTexts: false)
{
    public List<LanternFestivalConfig> LanternFestivalConfigs => Rows;
}

public sealed class EasterChallengeConfigManager()
    : ServerConfig<EasterChallengeConfig>(
        "EasterChanllengeConfigManager::activity config error!", ConfigConst.C_EasterCollectTableName, hasTexts: false)
{
    public List<EasterChallengeConfig> EasterChallengeConfigs => Rows;
    /// <summary>
    /// Null while there are no rows, so callers must cope with an absent activity.
    /// </summary>
    public EasterChallengeConfig? GetFirstEasterChallengeConfig() => Rows.FirstOrDefault();
}

/// <summary>The clover chests and the pumpkin chests: whichever was sent last serves both.</summary>
public sealed class GreenbackTreasureConfigManager()
    : ServerConfig<GreenbackTreasureConfig>("GreenbackTreasureConfigManager::activity config error!", "config", hasTexts: false)
{
    public List<GreenbackTreasureConfig> GreenbackTreasureConfigs => Rows;
    /// <summary>
    /// Empty until ReadMore has run. Each run puts a new list here instead of adding to the old
    /// one, so a list taken earlier doesn't change.
    /// </summary>
    public List<GreenbackTreasureWeightConfig> GreenbackTreasureWeightConfigs { get; private set; } = [];
    public GreenbackTreasureConfig? GetDefaultConfig() => Rows.FirstOrDefault();

    protected override void ReadMore(TableFile file) =>
        GreenbackTreasureWeightConfigs = file.Rows<GreenbackTreasureWeightConfig>("weight");
}

/// <summary>
/// The offer managers pass only an error text, since their base class takes no table name from
/// them.
/// </summary>
public sealed class GreenNotesConfigManager() : OfferConfigManager<GreenNotesConfig>("GreenNotesConfigManager activity config error!")
{
    public List<GreenNotesConfig> GreenNotesConfigs => Rows;
}

public sealed class DoubleFlowerActivityConfigManager()
    : OfferConfigManager<DoubleFlowerActivityConfig>("DoubleFlowerActivityConfigManager activity config error!")
{
    public List<DoubleFlowerActivityConfig> DoubleFlowerActivityConfigs => Rows;
}
