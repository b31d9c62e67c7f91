using System.Runtime.CompilerServices;

namespace Dwellory.Engine;

/// <summary>Raised inside a flow that was ended, so that its finally blocks run. Nobody needs to catch it.</summary>
public sealed class FlowEnded : OperationCanceledException;

/// <summary>
/// A running flow: a plain async method whose waits are the engine's. It ends with the component that runs it, and can
/// be awaited; who awaits a flow that was ended ends too.
/// </summary>
public sealed class Flow
{
    static readonly AsyncLocal<Flow?> current = new();

    readonly Component? owner;
    readonly List<Pause> pauses = [];
    Task task = Task.CompletedTask;

    internal Flow(Component? owner) => this.owner = owner;

    internal static Flow? Current => current.Value;

    /// <summary>True when the steps are through, failed or were ended.</summary>
    public bool IsDone => task.IsCompleted;

    public bool IsEnded { get; private set; }

    /// <summary>Starts a flow that belongs to nobody and lives until it is through.</summary>
    public static Flow Run(Func<Task> steps)
    {
        var flow = new Flow(null);
        flow.Start(steps);
        return flow;
    }

    internal void Start(Func<Task> steps)
    {
        using var _ = Stage.Enter();
        var outer = current.Value;
        current.Value = this;
        try
        {
            task = Watch(steps);
        }
        finally
        {
            current.Value = outer;
        }
    }

    async Task Watch(Func<Task> steps)
    {
        try
        {
            await steps();
        }
        catch (FlowEnded)
        {
            IsEnded = true;
            throw;
        }
        catch (Exception error)
        {
            Log.Error($"A flow of {owner?.GetType().Name ?? "nobody"} on '{owner?.Node}' failed", error);
            throw;
        }
        finally
        {
            owner?.Forget(this);
        }
    }

    /// <summary>Ends the flow where it waits. One that is running right now ends at its next wait.</summary>
    public void End()
    {
        if (IsEnded || task.IsCompleted && pauses.Count == 0)
            return;
        IsEnded = true;
        using var _ = Stage.Enter();
        while (pauses.Count > 0)
        {
            var pause = pauses[^1];
            pauses.RemoveAt(pauses.Count - 1);
            pause.Resume();
        }
    }

    public Awaiter GetAwaiter() => new(this);

    internal void Add(Pause pause) => pauses.Add(pause);
    internal void Remove(Pause pause) => pauses.Remove(pause);

    /// <summary>Waits for the flow's end, or for the end of the flow that waits.</summary>
    public readonly struct Awaiter : ICriticalNotifyCompletion
    {
        readonly Flow awaited;
        readonly Flow? waiting;

        internal Awaiter(Flow awaited) => (this.awaited, waiting) = (awaited, Current);

        public bool IsCompleted => waiting is { IsEnded: true } || awaited.IsDone;

        public void GetResult()
        {
            if (waiting is { IsEnded: true })
                throw new FlowEnded();
            awaited.task.GetAwaiter().GetResult();
        }

        public void OnCompleted(Action next) => UnsafeOnCompleted(next);

        public void UnsafeOnCompleted(Action next)
        {
            var pause = Pause.Take(next);
            awaited.task.GetAwaiter().UnsafeOnCompleted(() =>
            {
                pause.Resume();
                pause.Release();
            });
        }
    }
}

/// <summary>A place where a flow waits.</summary>
sealed class Pause
{
    static readonly Stack<Pause> spare = new();

    Action? next;
    Flow? flow;

    public double Due { get; private set; }
    public Func<bool>? Condition { get; private set; }
    public bool IsWaiting => next is not null;

    public static Pause Take(Action next, double due = 0, Func<bool>? condition = null)
    {
        var pause = spare.Count > 0 ? spare.Pop() : new Pause();
        pause.next = next;
        pause.flow = Flow.Current;
        pause.flow?.Add(pause);
        pause.Due = due;
        pause.Condition = condition;
        return pause;
    }

    public void Resume()
    {
        var action = next;
        next = null;
        flow?.Remove(this);
        flow = null;
        Condition = null;
        action?.Invoke();
    }

    /// <summary>Gives a pause back that no list holds any more.</summary>
    public void Release() => spare.Push(this);
}
