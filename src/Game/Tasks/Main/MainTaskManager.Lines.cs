namespace Dwellory;

/// <summary>
/// Task lines. No task belongs to one: a line counts the finished tasks beyond the lines before it. Line id 0 is the current
/// line.
/// </summary>
public sealed partial class MainTaskManager
{
    static Dictionary<int, TaskLineConfig> Lines => Config.Tasks.TaskLineDic;

    public int GetCurTaskLineId()
    {
        var next = GetStorage().FinishTaskLineNum + 1;
        if (Lines.ContainsKey(next))
            return next;
        var left = GetAllFinishTaskCount();
        foreach (var line in Config.Tasks.TaskLineList)
            if ((left -= line.Num) < 0)
                return line.Id;
        return Config.Tasks.TaskLineList.LastOrDefault()?.Id ?? 0;
    }

    /// <summary>An id without a row gives the last line.</summary>
    public TaskLineConfig? GetOneTaskLineConfig(int lineId = 0) =>
        Lines.GetValueOrDefault(OrCurrent(lineId)) ?? Lines.GetValueOrDefault(Lines.Count);

    public int GetTaskLineBeforeFinishCount(int lineId = 0)
    {
        var id = OrCurrent(lineId);
        return Lines.Values.Where(line => line.Id < id).Sum(static line => line.Num);
    }

    public int GetTaskLineFinishCount(int lineId = 0) => GetAllFinishTaskCount() - GetTaskLineBeforeFinishCount(lineId);

    /// <summary>The current line is full and not yet paid.</summary>
    public bool CurTaskLineIsOnFinish() =>
        GetOneTaskLineConfig() is { } line && GetStorage().FinishTaskLineNum < line.Id && GetTaskLineFinishCount(line.Id) >= line.Num;

    public bool IsFinishAllTask() =>
        GetStorage().FinishTaskLineNum >= Lines.Count && Config.Tasks.TaskList.TrueForAll(task => GetOneTaskState(task.Id) == Done);

    /// <summary>Pays the current line if it is full. The counters are not told: the caller lets the reward fly.</summary>
    public void GetTaskLineReward(bool dispatchEvent)
    {
        if (!CurTaskLineIsOnFinish() || GetOneTaskLineConfig() is not { } line)
            return;
        GetStorage().FinishTaskLineNum++;
        UserDataMoudule.Instance.Grant(UserDataMoudule.Useful(line.rewards), new(ItemChangeReason.MainTask), subAmount: true);
        GameMain.App.StoryMgr.KeepForResume(StoryTriggerType.TASKLINE_REWARD, null);
        RefreshTaskState();
        if (dispatchEvent)
            EventDispatcher.Instance.DispatchEvent(new TaskLineFinishedEvent(line.Id));
    }

    int OrCurrent(int lineId) => lineId == 0 ? GetCurTaskLineId() : lineId;
}
