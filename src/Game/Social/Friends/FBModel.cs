/*
 * Keeps the player's friends and the gifts of energy between them, and raises events when they
 * change. RequestFacebookFriendsList fills FBFriends and goes on to RequestGifts, whose reply
 * rebuilds the other three dictionaries from it. Sending, asking and replying change these
 * dictionaries only once the server has answered. A claim is noted in Save.GiftClaims before it is
 * sent; Grant strikes the note and pays, whether it is called from the claim's own reply or from
 * SettleLostClaims after a later list.
 */
using Google.Protobuf;

namespace Dwellory;

/// <summary>
/// The player's friends and the gifts of energy between them. The server keeps the gifts; the energy is granted here.
/// </summary>
public sealed partial class FBModel() : ListModel<FBModel>(requestCooldown: 10)
{
    public sealed record FacebookFriend(FacebookManager.FacebookFriendInfoModel Info, int Order);

    public sealed record FacebookGift(Gift Gift, int Order);

    /// <summary>
    /// Ids sent for claiming and not answered yet. They are not sent twice and count towards the
    /// day's limit. The set lives only in memory, so after a restart the notes in Save.GiftClaims
    /// are open to SettleLostClaims.
    /// </summary>
    readonly HashSet<string> claimsInFlight = [];

    // A list that was on its way during a claim still names the gift.
    readonly HashSet<string> granted = [];

    public Dictionary<string, FacebookFriend> FBFriends { get; } = [];

    /// <summary>Who can still be sent a gift today.</summary>
    public Dictionary<string, FacebookFriend> FBFriendsSendingTo { get; } = [];

    /// <summary>Who can still be asked for one today.</summary>
    public Dictionary<string, FacebookFriend> FBFriendsAskingFor { get; } = [];

    /// <summary>Gifts and asks that wait for the player's answer.</summary>
    public Dictionary<string, FacebookGift> FBGifts { get; } = [];

    protected override void RequestList()
    {
        if (AccountManager.Instance.HasBindFacebook())
            RequestFacebookFriendsList();
    }

    /// <summary>Fetches the friends and then the gifts, unless it did so a moment ago.</summary>
    public void RequestFacebookFriendsList()
    {
        if (!IsRequestCooldownGood())
            return;
        EnterCooldown();
        FacebookManager.Instance.GetFBFriendInGame(friends =>
        {
            FBFriends.Clear();
            foreach (var (order, friend) in friends.Index())
                FBFriends[friend.Id] = new FacebookFriend(friend, order);
            // Has to come after FBFriends is filled, since the reply offers only the friends found
            // there for sending and asking.
            RequestGifts();
        });
    }

    public void RequestGifts() => Request<SListGifts>(new CListGifts(), reply =>
    {
        FBGifts.Clear();
        FBFriendsAskingFor.Clear();
        FBFriendsSendingTo.Clear();
        foreach (var (id, friend) in FBFriends)
            FBFriendsAskingFor[id] = FBFriendsSendingTo[id] = friend;
        var own = AccountManager.Instance.GetFacebookId();
        foreach (var (order, gift) in reply.Gifts.Index())
            if (gift.SenderFacebookId == own)
            {
                // Each friend starts in both dictionaries, and today's own entries strike them
                // out. Sent or Claimed means the player gave, so the receiver leaves
                // FBFriendsSendingTo; any other status counts as an ask and takes them out of
                // FBFriendsAskingFor. Entries of earlier days strike nobody.
                if (gift.IsToday)
                    (gift.GiftStatus is GiftStatus.Sent or GiftStatus.Claimed ? FBFriendsSendingTo : FBFriendsAskingFor)
                        .Remove(gift.ReceiverFacebookId);
            }
            else if (gift.ReceiverFacebookId == own
                && gift.GiftStatus is GiftStatus.Sent or GiftStatus.Asked && !granted.Contains(gift.GiftId))
                FBGifts[gift.GiftId] = new FacebookGift(gift, order);
        SettleLostClaims(reply.Gifts);
        Raise(new RefreshFriendMailEvent());
        Raise(new RefreshFacebookFriendsEvent());
        Raise(new RefreshMailboxVisible());
    });

    // ---- to friends

    public void SendGifts(IReadOnlyList<string> ids) => Approach(
        ids, new CSendGifts { TargetFacebookIds = { ids }, GiftInfo = new() }, RemoveFromSendingTo, new SenttoFriendGiftEvent(ids));

    public void AskGifts(IReadOnlyList<string> ids) => Approach(
        ids, new CAskGifts { TargetFacebookIds = { ids }, GiftInfo = new() }, RemoveFromAskingFor, new AskedforFriendGiftEvent(ids));

    public void SendAllGifts() => SendGifts([.. FBFriendsSendingTo.Keys]);
    public void AskAllGifts() => AskGifts([.. FBFriendsAskingFor.Keys]);
    [NotUsed] public bool IsCanSendingTo(string id) => FBFriendsSendingTo.ContainsKey(id);
    [NotUsed] public bool IsCanAskingFor(string id) => FBFriendsAskingFor.ContainsKey(id);
    public void RemoveFromSendingTo(string id) => FBFriendsSendingTo.Remove(id);
    public void RemoveFromAskingFor(string id) => FBFriendsAskingFor.Remove(id);

    /// <summary>
    /// An empty list sends nothing. The friends are struck off only when the server answers, so
    /// without an answer they can still be chosen.
    /// </summary>
    static void Approach(IReadOnlyList<string> ids, IMessage request, Action<string> remove, BaseEvent done)
    {
        if (ids.Count == 0)
            return;
        FacebookManager.Instance.SendRequest(ids);
        Request<IMessage>(request, _ =>
        {
            foreach (var id in ids)
                remove(id);
            Raise(done);
        });
    }

    // ---- from friends

    public void RemoveFromGifts(string giftId) => FBGifts.Remove(giftId);

    /// <summary>Takes the gifts, or none of them when that would be more than a day allows.</summary>
    public void ClaimGifts(IReadOnlyList<string> giftIds)
    {
        var ids = giftIds.Except(claimsInFlight).ToList();
        if (ids.Count == 0)
            return;
        var limit = Config.Common.GlobalConfig.FBFriendEnergyDailyClaimLimitation;
        // What is in flight counts as taken. With a limit of 5, 3 claimed today, 1 in flight and 2
        // chosen, the sum of 6 is over the limit and neither of the 2 is sent.
        if (ClaimedToday() + claimsInFlight.Count + ids.Count > limit)
        {
            var tip = $"{Texts.Get("&key.UI_gift_limit_tips_pre_text")} {limit} {Texts.Get("&key.UI_gift_limit_tips_after_text")}";
            Questions.Tell(new NoticeUIData { DescString = tip });
            return;
        }
        claimsInFlight.UnionWith(ids);
        // The note goes into the save before the request leaves, so that a claim whose answer
        // never comes can be settled later. Grant does nothing for an id without a note, and only
        // gifts held in FBGifts get one.
        foreach (var id in ids.Where(FBGifts.ContainsKey))
            Save.GiftClaims[id] = new(Time.UtcMilliseconds);
        Request<SClaimGifts>(new CClaimGifts { GiftIds = { ids } }, reply =>
        {
            claimsInFlight.ExceptWith(ids);
            foreach (var id in reply.GiftIds)
                Grant(id);
            // A note that is left means the reply did not name that gift; a fresh list lets
            // SettleLostClaims decide on it.
            if (ids.Exists(Save.GiftClaims.ContainsKey))
                RequestGifts();
        }, _ => claimsInFlight.ExceptWith(ids));
    }

    public void ReplyGifts(IReadOnlyList<string> giftIds)
    {
        if (giftIds.Count > 0)
            Request<SReplyGifts>(new CReplyGifts { GiftIds = { giftIds } }, reply =>
            {
                foreach (var id in reply.GiftIds)
                {
                    RemoveFromGifts(id);
                    Raise(new RepliedFriendGiftEvent(id));
                }
                Raise(new RefreshMailboxVisible());
            });
    }

    [NotUsed]
    public bool CheckIsHaveFriendGifts()
    {
        Raise(new RefreshMailboxVisible());
        return FBGifts.Count > 0;
    }

    /// <summary>There is something new in the friends' mail that can be answered or, within the day's limit, taken.</summary>
    public bool HasNewGifts
    {
        get
        {
            var canClaim = ClaimedToday() < Config.Common.GlobalConfig.FBFriendEnergyDailyClaimLimitation;
            return FBFriends.Count > 0 && FBGifts.Values.Any(held =>
                (canClaim || held.Gift.GiftStatus == GiftStatus.Asked) && !MailModel.Instance.GetIsReadStateById(held.Gift.GiftId));
        }
    }

    [NotUsed] public bool CheckIsNoReadHaveFriendGifts() => HasNewGifts;

    /// <summary>Puts a friend's picture under a node.</summary>
    public FriendHeadController? AddHead(Node? parent, string id)
    {
        if (parent is null || ResourcesManager.Instance.LoadResource<Template>(FriendHeadController.Template) is not { } template)
            return null;
        var head = template.Create(parent).Add<FriendHeadController>();
        head.HeadUrl = FacebookPicMgr.Instance.GetFacebookPicUrl(id);
        return head;
    }

    static int ClaimedToday()
    {
        // The count belongs to the day of LastAcceptEnergyTime and is set back in the save at the
        // first look on another day, so even reading HasNewGifts can write it.
        if (!Save.LastAcceptEnergyTime.IsToday(Time.UtcMilliseconds))
            Save.LastAcceptEnergyCount = 0;
        return Save.LastAcceptEnergyCount;
    }

    /// <summary>A claim whose answer got lost counts when the list shows that the server has taken it.</summary>
    void SettleLostClaims(IEnumerable<Gift> gifts)
    {
        // Claims in flight are left to their own reply. The ids are copied, because both branches
        // remove from Save.GiftClaims. A note that the list does not show as claimed is dropped
        // without paying.
        foreach (var id in Save.GiftClaims.Keys.Except(claimsInFlight).ToList())
            if (gifts.Any(gift => gift.GiftId == id && gift.GiftStatus == GiftStatus.Claimed))
                Grant(id);
            else
                Save.GiftClaims.Remove(id);
    }

    void Grant(string giftId)
    {
        // Striking the note first makes this pay once: a second call for the same id ends here.
        if (!Save.GiftClaims.Remove(giftId))
            return;
        granted.Add(giftId);
        EnergyModel.Instance.AddEnergy(1, new(ItemChangeReason.Social));
        // Must run before the time is set. With 5 accepted yesterday, ClaimedToday sets the count
        // back to 0 and this stores 1; with the time already moved to today it would store 6.
        Save.LastAcceptEnergyCount = ClaimedToday() + 1;
        Save.LastAcceptEnergyTime = Countdown.OfDay(Time.UtcMilliseconds);
        if (FBGifts.Remove(giftId, out var held))
            RemoveFromSendingTo(held.Gift.SenderFacebookId);
        Raise(new ClaimedFriendGiftEvent(giftId));
        Raise(new RefreshMailboxVisible());
    }
}
