using Dwellory.Tables;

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
    /// <summary>It has not begun while there is enough.</summary>
    public Countdown Began { get; set; }

    /// <summary>Returns how much has grown since the last time.</summary>
    public uint Run(long now, Refill refill, uint held)
    {
        Set(now, refill, held);
        var grown = held;
        while (refill.IsDue(grown) && Began.Since(now) >= refill.Interval)
        {
            grown = Math.Min(grown + refill.Amount, refill.Most);
            Began = Began.After(refill.Interval);
        }
        return grown - held;
    }

    /// <summary>Milliseconds until the next growth, or 0 when there is enough.</summary>
    public ulong Remaining(long now, Refill refill, uint held)
    {
        Set(now, refill, held);
        return Began.HasBegun ? (ulong)Math.Max(1, refill.Interval - Began.Since(now)) : 0;
    }

    void Set(long now, Refill refill, uint held)
    {
        if (!refill.IsDue(held))
            Began = default;
        else if (!Began.HasBegun)
            Began = new(now);
    }
}
