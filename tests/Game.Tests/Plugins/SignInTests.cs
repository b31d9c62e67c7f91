/*
 * Plays both sign-ins, and the attribution, analytics and link services, through the running game
 * and its server. The tests tap the buttons a player would, or call AccountManager through Answer,
 * which waits for the callback. Whatever DebugUtil writes is collected in log, so that a test can
 * also prove what was kept out of it. The second sign-in has to be switched on with
 * StartSecondSignIn, which replaces the plug-in configuration.
 */
using System.Collections.Concurrent;
using Dwellory.Tools;
using Game.Tests.App;
using Google.Protobuf;

namespace Game.Tests.Plugins;

/// <summary>Both sign-ins and the services that count, against the real server.</summary>
public sealed class SignInTests : HomeGame
{
    const string Connect = "Buttons/ConnectButton", NotNow = "Buttons/CancelButton";

    /// <summary>
    /// The sink may be called from another thread than the test's, which a plain list would not
    /// bear.
    /// </summary>
    readonly ConcurrentQueue<string> log = [];

    /// <summary>
    /// xUnit makes a new object for each test, so the static sink is pointed at a fresh queue each
    /// time.
    /// </summary>
    public SignInTests() => DebugUtil.Sink = log.Enqueue;

    static AccountManager Account => AccountManager.Instance;
    static ulong PlayerId => StorageManager.Instance.GetStorage<StorageCommon>().PlayerId;

    [Fact]
    public void The_player_connects_with_the_neighbours_once_and_is_asked_again_only_after_signing_out()
    {
        Server.StartGame(new KeyValueStore()); // nobody is logged in
        PlayUntil(static () => Click("AgreeButton"));
        // The error is used up by one sign-in: the first tap leads to the retry button, the next
        // one to the sheet.
        NeighboursNetwork.Instance.NextSignInError = "no connection";
        Tap("FacebookButton");
        Tap("RetryButton");
        Tap("FacebookButton");
        Shoot("sign-in");
        Tap(NotNow);
        Assert.False(Account.HasBindFacebook());
        Tap("FacebookButton");
        Tap(Connect);
        PlayUntil(static () => Scene == SceneType.World);
        // A scale of 1 shows that the sheet has left the game running at normal speed.
        Assert.Equal((true, 1), (Account.HasBindFacebook(), Time.Scale));

        ComeBack(TimeSpan.FromDays(60));
        // No button is named, so the token has to come without the sheet, even after 60 days.
        Assert.Equal(NeighboursNetwork.DeviceToken, Answer<string?>(done => Account.GetFacebookToken(done, null)));
        var player = PlayerId;
        NeighboursNetwork.Instance.SignOut();
        Account.Clear(); // as by a login on another computer
        Restart();
        Tap("PlayButton");
        Tap(NotNow);
        Tap("PlayButton");
        Tap(Connect);
        PlayUntil(static () => Scene == SceneType.World);
        // The server knows the identity again, so the same player returns although the account was
        // cleared here.
        Assert.Equal((true, player), (Account.HasLogin, PlayerId));
        SDK.GetInstance().loginService!.RefreshUserInfo();
        Play(3);
        Assert.NotEmpty(FacebookManager.Instance.GetUserInfo()!.userName!);

        // A renewal always asks, and takes no for an answer.
        Assert.Null(Answer<string?>(Account.ReauthFacebookToken, NotNow));

        Assert.True(Answer<bool>(Account.LogoutWithFacebook));
        NeighboursNetwork.Instance.NextSignInError = "no connection";
        Assert.False(Answer<bool>(done => Account.BindFacebook(done, null)));
        // The words of the network must reach the account unchanged, because they are read from
        // there after a failure.
        Assert.Equal("no connection", Account.LastErrorMessage);
        SDK.GetInstance().loginService!.ChangePermission([Constants.kUserPermissionFriendList]);
        Tap(Connect);
        Play(3);
        Assert.Equal([3, 4], FacebookManager.Instance.GetUserInfo()!.userPermissions!);
        // The token has two parts around a colon, and the second one, the proof, must not show up
        // in the log.
        AssertNotLogged(NeighboursNetwork.DeviceToken.Split(':')[1]);
    }

    [Fact]
    public void An_identity_that_has_played_elsewhere_brings_that_game_along()
    {
        // The proof is the name, a colon, and a hash over the name and the server's key. Built
        // this way, the server takes it for an identity that this game has not met.
        var proof = "elsewhere:" + Sha1.HashEx("elsewhere" + ConfigurationController.Instance.APIServerSecret);
        var there = Ask<CLogin, SLogin>(null, new() { FacebookToken = proof });
        // The save holds two closing braces in a row, so holes need three.
        var save = $$$"""{"StorageCommon":{"playerId":{{{there.PlayerId}}}},"StorageCook":{"homeLevel":20}}""";
        Ask<CCreateProfile, SCreateProfile>(there.Token, new() { Profile = new() { Version = 90, Json = save } });

        Stage.Store.Set("NeighboursToken", proof); // as the network would have signed them in
        // Binding an identity that belongs to another player succeeds, but leads back to the
        // login. The game then loads that player's save, which shows in the id and in home level
        // 20.
        Assert.True(Answer<bool>(done => Account.BindFacebookWithServer(proof, done)));
        Tap("RetryButton");
        PlayUntil(static () => Scene == SceneType.Login);
        PlayUntilHome();
        Assert.Equal((there.PlayerId, 20), (PlayerId, UserDataMoudule.Instance.HomeLevel));

        TReply Ask<TRequest, TReply>(string? token, TRequest request) where TRequest : IMessage where TReply : IMessage, new()
        {
            var reply = new TReply();
            // This goes to the server directly, past the game, so the session of the running game
            // is not touched. The name of the request's type selects the handler.
            reply.MergeFrom(Server.Handle(token, typeof(TRequest).Name, request.ToByteArray()).Reply);
            return reply;
        }
    }

    [Fact]
    public void Who_asks_friends_for_energy_says_yes_to_the_sign_in_once()
    {
        Windows.OpenWindow<BuyEnergyController>();
        Tap("MidImage2/Btn2Button");
        Tap("FBLoginFirst/LaterButton");
        Assert.False(Account.HasBindFacebook());
        Tap("MidImage2/Btn2Button");
        // No tap on the sheet's connect button follows: the yes given in this window is enough.
        Tap("FBLoginFirst/FirstButton");
        // Both conditions are needed, as the account may be bound before the window has closed.
        PlayUntil(static () => Account.HasBindFacebook() && Windows.GetOpenWindow<FBLoginFirstController>() is null);
        Assert.Equal(1, Time.Scale);
    }

    [Fact]
    public void The_second_sign_in_asks_only_those_whom_it_does_not_know()
    {
        // Without its plug-in configured the second sign-in counts as unsupported.
        Assert.False(AppleLoginManager.Instance.IsCurrentPlatformSupported());
        StartSecondSignIn();
        var isCancelled = false;
        // Declining must reach the cancel callback and not the answer, which would fail the test.
        Account.BindApple(static _ => Assert.Fail("Nobody has signed in."), () => isCancelled = true);
        Shoot("sign-in-second");
        Tap(NotNow);
        PlayUntil(() => isCancelled);
        Assert.True(Answer<bool>(done => Account.BindApple(done, null), Connect));
        // The server checks the proof, so a made-up one is refused although its first part looks
        // right.
        Assert.False(Answer<bool>(done => Account.BindAppleWithServer("device:forged", "local", done)));
        Assert.True(Answer<bool>(done => Account.LoginWithApple(NeighboursNetwork.DeviceToken, "local", done)));

        Assert.True(Answer<bool>(Account.LogoutWithApple));
        Assert.False(Account.HasBindApple());
        // After a logout the player is still known to the system, so no button is named and no
        // sheet may wait for one.
        Assert.True(Answer<bool>(done => Account.BindApple(done, null)));

        // A revoked state is noticed at the next start, which then forgets the stored user id.
        LocalSystemSignIn.Instance.State = CredentialState.Revoked;
        StartSecondSignIn();
        Assert.False(Stage.Store.Has(AppleSignInPlugin.AppleUserIdKey));
        AssertNotLogged(NeighboursNetwork.DeviceToken.Split(':')[1]);
    }

    [Fact]
    public void The_second_sign_in_s_button_connects_at_home_and_signs_in_at_the_login()
    {
        const string Button = "Root/ButtonGroup/AppleButton";
        // The button is hidden as long as the second sign-in is not configured.
        Assert.False(Open().Part(Button).Active);
        Tap("TitleGroup/close");
        StartSecondSignIn();
        var window = Open();
        Shoot("sign-in-second-button");
        Tap(Button);
        Tap(NotNow);
        // Declining leaves the window open for another try; connecting closes it. Opened again
        // later, it shows the button but no longer lets it be pressed.
        Assert.Equal((false, true), (Account.HasBindApple(), window.IsWindowOpened));
        Tap(Button);
        Tap(Connect);
        PlayUntil(() => !window.IsWindowOpened);
        Assert.Equal((true, false), (Account.HasBindApple(), Open().Part<Button>(Button).Interactable));

        Assert.True(Answer<bool>(Account.LogoutWithApple));
        Server.StartGame(Stage.Store);
        PlayUntil(static () => Windows.GetOpenWindow<UILoginController>() is not null);
        StartSecondSignIn();
        // The button is shown by hand, so that the tap can find it whatever the login window
        // decided.
        Windows.GetOpenWindow<UILoginController>()!.Part("ButtonGroup/SaveProgressButton").Active = true;
        Tap("SaveProgressButton");
        Tap(Button);
        // Click is tried until there is no connect button left to press, so this works whether the
        // sheet appears or not.
        PlayUntil(static () => !Click(Connect) && Scene == SceneType.World);
        Assert.True(Account.HasBindApple());

        static UISaveYourProgressController Open()
        {
            var window = Windows.OpenWindow<UISaveYourProgressController>()!;
            // The window is opened first and then set up for use inside the game; the tests rely
            // on both steps.
            window.InitInGame();
            return window;
        }
    }

    [Fact]
    public void The_services_learn_of_invitation_purchases_and_links_and_the_log_of_no_secret()
    {
        var requests = new List<string>();
        // The fault hook is used as a recorder: it notes each request's name and lets it pass. It
        // is set before the game starts, so that the requests of the start are noted too.
        Server.Fault = name =>
        {
            requests.Add(name);
            return WireFault.None;
        };
        Server.StartGame(Stage.Store);
        LinkSource.Instance.StartWith("dwellory://open?invite_code=100007");
        PlayUntilHome();
        // The text stops before the value of isTest, and the loop completes it once with false and
        // once with true.
        const string Purchase = """{"price":4.99,"currency":"USD","transactionId":"t","productId":"p","isTest":""";
        foreach (var info in (string[])[Purchase + "false}", Purchase + "true}", "{}", "["])
            SDK.GetInstance().dataProvider!.TrackEvent("purchase", 0, info);
        var links = new List<string?>();
        UIRoot.Instance.Listen<DeepLinkEvent>(link => links.Add(link.rawData!["couponId"]));
        LocalAnalytics.Instance.ReceiveLink(new Uri("https://localhost/open?couponId=SECRET"));
        PlaySeconds(20);

        var account = StorageManager.Instance.GetStorage<StorageCommon>();
        Assert.Equal(("100007", "Invite"), (account.InviteCode, account.Marketing.Tracker));
        // Four reports leave two lines, one with the revenue and one with none. The other two
        // leave no line, and the broken JSON must not stop the game.
        Assert.Equal(["4.99 USD", "none"], log.Where(static line => line.StartsWith("Attribution: purchase")).Select(static line => line.Split("revenue ")[1]));
        Assert.Equal(["SECRET"], links);
        // The instance id is sent to the server once, not at every chance.
        Assert.Single(requests, nameof(CBindFirebase));
        Assert.Contains($"Analytics: the player is {account.PlayerId}", log);
        Assert.NotEmpty(account.FirebaseInstanceId);
        AssertNotLogged(account.FirebaseInstanceId);
        AssertNotLogged("SECRET");
    }

    static void StartSecondSignIn()
    {
        var plugins = PluginsInfoManager.Instance.m_ConfigInfo.m_Map;
        // The configuration is shared by the whole game, so clearing it also removes the first
        // sign-in. This must come before the services are initialized, as they are chosen from
        // this map.
        plugins.Clear();
        plugins["Apple"] = new AppleConfigInfo();
        SDK.GetInstance().InitializeAllServices(isLowPowerDevice: false);
        Play(3);
    }

    void AssertNotLogged(string secret) => Assert.DoesNotContain(log, line => line.Contains(secret));

    /// <summary>Asks something, taps a button of the sheet if one is named, and waits for the answer.</summary>
    static T Answer<T>(Action<Action<T>> ask, string? button = null)
    {
        var answers = new List<T>();
        // The question comes before the tap, since it is what opens the sheet.
        ask(answers.Add);
        if (button is not null)
            Tap(button);
        PlayUntil(() => answers.Count > 0);
        // The extra half second gives a second callback time to arrive, and Single then fails on
        // it.
        PlaySeconds(0.5f);
        return Assert.Single(answers);
    }
}
