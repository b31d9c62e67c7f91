namespace Dwellory;

/// <summary>Buildings that cost nothing and bring no experience: rewards, stories, old saves.</summary>
public sealed partial class DecorationManager : IConvertedMap
{
    /// <summary>Resources above this are fragments of buildings.</summary>
    internal const int HighestCurrency = 1_000_000;

    /// <param name="autoBuild">It takes its place at once.</param>
    public void RewardBuilding(int buildingId, bool autoBuild)
    {
        if (RequireBuilding(buildingId) is not { } building)
            return;
        Grant(building);
        if (autoBuild)
            building.BuildingPoint.Build(buildingId, true, null);
    }

    /// <summary>
    /// The building is the player's and stands in the save at once; on the map it appears when the camera has arrived.
    /// </summary>
    public void RewardBuildingInSight(int buildingId)
    {
        if (RequireBuilding(buildingId) is not { BuildingPoint: var point } building)
            return;
        Grant(building);
        var changed = point.StoreChoice(buildingId);
        CurrentWorld?.FocusBuildingPoint(point.Id, () => Run(() => point.Place(changed, isNew: true)));
    }

    public void PureBuild(int buildingPointId, int buildingId, Action? finishedCallBack)
    {
        if (RequirePoint(buildingPointId) is not { } point || RequireBuilding(buildingId) is not { } building)
            return;
        Grant(building);
        point.Build(buildingId, true, finishedCallBack);
    }

    /// <summary>Gives all buildings of a point and places one.</summary>
    /// <param name="buildingId">Below 1 for the last one that the player has.</param>
    public void PureBuildAll(int buildingPointId, int buildingId, bool includeFragmentBuilding, bool includeActivityBuilding)
    {
        if (RequirePoint(buildingPointId) is not { } point)
            return;
        foreach (var building in point.BuildingDict.Values)
            if (!building.IsUnlock &&
                (includeActivityBuilding || building.Config.OpenActivityType <= 0) &&
                (includeFragmentBuilding || building.Config.OpenResource <= HighestCurrency))
                Grant(building);

        if (buildingId >= 1)
            point.Build(buildingId, true, null);
        else
            foreach (var building in
                point.BuildingDict.Values.Where(building => building.IsUnlock && building != point.DefaultBuilding))
                point.Build(building.Id, true, null);
    }

    /// <summary>A finished home that is nobody's.</summary>
    public StorageDictionary<int, StorageCookWorld> GenerateBestWorldMap()
    {
        StorageDictionary<int, StorageCookWorld> home = new();
        UnlockToBestWorld(home);
        return home;
    }

    /// <summary>
    /// Fills records with a finished home: all choices are owned, and the last one that belongs to no event stands.
    /// </summary>
    public void UnlockToBestWorld(StorageDictionary<int, StorageCookWorld> worldDict)
    {
        foreach (var area in areas.Values)
        {
            var areaRecord = UserDataMoudule.RequireStorageCookWorldArea(
                UserDataMoudule.RequireStorageCookWorld(worldDict, area.World.Id), area.Id);
            areaRecord.State = (int)DecorationAreaState.Complete;
            foreach (var point in area.BuildingPointDict.Values)
            {
                var record = UserDataMoudule.RequireStorageCookBuildPoint(areaRecord, point.Id)!;
                var ids =
                    point.Config.ReplaceableBuildingList.Select(DecorationBuildingPoint.IdOf).Prepend(point.Config.DefaultBuilding);
                foreach (var building in ids.Select(point.FindBuilding).OfType<DecorationBuilding>())
                {
                    UserDataMoudule.RequireStorageCookBuild(record, building.Id)!.Tag |= BuildingTag.Unlock;
                    if (building.Config.OpenActivityType == 0 || building == point.DefaultBuilding)
                        record.BuildingId = building.Id;
                }
            }
        }
    }

    void IConvertedMap.PureBuildAll(int buildingPointId) => PureBuildAll(buildingPointId, -1, false, false);

    void IConvertedMap.RecoverBuilding(int buildingId)
    {
        if (FindBuilding(buildingId) is not { IsUnlock: false } building)
            return;
        building.Unlock();
        building.BuildingPoint.Build(buildingId, true, null);
    }

    static void Grant(DecorationBuilding building)
    {
        if (!building.IsUnlock)
            building.Unlock();
        Report(HomeActionType.HomeBuildingBuy, building, "reward");
    }

    DecorationBuildingPoint? RequirePoint(int id)
    {
        if (!points.ContainsKey(id))
            DebugUtil.LogError("PureBuild not found buildingPoint: " + id);
        return FindBuildingPoint(id);
    }

    DecorationBuilding? RequireBuilding(int id)
    {
        if (!buildings.ContainsKey(id))
            DebugUtil.LogError("PureBuild not found building: " + id);
        return FindBuilding(id);
    }
}
