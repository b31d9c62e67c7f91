/*
 * Plays the whole game against a server started for each test, covering a visit pushed by the
 * server, energy won offline, a login lost to another device and a move to a new one.
 * InitializeAsync starts the server, points the configuration at it and only then restarts the
 * game. The tests trigger something and play on until the game shows the result. DisposeAsync
 * stops the game before the server it talks to.
 */
using Dwellory.Server;
using Game.Tests.App;

namespace Game.Tests.Network;

/// <summary>The whole game with a server of its own, as a player starts it.</summary>
public sealed class HomeTests : BuiltGame, IAsyncLifetime
{
    GameServer server = null!;

    public async ValueTask InitializeAsync()
    {
        // The same built content feeds both the tables and the server, so the two agree with each
        // other.
        var content = new BuiltContent(FilePathTools.StreamingAssetsPath);
        // The clock stands still at the game's present time and the random numbers have a fixed
        // seed, which keeps runs alike. Cheats are allowed because a test sends a debug request.
        server = await GameServer.Start(new ServerOptions
        {
            DataFolder = Path.Combine(Folder, "server"),
            Tables = GameTables.Load(content),
            Content = content,
            AllowsCheats = true,
            Clock = new StillClock(Time.UtcNow),
            Random = new Random(1),
        });
        // The whole configuration is replaced, so the plugin key has to be carried over from the
        // present one. It is read before the new object takes its place.
        ConfigurationController.Instance = new ConfigurationController
        {
            API_Server_URL_Beta = server.Url,
            API_Server_Secret_Beta = server.Secret,
            API_Server_Timeout_Beta = RealTime.NoTimeout,
            Socket_IO_Enabled = true,
            PluginsConfigKey = ConfigurationController.Instance.PluginsConfigKey,
        };
        // The game has to start again to begin with the new address and secret.
        Restart();
    }

    public async ValueTask DisposeAsync()
    {
        Stage.Reset();
        await server.DisposeAsync();
        // The base class's clean-up comes last, because the server's data lies inside its Folder.
        Dispose();
    }

    /// <summary>
    /// Hides the base class's version: the answers come from a real server, so the wait goes
    /// through RealTime.
    /// </summary>
    static new void PlayUntil(Func<bool> isSo) => RealTime.PlayUntil(isSo);

    [Fact]
    public void A_visitor_is_announced_on_the_hill_counted_and_listed()
    {
        PlayUntilHome();
        Assert.True(AccountManager.Instance.HasLogin);
        // The visit is pushed over the web socket, so it must be connected before the visit is
        // requested.
        PlayUntil(() => APIManager.Instance.WebsocketConnted);

        var window = UIManager.Instance.OpenWindow<CommonSetController>()!;
        GameNetConnection.Instance.RequestDebug(DebugType.TestPushSelfVisit, 0);
        PlayUntil(static () => RedPointCenter.Instance.Get("menu.homenews") > 0);
        // The red point already counts the visit, but the notice must hold back for as long as a
        // window is open. This stretch gives it time to appear wrongly.
        Play(240);
        Assert.False(IsNoticeShown());
        window.Close();
        PlayUntil(IsNoticeShown);
        // Showing the notice does not use up the red point; the visit still counts as one piece of
        // news.
        Assert.Equal(1, RedPointCenter.Instance.Get("menu.homenews"));
        Assert.Single(GameMain.App.ModuleMgr.FindModule<WorldMoudule>().NewsList);
        PlayUntil(() => !IsNoticeShown());

        static bool IsNoticeShown() => UIManager.Instance.GetOpenWindow<CommonNoticeController>() is not null;
    }

    [Fact]
    public void Energy_won_without_the_server_is_told_once()
    {
        PlayUntilHome();
        var (player, pending) = (UserDataMoudule.Instance, UserDataMoudule.Instance.StorageCook.LevelSpinRewardInfoMap);
        var energy = player.SpinEnergy;
        pending.Add(7, new() { LevelId = 7, SpinEnergyCount = 5, SpinADEnergyCount = 5 });
        pending.Add(8, new() { LevelId = 8, SpinEnergyCount = 3 });
        var ofEvents = UserDataMoudule.Instance.StorageCook.ActivityLevelSpinRewardInfoMap;
        ofEvents.Add("picnic9", new() { LevelId = 9, ActivityId = "picnic", SpinEnergyCount = 2 });

        GameNetConnection.Instance.RequestSyncBagData(isForce: false);
        pending[8].SpinADEnergyCount = 3; // a video doubles it while the answer is on its way
        PlayUntil(() => player.SpinEnergy == energy + 13);

        Assert.Empty(ofEvents);
        // Level 8 stays because its video share was added after the sync had left. Its 3 spins are
        // paid and set to 0, while the 3 of the video wait. The next sync pays them, which takes
        // the gain from 13 to 16 and empties the map.
        Assert.Equal((8, 0, 3), (pending.Values.Single().LevelId, pending[8].SpinEnergyCount, pending[8].SpinADEnergyCount));
        GameNetConnection.Instance.RequestSyncBagData(isForce: false);
        PlayUntil(() => player.SpinEnergy == energy + 16);
        Assert.Empty(pending);
    }

    [Fact]
    public void Who_logs_in_elsewhere_is_asked_and_can_come_back()
    {
        PlayUntilHome();
        // Called directly, in place of a server that refuses the refresh token because of a login
        // elsewhere.
        AccountManager.Instance.OnRefreshTokenExpire();
        Assert.True(NoticeController.IsLockSystemBack);

        UIManager.Instance.GetUIWindow<NoticeController>()!.OKButton.Click();
        PlayUntil(() => Scene == SceneType.Login);
        // The loading screen can still cover the login scene, so the test waits until it has gone
        // before it plays on to the home.
        PlayUntil(() => !UIRoot.Instance.IsShowingCookingLoading());
        PlayUntilHome();
        Assert.True(AccountManager.Instance.HasLogin);
    }

    [Fact]
    public void On_a_new_device_the_player_s_game_goes_on_without_a_question()
    {
        PlayUntilHome();
        UserDataMoudule.Instance.StorageCook.HomeExp = 12;
        StorageManager.Instance.SyncForceRemote = true;
        // Waits until no sync runs and the server has confirmed the local version. Otherwise the
        // new device could start before the 12 has arrived there.
        PlayUntil(static () => StorageManager.Instance is { IsSyncing: false } save && save.RemoteVersionACK == save.LocalVersion);

        // The empty store acts as the new device, so the 12 can only come back from the server.
        Start(new KeyValueStore());
        PlayUntilHome();
        Assert.Equal(12, UserDataMoudule.Instance.StorageCook.HomeExp);
    }
}
