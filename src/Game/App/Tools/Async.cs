using System.Collections.Concurrent;

namespace TorvikSDK;

/// <summary>Work on threads of its own, whose results are taken on the main thread.</summary>
public static class Async
{
    static readonly ConcurrentDictionary<string, AsyncTask> background = [];
    static readonly ConcurrentDictionary<string, object> locks = [];

    public static AsyncTask Run(Action action) => Run<object?>(() =>
    {
        action();
        return null;
    });

    public static AsyncTask<T> Run<T>(Func<T> func) => new(report => report(func()));

    /// <summary>Repeats work until the game ends. A second call with the name returns what runs already.</summary>
    public static AsyncTask<T> RunInBackground<T>(string taskName, int runFrequencyMs, Func<T> func) =>
        background.GetOrAdd(taskName, _ => new AsyncTask<T>(report =>
        {
            while (true)
            {
                report(func());
                Thread.Sleep(runFrequencyMs);
            }
        })) as AsyncTask<T> ?? throw new InvalidOperationException("Cannot find requested generic AsyncTask with name " + taskName);

    /// <summary>The object that all who work on the same thing lock.</summary>
    public static object GetLock(string key) => locks.GetOrAdd(key, _ => new object());
}

public abstract class AsyncTask
{
    public bool IsFinished { get; protected set; }

    /// <summary>Runs after each piece of work. Set it right after the start.</summary>
    public abstract void ContinueInMainThread(Action action);
}

public sealed class AsyncTask<T> : AsyncTask
{
    Action<T>? continuation;

    internal AsyncTask(Action<Action<T>> work)
    {
        new Thread(() =>
        {
            Guard.Call(work, result =>
            {
                Result = result;
                Stage.Post(() => continuation?.Invoke(result));
            });
            IsFinished = true;
        }) { IsBackground = true }.Start();
    }

    /// <summary>The value of the last piece of work.</summary>
    public T? Result { get; private set; }

    public override void ContinueInMainThread(Action action) => continuation = _ => action();
    public void ContinueInMainThread(Action<T> callback) => continuation = callback;
}
