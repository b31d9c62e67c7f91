namespace Dwellory;

/// <summary>
/// Carries saves of the earlier home map over to the present one, once: things get their new ids, and the map is rebuilt
/// as far as the player had come.
/// </summary>
public sealed class ConvertProfileManager : Manager<ConvertProfileManager>
{
    const string CONVERT_PROFILE_KEY = "LjgsymsAudxcgyAjf"; // the save as it was before
    const int FirstAreaThatStays = 102;

    readonly List<int> m_FragmentBuildingInNewProfile = [];

    /// <summary>The home map that is rebuilt.</summary>
    public IConvertedMap? Map { get; set; }

    static StorageCook Save => StorageManager.Instance.GetStorage<StorageCook>();
    static List<CheckPointConfig> CheckPoints => Config.ConvertProfile.CheckPointConfigs;

    /// <summary>
    /// Asks after the login whether the player's save has to be converted. If so, a window does it and calls back when it
    /// closes. A save without buildings is new and is marked as converted.
    /// </summary>
    public bool OpenIfDue(Action? closeCallback)
    {
        if (Save.ConvertProfile)
            return false;
        if (OldProfileHasAnyBuilding())
        {
            OpenConvertProfileWindow(closeCallback);
            return true;
        }
        Finish();
        return false;
    }

    [NotUsed] public bool IsNeedConvertProfile(Action? closeCallback) => OpenIfDue(closeCallback);

    public static void OpenConvertProfileWindow(Action? closeCallback)
    {
        WaitingManager.Instance.CloseWindow();
        UIManager.Instance.OpenWindow<ConvertProfileController>()?.SetData(closeCallback);
    }

    /// <summary>Converts the save. If that fails, the save is as it was before.</summary>
    public void StartConvertProfile(Action? callback)
    {
        var before = SaveOldProfileToLocal();
        try
        {
            ConvertFragment();
            ConvertHomeLevel();
            CacheFragmentBuilding();
            RevertToCheckPoint();
            RecoveryFragmentBuildng();
        }
        catch
        {
            StorageManager.Instance.Clear();
            StorageManager.Instance.FromJson(before);
            throw;
        }
        Finish();
        callback?.Invoke();
    }

    public bool OldProfileHasAnyBuilding() => Points().Any(point => point.Record.BuildingId >= 1);

    /// <summary>The last checkpoint that the player had reached on the old map; -1 for none.</summary>
    public int CalculateCheckPointIndex()
    {
        Dictionary<int, StorageCookBuildPoint> points = [];
        foreach (var (_, id, record) in Points())
            points[id] = record;
        return CheckPoints.FindLastIndex(checkPoint =>
            Numbers(checkPoint.OldBuilingPointId, $"[{checkPoint.Id}]OldBuilingPointId")
                .Any(id => points.TryGetValue(id, out var point) && point.BuildData.Values.Any(IsUnlocked)));
    }

    static string SaveOldProfileToLocal()
    {
        var text = StorageManager.Instance.ToJson();
        Utils.SaveToLocal(CONVERT_PROFILE_KEY, text);
        return text;
    }

    static void ConvertFragment()
    {
        var balances = Save.UserResourceDic;
        var moved = Config.ConvertProfile.FragmentConvertConfigs
            .Where(row => balances.ContainsKey(row.Id))
            .Select(row => (row.Id, row.NewId, Amount: balances[row.Id]))
            .ToList();
        foreach (var (id, _, _) in moved)
            balances.Remove(id);
        foreach (var (_, newId, amount) in moved)
            balances[newId] = (int)Math.Min((long)balances.GetValueOrDefault(newId) + amount, int.MaxValue);
    }

    void ConvertHomeLevel()
    {
        var reached = CalculateCheckPointIndex();
        if (reached < 0)
        {
            (Save.HomeExp, Save.HomeLevel) = (0, 1);
            Save.UserResourceDic[ConstDefine.RESOURCE_GEM_ID] = Config.Common.GlobalConfig.GemInitialAmount;
            Save.UserResourceDic[ConstDefine.RESOURCE_BUILDING_COIN_ID] = Config.Common.GlobalConfig.BuildingCoinInitialAmount;
            return;
        }
        Save.HomeExp = CheckPoints[reached].HomeExp + (IsLast(reached) ? ExperienceOfLaterAreas() : 0);
        Save.HomeLevel = Config.Decoration.GetHomeLevelFromExp(Save.HomeExp);
    }

    /// <summary>Experience for what stands in the areas that are the same on both maps.</summary>
    static int ExperienceOfLaterAreas()
    {
        var points = Points().Where(point => point.Area >= FirstAreaThatStays).ToList();
        var unlocked = UnlockedBuildings(points).ToList();
        DebugUtil.Log("Experience of the buildings from fragments before area 102:");
        DebugUtil.Log("Experience of all buildings after area 101:");
        var ofBuildings = unlocked.Sum(id => Config.Decoration.GetBuildingConfig(id) is { } row ? Told(id, row.HomeEXP) : 0);
        DebugUtil.Log("Experience of all building points after area 101:");
        var ofPoints = points.Sum(point =>
            Config.Decoration.GetBuildingPointsConfig(point.Id) is { } row &&
            point.Record.BuildingId != row.DefaultBuilding && unlocked.Contains(point.Record.BuildingId)
                ? Told(point.Id, row.UnlockHomeEXP)
                : 0);
        return ofBuildings + ofPoints;

        static int Told(int id, int experience)
        {
            DebugUtil.Log("{0} : {1}", id, experience);
            return experience;
        }
    }

    /// <summary>Remembers the buildings that were won in pieces: they are given back on the new map.</summary>
    void CacheFragmentBuilding()
    {
        var unlocked = UnlockedBuildings(Points()).ToHashSet();
        m_FragmentBuildingInNewProfile.Clear();
        foreach (var row in Config.ConvertProfile.BuildingConvertConfigs.Where(row => unlocked.Contains(row.Id)))
        {
            DebugUtil.Log("OldProfile Find FragmentBuilding: {0}", row.Id);
            m_FragmentBuildingInNewProfile.Add(row.NewId);
        }
    }

    void RevertToCheckPoint()
    {
        var map = Map ?? throw new InvalidOperationException("An old save can't be converted without the home map.");
        var reached = CalculateCheckPointIndex();
        DebugUtil.Log("checkIndex: {0}", reached);
        map.BindStorage(Save.WorldMap);
        if (!IsLast(reached))
        {
            Save.WorldMap.Clear();
            map.BindStorage(Save.WorldMap);
        }

        foreach (var checkPoint in CheckPoints.Take(reached + 1))
        {
            foreach (var point in Numbers(checkPoint.RewardBuilding, $"[{checkPoint.Id}] rewardBuildingId"))
                map.PureBuildAll(point);
            foreach (var story in Numbers(checkPoint.SkipStoryId, $"[{checkPoint.Id}] storyId"))
                GameMain.App.StoryMgr.SaveStoryToFinished(story);
        }

        Save.TaskModel.TaskDict.Clear();
        if (!IsLast(reached))
            Save.TaskModel.FinishTaskLineNum = reached < 0 ? 0 : CheckPoints[reached].FinishedTaskLineNum;
    }

    void RecoveryFragmentBuildng()
    {
        foreach (var building in m_FragmentBuildingInNewProfile)
            Map!.RecoverBuilding(building);
    }

    static void Finish()
    {
        Save.ConvertProfile = true;
        StorageManager.Instance.SaveToLocal();
    }

    static bool IsLast(int checkPoint) => checkPoint >= 0 && checkPoint == CheckPoints.Count - 1;

    static IEnumerable<int> UnlockedBuildings(IEnumerable<(int Area, int Id, StorageCookBuildPoint Record)> points) =>
        points.SelectMany(point => point.Record.BuildData).Where(building => IsUnlocked(building.Value)).Select(building => building.Key);

    static bool IsUnlocked(StorageCookBuild building) => (building.Tag & 1) != 0;

    static IEnumerable<(int Area, int Id, StorageCookBuildPoint Record)> Points() =>
        from world in Save.WorldMap.Values
        from area in world.WorldAreaData
        from point in area.Value.BuildPointData
        select (area.Key, point.Key, point.Value);

    /// <summary>The ids of a text such as "12#13". What is none is reported and left out.</summary>
    static IEnumerable<int> Numbers(string text, string place)
    {
        foreach (var part in text.Split('#', StringSplitOptions.RemoveEmptyEntries))
            if (int.TryParse(part, out var number))
                yield return number;
            else
                Log.Error($"RevertToCheckPoint {place} error: {part}");
    }
}
