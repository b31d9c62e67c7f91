using Google.Protobuf;

namespace Dwellory;

/// <summary>The end of a visit, with all that was found: the game has rolled it, so the server can't tell it again.</summary>
public sealed record VisitClaim(string Trip, int Host, VisitFind[] Finds) : Claim
{
    /// <summary>What live events give for the visit.</summary>
    public EventDrop[] Drops { get; init; } = [];

    /// <summary>How reports name its end.</summary>
    public string Outcome { get; init; } = "";

    public override void Settle(ByteString reply)
    {
        Grant();
        SpinModule.Instance.ForgetOwedTrip(Trip);
        TaskProgressEvent.Book(EDailyTaskType.VISIT, 1);
        foreach (var drop in Drops)
            drop.Book(ItemChangeReason.Visit, Outcome);
    }

    public void Grant()
    {
        foreach (var (id, amount, dig, chest) in Finds)
            UserDataMoudule.Instance.AddResource(
                id, amount, new(ItemChangeReason.Visit) { data1 = chest, data2 = $"{dig}", data3 = $"{Host}" }, disEvent: true);
    }
}

/// <param name="Dig">Counted from 1.</param>
/// <param name="Chest">The id of the chest that held it, or empty.</param>
public sealed record VisitFind(int Id, int Amount, int Dig, string Chest);
