namespace Dwellory.Engine;

/// <summary>The game's clocks. All of them stand on what <see cref="Stage.Step"/> is told, so a test can set them.</summary>
public static class Time
{
    static Func<DateTime>? utcNow;
    static Func<long>? uptime;
    static DateTime start = DateTime.UtcNow;

    /// <summary>Game time of this frame in seconds; 0 while <see cref="Scale"/> is 0.</summary>
    public static float Delta { get; private set; }

    public static float RealDelta { get; private set; }

    /// <summary>Game time since the start in seconds.</summary>
    public static double Now { get; private set; }

    public static double RealNow { get; private set; }

    public static float Scale { get; set; } = 1;

    public static int Frame { get; private set; }

    /// <summary>Frames a second that the game wants: 30 or 60.</summary>
    public static int FrameRate { get; set; } = 60;

    /// <summary>Wall clock. In a scripted run it moves with the frames.</summary>
    public static DateTime UtcNow => utcNow?.Invoke() ?? start.AddSeconds(RealNow);

    public static long UtcMilliseconds => new DateTimeOffset(UtcNow).ToUnixTimeMilliseconds();

    /// <summary>
    /// Milliseconds by a clock that nobody can set and that goes on while the computer sleeps; the wall clock where there is none.
    /// </summary>
    public static long Uptime => uptime?.Invoke() ?? UtcMilliseconds;

    internal static void Advance(float seconds)
    {
        RealDelta = seconds;
        Delta = seconds * Scale;
        RealNow += seconds;
        Now += Delta;
        Frame++;
    }

    internal static void Reset(Func<DateTime>? clock, Func<long>? computersUptime)
    {
        (utcNow, uptime) = (clock, computersUptime);
        start = new DateTime(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);
        (Delta, RealDelta, Now, RealNow, Scale, Frame, FrameRate) = (0, 0, 0, 0, 1, 0, 60);
    }
}
