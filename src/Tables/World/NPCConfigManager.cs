/*
 * Loads the actions of each customer figure from one file, in which a figure's name is also the
 * name of its table. Without the file the map stays as it was.
 */
namespace Dwellory.Tables;

/// <summary>What the figures of the customers can do.</summary>
public sealed class NPCConfigManager(GameTables tables)
{
    public const string Path = "Configs/NPCConfig/npc";

    public static IReadOnlyList<string> AllNames { get; } =
        ["coolgirl", "fatguy", "grandma", "worker", "gramma", "aunt", "blackstudent", "oldman", "mailman"];

    public Dictionary<string, List<ActionConfig>> NPCActionConfigsMap { get; } = [];

    public void InitConfigs()
    {
        using var file = TableFile.Open(tables.Texts, Path, "npc");
        if (file == null)
            return;

        // The indexer replaces a figure's list, so loading twice doesn't throw.
        foreach (var name in AllNames)
            NPCActionConfigsMap[name] = file.Rows<ActionConfig>(name);
    }
}
