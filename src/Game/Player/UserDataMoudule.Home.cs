namespace Dwellory;

/// <summary>The home: its level, and the records of its map, made when they are first needed.</summary>
public sealed partial class UserDataMoudule
{
    /// <summary>Adds experience for what was built. At most one level is won at a time; its rewards come back.</summary>
    public List<Proceeds>? AddHomeExp(int exp, DIZE.ItemChangeReasonArgs args)
    {
        DIZE.SendItemChangeEvent(Item.Exp, exp, (ulong)HomeExp, args);
        HomeExp += exp;
        var level = Config.Decoration.GetHomeLevel(HomeLevel);
        if (level is null || HomeExp < level.HomeEXP || Config.Decoration.GetHomeLevel(HomeLevel + 1) is null)
            return null;

        HomeLevel++;
        if (HomeLevel == 3)
            SendGuideBIOnce(GameEventType.GameEventFteHomeLevelUp);
        var rewards = Useful(level.LevelupReward);
        UserDataMoudule.Instance.Grant(rewards, args);
        return rewards;
    }

    /// <summary>A free record of the save, by one of the <see cref="ExtensionDataKey"/>s.</summary>
    public StorageExtensionData? GetExtensionData(string key) => storageCook.ExtensionData.GetValueOrDefault(key);

    public void SetExtensionData(string key, string parm1, string parm2 = "", string parm3 = "", string parm4 = "")
    {
        var data = storageCook.ExtensionData.Require(key);
        (data.Parm1, data.Parm2, data.Parm3, data.Parm4) = (parm1, parm2, parm3, parm4);
    }

    /// <summary>Whether an event of which only the first one counts has been reported.</summary>
    public bool IsSentGuideBI(int eventType) => storageCook.BiEvents.ContainsKey(eventType);

    public void SetSentGuideBI(int eventType, bool sent)
    {
        if (sent)
            storageCook.BiEvents[eventType] = 1;
        else if (IsSentGuideBI(eventType))
            storageCook.BiEvents.Remove(eventType);
    }

    /// <summary>Reports an event unless this player's game has done so before.</summary>
    public void SendGuideBIOnce(GameEventType type, string? data1 = null, string? data2 = null, string? data3 = null)
    {
        if (IsSentGuideBI((int)type))
            return;
        DIZE.SendGameEvent(type, data1, data2, data3);
        SetSentGuideBI((int)type, true);
    }

    /// <summary>Turns of the guided wheel, which needs no server.</summary>
    public int GetOfflineSpinCount(int spinIndex) => storageCook.OfflineSpinData.SpinCount.GetValueOrDefault(spinIndex);

    public bool SetOfflineSpinCount(int spinIndex, int count)
    {
        if (count < 0)
            return false;
        storageCook.OfflineSpinData.SpinCount[spinIndex] = count;
        return true;
    }

    public static StorageCookWorld RequireStorageCookWorld(int worldId) => RequireStorageCookWorld(Cook.WorldMap, worldId);
    public static StorageCookWorld RequireStorageCookWorld(StorageDictionary<int, StorageCookWorld> worldMap, int worldId) =>
        worldMap.Require(worldId);

    public static StorageCookWorldArea RequireStorageCookWorldArea(StorageCookWorld world, int areaId) =>
        world.WorldAreaData.Require(areaId);
    public static StorageCookWorldArea RequireStorageCookWorldArea(int worldId, int areaId) =>
        RequireStorageCookWorldArea(RequireStorageCookWorld(worldId), areaId);

    /// <summary>The record of a building point, where its default building stands at first; null for a point that no table has.</summary>
    public static StorageCookBuildPoint? RequireStorageCookBuildPoint(StorageCookWorldArea area, int buildingPointId)
    {
        if (area.BuildPointData.TryGetValue(buildingPointId, out var known))
            return known;
        if (Config.Decoration.GetBuildingPointsConfig(buildingPointId) is not { } row)
        {
            DebugUtil.LogError("RequireStorageCookBuildPoint Config Error: " + buildingPointId);
            return null;
        }
        var made = new StorageCookBuildPoint { BuildingId = row.DefaultBuilding };
        area.BuildPointData.Add(buildingPointId, made);
        return made;
    }

    public static StorageCookBuildPoint? RequireStorageCookBuildPoint(int worldId, int areaId, int buildingPointId) =>
        RequireStorageCookBuildPoint(RequireStorageCookWorldArea(worldId, areaId), buildingPointId);

    /// <summary>The record of a building at a point; null for a building that no table has.</summary>
    public static StorageCookBuild? RequireStorageCookBuild(StorageCookBuildPoint point, int buildingId)
    {
        if (point.BuildData.TryGetValue(buildingId, out var known))
            return known;
        if (Config.Decoration.GetBuildingConfig(buildingId) is not null)
            return point.BuildData.Require(buildingId);
        DebugUtil.LogError("RequireStorageCookBuild Config Error: " + buildingId);
        return null;
    }

    public static StorageCookBuild? RequireStorageCookBuild(int worldId, int areaId, int buildingPointId, int buildingId) =>
        RequireStorageCookBuildPoint(worldId, areaId, buildingPointId) is { } point ? RequireStorageCookBuild(point, buildingId) : null;

    public static StorageStory RequireStorageStory(int storyId) => Cook.StoryModel.StoryDict.Require(storyId);

    static StorageCook Cook => StorageManager.Instance.GetStorage<StorageCook>();
}
