/*
 * Covers the conflict between the game on the device and another save from the server. The first
 * class checks how a save is summed up for the choice. The second reports a conflict by hand, with
 * a made-up profile, at various moments: in a level, before a restart, on the way home. It then
 * checks whether the question appears, lies on top and leads to the game that was chosen. A local
 * game without progress is replaced without a question, so the tests that want one first give it
 * some home experience.
 */
using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Player;

public sealed class ChooseProgressTests : PlayedGame
{
    /// <summary>
    /// The highest map passed is the one shown, and a save without any falls back to the first
    /// level of map 1. Experience is shown within the home level: 130 at level 2 is 30 of 50,
    /// because level 1 took 100. Level 99 lies beyond the levels known, so its bar is simply full
    /// with 500 of 500.
    /// </summary>
    [Theory]
    [InlineData("""{"1":1000030,"2":2000004}""", 1, 40, 2, 2000004, 40, 100)]
    [InlineData("{}", 2, 130, 1, 1000001, 30, 50)]
    [InlineData("null", 99, 500, 1, 1000001, 500, 500)]
    public void A_save_is_summed_up_for_the_choice(string passed, int homeLevel, int homeExp, int map, int level, int exp, int needed)
    {
        var data = new ChooseProgressData(
            $"{{\"StorageCommon\":{{\"updatedAt\":1700000000000}},\"StorageCook\":{{\"maxPassedLevelId\":{passed},\"homeLevel\":{homeLevel},\"homeExp\":{homeExp}}}}}");
        Assert.Equal((map, level, exp, needed, 1.7e12), (data.MapIndex, data.Level, data.HomeExp, data.HomeNeedExp, data.Time));
    }
}

public sealed class ChooseProgressWindowTests : HomeGame
{
    [Fact]
    public void A_new_game_gives_way_to_the_players_own_at_home_and_not_in_the_middle_of_a_level()
    {
        Server.Fault = static _ => WireFault.RequestLost;
        var save = StorageManager.Instance;
        GameRun.Enter(LevelIds.Of(1, 1));
        save.OnServerProfileConfict(new Profile { Version = 5000, Json = """{"StorageCook":{"homeLevel":20}}""" }, null);
        PlaySeconds(2);
        // The conflict has to wait as long as the level runs: neither the save nor the scene may
        // change under the player.
        Assert.Equal((1, SceneType.Game), (save.GetStorage<StorageCook>().HomeLevel, Scene));

        SceneFsm.mInstance.ChangeScene(SceneType.World);
        PlayUntil(() => save.GetStorage<StorageCook>().HomeLevel == 20);
        Assert.False(save.InConflict);
    }

    [Fact]
    public void A_restart_lays_the_login_under_the_question()
    {
        Server.Fault = static _ => WireFault.RequestLost;
        // Some progress of its own keeps the local game from being replaced silently.
        StorageManager.Instance.GetStorage<StorageCook>().HomeExp = 10;
        StorageManager.Instance.OnServerProfileConfict(new Profile { Version = 5000, Json = """{"StorageCook":{"homeLevel":20}}""" }, null);
        PlaySeconds(0.5f);
        GameMain.App.Restart();
        PlayUntil(static () => Scene == SceneType.Login && UIRoot.Instance.IsFree);
        PlaySeconds(2);
        // Aim finds what a tap would reach. The login is there, but its button must be covered by
        // the question.
        Assert.Null(Aim.At("PlayButton"));
        Assert.NotNull(Aim.At("Progress1/Button"));
    }

    [Fact]
    public void What_greets_the_player_does_not_lie_over_the_question()
    {
        Server.Fault = static _ => WireFault.RequestLost;
        StorageManager.Instance.GetStorage<StorageCook>().HomeExp = 10;
        // A reward that is owed would greet the player at home and compete with the question for
        // the top place.
        Dues.Add(new RewardDue([new(ConstDefine.RESOURCE_GEM_ID, 5)], ItemChangeReason.Debug));
        GameMain.App.Restart();
        PlayUntil(static () => Click("PlayButton"));
        // The conflict is to arrive while the login is already on its way home, between two
        // scenes.
        PlayUntil(static () => Windows.GetOpenWindow<UILoginController>() is { IsGoingHome: true });
        StorageManager.Instance.OnServerProfileConfict(new Profile { Version = 5000, Json = """{"StorageCook":{"homeLevel":20}}""" }, null);
        PlayUntilHome();
        PlaySeconds(2);
        Assert.NotNull(Aim.At("Progress1/Button"));
    }

    /// <summary>
    /// Progress1 is the server's game and Progress2 the player's own. A server save that can't be
    /// read leaves the home level at 1, even when it is the one tapped.
    /// </summary>
    [Theory]
    [InlineData("Progress1", """{"StorageCook":{"homeLevel":20}}""", 20)]
    [InlineData("Progress2", """{"StorageCook":{"homeLevel":20}}""", 1)]
    [InlineData("Progress1", "<html>", 1)]
    public void The_game_that_was_tapped_goes_on(string tapped, string serverSave, int homeLevel)
    {
        // The copy that is offered is made up: the real server would contradict it at the next upload.
        Server.Fault = static _ => WireFault.RequestLost;
        var save = StorageManager.Instance;
        save.GetStorage<StorageCook>().HomeExp = 10;
        save.OnServerProfileConfict(new Profile { Version = 5000, Json = serverSave }, null);
        PlaySeconds(0.5f);
        Assert.True(ChooseProgressController.IsOpenWindow);
        // An unreadable save is still offered, with home level 0.
        Assert.Equal(("1", serverSave == "<html>" ? "0" : "20"), (HomeLevelOf("Progress2"), HomeLevelOf("Progress1")));

        if (serverSave == "<html>")
            TestLog.Expect("unreadable");
        // The place is looked up once, because after the first tap the button may be gone. The
        // second tap on the same spot must neither choose again nor hit something else.
        var point = Aim.At(tapped + "/Button")!.Value;
        Pointer.Tap(point);
        Pointer.Tap(point);
        PlaySeconds(1);
        Assert.Equal(homeLevel, save.GetStorage<StorageCook>().HomeLevel);
        // Choosing the unreadable save settles nothing: the conflict and the window stay, and only
        // the player's own game can still be tapped. In the other cases everything is closed.
        Assert.Equal(serverSave == "<html>", save.InConflict);
        Assert.Null(Aim.At(tapped + "/Button"));
        Assert.Equal(save.InConflict, Aim.At("Progress2/Button") is not null);
        Assert.Equal(save.InConflict, Windows.GetOpenWindow<ChooseProgressController>() is not null);

        static string HomeLevelOf(string side) => Windows.GetOpenWindow<ChooseProgressController>()!
            .Part<LocalizeTextLabel>($"ChooseProgress/{side}/HomeLevel/HomeLevel/LevelText").GetText();
    }
}
