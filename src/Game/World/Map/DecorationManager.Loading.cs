/*
 * Builds the home map at the first login. CreateWorlds lists a task for each world, area and
 * building, binds the save, adds the saved stories and their characters, and then runs the list
 * through ExecuteLoadTask, giving up a frame after every few objects made. The order of the list
 * matters, because an area needs its world's content and a building needs its point's object.
 * Buildings that must wait for a download go to waitingLoadTasks instead. Once InitFinished is
 * set, later logins only bind the save again.
 */
namespace Dwellory;

/// <summary>Makes the map's objects once, a few in each frame, while the login's bar moves.</summary>
public sealed partial class DecorationManager
{
    const int ObjectsPerFrame = 5;

    /// <summary>The weight in the progress of all steps that make no object.</summary>
    const int OtherSteps = 100;

    /// <summary>
    /// By area id. PlanArea puts in a new list each time, so a repeated loading doesn't pile up old
    /// tasks.
    /// </summary>
    readonly Dictionary<int, List<LoadTask>> waitingLoadTasks = [];

    /// <summary>
    /// ExecuteLoadTask tells worlds, areas and buildings apart by the class of their data. Only
    /// Story and StoryNpc depend on this value, since both carry a world with a string.
    /// </summary>
    public enum LoadTaskType { None, World, Area, BuildPoint, Build, Story, StoryNpc }

    /// <param name="data">The world, area or building; for a little scene or a character the world with its path or name.</param>
    public sealed record LoadTask(LoadTaskType type, object data);

    /// <param name="progress">From 0 to 1. It steps back once, when the number of objects is known.</param>
    public delegate void LoadProgressCallBack(float progress);

    [NotUsed] public delegate Task LoadFunction(LoadProgressCallBack callback);

    /// <summary>The map's objects stand.</summary>
    public bool InitFinished { get; private set; }

    /// <summary>Binds the save and, the first time, makes the map.</summary>
    public async Task LoadDecorationWorld(LoadProgressCallBack callback)
    {
        if (InitFinished)
            BindStorage(Player.StorageCook.WorldMap);
        else
        {
            await CreateWorlds(callback);
            // Areas that lack nothing were marked Finished by CheckAreaWaitDownload, and the
            // download passes over them.
            if (VersionManager.Instance is { ProtectMode: false, OfflineMode: false } && IsOnLocalNetwork)
                foreach (var areaId in areaGroupTasks.Keys)
                    DownloadAreaResource(areaId, endProtect: false, showFailInfo: false);
            // Set only after CreateWorlds has come through. If that throws, the next call goes
            // through the whole list again and skips the objects that stand.
            InitFinished = true;
        }
        callback(1);
        await Wait.Frame;
    }

    async Task CreateWorlds(LoadProgressCallBack callback)
    {
        // With 1 world, 10 areas and 300 tasks, the bar reaches 11/100 after planning and the
        // binding. The total then becomes 400, so it drops to 11/400 and climbs to 322/400; the
        // caller's callback(1) fills the rest.
        var (finished, total) = (0, OtherSteps);
        List<LoadTask> tasks = [];
        DebugUtil.Log("start init load task list");
        foreach (var world in worlds.Values)
        {
            tasks.Add(new(LoadTaskType.World, world));
            foreach (var area in world.AreaDict.Values)
            {
                PlanArea(area, tasks);
                await Report(1);
            }
        }

        // Must come before the tasks run and before the stories are listed: CreateIfChosen reads
        // the point's saved building, and the loop below reads the world's saved stories.
        BindStorage(Player.StorageCook.WorldMap);
        foreach (var world in worlds.Values)
            foreach (var (name, path) in world.Storage.WorldNpcStoryDict)
                tasks.AddRange(new(LoadTaskType.Story, (world, path)), new(LoadTaskType.StoryNpc, (world, name)));
        await Report(1);

        DebugUtil.Log("start init load");
        total += tasks.Count;
        var made = 0;
        foreach (var task in tasks)
        {
            // Counts tasks that make nothing as well, so the bar keeps to the length of the list.
            finished++;
            // Only made objects raise the count, as && stops before ++made otherwise. With 12
            // made, the loop pauses after the 5th and the 10th, however many tasks were skipped
            // between them.
            if (ExecuteLoadTask(task) && ++made % ObjectsPerFrame == 0)
                await Report(0);
        }
        await Report(0);
        // Makes nothing; it moves the bar one step in each frame.
        for (var left = worlds.Count + areas.Count; left > 0; left--)
            await Report(1);
        await Report(0);

        // Takes the place of the class's own Report within this method. The callback runs at once,
        // while the frame passes only if the caller awaits the result; 0 steps just shows the
        // present state.
        Wait.Moment Report(int steps)
        {
            finished += steps;
            callback((float)finished / total);
            return Wait.Frame;
        }
    }

    /// <summary>
    /// The area's states must be set before InitAreaLoadTask, which lists nothing unless
    /// ResourceLoaded is true. An initial area counts as loaded even when files are missing, so
    /// that its default buildings can be made.
    /// </summary>
    void PlanArea(DecorationArea area, List<LoadTask> tasks)
    {
        tasks.Add(new(LoadTaskType.Area, area));
        var isWaiting = CheckAreaWaitDownload(area.Id);
        if (isWaiting && !area.IsInitial)
        {
            area.SetAreaResourceWaitDownload();
            DebugUtil.Log("Area[{0}] resource wait download", area.Id);
        }
        else
            area.SetAreaResourceLoaded(replaceSceneObject: false);
        if (isWaiting)
            area.SetAreaActivityResourceWaitDownload();
        else
            area.SetAreaActivityResourceLoaded(refresh: false);
        InitAreaLoadTask(area, tasks, waitingLoadTasks[area.Id] = [], isWaiting);
    }

    /// <summary>Lists an area's buildings. While it waits for a download, only the default ones can be made.</summary>
    public static void InitAreaLoadTask(
        DecorationArea area, List<LoadTask> loadTaskList, List<LoadTask> waitLoadTaskList, bool waitDownloadResource)
    {
        if (!area.ResourceLoaded)
            return;
        // Lists all buildings of a point, not just the chosen one, because the first loading plans
        // before the save is bound. CreateIfChosen drops the others later.
        foreach (var point in area.BuildingPointDict.Values)
            foreach (var building in point.BuildingDict.Values)
                (waitDownloadResource && building != point.DefaultBuilding ? waitLoadTaskList : loadTaskList)
                    .Add(new(LoadTaskType.Build, building));
    }

    /// <summary>True when the task has made something. What fails is logged: the rest of the map is still worth having.</summary>
    public bool ExecuteLoadTask(LoadTask loadTask)
    {
        try
        {
            return loadTask switch
            {
                { data: DecorationWorld world } => CreateWorld(world),
                { data: DecorationArea area } => CreateArea(area),
                { data: DecorationBuilding building } => CreateIfChosen(building),
                { type: LoadTaskType.Story, data: (DecorationWorld world, string path) } => world.TryPreloadStory(path),
                { type: LoadTaskType.StoryNpc, data: (DecorationWorld world, string name) } => world.TryPreloadNpc(name),
                _ => true,
            };
        }
        catch (Exception error)
        {
            Log.Error($"A {loadTask.type} of the home map can't be made", error);
            return false;
        }
    }

    // A loading that was broken off has left what it made.
    static bool CreateWorld(DecorationWorld world)
    {
        // False keeps a world that stands already from being spawned twice, and from using up one
        // of the frame's objects.
        if (world.SceneObject is not null)
            return false;
        if (GameMain.App.ObjectPoolMgr.SpawnSceneObject(DecorationWorld.TemplatePath, SceneRoot.Instance.mRoot) is not { } node)
            return false;
        world.BindSceneObject(node);
        world.PinchMap?.FocusInitPosition();
        return true;
    }

    static bool CreateArea(DecorationArea area)
    {
        // Also ends here when the world has no content or no slot of this id; the area's points
        // then get no object from this task.
        if (area.SceneObject is not null || area.World.Content?.Part($"Areas/{area.Id}") is not { } slot)
            return false;
        area.CreateSceneObject(slot);
        var widget = MapNodes.SpawnWidget<UIAreaLoadingComponent>(UIAreaLoadingComponent.Template);
        widget?.SetData(area.Id);
        area.BindSceneObject(slot.Find("LoadingTip"), slot.Find("Shadow"), widget);
        return true;
    }

    static bool CreateIfChosen(DecorationBuilding building)
    {
        var point = building.BuildingPoint;
        // A saved 0 means that nothing was chosen. With default 101, a saved 0 makes 101 and a
        // saved 103 makes only 103; the tasks of the point's other buildings return false.
        var chosen = point.Storage.BuildingId == 0 ? point.Config.DefaultBuilding : point.Storage.BuildingId;
        if (building.Id != chosen || point.SceneObject is null)
            return false;
        building.CreateSceneObject();
        return true;
    }

    // Where a profiler would hook in.
    [NotUsed] public static void FrameStart(string key) { }
    [NotUsed] public static void FrameEnd(string key) { }
    [NotUsed] public static void FrameCumulativeStart(string key) { }
    [NotUsed] public static void FrameCumulativeEnd(string key) { }

    /// <summary>Counts the templates that a task will need.</summary>
    [NotUsed]
    public static void CollectPreloadAssetList(Dictionary<string, int> assetDict, LoadTask loadTask)
    {
        // A path is repeated for each point that needs it, so an area with three points that need
        // a select button lists that template three times.
        IEnumerable<string> paths = loadTask.data switch
        {
            DecorationWorld => [DecorationWorld.TemplatePath],
            DecorationArea area =>
            [
                area.TemplatePath, UIAreaLoadingComponent.Template,
                .. area.BuildingPointDict.Values.Where(point => point.IsNeedSelectButton)
                    .Select(_ => UIWorldMainShowSelectButtonController.Template),
                .. area.BuildingPointDict.Values.Where(point => point.IsCandy || point.IsFriendTree)
                    .Select(_ => ProducerBubble.Template),
            ],
            DecorationBuilding building => [building.TemplatePath],
            _ => [],
        };
        // Adds to what the dictionary holds, so calls for several tasks sum up.
        foreach (var path in paths)
            assetDict[path] = assetDict.GetValueOrDefault(path) + 1;
    }

    /// <summary>An atlas has come that something on the screen had asked for.</summary>
    [NotUsed]
    public void OnHomeAtlasLoaded(string atlasName)
    {
        // The owner is the second part between underscores: "HomeAtlas_12_x" goes to area 12, and
        // a name without an underscore is ignored.
        if (!atlasName.Contains("HomeAtlas") || atlasName.Split('_') is not [_, var owner, ..])
            return;
        if (owner == "Surface")
            CurrentWorld?.OnAtlasLoaded(atlasName);
        else if (int.TryParse(owner, out var areaId))
            FindArea(areaId)?.OnAtlasLoaded(atlasName);
    }
}
