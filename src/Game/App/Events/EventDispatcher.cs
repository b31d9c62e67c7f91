namespace Dwellory;

[NotUsed]
public interface IEventDispatcher
{
    void AddEventListener(string type, Action<BaseEvent> listener);
    void RemoveEventListener(string type, Action<BaseEvent> listener);
    bool DispatchEvent(BaseEvent evt);
}

/// <summary>
/// The game's event bus. An event waits in a queue and reaches, in the next frame, whoever listens to its type then.
/// </summary>
public sealed class EventDispatcher : Manager<EventDispatcher>, IEventDispatcher
{
    // A delegate is the list that is needed: in order, with repetitions, the last one leaves first, never changed in place.
    readonly Dictionary<string, Action<BaseEvent>> listeners = [];
    readonly Queue<BaseEvent> queue = new();

    public void AddEventListener(string type, Action<BaseEvent> listener)
    {
        lock (queue)
            listeners[type] = listeners.GetValueOrDefault(type) + listener;
    }

    public void RemoveEventListener(string type, Action<BaseEvent> listener)
    {
        lock (queue)
            if (listeners.TryGetValue(type, out var all))
            {
                if (all - listener is { } left)
                    listeners[type] = left;
                else
                    listeners.Remove(type);
            }
    }

    /// <summary>Listens to all events of a class, whatever their key. What comes back ends the subscription.</summary>
    public Action AddEventListener<T>(Action<T> listener) where T : BaseEvent
    {
        Action<BaseEvent> typed = evt => listener((T)evt);
        AddEventListener(KeyOf(typeof(T)), typed);
        return () => RemoveEventListener(KeyOf(typeof(T)), typed);
    }

    /// <summary>Queues an event that somebody listens to; others are dropped. Any thread may call this.</summary>
    /// <returns>False, whether it was queued or not.</returns>
    public bool DispatchEvent(BaseEvent evt)
    {
        News.Tell();
        lock (queue)
            if (ListenersOf(evt) is not null)
                queue.Enqueue(evt);
        return false;
    }

    /// <summary>Forgets all listeners. Events that wait reach nobody.</summary>
    [NotUsed]
    public void clearEvent()
    {
        lock (queue)
            listeners.Clear();
    }

    /// <summary>Tells the listeners at once, for what they must have booked when this frame ends.</summary>
    public void Deliver(BaseEvent evt)
    {
        Action<BaseEvent>? all;
        lock (queue)
            all = ListenersOf(evt);
        Tell(evt, all);
    }

    protected override void OnUpdate(float seconds)
    {
        while (Next() is var (evt, all))
            Tell(evt, all);
    }

    static void Tell(BaseEvent evt, Action<BaseEvent>? all)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(all))
            Guard.Call(listener, evt);
    }

    (BaseEvent Event, Action<BaseEvent>? Listeners)? Next()
    {
        lock (queue)
            return queue.TryDequeue(out var evt) ? (evt, ListenersOf(evt)) : null;
    }

    Action<BaseEvent>? ListenersOf(BaseEvent evt) =>
        listeners.GetValueOrDefault(evt.type) + listeners.GetValueOrDefault(KeyOf(evt.GetType()));

    static string KeyOf(Type eventClass) => eventClass.FullName!;
}
