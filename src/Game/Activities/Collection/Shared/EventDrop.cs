namespace Dwellory;

/// <summary>
/// What a live event gives for a spin, a visit or a steal. It stands in the claim with the name of its run, and so it is booked
/// with the prize, whatever has become of the event meanwhile.
/// </summary>
/// <param name="Run">The purse that takes it, by the name that the event has for it.</param>
public sealed record EventDrop(EActivityType Event, string Run, DropRange Range)
{
    /// <summary>Books it and tells how much it was.</summary>
    public int Book(ItemChangeReason reason, string detail = "")
    {
        var amount = Range.Roll();
        ActivityModel.Instance.ModelOf<ICollectionActivity>(Event)?.Book(Run, amount, reason, detail);
        return amount;
    }
}

/// <summary>An amount that is still to be drawn: from the least up to, but not including, the most, and then times a factor.</summary>
public sealed record DropRange(int Least, int Most, float Factor = 1)
{
    public static DropRange Exactly(int amount) => new(amount, amount);

    public int Roll() => (int)MathF.Floor(Factor * Stage.Random.Next(Least, Most));
}
