/*
 * Checks what the server hands out by date and what players send in: seasons of live events,
 * letters, coupons, shared pictures and messages to support. Season.At is tested directly as a
 * calculation; the rest goes over HTTP through the client, village, Bag and Restart inherited from
 * Inhabited. Time passes only through village.Clock, so the dates are exact.
 */
using Dwellory.Tables;
using Google.Protobuf;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server.Tests;

public sealed class CalendarTests : Inhabited
{
    /// <summary>
    /// LiveEventConfig counts in seconds while Season answers in milliseconds, hence the factor
    /// 1000 further down.
    /// </summary>
    const int Day = (int)TimeSpan.SecondsPerDay;

    /// <summary>Days since the first of January 2026, and when the season of that moment starts.</summary>
    [Theory]
    [InlineData(0, 0, 2)]
    [InlineData(4.9, 0, 2)]
    [InlineData(5.9, 0, 2)]
    [InlineData(6, 1, 16)]
    [InlineData(31, 2, 30)]
    public void An_event_is_announced_until_its_rewards_are_over_and_then_the_next(double day, int round, int start)
    {
        var first = new DateTimeOffset(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);

        // Round 0 runs from day 2 to day 5, and after keeps it current for one more day. So day
        // 5.9 still gives round 0, while day 6 gives round 1, which starts on day 2 + 14 = 16.
        // Round 1 is over on day 20, so day 31 falls into round 2, which starts on day 30.
        var season = Season.At((first + TimeSpan.FromDays(day)).ToUnixTimeMilliseconds(), new LiveEventConfig { Begin = 2 * Day, Length = 3 * Day, Every = 14 * Day }, after: Day);

        Assert.Equal((round, (ulong)(first + TimeSpan.FromDays(start)).ToUnixTimeMilliseconds()), (season.Round, season.Start));
        // The extra day of after isn't part of the season: End stays three days behind Start.
        Assert.Equal(3ul * Day * 1000, season.End - season.Start);
    }

    [Fact]
    public async Task Events_come_with_their_tables_and_bundles()
    {
        var running = Assert.Single((await client.Ask<SGetResActivities>(new CGetResActivities())).Activities, activity => activity.ActivityId.StartsWith("streak"));

        Assert.Equal(("OPS_EVENT_TYPE_WIN_STREAK", """{"activityconfig":[]}"""), (running.ActivityType, running.Config));
        var now = (ulong)village.Clock.GetUtcNow().ToUnixTimeMilliseconds();
        // The start belongs to the event and the end doesn't. Rewards can still be had for a while
        // after the end.
        Assert.True(running.StartTime <= now && now < running.EndTime && running.EndTime < running.RewardEndTime);
        var file = Assert.Single(running.ResourcePath);
        Assert.StartsWith("ui_streak_", file);
        // Client.Web sends neither token nor encoded body, so bundles must be served to a plain
        // GET. GetStringAsync throws if the answer isn't a success.
        Assert.Equal("streak", await Client.Web.GetStringAsync($"{village.Server.Url}/android/activities/{running.ActivityId}/{file}", TestContext.Current.CancellationToken));
    }

    [Fact]
    public async Task A_letter_arrives_in_its_time_and_is_paid_once()
    {
        Assert.Empty((await client.Ask<SListMail>(new CListMail())).Mails);
        // Before its time a letter is not only hidden from the list but also refused when claimed
        // by its id.
        Assert.Equal(ErrorCode.HomeNoMailError, await client.Refusal(new CClaimMail { MailId = "hello" }));
        village.Clock.Pass(TimeSpan.FromDays(1));

        var letter = Assert.Single((await client.Ask<SListMail>(new CListMail())).Mails);
        Assert.Equal("Hello there", letter.LocaleMailInfos["en"].Title);
        // The letter came a day after the village began and has one more day to live.
        Assert.Equal((ulong)village.Clock.GetUtcNow().AddDays(1).ToUnixTimeMilliseconds(), letter.Expire);
        Assert.Equal(("Apple", 10u), (letter.Rewards[0].RewardType, letter.Rewards[0].RewardValue));
        await client.Ask<SClaimMail>(new CClaimMail { MailId = "hello" });
        // The repeated claim must succeed as well, since Ask fails on an error, yet the bag below
        // holds 10 and not 20. A repeated coupon, in contrast, is refused.
        await client.Ask<SClaimMail>(new CClaimMail { MailId = "hello" });

        Assert.Empty((await client.Ask<SListMail>(new CListMail())).Mails);
        // The reward named Apple is counted in the bag's FriendToken.
        Assert.Equal(10u, (await Bag()).FriendToken);
    }

    [Fact]
    public async Task A_coupon_counts_once()
    {
        var coupon = (await client.Ask<SClaimCoupon>(new CClaimCoupon { CouponId = "WELCOME" })).Coupon;

        Assert.Equal(("SpinEnergy", 50u), (coupon.Rewards[0].RewardType, coupon.Rewards[0].RewardValue));
        Assert.Equal(ErrorCode.CouponAlreadyClaimedError, await client.Refusal(new CClaimCoupon { CouponId = "WELCOME" }));
        Assert.Equal(ErrorCode.CouponNotExistsError, await client.Refusal(new CClaimCoupon { CouponId = "OTHER" }));
        // The 120 of a new player and the coupon's 50, once.
        Assert.Equal(170u, (await Bag()).SpinEnergy);
    }

    [Fact]
    public async Task A_shared_picture_has_an_address_that_the_player_can_reach()
    {
        var picture = new byte[] { 0xFF, 0xD8, 0xFF, 1, 2, 3 };
        // The same server under another host name. The address it returns must begin with the name
        // that the player used, as another one might not be reachable from the player's device.
        var url = village.Server.Url.Replace("127.0.0.1", "localhost");
        var address = (await new Client(url, village.Server.Secret) { Token = client.Token }.Ask<SUploadFile>(new CUploadFile { File = new() { FileType = "jpg", FileData = ByteString.CopyFrom(picture) } })).FileRul;

        Assert.StartsWith(url, address);
        using var answer = await Client.Web.GetAsync(address, TestContext.Current.CancellationToken);
        Assert.Equal(picture, await answer.Content.ReadAsByteArrayAsync(TestContext.Current.CancellationToken));
        Assert.Equal("image/jpeg", answer.Content.Headers.ContentType?.MediaType); // browsers show it
        // The type is the same as above but the bytes are text, so the label alone doesn't get a
        // file accepted.
        Assert.Equal(ErrorCode.ParameterError, await client.Refusal(new CUploadFile { File = new() { FileType = "jpg", FileData = ByteString.CopyFromUtf8("<script>") } }));
    }

    [Fact]
    public async Task What_players_write_is_kept()
    {
        // The PlayerId of 5 is a false sender; the last assertion sees that the server didn't keep
        // it.
        await client.Ask<SSendUserComplainMessage>(new CSendUserComplainMessage { Message = new UserComplainMessage { Message = "Pim ate my apples.", PlayerId = 5 } });
        await Restart();

        // The order matters: the check is true while the reply is unread, listing the messages
        // marks it as read, and the second check is false.
        Assert.True((await client.Ask<SCheckUserComplainMessage>(new CCheckUserComplainMessage())).Result);
        var messages = (await client.Ask<SListUserComplainMessage>(new CListUserComplainMessage())).Messages;
        var message = messages[0];
        Assert.Contains("/landing_page/support", messages[1].Message); // the reply
        Assert.False((await client.Ask<SCheckUserComplainMessage>(new CCheckUserComplainMessage())).Result);

        Assert.Equal("Pim ate my apples.", message.Message);
        Assert.NotEqual(5ul, message.PlayerId);
    }
}
