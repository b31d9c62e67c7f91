using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Dwellory.Tools;

namespace Game.Tests.Ui;

/// <summary>
/// Looks at each frame as it is drawn, and notes what shows before it has started or been told what to show, what looks or
/// stands otherwise than in the frames before and after, which agree, and what is made anew though nothing about it changes.
/// </summary>
sealed partial class Flickers : IDisposable
{
    /// <summary>Units of the screen: what stands still moves by less, and what hops by more.</summary>
    const float Still = 1, Hop = 8;

    /// <summary>In so many frames a tap takes away what has only just come. Tests tap faster than people.</summary>
    const int Answer = 2;

    /// <summary>What flies comes and goes anywhere, and the ground with its thousand trees never changes.</summary>
    static readonly string[] unwatched = ["UIEffect", "Surface"];

    /// <summary>The opacity from which it is seen that a thing comes or goes.</summary>
    const float Plain = 0.3f;

    /// <summary>What comes again after fewer frames than these only blinks, as an eye or a lamp does.</summary>
    const int Blink = 30;

    readonly SortedSet<string> found = [];
    readonly Dictionary<long, Trail> trails = [];
    List<Trail> came = [], comes = [];
    int frame, tappedAt;

    readonly record struct Look(Node Node, string Shows, Vector2 Place, float Alpha);

    /// <summary>How the object at a place in the tree was drawn last. One that is made anew goes on with the trail of the last.</summary>
    sealed class Trail
    {
        /// <summary>The last frame in which the object was met, and that in which it was drawn.</summary>
        public int Met, Drawn = -Blink;

        /// <summary>For how many frames it has been drawn without a break.</summary>
        public int Frames;

        public Look Last, Before, Earlier;
    }

    public Flickers() => GameRun.Drawing += Watch;

    /// <summary>For what came before, such as steps that no player takes in one frame.</summary>
    public void Forget() => found.Clear();

    public void AssertNone() => Assert.True(found.Count == 0, string.Join('\n', found));

    public void Dispose() => GameRun.Drawing -= Watch;

    void Watch()
    {
        if (IsCovered)
        {
            trails.Clear();
            came.Clear();
            frame = tappedAt = 0;
            return;
        }
        frame++;
        Meet(Stage.Root, key: 0, alpha: 1);
        if (Pointer.WentDown)
            tappedAt = frame;
        foreach (var trail in came)
            if (trail.Drawn < frame && trail.Last.Alpha > Plain && frame > tappedAt + Answer)
                Note(trail.Last.Node, $"shows '{trail.Last.Shows}' for a frame");
        (came, comes) = (comes, came);
        comes.Clear();
    }

    /// <summary>Nobody sees what is built behind closed curtains.</summary>
    static bool IsCovered => UIRoot.Instance.mUILoadingRoot.GetAllInTree<Animator>(hidden: false)
        .Exists(static cover => cover.Current?.EndsWith("_wait", StringComparison.Ordinal) == true);

    void Note(Node node, string what)
    {
        if (IsOnScreen(node))
            found.Add($"{node.PathText()} {what}.");
    }

    static bool IsOnScreen(Node node)
    {
        var (place, half) = (node.LocalToScreen(node.Rect?.Area.Center ?? default), (node.Rect?.Size ?? default) / 2);
        return place.X + half.X > 0 && place.X - half.X < Screen.Width && place.Y + half.Y > 0 && place.Y - half.Y < Screen.Height;
    }

    void Meet(Node node, long key, float alpha)
    {
        var trail = TrailOf(ref key);
        alpha *= node.Alpha * node.Pose.Alpha;
        if (!node.Active || alpha <= 0 || unwatched.Contains(node.Name))
            return;
        // By number: an enumerator for each object of the map would take most of the time.
        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is { IsAwake: true } component)
            {
                if (!component.HasStarted)
                    Note(node, $"is drawn before its {component.GetType().Name} has started");
                if ((component is GuideMask ? 1 : (component as IColored)?.Color.A * alpha) is > 0 and var opacity)
                    Compare(trail, new(node, Shows(component), node.WorldPosition.AsVector2() * Screen.UnitsPerWorld, opacity));
            }
        for (var i = 0; i < node.Children.Count; i++)
            if (node.Children[i] is { IsDestroyed: false } child)
                Meet(child, key ^ child.Name.GetHashCode(), alpha);
    }

    /// <summary>Objects of one name in one parent are told apart by their order.</summary>
    Trail TrailOf(ref long key)
    {
        while (true)
        {
            key = (key ^ key >>> 29) * 0x1E3779B97F4A7C15 + 1;
            var trail = CollectionsMarshal.GetValueRefOrAddDefault(trails, key, out _) ??= new();
            if (trail.Met == frame)
                continue;
            trail.Met = frame;
            return trail;
        }
    }

    void Compare(Trail trail, Look look)
    {
        if (trail.Drawn == frame)
            return;
        // What is there at first has always been there.
        if (frame == 1)
            (trail.Drawn, trail.Frames, trail.Last, trail.Before, trail.Earlier) = (0, Blink, look, look, look);
        var (last, before) = (trail.Last, trail.Before);
        if (trail.Drawn == frame - 2 && look.Alpha > Plain && last.Alpha > Plain)
            Note(look.Node, "is gone for a frame");
        if (trail.Drawn < frame - Blink)
            comes.Add(trail);
        trail.Frames = trail.Drawn == frame - 1 ? trail.Frames + 1 : 1;
        if (trail.Frames == 3 && before.Shows != last.Shows && last.Shows == look.Shows)
            Note(look.Node, $"shows '{before.Shows}' in its first frame, then '{look.Shows}'");
        if (trail.Frames > 2 && last.Shows != look.Shows && before.Shows == look.Shows)
            Note(look.Node, $"shows '{last.Shows}' for a frame in place of '{look.Shows}'");
        if (trail.Frames > 3 && Way(trail.Earlier, before) < Still && Way(before, look) < Still)
        {
            if (Way(before, last) > Hop)
                Note(look.Node, $"hops from {before.Place} to {last.Place} and back");
            else if (look.Node != last.Node && last.Node != before.Node && last.Shows == look.Shows)
                Note(look.Node, "is made anew in each frame");
        }
        (trail.Drawn, trail.Last, trail.Before, trail.Earlier) = (frame, look, last, before);
    }

    static float Way(Look from, Look to) => (to.Place - from.Place).Length();

    /// <summary>A time may always tick.</summary>
    static string Shows(Component component) => component switch
    {
        Label { Text: var text } => text.Contains(':') ? Clock().Replace(text, "#") : text,
        Image image => image.Sprite?.Name ?? "",
        Panel panel => panel.Style,
        _ => "",
    };

    [GeneratedRegex(@"\d+:\d\d(:\d\d)?")]
    private static partial Regex Clock();
}
