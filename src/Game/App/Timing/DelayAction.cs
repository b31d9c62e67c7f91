using System.ComponentModel;

namespace Quenlo;

/// <summary>
/// Makes one call out of many with the same key; each key has one of these. The first call of a
/// burst decides what runs. It runs on the main thread, or on that of an invoker.
/// </summary>
public sealed class DelayAction
{
    Action? pending;
    double pause, due, closedUntil;

    /// <summary>Runs the first action of a burst after a pause; each further call with the key begins the pause anew.</summary>
    public static void Debounce(string key, int timeMs, Action action) =>
        Clock.Instance.Of("debounce " + key).Debounce(key, timeMs, null, action);

    /// <summary>Runs the action at once and ignores further calls with the key for a time.</summary>
    public static void Throttle(string key, int timeMs, Action action) =>
        Clock.Instance.Of("throttle " + key).Throttle(key, timeMs, null, action);

    public static void InvokeAction(Action action, ISynchronizeInvoke? invoker)
    {
        if (invoker is { InvokeRequired: true })
            invoker.Invoke(action, null);
        else
            action();
    }

    public void Debounce(string key, int timeMs, ISynchronizeInvoke? invoker, Action action)
    {
        lock (Clock.Instance.Waiting)
        {
            if (pending is null)
            {
                (pending, pause) = (() => InvokeAction(action, invoker), timeMs / 1000.0);
                Clock.Instance.Waiting.Add(this);
            }
            due = Time.RealNow + pause;
        }
    }

    public void Throttle(string key, int timeMs, ISynchronizeInvoke? invoker, Action action)
    {
        lock (Clock.Instance.Waiting)
        {
            if (Time.RealNow < closedUntil)
                return;
            closedUntil = Time.RealNow + timeMs / 1000.0;
        }
        InvokeAction(action, invoker);
    }

    sealed class Clock : Manager<Clock>
    {
        readonly Dictionary<string, DelayAction> byKey = [];

        public List<DelayAction> Waiting { get; } = [];

        public DelayAction Of(string key)
        {
            lock (Waiting)
                return byKey.TryGetValue(key, out var known) ? known : byKey[key] = new DelayAction();
        }

        protected override void OnUpdate(float seconds)
        {
            while (TakeDue() is { } action)
                Guard.Call(action);
        }

        Action? TakeDue()
        {
            lock (Waiting)
            {
                if (Waiting.Find(static burst => burst.due <= Time.RealNow) is not { } over)
                    return null;
                Waiting.Remove(over);
                (var action, over.pending) = (over.pending, null);
                return action;
            }
        }
    }
}
