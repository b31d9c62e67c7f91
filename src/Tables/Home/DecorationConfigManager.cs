/*
 * Loads the tables of the home map into lists and answers lookups by id on them. InitConfigs
 * passes Read to the shared GameTables reader; Read takes each table from the file, unpacks the
 * columns that hold several values in one text, and sets the lists. Until that has happened the
 * lists are empty, so the lookups by id give null and the level methods fall back to 1. The
 * lookups hand out the loaded rows themselves, not copies, so a change to a row is seen by all who
 * use it.
 */
namespace Dwellory.Tables;

/// <summary>The home map: its areas, the points in them and the buildings that can stand there.</summary>
public sealed class DecorationConfigManager(GameTables tables)
{
    public const string Path = "Configs/DecorationConfig/decoration";

    public List<DecorationBuildingConfig> BuildingList { get; private set; } = [];
    public List<DecorationBuildingPointConfig> buildingPointConfigs { get; private set; } = [];
    public List<DecorationWorldConfig> WorldConfigs { get; private set; } = [];
    public List<DecorationAreaConfig> AreaConfigs { get; private set; } = [];
    public List<DecorationDigPointsConfig> DigPointsList { get; private set; } = [];
    public List<DecorationBuildingLevelConfig> FriendTreeLevelList { get; private set; } = [];
    public List<DecorationHomeLevel> HomeLevelConfigList { get; private set; } = [];
    public List<DecorationAtlasConfig> AtlasConfigList { get; } = [];
    public List<DecorationAtlasConfig> DefaultAtlasConfigList { get; } = [];

    List<DecorationBuildingLevelConfig> candyLevels = [];

    /// <param name="fromEditor">Asks for a source that only an editor has: nothing is loaded.</param>
    public void InitConfigs(bool fromEditor = false)
    {
        if (!fromEditor)
            tables.ReadReplaceable(Path, "decoration", Read);
    }

    void Read(TableFile file)
    {
        // Buildings, points, worlds and areas stay in locals until the last statement, so these
        // four lists are replaced together, and only once their packed columns are split. The
        // other tables need no such step and are set directly.
        var buildings = file.Rows<DecorationBuildingConfig>(ConfigConst.C_BuildingTableName);
        foreach (var building in buildings)
        {
            // The cast doesn't check the number: one without a name in TapFeedbackType is kept as
            // it is.
            building.FeedbackTypeOnTap = (TapFeedbackType)building.TapFeedbackType;
            building.PrefabPathList = PackedText.Split(building.PrefabPath);
            building.PrefabPath = "";
        }

        var points = file.Rows<DecorationBuildingPointConfig>(ConfigConst.C_BuildingPointsTableName);
        foreach (var point in points)
        {
            point.ReplaceableBuildingList = PackedText.Split(point.ReplaceableBuilding);
            point.DependBuildingPointList = PackedText.Split(point.DependBuildingPoint);
            point.OpenValueList = PackedText.Split(point.OpenValue);
            // From here on only the lists hold these values; code that reads the text columns
            // after loading finds them empty.
            point.ReplaceableBuilding = point.DependBuildingPoint = point.OpenValue = "";
        }

        var worlds = file.Rows<DecorationWorldConfig>(ConfigConst.C_WorldTableName);
        // Areas become numbers, ready for GetMapAreaConfig. Unlike the other packed columns, the
        // AreaId text is kept.
        foreach (var world in worlds)
            world.Areas = PackedText.Numbers(world.AreaId);

        var areas = file.Rows<DecorationAreaConfig>(ConfigConst.C_AreaTableName);
        foreach (var area in areas)
        {
            area.HungPoints = PackedText.Split(area.HungPoint);
            area.VisitDigPointsList = PackedText.Split(area.VisitDigPoints);
            area.CompleteConditionList = PackedText.Numbers(area.CompleteCondition);
            area.HungPoint = area.VisitDigPoints = area.CompleteCondition = "";
        }

        DigPointsList = file.Rows<DecorationDigPointsConfig>(ConfigConst.C_DigPointsTableName);
        candyLevels = file.Rows<DecorationBuildingLevelConfig>(ConfigConst.C_CandyBuildingLevelTableName);
        FriendTreeLevelList = file.Rows<DecorationBuildingLevelConfig>(ConfigConst.C_FriendTreeLevelTableName);
        HomeLevelConfigList = file.Rows<DecorationHomeLevel>(ConfigConst.C_HomeLevelTableName);
        (BuildingList, buildingPointConfigs, WorldConfigs, AreaConfigs) = (buildings, points, worlds, areas);
    }

    /// <summary>
    /// These lookups search from the start of the list: the first of several rows with the same id
    /// wins, and an unknown id gives null.
    /// </summary>
    public DecorationWorldConfig? GetWorldConfig(int worldId) => WorldConfigs.Find(w => w.WorldId == worldId);
    public DecorationAreaConfig? GetMapAreaConfig(int areaId) => AreaConfigs.Find(a => a.AreaId == areaId);
    public DecorationBuildingPointConfig? GetBuildingPointsConfig(int pointId) => buildingPointConfigs.Find(p => p.Id == pointId);
    public DecorationBuildingConfig? GetBuildingConfig(int buildingId) => BuildingList.Find(b => b.BuildingId == buildingId);
    public DecorationHomeLevel? GetHomeLevel(int level) => HomeLevelConfigList.Find(l => l.HomeLevel == level);
    /// <summary>
    /// Null means that the area is unknown; a known area gives its own list.
    /// </summary>
    public List<string>? GetAreaDigPointsList(int areaId) => GetMapAreaConfig(areaId)?.VisitDigPointsList;

    /// <summary>
    /// Max throws on an empty sequence of numbers, so without rows the top level is 1.
    /// </summary>
    public int TopFriendTreeLevel => FriendTreeLevelList.Select(level => level.Level).DefaultIfEmpty(1).Max();

    /// <summary>The levels of the candy maker.</summary>
    public List<DecorationBuildingLevelConfig> GetCandyList() => candyLevels;

    /// <summary>The home level that so much experience has reached.</summary>
    public int GetHomeLevelFromExp(int experience)
    {
        if (experience <= 0 || HomeLevelConfigList.Count == 0)
            return 1;

        // Takes the first row that ends above the experience, so the rows must be in ascending
        // order of HomeEXP. If level 1 ends at 100 and level 2 at 250, then 99 gives 1 and 100
        // already gives 2. From 250 on no row is found and the last one counts, which caps the
        // level at 2.
        return (HomeLevelConfigList.Find(l => l.HomeEXP > experience) ?? HomeLevelConfigList[^1]).HomeLevel;
    }
}

/// <summary>What a building does when it is tapped.</summary>
public enum TapFeedbackType
{
    Non = 0,
    Jump = 1,
}
