using Google.Protobuf;
using TorvikSDK.Network.API;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>A claim that was done, with its answer as a message of the protocol.</summary>
/// <param name="Apples">What it has cost, if that was all it did.</param>
sealed record Receipt(string Claim, string Request, byte[] Reply, uint Apples);

/// <summary>A request that pays or costs bears the name of its claim, and is done once however often it comes.</summary>
static class Receipts
{
    const int MostKept = 64, LongestName = 64;

    /// <summary>Does a request, or gives the answer that it has had, with the bag of now.</summary>
    public static IMessage Once(PlayerState player, IMessage request, Func<IMessage> answer)
    {
        if (MessageTypes.Get(request, nameof(CSpin.DwelloryClaim)) is not string { Length: > 0 } claim)
            return answer();
        if (claim.Length > LongestName)
            throw new RequestRefused(ErrorCode.ParameterError, "too long");

        var name = request.Descriptor.Name;
        if (player.Receipts.Find(receipt => (receipt.Claim, receipt.Request) == (claim, name)) is { } done)
        {
            var again = MessageTypes.Find(MessageTypes.ReplyOf(name))!.ParseFrom(done.Reply);
            if (MessageTypes.Get(again, nameof(Bag)) is not null)
                MessageTypes.Set(again, nameof(Bag), player.Purse.ToBag());
            return again;
        }
        var reply = answer();
        var apples = (request as CUseFriendToken)?.Count ?? 0;
        player.Receipts = [.. player.Receipts.TakeLast(MostKept - 1), new Receipt(claim, name, reply.ToByteArray(), apples)];
        return reply;
    }

    /// <summary>
    /// The answers to those claims that were done. Apples come back instead: the game has not built what they were spent on.
    /// </summary>
    public static Dictionary<string, ByteString> Recall(PlayerState player, IEnumerable<string> claims)
    {
        Dictionary<string, ByteString> answers = [];
        foreach (var receipt in player.Receipts.FindAll(receipt => claims.Contains(receipt.Claim)))
        {
            if (receipt.Apples == 0)
                answers[receipt.Claim] = ByteString.CopyFrom(receipt.Reply);
            else if (player.Receipts.Remove(receipt))
                player.Purse.PayCoins(receipt.Apples);
        }
        return answers;
    }
}
