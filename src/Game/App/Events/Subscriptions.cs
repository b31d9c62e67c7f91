namespace Dwellory;

/// <summary>The subscriptions of an owner that is no component, such as a manager of <see cref="GameApp"/>.</summary>
public sealed class Subscriptions
{
    Action? end;

    public void Listen<T>(Action<T> handler) where T : BaseEvent => end += EventDispatcher.Instance.AddEventListener(handler);

    /// <summary>Ends them all.</summary>
    public void Clear()
    {
        end?.Invoke();
        end = null;
    }
}

/// <summary>Subscriptions to the game's bus that end with their owner.</summary>
public static class GameEventListening
{
    /// <summary>Hears every event of a class until the component is gone, also while it is hidden.</summary>
    public static void Listen<T>(this Component owner, Action<T> handler) where T : BaseEvent =>
        owner.WhenGone(EventDispatcher.Instance.AddEventListener<T>(evt =>
        {
            // A destroyed object lets go of its subscriptions only at the end of the frame.
            if (owner.IsAlive)
                handler(evt);
        }));

    /// <summary>The same, but what happens while the component is hidden or its window is closed is passed over.</summary>
    public static void ListenWhileShown<T>(this Component owner, Action<T> handler) where T : BaseEvent => owner.Listen<T>(evt =>
    {
        if (owner is { IsAwake: true } and not UIWindow { IsWindowOpened: false })
            handler(evt);
    });
}

/// <summary>The same for the SDK's notices.</summary>
public static class SdkEventListening
{
    public static void Listen<T>(this Component owner, Action<T> handler) where T : Subject<T>, new()
    {
        var subscription = EventManager.Instance.Subscribe(handler);
        owner.WhenGone(() => EventManager.Instance.Unsubscribe(subscription));
    }
}
