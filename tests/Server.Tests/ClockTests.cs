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
        if (hours < 0)
            await PlayFirstDay();
        village.Clock.Pass(TimeSpan.FromHours(hours));
        await Restart();
        if (hours > 0)
            await PlayFirstDay();
        await Bag();
        village.Clock.Pass(TimeSpan.FromHours(-hours));
        await Restart();

        // What was had today is not to be had again.
        Assert.Equal([ErrorCode.DwelloryAlreadyClaimedError, ErrorCode.DwelloryAlreadyClaimedError], await ClaimAll());
        Assert.Equal(60u, (await Bag()).SpinEnergy);
        village.Clock.Pass(TimeSpan.FromMinutes(10));
        Assert.Equal(70u, (await Bag()).SpinEnergy);
        Assert.Contains((await client.Ask<SListGifts>(new CListGifts())).Gifts, gift => gift.GiftStatus == GiftStatus.Helped);
        village.Clock.Pass(TimeSpan.FromHours(4));
        Assert.NotEmpty((await client.Ask<SNewsList>(new CNewsList())).NewsList);

        village.Clock.Pass(TimeSpan.FromHours(21));
        Assert.Single((await client.Ask<SListMail>(new CListMail())).Mails);
        Assert.Equal([ErrorCode.Success, ErrorCode.Success], await ClaimAll());

        // The day comes that the clock once showed.
        village.Clock.Pass(TimeSpan.FromHours(Math.Max(24, hours - 24)));
        Assert.Equal([ErrorCode.Success, ErrorCode.Success], await ClaimAll());
    }

    /// <summary>A plain number would stand by what a wrong clock once said.</summary>
    [Fact]
    public void Every_time_that_the_server_keeps_is_a_countdown() =>
        Assert.Empty(StoredNumbers.In(typeof(PlayerState)));

    async Task PlayFirstDay()
    {
        client = await village.Enter("new");
        await client.Ask<SBindFacebook>(new CBindFacebook { FacebookToken = $"new:{Client.Login("new", village.Server.Secret).Checksum}" });
        await client.Ask<SAskGifts>(new CAskGifts { TargetFacebookIds = { "1001" } });
        await client.Ask<SUnlockFriendTree>(new CUnlockFriendTree());
        Assert.Equal([ErrorCode.Success, ErrorCode.Success], await ClaimAll());
        var energy = (int)(await Bag()).SpinEnergy;
        await client.Ask<SDwelloryDebug>(new CDwelloryDebug { DebugType = DebugType.AddSpinEnergy, DebugValue = 60 - energy });
    }

    async Task<List<ErrorCode>> ClaimAll()
    {
        List<ErrorCode> answers = [];
        foreach (var claim in daily)
            answers.Add(await client.Refusal(claim));
        return answers;
    }
}
