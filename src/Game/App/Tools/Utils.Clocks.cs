namespace TorvikSDK;

/// <summary>Small services used everywhere: clocks and days, texts of durations, weighted choice, query strings.</summary>
public static partial class Utils
{
    /// <summary>Seconds since 1970 in UTC.</summary>
    public static long TotalSeconds() => (long)Math.Round(SinceEpoch.TotalSeconds);

    /// <summary>Milliseconds since 1970 in UTC.</summary>
    [NotUsed] public static long TotalMilliseconds() => (long)Math.Round(SinceEpoch.TotalMilliseconds);

    /// <summary>The client's time stamp: milliseconds since 1970 in UTC, so that summer time moves no timer.</summary>
    [NotUsed] public static long GetTimeStamp() => Time.UtcMilliseconds;

    [NotUsed] public static DateTime Now() => Time.UtcNow;

    /// <summary>The next UTC midnight in seconds since 1970.</summary>
    [NotUsed] public static long GetTomorrowTimestamp() => (GetDayBySeconds((long)SinceEpoch.TotalSeconds) + 1L) * TimeSpan.SecondsPerDay;

    [NotUsed] public static DateTime ParseTime(long seconds) => DateTime.UnixEpoch.AddSeconds(seconds);
    [NotUsed] public static DateTime ParseTimeMilliSecond(long milliseconds) => DateTime.UnixEpoch.AddMilliseconds(milliseconds);
    [NotUsed] public static DateTime ParseTimeFromNow(long countdown) => Time.UtcNow.AddSeconds(countdown);

    /// <summary>Seconds left until a moment; negative once it has passed.</summary>
    [NotUsed] public static double Countdown(long seconds) => seconds - SinceEpoch.TotalSeconds;
    [NotUsed] public static double Countdown(DateTime dt) => (dt - Time.UtcNow).TotalSeconds;
    [NotUsed] public static double PastTime(DateTime pastTime) => (Time.UtcNow - pastTime).TotalSeconds;

    /// <summary>The number of a UTC day since 1970.</summary>
    [NotUsed] public static int GetDayBySeconds(long seconds) => (int)(seconds / TimeSpan.SecondsPerDay);
    [NotUsed]
    public static int GetDayInterval(long seconds1, long seconds2) => Math.Abs(GetDayBySeconds(seconds1) - GetDayBySeconds(seconds2));
    [NotUsed] public static bool IsSameDay(long seconds1, long seconds2) => GetDayInterval(seconds1, seconds2) == 0;

    /// <summary>A time stamp as the player's clock shows it, such as with "yyyy-MM-dd HH:mm:ss".</summary>
    public static string GetTimeStampDateString(double timeStamp, string format) =>
        (DateTime.UnixEpoch.AddMilliseconds(timeStamp) + TimeZoneInfo.Local.GetUtcOffset(Time.UtcNow)).ToString(format);

    [NotUsed] public static string GetDateString() => Time.UtcNow.ToLocalTime().ToString();

    static TimeSpan SinceEpoch => Time.UtcNow - DateTime.UnixEpoch;
}
