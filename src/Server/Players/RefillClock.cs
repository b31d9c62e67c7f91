namespace Dwellory.Server;

/// <summary>
/// How something grows by itself: an amount in each interval (milliseconds) while there is less than enough, never above the
/// most.
/// </summary>
readonly record struct Refill(uint Amount, long Interval, uint Enough, uint Most = uint.MaxValue)
{
    public bool IsDue(uint held) => Amount > 0 && Interval > 0 && held < Enough;
}

/// <summary>A refill clock that also runs while the server is off: it only remembers when the present interval began.</summary>
sealed class RefillClock
{
    /// <summary>Milliseconds since 1970; 0 while the clock stands because there is enough.</summary>
    public long Began { get; set; }

    /// <summary>Returns how much has grown since the last time.</summary>
    public uint Run(long now, Refill refill, uint held)
    {
        Set(now, refill, held);
        var grown = held;
        while (refill.IsDue(grown) && now - Began >= refill.Interval)
        {
            grown = Math.Min(grown + refill.Amount, refill.Most);
            Began += refill.Interval;
        }
        return grown - held;
    }

    /// <summary>Milliseconds until the next growth, or 0 when there is enough.</summary>
    public ulong Remaining(long now, Refill refill, uint held)
    {
        Set(now, refill, held);
        return Began == 0 ? 0 : (ulong)Math.Max(1, Began + refill.Interval - now);
    }

    void Set(long now, Refill refill, uint held)
    {
        if (!refill.IsDue(held))
            Began = 0;
        // A system clock that was set back must not stop the growing.
        else if (Began == 0 || Began > now)
            Began = now;
    }
}
