/*
 * Declares the events by which the social code tells its listeners that lists changed or that the
 * server agreed to something. FBModel raises those about friends' gifts, and the invite window
 * plays its sound on two of them.
 */
namespace Dwellory;

public sealed class RefreshFriendMailEvent() : BaseEvent("REFRESH_FRIEND_MAIL");

public sealed class RefreshFacebookFriendsEvent() : BaseEvent("REFRESH_FACEBOOK_FRIENDS");

public sealed class RefreshMailboxVisible() : BaseEvent("REFRESH_MAILBOX_VISIBLE");

public sealed class RefreshSystemMailEvent() : BaseEvent("REFRESH_SYSTEM_MAIL");

public sealed class SenttoFriendGiftEvent(IEnumerable<string> ids) : BaseEvent("SENTTO_FRIEND_GIFT")
{
    /// <summary>
    /// Copied when the event is made, which is before the request is answered, so later changes to
    /// the caller's list don't show.
    /// </summary>
    [NotUsed] public List<string> FacebookIds { get; } = [.. ids];
}

public sealed class AskedforFriendGiftEvent(IEnumerable<string> ids) : BaseEvent("ASKEDFOR_FRIEND_GIFT")
{
    [NotUsed] public List<string> FacebookIds { get; } = [.. ids];
}

public sealed class ClaimedFriendGiftEvent(string giftId) : BaseEvent("CLAIMED_FRIEND_GIFT")
{
    public string GiftId => giftId;
}

public sealed class RepliedFriendGiftEvent(string giftId) : BaseEvent("REPLIED_FRIEND_GIFT")
{
    [NotUsed] public string GiftId => giftId;
}

public sealed class ClaimedSystemMailRewardEvent(string mailId) : BaseEvent("CLAIMED_SYSTEM_MAIL_REWARD")
{
    [NotUsed] public string MailId => mailId;
}
