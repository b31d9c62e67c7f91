/*
 * Follows a player through binding an account, giving, asking for and claiming gifts, and inviting
 * friends, and adds checks of an expired coupon and of a shared web page. The tests of gifts and
 * friends start with Bind, because gift requests of an unbound player are refused. Days and
 * minutes pass through the village's clock, so limits per day and expiry dates are reached without
 * waiting. What a request did is mostly read back through a second request, such as Gifts.
 */
using Google.Protobuf;
using TorvikSDK.Network.API.Protocol;
using static TorvikSDK.Network.API.Protocol.SInviteFinished.Types.DwelloryNext;

namespace Dwellory.Server.Tests;

public sealed class FriendTests : Inhabited
{
    /// <summary>
    /// A token is the device name, a colon and the checksum that a login of this device would
    /// carry, made with the server's secret. With "0" for the checksum it is refused.
    /// </summary>
    string TokenOf(string device) => $"{device}:{Client.Login(device, village.Server.Secret).Checksum}";

    /// <summary>
    /// The name has to be that of the device the village's player logged in with: a valid token of
    /// another device is refused too.
    /// </summary>
    Task<SBindFacebook> Bind() => client.Ask<SBindFacebook>(new CBindFacebook { FacebookToken = TokenOf("device") });

    async Task<List<Gift>> Gifts() => [.. (await client.Ask<SListGifts>(new CListGifts())).Gifts];

    [Fact]
    public async Task A_token_speaks_only_for_its_own_device()
    {
        Assert.Equal(ErrorCode.FacebookAuthExpireError, await client.Refusal(new CBindFacebook { FacebookToken = "device:0" }));
        Assert.Equal(
            ErrorCode.FacebookAlreadyBindedError, await client.Refusal(new CBindFacebook { FacebookToken = TokenOf("other") }));
        var bound = await Bind();

        // A new client without a login of its own gets to the same account by the token alone.
        // This happens before the unbinding, which then has to close gifts to the first client as
        // well.
        var login = await new Client(village.Server).Ask<SLogin>(new CLogin { FacebookToken = TokenOf("device") });
        await client.Ask<SUnbindFacebook>(new CUnbindFacebook());

        Assert.Equal((bound.FacebookId, ""), (login.FacebookId, bound.FacebookName));
        Assert.Empty(await Gifts());
        Assert.Equal(ErrorCode.FacebookAuthExpireError, await client.Refusal(new CSendGifts { TargetFacebookIds = { "1001" } }));

        // Who logs in with it is connected again.
        await new Client(village.Server).Ask<SLogin>(new CLogin { FacebookToken = TokenOf("device") });
        await client.Ask<SSendGifts>(new CSendGifts { TargetFacebookIds = { "1001" } });
    }

    [Fact]
    public async Task Only_gifts_for_this_player_in_the_right_state_count()
    {
        var own = (await Bind()).FacebookId;
        // Names 1001 twice on purpose. Of the five names in these three requests, three entries
        // remain with this player as sender: 1001, 1002, 1001.
        await client.Ask<SSendGifts>(new CSendGifts { TargetFacebookIds = { "1001", "1002", "1001" } });
        await client.Ask<SSendGifts>(new CSendGifts { TargetFacebookIds = { "1001" } });
        await client.Ask<SAskGifts>(new CAskGifts { TargetFacebookIds = { "1001" } });
        var gifts = await Gifts();
        var all = gifts.Select(gift => gift.GiftId).Append("unknown").ToList();
        // Holds the ids of what is addressed to this player, by status. ToLookup runs at once, so
        // the ids of the first day can still be used after the clock has moved on.
        var waiting = gifts.Where(gift => gift.ReceiverFacebookId == own).ToLookup(gift => gift.GiftStatus, gift => gift.GiftId);
        var first = waiting[GiftStatus.Sent].First();
        IMessage[] refused =
        [
            new CSendGifts { TargetFacebookIds = { "1002", "1009" } }, // a neighbour, but no friend
            new CAskGifts { TargetFacebookIds = { own } },
            new CClaimGifts { GiftIds = { all } }, // the village allows one a day
        ];
        foreach (var request in refused)
            Assert.Equal(ErrorCode.ParameterError, await client.Refusal(request));

        // A refusal is all or nothing: 1002 alone would have been a fair target, but no gift to it
        // may be left behind. Messages compare by value, so any changed field would show.
        Assert.Equal(gifts, await Gifts());
        var inAWeek = (ulong)village.Clock.GetUtcNow().AddDays(7).ToUnixTimeMilliseconds();
        Assert.All(gifts, gift => Assert.Equal((true, inAWeek), (gift.IsToday, gift.Expire)));
        Assert.Equal(["1001", "1002", "1001"], gifts.Where(gift => gift.SenderFacebookId == own).Select(gift => gift.ReceiverFacebookId));
        Assert.Single(waiting[GiftStatus.Asked]);
        // Here the ids that do not fit, even the unknown one, are passed over without an error,
        // and the answer names those that counted.
        Assert.Equal(waiting[GiftStatus.Asked], (await client.Ask<SReplyGifts>(new CReplyGifts { GiftIds = { all } })).GiftIds);
        // The same id twice counts once, and the third id does not count at all. Sent again, the
        // claim brings nothing but is no error.
        var claim = new CClaimGifts { GiftIds = { first, first, gifts[^2].GiftId } };
        Assert.Equal([first], (await client.Ask<SClaimGifts>(claim)).GiftIds);
        Assert.Empty((await client.Ask<SClaimGifts>(claim)).GiftIds);

        village.Clock.Pass(TimeSpan.FromDays(1));
        // Yesterday's gift is no longer of today but can still be claimed, since a new day brings
        // a new allowance.
        var second = waiting[GiftStatus.Sent].Last();
        Assert.False((await Gifts()).Single(gift => gift.GiftId == second).IsToday);
        Assert.Equal([second], (await client.Ask<SClaimGifts>(new CClaimGifts { GiftIds = { second } })).GiftIds);
        await client.Ask<SSendGifts>(new CSendGifts { TargetFacebookIds = { "1001" } });
        Assert.Equal(4, (await Gifts()).Count(gift => gift.SenderFacebookId == own));

        // Nine days have now passed since the start, two more than the seven until the gifts
        // expire.
        village.Clock.Pass(TimeSpan.FromDays(8));
        Assert.DoesNotContain(await Gifts(), gift => gift.GiftId == first);
    }

    [Fact]
    public async Task A_friend_who_is_asked_sends_something_within_ten_minutes()
    {
        await Bind();
        var friends = (await client.Ask<SGetFriends>(new CGetFriends())).PlayerInfoList.Select(friend => friend.FacebookId).ToList();
        var before = await Sent();
        // Every friend is asked at once, so after ten minutes the count must have grown by exactly
        // one gift for each of them.
        await client.Ask<SAskGifts>(new CAskGifts { TargetFacebookIds = { friends } });
        village.Clock.Pass(TimeSpan.FromMinutes(1));
        Assert.Equal(before, await Sent());
        village.Clock.Pass(TimeSpan.FromMinutes(9));
        Assert.Equal(before + friends.Count, await Sent());

        async Task<int> Sent() => (await Gifts()).Count(gift => friends.Contains(gift.SenderFacebookId) && gift.GiftStatus == GiftStatus.Sent);
    }

    [Fact]
    public async Task Only_the_own_code_brings_a_friend_and_only_while_there_are_neighbours()
    {
        var own = (await Bind()).FacebookId;
        var next = Now;
        // Returns the number of friends after the invitation and leaves the server's word on the
        // next one in next.
        async Task<int> Invite(string code)
        {
            next = (await client.Ask<SInviteFinished>(new CInviteFinished { InviteCode = code })).DwelloryNext;
            return (await client.Ask<SGetFriends>(new CGetFriends())).PlayerInfoList.Count;
        }

        // A tuple is evaluated from left to right, so next is read after both invitations and
        // belongs to the second.
        Assert.Equal((8, 8, Now), (await Invite(""), await Invite("5"), next));
        Assert.Equal((9, 9, Tomorrow), (await Invite(own), await Invite(own), next));
        // With one new friend a day, 9 become 24 after 15 days. The last two days and the call
        // below find nobody left.
        for (var day = 0; day < 17; day++)
        {
            village.Clock.Pass(TimeSpan.FromDays(1));
            await Invite(own);
        }
        Assert.Equal((24, NobodyLeft), (await Invite(own), next));
        Assert.All(
            (await client.Ask<SGetFriends>(new CGetFriends())).PlayerInfoList,
            friend => Assert.Equal($"{friend.PlayerId}", friend.FacebookId));
        Assert.NotEmpty((await client.Ask<SListMail>(new CListMail())).Mails);
    }

    [Fact]
    public async Task A_coupon_ends()
    {
        village.Clock.Pass(TimeSpan.FromDays(1));

        Assert.Equal(ErrorCode.CouponExpireError, await client.Refusal(new CClaimCoupon { CouponId = "WELCOME" }));
    }

    /// <summary>
    /// {0} stands for the server's own address. In the third case the link begins with that address
    /// but leads to another host, so comparing beginnings is not enough; in the fourth a quotation
    /// mark would end the attribute in the page.
    /// </summary>
    [Theory]
    [InlineData("name=%3Cscript%3E&msg=%3Cscript%3E&title=%3Cscript%3E", "<script>")]
    [InlineData("imgUrl=http://elsewhere/a.jpg", "elsewhere")]
    [InlineData("imgUrl={0}.elsewhere/a.jpg", "elsewhere")]
    [InlineData("imgUrl={0}/%22onerror=", "\"onerror")]
    public async Task A_page_takes_no_marks_and_no_foreign_picture_from_its_link(string query, string harm)
    {
        var url = village.Server.Url;

        var page = await Client.Web.GetStringAsync(
            $"{url}/landing_page/steal_share?{string.Format(query, url)}", TestContext.Current.CancellationToken);

        Assert.DoesNotContain(harm, page);
    }
}
