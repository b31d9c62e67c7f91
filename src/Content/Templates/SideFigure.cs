using System.Numerics;

namespace Dwellory.Content.Templates;

/// <summary>
/// A figure that is turned to the right, as "side" beside the one seen from the front: clips show the one or the other. Head and
/// trunk of a person are those of the drawing, turned; what only this view shows is drawn as "nape", "thigh" or "side_body".
/// </summary>
sealed class SideFigure(IReadOnlyCollection<string> parts, Func<string, string> paint)
{
    static readonly string[] own = ["thigh", "shin", "shoe", "nape"];

    /// <summary>What shares the joint of the head, from back to front.</summary>
    static readonly string[] face =
        ["nape", "head", "happy", "upset", "angry", "talk", "hat", "glad", "grin", "sad", "shocked", "sly"];

    static readonly Vector2 hip = new(0, 74);

    /// <summary>The limbs that are farther away lie in the shade of the others.</summary>
    static readonly float[] lit = [1, 1, 1, 1], shaded = [0.87f, 0.8f, 0.84f, 1];

    /// <summary>Whether a part of a drawing belongs to this view alone.</summary>
    public static bool Owns(string part) => own.Contains(part) || part.StartsWith("side_") || part.EndsWith("_side");

    /// <summary>Adds the view to the figure if its drawing has the legs for it.</summary>
    public void Build(Draft figure)
    {
        var side = Node("side", default);
        side.Set("active", 0);
        if (parts.Contains("thigh"))
            side.Children.AddRange(
                PersonLeg("far", new(9, 86), 0.21f, shaded), PersonLeg("near", new(-9, 84), 0.71f, lit),
                Node("trunk", hip, Arm("far", new(26, 158), shaded), Picture("torso-side", -hip, lit), Arm("near", new(-20, 158), lit),
                    Face(new Vector2(2, 184) - hip)));
        else if (parts.Contains("side_body"))
            side.Children.AddRange(
                Paw("far_hind", new(-24, 49), 0.5f, shaded), Paw("far_front", new(36, 49), 0.75f, shaded),
                Node("trunk", default, Node("side_tail", new(-48, 64), Picture("side_tail", default, lit)), Picture("side_body", default, lit)),
                Paw("near_hind", new(-36, 46), 0, lit), Paw("near_front", new(26, 46), 0.25f, lit),
                Face(new(46, 72)));
        else
            return;
        figure.Children.Add(side);
    }

    Draft Face(Vector2 at)
    {
        var head = Node("face", at);
        foreach (var part in face.Where(parts.Contains))
        {
            var drawing = part == "nape" ? part : parts.Contains(part + "_side") ? part + "_side" : part + "-side";
            var picture = Picture(drawing, default, lit, "side_" + part);
            if (part is not ("nape" or "head" or "hat" or "glad"))
                picture.Set("active", 0);
            head.Children.Add(picture);
        }
        return head;
    }

    Draft PersonLeg(string side, Vector2 at, float beat, float[] light) => Leg(beat, 1, light,
        (side + "_thigh", at, "thigh"), (side + "_shin", new(0, -39), "shin"), (side + "_shoe", new(0, -35), "shoe"));

    Draft Paw(string name, Vector2 at, float beat, float[] light) => Leg(beat, name.EndsWith("front") ? 1 : -1, light,
        (name, at, "side_upper"), (name + "_paw", new(0, -23), "side_lower"));

    Draft Arm(string side, Vector2 at, float[] light) => Limb(light, (side + "_upper", at - hip, "arm_left_upper"),
        (side + "_lower", new(0, -48), "arm_left_lower"), (side + "_hand", new(0, -40), "arm_left_hand"));

    Draft Leg(float beat, int knee, float[] light, params ReadOnlySpan<(string Name, Vector2 At, string Part)> joints)
    {
        var leg = Limb(light, joints);
        leg.Set("leg", beat, knee);
        return leg;
    }

    /// <summary>Hangs joints on each other. What is nearer to the body covers what hangs on it.</summary>
    Draft Limb(float[] light, params ReadOnlySpan<(string Name, Vector2 At, string Part)> joints)
    {
        var (name, at, part) = joints[0];
        return joints.Length == 1
            ? Node(name, at, Picture(part, default, light))
            : Node(name, at, Limb(light, joints[1..]), Picture(part, default, light));
    }

    Draft Picture(string part, Vector2 at, float[] light, string name = "picture")
    {
        var picture = new Draft("Sprite", name);
        picture.Set("at", at.X, at.Y);
        picture.Set("sprite", paint(part));
        if (light != lit)
            picture.Set("color", light);
        return picture;
    }

    static Draft Node(string name, Vector2 at, params ReadOnlySpan<Draft> children)
    {
        var node = new Draft("Node", name);
        node.Set("at", at.X, at.Y);
        node.Children.AddRange(children);
        return node;
    }
}
