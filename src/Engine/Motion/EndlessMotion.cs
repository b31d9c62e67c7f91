namespace Dwellory.Engine;

/// <summary>
/// The pace of what moves without end, such as rays that turn behind a window. All of it steps on in the same frames, and in
/// fewer of them the more these cost: a game that nobody touches leaves the processor to others, however large its window is.
/// </summary>
public static class EndlessMotion
{
    /// <summary>The share of one processor that may go into it.</summary>
    const float Share = 0.2f;

    /// <summary>Slower steps would no longer look like a motion (seconds).</summary>
    const float LongestStep = 0.125f;

    // Processor time of a frame in which it steps on, and of one in which it doesn't, in seconds.
    static float stepping, resting;
    static double lastStep;

    /// <summary>Whether it steps on in this frame, by all the time since it last did.</summary>
    public static bool Steps { get; private set; } = true;

    /// <summary>How many steps there were.</summary>
    internal static int Count { get; private set; }

    internal static void NextFrame()
    {
        Steps = Time.RealNow - lastStep >= MathF.Min(LongestStep, (stepping - resting) / Share);
        if (Steps)
            (lastStep, Count) = (Time.RealNow, Count + 1);
    }

    /// <param name="seconds">What the frame has taken of all processors together.</param>
    internal static void Note(float seconds)
    {
        if (Steps)
            // What a frame without it costs is forgotten slowly, and then seen anew.
            (stepping, resting) = (stepping + (seconds - stepping) * 0.1f, resting * 0.99f);
        else
            resting += (seconds - resting) * 0.5f;
    }

    internal static void Reset() => (stepping, resting, lastStep, Steps) = (0, 0, 0, true);
}
