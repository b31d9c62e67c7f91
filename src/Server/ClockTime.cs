namespace Dwellory.Server;

static class ClockTime
{
    /// <summary>Milliseconds since 1970, UTC: the unit of every time stamp of the protocol.</summary>
    public static long Now(this TimeProvider clock) => clock.GetUtcNow().ToUnixTimeMilliseconds();
}
