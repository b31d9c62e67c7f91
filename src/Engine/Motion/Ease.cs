/*
 * Turns a share of time into a share of the way, for key frames and tweens alike. Out and InOut
 * build their curves by calling At again with an In curve, so changing an In formula changes its
 * whole family. Back and Elastic curves leave the range 0 to 1 on the way.
 */
namespace Dwellory.Engine;

/// <summary>How a movement spreads over its time.</summary>
public enum Ease
{
    Linear, SineIn, SineOut, SineInOut, QuadIn, QuadOut, QuadInOut, CubicIn, CubicOut, CubicInOut,
    QuartIn, QuartOut, QuartInOut, BackIn, BackOut, BackInOut, BounceOut, ElasticOut, Step,
}

public static class Eases
{
    /// <summary>
    /// Sets how far BackIn dips below its start: to about -0.1, near t = 0.42.
    /// </summary>
    const float Over = 1.70158f;

    /// <summary>Where a movement stands after a share of its time, both from 0 to 1.</summary>
    public static float At(this Ease ease, float t) => ease switch
    {
        Ease.SineIn => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.SineOut => MathF.Sin(t * MathF.PI / 2),
        Ease.SineInOut => (1 - MathF.Cos(t * MathF.PI)) / 2,
        Ease.QuadIn => t * t,
        Ease.QuadOut => Out(Ease.QuadIn, t),
        Ease.QuadInOut => InOut(Ease.QuadIn, t),
        Ease.CubicIn => t * t * t,
        Ease.CubicOut => Out(Ease.CubicIn, t),
        Ease.CubicInOut => InOut(Ease.CubicIn, t),
        Ease.QuartIn => t * t * t * t,
        Ease.QuartOut => Out(Ease.QuartIn, t),
        Ease.QuartInOut => InOut(Ease.QuartIn, t),
        Ease.BackIn => t * t * ((Over + 1) * t - Over),
        Ease.BackOut => Out(Ease.BackIn, t),
        Ease.BackInOut => InOut(Ease.BackIn, t),
        Ease.BounceOut => Bounce(t),
        Ease.ElasticOut => t is 0 or 1 ? t : MathF.Pow(2, -10 * t) * MathF.Sin((t * 10 - 0.75f) * (2 * MathF.PI / 3)) + 1,
        Ease.Step => t < 1 ? 0 : 1,
        _ => t,
    };

    /// <summary>
    /// Runs a curve backwards from its end: QuadOut at 0.25 is 1 - 0.75 * 0.75 = 0.4375.
    /// </summary>
    static float Out(Ease ease, float t) => 1 - ease.At(1 - t);

    static float InOut(Ease ease, float t) => t < 0.5f ? ease.At(2 * t) / 2 : 1 - ease.At(2 - 2 * t) / 2;

    static float Bounce(float t)
    {
        const float n = 7.5625f, d = 2.75f;
        // Each arm shifts t before the second factor reads it, which makes a square; neighbouring
        // arms meet at 1.
        return t switch
        {
            < 1 / d => n * t * t,
            < 2 / d => n * (t -= 1.5f / d) * t + 0.75f,
            < 2.5f / d => n * (t -= 2.25f / d) * t + 0.9375f,
            _ => n * (t -= 2.625f / d) * t + 0.984375f,
        };
    }
}
