/*
 * Plays stories in the home scene and checks when they start, in which order, how they answer taps
 * and skipping, and what they leave behind. Many tests put rows of their own into the game's story
 * table with Write, start them directly or through a trigger, and let Pupil tap to the end.
 * AssertOver then checks that the story is stored as finished and the screen is free. Tests that
 * depend on the state of the town first set it through HomeMap. The last test is about the word
 * filters alone.
 */
using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Story;

public sealed class StoryTests : HomeGame
{
    /// <summary>
    /// First id of the stories that the tests write. Rows take the ids that follow, so a second
    /// story in the same test starts at Own + 10 to stay clear of the first.
    /// </summary>
    const int Own = 900;

    public StoryTests()
    {
        // The home runs for a second before the tutorial is switched on, so each test starts from
        // a scene that is already up.
        PlaySeconds(1);
        Tutorial.IsSkipped = false;
    }

    static StoryManager Stories => GameMain.App.StoryMgr;
    /// <summary>
    /// Null while no story window is open, which the tests use to wait for a story to appear or go.
    /// </summary>
    static UIStoryController? Window => Windows.GetOpenWindow<UIStoryController>();
    /// <summary>
    /// The table that the game itself reads, so rows written here can be started like its own.
    /// </summary>
    static Dictionary<int, StoryConfig> Table => Config.Stories.StoryConfigDict;

    /// <summary>Puts a story of the test's own into the table.</summary>
    static StoryConfig Write(int id, params Action<StoryConfig>[] rows)
    {
        // Links the rows in order and closes the last with -1: three rows from 900 give 900 to 901
        // to 902 to -1. The text is borrowed from an existing row, so that there is a line to
        // show.
        foreach (var (i, change) in rows.Index())
        {
            Table[id + i] = new StoryConfig
            {
                Id = id + i, NextId = i + 1 < rows.Length ? id + i + 1 : -1, AreaId = 100, CanSkipAll = true,
                Npc = "Tansy", NpcEmotion = 1, Content = Table[10000102].Content,
            };
            // Runs after the defaults are set, so a test names only what differs and may overwrite
            // any of them, even NextId.
            change(Table[id + i]);
        }
        return Table[id];
    }

    /// <summary>
    /// For a row that keeps the defaults: a plain spoken line.
    /// </summary>
    static void Line(StoryConfig row) { }

    /// <summary>
    /// Takes the id of the first row, under which a story is stored as finished. Nothing may be
    /// left to resume, nobody may hold the screen, and the main window must be back.
    /// </summary>
    static void AssertOver(int id)
    {
        Assert.True(Stories.IsStoryFinished(id));
        Assert.Empty(UserDataMoudule.Instance.StorageCook.StoryModel.ResumeData);
        Assert.False(Stories.IsOccupied);
        Assert.NotNull(Windows.GetOpenWindow<UIWorldMainController>());
    }

    [Fact]
    public void Every_story_plays_to_its_end_with_all_its_figures_moods_and_pictures()
    {
        // With all built and the guides skipped, no story should wait for a building or hand over
        // to a guide in the middle of the run.
        HomeMap.BuildAll();
        GameMain.App.WorldGuideMgr.DebugSkipAll = true;
        HashSet<int> shown = [];
        // A story begins at a row that no other row names as its next one.
        foreach (var first in Table.Values.Where(static row => !Table.Values.Any(before => before.NextId == row.Id)))
        {
            Assert.True(Stories.StartStory(first, null));
            Pupil.Follow(() =>
            {
                var row = Stories.GetCurStoryRes()!;
                // Add is true only at the first sight of a row, so a row gives at most one picture
                // even if the action runs for it again.
                if (shown.Add(row.Id) && (row.Id is 10500202 or 10800102 || row.CgControlType != 0 || row.BgImage != ""))
                    Shoot($"Story{row.Id}");
            });
            // A story may end by asking for a name. That window has to go before the main window
            // can be checked and the next story started.
            Windows.GetOpenWindow<UiRenameController>()?.Close();
            AssertOver(first.Id);
        }
        // Compares both ways: each row with a text or a picture command was met, and no row
        // without either was.
        Assert.Equal(Table.Values.Where(static row => row.Content != "" || row.CgControlType != 0).Select(static row => row.Id).Order(), shown.Order());
    }

    [Fact]
    public void A_story_that_begins_as_the_player_leaves_is_told_when_they_are_back()
    {
        // Marks the stories that are already waiting as finished, so that the window which opens
        // later can only belong to the test's own.
        Stories.GetWaitingTriggerList().ForEach(static row => Stories.SaveStoryToFinished(row.Id));
        var first = Write(Own, Line);
        UIRoot.Instance.ShowCookingLoading(
            new() { m_NextSceneType = SceneType.World, m_IsNextSceneResPreloaded = true },
            static () => SceneFsm.mInstance.ChangeScene(SceneType.World), null);
        // False means that it didn't start now. The story is kept all the same, and its window
        // opens once the loading screen is gone.
        Assert.False(Stories.StartStory(first, null));
        PlayUntil(static () => Window is not null);
        Assert.False(UIRoot.Instance.IsShowingCookingLoading());
        Pupil.Follow();
        AssertOver(Own);
    }

    [Fact]
    public void Stories_of_one_build_play_in_turn_those_about_it_alone_first()
    {
        HomeMap.Build(3100310, 3100320);
        // Keeps this story of the game out of the order that is checked below.
        Stories.SaveStoryToFinished(10000301);
        var path = HomeMap.Point(3100320).CurrentBuilding!.Id;
        (int Id, int Trigger, string Ids)[] rows =
        [
            (900, StoryTriggerType.DECORATE_BUILDING_POINT, "3100310#3100320#1"),
            (910, StoryTriggerType.DECORATE_BUILDING_POINT, "3100320"),
            (920, StoryTriggerType.DECORATE_BUILDING_POINT, "3100320"),
            (930, StoryTriggerType.DECORATE_BUILDING_POINT, "3100320#3100340"), // not built yet
            (940, StoryTriggerType.DECORATE_BUILDING_POINT, "3100310"), // built before
            (950, StoryTriggerType.DECORATE_BUILDING, $"{path}"),
            (960, StoryTriggerType.DECORATE_BUILDING, $"{path}#33004108"), // not owned
        ];
        // Each entry becomes a story of a single row, so the ids, ten apart, can't run into each
        // other.
        foreach (var (id, trigger, ids) in rows)
            Write(id, row => (row.TriggerType, row.TriggerParam1) = (trigger, ids));
        List<int> told = [];
        Assert.True(Stories.OnBuildTrigger(3100320, path));
        var isReleased = false;
        // The release comes after the last story of the turn, so it ends the loop without the test
        // knowing how many will play.
        Stories.OnStoryOccupyRelease += () => isReleased = true;
        for (; !isReleased; Play(1))
            Pupil.Follow(() => told.Add(Stories.GetCurStoryId()));
        // The story about the building itself comes first, then those that name only this point,
        // the higher id before the lower, and last the one that names several. 930, 940 and 960
        // don't fit. Distinct is needed because an id may be noted more than once.
        Assert.Equal([950, 920, 910, 900], told.Distinct());
    }

    [Fact]
    public void A_start_is_dropped_behind_a_window_and_once_it_is_too_late()
    {
        Windows.OpenWindow<UiRenameController>();
        TellBoxTaken();
        // The trigger is dropped behind the window. After closing it the test sends the trigger
        // again, this time with the town built too far for the story.
        Assert.False(Stories.IsRunning);
        Windows.GetOpenWindow<UiRenameController>()!.Close();
        HomeMap.BuildUpTo(3101620);
        TellBoxTaken();
        Assert.False(Stories.IsRunning || Stories.IsOccupied);

        static void TellBoxTaken()
        {
            EventDispatcher.Instance.DispatchEvent(new StoryCommonTriggerEvent(StoryTriggerType.TASKLINE_REWARD));
            // A story would start within these frames, so the checks that none is running mean
            // something.
            Play(2);
        }
    }

    [Fact]
    public void The_home_s_name_starts_its_story_only_where_a_story_has_asked_for_it()
    {
        var settings = Windows.OpenWindow<CommonSetController>()!;
        Tap("ButtonObject/ButtonRename");
        Tap("UiRename/TitleGroup/CloseButton");
        settings.Close();
        PlaySeconds(2);
        // Opening and closing the name window from the settings neither starts the story nor puts
        // it in line.
        Assert.False(Stories.IsRunning || Stories.HasDue);
        // Now the name is asked for as a story would do it. The same close button then leads to
        // story 10000601.
        GameMain.App.WorldMgr.TellNow(new NamingDue());
        PlaySeconds(1);
        Tap("UiRename/TitleGroup/CloseButton");
        PlayUntil(static () => Stories.IsRunning);
        Assert.Equal(10000601, Stories.GetCurStoryId());
    }

    [Fact]
    public void What_happens_again_and_again_starts_its_story_once_and_never_over_a_window()
    {
        Write(Own, static row => row.TriggerType = StoryTriggerType.CANDYMAKER_CANGET);
        Windows.OpenWindow<UiRenameController>();
        TellCandies();
        Assert.False(Stories.IsRunning || Stories.HasDue);
        Windows.GetOpenWindow<UiRenameController>()!.Close();
        PlaySeconds(1);
        // The window is gone and still nothing starts: the trigger was dropped, not kept for
        // later. It takes a new one to start the story.
        Assert.False(Stories.IsRunning);
        TellCandies();
        Assert.Equal(Own, Stories.GetCurStoryId());
        Pupil.Follow();
        AssertOver(Own);
        // The same trigger once more, now with the story finished, must do nothing.
        TellCandies();
        Assert.False(Stories.IsRunning);

        static void TellCandies()
        {
            EventDispatcher.Instance.DispatchEvent(new StoryCommonTriggerEvent(StoryTriggerType.CANDYMAKER_CANGET));
            Play(2);
        }
    }

    [Fact]
    public void After_the_ending_the_first_won_level_of_each_day_tells_one_more_story()
    {
        // Before everything is built a won level has no such story to tell.
        Assert.Empty(Win(50));
        HomeMap.BuildAll();
        Assert.Equal([11003101], Win(50));
        // A second win on the same day gives nothing, whichever level it is.
        Assert.Empty(Win(51));
        Server.Skip(TimeSpan.FromDays(1));
        // What belongs to a level comes first, and leaves the day its own.
        Assert.Equal([10101301], Win(24));
        Assert.Equal([11003201], Win(50));

        static List<int> Win(int level)
        {
            // Stands for winning a level without playing it: what the win makes due is kept in
            // ResumeData, where it can be read.
            Stories.KeepForResume(StoryTriggerType.FINISH_LEVEL, LevelIds.Of(1, level));
            List<int> due = [.. UserDataMoudule.Instance.StorageCook.StoryModel.ResumeData.Keys];
            // Marking the stories as finished takes them out of ResumeData, or the next call would
            // return them again.
            due.ForEach(Stories.SaveStoryToFinished);
            return due;
        }
    }

    [Fact]
    public void Who_has_missed_Bram_is_led_to_the_second_wheel_on_leaving_the_diner()
    {
        HomeMap.BuildUpTo(3100330);
        UserDataMoudule.Instance.SetOfflineSpinCount(1, 4);
        Tap("BuildButton");
        PlaySeconds(1);
        // The diner is picked and then left by the cancel button. Leaving is what counts as having
        // missed him, and the story is stored as finished at once, before the guide is followed.
        HomeMap.TapPoint(3101620);
        Tap("CancelButton");
        Play(2);
        Assert.True(Stories.IsStoryFinished(10110401));
        Pupil.Follow();
        // Index 2 shows that the guide went to the second wheel.
        Assert.True(SpinModule.Instance is { IsGuided: true, GuideSpinIndex: 2 });
    }

    /// <param name="hasMetBram">His story has been told, but the game stopped before the wheel.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_cannot_pay_the_diner_hears_what_is_missing_and_is_led_to_the_second_wheel(bool hasMetBram)
    {
        const int Diner = 3101620;
        HomeMap.OpenUp(Diner);
        UserDataMoudule.Instance.SetOfflineSpinCount(1, 4);
        // Only his story is marked, not the visit to the wheel, so in this case the way there is
        // still open.
        if (hasMetBram)
            Stories.SaveStoryToFinished(10110301);
        Tap("BuildButton");
        PlaySeconds(1);
        HomeMap.TapPoint(Diner);
        PlaySeconds(1);
        Tap("DetermineButton/ButtonBg");
        Shoot("StoryDinerTooDear");
        var notice = Windows.GetOpenWindow<UIWorldBuildShortNoticeController>()!.Node;
        // The building's id is the point's with a 1 after it, 31016201 here. What is missing is
        // its price less the coins owned, and the label shows it with group separators, so it is
        // formatted the same way for the search.
        var missing = HomeMap.Map.FindBuilding(Diner * 10 + 1)!.Config.Price - UserDataMoudule.Instance.BuildCoin;
        Assert.Contains(notice.GetAllInTree<Label>(hidden: false), label => label.Text.Contains($"{missing:N0}"));
        // Without a close button the target button is the way on from this notice.
        Assert.False(notice.FindDeep("CloseButton")!.ActiveInTree);

        Tap("ShortFragmentToBuildGuideNotice/TargetButton");
        Play(2);
        // Who is at the wheel already isn't led there once more.
        Assert.Equal((hasMetBram, !hasMetBram),
            (Windows.IsWindowOpened<UIWindow>(UISpinController.Path), GameMain.App.WorldGuideMgr.IsRunning));
        // Both ways must end alike, whether the player came by the guide or straight to the wheel.
        Pupil.Follow();
        Assert.True(SpinModule.Instance is { IsGuided: true, GuideSpinIndex: 2 });
    }

    [Fact]
    public void A_story_that_shows_where_to_build_keeps_the_camera_from_a_building_whose_pieces_are_complete()
    {
        HomeMap.BuildUpTo(3100330);
        // Completes the pieces of building 31003405, which makes it the one that the game
        // recommends and the camera would like to visit.
        UserDataMoudule.Instance.AddResource(21100001, 2, new(), disEvent: true);
        HomeMap.AimAt(3100310);
        // The test's own story doesn't show where to build, so afterwards the mode is normal and
        // the diner out of view. Story 10100401 does, so the build points show and the diner is in
        // view.
        foreach (var (story, showsDiner) in new[] { (Write(Own, Line).Id, false), (10100401, true) })
        {
            Stories.StartStory(story);
            Pupil.Follow();
            PlaySeconds(3);
            Assert.Equal(showsDiner ? BuildUIMode.ShowBuildPoint : BuildUIMode.Normal, GameMain.App.WorldMgr.BuildUIMode);
            Assert.Equal(showsDiner, HomeMap.FindOnScreen(HomeMap.Point(3101620)) is not null);
        }
        // The recommendation is still there, so neither story has used up the one visit of the
        // camera.
        Assert.Equal(31003405, HomeMap.World.CalculateRecommendBuilding()?.Id);

        // Later it goes there, once.
        GameMain.App.WorldMgr.SwitchBuildUIMode(BuildUIMode.Normal);
        PlaySeconds(1);
        HomeMap.World.FocusRecommendBuildingPoint();
        PlaySeconds(2);
        // The visit has used it up, so the camera won't go there a second time.
        Assert.Null(HomeMap.World.CalculateRecommendBuilding());
    }

    [Fact]
    public void What_waits_for_the_screen_comes_a_moment_after_all_who_hold_it()
    {
        var isReleased = false;
        // The test holds the screen as well, in addition to the story, so that the two can let go
        // at different times.
        Stories.AddStoryOccupy();
        Stories.StartStory(Write(Own, Line), null);
        Stories.OnStoryOccupyRelease = () => isReleased = true;
        Pupil.Follow();
        PlaySeconds(3);
        // The story is over, but the test's own hold is left, so nothing is released.
        Assert.False(isReleased);
        Stories.StartStory(Write(Own, Line), null);
        // Now it is the other way round: the test lets go while the second story is still being
        // told.
        Stories.SubStoryOccupy();
        PlaySeconds(3);
        Assert.False(isReleased);
        while (Stories.IsRunning)
            Pupil.TapNext();
        // The release is delayed after the last hold ends. It mustn't have come after half a
        // second, and must have two seconds later.
        PlaySeconds(0.5f);
        Assert.False(isReleased);
        PlaySeconds(2);
        Assert.True(isReleased);
    }

    [Fact]
    public void A_story_leads_nobody_through_a_guide_a_second_time()
    {
        const int CandyMaker = 1011101;
        // The guide counts as done before the story starts, though the story's row asks for it
        // when it ends.
        GameMain.App.WorldGuideMgr.FinishGuide(CandyMaker);
        Stories.StartStory(Write(Own, static row =>
            (row.StepFinishActionType, row.StepFinishActionParam1) = (StoryFinishActionType.START_FTE, $"{CandyMaker}")), null);
        // Checks at the taps that no guide has begun, and AssertOver then finds the screen free.
        Pupil.Follow(static () => Assert.False(GameMain.App.WorldGuideMgr.IsRunning));
        AssertOver(Own);
    }

    [Fact]
    public void What_a_guide_has_picked_lands_before_anybody_speaks_of_it()
    {
        // The guide's number 77 only has to be the same in the written row and in the event.
        const int appleCart = 3101670, picking = 77;
        HomeMap.BuildUpTo(appleCart);
        Write(Own, static row => (row.TriggerType, row.TriggerParam1) = (StoryTriggerType.FINISH_WORLD_GUIDE, $"{picking}"));
        FriendTreeModule.Instance.Unlock();
        PlayUntil(static () => UIRoot.Instance.IsHomeQuiet);
        // Collects with flying fruit and reports the guide as finished right after, while the
        // effects are still on their way.
        FriendTreeModule.Instance.Collect(fly: true);
        EventDispatcher.Instance.DispatchEvent(new StoryFinishWorldGuideEvent(picking));
        PlayUntil(static () => Stories.IsRunning);
        // The story has to wait for the effects: when it runs, none may be playing any more.
        Assert.False(EffectManager.Instance.IsPlaying);
    }

    [Fact]
    public void Skipping_leaves_out_lines_but_neither_a_picture_nor_what_the_rows_end_with()
    {
        // Five rows: a line with two pictures beside it, a plain line, a full picture, another
        // line, and a line that ends by asking for the name.
        Stories.StartStory(Write(Own,
            static row => (row.LetterImage, row.BgImageControlType, row.BgImage) = ("Letters/Letter_2", 1, "104/Lantern"), Line,
            static row => (row.CgControlType, row.LetterImage) = (3, "100/Letter"), Line,
            static row => row.StepFinishActionType = StoryFinishActionType.SHOW_RENAME_UI), null);
        PlaySeconds(1);
        Node[] besides = [Window!.Part("ContentObjectImage"), Window!.Part("StoryBG/BG_Right")];
        // Both pictures are seen to be there first; otherwise their absence after the skip would
        // prove nothing.
        Assert.All(besides, static picture => Assert.True(picture.Active));
        Tap("UIStory/SkipButton");
        PlaySeconds(2);
        Shoot("StoryPicture");
        // Skipping passes over the line at 901 and stops at the picture in 902.
        Assert.Equal(Own + 2, Stories.GetCurStoryId());
        Assert.All([.. besides, Window!.Part("ArrowImage")], static part => Assert.False(part.Active));
        Pupil.TapNext();
        Tap("UIStory/SkipButton");
        // The second skip leaves out both last lines, yet the name window of the last row still
        // opens and is closed below.
        PlayUntil(static () => Window is null);
        Tap("UiRename/TitleGroup/CloseButton");
        // Closing the name window can start this story. As finished it stays out of the way of the
        // last check.
        Stories.SaveStoryToFinished(10000601);
        Pupil.Follow();
        AssertOver(Own);
    }

    [Fact]
    public void Pictures_backgrounds_and_task_notices_never_keep_a_line_from_being_tapped()
    {
        const string Letter = "Letters/Letter_2";
        // The rows run through the kinds of pictures, a background, a task notice and their
        // removal. Where several pictures are shown at once, targets and images are lists divided
        // by #.
        Stories.StartStory(Write(Own,
            static row => (row.CgControlType, row.LetterImage) = (4, Letter),
            static row => (row.StoryType, row.CgControlType, row.CgControlTarget, row.LetterImage) = (2, 1, "1#2", $"{Letter}#{Letter}"),
            static row => (row.StoryType, row.CgControlType) = (2, 2),
            static row => (row.StoryType, row.BgImageControlType, row.BgImage) = (2, 1, Letter),
            static row => (row.Npc, row.HeadPos, row.StepFinishActionType, row.StepFinishActionParam1) = ("Bram", 1, 2, "200001"),
            static row => (row.CloseOther, row.BgImageControlType) = (1, 2)), null);
        // If one of these lay over the line and took the tap, the story wouldn't reach the end
        // that AssertOver asks for.
        Pupil.Follow(static () => Shoot($"StoryKind{Stories.GetCurStoryId()}"));
        AssertOver(Own);
    }

    [Fact]
    public void A_picture_begins_without_what_lay_on_the_last_one()
    {
        Stories.StartStory(Write(Own,
            static row => (row.CgControlType, row.LetterImage) = (4, "110/Valley"),
            static row => (row.CgControlType, row.CgControlTarget, row.LetterImage) = (4, "1", "110/ValleyNear"),
            static row => row.CgControlType = 2,
            static row => (row.CgControlType, row.LetterImage) = (3, "110/Home"), Line), null);
        Dictionary<int, bool> isLit = [];
        // Keyed by the place of the row in the story, so 0 is the first picture, 1 the one laid on
        // it and 3 the new picture.
        Pupil.Follow(() => isLit[Stories.GetCurStoryId() - Own] = Window!.Part("UIStory_UI/CG/1").Active);
        // What row 1 laid on the first picture must be gone when row 3 opens another one.
        Assert.Equal((false, true, false), (isLit[0], isLit[1], isLit[3]));
    }

    [Fact]
    public void A_story_takes_its_pictures_along()
    {
        Stories.StartStory(Write(Own,
            static row => (row.CgControlType, row.LetterImage) = (4, "110/Valley"),
            static row => (row.BgImageControlType, row.BgImage) = (1, "104/Lantern")), null);
        // Taps only until the story stops running, so that the next one starts soon after it,
        // before the window has had time to rest.
        while (Stories.IsRunning)
            Pupil.TapNext();
        Stories.StartStory(Write(Own + 10, Line), null);
        PlaySeconds(1);
        // The new story is a plain line, so a picture or background seen now could only come from
        // the one before.
        Assert.False(Window!.Part("UIStory_UI").Active || Window!.Part("StoryBG/BG_Right").Active);
    }

    [Fact]
    public void A_double_click_on_a_line_leaves_the_picture_after_it()
    {
        Stories.StartStory(Write(Own, Line, static row => (row.CgControlType, row.LetterImage) = (3, "100/Letter")), null);
        PlaySeconds(3);
        // Two taps a tenth of a second apart. The first finishes the line and brings the picture;
        // the second must not send the picture away.
        for (var i = 0; i < 2; i++, PlaySeconds(0.1f))
            Pointer.Tap(Screen.Center);
        Assert.Equal(Own + 1, Stories.GetCurStoryId());
        Pupil.Follow();
        AssertOver(Own);
    }

    [Fact]
    public void A_picture_in_a_window_of_its_own_goes_on_once_however_often_it_is_tapped()
    {
        var calls = 0;
        // The action given here is what the window calls when it is done, so counting it shows how
        // often the tapping went through.
        Windows.OpenWindow<UIStory_UIController>()!.SetData(Table[10010102], () => calls++);
        PlaySeconds(1);
        // The taps follow each other closely, so the later ones reach a window that is already
        // closing.
        for (var i = 0; i < 3; i++, Play(5))
            Pointer.Tap(Screen.Center);
        PlaySeconds(2);
        Assert.Equal(1, calls);
        Assert.Null(Windows.GetOpenWindow<UIStory_UIController>());
    }

    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.52f)]
    public void A_story_that_starts_while_the_last_one_fades_is_told(float seconds)
    {
        Stories.StartStory(Write(Own, Line), null);
        while (Stories.IsRunning)
            Pupil.TapNext();
        // Takes off four frames at 60 a second, about 0.067 s: the waits become roughly 0.033 and
        // 0.453 seconds, one early and one late in the fading.
        PlaySeconds(seconds - 4 / 60f);
        Stories.StartStory(Write(Own + 10, Line), null);
        PlaySeconds(3);
        // The new story must have its line up and be ready for a tap, not be swept away with the
        // old window.
        Assert.True(Window is { WaitsForTap: true });
        Pupil.Follow();
        AssertOver(Own + 10);
    }

    [Theory]
    [InlineData("config not found")]
    [InlineData("nobody is called")]
    [InlineData("has no clip")]
    [InlineData("not found area")]
    public void A_broken_row_is_logged_and_holds_nothing(string fault)
    {
        // Has to come before the story starts, since the fault is logged while it plays.
        TestLog.Expect(fault);
        // Each arm breaks one field of the row. The arms of a switch expression need a common
        // type, so the name's arm yields a length, and the result is thrown away.
        Stories.StartStory(Write(Own, row => _ = fault switch
        {
            "config not found" => row.NextId = 5,
            "nobody is called" => (row.Npc = "Nobody").Length,
            "has no clip" => row.NpcEmotion = 99,
            _ => row.AreaId = 5,
        }), null);
        Pupil.Follow();
        // A fault is logged, but the story still ends and frees the screen.
        AssertOver(Own);
    }

    [Fact]
    public void A_story_goes_on_without_art_that_the_player_does_not_fetch()
    {
        // Area 105 has art that must be fetched, so a notice comes up first. Closing it declines
        // the download, and the story has to go on regardless.
        Stories.StartStory(Write(Own, static row => row.AreaId = 105), null);
        Tap("NoticeDownloadArea/TopGroup/CloseButton");
        Pupil.Follow();
        AssertOver(Own);
    }

    [Fact]
    public void A_small_talk_about_the_beach_needs_no_art_of_the_woods()
    {
        Stories.StartStory(10709401);
        PlaySeconds(1);
        Assert.NotNull(Windows.GetOpenWindow<UIStoryController>());
        // The story's window is open and no download was asked for, so it must not have counted
        // the art as missing.
        Assert.Null(Windows.GetOpenWindow<NoticeDownloadAreaController>());
    }

    [Fact]
    public void A_name_is_typed_at_once_and_stored_without_control_characters_and_written_on_the_sign()
    {
        HomeMap.BuildUpTo(3100220);
        // Brings the sign into view, as its label is read further down.
        HomeMap.AimAt(3100220);
        // Keeps the story about naming from following when the window closes.
        Stories.SaveStoryToFinished(10000601);
        Windows.OpenWindow<UiRenameController>();
        Press(Key.Enter); // without a name it confirms nothing
        foreach (var typed in (string[])["<b>Ferns", "\t Hill and far beyond"])
        {
            // Typed without tapping the field first. The first text loses its s to the backspace
            // and becomes "<b>Fern". From the second the tab is dropped, and the end is cut, which
            // leaves "<b>Fern Hill and", 16 characters.
            Pointer.Push(new InputEvent(InputKind.Text, Text: typed));
            if (typed.EndsWith('s'))
                Press(Key.Backspace);
            Play(2);
        }
        Shoot("RenameTyped");
        Press(Key.Enter);
        Shoot("NameSign");
        Assert.Equal("<b>Fern Hill and", StorageManager.Instance.GetStorage<StorageCommon>().FacebookName);
        // The sign shows other brackets than the stored name, so a typed <b> is read as text and
        // not as markup.
        Assert.Equal("‹b›Fern Hill and", HomeMap.Point(3100220).CurrentBuilding!.SceneObject!.GetInTree<Label>()!.Text);
        Assert.False(Stories.IsOccupied);

        // The window opens again with the stored name in it, so one backspace takes off its last
        // letter.
        Windows.OpenWindow<UiRenameController>();
        Press(Key.Backspace);
        Tap("ContinueButton");
        Assert.Equal("<b>Fern Hill an", StorageManager.Instance.GetStorage<StorageCommon>().FacebookName);
    }

    [Fact]
    public void The_word_filters_find_words_in_any_case_and_spare_harmless_texts()
    {
        Assert.False(GameMain.App.BadWordFilterMgr.CensorText("Fern Hill"));
        Assert.True(GameMain.App.BadWordFilterMgr.CensorText("Old BASTARD"));
        Assert.False(new BadWordFilterManager("bad\r\nWorse").CensorText("worse"));

        MaskWord.SetWords(["abcd", "ab"]);
        // The longer word wins where both fit: "abcd" gives four stars in any case of letters,
        // while "abc" holds only "ab" and keeps its c.
        Assert.Equal(("x****y", "**c"), (MaskWord.Format("xABcdy"), MaskWord.Format("abc")));
        // Check answers the other way round from CensorText: true means that no word was found.
        // The letters of "acbd" are all in the list but don't stand together as a word.
        Assert.Equal((false, true), (MaskWord.Check("xaby"), MaskWord.Check("acbd")));
    }
}
