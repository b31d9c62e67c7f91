namespace Dwellory.Engine;

/// <summary>A value over time, by key frames: before the first and after the last it stands still.</summary>
public sealed class Curve(IReadOnlyList<CurveKey> keys)
{
    readonly CurveKey[] keys = [.. keys];

    public IReadOnlyList<CurveKey> Keys => keys;
    public float End => keys[^1].Time;

    public float At(float time)
    {
        var next = 0;
        while (next < keys.Length && keys[next].Time <= time)
            next++;
        if (next == 0)
            return keys[0].Value;
        ref readonly var from = ref keys[next - 1];
        if (next == keys.Length)
            return from.Value;
        ref readonly var to = ref keys[next];
        return from.Value + (to.Value - from.Value) * to.Ease.At((time - from.Time) / (to.Time - from.Time));
    }
}

/// <param name="Ease">The way to this key from the one before.</param>
public readonly record struct CurveKey(float Time, float Value, Ease Ease);

/// <summary>What changes at once at certain times: a picture, a colour, whether something shows.</summary>
public sealed class Steps<T>(IReadOnlyList<(float Time, T Value)> keys)
{
    readonly (float Time, T Value)[] keys = [.. keys];

    public IReadOnlyList<(float Time, T Value)> Keys => keys;
    public float End => keys[^1].Time;

    /// <summary>The last value of a span of time, if one begins in it.</summary>
    public bool Enters(float from, float to, out T value)
    {
        for (var i = keys.Length - 1; i >= 0; i--)
            if (keys[i].Time <= to && (keys[i].Time > from || from <= 0 && keys[i].Time <= 0))
            {
                value = keys[i].Value;
                return true;
            }
        value = default!;
        return false;
    }
}
