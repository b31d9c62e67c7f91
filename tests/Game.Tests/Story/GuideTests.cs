/*
 * Starts guides by what triggers them in play, or directly by id, and follows the hand to see
 * which steps appear. The constructor builds the home up with guides off and then switches them
 * on, so each test begins at a quiet home. Follow taps where the hand points and gathers the ids
 * in seen, which the tests compare with the expected chain. Others break, interrupt or delay a
 * guide and check that no mask, callback or lock on the stories stays behind.
 */
using Dwellory.Tools;
using Game.Tests.App;
using Game.Tests.Ui;

namespace Game.Tests.Story;

/// <summary>The guides beyond the first run, each started by what starts it in the game.</summary>
public sealed class GuideTests : HomeGame
{
    readonly List<int> seen = [];

    /// <summary>
    /// Guides are switched on after the building is done, so that what BuildUpTo passes does not
    /// start them. The story is marked as finished to keep it out of the tests.
    /// </summary>
    public GuideTests()
    {
        HomeMap.BuildUpTo(3101620);
        PlaySeconds(1);
        Tutorial.IsSkipped = false;
        GameMain.App.StoryMgr.SaveStoryToFinished(10000101);
    }

    static WorldGuideManager Guides => GameMain.App.WorldGuideMgr;
    static UserDataMoudule Player => UserDataMoudule.Instance;

    /// <summary>Follows the hand until nothing has come for a while, and leaves a picture of each step.</summary>
    void Follow(float quiet = 4)
    {
        // Each tap sets the clock back, so this ends after the given number of quiet seconds, not
        // after a total time.
        for (var last = Time.RealNow; Time.RealNow - last < quiet; Play(1))
            if (Pupil.TapNext(Look))
                last = Time.RealNow;

        // Notes a step the first time it is met, so seen holds each id once and in order of
        // appearance.
        void Look()
        {
            if (!Guides.IsRunning || seen.Contains(Guides.CurrentGuideId))
                return;
            seen.Add(Guides.CurrentGuideId);
            PlaySeconds(2);
            SavePicture($"Guide{Guides.CurrentGuideId}");
        }
    }

    [Fact]
    public void The_hand_leads_into_the_kitchen_shop_and_to_two_upgrades()
    {
        using var flickers = new Flickers();
        Player.PassLevel(1, 1000003);
        Tap("NextLevelButton/NextLevelButton");
        Follow(6);
        flickers.AssertNone();
        // Compares the first five steps and leaves open what may follow them.
        Assert.Equal([1010801, 1010802, 1011001, 1011002, 1010806], seen.Take(5));
        Assert.Equal(1, KitchenLevels.OfItem(1, 1));
    }

    [Fact]
    public void A_start_window_that_is_closed_at_once_keeps_its_guide_for_the_next_time()
    {
        Player.PassLevel(1, 1000003);
        Tap("NextLevelButton/NextLevelButton");
        // Closes the window after 0.55 seconds, before its guide has begun. The guide must not
        // count as shown, so the second opening brings it from its first step.
        PlaySeconds(0.55f);
        Assert.True(GameRun.Click("close"));
        PlaySeconds(2);
        Assert.False(Guides.IsRunning);
        Tap("NextLevelButton/NextLevelButton");
        Follow(2);
        Assert.Equal([1010801, 1010802], seen.Take(2));
    }

    [Fact]
    public void A_window_that_closes_under_the_hand_takes_its_guide_along()
    {
        Player.PassLevel(1, 1000003);
        Tap("NextLevelButton/NextLevelButton");
        PlaySeconds(2);
        // Taps on to the second step, so that the window is closed while the hand is pointing into
        // it.
        while (Guides.CurrentGuideId != 1010802)
            Pupil.TapNext();
        PlaySeconds(1);
        Windows.GetOpenWindow<CookingLevelStartUIController>()!.Close();
        PlaySeconds(2);
        Assert.False(Guides.IsRunning || Guides.Kit.ShowsAnything);
        // The tap shows that no leftover mask blocks the main screen.
        Tap("BuildButton");
    }

    [Fact]
    public void Each_boost_is_shown_once_and_the_tap_takes_it_along()
    {
        // Marks the start window's own guide as finished, so that the boosts' guides are what it
        // shows.
        Guides.FinishGuide(1010801);
        Player.PassLevel(1, 1000027);
        for (var i = 0; i < 5; i++)
        {
            Tap("NextLevelButton/NextLevelButton");
            Follow(2);
            // The first four rounds each introduce a boost, which the guided tap leaves checked.
            // In the fifth there is none left to show, so nothing is checked.
            Assert.Equal(i < 4, Stage.Root.FindDeep(static node => node is { Name: "checked", ActiveInTree: true }) is not null);
            Tap("CookingLevelStartUI/close");
        }
        HomeMap.BuildUpTo(3107010);
        Player.UnlockFirstLevel(4);
        Tap("NextLevelButton/NextLevelButton");
        Follow();
        Assert.Equal([1011202, 1011302, 1011402, 1012001, 1013001], seen);
        // The last guide's tap starts the level, so the run ends in the game scene.
        Assert.Equal(SceneType.Game, Scene);
    }

    [Fact]
    public void The_candy_maker_waits_for_a_window_and_gives_its_first_candies_into_a_full_jar()
    {
        Player.PassLevel(1, 1000008);
        var maker = CandyMakerModule.Instance;
        maker.RefreshShow();
        // The jar is filled to its limit beforehand, so that the first candies have to go beyond
        // it.
        Player.SetResourceAmount(6, maker.GetCurrentLevelLimit(), true);
        // An open window must hold the story back. It begins once this one is closed.
        Windows.OpenWindow<CommonSetController>();
        EventDispatcher.Instance.DispatchEvent(new LevelResultEvent(1000008, true));
        PlaySeconds(2);
        Assert.False(GameMain.App.StoryMgr.IsRunning);
        Windows.GetOpenWindow<CommonSetController>()!.Close();
        PlaySeconds(1);
        Follow();
        Assert.Equal([1011101, 1011102, 1011601], seen);
        // The gift is added on top of the full jar, not cut off at the limit.
        Assert.Equal(maker.GetCurrentLevelLimit() + maker.GetCurrentLevelProduce(), Player.GetResourceAmount(6));
        Assert.NotNull(Windows.GetOpenWindow<UICandyMakerController>());
    }

    [Fact]
    public void The_apple_tree_wakes_and_gives_its_first_apples()
    {
        HomeMap.BuildUpTo(3101670);
        GameMain.App.StoryMgr.OnBuildTrigger(3101670, 0);
        Follow();
        Assert.Equal([1015201, 1011501], seen);
        Assert.Equal(30, Player.FriendCoin);
        Assert.NotNull(Windows.GetOpenWindow<UIFriendTreeController>());
    }

    [Fact]
    public void Who_quits_in_the_tree_s_story_still_finds_its_apples_to_pick()
    {
        HomeMap.BuildUpTo(3101670);
        // Finishes the waiting stories with lower ids, so that the tree's own story is the one
        // that the build trigger starts.
        foreach (var row in GameMain.App.StoryMgr.GetWaitingTriggerList().Where(static row => row.Id < 10111201))
            GameMain.App.StoryMgr.SaveStoryToFinished(row.Id);
        GameMain.App.StoryMgr.OnBuildTrigger(3101670, 0);
        PlaySeconds(2);
        // Quits two seconds into the story, before the tree is unlocked. The guides are switched
        // on again after the start, and the tree must still give its 30 apples.
        Restart();
        Tutorial.IsSkipped = false;
        PlayUntilHome();
        PlaySeconds(2);
        Assert.Equal((false, 0), (FriendTreeModule.Instance.IsUnlock(), Player.FriendCoin));
        Follow();
        Assert.Equal(30, Player.FriendCoin);
    }

    [Fact]
    public void A_tree_that_the_server_has_not_woken_is_not_shown_for_an_upgrade()
    {
        // Each unlock request is lost, so even the retry can't wake the tree. The step after the
        // story, 1011501, must therefore not appear.
        Server.Fault = static request => request == nameof(CUnlockFriendTree) ? WireFault.RequestLost : WireFault.None;
        HomeMap.BuildUpTo(3101670);
        GameMain.App.StoryMgr.OnBuildTrigger(3101670, 0);
        Follow();
        Tap("RetryButton");
        Follow();
        Assert.Equal([1015201], seen);
    }

    [Fact]
    public void The_wheel_shows_one_new_thing_at_each_visit()
    {
        HomeMap.BuildUpTo(3101670);
        // Level 1 comes twice to show that a second visit without a rise in level still has
        // something new. The sync is forced so that the changed level is sent before the wheel
        // opens.
        foreach (var level in (int[])[1, 1, 6, 10])
        {
            Player.HomeLevel = level;
            GameNetConnection.Instance.RequestSyncBagData(isForce: true);
            Tap("MainGroup/SpinButton");
            Follow();
            Tap("ReturnGroup/ReturnButton");
        }
        Assert.Equal([1012101, 1012201, 1012301, 1011801, 1011901], seen);
    }

    /// <summary>
    /// The cases break one thing each: a next step that does not exist, a control that can't be
    /// found, a step that shows neither mask target nor result, and a handler that is not allowed.
    /// </summary>
    [Theory]
    [InlineData("has no step", UIWorldMainController.Path, "MainGroup/BuildButton", "", 5)]
    [InlineData("has no target", UIWorldMainController.Path, "Nothing", "", 0)]
    [InlineData("nothing of it has shown", UITaskController.Path, "UITask", "", 0)]
    [InlineData("allows no handler", UIWorldMainController.Path, "MainGroup/BuildButton", "OnBtnMenu", 0)]
    public void A_broken_step_is_logged_and_leaves_no_mask_behind(string fault, string window, string control, string handler, int next)
    {
        TestLog.Expect(fault);
        // Writes the faulty step over id 1 in the table before the guide is started from it.
        Config.Tables.WorldGuides.GuideSteps[1] = new WorldGuideStep
        {
            Id = 1, NextId = next, ActionType = 1, ActionParm1 = window, ActionParm2 = control, ActionParm3 = handler, HasMask = true,
        };
        var start = Time.RealNow;
        Guides.StartGuide(1, false);
        Pupil.Follow();
        // A broken step has to give up within about ten seconds, count as finished and free the
        // stories, so that the player can go on.
        Assert.InRange(Time.RealNow - start, 0, 10.2);
        Assert.True(Guides.IsFinishedGuide(1));
        Assert.False(GameMain.App.StoryMgr.IsOccupied);
        Tap("BuildButton");
    }

    [Fact]
    public void A_chain_waits_for_a_window_that_it_is_in_conflict_with()
    {
        GameMain.App.StoryMgr.SaveStoryToFinished(10000601);
        // Names the open window as this step's conflict. The guide waits through the 15 seconds
        // and starts by itself after the window is closed.
        Config.Tables.WorldGuides.GuideSteps[1011101].ConflictUI = UiRenameController.Path;
        Windows.OpenWindow<UiRenameController>();
        Guides.StartGuide(1011101, false);
        PlaySeconds(15);
        Assert.False(Guides.IsRunning);
        Tap("ContinueButton");
        PlaySeconds(2);
        Assert.Equal(1011101, Guides.CurrentGuideId);
    }

    [Fact]
    public void What_the_player_has_built_without_help_is_neither_shown_nor_told_any_more()
    {
        const int Fountain = 1005301, Naming = 10000601;
        var stories = GameMain.App.StoryMgr;
        // The guide is due but not yet shown when the player builds its point alone. It then
        // counts as finished, while the kept story is dropped from what is due without being
        // marked as finished.
        Guides.StartGuide(Fountain, false);
        Assert.True(Guides.HasDue);
        HomeMap.Build(3100510);
        stories.KeepForResume(Naming);
        Follow();
        Assert.Empty(seen);
        Assert.Equal((true, false), (Guides.IsFinishedGuide(Fountain), stories.IsStoryFinished(Naming)));
        Assert.False(Guides.HasDue || stories.HasDue);
    }

    [Fact]
    public void What_waits_for_the_end_of_a_guide_happens_once()
    {
        var times = 0;
        // The handler is added once and two guides are ended. A count of 1 shows that the handlers
        // are dropped after the first end.
        Guides.WorldGuideEndActions += () => times++;
        foreach (var guide in (int[])[1011101, 1011601])
        {
            Guides.StartGuide(guide, false);
            Guides.OnGuideEnded();
        }
        Assert.Equal(1, times);
    }

    [Fact]
    public void A_chain_that_is_ended_while_it_sets_up_shows_nothing_later()
    {
        // Ends the chain after three steps of play, while it is still setting up.
        Guides.StartGuide(1011601, false);
        Play(3);
        Guides.OnGuideEnded();
        // Neither trigger may show anything: the first names an item with no guide and has no
        // target, the second meets a guide that is already finished.
        Guides.TriggerWorldGuide(WorldGuideStartActionType.UPGRADE_COOKER_ITEM, "1", "99", null, static () => { });
        Guides.FinishGuide(1011001);
        Guides.TriggerWorldGuide(WorldGuideStartActionType.UPGRADE_COOKER_ITEM, "1", "1", Stage.Root, static () => { });
        PlaySeconds(3);
        Assert.False(Guides.Kit.ShowsAnything);
        Assert.Null(Guides.GuideExecuteActions);
    }

    [Fact]
    public void A_step_can_point_at_a_sign_or_a_slot_or_open_a_window()
    {
        const int MailBox = 3100500;
        var steps = Config.Tables.WorldGuides.GuideSteps;
        // Puts three steps of different kinds into the table: one points at a sign on the map, one
        // opens a window and one points at a wheel slot.
        steps[1] = Step(1, WorldGuideStartActionType.WORLD_UI, "UIWorldMainShowSelectButton", $"{MailBox}");
        steps[1].ActionParm3 = "OnBtnSelectBuildPoint";
        steps[2] = Step(2, WorldGuideStartActionType.OPEN_TARGET_UI, CommonSetController.Path, "");
        steps[3] = Step(3, WorldGuideStartActionType.SPIN_ITEM_GUIDE, "7", "8");

        Tap("BuildButton/ButtonBg");
        HomeMap.AimAt(MailBox);
        Guides.StartGuide(1, false);
        Follow(2);
        Assert.Equal(BuildUIMode.Decoration, GameMain.App.WorldMgr.BuildUIMode);
        GameMain.App.WorldMgr.SwitchBuildUIMode(BuildUIMode.Normal);

        var taps = 0;
        var slot = Windows.GetOpenWindow<UIWorldMainController>()!.Part("MainGroup/SpinButton/ButtonBg");
        // The trigger's "7" and "8" match the third step, and the passed node and callback become
        // its target and its action. One tap must call it once.
        Guides.TriggerWorldGuide(WorldGuideStartActionType.SPIN_ITEM_GUIDE, "7", "8", slot, () => taps++);
        Follow(2);
        Assert.Equal(1, taps);

        // A step that opens a window needs no tap and ends by itself.
        Guides.StartGuide(2, false);
        PlaySeconds(1);
        Assert.NotNull(Windows.GetOpenWindow<CommonSetController>());
        Assert.False(Guides.IsRunning);

        static WorldGuideStep Step(int id, int type, string first, string second) => new()
        {
            Id = id, ActionType = type, ActionParm1 = first, ActionParm2 = second, HasMask = true, HasArrow = true, HoleRadius = 80,
        };
    }

    [Fact]
    public void The_task_list_is_shown_also_to_a_player_who_has_built_its_first_task_already()
    {
        Guides.StartGuide(1005001, false);
        // Builds the first task's point after the guide is started, so the chain has to go on
        // without that build being asked for.
        HomeMap.Build(3100500);
        Follow();
        Assert.Equal([1005001, 1010501, 1005002, 1005003], seen);
        Assert.Equal(BuildUIMode.Decoration, GameMain.App.WorldMgr.BuildUIMode);
    }

    [Fact]
    public void New_tasks_are_announced_unless_a_guide_is_about_to_show_their_list()
    {
        Assert.True(IsAnnounced());
        // Gives the first notice time to leave, since IsAnnounced looks for any notice on the
        // stage.
        PlaySeconds(3);
        Guides.StartGuide(1005001, false);
        Assert.False(IsAnnounced());

        static bool IsAnnounced()
        {
            EventDispatcher.Instance.DispatchEvent(new TaskStartEvent(100002));
            Play(3);
            return Stage.Root.GetInTree<UITaskNoticeController>() is not null;
        }
    }

    [Fact]
    public void Nobody_chats_and_what_follows_a_build_waits_while_a_guide_speaks()
    {
        PlayUntil(IsChatting);
        Guides.StartGuide(1011101, false);
        var isReleased = false;
        GameMain.App.StoryMgr.OnStoryOccupyRelease = () => isReleased = true;
        // Lets a chat that is already open close before the checks begin.
        Play(2);
        // The loop's last part plays one second, so the silence and the held release are checked
        // 60 times over a minute. Both must come back once the guide has ended.
        for (var second = 0; second < 60; second++, PlaySeconds(1))
            Assert.False(IsChatting() || isReleased);
        Guides.OnGuideEnded();
        PlayUntil(() => isReleased);
        PlayUntil(IsChatting);

        static bool IsChatting() => Stage.Root.GetAllInTree<UIWorldSceneNPCDialogController>(hidden: false).Count > 0;
    }
}
