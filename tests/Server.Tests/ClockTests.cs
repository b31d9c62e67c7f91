/*
 * Checks that a player loses and gains nothing when the clock is wrong for one start, and that
 * files which store moments instead of countdowns are still understood. The first test plays a
 * day, moves village.Clock away and back with a restart each time, and then follows the normal
 * course of days. The second rewrites a player's file while the server is down. Both use ClaimAll
 * to see whether the day's claims are free.
 */
using System.Text.Json.Nodes;
using Dwellory.Tests;
using Google.Protobuf;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server.Tests;

/// <summary>The computer's clock is wrong for one start of the game.</summary>
public sealed class ClockTests : Inhabited
{
    /// <summary>Each can be had once a day.</summary>
    static readonly IMessage[] daily =
    [
        new CClaimShopDaily { ShopItemId = 4 },
        new CClaimAdBonus { AdPlace = 0, BonusTimes = 4 },
    ];

    [Theory]
    [InlineData(1)]
    [InlineData(24 * 10)]
    [InlineData(24 * 400)]
    [InlineData(24 * -10)]
    public async Task One_wrong_start_stops_prolongs_and_refuses_nothing(int hours)
    {
        village.AllowsCheats = true;
        await Restart();
        // With a clock that will be slow, the day is played at the right time. With a fast one, it
        // is played below while the clock is ahead. Either way the server meets times later than
        // the clock it next sees: for 24 hours, the claims lie a day in the future after the
        // return.
        if (hours < 0)
            await PlayFirstDay();
        village.Clock.Pass(TimeSpan.FromHours(hours));
        await Restart();
        if (hours > 0)
            await PlayFirstDay();
        // Has the player seen by the server while the clock is wrong, also where nothing is played
        // then.
        await Bag();
        village.Clock.Pass(TimeSpan.FromHours(-hours));
        await Restart();

        // What was had today is not to be had again.
        Assert.Equal([ErrorCode.DwelloryAlreadyClaimedError, ErrorCode.DwelloryAlreadyClaimedError], await ClaimAll());
        // PlayFirstDay left exactly 60, so neither the jump nor the refused claims changed the
        // energy.
        Assert.Equal(60u, (await Bag()).SpinEnergy);
        // Nobody stays as long as it takes to grow.
        for (var visit = 0; visit < 4; visit++)
        {
            village.Clock.Pass(TimeSpan.FromMinutes(3));
            await Restart();
            await Bag();
        }
        // Four visits of 3 minutes make 12 minutes and bring 10 energy, so the time towards the
        // next growth survives the restarts.
        Assert.Equal(70u, (await Bag()).SpinEnergy);
        Assert.Contains((await client.Ask<SListGifts>(new CListGifts())).Gifts, gift => gift.GiftStatus == GiftStatus.Helped);
        village.Clock.Pass(TimeSpan.FromHours(4));
        Assert.NotEmpty((await client.Ask<SNewsList>(new CNewsList())).NewsList);

        // With the 12 minutes and the 4 hours this is a little over 25 hours since the clock was
        // put right, enough for the daily claims and the letter.
        village.Clock.Pass(TimeSpan.FromHours(21));
        Assert.Single((await client.Ask<SListMail>(new CListMail())).Mails);
        Assert.Equal([ErrorCode.Success, ErrorCode.Success], await ClaimAll());

        // The day comes that the clock once showed.
        village.Clock.Pass(TimeSpan.FromHours(Math.Max(24, hours - 24)));
        // For 240 hours the clock moves on by 216, in all some 241 since the return, just past the
        // moment it once showed. For small or negative values it moves by 24, so that the claims
        // are free again.
        Assert.Equal([ErrorCode.Success, ErrorCode.Success], await ClaimAll());
    }

    /// <summary>A plain number would stand by what a wrong clock once said.</summary>
    [Fact]
    public void Every_time_that_the_server_keeps_is_a_countdown() =>
        Assert.Empty(StoredNumbers.In(typeof(PlayerState)));

    /// <summary>The times of a player's file as they were stored before.</summary>
    [Fact]
    public async Task A_file_of_ends_and_days_keeps_its_meaning()
    {
        await client.Ask<SUnlockFriendTree>(new CUnlockFriendTree());
        var file = Assert.Single(Directory.GetFiles(Path.Combine(village.DataFolder, "players"), "*.json"));
        // The file is changed only while no server runs, and the next one reads the changed text.
        await village.Server.DisposeAsync();
        var now = village.Clock.Now();
        var state = JsonNode.Parse(File.ReadAllText(file))!.AsObject();
        // The countdown gives way to a fixed end, one minute from now in milliseconds.
        state["Sessions"]![0]!.AsObject().Remove("Life");
        state["Sessions"]![0]!["Expires"] = now + 60_000;
        state.Remove("CallPause");
        state["NextCall"] = now + 60_000;
        // Dividing by the milliseconds of a day gives the number of the day. The keys are the shop
        // item and the video place in daily, and 4 videos are the full limit.
        state["DailyDealsPaid"] = new JsonObject { ["4"] = now / 86_400_000 };
        state["VideosPaid"] = new JsonObject { ["0"] = new JsonObject { ["Day"] = now / 86_400_000, ["Times"] = 4 } };
        File.WriteAllText(file, state.ToJsonString());
        await village.Open();
        client = new Client(village.Server) { Token = client.Token };

        Assert.Equal([ErrorCode.DwelloryAlreadyClaimedError, ErrorCode.DwelloryAlreadyClaimedError], await ClaimAll());
        Assert.Empty((await client.Ask<SNewsList>(new CNewsList())).NewsList);
        village.Clock.Pass(TimeSpan.FromSeconds(59));
        // After 59 seconds the session still holds, as Bag fails on a refusal. At 60 it is over,
        // the end itself not included.
        await Bag();
        village.Clock.Pass(TimeSpan.FromSeconds(1));
        Assert.Equal(ErrorCode.TokenExpireError, await client.Refusal(new CNewsList()));
        client = await village.Enter();
        // The call was due at the same 60 seconds and has now come. The player logs in again
        // because the old token has just ended.
        Assert.Single((await client.Ask<SNewsList>(new CNewsList())).NewsList);
        // Half a day is enough here: the old entries name a day, and that day is over.
        village.Clock.Pass(TimeSpan.FromHours(12));
        Assert.Equal([ErrorCode.Success, ErrorCode.Success], await ClaimAll());
    }

    /// <summary>
    /// Needs a server that allows cheats. It replaces client with a new player, so later steps of
    /// the test go on as that player.
    /// </summary>
    async Task PlayFirstDay()
    {
        client = await village.Enter("new");
        var proof = Client.Login("new", village.Server.Secret).Checksum;
        await client.Ask<SBindFacebook>(new CBindFacebook { FacebookToken = $"new:{proof}" });
        await client.Ask<SAskGifts>(new CAskGifts { TargetFacebookIds = { "1001" } });
        await client.Ask<SUnlockFriendTree>(new CUnlockFriendTree());
        Assert.Equal([ErrorCode.Success, ErrorCode.Success], await ClaimAll());
        var energy = (int)(await Bag()).SpinEnergy;
        // The difference is negative if more than 60 is held: 210 gives -150. The cast to int
        // above is needed, since unsigned numbers would wrap around.
        await client.Ask<SDwelloryDebug>(new CDwelloryDebug { DebugType = DebugType.AddSpinEnergy, DebugValue = 60 - energy });
    }

    /// <summary>
    /// Sends the claims one after the other and answers in the order of daily. Those that succeed
    /// are used up for the day.
    /// </summary>
    async Task<List<ErrorCode>> ClaimAll()
    {
        List<ErrorCode> answers = [];
        foreach (var claim in daily)
            answers.Add(await client.Refusal(claim));
        return answers;
    }
}
