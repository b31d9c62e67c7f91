namespace TorvikSDK;

/// <summary>
/// Runs an action once its requests have stopped coming; the last request of a burst decides which action and when.
/// While the game's time stands still, all of them wait.
/// </summary>
public sealed class DelayActionManager : Manager<DelayActionManager>
{
    const float SecondsBetweenChecks = 0.1f;

    readonly Dictionary<string, (double Due, Action Action)> pending = [];
    float sinceCheck;

    /// <summary>Runs the action on the main thread after a time without another request for the key; at once when the time is 0.</summary>
    public void DebounceInMainThread(string key, int timeMs, Action? action)
    {
        if (action is null || string.IsNullOrEmpty(key))
            return;
        if (timeMs < 1)
            action();
        else
            lock (pending)
                pending[key] = (Time.RealNow + timeMs / 1000.0, action);
    }

    protected override void OnUpdate(float seconds)
    {
        if (sinceCheck < SecondsBetweenChecks)
        {
            sinceCheck += seconds;
            return;
        }
        sinceCheck = 0;
        foreach (var action in TakeDue())
            Guard.Call(action);
    }

    List<Action> TakeDue()
    {
        lock (pending)
        {
            var now = Time.RealNow;
            var due = pending.Where(entry => entry.Value.Due <= now).ToList();
            foreach (var (key, _) in due)
                pending.Remove(key);
            return [.. due.Select(entry => entry.Value.Action)];
        }
    }
}
