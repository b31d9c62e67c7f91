namespace Dwellory;

/// <summary>
/// Owns the home map: a world of areas, their points and the buildings that can stand there. It is made once from the
/// tables and outlives a restart.
/// </summary>
public sealed partial class DecorationManager
{
    public const int HomeWorld = 1;

    readonly OrderedDictionary<int, DecorationWorld> worlds = [];
    readonly OrderedDictionary<int, DecorationArea> areas = [];
    readonly OrderedDictionary<int, DecorationBuildingPoint> points = [];
    readonly OrderedDictionary<int, DecorationBuilding> buildings = [];

    /// <summary>Holds the map's flows and listeners, which must outlive windows and scenes.</summary>
    readonly Host host = SceneRoot.Instance.Node.Add<Host>();

    public DecorationManager()
    {
        ListenToEvents();
        Init();
    }

    public IReadOnlyDictionary<int, DecorationArea> Areas => areas;
    public IReadOnlyDictionary<int, DecorationBuildingPoint> BuildingPoints => points;
    public IReadOnlyDictionary<int, DecorationBuilding> Buildings => buildings;

    /// <summary>The world that was shown last; none before the login.</summary>
    public DecorationWorld? CurrentWorld { get; private set; }

    /// <summary>Set by the scenes that show the map.</summary>
    public bool EnableUpdate { get; set; }

    /// <summary>The player can't drag or zoom. A plain switch: one resume undoes any number of pauses.</summary>
    public bool IsPauseMove { get; set; }

    /// <summary>Taps and long presses do nothing. A plain switch, too.</summary>
    public bool IsPauseTouch { get; set; }

    public DecorationArea? FindArea(int areaId) => areas.GetValueOrDefault(areaId);
    public DecorationBuildingPoint? FindBuildingPoint(int pointId) => points.GetValueOrDefault(pointId);
    public DecorationBuilding? FindBuilding(int buildingId) => buildings.GetValueOrDefault(buildingId);

    public bool IsBuildingLock(int buildingId) => FindBuilding(buildingId) is not { IsUnlock: true };

    /// <summary>Whether all that a point waits for is built.</summary>
    public bool IsPointUnlocked(int pointId) => FindBuildingPoint(pointId) is { IsUnlocked: true };

    /// <summary>The highest area that the player has opened; 0 when there is none.</summary>
    public int GetMaxAreaId() =>
        areas.Values.Where(area => area.Config.JoinMaxArea >= 1 && area.IsUnlock).Max(area => (int?)area.Id) ?? 0;

    public Camera GetCamera() => SceneRoot.Instance.mSceneCamera;
    [NotUsed] public DecorationCameraConfig? GetCameraConfig() => CurrentWorld?.GetCameraConfig();

    [NotUsed] public void PauseMove() => IsPauseMove = true;
    [NotUsed] public void ResumeMove() => IsPauseMove = false;
    public void PauseTouch() => IsPauseTouch = true;
    public void ResumeTouch() => IsPauseTouch = false;
    public void PauseAll() => IsPauseMove = IsPauseTouch = true;
    public void ResumeAll() => IsPauseMove = IsPauseTouch = false;

    /// <summary>Binds all rules to the player's records, and makes those that are missing.</summary>
    public void BindStorage(StorageDictionary<int, StorageCookWorld> storageDict)
    {
        foreach (var world in worlds.Values)
            world.BindStorage(UserDataMoudule.RequireStorageCookWorld(storageDict, world.Id));
        StoreActivityManager.Instance.RequestActivityFromServer();
    }

    /// <summary>Shows a world as a record has it, the player's own or a neighbour's, and hides all others.</summary>
    public void RefreshWorld(int worldId, StorageCookWorld worldStorage, bool fromLogin)
    {
        EndPreviewBuildingPoint();
        CurrentWorld = worlds.GetValueOrDefault(worldId);
        foreach (var other in worlds.Values.Where(world => world != CurrentWorld))
            other.Hide();
        CurrentWorld?.ShowWithRefresh(worldStorage, fromLogin);
    }

    public void Update()
    {
        if (EnableUpdate)
            CurrentWorld?.Update();
    }

    /// <summary>Hides the map and ends what was going on there. A build that was paid goes on after the next login.</summary>
    public void Clean()
    {
        host.EndFlows();
        CurrentWorld?.Hide();
        EnableUpdate = false;
        ResumeAll();
    }

    /// <summary>Starts a flow that only a restart ends.</summary>
    internal Flow Run(Func<Task> steps) => host.Run(steps);

    // ---- for little scenes and guides

    public void BuildingPlayAnimation(int buildingPointId, int buildingId, string animationName)
    {
        if (FindBuilding(buildingId) is { } building)
            building.PlayAnimation(animationName);
        else
            DebugUtil.LogError("BuildingPlayAnimation not found building: " + buildingId);
    }

    public void BuildingPointPlayAnimation(int buildingPointId, string animationName)
    {
        if (FindBuildingPoint(buildingPointId) is { } point)
            point.CurrentBuilding?.PlayAnimation(animationName);
        else
            DebugUtil.LogError("BuildingPointPlayAnimation not found buildingPoint: " + buildingPointId);
    }

    public void PlayEffect(string path, float duration) => EffectManager.Instance.PlayEffect(path, duration);
    [NotUsed] public void PlayUnlockNewRestaurantEffect(float duration) => EffectManager.Instance.PlayUnlockNewRestaurantEffect(duration);

    public void GuideTapBuildingPoint(int buildingPointId) => FindBuildingPoint(buildingPointId)?.OnTap();

    // ---- from the tables

    /// <summary>Tells of a gap in the tables.</summary>
    public static void HomeError(string msg) => Log.Error("[HomeError]--> " + msg);

    void Init()
    {
        if (Config.Decoration.GetWorldConfig(HomeWorld) is { } row)
            GenerateDecorationSystem(row);
    }

    void GenerateDecorationSystem(DecorationWorldConfig row)
    {
        var world = worlds[row.WorldId] = new DecorationWorld(row, this);
        foreach (var areaRow in row.Areas.Select(Config.Decoration.GetMapAreaConfig).OfType<DecorationAreaConfig>())
        {
            var area = areas[areaRow.AreaId] = new DecorationArea(areaRow, world);
            world.Add(area);
            foreach (var entry in areaRow.HungPoints)
                AddPoint(area, DecorationBuildingPoint.IdOf(entry));
        }
    }

    void AddPoint(DecorationArea area, int pointId)
    {
        if (Config.Decoration.GetBuildingPointsConfig(pointId) is not { } row)
        {
            HomeError($"## BuildingPointConfig [{pointId}] not exist in Area [{area.Id}] ##");
            return;
        }
        var point = points[pointId] = new DecorationBuildingPoint(row, area);
        area.Add(point);
        if (row.DefaultBuilding >= 1)
            AddBuilding(point, row.DefaultBuilding);
        foreach (var entry in row.ReplaceableBuildingList)
            AddBuilding(point, DecorationBuildingPoint.IdOf(entry));
    }

    /// <summary>Adds a building with its higher levels. A chain of levels that runs in a circle ends where it has been.</summary>
    void AddBuilding(DecorationBuildingPoint point, int buildingId)
    {
        var row = Config.Decoration.GetBuildingConfig(buildingId);
        if (row is null)
            HomeError($"## BuildingConfig [{buildingId}] not exist in BuildingPoint [{point.Id}] ##");
        while (row is not null && new DecorationBuilding(row, point) is var building && point.TryAdd(building))
        {
            buildings[building.Id] = building;
            row = point.IsUpgrade ? Config.Decoration.GetBuildingConfig(row.BuildingNextLevel) : null;
        }
    }

    sealed class Host : Component;
}
