/*
 * Checks the launch of the built game without a server: first and later starts, kills, no
 * connection, old saves, the back key and the restart from within. Restart of the base class ends
 * the program and keeps its store, while GameMain.App.Restart goes back to the login inside the
 * running program. Most tests first play until home, then disturb something and look at what is
 * left.
 */
using System.Runtime.CompilerServices;

namespace Game.Tests.App;

public sealed class LaunchTests : BuiltGame
{
    [Fact]
    public void The_first_start_and_the_second_reach_the_hill_with_the_same_player()
    {
        // Writing before the save exists must neither throw nor leave a value behind.
        CommonUtils.SetExtensionData("early", "", "", "", ""); // there is no save yet
        Assert.Null(CommonUtils.GetExtensionData("early"));
        PlayUntilHome();
        Assert.True(GameMain.InitFinished);
        Assert.Contains(' ', GameTextUtils.GetRandomTip());
        var diamonds = UserDataMoudule.Instance.Gem;
        Assert.Equal(Config.Common.GlobalConfig.GemInitialAmount, diamonds);

        // The store outlives this restart, so the privacy question is not asked again and the
        // diamonds must be the same.
        Restart();
        Assert.Equal(SceneType.Launch, Scene);
        Assert.False(PrivacyModel.Instance.ShouldShowPrivacy());
        PlayUntilHome();
        Assert.Equal(diamonds, UserDataMoudule.Instance.Gem);
    }

    [Fact]
    public void A_launch_that_was_killed_starts_again_and_finishes()
    {
        // Each round kills the launch at a later frame, on top of whatever the former rounds left
        // in the store and folder.
        foreach (var frames in (int[])[1, 2, 3, 5, 8, 20])
        {
            Play(frames);
            Restart();
        }
        PlayUntilHome();
    }

    [Fact]
    public void Without_a_connection_the_game_starts_and_does_not_look_for_a_new_release()
    {
        PlayUntilHome();
        Machine.IsOnline = false;
        Restart();
        PlayUntilHome();
        Assert.True(VersionManager.Instance.OfflineMode);
        // An unfinished version file shows that no release was looked for; the level entered next
        // has to do with what is on the disk.
        Assert.False(AssetManager.Instance.VersionFileLoadFinished);
        Dwellory.Tools.GameRun.Enter(LevelIds.Of(2, 1));
    }

    [Fact]
    public void The_check_of_all_bundles_has_their_folder_to_itself()
    {
        AssetCheck.CheckStart();
        Play(20);
        // The launch would make this folder, so its absence after 20 frames shows that it waits
        // for the check.
        Assert.False(Directory.Exists(FilePathTools.persistentDataPath_Platform), "The launch goes on beside the check.");
    }

    [Fact]
    public void A_save_from_before_version_4_starts_anew_but_keeps_what_was_paid()
    {
        PlayUntilHome();
        Assert.Equal("4", StorageManager.Instance.GetStorage<StorageCommon>().NaviveVersion);
        // No frame is played between this and the restart, which leaves the running game no turn
        // to save over the old version.
        Utils.SaveToLocal("StorageData", """{"StorageCommon":{"naviveVersion":"3"},"StorageCook":{"homeLevel":9}}""");
        Stage.Store.Set("unfulfilled_payments", "cake");

        Restart();
        PlayUntilHome();
        // Level 9 of the old save is gone and the player is back at 1, while the payments have
        // their own key in the store and survive.
        Assert.Equal(1, StorageManager.Instance.GetStorage<StorageCook>().HomeLevel);
        Assert.Equal("cake", Stage.Store.GetString("unfulfilled_payments"));
    }

    [Fact]
    public void The_back_key_opens_nothing_behind_the_privacy_question()
    {
        PlayUntil(static () => Aim.At("AgreeButton") is not null);
        Press(Key.Escape);
        Play(2);
        Assert.Null(UIManager.Instance.GetOpenWindow<NoticeController>());
    }

    [Fact]
    public void The_back_key_asks_once_whether_to_leave()
    {
        Play(2);
        Press(Key.Escape);
        // The second press comes before any frame is played, so both are waiting when the question
        // is opened.
        Press(Key.Escape);
        Play(2);
        var question = UIManager.Instance.GetUIWindow<NoticeController>();
        Assert.True(question is { IsWindowOpened: true });
        Assert.Equal("Leave the hill for today?", question.Data!.DescString);

        question.Data.OKCallback!();
        Assert.True(Stage.QuitAsked);
    }

    [Fact]
    public void A_restart_goes_to_the_login_behind_the_curtains_and_cleans_the_player_s_run()
    {
        PlayUntilHome();
        // These are taken before the restart to tell what is replaced from what stays. A new
        // WorldMgr is the sign that the run was cleaned; the map and the user data must remain the
        // same objects.
        var (app, world, map) = (GameMain.App, GameMain.App.WorldMgr, GameMain.App.DecorationMgr);
        var before = UserDataMoudule.Instance;
        app.Restart();
        Assert.True(UIRoot.Instance.IsShowingCookingLoading());
        PlayUntil(() => app.WorldMgr != world);
        PlayUntil(() => !UIRoot.Instance.IsShowingCookingLoading());
        Assert.Same(map, app.DecorationMgr);
        Assert.Same(before, UserDataMoudule.Instance);
        Assert.True(before.mEnabled);
    }

    /// <summary>A manager that still listened would go on with the former player's run, and write into the next one's save.</summary>
    [Fact]
    public void A_restart_leaves_nothing_of_the_former_run()
    {
        PlayUntilHome();
        var former = Managers();
        GameMain.App.Restart();
        PlayUntil(static () => Scene == SceneType.Login);
        PlayUntilHome();
        // Some frames at home let delayed work of the former run end before memory is collected.
        Play(60);
        GC.Collect();
        // Objects with finalizers survive the first collection, so the second one follows after
        // these have run.
        GC.WaitForPendingFinalizers();
        GC.Collect();
        var current = Managers().ConvertAll(static manager => manager.Object.Target);
        // A former manager passes if it was collected or if the app still holds that very object.
        // Any other survivor is being kept by something, and its property name is reported.
        Assert.All(former, manager => Assert.True(manager.Object.Target is not { } left || current.Contains(left), manager.Name));

        // Kept out of line, so that no strong reference to a manager lingers in the test's own
        // frame and keeps it from being collected.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static List<(string Name, WeakReference Object)> Managers() =>
            [.. typeof(GameApp).GetProperties().Select(static manager => (manager.Name, new WeakReference(manager.GetValue(GameMain.App))))];
    }
}
