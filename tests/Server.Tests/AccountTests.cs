/*
 * Drives logins, sessions and saves of a running server over HTTP, one freshly founded village per
 * test. xUnit awaits InitializeAsync before the test body and DisposeAsync after it. The tests
 * speak through Client, carry the login's token over by hand, and move village.Clock or restart
 * the server to see what outlives time and restarts.
 */
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server.Tests;

public sealed class AccountTests : IAsyncLifetime
{
    /// <summary>
    /// Filled by InitializeAsync, since a constructor can't await; null! just quiets the compiler
    /// until then.
    /// </summary>
    Village village = null!;

    public async ValueTask InitializeAsync() => village = await Village.Found();
    public ValueTask DisposeAsync() => village.DisposeAsync();

    [Fact]
    public async Task A_first_start_makes_a_player_who_is_still_there_after_a_restart()
    {
        // This client has no token yet. The three requests below succeed without one, while the
        // heartbeat is refused.
        var client = new Client(village.Server);
        Assert.Equal("""{"google":0}""", (await client.Ask<SGetConfig>(new CGetConfig { Route = "minSupportAppVer" })).Config.Json);
        await client.Ask<SListAnnouncements>(new CListAnnouncements());
        await client.Ask<SSendEvents>(new CSendEvents());
        Assert.Equal(ErrorCode.TokenExpireError, await client.Refusal(new CHeartBeat()));

        var login = await client.Ask<SLogin>(Client.Login("device", village.Server.Secret));
        client.Token = login.Token;
        Assert.True(login is { PlayerId: > 0 and < int.MaxValue, Expire: > 0, HasLegacy: false });
        Assert.Equal(ErrorCode.ProfileNotExistsError, await client.Refusal(new CGetProfile()));
        var save = new string('1', 5000);
        await client.Ask<SCreateProfile>(new CCreateProfile { Profile = new Profile { Json = save, Version = 3 } });
        Assert.Equal(120u, (await client.Ask<SSyncBagData>(new CSyncBagData())).Bag.SpinEnergy);

        await village.Restart();
        // Client takes the address and the secret when it is built, so it is built anew after the
        // restart. Its token comes from before, which shows that the session was stored.
        client = new Client(village.Server) { Token = login.Token };

        // The exact match needs a clock that stands still unless a test moves it.
        Assert.Equal((ulong)village.Clock.GetUtcNow().ToUnixTimeMilliseconds(), (await client.Ask<SHeartBeat>(new CHeartBeat())).Timestamp);
        await client.Ask<SGetProfile>(new CGetProfile { OldVersion = 3 });
        Assert.Equal(login.PlayerId, (await client.Ask<SLogin>(Client.Login("device", village.Server.Secret))).PlayerId);
    }

    [Fact]
    public async Task Two_devices_with_one_identity_learn_of_each_others_saves()
    {
        // Both calls enter with the same default device, so the two clients have separate logins
        // but share one player and one save.
        var (home, away) = (await village.Enter(), await village.Enter());
        await home.Ask<SCreateProfile>(new CCreateProfile { Profile = new Profile { Json = "1", Version = 1 } });

        Assert.Equal(ErrorCode.ProfileExistsError, await away.Refusal(new CCreateProfile { Profile = new Profile { Json = "2", Version = 1 } }));
        var updated = await home.Ask<SUpdateProfile>(new CUpdateProfile { Profile = new Profile { Json = "3", Version = 2 }, OldVersion = 1 });
        Assert.Equal(2u, updated.Profile.Version);

        // The save is at version 2 by now, so an OldVersion of 1 is refused, and the higher new
        // version 7 doesn't help. Try is needed here because the refusal carries the held save:
        // Ask would fail on the error and Refusal would drop the reply.
        var (error, held) = await away.Try<SUpdateProfile>(new CUpdateProfile { Profile = new Profile { Json = "4", Version = 7 }, OldVersion = 1 });
        Assert.Equal(ErrorCode.ProfileVersionConflictionError, error);
        Assert.Equal(new Profile { Json = "3", Version = 2 }, held.Profile);
    }

    [Fact]
    public async Task An_old_login_is_renewed_but_not_by_everybody()
    {
        var client = new Client(village.Server);
        var login = await client.Ask<SLogin>(Client.Login("device", village.Server.Secret));
        client.Token = login.Token;
        village.Clock.Pass(TimeSpan.FromDays(31));

        Assert.Equal(ErrorCode.TokenExpireError, await client.Refusal(new CHeartBeat()));
        // Three refresh tokens that must fail alike: the access token, one with an id that no
        // player here has, and one with the right id but a wrong rest.
        foreach (var unknown in (string[])[login.Token, "999999.lost", $"{login.PlayerId}.of-another-server"])
            Assert.Equal(ErrorCode.TokenExpireError, await client.Refusal(new CLogin { RefreshToken = unknown }));
        client.Token = (await client.Ask<SLogin>(new CLogin { RefreshToken = login.RefreshToken })).Token;

        await client.Ask<SHeartBeat>(new CHeartBeat());
        // The clock stands still during these ten logins of the same device, so it isn't age that
        // makes the renewed token fail at the end.
        for (var others = 0; others < 10; others++)
            await client.Ask<SLogin>(Client.Login("device", village.Server.Secret));
        Assert.Equal(ErrorCode.RefreshTokenExpireError, await client.Refusal(new CLogin { RefreshToken = login.RefreshToken }));
        Assert.Equal(ErrorCode.TokenExpireError, await client.Refusal(new CHeartBeat()));
    }

    /// <summary>Logins whose proof is wrong or can't be checked here.</summary>
    public static TheoryData<CLogin, ErrorCode> Refused => new()
    {
        { Client.Login("device", "another secret"), ErrorCode.ChecksumError },
        { new CLogin(), ErrorCode.ParameterError },
        { new CLogin { FacebookToken = "me" }, ErrorCode.FacebookAuthExpireError },
        { new CLogin { AppleIdentityToken = "me" }, ErrorCode.AppleIdAuthExpireError },
        { new CLogin { Email = "me", Password = "me" }, ErrorCode.ParameterError },
    };

    /// <summary>
    /// The client has no token, so the answer rests on the login alone. The first row hashes the
    /// device with a wrong secret and so fails the checksum; the others bring no device at all.
    /// </summary>
    [Theory, MemberData(nameof(Refused))]
    public async Task Nobody_is_believed_without_proof(CLogin login, ErrorCode error) => Assert.Equal(error, await new Client(village.Server).Refusal(login));

    [Fact]
    public async Task The_address_and_the_secret_are_for_the_owner_alone()
    {
        var file = Path.Combine(village.DataFolder, "server.json");

        // Compares the whole text, so the order of the two keys and the absence of spaces count
        // too.
        Assert.Equal($$"""{"url":"{{village.Server.Url}}","secret":"{{village.Server.Secret}}"}""", await File.ReadAllTextAsync(file, TestContext.Current.CancellationToken));
        // File.GetUnixFileMode throws on Windows, hence the condition.
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        // The first server still runs on this folder, so opening a second one there must fail.
        await Assert.ThrowsAsync<FolderException>(village.Open);
    }
}
