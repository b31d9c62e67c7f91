namespace Dwellory.Engine;

/// <summary>The game's clocks. All of them stand on what <see cref="Stage.Step"/> is told, so a test can set them.</summary>
public static class Time
{
    const long LeastCorrection = 5_000;

    static Func<DateTime>? utcNow;
    static Func<long>? uptime;
    static DateTime start = DateTime.UtcNow;
    static long booted;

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

    /// <summary>By how many milliseconds somebody has set the wall clock since the last frame, back if negative. Mostly 0.</summary>
    public static long SetBy { get; private set; }

    internal static void Advance(float seconds)
    {
        RealDelta = seconds;
        Delta = seconds * Scale;
        RealNow += seconds;
        Now += Delta;
        Frame++;
        SetBy = 0;
        if (uptime is null || UtcMilliseconds - uptime() - booted is var correction && Math.Abs(correction) < LeastCorrection)
            return;
        SetBy = correction;
        booted += correction;
    }

    internal static void Reset(Func<DateTime>? clock, Func<long>? computersUptime)
    {
        (utcNow, uptime) = (clock, computersUptime);
        start = new DateTime(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);
        (Delta, RealDelta, Now, RealNow, Scale, Frame, FrameRate, SetBy) = (0, 0, 0, 0, 1, 0, 60, 0);
        booted = UtcMilliseconds - (uptime?.Invoke() ?? 0);
    }
}
