namespace Dwellory;

/// <summary>The player did something that daily tasks count.</summary>
public sealed class TaskProgressEvent(EDailyTaskType type, int count) : BaseEvent("DAILYTASK_PROGRESS")
{
    public EDailyTaskType m_TaskType { get; } = type;
    public int m_Count { get; } = count;

    /// <summary>Counts something in the frame in which it is decided: in the next one the program may have ended.</summary>
    public static void Book(EDailyTaskType type, int count) => EventDispatcher.Instance.Deliver(new TaskProgressEvent(type, count));
}
