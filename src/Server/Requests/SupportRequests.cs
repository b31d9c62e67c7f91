/*
 * Files what a player writes in that player's own state and hands uploaded pictures to Pictures.
 * Accepted messages are held as serialized bytes in Complaints and parsed again for each listing.
 * HasUnreadReply links the handlers: the first message raises it, the check only reads it, and
 * listing clears it.
 */
using Dwellory.Tables;
using Google.Protobuf;
using TorvikSDK.Network.API.Protocol;
using static TorvikSDK.Network.API.Protocol.UserComplainMessage.Types;

namespace Dwellory.Server;

/// <summary>What players write to support and what they show to others. Nobody reads it, and the one reply says so.</summary>
sealed class SupportRequests(GameTables tables, Pictures pictures, Pages pages, TimeProvider clock)
{
    const int MostComplaints = 100, LongestComplaint = 4000, MostComplaintBytes = 20_000;

    public void AddTo(Dispatcher dispatcher)
    {
        dispatcher.Answer<CSendUserComplainMessage, SSendUserComplainMessage>(Write);
        dispatcher.Answer<CListUserComplainMessage, SListUserComplainMessage>(List);
        dispatcher.Answer<CCheckUserComplainMessage, SCheckUserComplainMessage>((player, _) =>
            new() { Result = player.State.HasUnreadReply });
        dispatcher.Answer<CUploadFile, SUploadFile>(KeepPicture);
    }

    SSendUserComplainMessage Write(Player player, CSendUserComplainMessage request)
    {
        // The text limit leaves the message's other fields unbounded, so the size of the whole
        // message is limited, too.
        if (request.Message is not { Message.Length: > 0 and <= LongestComplaint } message
            || message.CalculateSize() > MostComplaintBytes)
            throw new RequestRefused(ErrorCode.ParameterError, "no message, or too long");
        // These three fields are overwritten, so what the client sent in them isn't kept.
        message.PlayerId = (ulong)player.Id;
        message.CreatedAt = (ulong)clock.Now();
        message.MessageType = MessageType.Complain;
        // Must come before the append, as the count is 0 only until the first message is stored.
        player.State.HasUnreadReply |= player.State.Complaints.Count == 0;
        // With 100 held, the last 99 and the new one stay, and the oldest goes.
        player.State.Complaints = [.. player.State.Complaints.TakeLast(MostComplaints - 1), message.ToByteArray()];
        return new SSendUserComplainMessage();
    }

    // The reply is written anew each time, because its link holds for one run.
    SListUserComplainMessage List(Player player, CListUserComplainMessage request)
    {
        player.State.HasUnreadReply = false;
        var list =
            new SListUserComplainMessage { Messages = { player.State.Complaints.Select(UserComplainMessage.Parser.ParseFrom) } };
        // The reply goes right after the oldest message still held and takes its time; an empty
        // list gets none.
        if (list.Messages is [var first, ..])
            list.Messages.Insert(1, new UserComplainMessage
            {
                MessageType = MessageType.Reply,
                CreatedAt = first.CreatedAt,
                Message = $"{tables.Locales.GetLocalString(LocaleConfigManager.KeyOf("&key.support_reply"), "en")} {pages.AddressOf("support")}",
            });
        return list;
    }

    /// <summary>
    /// A missing file is passed on as an empty array, and null from Add refuses the request.
    /// </summary>
    SUploadFile KeepPicture(Player player, CUploadFile request) => new()
    {
        FileRul = pictures.Add(request.File?.FileData.ToByteArray() ?? [])
            ?? throw new RequestRefused(ErrorCode.ParameterError, "no picture"),
    };
}
