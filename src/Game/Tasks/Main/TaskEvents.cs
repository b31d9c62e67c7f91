namespace Dwellory;

/// <summary>A main task has opened.</summary>
public sealed class TaskStartEvent(int taskId) : BaseEvent("TASK_START")
{
    public int TaskId { get; } = taskId;
}

/// <summary>A build has finished a main task.</summary>
public sealed class TaskFinishedEvent(int taskId) : BaseEvent("TASK_FINISHED")
{
    [NotUsed] public int TaskId { get; } = taskId;
}

/// <summary>A task line was paid without its window.</summary>
public sealed class TaskLineFinishedEvent(int taskLineId) : BaseEvent("TASK_LINE_FINISHED")
{
    [NotUsed] public int TaskLineId { get; } = taskLineId;
}

[NotUsed]
public sealed class TaskLineStartEvent(int taskLineId) : BaseEvent("TASK_LINE_START")
{
    public int TaskLineId { get; } = taskLineId;
}

/// <summary>The task button may point at itself again, or shall stop.</summary>
public sealed class TaskButtonGuideEvent(bool showGuide) : BaseEvent("HIDE_OR_SHOW_TASK_BUTTON_GUIDE")
{
    public bool ShowGuide { get; } = showGuide;
}

/// <summary>Asks the task window to close.</summary>
public sealed class TaskUICloseEvent() : BaseEvent("TASK_UI_CLOSE");
