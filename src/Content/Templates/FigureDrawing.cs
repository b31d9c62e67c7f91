using System.Numerics;
using System.Xml.Linq;

namespace Dwellory.Content.Templates;

/// <summary>
/// Takes a drawing of a figure apart. Each of its groups is drawn around its own joint, and its transform tells where that
/// joint lies and how the part is turned at rest. Hands hang on lower arms, those on upper arms, and arms and head on the
/// trunk; what shares a joint moves together, such as a face, its moods and its hat.
/// </summary>
sealed class FigureDrawing
{
    /// <summary>A person bends above the hem, not at the feet.</summary>
    static readonly Vector2 Hip = new(0, 74);

    static readonly string[] Trunks = ["torso", "body"];
    const string Raised = "raised_";

    /// <summary>A joint with the pictures and joints that hang on it, in the order in which they are drawn.</summary>
    sealed class Joint(string name, Vector2 at, float turn, Joint? above)
    {
        public string Name => name;
        public Vector2 At => at;
        public float Turn => turn;
        public Joint? Above { get; set; } = above;
        public List<(int Order, Part Part)> Parts { get; } = [];
        public List<Joint> Below { get; } = [];
        public int Order => Math.Min(Parts.Select(part => part.Order).DefaultIfEmpty(int.MaxValue).Min(),
            Below.Select(joint => joint.Order).DefaultIfEmpty(int.MaxValue).Min());
    }

    /// <param name="Drawing">The group that shows it: raised arms are drawn like those at rest.</param>
    sealed record Part(string Name, Vector2 At, float Turn, bool IsHidden, string Drawing);

    /// <summary>
    /// How a left arm is thrown up. An arm at rest hangs before the chest; turned up from there it would grow out of it. So clips
    /// hide it and show one that rises behind the shoulder: "raised_left_upper" and its right sister.
    /// </summary>
    static readonly (string Name, Vector2 At, float Turn)[] raisedArm =
        [("hand", new(-100, 231), -168), ("lower", new(-92, 192), -168), ("upper", new(-54, 160), -130)];

    /// <summary>Hangs the drawing's parts into a figure.</summary>
    /// <param name="paint">Gives the sprite that shows a part.</param>
    public static void Build(string file, Draft figure, Func<string, string> paint)
    {
        var parts = ContentXml.Load(file).Elements()
            .Where(element => element.Name.LocalName == "g" && element.Attribute("id") is not null).Select(Read).ToList();
        var isPerson = parts.Exists(static part => part.Name == "arm_left_upper");
        var names = parts.ConvertAll(static part => part.Name);
        parts.RemoveAll(static part => SideFigure.Owns(part.Name));
        if (isPerson)
            parts.InsertRange(parts.FindIndex(static part => Trunks.Contains(part.Name)), [.. Raise("left", 1), .. Raise("right", -1)]);
        var root = new Joint("", Vector2.Zero, 0, null);
        var joints = new Dictionary<string, Joint>();
        Joint? trunk = null;
        foreach (var (order, part) in parts.Index())
        {
            var at = part.Name == "torso" ? Hip : part.At;
            var joint = joints.Values.FirstOrDefault(known => known.At == at && known.Turn == part.Turn && known.Above == (trunk ?? root));
            if (joint is null)
                joints[part.Name] = joint = new Joint(part.Name, at, part.Turn, trunk ?? root);
            joint.Parts.Add((order, part));
            if (Trunks.Contains(part.Name))
                trunk = joint;
        }
        foreach (var joint in joints.Values)
        {
            joint.Above = joints.GetValueOrDefault(HangsOn(joint.Name)) ?? (joint.Name.StartsWith(Raised) ? trunk : joint.Above);
            joint.Above!.Below.Add(joint);
        }
        Hang(root, figure, paint);
        new SideFigure(names, paint).Build(figure);

        static string HangsOn(string name) =>
            name.Replace("_lower", "_upper").Replace("_hand", "_lower") is var above && above != name ? above : "";
    }

    static IEnumerable<Part> Raise(string side, int mirror) => raisedArm.Select(part => new Part(
        $"{Raised}{side}_{part.Name}", part.At with { X = part.At.X * mirror }, part.Turn * mirror, false, $"arm_{side}_{part.Name}"));

    static void Hang(Joint joint, Draft draft, Func<string, string> paint)
    {
        var content = joint.Parts.Select(part => (part.Order, Draft: Show(part.Part, joint, paint)))
            .Concat(joint.Below.Select(below => (below.Order, Draft: Bend(below, joint, paint))));
        foreach (var (_, child) in content.OrderBy(child => child.Order))
            draft.Add([], child);
    }

    static Draft Bend(Joint joint, Joint above, Func<string, string> paint)
    {
        var draft = new Draft("Node", joint.Name);
        Place(draft, joint.At, joint.Turn, above);
        if (joint.Name.StartsWith(Raised) && joint.Name.EndsWith("_upper"))
            draft.Set("active", 0);
        Hang(joint, draft, paint);
        return draft;
    }

    static Draft Show(Part part, Joint joint, Func<string, string> paint)
    {
        var draft = new Draft("Sprite", part.Name == joint.Name ? "picture" : part.Name);
        Place(draft, part.At, part.Turn, joint);
        draft.Set("sprite", paint(part.Drawing));
        if (part.IsHidden)
            draft.Set("active", 0);
        return draft;
    }

    static void Place(Draft draft, Vector2 at, float turn, Joint above)
    {
        var local = Vector2.Transform(at - above.At, Matrix3x2.CreateRotation(-above.Turn * MathF.PI / 180));
        if (local.Length() > 0.001f)
            draft.Set("at", local.X, local.Y);
        if (turn != above.Turn)
            draft.Set("turn", turn - above.Turn);
    }

    /// <summary>Reads transform="translate(24 -84) rotate(28.6)". In the file y counts down and turns run clockwise.</summary>
    static Part Read(XElement group)
    {
        var numbers = ((string?)group.Attribute("transform") ?? "")
            .Split(["translate(", "rotate(", ")", " ", ","], StringSplitOptions.RemoveEmptyEntries)
            .Select(number => float.Parse(number)).ToList();
        var name = (string)group.Attribute("id")!;
        var isHidden = (string?)group.Attribute("display") == "none";
        if (SideFigure.Owns(name) && !isHidden)
            throw group.Wrong($"\"{name}\" belongs to the view from the side, but pictures of the whole drawing would show it, too.",
                "Add display=\"none\".");
        return new Part(
            name,
            numbers is [var x, var y, ..] ? new Vector2(x, -y) : Vector2.Zero,
            -numbers.ElementAtOrDefault(2),
            isHidden,
            name);
    }
}
