namespace TorvikSDK;

/// <summary>Keeps who is subscribed to which notice. Subscribers are found by the notice's class.</summary>
public class SubjectAggregation
{
    readonly Dictionary<Type, ISubject> templates = [];

    public bool Subscribe<T>(IEventHandler<T> handler) where T : Subject<T>, new()
    {
        lock (templates)
        {
            if (!templates.TryGetValue(typeof(T), out var template))
                templates[typeof(T)] = template = new T();
            return ((T)template).Subscribe(handler);
        }
    }

    /// <summary>Subscribes a function; the handler that comes back serves to unsubscribe it.</summary>
    public IEventHandler<T> Subscribe<T>(Action<T> callback) where T : Subject<T>, new()
    {
        var handler = new EventFunctor<T>(callback);
        Subscribe(handler);
        return handler;
    }

    public bool Unsubscribe<T>(IEventHandler<T> handler) where T : Subject<T>, new()
    {
        lock (templates)
            return !templates.TryGetValue(typeof(T), out var template) || ((T)template).Unsubscribe(handler);
    }

    /// <summary>A fresh notice to fill and trigger; it reaches those who are subscribed at this moment.</summary>
    public T Trigger<T>() where T : Subject<T>, new()
    {
        lock (templates)
            return templates.TryGetValue(typeof(T), out var template) ? ((T)template).Clone() : new T();
    }
}

/// <summary>The SDK's notices to the game: <c>EventManager.Instance.Trigger&lt;LoginEvent&gt;().Trigger();</c></summary>
public sealed class EventManager : SubjectAggregation
{
    public static EventManager Instance { get; } = new();
}

/// <summary>Gives a scene object notices of its own.</summary>
[NotUsed]
public sealed class ObjectSubject : Component
{
    readonly SubjectAggregation container = new();

    public bool Subscribe<T>(IEventHandler<T> handler) where T : Subject<T>, new() => container.Subscribe(handler);
    public IEventHandler<T> Subscribe<T>(Action<T> callback) where T : Subject<T>, new() => container.Subscribe(callback);
    public bool Unsubscribe<T>(IEventHandler<T> handler) where T : Subject<T>, new() => container.Unsubscribe(handler);
    public T Notification<T>() where T : Subject<T>, new() => container.Trigger<T>();
}
