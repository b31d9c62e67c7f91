namespace Dwellory.Engine;

/// <summary>
/// Moves one thing from where it stands to where it shall be. It starts by itself, reads its starting value when its
/// delay is over, and can be awaited.
/// </summary>
public sealed class Tween : Signal
{
    static readonly List<Tween> running = [];
    static readonly List<Tween> turn = [];

    readonly object? target;
    readonly float seconds;
    readonly Func<Action<float>> begin;
    Action<float>? apply;
    Action? then;
    Ease ease = Ease.QuadOut;
    float delay;
    double time; // of a loop, perhaps days
    int loops = 1;
    bool yoyo;
    bool realTime;

    /// <param name="target">Whom the tween belongs to: <see cref="KillAll"/> finds it by this.</param>
    /// <param name="begin">Reads the starting value and gives back what sets a share from 0 to 1 of the way.</param>
    public Tween(object? target, float seconds, Func<Action<float>> begin)
    {
        this.target = target;
        this.seconds = seconds;
        this.begin = begin;
        running.Add(this);
    }

    public bool IsPaused { get; set; }

    public static Tween Number(float from, float to, float seconds, Action<float> set, object? target = null) =>
        new(target, seconds, () => share => set(from + (to - from) * share));

    /// <summary>Calls something later; a delay of 0 means when tweens move next.</summary>
    public static Tween Later(float seconds, Action? action, bool ignoreTimeScale = false)
    {
        var tween = new Tween(null, 0, static () => static _ => { }).After(seconds).Then(action);
        return ignoreTimeScale ? tween.InRealTime() : tween;
    }

    /// <summary>Plays tweens one after another as one.</summary>
    public static Tween Sequence(object? target, params ReadOnlySpan<Tween> steps)
    {
        var parts = steps.ToArray();
        foreach (var part in parts)
            running.Remove(part);
        var length = parts.Sum(part => part.delay + part.seconds);
        return new Tween(target, length, () =>
        {
            var at = 0;
            var before = 0f;
            return share =>
            {
                var now = share * length;
                while (at < parts.Length)
                {
                    var part = parts[at];
                    var end = before + part.delay + part.seconds;
                    if (now < end && share < 1)
                    {
                        part.time = now - before;
                        part.Show();
                        return;
                    }
                    part.Complete();
                    before = end;
                    at++;
                }
            };
        }).With(Ease.Linear);
    }

    public Tween With(Ease ease) { this.ease = ease; return this; }
    public Tween After(float delay) { this.delay = delay; return this; }

    /// <summary>Repeats; -1 means without end. With <paramref name="yoyo"/> every second time runs backwards.</summary>
    public Tween Loop(int times = -1, bool yoyo = false) { loops = times; this.yoyo = yoyo; return this; }

    /// <summary>Runs on while the game's time stands still.</summary>
    public Tween InRealTime() { realTime = true; return this; }

    public Tween Then(Action? action) { then += action; return this; }

    /// <summary>Ends the tween where it is, without its end action.</summary>
    public void Kill()
    {
        running.Remove(this);
        Finish();
    }

    /// <summary>Jumps to the end and runs the end action.</summary>
    public void Complete()
    {
        if (IsDone)
            return;
        running.Remove(this);
        (apply ??= begin())(loops > 0 && yoyo && loops % 2 == 0 ? 0 : 1);
        End();
    }

    public static void KillAll(object target)
    {
        for (var i = running.Count - 1; i >= 0; i--)
            if (i < running.Count && running[i].target == target)
                running[i].Kill();
    }

    /// <summary>Completes every tween that runs now, then drops what their end actions started.</summary>
    public static void CompleteAll()
    {
        var now = running.ToArray();
        foreach (var tween in now)
            Stage.Try(tween.loops < 0 ? tween.Kill : tween.Complete);
        foreach (var late in running.ToArray())
            late.Kill();
    }

    public static void KillAll()
    {
        foreach (var tween in running.ToArray())
            tween.Kill();
    }

    internal static void Reset() => running.Clear();

    internal static void RunAll()
    {
        turn.AddRange(running);
        foreach (var tween in turn)
            try
            {
                if (!tween.IsDone)
                    tween.Run();
            }
            catch (Exception error)
            {
                Log.Error($"A tween of '{tween.target}' failed", error);
                tween.Kill();
            }
        turn.Clear();
    }

    void Run()
    {
        if (IsPaused)
            return;
        if (target is Node { IsDestroyed: true })
        {
            Kill();
            return;
        }
        time += realTime ? Time.RealDelta : Time.Delta;
        if (loops < 0 && !EndlessMotion.Steps)
            return;
        if (loops > 0 && time >= delay + seconds * loops)
            Complete();
        else
            Show();
    }

    void Show()
    {
        if (time < delay)
            return;
        apply ??= begin();
        var rounds = seconds > 0 ? (time - delay) / seconds : 1;
        var share = (float)(rounds - Math.Floor(rounds));
        if (yoyo && (int)rounds % 2 == 1)
            share = 1 - share;
        apply(ease.At(share));
    }

    void End()
    {
        var action = then;
        then = null;
        action?.Invoke();
        Finish();
    }
}
