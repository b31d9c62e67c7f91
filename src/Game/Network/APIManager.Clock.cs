namespace TorvikSDK.Network.API;

/// <summary>The server's clock, by which everything that refills or ends is measured.</summary>
public sealed partial class APIManager
{
    const long LongestTrust = 2 * TimeSpan.MillisecondsPerHour, LongestFrame = 5_000;

    long serverTimeOffset, lastSyncUptime, lastFrame;
    ulong lastSyncLocalTime;

    /// <summary>Asks the server for its time; the answer also shows that it is there.</summary>
    public void HeartBeat() => Send<CHeartBeat, SHeartBeat>(
        new CHeartBeat(),
        reply =>
        {
            (lastSyncLocalTime, lastSyncUptime) = ((ulong)Time.UtcMilliseconds, Time.Uptime);
            serverTimeOffset = (long)(reply.Timestamp - lastSyncLocalTime);
        },
        (error, text, _) => DebugUtil.LogWarning("heart beat errno = {0} errmsg = {1}", error, text));

    /// <summary>
    /// The game has just started, the computer has slept, or somebody has set its clock: what the server says is worth asking at once.
    /// </summary>
    bool HasClockJumped()
    {
        var passed = Time.UtcMilliseconds - lastFrame;
        lastFrame = Time.UtcMilliseconds;
        return Math.Abs(passed) > LongestFrame;
    }

    /// <summary>
    /// Milliseconds since 1970 by the server's clock. It stands still when the server has been silent for long or the
    /// computer's clock was set back: a player's clock must not refill anything.
    /// </summary>
    public ulong GetServerTime()
    {
        var now = (ulong)Time.UtcMilliseconds;
        if (lastSyncLocalTime != 0 && (long)(now - lastSyncLocalTime) is < 0 or > LongestTrust)
        {
            DebugUtil.LogError("The clock has jumped since the server last told the time.");
            now = lastSyncLocalTime;
        }
        return now + (ulong)serverTimeOffset;
    }

    public long GetSteadyTime() => lastSyncLocalTime == 0
        ? Time.UtcMilliseconds
        : (long)lastSyncLocalTime + serverTimeOffset + Time.Uptime - lastSyncUptime;
}
