namespace Dwellory;

/// <summary>
/// The bus of a cooking level. It delivers at once: when a dispatch returns, all have heard it. Listeners take exactly
/// what their event carries.
/// </summary>
public sealed class GameEventDispatcher : Manager<GameEventDispatcher>
{
    readonly Dictionary<string, List<Delegate>> listeners = [];

    public void AddListener(string eventKey, Delegate listener)
    {
        if (!listeners.TryGetValue(eventKey, out var all))
            listeners[eventKey] = all = [];
        all.Add(listener);
    }

    /// <summary>Takes away the latest registration of a listener.</summary>
    public void RemoveListener(string eventKey, Delegate listener)
    {
        if (!listeners.TryGetValue(eventKey, out var all))
            return;
        if (all.LastIndexOf(listener) is >= 0 and var at)
            all.RemoveAt(at);
        if (all.Count == 0)
            listeners.Remove(eventKey);
    }

    public void AddListeners(IEnumerable<(string Key, Delegate Listener)> all)
    {
        foreach (var (key, listener) in all)
            AddListener(key, listener);
    }

    public void RemoveListeners(IEnumerable<(string Key, Delegate Listener)> all)
    {
        foreach (var (key, listener) in all)
            RemoveListener(key, listener);
    }

    /// <summary>The listeners of an event as they are now; null when it has none.</summary>
    public Delegate[]? GetMethods(string eventKey) => listeners.GetValueOrDefault(eventKey)?.ToArray();

    public void Dispatch(string eventKey) => Tell<Action>(eventKey, static call => call());
    public void Dispatch<T>(string eventKey, T value) => Tell<Action<T>>(eventKey, call => call(value));
    public void Dispatch<T1, T2>(string eventKey, T1 one, T2 two) => Tell<Action<T1, T2>>(eventKey, call => call(one, two));
    public void Dispatch<T1, T2, T3>(string eventKey, T1 one, T2 two, T3 three) =>
        Tell<Action<T1, T2, T3>>(eventKey, call => call(one, two, three));

    public void Dispatch<T1, T2, T3, T4>(string eventKey, T1 one, T2 two, T3 three, T4 four) =>
        Tell<Action<T1, T2, T3, T4>>(eventKey, call => call(one, two, three, four));

    void Tell<T>(string eventKey, Action<T> call) where T : Delegate
    {
        foreach (var listener in GetMethods(eventKey) ?? [])
        {
            if (listener.Target is null or Component { IsAlive: false })
                continue;
            if (listener is T fitting)
                Guard.Call(call, fitting);
            else
                Log.Error($"{listener.Method.DeclaringType?.Name}.{listener.Method.Name} can't hear '{eventKey}': the event carries {typeof(T).Name}");
        }
    }
}
