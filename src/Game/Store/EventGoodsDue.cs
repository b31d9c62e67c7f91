namespace Dwellory;

/// <summary>
/// Paid goods that only an event can use, and that came while the clock said that it wasn't on. It may have been wrong: they come as soon
/// as the event is on, and as diamonds when the clock says the same on another day.
/// </summary>
/// <param name="Event">From the purchase to the event's end.</param>
/// <param name="Day">Since 1970, on which they came.</param>
public sealed record EventGoodsDue(Proceeds[] Goods, Countdown Event, int Day) : Due
{
    static int Today => DayOf(Time.UtcMilliseconds);

    // The clock may have been corrected by some hours since the purchase. Events begin with a day.
    bool IsOn => Today >= DayOf(Event.Start) && Time.UtcMilliseconds < Event.Start + Event.Length;

    /// <summary>False when they can be granted at once.</summary>
    public static bool Keep(IEnumerable<Proceeds> goods, Countdown ofEvent)
    {
        var due = new EventGoodsDue([.. goods], ofEvent, Today);
        if (due.IsOn)
            return false;
        if (!Dues.Of<EventGoodsDue>().Any())
            Dues.Add(new RewardDue([], Reason: null, Text: "&key.UI_offer_event_off"));
        Dues.Add(due);
        return true;
    }

    public override Task Tell() => Task.CompletedTask;

    public override bool IsTold() => ActivityModel.Instance.HasList && (IsOn || Today != Day);

    // Told as a reward of its own, for the clock may change while the player looks at it.
    public override void Settle() => Dues.Add(new RewardDue(
        IsOn ? Goods : [.. UserDataMoudule.InDiamonds(Goods, static line => line.m_Amount)], ItemChangeReason.Iap));

    static int DayOf(long time) => (int)(time / TimeSpan.MillisecondsPerDay);
}
