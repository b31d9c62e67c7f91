/*
 * Loads the worlds and then the restaurants of each, and answers lookups by world id or map id.
 * InitConfigs has to run first; before it, or without the file, lookups find nothing and give null
 * or 0. Map lookups go through the worlds in table order, so the first world that has the id wins.
 */
namespace Dwellory.Tables;

/// <summary>The worlds and their restaurants.</summary>
public sealed class WorldConfigManager(GameTables tables)
{
    public const string Path = "Configs/WorldConfig/world";

    public List<WorldConfig> WorldConfigs { get; private set; } = [];
    public Dictionary<int, WorldConfig> WorldConfigMap { get; private set; } = [];

    public void InitConfigs()
    {
        using var file = TableFile.Open(tables.Texts, Path, "world");
        if (file == null)
            return;

        WorldConfigs = file.Rows<WorldConfig>(ConfigConst.C_WorldTableName);
        WorldConfigMap = WorldConfigs.ByKey(world => world.WorldId);
        foreach (var world in WorldConfigs)
        {
            // The world's id names the table of its restaurants: world 2 reads "world2". The
            // worlds must therefore be read first.
            world.MapConfigs = file.Rows<WorldMapConfig>($"world{world.WorldId}");
            world.MapConfigMap = world.MapConfigs.ByKey(map => map.MapId);
        }
    }

    public WorldConfig? GetWorldConfig(int worldId) => WorldConfigMap.GetValueOrDefault(worldId);

    public WorldMapConfig? GetWorldMapConfig(int mapId) =>
        WorldConfigs.Select(w => w.MapConfigMap.GetValueOrDefault(mapId)).FirstOrDefault(m => m != null);

    /// <summary>The world of a map; 0 when no world has it.</summary>
    public int GetWorldId(int mapId) => WorldConfigs.Find(world => world.MapConfigMap.ContainsKey(mapId))?.WorldId ?? 0;

    /// <summary>The highest map id of all worlds; 0 without maps.</summary>
    public int GetMaxMapId() => WorldConfigs.SelectMany(w => w.MapConfigs).Select(m => m.MapId).DefaultIfEmpty().Max();
}
