namespace Dwellory;

/// <summary>
/// Five tasks a day, one after the other. A day is 24 hours from its first draw, by the player's clock, and as long as it takes
/// to claim what was earned in it.
/// </summary>
public sealed partial class DailyTaskManager
{
    public const int MAX_FINISH_NUM = 5;

    const int FirstTaskId = 1;
    const int Day = (int)TimeSpan.MillisecondsPerDay;

    /// <summary>The key of a free record whose first text is "true" while the current task comes from a video.</summary>
    const string DrawRecord = "dailytask";

    const string PeriodName = "dailyTask";

    readonly Subscriptions subscriptions = new();
    bool isCleaned;

    public DailyTaskManager()
    {
        subscriptions.Listen<TaskProgressEvent>(OnDailyTaskProgress);
        // The login already brings what counts, such as the apples of a steal that was cut off.
        Init();
    }

    public DailyTask? CurrentDailyTask { get; private set; }

    /// <summary>A new day has begun that the task window doesn't show yet.</summary>
    public bool IsRefreshDayed { get; set; }

    StorageDailyTask Saved => GetDailyTaskStorage();

    /// <summary>Takes up the stored task while its day runs, or while its reward waits.</summary>
    public void Init()
    {
        if (Saved.Id > 0)
            CreateDailyTask(Saved.Id, Saved.Process);
        if (FollowClock())
        {
            Init();
            return;
        }
        var isRunning = GetRefreshTime() > 0;
        // An update may have taken the stored task's row away: the rest of the day is not lost for that.
        if (isRunning && CurrentDailyTask is null)
            CreateRandomDailyTask(isRegresh: false);
        else if (!isRunning && !HasReward)
            CurrentDailyTask = null;
    }

    public void Clean()
    {
        isCleaned = true;
        subscriptions.Clear();
    }

    public StorageDailyTask GetDailyTaskStorage() => UserDataMoudule.Instance.StorageCook.TaskModel.DailyTask;

    public bool IsOpen =>
        GameMain.App.DecorationMgr.FindBuildingPoint(Config.Common.GlobalConfig.DailyTaskUnlockCondition)?.HasAndUnlockedBuilding == true;

    /// <summary>The same as <see cref="IsOpen"/>, whatever its name says.</summary>
    [NotUsed] public bool IsDailyTaskLockedState() => IsOpen;

    public DailyTaskState GetDailyTaskState() =>
        !IsOpen ? DailyTaskState.LOCK
        : Saved.TodayCompeleteCount < MAX_FINISH_NUM ? DailyTaskState.DOING
        : Saved.IsClamedFinalRedard ? DailyTaskState.FINISHED
        : DailyTaskState.CLAIM;

    [NotUsed] public bool IsDailyTaskFinishedAllState() => GetDailyTaskState() == DailyTaskState.FINISHED;

    [NotUsed]
    public bool IsDailyTaskNormalState() =>
        CurrentDailyTask is not null && GetDailyTaskState() is DailyTaskState.DOING or DailyTaskState.CLAIM;

    /// <param name="index">From 1 to 5.</param>
    public ProgressPointState GetProgressPointState(int index) => (index - Saved.TodayCompeleteCount) switch
    {
        <= 0 => ProgressPointState.DONE,
        1 => ProgressPointState.DOING,
        _ => ProgressPointState.UNDO,
    };

    // ---- the day

    /// <summary>Seconds left in the day; below 0 when it is over.</summary>
    public int GetRefreshTime() =>
        (int)Math.Max(int.MinValue, (Day - Saved.LastCreateDailyTaskTime.Since(Time.UtcMilliseconds)) / 1000);

    [NotUsed] public int GetRefreshIntervalTime() => Day;

    /// <summary>Something was earned and not claimed yet.</summary>
    bool HasReward => Saved.TodayCompeleteCount < MAX_FINISH_NUM
        ? CurrentDailyTask is { IsComplete: true }
        : !Saved.IsClamedFinalRedard;

    /// <summary>Begins a new day when the old one is over and paid. A claim that is on its way still belongs to the old one.</summary>
    public void CheckData()
    {
        if (FollowClock())
            Init();
        if (IsClaiming || HasReward || Saved.LastCreateDailyTaskTime.HasBegun && GetRefreshTime() >= 0)
            return;
        IsRefreshDayed = true;
        RefreshNewDayTask();
    }

    /// <summary>A wrong clock may have ended the day too early. True when that goes on. A day with a reward stays until it is claimed.</summary>
    bool FollowClock() => !HasReward && Periods.Follow(PeriodName, Saved, Saved.LastCreateDailyTaskTime);

    public void RefreshNewDayTask()
    {
        Periods.End(PeriodName, Saved, Saved.LastCreateDailyTaskTime);
        (Saved.TodayCompeleteCount, Saved.Id, Saved.Process) = (0, 0, 0);
        Saved.IsClamedFinalRedard = Saved.IsClamedNowTaskRedard = false;
        Saved.LastCreateDailyTaskTime = new(Time.UtcMilliseconds, Day);
        CreateRandomDailyTask(isRegresh: false);
    }

    // ---- the task

    /// <summary>Draws the task for the day's next slot.</summary>
    /// <param name="isRegresh">A video has earned another task: from all valid rows, whatever their slot.</param>
    public void CreateRandomDailyTask(bool isRegresh)
    {
        var slot = Saved.TodayCompeleteCount + 1;
        if (slot > MAX_FINISH_NUM)
            return;
        var rows = isRegresh ? OtherTasks : Config.Tasks.DailyTaskDict.Values.Where(row => row.Category == slot && CanBeDone(row)).ToList();
        var drawn = DailyTask.Draw(rows, Stage.Random.Next(rows.Sum(static row => row.Probability)));
        Saved.IsClamedNowTaskRedard = Saved.IsOpenTips = false;
        CreateDailyTask(Saved.IsFinishOneTask ? drawn : FirstTaskId, 0);
        UserDataMoudule.Instance.SetExtensionData(DrawRecord, isRegresh ? "true" : "false");
    }

    /// <summary>What a video can bring in place of the current task: nobody gets the same one again, without its progress.</summary>
    public List<DailyTaskConfig> OtherTasks =>
        [.. Config.Tasks.DailyTaskDict.Values.Where(row => row.Valid && row.Id != CurrentDailyTask?.Id && CanBeDone(row))];

    static bool CanBeDone(DailyTaskConfig row) => !Situations.IsSo(row.Unless);

    /// <summary>Makes a row the current task. An id without a row leaves none.</summary>
    public void CreateDailyTask(int taskId, int progress)
    {
        CurrentDailyTask = Config.Tasks.DailyTaskDict.TryGetValue(taskId, out var row) ? new DailyTask(row, progress) : null;
        if (CurrentDailyTask is null)
            DebugUtil.LogError("### TaskConfig Error: ###" + taskId);
        StorageDailyTaskProgress();
    }

    public void StorageDailyTaskProgress()
    {
        if (CurrentDailyTask is not { } task)
            return;
        (Saved.Id, Saved.Process) = (task.Id, task.Progress);
        CheckOpenFinishTips();
    }

    public void OnDailyTaskProgress(TaskProgressEvent action)
    {
        if (CurrentDailyTask is { } task && !Saved.IsClamedNowTaskRedard && task.UpdateProgress(action.m_TaskType, action.m_Count))
            StorageDailyTaskProgress();
    }

    [NotUsed]
    public void CheckRedPoint()
    {
        RedPointCenter.Instance.Refresh("task.dailytask.now");
        RedPointCenter.Instance.Refresh("task.dailytask.final");
    }

    public void CheckOpenFinishTips()
    {
        if (CurrentDailyTask is { IsComplete: true } task && !Saved.IsOpenTips && IsOpen)
            EventDispatcher.Instance.DispatchEvent(new DailyTaskFinishEvent(task.Config));
    }

    // ---- for the debug panel

    public void Debug_finshNowTask()
    {
        if (CurrentDailyTask is { } task)
            CreateDailyTask(task.Id, task.Config.Count);
    }

    public void Debug_finshAllTask()
    {
        Debug_finshNowTask();
        (Saved.IsClamedNowTaskRedard, Saved.TodayCompeleteCount) = (true, MAX_FINISH_NUM);
    }

    public void Debug_RefreshTask() => RefreshNewDayTask();

    public void Debug_RefreshOneTask(int value)
    {
        Saved.IsClamedNowTaskRedard = Saved.IsOpenTips = false;
        CreateDailyTask(value, 0);
    }
}
