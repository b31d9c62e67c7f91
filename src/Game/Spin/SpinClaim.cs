using Google.Protobuf;
using static TorvikSDK.Network.API.Protocol.Reel.Types;

namespace Dwellory;

/// <summary>A spin, with what was on the wheel: the answer only names the slot.</summary>
public sealed record SpinClaim(int Bet, SpinPrize[] Slots) : Claim
{
    public override void Settle(ByteString reply)
    {
        var result = SSpin.Parser.ParseFrom(reply);
        if (Slots.ElementAtOrDefault((int)result.ReelOffset) is { } prize)
            SpinModule.Instance.Pay(prize, Bet, (int)result.GemCount);
    }
}

public sealed record SpinPrize(SpinRewardType Kind, int Count)
{
    public static SpinPrize Of(ReelElement slot) => new(slot.Kind, (int)slot.ItemCount);
}
