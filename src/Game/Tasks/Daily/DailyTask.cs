namespace Quenlo;

/// <summary>The daily task that the player works on. Its progress may go beyond the goal.</summary>
public sealed class DailyTask(DailyTaskConfig config, int progress)
{
    public DailyTaskConfig Config { get; } = config;
    public int Progress { get; private set; } = progress;

    public int Id => Config.Id;
    public DailyTaskKind Kind => DailyTaskKind.Of(GetTaskType());
    public bool IsComplete => Progress >= Config.Count;

    public EDailyTaskType GetTaskType() => (EDailyTaskType)Config.Type;

    /// <summary>Counts an action if it is what the task asks for, and tells whether it was.</summary>
    public bool UpdateProgress(EDailyTaskType type, int progress)
    {
        if (type != GetTaskType())
            return false;
        Progress += progress;
        return true;
    }

    /// <summary>The row that a roll below the sum of the weights takes; 0 without rows. A roll on a border takes the earlier row.</summary>
    public static int Draw(IEnumerable<DailyTaskConfig> rows, int roll) =>
        rows.FirstOrDefault(row => (roll -= row.Probability) <= 0)?.Id ?? 0;
}

/// <summary>How far the day is. CLAIM: all tasks are paid and the final reward waits.</summary>
public enum DailyTaskState { LOCK, DOING, CLAIM, FINISHED }

/// <summary>One of the five points on the day's bar.</summary>
public enum ProgressPointState { DONE, UNDO, DOING }

/// <summary>The current daily task can be claimed.</summary>
public sealed class DailyTaskFinishEvent(DailyTaskConfig config) : BaseEvent("DAILYTASK_FINISH")
{
    [NotUsed] public DailyTaskConfig Config { get; } = config;
}
