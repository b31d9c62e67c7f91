namespace Dwellory;

/// <summary>Helpers of all kinds for other parts of the system. The game itself calls what stands behind each of them.</summary>
public static partial class CommonUtils
{
    public static long GetTimeStamp() => Time.UtcMilliseconds;

    public static long GetTimeStampSecond() => GetTimeStamp() / 1000;

    public static bool IsToday(Countdown stamp) => stamp.IsToday(Time.UtcMilliseconds);

    /// <summary>Milliseconds from 1970 to a date as it stands on its own clock.</summary>
    public static long ConvertDateTimeToTimeStamp(DateTime time) => (time.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerMillisecond;

    public static string FormatLongToTimeStr(long milliseconds, bool usingFullFormat = false) =>
        CountdownText.Of(milliseconds, usingFullFormat);

    /// <summary>At least two digits: 7 is "07".</summary>
    public static string ConvertDateNumber(int number) => (number <= 9 ? "0" : "") + number;

    public static bool IsLocalConfigValid(string? timeout, int CdTime) => LiveConfig.IsFresh(timeout);

    /// <summary>Calls back once after a delay. The caller may kill what it gets.</summary>
    public static Tween DelayedCall(float delay, Action? callback, bool ignoreTimeScale = false) =>
        Tween.Later(delay, callback, ignoreTimeScale);

    /// <summary>The same as a step of a flow.</summary>
    public static async Task DelayWork(float delay, Action? action)
    {
        if (action is null)
            return;
        await Wait.Seconds(delay);
        action();
    }

    /// <summary>A delay that dies with the object's own motions, which it ends at full size.</summary>
    public static void TransformDelayWork(Node node, float delay, Action? action) => node.ScaleTo(1, delay).Then(() => action?.Invoke());
}
