using System.Numerics;

namespace Dwellory.Engine;

/// <summary>Moves the parts of one object through one clip at a time.</summary>
sealed class ClipPlayer(Node root)
{
    readonly Dictionary<Clip, Node?[]> found = [];
    readonly List<(Node Node, Pose From)> fading = [];
    readonly List<Action> undo = [];
    Node?[] nodes = [];
    float fade;

    /// <summary>How many of the clip's events have been told in this round.</summary>
    int told;

    public Clip? Clip { get; private set; }
    public bool Loops { get; private set; }

    /// <summary>Seconds since the clip's beginning; in a loop it starts over.</summary>
    public float Time { get; private set; }

    public bool IsRunning { get; private set; }

    /// <summary>Shows the clip's first moment. With a fade, the parts glide there from where they are.</summary>
    public void Start(Clip clip, bool loops, float fade = 0)
    {
        fading.Clear();
        if (fade > 0)
            Remember(nodes);
        Release();
        if (!found.TryGetValue(clip, out var parts))
            found[clip] = parts = Find(clip);
        if (fade > 0)
            Remember(parts);
        (Clip, Loops, nodes, Time, IsRunning, this.fade, told) = (clip, loops, parts, 0, true, fade, 0);
        for (var i = 0; i < parts.Length; i++)
            if (parts[i] is { } part)
                RememberLook(clip.Tracks[i], part);
        Show(0, 0);
    }

    /// <summary>Stops and lets the parts go back to their own places and looks.</summary>
    public void Release()
    {
        for (var i = 0; i < nodes.Length; i++)
            if (nodes[i] is { } node)
                node.Pose = Clip!.Tracks[i].Undo(node.Pose);
        foreach (var change in undo)
            change();
        undo.Clear();
        (Clip, nodes, IsRunning) = (null, [], false);
    }

    /// <summary>
    /// Moves on to the next event, the clip's end or as far as the time reaches, whatever comes first, and gives back
    /// the seconds that are left.
    /// </summary>
    public float Step(float seconds, out string? call, out bool ended)
    {
        (call, ended) = (null, false);
        var clip = Clip!;
        var to = Time + seconds;
        for (var i = told; i < clip.Events.Count && clip.Events[i].Time <= to; i++)
        {
            told = i + 1;
            if (clip.Events[i].Time < Time)
                continue;
            (to, call) = (clip.Events[i].Time, clip.Events[i].Name);
            break;
        }
        if (call is null && to >= clip.Length)
            (to, ended) = (clip.Length, true);
        var left = Time + seconds - to;
        Show(Time, to);
        Time = to;
        if (!ended)
            return left;
        told = 0;
        if (Loops && clip.Length > 0)
            Time = 0;
        else
            IsRunning = false;
        return left;
    }

    void Show(float from, float to)
    {
        var isFading = fade > 0 && fading.Count > 0;
        if (isFading)
            foreach (var (node, _) in fading)
                node.Pose = Pose.Rest;
        for (var i = 0; i < nodes.Length; i++)
            if (nodes[i] is { IsDestroyed: false } node)
                Show(Clip!.Tracks[i], node, from, to);
        if (!isFading)
            return;
        var share = Math.Min(to / fade, 1);
        foreach (var (node, start) in fading)
            node.Pose = Mix(start, node.Pose, share);
        if (share >= 1)
            fading.Clear();
    }

    void Show(ClipTrack track, Node node, float from, float to)
    {
        node.Pose = track.At(to, node.Pose);
        if (track.Active is { } active && active.Enters(from, to, out var shows))
            node.Active = shows;
        if (track.Sprite is { } sprites && sprites.Enters(from, to, out var sprite) && node.Get<Image>() is { } image)
            image.Source = sprite;
        if (track.Color is { } colors && node.Get<IColored>() is { } colored)
            colored.Color = colors.At(to);
    }

    static Pose Mix(in Pose from, in Pose to, float share) => new(
        Vector2.Lerp(from.Shift, to.Shift, share), from.Turn + (to.Turn - from.Turn) * share,
        // What is mirrored turns at once: it would shrink to nothing on the way.
        from.Scale.X * to.Scale.X < 0 ? to.Scale : Vector2.Lerp(from.Scale, to.Scale, share), from.Alpha + (to.Alpha - from.Alpha) * share);

    void Remember(Node?[] parts)
    {
        foreach (var part in parts)
            if (part is not null && !fading.Exists(known => known.Node == part))
                fading.Add((part, part.Pose));
    }

    void RememberLook(ClipTrack track, Node node)
    {
        if (track.Active is not null)
        {
            var active = node.Active;
            undo.Add(() => node.Active = active);
        }
        if (track.Sprite is not null && node.Get<Image>() is { } image)
        {
            var (sprite, source) = (image.Sprite, image.Source);
            undo.Add(() => image.Show(sprite, source));
        }
        if (track.Color is not null && node.Get<IColored>() is { } colored)
        {
            var color = colored.Color;
            undo.Add(() => colored.Color = color);
        }
    }

    Node?[] Find(Clip clip)
    {
        var parts = new Node?[clip.Tracks.Count];
        for (var i = 0; i < parts.Length; i++)
        {
            parts[i] = FindPart(clip.Tracks[i].Path);
            if (parts[i] is null)
                Log.Once($"The clip '{clip.Name}' moves '{clip.Tracks[i].Path}', which '{root.Name}' does not have.");
        }
        return parts;
    }

    /// <summary>
    /// "*" is the first child whatever its name, so that windows can share their motions. A single name is found at any
    /// depth, so that a clip needs not know how a figure hangs together.
    /// </summary>
    Node? FindPart(string path) =>
        path.StartsWith('*') ? root.Children.Count > 0 ? root.Children[0].Find(path[1..]) : null
        : root.Find(path) ?? (path.Contains('/') ? null : root.FindDeep(path));
}
