using System.Numerics;

namespace Dwellory;

/// <summary>
/// Flies an object of the kitchen, such as a dish or a coin, along a curve and then calls back. Who made the object hides it.
/// </summary>
public sealed partial class FlyTransformEffect : Component
{
    Vector2 from, bend, to;
    float time, delay, tick;
    Action? callBack;

    public void InitData(Vector2 src, Vector2 control, Vector2 dest, float time, float delay = 0, Action? action = null)
    {
        (from, bend, to, this.time, this.delay, callBack, tick) = (src, control, dest, time, delay, action, 0);
        Node.PlaceAt(src);
    }

    /// <summary>Flies any object along a curve that bends by chance.</summary>
    [NotUsed]
    public static Tween DoBezier(Node node, Vector2 src, Vector2 dest, float time, Action? action = null)
    {
        node.PlaceAt(src);
        return node.FlyTo(new Vector3(GenerateTurningPoint(src, dest), node.WorldZ), new Vector3(dest, node.WorldZ), time)
            .Then(() => action?.Invoke());
    }

    [NotUsed]
    public static Vector2 GenerateTurningPoint(Vector2 a, Vector2 b) =>
        a + (b - a) * new Vector2(-0.4f + 0.8f * Stage.Random.NextSingle(), 0.2f + 0.7f * Stage.Random.NextSingle());

    protected override void OnUpdate(float seconds)
    {
        if (delay > 0)
            delay -= seconds;
        else if (tick < time)
            Node.PlaceAt(EffectManager.Bezier((tick += seconds) / time, from, bend, to));
        else if (callBack is { } arrived)
        {
            callBack = null;
            arrived();
        }
    }
}
