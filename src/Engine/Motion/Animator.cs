namespace Dwellory.Engine;

/// <summary>
/// Plays an object's clips by name, one at a time. When the object shows, its first clip starts by itself. An event in a
/// clip calls only what somebody has registered for its name.
/// </summary>
public sealed class Animator : Component
{
    readonly Dictionary<string, Action> handlers = [];
    ClipPlayer? player;
    ClipSet? clips;
    Signal? playing;
    float waited;

    public ClipSet? Clips
    {
        get => clips;
        set
        {
            Release();
            clips = value;
        }
    }

    /// <summary>How fast time passes in the clips; 0 holds them.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Whether clips go on while the game's time stands still.</summary>
    public bool InRealTime { get; set; }

    /// <summary>The name of the clip that plays or was played last; null before the first.</summary>
    public string? Current => player?.Clip?.Name;

    public bool IsPlaying => player is { IsRunning: true };

    public bool IsLooping => player is { IsRunning: true, Loops: true };

    /// <summary>Seconds since the beginning of the current clip.</summary>
    public float Position => player?.Time ?? 0;

    public bool Has(string clip) => clips?.Find(clip) is not null;

    /// <summary>Length of a clip in seconds; 1 for one that is not there.</summary>
    public float Length(string clip) => clips?.Find(clip)?.Length ?? 1;

    /// <summary>
    /// Plays a clip from its beginning. Awaited, it ends when the clip is through or another one takes its place; a clip
    /// that is missing is through after a second, so that no flow stands still for it.
    /// </summary>
    /// <param name="fade">Seconds in which the parts glide from where they are into the clip.</param>
    public Signal Play(string clip, float fade = 0)
    {
        playing?.Finish();
        if (clips?.Find(clip) is not { } found)
        {
            Log.Once($"'{Node}' has no clip '{clip}'.");
            return playing = Tween.Later(1, null);
        }
        (player ??= new ClipPlayer(Node)).Start(found, found.Loops, fade);
        waited = 0;
        // A hidden object does not move, but the flow that waits for it goes on.
        return playing = IsAwake ? new Signal() : Tween.Later(found.Length, null, InRealTime);
    }

    /// <summary>Plays a clip if there is one of the name.</summary>
    public void Trigger(string clip)
    {
        if (Has(clip))
            Play(clip);
    }

    /// <summary>Shows the current clip as it stands at a moment.</summary>
    public void Seek(float seconds)
    {
        // A loop that is led along in each frame need not begin anew each time.
        if (IsLooping && seconds >= Position)
            seconds = EndlessMotion.Steps ? seconds - Position : 0;
        else if (player?.Clip is { } clip)
            player.Start(clip, clip.Loops);
        Advance(seconds);
    }

    /// <summary>Stops and lets all parts go back to their own places.</summary>
    public void Release()
    {
        player?.Release();
        playing?.Finish();
    }

    /// <summary>Registers what an event in a clip calls. A later handler of the same name takes the place of an earlier one.</summary>
    public void OnEvent(Component owner, string name, Action handler)
    {
        handlers[name] = handler;
        owner.WhenGone(() =>
        {
            if (handlers.GetValueOrDefault(name) == handler)
                handlers.Remove(name);
        });
    }

    protected override void OnEnabled()
    {
        if (clips?.First is { } first)
            Play(first);
    }

    protected override void OnDisabled() => playing?.Finish();

    protected internal override void OnUpdate(float seconds)
    {
        waited += (InRealTime ? Time.RealDelta : seconds) * Speed;
        if (IsLooping && !EndlessMotion.Steps)
            return;
        var all = waited;
        waited = 0;
        Advance(all);
    }

    void Advance(float seconds)
    {
        // A clip that takes no time and follows itself would never let go.
        for (var steps = 0; player is { IsRunning: true } && seconds > 0 && steps < 100; steps++)
        {
            var clip = player.Clip!;
            seconds = player.Step(seconds, out var call, out var ended);
            if (ended && !player.Loops)
                End(clip);
            if (call is not null && handlers.GetValueOrDefault(call) is { } handler)
                Stage.Try(handler);
        }
    }

    void End(Clip clip)
    {
        playing?.Finish();
        if (clip.Next is { } next && player!.Clip == clip && !player.IsRunning)
            Play(next);
    }
}
