using System.Numerics;

namespace Dwellory.Content.Templates;

/// <summary>
/// A person who is turned to the right, as "side" beside the one seen from the front: clips show the one or the other. Head,
/// trunk and arms are those of the drawing, turned; only the legs are pieces of their own, since they have knees.
/// </summary>
static class SideFigure
{
    /// <summary>What is drawn for this view alone.</summary>
    static readonly string[] own = ["thigh", "shin", "shoe", "nape", "hat_side"];

    /// <summary>What shares the joint of the head.</summary>
    static readonly string[] face = ["nape", "head", "happy", "upset", "angry", "talk", "hat"];

    static readonly Vector2 hip = new(0, 74), neck = new(2, 184);

    /// <summary>The limbs that are farther away lie in the shade of the others.</summary>
    static readonly float[] lit = [1, 1, 1, 1], shaded = [0.86f, 0.8f, 0.88f, 1];

    public static bool Owns(string part) => own.Contains(part);

    public static void Build(IEnumerable<string> parts, Draft figure, Func<string, string> paint)
    {
        var side = Node("side", default);
        side.Set("active", 0);
        side.Children.AddRange(Leg("far", new(9, 86), 0.21f, shaded), Leg("near", new(-9, 84), 0.71f, lit), Trunk());
        figure.Children.Add(side);

        Draft Trunk()
        {
            var trunk = Node("trunk", hip);
            trunk.Children.AddRange(Arm("far", new(26, 158), shaded), Picture("torso-side", -hip, lit), Arm("near", new(-20, 158), lit));
            var head = Node("face", neck - hip);
            foreach (var part in face.Intersect(parts))
            {
                var drawing = part == "nape" ? part : parts.Contains(part + "_side") ? part + "_side" : part + "-side";
                var picture = Picture(drawing, default, lit, "side_" + part);
                if (part is not ("nape" or "head" or "hat"))
                    picture.Set("active", 0);
                head.Children.Add(picture);
            }
            trunk.Children.Add(head);
            return trunk;
        }

        Draft Leg(string side, Vector2 at, float beat, float[] light)
        {
            var leg = Limb(light, (side + "_thigh", at, "thigh"), (side + "_shin", new(0, -39), "shin"), (side + "_shoe", new(0, -35), "shoe"));
            leg.Set("leg", beat, 1);
            return leg;
        }

        Draft Arm(string side, Vector2 at, float[] light) => Limb(light, (side + "_upper", at - hip, "arm_left_upper"),
            (side + "_lower", new(0, -48), "arm_left_lower"), (side + "_hand", new(0, -40), "arm_left_hand"));

        // What is nearer to the body covers what hangs on it.
        Draft Limb(float[] light, params ReadOnlySpan<(string Name, Vector2 At, string Part)> joints)
        {
            var (name, at, part) = joints[0];
            var joint = Node(name, at);
            if (joints.Length > 1)
                joint.Children.Add(Limb(light, joints[1..]));
            joint.Children.Add(Picture(part, default, light));
            return joint;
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
    }

    static Draft Node(string name, Vector2 at)
    {
        var node = new Draft("Node", name);
        node.Set("at", at.X, at.Y);
        return node;
    }
}
