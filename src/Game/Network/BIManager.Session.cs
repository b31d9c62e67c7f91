using System.Text.Json;

namespace TorvikSDK;

/// <summary>How long players play in one go.</summary>
public sealed partial class BIManager
{
    const string SESSION_STATE_KEY = "session_state";
    const float SESSION_CHECK_INTERVAL = 30; // seconds
    const ulong SESSION_INTERVAL = 30 * TimeSpan.MillisecondsPerMinute, MAX_SESSION_LENGTH = 6 * TimeSpan.MillisecondsPerHour;

    /// <summary>Times are milliseconds since 1970.</summary>
    sealed record SessionState(ulong sessionStartTime = 0, ulong lastTickTime = 0);

    SessionState sessionState = new();
    float sessionTimer;

    void RunSession(float seconds)
    {
        sessionTimer += seconds;
        if (sessionTimer < SESSION_CHECK_INTERVAL)
            return;
        sessionTimer = 0;
        TickSession();
    }

    /// <summary>
    /// A session goes on over short pauses. After a long one, or a very long time, the next begins and the last is reported.
    /// </summary>
    void TickSession()
    {
        var now = (ulong)Time.UtcMilliseconds;
        var (start, last) = sessionState;
        // A clock that was set back gives a huge gap.
        if (now - last <= SESSION_INTERVAL && last - start <= MAX_SESSION_LENGTH)
            sessionState = new(start, now);
        else
        {
            SendCommonEvent(new BiEventCommon.Types.SessionEvent { SessionStartTime = start, SessionEndTime = last });
            sessionState = new(now, now);
        }
        Stage.Store.Set(SESSION_STATE_KEY, JsonSerializer.Serialize(sessionState));
    }

    void ReadSession()
    {
        if (Stage.Store.GetString(SESSION_STATE_KEY) is not { Length: > 0 } stored)
            return;
        try
        {
            sessionState = JsonSerializer.Deserialize<SessionState>(stored) ?? sessionState;
        }
        catch (JsonException error)
        {
            DebugUtil.LogError("The last session is unreadable: {0}", error.Message);
        }
    }
}
