/*
 * Taps through the windows that appear around the login in rare cases: a lost or outdated save,
 * two devices with different progress, saving the progress through Facebook, and a program that is
 * too old. The tests bring about these cases by changing the server's answers, skipping time, or
 * uploading a profile in the name of another device through Server.Handle. Most then restart the
 * game, tap as a player would and check the scene or the save. The changes have to be in place
 * before the game asks for them.
 */
using Dwellory.Tools;
using Game.Tests.App;
using Google.Protobuf;

namespace Game.Tests.Network;

/// <summary>Windows around the login that only an old save, a hidden button or another server's answer brings up.</summary>
public sealed class LoginWindowTests : HomeGame
{
    const string GoOn = "Scroll View/Button";

    static AccountManager Account => AccountManager.Instance;
    static StorageCook Save => UserDataMoudule.Instance.StorageCook;

    [Fact]
    public void A_player_whose_earlier_save_is_gone_is_told_once_and_comes_home()
    {
        // Changed before the restart, because the flag reaches the game in the answer to a login.
        Server.Change<SLogin>(static login => login.HasLegacy = true);
        Server.Skip(TimeSpan.FromDays(60));
        Restart();
        Tap("PlayButton");
        Tap(GoOn);
        Tap("Buttons/ConnectButton");
        PlayUntil(static () => Scene == SceneType.World);
        Assert.Null(Windows.GetOpenWindow<DeleteStoryController>());
    }

    [Fact]
    public void A_save_of_the_earlier_map_is_carried_over_before_the_player_comes_home()
    {
        // Building ids are the point's id with one more digit: 3100310 has 31003101 to 31003103.
        // The expected list below holds those of the gate and the flower bed, and none of the
        // stall.
        const int Gate = 3100310, FlowerBed = 3100340, EventStall = 3300110;
        HomeMap.BuildUpTo(Gate);
        // Marks the save as not yet carried over, which brings up the window. The flag must be
        // true again at the end.
        Save.ConvertProfile = false;
        Stage.TellQuitting();
        Restart();
        Tap("PlayButton");
        PlayUntil(static () => Windows.GetOpenWindow<ConvertProfileController>() is not null);
        // Added while the window is open and before the tap that starts the conversion. The row
        // trades the old gate for three points, joined by #, and 40 home experience.
        Config.ConvertProfile.CheckPointConfigs.Add(new() { Id = 1, OldBuilingPointId = $"{Gate}", RewardBuilding = $"{Gate}#{FlowerBed}#{EventStall}", HomeExp = 40 });
        Shoot("login-convert");
        Tap(GoOn);
        PlayUntil(static () => Scene == SceneType.World);
        Assert.Equal((true, 40), (Save.ConvertProfile, Save.HomeExp));
        Assert.True(ConvertProfileManager.Instance.OldProfileHasAnyBuilding());

        // All that coins buy there, but nothing that is won in pieces or at an event.
        Assert.Equal(
            [31003101, 31003102, 31003103, 31003401, 31003402, 31003403],
            HomeMap.Map.Buildings.Values.Where(static building => building.IsUnlock && building != building.BuildingPoint.DefaultBuilding)
                .Select(static building => building.Id).Order());
    }

    /// <summary>
    /// Progress1 takes the other device's game, at level 21 and not 20, because that device plays
    /// on while the question is open. Progress2 keeps this device's game at level 1.
    /// </summary>
    [Theory]
    [InlineData("Progress1", 21)]
    [InlineData("Progress2", 1)]
    public void After_a_month_in_which_another_device_has_played_the_login_asks_which_game_goes_on(string tapped, int homeLevel)
    {
        ComeBack(TimeSpan.FromDays(31)); // alone, the old login is renewed without a word
        Assert.False(StorageManager.Instance.InConflict);
        Save.HomeExp = 10;
        StorageManager.Instance.UploadProfile();
        Play(10);
        // The upload names the version the server last confirmed as its base, so it is accepted.
        // This game does not know of version 90,000, which sets up the conflict.
        var elsewhere = new CUpdateProfile
        {
            OldVersion = StorageManager.Instance.RemoteVersionACK,
            Profile = new() { Version = 90_000, Json = """{"StorageCommon":{"naviveVersion":"4"},"StorageCook":{"homeLevel":20}}""" },
        };
        Assert.Equal(0, Server.Handle(Account.Token, nameof(CUpdateProfile), elsewhere.ToByteArray()).Errno);
        // Another month passes on the server, so that the restart goes through the login, where
        // the question is asked.
        Server.Skip(TimeSpan.FromDays(31));
        Restart();

        PlayUntil(() => Aim.At(tapped + "/Button") is not null);
        Shoot("login-which-game");
        // Meanwhile the other device plays on.
        (elsewhere.OldVersion, elsewhere.Profile.Version) = (elsewhere.Profile.Version, elsewhere.Profile.Version + 5);
        elsewhere.Profile.Json = elsewhere.Profile.Json.Replace("20", "21");
        // Accepted because its base is the 90,000 of the first upload; the server now stands at
        // 90,005. Whatever the player taps, the answer is given against a version that has moved
        // on.
        Assert.Equal(0, Server.Handle(Account.Token, nameof(CUpdateProfile), elsewhere.ToByteArray()).Errno);
        Tap(tapped + "/Button");
        if (homeLevel == 1)
            Tap("notice/ButtonObject/RetryButton");
        PlayUntilHome();
        PlaySeconds(35); // the next upload
        // The next upload must neither bring the conflict back nor change the level that was
        // chosen.
        Assert.Equal((homeLevel, false), (Save.HomeLevel, StorageManager.Instance.InConflict));
    }

    [Fact]
    public void Which_game_goes_on_is_asked_over_the_home_when_that_is_learnt_on_the_way_there()
    {
        Save.HomeExp = 10;
        StorageManager.Instance.UploadProfile();
        Play(10);
        // Uploaded behind the back of this game, whose own progress is already on the server. The
        // conflict exists from here on but is not yet known to the game.
        var elsewhere = new CUpdateProfile
        {
            OldVersion = StorageManager.Instance.RemoteVersionACK,
            Profile = new() { Version = 90_000, Json = """{"StorageCook":{"homeLevel":20}}""" },
        };
        Assert.Equal(0, Server.Handle(Account.Token, nameof(CUpdateProfile), elsewhere.ToByteArray()).Errno);
        Restart();
        PlayUntil(static () => Click("PlayButton"));
        // Waits for the moment between login and home, so that the refusal of the upload below
        // arrives on the way.
        PlayUntil(static () => Windows.GetOpenWindow<UILoginController>() is { IsGoingHome: true });
        Save.HomeExp++;
        StorageManager.Instance.UploadProfile();
        PlayUntilHome();
        PlayUntil(static () => Windows.GetOpenWindow<UIWorldMainController>() is not null && !UIRoot.Instance.IsShowingCookingLoading());
        PlaySeconds(3);
        Shoot("home-which-game");
        // The question lies over the home, and the store button beneath it cannot be reached until
        // it is answered.
        Assert.Equal((SceneType.World, true, false), (Scene, Aim.At("Progress1/Button") is not null, Aim.At("StoreButton") is not null));
        Tap("Progress1/Button");
        // Taking the other game replaces the save, so the level becomes the 20 that the other
        // device uploaded.
        PlayUntil(static () => Save.HomeLevel == 20);
    }

    [Fact]
    public void The_window_that_keeps_the_progress_signs_in_and_later_shows_the_connection()
    {
        Restart();
        PlayUntil(static () => Windows.GetOpenWindow<UILoginController>() is not null);
        // The button is hidden by default, so it is switched on by hand to reach the window behind
        // it.
        Windows.GetOpenWindow<UILoginController>()!.Part<Button>("ButtonGroup/SaveProgressButton").Node.Active = true;
        Tap("SaveProgressButton");
        Shoot("login-keep-progress");
        Tap("FBButton");
        Tap("Buttons/ConnectButton");
        PlayUntil(static () => Scene == SceneType.World);
        Assert.True(Account.HasBindFacebook());

        var window = Windows.OpenWindow<UISaveYourProgressController>()!;
        // Shows the window as it is opened from the home. The account is already bound there, so
        // the Facebook button must not react.
        window.InitInGame();
        Assert.False(window.Part<Button>("Root/ButtonGroup/FBButton").Interactable);
        Tap("TitleGroup/close");
        Assert.Null(Windows.GetOpenWindow<UISaveYourProgressController>());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_program_that_is_too_old_says_so_and_only_a_forced_update_bars_the_way(bool isForced)
    {
        // With three dollar signs single braces are plain JSON and only {{{isForced}}} is filled
        // in, as the text True or False. The version 999999 is meant to lie above that of the
        // program.
        var oldest = $$$"""{"google":999999,"force":{"google":"{{{isForced}}}"}}""";
        Server.Change<SGetConfig>(answer => answer.Config = new() { Json = oldest });
        Restart();
        PlayUntil(static () => Scene == SceneType.Login && Windows.GetOpenWindow<NoticeController>() is not null);
        Shoot($"login-update-{isForced}");
        Tap("RetryButton");
        // Click returns whether it hit something, and the result is left aside here, so the step
        // passes with or without a close button.
        Click("close");
        PlaySeconds(1);
        // A forced update keeps the play button out of reach even after both taps; otherwise the
        // player can go on.
        Assert.Equal(isForced, Aim.At("PlayButton") is null);
    }
}
