using System.Runtime.CompilerServices;

namespace Dwellory.Engine;

/// <summary>What a flow can wait for. All waits go on on the main thread and end with their flow.</summary>
public static class Wait
{
    static readonly Queue nextFrame = new();
    static readonly Queue endOfFrame = new();
    static readonly Queue gameTime = new();
    static readonly Queue realTime = new();
    static readonly Queue conditions = new();

    public static Moment Frame => new(nextFrame);

    /// <summary>After the frame was drawn.</summary>
    public static Moment EndOfFrame => new(endOfFrame);

    /// <summary>Game time: stands still while <see cref="Time.Scale"/> is 0.</summary>
    public static Moment Seconds(double seconds) => new(gameTime, Time.Now + seconds);

    public static Moment RealSeconds(double seconds) => new(realTime, Time.RealNow + seconds);

    /// <summary>Until a condition holds; goes on at once when it does already.</summary>
    public static Moment Until(Func<bool> condition) => new(conditions, condition: condition);

    /// <summary>Waits for work that is not the engine's own: a download, a file, another thread.</summary>
    public static async Task<T> For<T>(Task<T> work)
    {
        await For((Task)work);
        return await work;
    }

    public static async Task For(Task work)
    {
        // Also for work that is done already: whether an answer comes in this frame must not depend on a race.
        await Frame;
        if (Stage.IsRepeatable)
            Task.WaitAny(work);
        else
            await Until(() => work.IsCompleted);
        await work;
    }

    /// <summary>Asks something whose answer comes through a callback, and waits for that.</summary>
    public static async Task<T> Answer<T>(Action<Action<T>> ask)
    {
        var (isHere, answer) = (false, default(T)!);
        ask(given => (isHere, answer) = (true, given));
        await Until(() => isHere);
        return answer;
    }

    internal static void RunFrame()
    {
        nextFrame.RunAll();
        gameTime.RunDue(Time.Now);
        realTime.RunDue(Time.RealNow);
        conditions.RunTrue();
    }

    internal static void RunEndOfFrame() => endOfFrame.RunAll();

    internal static void Reset()
    {
        foreach (var queue in (Queue[])[nextFrame, endOfFrame, gameTime, realTime, conditions])
            queue.Clear();
    }

    /// <summary>A moment that a flow awaits.</summary>
    public readonly struct Moment : ICriticalNotifyCompletion
    {
        readonly Queue queue;
        readonly double due;
        readonly Func<bool>? condition;
        readonly Flow? flow;

        internal Moment(Queue queue, double due = 0, Func<bool>? condition = null)
        {
            this.queue = queue;
            this.due = due;
            this.condition = condition;
            flow = Flow.Current;
        }

        public Moment GetAwaiter() => this;

        /// <summary>A flow that was ended while it ran stops right here.</summary>
        public bool IsCompleted => flow is { IsEnded: true } || condition is not null && condition();

        public void GetResult()
        {
            if (flow is { IsEnded: true })
                throw new FlowEnded();
        }

        public void OnCompleted(Action next) => UnsafeOnCompleted(next);
        public void UnsafeOnCompleted(Action next) => queue.Add(Pause.Take(next, due, condition));
    }

    internal sealed class Queue
    {
        readonly List<Pause> pauses = [];

        public void Add(Pause pause) => pauses.Add(pause);
        public void Clear() => pauses.Clear();

        public void RunAll() => Run(static (_, _) => true, 0);
        public void RunDue(double now) => Run(static (pause, now) => pause.Due <= now, now);
        public void RunTrue() => Run(static (pause, _) => pause.Condition!(), 0);

        /// <summary>
        /// Goes on with those that are ready, in the order in which they came; who waits again meanwhile waits for the next
        /// run.
        /// </summary>
        void Run(Func<Pause, double, bool> isReady, double now)
        {
            var count = pauses.Count;
            var kept = 0;
            for (var i = 0; i < count; i++)
            {
                var pause = pauses[i];
                if (pause.IsWaiting && !IsReady(pause))
                {
                    pauses[kept++] = pause;
                    continue;
                }
                pause.Resume();
                pause.Release();
            }
            pauses.RemoveRange(kept, count - kept);

            bool IsReady(Pause pause)
            {
                try
                {
                    return isReady(pause, now);
                }
                catch (Exception error)
                {
                    Log.Error("A flow's condition failed", error);
                    return false;
                }
            }
        }
    }
}
