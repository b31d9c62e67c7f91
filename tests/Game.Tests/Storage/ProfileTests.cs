/*
 * Drives the upload and download of the save against a fake server with one profile, and checks
 * when copies travel, when two copies count as a conflict, and which one survives. The tests
 * change fields of the save, let time pass with Play so that answers arrive, and then look at the
 * server's profile, its upload count and Save.InConflict. Restart or Start begins the game anew on
 * a store, and a further Login asks the server again.
 */
using Dwellory.Tools;

namespace Game.Tests.Storage;

public sealed class ProfileTests : SavedGame
{
    /// <summary>
    /// Gets one entry for each login that has been answered, across restarts within a test. A login
    /// that waits for the player's choice shows as a missing entry.
    /// </summary>
    readonly List<bool> answers = [];

    /// <summary>
    /// The fake server posts its answers for later instead of calling back inside Send, so without
    /// the play no answer would be there yet.
    /// </summary>
    void Login()
    {
        Save.GetOrCreateProfile(answers.Add);
        Play(0.3);
    }

    [Fact]
    public void The_server_gets_a_copy_at_the_first_login_and_every_half_minute_of_play()
    {
        Cook.HomeLevel = 3;
        Login();
        Assert.Equal([true], answers);
        Assert.Contains("\"homeLevel\":3", server.Profile!.Json);

        Play(65); // the device record is complete by now
        // The baseline for the counts below: 65 more seconds without a change must add no upload.
        var uploads = server.Uploads;
        Play(65);
        Assert.Equal(uploads, server.Uploads);

        // The last upload is long past, so level 4 goes up soon. Level 5 comes 0.2 later and has
        // to wait for the half minute to end: after 25 more there is one new upload, after 35
        // there are two.
        Cook.HomeLevel = 4;
        Play(0.2);
        Cook.HomeLevel = 5;
        Play(25);
        Assert.Equal(uploads + 1, server.Uploads);
        Play(10);
        Assert.Equal(uploads + 2, server.Uploads);
        Assert.Equal((Save.LocalVersion, Save.LocalVersion), (server.Profile.Version, Save.RemoteVersionACK));

        Save.SyncForceRemote = true; // what was paid goes at once, and nothing after it
        foreach (var level in (int[])[6, 7])
        {
            Cook.HomeLevel = level;
            Play(2);
        }
        Assert.Equal(uploads + 3, server.Uploads);

        // Lets level 7, which was held back above, reach the server, so that the restart begins
        // with equal copies.
        Play(40);
        Restart();
        Login(); // both copies are the same
        Cook.HomeLevel = 8;
        Play(40);
        Assert.Contains("\"homeLevel\":8", server.Profile.Json);
    }

    /// <summary>A second one would meet the first one's version, and the player would have to choose between two copies of one game.</summary>
    [Fact]
    public void The_server_is_asked_one_thing_about_the_save_at_a_time()
    {
        // Not Login, because that would play until the answer is there. Here the first uploads are
        // asked for while the login's request is still open.
        Save.GetOrCreateProfile(answers.Add);
        for (var frame = 0; frame < 9; frame++)
        {
            Cook.HomeExp++;
            Save.UploadProfile();
            Save.UploadProfile();
            Play(0.1);
        }
        Assert.Equal((1, false), (server.MostAtOnce, Save.InConflict));
    }

    [Theory]
    [InlineData(typeof(CGetProfile))]
    [InlineData(typeof(CCreateProfile))]
    public void A_first_login_that_fails_is_answered_and_the_copy_comes_later(Type lost)
    {
        Cook.HomeLevel = 3;
        // The server calls Arrived before it reads LosesRequests, so the flag is decided for each
        // request by its type. When the creation is the one to fail, the question before it still
        // gets its answer that no profile exists.
        server.Arrived = request => server.LosesRequests = request.GetType() == lost;
        Login();
        Assert.Equal([false], answers);

        (server.Arrived, server.LosesRequests) = (null, false);
        Play(40);
        Assert.Contains("\"homeLevel\":3", server.Profile!.Json);
    }

    [Theory]
    [InlineData(typeof(CCreateProfile))]
    [InlineData(typeof(CUpdateProfile))]
    public void A_kill_while_the_save_travels_is_no_conflict(Type request)
    {
        var file = Path.Combine(Machine.DataFolder, "store.json");
        using (var store = new KeyValueStore(file))
        {
            Start(store);
            // Copies the store at the moment the request arrives, which is what a kill would leave
            // on disk. The server still carries the request out, so it ends up ahead of the copied
            // store, and the second start has to recognise its own upload.
            server.Arrived = arrived =>
            {
                if (arrived.GetType() == request)
                    File.Copy(file, file + ".killed", overwrite: true);
            };
            Login();
            Cook.HomeLevel = 3;
            // Login already sends the creation by itself; an update needs a change and an upload
            // of its own.
            if (request == typeof(CUpdateProfile))
                Save.UploadProfile();
            Play(0.3);
            server.Arrived = null;
        }

        using var left = new KeyValueStore(file + ".killed");
        Start(left);
        Login();
        Assert.False(Save.InConflict);
        Assert.Equal([true, true], answers);
    }

    /// <summary>
    /// With ReplyLost the server has stored the new version but the game is told of a network
    /// error, so the server is ahead without the game's knowledge. With RequestLost the server
    /// keeps what it had.
    /// </summary>
    [Theory]
    [InlineData(WireFault.ReplyLost)]
    [InlineData(WireFault.ReplyLost, WireFault.ReplyLost)]
    [InlineData(WireFault.RequestLost, WireFault.ReplyLost)]
    public void Uploads_without_an_answer_are_no_conflict(params WireFault[] faults)
    {
        Login();
        foreach (var fault in faults)
        {
            Cook.HomeExp++;
            (server.LosesRequests, server.LosesAnswers) = (fault == WireFault.RequestLost, fault == WireFault.ReplyLost);
            Play(0.2);
            Save.UploadProfile();
            Play(0.2);
        }

        // Resetting this one flag is enough, because each case ends with ReplyLost, which has
        // already set LosesRequests to false.
        server.LosesAnswers = false;
        Cook.HomeLevel = 4;
        Restart();
        Login();
        Assert.False(Save.InConflict);
        Assert.Equal([true, true], answers);
        Cook.HomeLevel = 5;
        Play(35);
        Assert.Contains("\"homeLevel\":5", server.Profile!.Json);
    }

    [Theory]
    [InlineData(false, 12)]
    [InlineData(false, 5000)]
    [InlineData(true, 5000)]
    public void When_another_device_has_played_the_player_chooses(bool useServer, ulong serverVersion)
    {
        List<Profile> offers = [];
        EventManager.Instance.Subscribe<ProfileConflictEvent>(conflict => offers.Add(conflict.ServerProfile!));
        Login();
        // Level 8 and resource 101 mark the local copy. The server's text has no resources, so
        // whether 101 is still there at the end shows that the chosen copy replaces the other and
        // isn't mixed with it.
        Cook.HomeLevel = 8;
        Cook.UserResourceDic[101] = 3;
        Play(0.1);
        server.Profile = new Profile { Version = serverVersion, Json = """{"StorageCook":{"homeLevel":20}}""" };

        Restart();
        Login();
        // A long wait without a choice must neither repeat the offer nor upload over the other
        // device's copy.
        Play(60);
        Assert.Equal([true], answers); // the second login still waits
        var offered = Assert.Single(offers);
        Assert.Equal(serverVersion, offered.Version);
        Assert.Equal("""{"StorageCook":{"homeLevel":20}}""", server.Profile.Json);

        Assert.True(Save.ResolveProfileConfict(offered, useServer));
        Assert.Equal([true, true], answers);
        Assert.Equal(useServer, Save.LocalVersion == serverVersion);
        Play(60);
        Assert.Contains(useServer ? "\"homeLevel\":20" : "\"homeLevel\":8", server.Profile.Json);
        Assert.Equal(!useServer, Cook.UserResourceDic.ContainsKey(101));
        Restart();
        Login();
        Assert.False(Save.InConflict);
    }

    [Fact]
    public void Two_computers_that_have_changed_as_much_are_asked_before_one_game_replaces_the_other()
    {
        Login();
        Play(2);
        // Both computers start from the same store and make the same number of changes, so their
        // version numbers agree while the contents differ. The second upload must therefore end in
        // a conflict although the versions are equal, and level 5, which came first, stays on the
        // server.
        var (home, away) = (Stage.Store, new KeyValueStore());
        home.CopyTo(away);
        foreach (var (computer, level) in new[] { (home, 5), (away, 6) })
        {
            Start(computer);
            Cook.HomeLevel = level;
            Save.UploadProfile();
            Play(0.3);
        }
        Assert.Equal((server.Profile!.Version, true), (Save.RemoteVersionSYN, Save.InConflict));
        Assert.Contains("\"homeLevel\":5", server.Profile.Json);
    }

    [Fact]
    public void Only_who_has_nothing_to_lose_here_gets_the_server_s_copy_unasked()
    {
        (Action Begin, bool IsAsked)[] games =
        [
            (static () => { }, false), (static () => Cook.HomeLevel = 2, true), (static () => Cook.HomeExp = 1, true),
            (static () => Cook.MaxPassedLevelId[1] = 1000001, true), (static () => Common.RevenueUSDCents = 99, true),
        ];
        foreach (var (begin, isAsked) in games)
        {
            Start(new KeyValueStore());
            begin();
            server.Profile = new Profile { Version = 5000, Json = """{"StorageCook":{"homeLevel":20}}""" };
            Login();
            Assert.Equal((isAsked, !isAsked), (Save.InConflict, Cook.HomeLevel == 20));
        }
    }

    /// <summary>
    /// The third text is valid JSON with a value of the wrong type, and the fourth breaks off after
    /// a readable level 20. Level 8 after the restart shows that nothing half read has been kept.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("<html>")]
    [InlineData("""{"StorageCook":{"homeLevel":"many"}}""")]
    [InlineData("""{"StorageCook":{"homeLevel":20""")]
    public void An_unreadable_copy_on_the_server_costs_no_progress(string text)
    {
        TestLog.Expect("is unreadable");
        Login();
        Cook.HomeLevel = 8;
        var broken = new Profile { Version = 5000, Json = text, Force = true };
        Save.OnServerProfileConfict(broken, null);
        // The refused choice returns false and leaves the conflict open, so the player can still
        // choose the local copy.
        Assert.False(Save.ResolveProfileConfict(broken, useServer: true));
        Play(2);
        Assert.True(Save.InConflict);
        Restart();
        Assert.Equal(8, Cook.HomeLevel);
    }

    /// <summary>
    /// Takes away login, then network, then the requests themselves. Each wait of 40 is longer than
    /// the half minute between uploads, so an attempt falls into it, and the level that was refused
    /// must go up later without another change.
    /// </summary>
    [Fact]
    public void Without_login_or_network_the_game_goes_on_alone()
    {
        server.HasLogin = false;
        Login();
        Play(40);
        Assert.Equal([false], answers);
        server.HasLogin = true;
        server.HasNetwork = false;
        Play(40);
        Assert.Null(server.Profile);
        server.HasNetwork = true;
        Play(1);
        Assert.NotNull(server.Profile);

        Cook.HomeLevel = 8;
        server.LosesRequests = true;
        Play(40);
        server.LosesRequests = false;
        Play(40);
        Assert.Contains("\"homeLevel\":8", server.Profile.Json);
    }
}
