/*
 * Holds the pauses of waiting flows until Finish resumes them in the order they came; whoever
 * awaits it later goes on at once.
 */
using System.Runtime.CompilerServices;

namespace Dwellory.Engine;

/// <summary>Something that happens once. Flows that await it go on in the moment it happens.</summary>
public class Signal
{
    List<Pause>? pauses;

    public bool IsDone { get; private set; }

    public void Finish()
    {
        if (IsDone)
            return;
        // Set before the pauses resume: a flow that awaits this signal again then goes straight on
        // and adds nothing to the list while the loop walks it.
        IsDone = true;
        if (pauses is null)
            return;
        using var _ = Stage.Enter();
        foreach (var pause in pauses)
        {
            // A pause whose flow was ended meanwhile is still listed; Resume has nothing left to
            // call then.
            pause.Resume();
            pause.Release();
        }
        pauses = null;
    }

    public Awaiter GetAwaiter() => new(this);

    public readonly struct Awaiter : ICriticalNotifyCompletion
    {
        readonly Signal signal;
        readonly Flow? flow;

        internal Awaiter(Signal signal)
        {
            this.signal = signal;
            flow = Flow.Current;
        }

        public bool IsCompleted => signal.IsDone || flow is { IsEnded: true };

        public void GetResult()
        {
            if (flow is { IsEnded: true })
                throw new FlowEnded();
        }

        public void OnCompleted(Action next) => UnsafeOnCompleted(next);
        public void UnsafeOnCompleted(Action next) => (signal.pauses ??= []).Add(Pause.Take(next));
    }
}
