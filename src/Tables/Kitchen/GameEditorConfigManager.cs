/*
 * Reads the map editor's files into one GameEditorConfigSet for each map. The manager hands the
 * text source and a map number to each set, which fills its four lists from its own file. The list
 * of sets is empty until InitConfigs runs, and each further call adds four more.
 */
namespace Dwellory.Tables;

/// <summary>Kitchens as the map editor describes them. For tools: the game builds its kitchens from templates.</summary>
public sealed class GameEditorConfigManager(GameTables tables)
{
    public const string Path = "Configs/MapEditor/map";
    const int Maps = 4;

    public List<GameEditorConfigSet> GameEditorConfigSets { get; } = [];

    public void InitConfigs()
    {
        for (var map = 1; map <= Maps; map++)
        {
            var set = new GameEditorConfigSet { MapId = map };
            set.InitConfigs(tables.Texts, map);
            GameEditorConfigSets.Add(set);
        }
    }
}

public sealed class GameEditorConfigSet
{
    public int MapId { get; set; }
    public List<Decoration> Decorations { get; private set; } = [];
    public List<SupplyArea> SupplyAreas { get; private set; } = [];
    public List<MapCoord> TakeoutAreas { get; private set; } = [];
    public List<MapCoord> CustomerEntrances { get; private set; } = [];

    public void InitConfigs(ITableTexts texts, int mapId)
    {
        // Map 3 is read from Configs/MapEditor/map3. When Open gives null, the lists stay empty,
        // yet the set keeps the MapId that the manager gave it.
        using var file = TableFile.Open(texts, GameEditorConfigManager.Path + mapId, "map");
        if (file == null)
            return;

        Decorations = file.Rows<Decoration>("decorationList");
        CustomerEntrances = file.Rows<MapCoord>("customerEntrances");
        TakeoutAreas = file.Rows<MapCoord>("takeoutAreas");
        SupplyAreas = file.Rows<SupplyArea>("supplyAreas");
    }
}
