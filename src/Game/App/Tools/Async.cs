using System.Collections.Concurrent;

namespace TorvikSDK;

/// <summary>Work on threads of its own, whose results are taken on the main thread.</summary>
[NotUsed]
public static class Async
{
    static readonly ConcurrentDictionary<string, object> locks = [];

    public static ThreadDispatcher Dispatcher => ThreadDispatcher.Instance;

    public static AsyncTask Run(Action action) => Run(WithResult(action));

    public static AsyncTask<T> Run<T>(Func<T> func)
    {
        var task = new AsyncTask<T>(func, pause: null);
        Dispatcher.RegisterTask(task);
        return task;
    }

    /// <summary>Repeats work with pauses until the game ends. A second call with the name returns what runs already.</summary>
    public static AsyncTask RunInBackground(string taskName, int runFrequencyMs, Action action) =>
        Dispatcher.GetBackgroundTask(taskName) ?? RunInBackground(taskName, runFrequencyMs, WithResult(action));

    public static AsyncTask<T> RunInBackground<T>(string taskName, int runFrequencyMs, Func<T> func)
    {
        if (Dispatcher.GetBackgroundTask(taskName) is { } known)
            return known as AsyncTask<T>
                ?? throw new InvalidOperationException("Cannot find requested generic AsyncTask with name " + taskName);
        var task = new AsyncTask<T>(func, TimeSpan.FromMilliseconds(runFrequencyMs));
        Dispatcher.RegisterBackgroundTask(taskName, task);
        return task;
    }

    /// <summary>The object that all who work on the same thing lock.</summary>
    public static object GetLock(string key) => locks.GetOrAdd(key, _ => new object());

    static Func<object?> WithResult(Action action) => () =>
    {
        action();
        return null;
    };
}

/// <summary>Knows the work that is under way; that which repeats itself, by name.</summary>
[NotUsed]
public sealed class ThreadDispatcher
{
    readonly Dictionary<string, AsyncTask> background = [];
    readonly HashSet<AsyncTask> oneShots = [];

    public static ThreadDispatcher Instance { get; } = new();

    public void RegisterTask(AsyncTask asyncTask)
    {
        oneShots.RemoveWhere(static task => task.IsFinished);
        oneShots.Add(asyncTask);
    }

    public bool HasBackgroundTask(string taskName) => background.ContainsKey(taskName);
    public AsyncTask? GetBackgroundTask(string taskName) => background.GetValueOrDefault(taskName);
    public void RegisterBackgroundTask(string taskName, AsyncTask asyncTask) => background.Add(taskName, asyncTask);

    /// <summary>Ends all of it. What is being done just now is done to its end, but nobody hears of it.</summary>
    public void Reset()
    {
        foreach (var task in background.Values.Concat(oneShots))
            task.Stop();
        background.Clear();
        oneShots.Clear();
    }
}

[NotUsed]
public abstract class AsyncTask
{
    readonly ManualResetEventSlim stop = new();

    /// <summary>The thread has ended.</summary>
    public bool IsFinished { get; protected set; }

    public abstract bool IsBackgroundTask { get; }

    /// <summary>Runs after each piece of work. Set it right after the start.</summary>
    public abstract void ContinueInMainThread(Action action);

    protected bool IsStopped => stop.IsSet;

    internal void Stop() => stop.Set();

    /// <summary>Waits, and tells whether the work is to go on.</summary>
    protected bool Rest(TimeSpan pause) => !stop.Wait(pause);
}

[NotUsed]
public sealed class AsyncTask<T> : AsyncTask
{
    readonly Func<T> work;
    readonly TimeSpan? pause;
    Action<T>? continuation;

    /// <param name="pause">How long the work rests before it is done again; null for work that is done once.</param>
    internal AsyncTask(Func<T> work, TimeSpan? pause)
    {
        (this.work, this.pause) = (work, pause);
        new Thread(() => Guard.Call(Work)) { IsBackground = true }.Start();
    }

    /// <summary>The value of the last piece of work.</summary>
    public T? Result { get; private set; }

    public override bool IsBackgroundTask => pause is not null;

    public override void ContinueInMainThread(Action action) => continuation = _ => action();
    public void ContinueInMainThread(Action<T> callback) => continuation = callback;

    void Work()
    {
        try
        {
            do
            {
                var result = Result = work();
                Stage.Post(() => (IsStopped ? null : continuation)?.Invoke(result));
            }
            while (pause is { } time && Rest(time));
        }
        finally
        {
            IsFinished = true;
        }
    }
}
