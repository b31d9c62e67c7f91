namespace Dwellory.Tables;

/// <summary>The tables of all restaurants.</summary>
public sealed class MapConfigManager(GameTables tables)
{
    public List<MapConfigSet> MapConfigSets { get; } = [];
    public Dictionary<int, MapConfigSet> MapConfigDict { get; } = [];

    /// <summary>Loads every map that the worlds name; the worlds must be there already.</summary>
    public void InitConfigs()
    {
        foreach (var map in tables.Worlds.WorldConfigs.SelectMany(w => w.MapConfigs))
        {
            var set = new MapConfigSet(tables);
            set.InitConfigs(map.MapId);
            MapConfigSets.Add(set);
            MapConfigDict[map.MapId] = set;
        }
    }

    /// <summary>The world that a map belongs to; -1 when there is none.</summary>
    public int GetOwnWorld(int mapId) =>
        tables.Worlds.WorldConfigs.FindLast(w => w.MapConfigs.Exists(m => m.MapId == mapId))?.WorldId ?? -1;

    /// <summary>The row of a level; null for levels that the game makes itself.</summary>
    public CopyConfig? GetCopyConfig(int levelId) =>
        MapConfigDict.GetValueOrDefault(LevelIds.MapOf(levelId))?.GetCopyConfig(levelId);
}
