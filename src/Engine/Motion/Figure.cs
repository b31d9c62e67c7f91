using System.Numerics;

namespace Dwellory.Engine;

/// <summary>
/// A cut-out figure: parts that hang together at joints and move by clips. It plays several clips at once, each on a
/// track of its own, and wears skins. When it shows it begins with its starting clip.
/// </summary>
public sealed class Figure : Component
{
    /// <summary>Who was not moved for so many seconds stands.</summary>
    const float LongestFrame = 0.1f;

    /// <summary>The tag of an object that moves with all that walks on it, as a film's camera does.</summary>
    const string MovingGround = "Ground";

    readonly SortedList<int, Track> tracks = [];
    string skin = "default";
    float waited, rested;
    Vector2? stood;
    Node? ground;

    public ClipSet? Clips { get; set; }

    /// <summary>The clip that plays by itself when the figure shows.</summary>
    public string? StartClip { get; set; }

    public bool StartLoops { get; set; } = true;

    /// <summary>How fast time passes for the figure; 0 holds it.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Whether it moves on while the game's time stands still.</summary>
    public bool InRealTime { get; set; }

    /// <summary>What the figure wears: parts that belong to other skins are hidden.</summary>
    public string Skin
    {
        get => skin;
        set
        {
            skin = value;
            foreach (var part in Node.GetAllInTree<SkinPart>())
                part.Node.Active = part.Skins.Contains(value);
        }
    }

    /// <summary>The clip on the lowest track, or null when the figure stands still.</summary>
    public string? Current => tracks.Count > 0 ? tracks.Values[0].Name : null;

    /// <summary>Whether the clip on the lowest track loops.</summary>
    public bool IsLooping => tracks.Count > 0 && tracks.Values[0].Loops;

    /// <summary>What the lowest track will play when all that waits on it is through.</summary>
    public (string? Clip, bool Loops) EndsIn =>
        tracks.Count > 0 && tracks.Values[0].Queue is { Count: > 0 } queue && queue.Last() is var last ? (last.Clip.Name, last.Loops)
            : (Current, IsLooping);

    /// <summary>How far one round of the walk that it plays carries it; 0 when it doesn't walk.</summary>
    public float Stride => Speed > 0 && tracks.Count > 0 && tracks.Values[0].Clip is { } clip ? clip.Stride / Speed : 0;

    /// <summary>Whether the ground passes under it.</summary>
    public bool IsWalking => Stride > 0 && rested < LongestFrame;

    /// <summary>Where the clip on the lowest track stands in its round, from 0 to 1.</summary>
    public float Round => tracks.Count > 0 && tracks.Values[0] is { Clip.Length: > 0 } track ? track.Time / track.Clip.Length : 0;

    /// <summary>Where the ground leads that it walks on, in its own space: uphill has an upward part.</summary>
    public Vector2 Heading { get; private set; } = Vector2.UnitX;

    event Action<string>? Completed;

    /// <summary>Tells a clip's name whenever it comes to its end, also between two rounds of a loop.</summary>
    public void OnCompleted(Component owner, Action<string> handler) => owner.Bind(() => Completed += handler, () => Completed -= handler);

    public bool Has(string clip) => Clips?.Find(clip) is not null;

    /// <summary>Plays a clip from its beginning in place of what the track has played.</summary>
    /// <param name="fade">Seconds in which the parts glide from where they are into the clip.</param>
    /// <exception cref="ArgumentException">The figure has no such clip.</exception>
    public void Play(string clip, bool loop = true, int track = 0, float fade = 0)
    {
        var found = Find(clip);
        if (!tracks.TryGetValue(track, out var player))
            tracks[track] = player = new Track(Node);
        player.Queue.Clear();
        player.Start(found, loop, fade);
        waited = 0;
    }

    /// <summary>Plays a clip when the one before it on the track is through; a looping one then ends with its round.</summary>
    /// <exception cref="ArgumentException">The figure has no such clip.</exception>
    public void PlayNext(string clip, bool loop = true, int track = 0)
    {
        if (tracks.TryGetValue(track, out var player) && player.IsRunning)
            player.Queue.Enqueue((Find(clip), loop));
        else
            Play(clip, loop, track);
    }

    /// <summary>Stops all tracks; the figure goes back to how it was built.</summary>
    public void Clear()
    {
        for (var i = tracks.Count - 1; i >= 0; i--)
            tracks.Values[i].Release();
        tracks.Clear();
    }

    /// <summary>Begins anew with the starting clip.</summary>
    public void Restart(bool loop)
    {
        Clear();
        if (StartClip is not null && Has(StartClip))
            Play(StartClip, loop);
    }

    protected override void OnCreated() => Skin = skin;

    protected override void OnEnabled()
    {
        for (ground = Node.Parent; ground is not null && ground.Tag != MovingGround;)
            ground = ground.Parent;
        if (tracks.Count == 0)
            Restart(StartLoops);
    }

    Vector2 Place => Node.WorldPosition.AsVector2() is var place && ground is not null ? ground.WorldToLocal(place) : place;

    /// <summary>A walk goes as far as its figure was moved in this frame.</summary>
    protected internal override void OnLateUpdate(float seconds)
    {
        var (before, stride) = (stood, Stride);
        stood = stride > 0 ? Place : null;
        rested = stood == before ? rested + seconds : 0;
        if (before is not { } place || stood == before || stride == 0)
            return;
        var way = -Node.WorldToLocal(ground?.LocalToWorld(place) ?? place);
        // Farther than a stride in one frame is no walk: it was put somewhere else.
        if (way.Length() >= stride)
            return;
        Heading = Vector2.Normalize(way);
        for (var i = 0; i < tracks.Count; i++)
            Advance(tracks.Values[i], way.Length() / stride * tracks.Values[i].Clip!.Length);
    }

    protected internal override void OnUpdate(float seconds)
    {
        if (Stride > 0)
            return;
        waited += (InRealTime ? Time.RealDelta : seconds) * Speed;
        if (IsEndless && !EndlessMotion.Steps)
            return;
        var all = waited;
        waited = 0;
        for (var i = 0; i < tracks.Count; i++)
            Advance(tracks.Values[i], all);
    }

    bool IsEndless
    {
        get
        {
            for (var i = 0; i < tracks.Count; i++)
                if (tracks.Values[i] is { IsRunning: true } track && (!track.Loops || track.Queue.Count > 0))
                    return false;
            return true;
        }
    }

    void Advance(Track track, float seconds)
    {
        for (var steps = 0; track.IsRunning && seconds > 0 && steps < 100; steps++)
        {
            var name = track.Name!;
            seconds = track.Step(seconds, out var ended);
            if (!ended)
                continue;
            if (track.Queue.TryDequeue(out var next))
                track.Start(next.Clip, next.Loops);
            Stage.Tell(Completed, name);
        }
    }

    Clip Find(string name) => Clips?.Find(name) ?? throw new ArgumentException($"The figure '{Node.Name}' has no clip '{name}'.");

    /// <summary>One clip at a time, and those that wait for it to end.</summary>
    sealed class Track(Node root)
    {
        readonly ClipPlayer player = new(root);

        public Queue<(Clip Clip, bool Loops)> Queue { get; } = [];
        public Clip? Clip => player.Clip;
        public float Time => player.Time;
        public string? Name => player.Clip?.Name;
        public bool Loops => player.Loops;
        public bool IsRunning => player.IsRunning;

        public void Start(Clip clip, bool loops, float fade = 0) => player.Start(clip, loops, fade);

        public float Step(float seconds, out bool ended) => player.Step(seconds, out _, out ended);

        public void Release()
        {
            Queue.Clear();
            player.Release();
        }
    }
}

/// <summary>A part of a figure that shows only while it wears one of certain skins.</summary>
public sealed class SkinPart : Component
{
    public IReadOnlyList<string> Skins { get; set; } = [];
}
