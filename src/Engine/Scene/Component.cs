using System.Reflection;

namespace Dwellory.Engine;

/// <summary>
/// What an object can do. The hooks run in this order: created, enabled, started (before its first frame, after the
/// code that made it has returned), updated and late-updated each frame, disabled, destroyed. A hook that fails is
/// logged and the others go on.
/// </summary>
public abstract class Component
{
    enum Life { New, Asleep, Awake, Gone }

    Life life = Life.New;
    bool enabled = true;
    List<Flow>? flows;
    List<Action>? bindings;

    public Node Node { get; internal set; } = null!;

    /// <summary>False once the component was taken off or its object destroyed.</summary>
    public bool IsAlive => life != Life.Gone && !Node.IsDestroyed;

    public bool IsAwake => life == Life.Awake;

    /// <summary>Whether its start, which tells it what to show, has come.</summary>
    public bool HasStarted { get; private set; }

    /// <summary>Whether the stage holds the component in its list of those that are called each frame.</summary>
    internal bool IsListed { get; set; }

    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            if (value && Node.ActiveInTree)
                Wake();
            else if (!value)
                Sleep();
        }
    }

    protected virtual void OnCreated() { }
    protected virtual void OnEnabled() { }
    protected virtual void OnStarted() { }
    protected internal virtual void OnUpdate(float seconds) { }
    protected internal virtual void OnLateUpdate(float seconds) { }
    protected virtual void OnDisabled() { }
    protected virtual void OnDestroyed() { }

    /// <summary>A child came, went, moved in order, was shown, hidden or resized, or the object's own rectangle changed.</summary>
    protected virtual void OnContentChanged() { }

    /// <summary>Draws the component in the object's own space.</summary>
    protected internal virtual void Draw(Painter painter) { }

    /// <summary>Draws on top of all that stands below the object in the tree.</summary>
    protected internal virtual void DrawOver(Painter painter) { }

    /// <summary>
    /// Undoes a binding (a click handler, a subscription) when the component goes, so that nothing is called for a component
    /// that is gone.
    /// </summary>
    public void WhenGone(Action undo) => (bindings ??= []).Add(undo);

    /// <summary>Binds a handler that goes with this component.</summary>
    internal void Bind(Action bind, Action undo)
    {
        bind();
        WhenGone(undo);
    }

    /// <summary>
    /// Starts a flow that ends when this component is disabled or destroyed. It runs at once to its first wait.
    /// </summary>
    public Flow Run(Func<Task> steps)
    {
        var flow = new Flow(this);
        (flows ??= []).Add(flow);
        flow.Start(steps);
        return flow;
    }

    /// <summary>Ends all flows of this component.</summary>
    public void EndFlows()
    {
        if (flows is not { Count: > 0 })
            return;
        var running = flows;
        flows = null;
        foreach (var flow in running)
            flow.End();
    }

    internal void Forget(Flow flow) => flows?.Remove(flow);

    internal void Wake()
    {
        if (life == Life.Gone)
            return;
        if (life == Life.New)
        {
            life = Life.Asleep;
            Guard(OnCreated);
        }
        if (life != Life.Asleep || !enabled || !Node.ActiveInTree)
            return;
        life = Life.Awake;
        Stage.Enlist(this);
        Guard(OnEnabled);
    }

    internal void Sleep()
    {
        if (life != Life.Awake)
            return;
        life = Life.Asleep;
        EndFlows();
        Guard(OnDisabled);
    }

    internal void Retire()
    {
        if (life == Life.Gone)
            return;
        Sleep();
        var wasCreated = life != Life.New;
        life = Life.Gone;
        if (bindings is not null)
            foreach (var undo in bindings)
                Guard(undo);
        bindings = null;
        if (wasCreated)
            Guard(OnDestroyed);
    }

    internal void TellContentChanged()
    {
        try
        {
            OnContentChanged();
        }
        catch (Exception error)
        {
            Report(error);
        }
    }

    internal void StartOnce()
    {
        if (HasStarted || life != Life.Awake || Node.IsDestroyed)
            return;
        HasStarted = true;
        Guard(OnStarted);
    }

    private protected void Guard(Action hook)
    {
        try
        {
            hook();
        }
        catch (Exception error)
        {
            Report(error);
        }
    }

    internal void Report(Exception error) => Log.Error($"{GetType().Name} on '{Node}' failed", error);

    internal Hooks Kind => field ??= Hooks.Of(GetType());

    /// <summary>Which per-frame hooks a type has, so that the others cost nothing.</summary>
    internal sealed class Hooks
    {
        static readonly Dictionary<Type, Hooks> known = [];

        public bool Updates { get; private init; }
        public bool LateUpdates { get; private init; }
        public bool Draws { get; private init; }
        public bool DrawsOver { get; private init; }

        public static Hooks Of(Type type)
        {
            if (!known.TryGetValue(type, out var hooks))
                known[type] = hooks = new Hooks
                {
                    Updates = Overrides(type, nameof(OnUpdate), typeof(float)),
                    LateUpdates = Overrides(type, nameof(OnLateUpdate), typeof(float)),
                    Draws = Overrides(type, nameof(Draw), typeof(Painter)),
                    DrawsOver = Overrides(type, nameof(DrawOver), typeof(Painter)),
                };
            return hooks;
        }

        static bool Overrides(Type type, string hook, Type argument) =>
            type.GetMethod(hook, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, [argument])!
                .DeclaringType != typeof(Component);
    }
}
