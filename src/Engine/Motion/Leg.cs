using System.Numerics;

namespace Dwellory.Engine;

/// <summary>
/// A leg of a figure that walks, on the joint of its upper half. The joint of the lower half hangs on it, and on that one the
/// shoe's, if it has one. The foot stands where it stepped while the figure passes over it; the rest of the leg follows.
/// </summary>
public sealed class Leg : Component
{
    /// <summary>The share of a round in which the foot stands, and those in which it comes down and begins to roll.</summary>
    const float Standing = 0.58f, Flat = 0.08f, Rolls = 0.34f;

    /// <summary>How a shoe comes down on its heel and leaves over its ball, in degrees.</summary>
    const float HeelDown = 16, HeelUp = -36;

    /// <summary>How high a foot swings through, as a share of the leg, and how long it takes to come to rest.</summary>
    const float Lift = 0.2f, Settling = 0.18f;

    /// <summary>A shoe's heel and ball, seen from the ankle.</summary>
    static readonly Vector2 heel = new(-14, -13), ball = new(25, -13);

    Figure? figure;
    Node? lower, shoe;
    (Vector2 Ankle, float Pitch) foot;
    Vector2 home, halted;
    float upperLength, lowerLength, rested;

    /// <summary>Where in the round of the walk the foot comes down, from 0 to 1.</summary>
    public float Beat { get; set; }

    /// <summary>1 for a knee that bends forwards, -1 for one that bends back.</summary>
    public float Knee { get; set; } = 1;

    protected override void OnStarted()
    {
        (figure, lower) = (Node.GetAbove<Figure>(), Joint(Node));
        if (figure is null || lower is null)
            return;
        shoe = Joint(lower);
        (upperLength, lowerLength) = (-lower.Position.Y, shoe is null ? -lower.Position.Y : -shoe.Position.Y);
        home = new Vector2(Node.Position.X, shoe is null ? 0 : -ball.Y);
        foot = (halted = home, 0);

        static Node? Joint(Node above) => above.Children.FirstOrDefault(static child => child.Get<Image>() is null);
    }

    protected internal override void OnLateUpdate(float seconds)
    {
        if (figure is null || lower is null)
            return;
        var hip = Node.Position.AsVector2();
        if (figure.IsWalking)
        {
            (foot, rested) = (Step((figure.Round + 1 - Beat) % 1), 0);
            Reach(Node.Parent!.WorldToLocal(figure.Node.LocalToWorld(foot.Ankle)) - hip);
            return;
        }
        // Without ground under it, it goes along with the body, which may jump.
        if (rested == 0)
            halted = foot.Ankle;
        rested = MathF.Min(rested + seconds / Settling, 1);
        foot = (Swing(halted, home, rested), foot.Pitch * (1 - rested));
        Reach(foot.Ankle - hip);
    }

    (Vector2 Ankle, float Pitch) Step(float time)
    {
        if (time <= Standing)
            return Stand(time);
        var (from, to, share) = (Stand(Standing), Stand(0), (time - Standing) / (1 - Standing));
        return (Swing(from.Ankle, to.Ankle, share), float.Lerp(from.Pitch, to.Pitch, Smooth(share)));
    }

    (Vector2 Ankle, float Pitch) Stand(float time)
    {
        var ground = home + figure!.Heading * figure.Stride * (Standing / 2 - time);
        if (shoe is null)
            return (ground, 0);
        var pitch = time < Flat ? HeelDown * (1 - time / Flat) : HeelUp * MathF.Pow(MathF.Max(0, time - Rolls) / (Standing - Rolls), 1.5f);
        var hinge = pitch > 0 ? heel : ball;
        return (ground + hinge - Vector2.Transform(hinge, Matrix3x2.CreateRotation(float.DegreesToRadians(pitch))), pitch);
    }

    Vector2 Swing(Vector2 from, Vector2 to, float share) =>
        Vector2.Lerp(from, to, Smooth(share)) + new Vector2(0, MathF.Sin(share * MathF.PI) * Lift * MathF.Min(Vector2.Distance(from, to), upperLength * 2));

    static float Smooth(float share) => share * share * (3 - 2 * share);

    /// <summary>Bends the knee so that the leg ends at a point seen from the hip, and keeps the shoe's pitch.</summary>
    void Reach(Vector2 way)
    {
        var length = Math.Clamp(way.Length(), MathF.Abs(upperLength - lowerLength) + 1, upperLength + lowerLength - 0.01f);
        var line = float.RadiansToDegrees(MathF.Atan2(way.X, -way.Y));
        Node.Rotation = line + Knee * Corner(upperLength, length, lowerLength);
        lower!.Rotation = Knee * (Corner(upperLength, lowerLength, length) - 180);
        shoe?.Rotation = foot.Pitch - Node.Rotation - lower.Rotation;
        // A leg that has to reach farther than it is long gets a little longer: the foot must not leave the ground.
        Node.Scale = new Vector2(1, MathF.Max(1, way.Length() / (upperLength + lowerLength)));
    }

    /// <summary>The angle between two sides of a triangle, in degrees.</summary>
    static float Corner(float one, float other, float across) =>
        float.RadiansToDegrees(MathF.Acos(Math.Clamp((one * one + other * other - across * across) / (2 * one * other), -1, 1)));
}
