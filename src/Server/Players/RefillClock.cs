namespace Dwellory.Server;

/// <summary>How something grows by itself: an amount in each interval (milliseconds) while there is less than enough, never above the most.</summary>
readonly record struct Refill(uint Amount, long Interval, uint Enough, uint Most = uint.MaxValue)
{
    public bool Works => Amount > 0 && Interval > 0;
}

/// <summary>A refill clock that also runs while the server is off: it only remembers when the present interval began.</summary>
sealed class RefillClock
{
    /// <summary>Milliseconds since 1970; 0 while the clock stands because there is enough.</summary>
    public long Began { get; set; }

    /// <summary>Brings the amount up to date. Returns how much has grown.</summary>
    public uint Run(long now, Refill refill, uint held)
    {
        // A system clock that was set back must not stop the growing.
        if (Began == 0 || Began > now)
            Began = now;

        var grown = held;
        while (refill.Works && grown < refill.Enough && now - Began >= refill.Interval)
        {
            grown = Math.Min(grown + refill.Amount, refill.Most);
            Began += refill.Interval;
        }
        if (!refill.Works || grown >= refill.Enough)
            Began = 0;
        return grown - held;
    }

    /// <summary>Milliseconds until the next growth, or 0 while the clock stands.</summary>
    public ulong Remaining(long now, Refill refill) => Began == 0 ? 0 : (ulong)Math.Max(1, Began + refill.Interval - now);
}
