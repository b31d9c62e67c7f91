namespace Dwellory;

/// <summary>What a lantern sounds like as it lights up: in the film, and again in the ending.</summary>
static class LanternChime
{
    // Half tones above the first: each lantern rings a step higher.
    static readonly int[] steps = [0, 2, 4, 7, 9, 12, 14, 16, 19, 24];

    /// <param name="lantern">Its place in their order, from 0.</param>
    public static void Ring(int lantern) =>
        AudioManager.PlaySound("sfx_lantern", pitch: MathF.Pow(2, steps[lantern % steps.Length] / 12f));
}
