namespace Dwellory;

/// <summary>Utilities that nearly every feature calls. This half: time stamps, durations and delays.</summary>
public static partial class CommonUtils
{
    /// <summary>The client's clock: milliseconds since 1970 in UTC.</summary>
    public static long GetTimeStamp() => Utils.GetTimeStamp();

    public static long GetTimeStampSecond() => GetTimeStamp() / 1000;

    /// <summary>Marks something that may happen once a day.</summary>
    public static Countdown StampOfToday() => Countdown.OfDay(GetTimeStamp());

    public static bool IsToday(Countdown stamp) => stamp.IsToday(GetTimeStamp());

    /// <summary>Milliseconds from 1970 to a date as it stands on its own clock.</summary>
    public static long ConvertDateTimeToTimeStamp(DateTime time) => (time.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerMillisecond;

    /// <summary>The time that is left: "01:02:03", "2d 5h", or in full "2d 05:10".</summary>
    public static string FormatLongToTimeStr(long milliseconds, bool usingFullFormat = false)
    {
        var time = TimeSpan.FromSeconds(Math.Max(0, milliseconds / 1000));
        if (time.Days == 0)
            return time.ToString(@"hh\:mm\:ss");
        var days = time.Days.ToString() + Text("&key.UI_common_time_d");
        if (usingFullFormat)
            return $"{days} {time:hh\\:mm}";
        // Half an hour more than full days counts as one hour.
        var hours = time.Hours > 0 ? time.Hours : time.Minutes >= 30 ? 1 : 0;
        return hours == 0 ? days : days + " " + hours + Text("&key.UI_common_time_h");
    }

    /// <summary>At least two digits: 7 is "07".</summary>
    public static string ConvertDateNumber(int number) => (number <= 9 ? "0" : "") + number;

    /// <summary>Whether settings that the server sent at a time (seconds since 1970) are still fresh.</summary>
    public static bool IsLocalConfigValid(string? timeout, int CdTime) =>
        long.TryParse(timeout, out var fetched) &&
        Utils.TotalSeconds() - fetched is >= 0 and var elapsed && elapsed < Config.Common.GlobalConfig.SeverActivityDataFetchCD;

    /// <summary>Calls back once after a delay. The caller may kill what it gets.</summary>
    public static Tween DelayedCall(float delay, Action? callback, bool ignoreTimeScale = false) =>
        Tween.Later(delay, () =>
        {
            try
            {
                callback?.Invoke();
            }
            catch (Exception error)
            {
                Log.Error("DelayedCall Exception", error);
            }
        }, ignoreTimeScale);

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

    static string Text(string key) => LocalizationManager.Instance.GetLocalizedString(key);
}
