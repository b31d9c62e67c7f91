/*
 * Keeps the gifts between a player and their friends, and the invitations, in the player's state.
 * Send adds gifts and asks, while Claim and the reply to an ask both go through Answer, which
 * moves gifts that came from friends on to their next status. Invitations are counted by day and
 * end when no neighbour is left. Some methods change the state before their last check, and so
 * count on a refused request leaving the player as they were.
 */
using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;
using static TorvikSDK.Network.API.Protocol.SInviteFinished.Types;

namespace Dwellory.Server;

/// <summary>
/// Gifts between friends, and invitations. The energy itself is the game's: the server only says which gifts count.
/// </summary>
sealed class GiftRequests(Friends friends, GameTables tables, TimeProvider clock)
{
    public void AddTo(Dispatcher dispatcher)
    {
        dispatcher.Answer<CListGifts, SListGifts>(List);
        dispatcher.Answer<CSendGifts, SSendGifts>((player, request) =>
            Send<SSendGifts>(player, request.TargetFacebookIds, GiftStatus.Sent));
        dispatcher.Answer<CAskGifts, SAskGifts>((player, request) =>
            Send<SAskGifts>(player, request.TargetFacebookIds, GiftStatus.Asked));
        dispatcher.Answer<CClaimGifts, SClaimGifts>(Claim);
        dispatcher.Answer<CReplyGifts, SReplyGifts>((player, request) =>
            new SReplyGifts { GiftIds = { Answer(player, request.GiftIds, GiftStatus.Asked, GiftStatus.Helped) } });
        dispatcher.Answer<CInviteFinished, SInviteFinished>(FinishInvitation);
    }

    /// <summary>
    /// A player without a social id gets an empty list, not the refusal of Connected, since there
    /// is no id to put down as sender or receiver.
    /// </summary>
    SListGifts List(Player player, CListGifts request) => player.State.SocialId is not { Length: > 0 } own ? new() : new()
    {
        Gifts =
        {
            player.State.Gifts.Select(gift => new Gift
            {
                GiftId = gift.Id,
                SenderFacebookId = gift.IsFromPlayer ? own : $"{gift.Friend}",
                ReceiverFacebookId = gift.IsFromPlayer ? $"{gift.Friend}" : own,
                GiftStatus = gift.Status,
                IsToday = friends.IsToday(gift.Time),
                Expire = (ulong)(gift.Time.BeganAt(clock.Now()) + Friends.KeptFor),
            }),
        },
    };

    /// <summary>
    /// One gift and one ask for each friend and day. Whoever has had theirs is passed over: the answer may have got lost.
    /// </summary>
    TReply Send<TReply>(Player player, IEnumerable<string> targets, GiftStatus status) where TReply : new()
    {
        var state = Connected(player);
        foreach (var target in targets)
        {
            // One bad target refuses the whole request, including those before it in the list.
            if (!uint.TryParse(target, out var friend) || !Friends.Of(state).Contains(friend))
                throw new RequestRefused(ErrorCode.ParameterError, "no such friend");
            // Compares the kind, not the exact status: an ask that has been helped is still
            // today's ask to that friend, but does not stand in the way of a gift to them.
            if (!state.Gifts.Any(gift => gift.IsFromPlayer && gift.Friend == friend && friends.IsToday(gift.Time)
                    && IsAsk(gift.Status) == IsAsk(status)))
                friends.Add(state, friend, isFromPlayer: true, status);
        }
        return new TReply();

        static bool IsAsk(GiftStatus status) => status is GiftStatus.Asked or GiftStatus.Helped;
    }

    SClaimGifts Claim(Player player, CClaimGifts request)
    {
        // Only gifts that are still Sent are taken, so one claimed before does not count twice.
        var claimed = Answer(player, request.GiftIds, GiftStatus.Sent, GiftStatus.Claimed);
        // Counted after claiming, so the new ones are included. With a limit of 20, 18 from
        // earlier today and 3 now make 21, and none of the 3 is granted.
        var today = player.State.Gifts.Count(gift => gift.Status == GiftStatus.Claimed && friends.IsToday(gift.AnsweredAt));
        if (today > tables.Common.GlobalConfig.FBFriendEnergyDailyClaimLimitation)
            throw new RequestRefused(ErrorCode.ParameterError, "too many gifts today");
        return new SClaimGifts { GiftIds = { claimed } };
    }

    /// <summary>
    /// The status a gift must have now guards the step: an id that is unknown, already answered or
    /// of the player's own gift is passed over without an error.
    /// </summary>
    List<string> Answer(Player player, IEnumerable<string> ids, GiftStatus from, GiftStatus to) =>
    [
        .. friends.Answer(Connected(player), gift => !gift.IsFromPlayer && gift.Status == from && ids.Contains(gift.Id), to)
            .Select(gift => gift.Id),
    ];

    /// <summary>
    /// The player's own code comes in the name of a neighbour, who takes the invitation up: one a day, while any are left. Any
    /// other code only asks whether one would.
    /// </summary>
    SInviteFinished FinishInvitation(Player player, CInviteFinished request)
    {
        var state = player.State;
        if (request.InviteCode == $"{player.Id}" && Next() == DwelloryNext.Now)
            state.Invitations.Add(Countdown.OfDay(clock.Now()));
        // Asked again after the invitation was added, so the reply tells whether another would be
        // taken now.
        return new SInviteFinished { DwelloryNext = Next() };

        // Having nobody left comes first, or a player who invited the last neighbour today would
        // be told to try tomorrow.
        DwelloryNext Next() =>
            Friends.Of(state).Length >= Robots.Ids.Length ? DwelloryNext.NobodyLeft
            : state.Invitations.Any(friends.IsToday) ? DwelloryNext.Tomorrow
            : DwelloryNext.Now;
    }

    static PlayerState Connected(Player player) =>
        player.State.SocialId != "" ? player.State : throw new RequestRefused(ErrorCode.FacebookAuthExpireError, "not connected");
}
