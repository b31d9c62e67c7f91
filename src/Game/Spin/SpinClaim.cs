using System.Text.Json.Serialization;
using Google.Protobuf;

namespace Dwellory;

/// <summary>A spin, with what was on the wheel: the answer only names the slot.</summary>
public sealed record SpinClaim(int Bet, SpinPrize[] Slots) : Claim
{
    public static readonly IReadOnlyDictionary<EActivityType, int> NoDrops = new Dictionary<EActivityType, int>();

    /// <summary>What live events have added, once the spin is settled.</summary>
    [JsonIgnore]
    public Dictionary<EActivityType, int> Dropped { get; } = [];

    public override void Settle(ByteString reply)
    {
        var result = SSpin.Parser.ParseFrom(reply);
        TaskProgressEvent.Book(EDailyTaskType.SPIN, 1);
        if (Slots.ElementAtOrDefault((int)result.ReelOffset) is not { } prize)
            return;
        SpinModule.Instance.Pay(prize, Bet, (int)result.GemCount);
        foreach (var drop in prize.Drops)
            Dropped[drop.Event] = drop.Book(ItemChangeReason.Spin);
        foreach (var activity in GameMain.App.SpinMgr.Activities)
            activity.OnSpinDecided(prize.Kind, Bet);
    }
}

public sealed record SpinPrize(SpinRewardType Kind, int Count)
{
    public EventDrop[] Drops { get; init; } = [];

    /// <summary>A slot of the wheel as it is now.</summary>
    public static SpinPrize Of(Reel.Types.ReelElement slot, int index) => new(slot.Kind, (int)slot.ItemCount)
    {
        Drops = [.. GameMain.App.SpinMgr.Activities.Select(activity => activity.DropOn(index)).OfType<EventDrop>()],
    };
}
