/*
 * Loads the guide tables and keeps their rows in memory, the home map's steps by id and the
 * cooking lessons as plain lists. Until a read succeeds the collections are empty, not null, so
 * they can be searched at any time.
 */
namespace Dwellory.Tables;

/// <summary>The steps of the guides on the home map.</summary>
public sealed class WorldGuideConfigManager(GameTables tables)
{
    public const string Path = "Configs/GuideConfig/worldguide";

    public Dictionary<int, WorldGuideStep> GuideSteps { get; private set; } = [];

    public void ReadData()
    {
        using var file = TableFile.Open(tables.Texts, Path, "worldguide");
        // Without the file or its "step" table, the steps from before stay as they are.
        if (file?.Has("step") == true)
            GuideSteps = file.Rows<WorldGuideStep>("step").ByKey(step => step.Id);
    }

    /// <summary>
    /// An unknown id is logged as an error, so a caller should check for the end of a chain (NextId
    /// below 1) before asking.
    /// </summary>
    public WorldGuideStep? GetWorldGuideStepCfg(int id)
    {
        if (GuideSteps.TryGetValue(id, out var step))
            return step;

        TableLog.Error($"### GetWorldGuideStepCfg Error ###{id}");
        return null;
    }
}

/// <summary>The lessons inside cooking levels.</summary>
public sealed class GGConfigManager(GameTables tables)
{
    public const string Path = "Configs/GuideConfig/gameguide";

    public List<GGGroup> GuideGroups { get; private set; } = [];
    public List<GGStep> GuideSteps { get; private set; } = [];

    public void ReadData()
    {
        using var file = TableFile.Open(tables.Texts, Path, "gameguide");
        if (file == null)
            return;

        GuideGroups = file.Rows<GGGroup>("group");
        GuideSteps = file.Rows<GGStep>("step");
    }
}
