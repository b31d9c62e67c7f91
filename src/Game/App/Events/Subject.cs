namespace TorvikSDK;

public interface ISubject
{
    [NotUsed] void Trigger();
}

public interface IEventHandler<in T>
{
    void OnNotify(T message);
}

/// <summary>
/// Base of the SDK's notices; <typeparamref name="T"/> is the notice itself. A raiser takes a fresh one from the
/// <see cref="EventManager"/>, fills it and triggers it.
/// </summary>
public abstract class Subject<T> : ISubject where T : Subject<T>, new()
{
    List<IEventHandler<T>> handlers = [];

    public bool Subscribe(IEventHandler<T> handler)
    {
        if (!handlers.Contains(handler))
            handlers.Add(handler);
        return true;
    }

    public bool Unsubscribe(IEventHandler<T> handler)
    {
        handlers.Remove(handler);
        return true;
    }

    /// <summary>Tells all handlers, now and on this thread.</summary>
    public virtual void Trigger()
    {
        foreach (var handler in handlers.ToArray())
            Notify(handler);
    }

    /// <summary>Tells all handlers on the main thread, in its next frame.</summary>
    [NotUsed] public virtual void TriggerInMainThread() => EventSpawner.Instance.TriggerInMainThread(this);

    public void Notify(IEventHandler<T>? handler)
    {
        if (handler is not null)
            Guard.Call(handler.OnNotify, (T)this);
    }

    /// <summary>An empty notice for those who are subscribed now.</summary>
    public T Clone() => new() { handlers = [.. handlers] };
}

/// <summary>Triggers notices of any kind.</summary>
[NotUsed]
public sealed class EventSpawner
{
    public static EventSpawner Instance { get; } = new();

    public void Trigger(ISubject? subject) => subject?.Trigger();

    /// <summary>Any thread may call this; the handlers run in the main thread's next frame.</summary>
    public void TriggerInMainThread(ISubject subject) => Stage.Post(subject.Trigger);
}

/// <summary>Makes a handler of a function.</summary>
public sealed class EventFunctor<T>(Action<T> functor) : IEventHandler<T>
{
    public void OnNotify(T message) => functor(message);
}
