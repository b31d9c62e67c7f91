using System.Numerics;

namespace Dwellory;

/// <summary>Flies its object along a curve and calls back when it has arrived. The caller then hides it for the next flight.</summary>
public sealed class FlyTransformEffect : Component
{
    Vector2 from, bend, to;
    float total, delay, tick;
    Action? arrived;

    public void InitData(Vector2 srcPos, Vector2 controlPos, Vector2 destPos, float time, float delay = 0, Action? action = null)
    {
        (from, bend, to) = (srcPos, controlPos, destPos);
        (total, this.delay, tick, arrived) = (time, delay, 0, action);
        Place(srcPos);
    }

    protected override void OnUpdate(float seconds)
    {
        if (delay > 0)
            delay -= seconds;
        else if (tick < total)
            Place(EffectManager.Bezier((tick += seconds) / total, from, bend, to));
        else if (arrived is { } action)
        {
            arrived = null;
            action();
        }
    }

    void Place(Vector2 at) => Node.WorldPosition = new Vector3(at, Node.WorldZ);
}
