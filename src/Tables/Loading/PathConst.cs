namespace Dwellory.Tables;

/// <summary>Where the authors' tools export the tables, below their source tree. The game itself reads the built bundles.</summary>
public static class PathConst
{
    public const string C_GameJson = "/Res/Configs/ExportConfig/game.json";
    public const string C_WorldJson = "/Res/Configs/ExportConfig/World/world.json";
    public const string C_NPCJson = "/Res/Configs/ExportConfig/NPC/npc.json";
    public const string C_MapJsonDir = "/Res/Configs/ExportConfig/Map";
    public const string C_ConflictJson = "/Res/Configs/ExportConfig/conflict.json";
}
