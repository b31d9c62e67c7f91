/*
 * Builds a story node with a Cutscene from XML. Read takes the root's attributes, then adds each
 * child: an Actor becomes a character with a track group for its items, and any other element an
 * item without a group. ReadItem finds the maker of an item by the element's name, and a Curve
 * finds its property in a second table. Line wraps an element and turns attributes into values.
 * Places stay functions that search the map when asked, so a scene can be read before the places
 * it names exist.
 */
using System.Numerics;
using System.Xml;
using System.Xml.Linq;

namespace Dwellory;

/// <summary>
/// Makes a little scene from its text, which docs/map.md describes. It can name only the items and properties listed here.
/// </summary>
public static class SceneReader
{
    /// <summary>
    /// Keyed by element name, with upper and lower case told apart. Each maker reads its attributes
    /// at once, so a missing one without a usual value fails while the scene is read.
    /// PlayBuildingAnimation without a building, or with 0, plays on whatever stands on the point.
    /// </summary>
    static readonly Dictionary<string, Func<Line, CutsceneItem>> items = new()
    {
        ["Curve"] = line => line.Curve(),
        ["ChangeArea"] = line => new DecorationNpcChangeArea(line.Id("area")),
        ["Fly"] = line => new DecorationNpcFly(line.Place("to")),
        ["Hide"] = _ => new DecorationNpcHide(),
        ["Show"] = _ => new DecorationNpcShow(),
        ["PlayAnimation"] = line => new DecorationNpcPlayAnimation(
            line.Text("name"), line.Flag("loop"), line.Choice("direction", DecorationWalkDirection.None), line.Number("angle")),
        ["SetWalkAnim"] = line => new DecorationNpcSetWalkAnim(line.Text("name", "walk")),
        ["SetWalkAnimSpeed"] = line => new DecorationNpcSetWalkAnimSpeed(line.Number("speed") ?? 1),
        ["TalkBubbleShow"] = line => new DecorationTalkBubbleShow(line.Text("text"), new Vector3(line.Way("diff"), 0)),
        ["TalkBubbleHide"] = _ => new DecorationTalkBubbleHide(),
        ["Build"] = line => new DecorationBuild(line.Id("point"), line.Id("building"), line.Flag("all")),
        ["LoadingShow"] = _ => new DecorationLoadingShow(),
        ["LoadingHide"] = _ => new DecorationLoadingHide(),
        ["PlayBuildingAnimation"] = line =>
            new DecorationPlayBuildingAnimation(line.Id("point"), line.Id("building"), line.Text("name"), line.Id("building") == 0),
        ["PlayEffect"] = line => new DecorationPlayEffect(line.Text("path"), line.Number("seconds") ?? 1),
        ["Evening"] = line => new DecorationEvening(line.Number("seconds") ?? 3, line.Flag("lit"), line.Flag("stays")),
        ["Light"] = line => new DecorationLight(line.Place("around"), (line.Number("reach") ?? 600) / Screen.UnitsPerWorld),
        ["UpdateIdleStory"] = line => new DecorationUpdateIdleStory(line.Text("npc"), line.Text("scene")),
    };

    /// <summary>What curves can drive, and how their "to" is written.</summary>
    static readonly Dictionary<string, (ActorCurve.Property Property, Func<Line, Func<Vector4>> Read)> properties = new()
    {
        ["WalkPosition"] = (OfPair(npc => npc.WalkPosition, (npc, to) => npc.WalkPosition = to), ReadPlace),
        ["CameraPosition"] = (OfPair(npc => npc.CameraPosition, (npc, to) => npc.CameraPosition = to), ReadPlace),
        ["CameraFollowDiff"] = (
            OfPair(npc => npc.CameraFollowDiff, (npc, to) => npc.CameraFollowDiff = to),
            line => Always(line.Way("to").AsVector4())),
        ["CameraSize"] = (new(npc => new(npc.CameraSize), (npc, to) => npc.CameraSize = to.X), ReadNumber),
        ["ExtraZ"] = (new(npc => new(npc.ExtraZ), (npc, to) => npc.ExtraZ = to.X), ReadNumber),
        ["MaskColor"] = (
            new(npc => Parts(npc.MaskColor), (npc, to) => npc.MaskColor = new Color(to.X, to.Y, to.Z, to.W)),
            line => Always(Parts(Color.Parse(line.Text("to"))))),
    };

    /// <summary>The scene's object, hidden and without a parent.</summary>
    /// <exception cref="FormatException">The text is no scene.</exception>
    public static DecorationStoryComponent Read(string name, string text, Node content)
    {
        var root = new Line(XElement.Parse(text), content);
        var node = new Node(name) { Active = false };
        var story = node.Add<DecorationStoryComponent>();
        story.BindContentRoot(content);
        // Without an "area" the story keeps the AreaId it was made with.
        story.AreaId = (int?)root.Number("area") ?? story.AreaId;
        story.After = [.. root.Words("after").Select(int.Parse)];
        // Must come before the items: "seconds" is the least duration, and Add raises it where an
        // item ends later. With 5 seconds and a curve at 4 that takes 3, the scene lasts 7.
        var cutscene = node.Add<Cutscene>();
        (cutscene.IsLooping, cutscene.Duration) = (root.Flag("loop"), root.Number("seconds") ?? 0);
        // Items with the same time keep the order of the text, because Add puts a new one behind
        // its equals.
        foreach (var line in root.Children)
        {
            if (line.Name != "Actor")
            {
                // Without a group the actor is null, so an item meant for a character does nothing
                // here.
                cutscene.Add(ReadItem(line), null);
                continue;
            }
            // The place is handed on as a function, and the group's node gets the character's
            // name. The group's Actor isn't set here.
            story.AddNpc(line.Text("name"), line.Place("from"), !line.Flag("hidden"));
            var group = node.AddChild(line.Text("name")).Add<ActorTrackGroup>();
            foreach (var item in line.Children)
                cutscene.Add(ReadItem(item), group);
        }
        return story;
    }

    static CutsceneItem ReadItem(Line line)
    {
        var item = items.TryGetValue(line.Name, out var read)
            ? read(line)
            : throw new FormatException($"<{line.Name}> is no item of a scene.");
        // Items without "at" happen at 0. Just curves get a Duration; the "seconds" of an effect
        // or an evening go to the item itself and don't lengthen the scene.
        item.Firetime = line.Number("at") ?? 0;
        return item;
    }

    /// <summary>
    /// Curves reckon in Vector4 alone, so a pair is widened for them and cut back when set.
    /// </summary>
    static ActorCurve.Property OfPair(Func<DecorationNpcComponent, Vector2> get, Action<DecorationNpcComponent, Vector2> set) =>
        new(npc => get(npc).AsVector4(), (npc, to) => set(npc, to.AsVector2()));

    /// <summary>
    /// Place is called inside the function, so the map is searched as the curve begins. ReadNumber
    /// and Always, in contrast, settle their value while the text is read.
    /// </summary>
    static Func<Vector4> ReadPlace(Line line) => () => line.Place("to")().AsVector4();
    static Func<Vector4> ReadNumber(Line line) => Always(new Vector4(XmlConvert.ToSingle(line.Text("to"))));
    static Func<Vector4> Always(Vector4 value) => () => value;
    static Vector4 Parts(Color color) => new(color.R, color.G, color.B, color.A);

    /// <summary>An element of a scene's text.</summary>
    sealed class Line(XElement element, Node content)
    {
        public string Name => element.Name.LocalName;
        public IEnumerable<Line> Children => element.Elements().Select(child => new Line(child, content));

        /// <summary>
        /// An attribute that is there but empty counts as given; the usual value is for a missing
        /// one.
        /// </summary>
        public string Text(string name, string? usual = null) =>
            (string?)element.Attribute(name) ?? usual ?? throw new FormatException($"<{Name}> needs \"{name}\".");

        public string[] Words(string name) => Text(name, "").Split(' ', StringSplitOptions.RemoveEmptyEntries);

        /// <summary>
        /// Null when the attribute is missing, so callers choose their own default; text that is no
        /// number throws a FormatException.
        /// </summary>
        public float? Number(string name) => (float?)element.Attribute(name);
        public int Id(string name) => (int?)element.Attribute(name) ?? 0;
        public bool Flag(string name) => (bool?)element.Attribute(name) ?? false;

        public T Choice<T>(string name, T usual) where T : struct, Enum =>
            Enum.TryParse<T>(Text(name, usual.ToString()), out var choice)
                ? choice
                : throw new FormatException($"<{Name}> has an unknown \"{name}\".");

        /// <summary>"x y" in the map's units, as world units.</summary>
        public Vector2 Way(string name) => ToWay(Words(name));

        /// <summary>The name of an object of the map or "Camera", and if wanted the way from there.</summary>
        public Func<Vector2> Place(string name)
        {
            // The first word is the name and the rest the way: "Camera 100 -50" starts at the
            // camera and adds (100, -50) divided by UnitsPerWorld.
            var words = Text(name).Split(' ');
            var way = ToWay(words[1..]);
            // The map is large, and an area's art can be replaced.
            Node? found = null;
            // Keeps the node it found and searches again once that is no longer alive. The
            // position is read at each call, so a moving object gives its present place. If
            // nothing is found, the way counts from (0, 0).
            return () => ((found = found.Alive() ? found : Find(words[0]))?.WorldPosition.AsVector2() ?? default) + way;
        }

        public ActorCurve Curve() => properties.TryGetValue(Text("property"), out var known)
            ? new ActorCurve(known.Property, known.Read(this), Choice("ease", Ease.Linear)) { Duration = Number("seconds") ?? 0 }
            : throw new FormatException($"No curve can drive \"{Text("property")}\".");

        /// <summary>
        /// Takes no numbers or exactly two; one or three throw.
        /// </summary>
        Vector2 ToWay(string[] words) => words switch
        {
            [] => Vector2.Zero,
            [var x, var y] => new Vector2(XmlConvert.ToSingle(x), XmlConvert.ToSingle(y)) / Screen.UnitsPerWorld,
            _ => throw new FormatException($"<{Name}> has a way that is not \"x y\"."),
        };

        // Points have numbers. Other names are those of spots, and may also be those of parts of a drawing.
        Node? Find(string name)
        {
            // A name that begins with a digit may match at any depth below "Areas", another one
            // just directly below a "Spots" node. If that fails, the content is asked for the name
            // itself.
            var place = name == "Camera"
                ? SceneRoot.Instance.mSceneCamera.Node
                : content.Find("Areas")?.FindDeep(place => place.Name == name && (char.IsDigit(name[0]) || place.Parent?.Name == "Spots"))
                    ?? content.Find(name);
            // Logs and gives null instead of throwing, so the scene plays on. As null isn't kept
            // as a find, the next call searches and logs again.
            if (place is null)
                Log.Error($"A little scene names the place '{name}', which the map doesn't have.");
            return place;
        }
    }
}
