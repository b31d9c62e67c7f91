namespace TorvikSDK.AsyncTasks;

public enum Priority { Low, Normal, High }

/// <summary>A piece of work that says how urgent it is and whether it may leave the main thread.</summary>
[NotUsed]
public abstract class Task
{
    /// <summary>Why the work failed, if it did.</summary>
    public Exception? exception { get; set; }

    public abstract Priority Priority { get; }
    public abstract bool ThreadSafe { get; }

    public abstract void Execute();
    public abstract void OnFinish();
}
