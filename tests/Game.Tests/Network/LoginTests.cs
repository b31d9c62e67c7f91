/*
 * Checks logins and the save against a real server: wrong secrets, restarts, tokens that have
 * become useless, an absent server and a second computer. The base class hands each test a running
 * server and a game with an empty store that is not logged in. The tests call Login, Ask or
 * Api.Send and play on until the callbacks have run. Starting the game with Stage.Store keeps the
 * stored tokens, while a new KeyValueStore starts without them.
 */
using Google.Protobuf;

namespace Game.Tests.Network;

public class LoginTests : OnlineGame
{
    [Fact]
    public async Task Another_secret_than_the_servers_is_noticed_before_the_game_starts()
    {
        var address = new Uri(Server.Url);
        Assert.True(await SecretCheck.IsWrong(address, Server.Secret + "x"));
        Assert.False(await SecretCheck.IsWrong(address, Server.Secret));
        await Server.DisposeAsync();
        // A server that cannot be reached is no proof of a wrong secret, so the answer is false.
        Assert.False(await SecretCheck.IsWrong(address, "of a server that is away"));
    }

    [Fact]
    public void A_server_that_comes_later_with_another_secret_is_no_broken_network()
    {
        List<string> told = [];
        var handler = EventManager.Instance.Subscribe<ConfirmWindowEvent>(notice => told.Add(notice.message));
        ConfigurationController.Instance = ConfigurationController.Instance.ServedBy(Server.Url, Server.Secret + "x");
        // Makes the client start over with the changed secret, since it was already set up by
        // StartGame.
        Api.init();
        Assert.False(Login());
        PlayUntil(() => told.Count > 0);
        Assert.False(Login());
        // The second login must have ended before the handler goes, or a second message could come
        // too late to be counted.
        PlayUntil(() => !Account.IsBusy);
        EventManager.Instance.Unsubscribe(handler);
        Assert.Single(told);
    }

    [Fact]
    public async Task A_player_stays_logged_in_over_restarts_of_game_and_server()
    {
        Assert.Equal(LoginStatus.LOGOUT, Account.loginStatus);
        Assert.True(Login());
        var id = Save.GetStorage<StorageCommon>().PlayerId;
        Assert.NotEqual(0ul, id);

        // The server has to be back before the game starts, because StartGame copies its address
        // and secret.
        await RestartServer();
        StartGame(Stage.Store);

        // The stored token alone makes the status LOGIN at the start. The request after it shows
        // that the restarted server still accepts that token.
        Assert.Equal(LoginStatus.LOGIN, Account.loginStatus);
        Assert.Equal(ErrorCode.Success, Ask<CGetInit, SGetInit>(new()).Error);
        Assert.Equal(id, Save.GetStorage<StorageCommon>().PlayerId);
    }

    [Fact]
    public void A_token_that_the_server_forgot_is_renewed_without_a_word()
    {
        Login();
        // Spoils just the token; the refresh token in the store is left, and with it the login can
        // be renewed.
        Stage.Store.Set("token", "100001.forgotten");
        StartGame(Stage.Store);
        Assert.Equal(LoginStatus.LOGIN, Account.loginStatus);

        // The first request brings the refusal to light and fails itself. The renewal then runs
        // while the game plays on, and the next request succeeds.
        Assert.Equal(ErrorCode.TokenExpireError, Ask<CGetInit, SGetInit>(new()).Error);
        PlayUntil(() => Account.HasLogin);

        Assert.Equal(ErrorCode.Success, Ask<CGetInit, SGetInit>(new()).Error);
    }

    [Fact]
    public void A_late_refusal_of_an_old_token_leaves_the_new_login_alone()
    {
        Login();
        var present = Account.Token!;
        TakeUp("100001.old");
        ErrorCode? answer = null;
        // Sent while the old token is in use, and the present one is taken up again before the
        // answer is awaited. The refusal therefore belongs to a token no longer held and must not
        // log the player out.
        Api.Send<CGetInit, SGetInit>(new(), null, (error, _, _) => answer = error);
        TakeUp(present);
        PlayUntil(() => answer is not null);
        Assert.Equal((ErrorCode.TokenExpireError, LoginStatus.LOGIN, present), (answer, Account.loginStatus, Account.Token));

        // Stores a token and lets the account read it as it does at a start.
        static void TakeUp(string token)
        {
            Stage.Store.Set("token", token);
            Account.InitImmediately();
        }
    }

    [Fact]
    public void A_login_that_cannot_be_renewed_is_told()
    {
        Login();
        Stage.Store.Delete("token");
        // Ten more logins of the same device go straight to the server, so the game does not learn
        // of them. After these the refresh token in its store is no longer accepted. The checksum
        // is the SHA-1 of the device id followed by the secret.
        for (var others = 0; others < 10; others++)
            Server.Handle(null, nameof(CLogin), new CLogin
            {
                DeviceId = Machine.Id, Checksum = Sha1.HashEx(Machine.Id + Server.Secret)
            }.ToByteArray());
        var told = 0;
        // Subscribed before the start, because the renewal may fail as soon as the game runs.
        var handler = EventManager.Instance.Subscribe<AccountLoginOtherDeviceEvent>(_ => told++);
        StartGame(Stage.Store);

        PlayUntil(() => told > 0);
        EventManager.Instance.Unsubscribe(handler);

        Assert.Equal(LoginStatus.LOGOUT, Account.loginStatus);
        // The refused refresh token must be gone from the store, so that the login below begins
        // afresh.
        Assert.False(Stage.Store.Has("refreshToken"));
        Assert.True(Login());
    }

    [Fact]
    public void A_server_that_takes_none_of_its_own_tokens_is_not_asked_without_end()
    {
        var door = new Forgetful();
        // Set before the game starts, so that its requests go to the door and not to the real
        // server.
        APIManager.NextDoor = door;
        StartGame(Stage.Store);
        Account.Login(null);
        // 600 steps of 0.1 seconds make one minute of game time.
        for (var frame = 0; frame < 600; frame++)
        {
            Stage.Step(0.1f);
            Stage.EndFrame();
        }
        // The door is static and would serve later tests too, so it is taken away before the
        // assertion can fail.
        APIManager.NextDoor = null;
        // At least 3 requests show that the game does try again; at most 30 show that it does not
        // ask in each of the 600 frames.
        Assert.InRange(door.Requests, 3, 30); // in a minute
    }

    sealed class Forgetful : IServerNextDoor
    {
        public int Requests;

        /// <summary>
        /// Grants each login but refuses whatever else is asked as expired, so a renewed token
        /// never helps.
        /// </summary>
        public (int Errno, string Errmsg, byte[] Reply) Handle(string? token, string request, byte[] message)
        {
            Requests++;
            return request == nameof(CLogin)
                ? (0, "", new SLogin { Token = "1.a", RefreshToken = "1.b", Expire = 1_000_000 }.ToByteArray())
                : ((int)ErrorCode.TokenExpireError, "token expired", []);
        }

        public IDisposable? Listen(string? token, Action<string, byte[]> hear) => null;
    }

    [Fact]
    public void Two_quick_logins_are_one_and_requests_wait_for_it()
    {
        bool? first = null, second = null;
        ErrorCode? waiting = null;
        // Without a login under way a request is refused at once. The one sent below, after Login
        // has been called, waits for it instead.
        Assert.Equal(ErrorCode.TokenExpireError, Ask<CHeartBeat, SHeartBeat>(new()).Error);

        Account.Login(answer => first = answer);
        Account.Login(answer => second = answer);
        Api.Send<CGetInit, SGetInit>(new(), _ => waiting = ErrorCode.Success, (error, _, _) => waiting = error);
        PlayUntil(() => first != null && waiting != null);

        // The second call answers false because a login is already running, not because that login
        // failed.
        Assert.Equal((true, false, ErrorCode.Success), (first, second, waiting));
    }

    [Fact]
    public async Task Without_a_server_the_login_answers_no()
    {
        await Server.DisposeAsync();

        Assert.False(Login());
        Assert.Equal(LoginStatus.LOGOUT, Account.loginStatus);
        await RestartServer();
    }

    [Fact]
    public void The_save_is_made_on_the_server_and_follows_each_change()
    {
        Login();
        Assert.Equal(Save.LocalVersion, Save.RemoteVersionACK);

        Save.GetStorage<StorageCook>().HomeLevel = 5;
        // Asks for an upload now; the wait below ends when the server has confirmed the changed
        // version.
        Save.SyncForceRemote = true;
        PlayUntil(() => Save.RemoteVersionACK == Save.LocalVersion);
        var mine = Stage.Store;

        // The same player on another computer, where nothing is stored yet.
        var device = Save.GetStorage<StorageCommon>().DeviceId;
        StartGame(new KeyValueStore());
        // The server knows the player by the device id, so the old one is copied over. The store
        // is new, and the level 5 below can only come from the server.
        Save.GetStorage<StorageCommon>().DeviceId = device;
        Assert.True(Login());
        Assert.Equal(5, Save.GetStorage<StorageCook>().HomeLevel);
        Assert.NotSame(mine, Stage.Store);
    }
}
