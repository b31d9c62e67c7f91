using static Dwellory.Tables.ConstDefine;

namespace Dwellory;

/// <summary>
/// The main tasks: each names a building point, opens when the tasks before it are done, and is done when the point is built.
/// </summary>
public sealed partial class MainTaskManager
{
    /// <summary>The states of a task, as the save holds them.</summary>
    public const int NotOpen = 0, Doing = 1, Done = 2;

    /// <summary>A hidden resource: 1 once the save was checked for lines that were paid too often.</summary>
    public const int RepairedFlag = 990005;

    /// <summary>The tasks in progress, in the order of the table.</summary>
    public List<int> DoingTaskList { get; } = [];

    /// <summary>What is left of the builds that filled a line. It waits until the task window has shown the line's box.</summary>
    public Action? ButtonAnimationEndCallback { get; set; }

    public void Init() => RefreshTaskState();

    public void Clean() { }

    public StorageTaskModel GetStorage() => UserDataMoudule.Instance.StorageCook.TaskModel;

    public TaskConfig? GetOneTaskConfig(int taskId) => Config.Tasks.TaskDict.GetValueOrDefault(taskId);

    public int GetOneTaskState(int taskId) => GetStorage().TaskDict.GetValueOrDefault(taskId);

    public void SetOneTaskState(int taskId, int state) => GetStorage().TaskDict[taskId] = state;

    /// <summary>Whether all that a task waits for is done.</summary>
    public bool GetOneTaskOpenState(int taskId) =>
        GetOneTaskConfig(taskId)?.PreviousTaskIdList.TrueForAll(before => GetOneTaskState(before) == Done) == true;

    public int GetAllFinishTaskCount() => GetStorage().TaskDict.Count(static task => task.Value == Done);

    /// <summary>Opens what can open and quietly finishes what is built already. True when its first change opened a task.</summary>
    public bool RefreshTaskState()
    {
        RepairOnce();
        int? first = null;
        while (Config.Tasks.TaskList.Find(CanAdvance) is { } task)
        {
            var state = GetOneTaskState(task.Id) + 1;
            first ??= state;
            SetOneTaskState(task.Id, state);
            if (state != Doing)
                continue;
            Report(task, "unlock");
            EventDispatcher.Instance.DispatchEvent(new TaskStartEvent(task.Id));
        }
        DoingTaskList.Clear();
        DoingTaskList.AddRange(Config.Tasks.TaskList.Select(static task => task.Id).Where(id => GetOneTaskState(id) == Doing));
        return first == Doing;
    }

    bool CanAdvance(TaskConfig task) => GetOneTaskState(task.Id) switch
    {
        NotOpen => GetOneTaskOpenState(task.Id),
        Doing => PointOf(task)?.HasBuilding == true,
        _ => false,
    };

    /// <summary>Finishes the tasks of a point that was just built, and tells whether there was one.</summary>
    /// <param name="next">Runs exactly once: now, or after the task window when the build has filled a line.</param>
    public bool OnDecorationBuildingPoint(DecorationBuildingPoint point, Action? next)
    {
        var (hasFinished, hasOpened) = (false, false);
        foreach (var id in DoingTaskList)
            Guarded(() => hasFinished |= FinishIfOn(point, Config.Tasks.TaskDict[id]));
        if (hasFinished)
            Guarded(() => hasOpened = RefreshTaskState());

        if (!hasFinished || !CurTaskLineIsOnFinish())
        {
            next?.Invoke();
            return hasFinished;
        }
        ButtonAnimationEndCallback += next;
        // New tasks are announced first; their last notice opens the window.
        if (!hasOpened)
            OpenTaskWindow(check: false);
        return true;
    }

    bool FinishIfOn(DecorationBuildingPoint point, TaskConfig task)
    {
        if (task.Para != point.Id)
            return false;
        SetOneTaskState(task.Id, Done);
        EventDispatcher.Instance.DispatchEvent(new TaskFinishedEvent(task.Id));
        DebugUtil.Log("Task Finished: " + task.Id);
        Report(task, "complete");
        return true;
    }

    static void Guarded(Action step)
    {
        try
        {
            step();
        }
        catch (Exception error)
        {
            Log.Error("A main task could not be finished", error);
            BIManager.Instance.SendException(error, 0);
        }
    }

    /// <param name="check">Only when a line's box waits and the main screen is there to hold the window.</param>
    public void OpenTaskWindow(bool check)
    {
        if (check && (!CurTaskLineIsOnFinish() || UIManager.Instance.GetOpenWindow<UIWorldMainController>() is null))
            return;
        UIManager.Instance.OpenWindow<UITaskController>();
    }

    /// <summary>Opens the task window for a line whose box the player has not seen yet; false when there is none.</summary>
    public bool OpenFullLine(Action closed)
    {
        RefreshTaskState();
        if (!CurTaskLineIsOnFinish() || UIManager.Instance.OpenWindow<UITaskController>() is not { } window)
            return false;
        window.WhenClosed(closed);
        return true;
    }

    /// <summary>For the main screen when it shows: the notices that should have led to the box are dropped while it is hidden.</summary>
    public void ResumeParkedBuild()
    {
        if (ButtonAnimationEndCallback is null || UIManager.Instance.GetOpenWindow<UITaskController>() is not null)
            return;
        if (CurTaskLineIsOnFinish())
            OpenTaskWindow(check: false);
        else
            ReleaseParkedBuild();
    }

    /// <summary>Lets the builds go on that waited for the task window.</summary>
    public void ReleaseParkedBuild()
    {
        var parked = ButtonAnimationEndCallback;
        ButtonAnimationEndCallback = null;
        foreach (var next in Delegate.EnumerateInvocationList(parked))
            Guard.Call(next);
    }

    /// <summary>Names each task that waits for one that doesn't exist.</summary>
    public void Debug_CheckConfig()
    {
        foreach (var task in Config.Tasks.TaskList)
            foreach (var unknown in task.PreviousTaskIdList.Where(id => GetOneTaskConfig(id) is null))
                Questions.Tell(new NoticeUIData { DescString = $"Task {task.Id} waits for the unknown task {unknown}" });
    }

    /// <summary>Takes back what a save was paid for more lines than there are, down to a floor.</summary>
    void RepairOnce()
    {
        var player = UserDataMoudule.Instance;
        if (player.GetResourceAmount(RepairedFlag) != 0)
            return;
        var surplus = GetStorage().FinishTaskLineNum - Lines.Count;
        if (surplus > 0)
        {
            TakeBack(RESOURCE_GEM_ID, each: 50, floor: 1000);
            TakeBack(RESOURCE_ULTRA_COOKER_ID, each: 1, floor: 3);
            TakeBack(RESOURCE_DOUBLE_PRICE_ID, each: 1, floor: 3);
            GetStorage().FinishTaskLineNum = Lines.Count;
        }
        player.SetResourceAmount(RepairedFlag, 1, true);

        void TakeBack(int resource, int each, int floor)
        {
            var held = player.GetResourceAmount(resource);
            if (held > floor)
                player.SetResourceAmount(resource, Math.Max(floor, held - each * surplus), true);
        }
    }

    static DecorationBuildingPoint? PointOf(TaskConfig task) => GameMain.App.DecorationMgr.FindBuildingPoint(task.Para);

    static void Report(TaskConfig task, string what) =>
        DIZE.SendHomeEvent(HomeActionType.HomeTask, PointOf(task)?.Area.Id ?? 0, task.Para, 0, task.Id, what);
}
