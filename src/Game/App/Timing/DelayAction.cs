namespace Quenlo;

/// <summary>Makes one call out of many with the same key. The first call of a burst decides what runs; it runs on the main thread.</summary>
public sealed class DelayAction : Manager<DelayAction>
{
    readonly Dictionary<string, Burst> bursts = [];
    readonly Dictionary<string, double> closedUntil = [];

    /// <summary>Runs the first action of a burst after a pause; each further call with the key begins the pause anew.</summary>
    public static void Debounce(string key, int timeMs, Action action)
    {
        var bursts = Instance.bursts;
        lock (bursts)
        {
            if (!bursts.TryGetValue(key, out var burst))
                bursts[key] = burst = new Burst(timeMs / 1000.0, action);
            burst.Due = Time.RealNow + burst.Pause;
        }
    }

    /// <summary>Runs the action at once and ignores further calls with the key for a time.</summary>
    public static void Throttle(string key, int timeMs, Action action)
    {
        var closedUntil = Instance.closedUntil;
        lock (closedUntil)
        {
            if (closedUntil.TryGetValue(key, out var end) && Time.RealNow < end)
                return;
            closedUntil[key] = Time.RealNow + timeMs / 1000.0;
        }
        action();
    }

    protected override void OnUpdate(float seconds)
    {
        if (bursts.Count == 0)
            return;
        List<KeyValuePair<string, Burst>> due;
        lock (bursts)
        {
            due = [.. bursts.Where(burst => burst.Value.Due <= Time.RealNow)];
            foreach (var (key, _) in due)
                bursts.Remove(key);
        }
        foreach (var (_, burst) in due)
            Guard.Call(burst.Action);
    }

    sealed class Burst(double pause, Action action)
    {
        public readonly double Pause = pause;
        public readonly Action Action = action;
        public double Due;
    }
}
