using System.Collections.Concurrent;

namespace Dwellory.Engine;

/// <summary>
/// The running scene: one tree of objects and the order of a frame. <see cref="Step"/> moves the whole game on by one
/// frame, whoever calls it: the window's loop, a test or a tool.
/// </summary>
public static class Stage
{
    static readonly ConcurrentQueue<Action> inbox = new();
    static readonly List<Component> awake = [];
    static readonly List<Component> fresh = [];
    static readonly List<Node> doomed = [];
    static readonly StageContext context = new();

    public static Node Root { get; private set; } = Node.CreateRoot("Stage");

    /// <summary>Where templates, sprites, sounds and fonts come from.</summary>
    public static IAssets Assets { get; set; } = new NoAssets();

    /// <summary>The looks of panels and texts.</summary>
    public static StyleSheet Styles { get; set; } = new();

    /// <summary>Values that outlive the program.</summary>
    public static KeyValueStore Store { get; set; } = new();

    /// <summary>The one source of chance. Runs with the same seed go the same way.</summary>
    public static Random Random { get; private set; } = new();

    /// <summary>
    /// True for a run with a seed: the next frame waits until other threads are through with what a flow waits for, so
    /// that it always comes in the same frame.
    /// </summary>
    public static bool IsRepeatable { get; private set; }

    /// <summary>Raised when the game is minimised (true) and restored (false).</summary>
    public static event Action<bool>? Paused;

    /// <summary>The player has turned to another program, though the window may still show.</summary>
    public static event Action? FocusLost;

    /// <summary>False from then until the player comes back.</summary>
    public static bool HasFocus { get; private set; } = true;

    /// <summary>Raised once before the game ends.</summary>
    public static event Action? Quitting;

    public static event Action? LowMemory;

    /// <summary>True when the game has asked to end.</summary>
    public static bool QuitAsked { get; private set; }

    /// <summary>Starts over with an empty scene.</summary>
    /// <param name="utcNow">The wall clock; without one it moves with the frames.</param>
    /// <param name="seed">Makes chance, and with it the whole run, go the same way each time.</param>
    /// <param name="uptime">Milliseconds by a clock that nobody can set. Without one it isn't known who sets the other.</param>
    public static void Reset(Func<DateTime>? utcNow = null, int? seed = null, Func<long>? uptime = null)
    {
        // A component that ends may call a service that has ended before it, and so create it once more.
        while (Root.Children.Count > 0)
        {
            Root.DestroyChildren();
            DestroyDoomed();
        }
        Paused = null;
        FocusLost = null;
        Quitting = null;
        LowMemory = null;
        (QuitAsked, HasFocus) = (false, true);
        inbox.Clear();
        awake.Clear();
        fresh.Clear();
        Wait.Reset();
        Tween.Reset();
        Pointer.Reset();
        Camera.Reset();
        Time.Reset(utcNow, uptime);
        EndlessMotion.Reset();
        Root = Node.CreateRoot("Stage");
        Random = seed is { } number ? new Random(number) : new Random();
        IsRepeatable = seed is not null;
        Assets = new NoAssets();
        Styles = new StyleSheet();
        Store = new KeyValueStore();
    }

    /// <summary>Hands work from another thread to the main thread; it runs at the next frame's beginning.</summary>
    public static void Post(Action work) => inbox.Enqueue(work);

    public static void Quit() => QuitAsked = true;

    public static void TellPaused(bool paused) => Tell(Paused, paused);
    public static void TellFocusGained() => HasFocus = true;

    public static void TellFocusLost()
    {
        HasFocus = false;
        Tell(FocusLost);
    }

    public static void TellQuitting() => Tell(Quitting);
    public static void TellLowMemory() => Tell(LowMemory);

    /// <summary>
    /// One frame: what other threads brought, input, updates, flows, tweens, late updates, layouts. Drawing comes after it
    /// (<see cref="EndFrame"/>). What is new starts before the next of these steps that would meet it.
    /// </summary>
    public static void Step(float seconds)
    {
        using var _ = Enter();
        Time.Advance(seconds);
        EndlessMotion.NextFrame();
        for (var left = inbox.Count; left > 0 && inbox.TryDequeue(out var work); left--)
            Try(work);
        StartFresh();
        Pointer.Deliver();
        StartFresh();
        RunUpdates();
        Wait.RunFrame();
        Tween.RunAll();
        StartFresh();
        RunLateUpdates();
        Layouts.RunAll();
    }

    /// <summary>Ends the frame after it was drawn: flows that waited for its end go on, destroyed objects leave.</summary>
    public static void EndFrame()
    {
        using var _ = Enter();
        Wait.RunEndOfFrame();
        DestroyDoomed();
    }

    /// <summary>Makes this thread the game's until the scope ends: what awaits here goes on here.</summary>
    internal static Scope Enter() => new(SynchronizationContext.Current);

    internal readonly struct Scope : IDisposable
    {
        readonly SynchronizationContext? outside;

        public Scope(SynchronizationContext? outside)
        {
            this.outside = outside;
            SynchronizationContext.SetSynchronizationContext(context);
        }

        public void Dispose() => SynchronizationContext.SetSynchronizationContext(outside);
    }

    /// <summary>Finds an object by its path from the top.</summary>
    public static Node? Find(string path) => Root.Find(path);

    internal static void Enlist(Component component)
    {
        fresh.Add(component);
        if (component.IsListed || !component.Kind.Updates && !component.Kind.LateUpdates)
            return;
        component.IsListed = true;
        awake.Add(component);
    }

    internal static void DestroyLater(Node node) => doomed.Add(node);

    static void StartFresh()
    {
        // A start may wake others; they start in the same frame, after those that were there before.
        for (var i = 0; i < fresh.Count; i++)
            fresh[i].StartOnce();
        fresh.Clear();
    }

    static void RunUpdates()
    {
        var kept = 0;
        var count = awake.Count;
        for (var i = 0; i < count; i++)
        {
            var component = awake[i];
            if (!component.IsAwake)
            {
                component.IsListed = false;
                continue;
            }
            awake[kept++] = component;
            if (component.Kind.Updates)
                RunHook(component, late: false);
        }
        awake.RemoveRange(kept, count - kept);
    }

    static void RunLateUpdates()
    {
        for (var i = 0; i < awake.Count; i++)
            if (awake[i].IsAwake && awake[i].Kind.LateUpdates)
            {
                RunHook(awake[i], late: true);
                // What it has made is drawn in this frame too.
                StartFresh();
            }
    }

    static void RunHook(Component component, bool late)
    {
        // A destroyed object stays in the tree until the frame ends, but its parts can't be found any more.
        if (component.Node.IsDestroyed)
            return;
        try
        {
            if (late)
                component.OnLateUpdate(Time.Delta);
            else
                component.OnUpdate(Time.Delta);
        }
        catch (Exception error)
        {
            component.Report(error);
        }
    }

    static void DestroyDoomed()
    {
        for (var i = 0; i < doomed.Count; i++)
            doomed[i].Dissolve();
        doomed.Clear();
    }

    internal static void Try(Action work)
    {
        try
        {
            work();
        }
        catch (Exception error)
        {
            Log.Error("Work on the main thread failed", error);
        }
    }

    /// <summary>Calls all listeners, those after one that fails too.</summary>
    internal static void Tell<T>(Action<T>? listeners, T what)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Try(() => listener(what));
    }

    internal static void Tell(Action? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Try(listener);
    }

    /// <summary>Brings the continuation of a plain await back to the main thread.</summary>
    sealed class StageContext : SynchronizationContext
    {
        public override void Post(SendOrPostCallback work, object? state) => Stage.Post(() => work(state));
        public override void Send(SendOrPostCallback work, object? state) => work(state);
        public override SynchronizationContext CreateCopy() => this;
    }
}
