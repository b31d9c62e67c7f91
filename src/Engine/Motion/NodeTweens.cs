/*
 * Builds tweens that change a node's scale, alpha, position or pose. Each passes a begin function
 * that Tween runs once, when the delay is over, and that returns the setter for later frames. The
 * start is therefore where the node stands at that moment, not at the call, so steps of a sequence
 * join up.
 */
using System.Numerics;

namespace Dwellory.Engine;

/// <summary>Movements of scene objects that read like sentences: <c>await card.ScaleTo(1.1f, 0.16f);</c></summary>
public static class NodeTweens
{
    public static Tween ScaleTo(this Node node, float scale, float seconds) => node.ScaleTo(new Vector2(scale, scale), seconds);

    public static Tween ScaleTo(this Node node, Vector2 scale, float seconds) => new(node, seconds, () =>
    {
        var from = node.Scale;
        // Share comes eased and may pass 1, as with BackOut; the scale then overshoots before it
        // settles.
        return share => node.Scale = from + (scale - from) * share;
    });

    public static Tween FadeTo(this Node node, float alpha, float seconds) => new(node, seconds, () =>
    {
        var from = node.Alpha;
        return share => node.Alpha = from + (alpha - from) * share;
    });

    /// <summary>Moves within the parent.</summary>
    public static Tween MoveTo(this Node node, Vector2 place, float seconds) => new(node, seconds, () =>
    {
        var from = node.Position;
        // Z is kept from the start, so the depth stays as it was.
        return share => node.Position = new Vector3(from.X + (place.X - from.X) * share, from.Y + (place.Y - from.Y) * share, from.Z);
    });

    public static Tween MoveWorldTo(this Node node, Vector3 place, float seconds) => new(node, seconds, () =>
    {
        var from = node.WorldPosition;
        return share => node.WorldPosition = Vector3.Lerp(from, place, share);
    });

    /// <summary>Flies in the world on a curve that bends towards a point.</summary>
    public static Tween FlyTo(this Node node, Vector3 bend, Vector3 place, float seconds) => new(node, seconds, () =>
    {
        var from = node.WorldPosition;
        // A quadratic curve: at share 0.5 it weighs from, bend and place by 0.25, 0.5 and 0.25, so
        // it passes near the bend without touching it.
        return share => node.WorldPosition = Vector3.Lerp(Vector3.Lerp(from, bend, share), Vector3.Lerp(bend, place, share), share);
    });

    /// <summary>Says "not now": three short swings to the side.</summary>
    public static Tween Shake(this Node node) => new Tween(node, 0.24f, () => share =>
        node.Pose = node.Pose with { Shift = new Vector2(MathF.Sin(share * 6 * MathF.PI) * 6 * (share < 1 ? 1 : 0), node.Pose.Shift.Y) })
        .With(Ease.Linear).InRealTime();
}
