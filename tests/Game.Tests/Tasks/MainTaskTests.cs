/*
 * Plays the home game through taps, direct builds and simulated time, and checks how main tasks
 * start, finish, fill a line and get paid. A test puts buildings on the map, reports them to the
 * task manager or lets it refresh, plays some frames so that windows and events can follow, then
 * reads the manager, the player's coins and the open windows. Build and FillFirstLine are the
 * usual way into a state. The callback that Build hands over raises a shared counter, which tells
 * whether a build was let go on at once, held back behind the reward window, or released later.
 */
using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Tasks;

public sealed class MainTaskTests : HomeGame
{
    /// <summary>
    /// Ids of build points. A building at Gate finishes task 100001, one at Path finishes 100002,
    /// and Stair is the one that fills the first line. Diner comes after that line, and its area is
    /// the terrace.
    /// </summary>
    const int Gate = 3100310, Path = 3100320, Stair = 3100330, Diner = 3101620;

    /// <summary>
    /// Raised once for each report whose callback has run. xUnit makes a new instance for each test
    /// and theory case, so it starts at 0.
    /// </summary>
    int continued;

    static MainTaskManager Tasks => GameMain.App.MainTaskManager;
    static UserDataMoudule Player => UserDataMoudule.Instance;
    static bool IsWindowOpen => Windows.GetOpenWindow<UITaskController>() is not null;

    /// <summary>Builds a point and reports it as the map does.</summary>
    bool Build(int point)
    {
        // The building has to stand before the report, as on the map. The result is true if the
        // report finished a task: the first Build(Gate) gives true, a second one false, and the
        // callback runs for both.
        HomeMap.Build(point);
        return Tasks.OnDecorationBuildingPoint(HomeMap.Point(point), () => continued++);
    }

    /// <summary>The fifth build fills the first line.</summary>
    void FillFirstLine()
    {
        // The refresh settles tasks whose buildings stand already, so the report of Stair is left
        // as the one that completes the line.
        HomeMap.OpenUp(Stair);
        Tasks.RefreshTaskState();
        PlaySeconds(3);
        Build(Stair);
    }

    [Fact]
    public void Go_leads_to_each_build_and_the_first_box_opens_the_terrace()
    {
        var terrace = HomeMap.Point(Diner).Area;
        // A fixed purse makes the sum at the end exact, whatever a new player starts with.
        Player.SetResourceAmount(ConstDefine.RESOURCE_BUILDING_COIN_ID, 2000, true);
        for (var task = 100001; task <= 100005; task++)
        {
            // One task at a time: the next id appears only after the build of the one before.
            Assert.Equal([task], Tasks.DoingTaskList);
            Tap("TaskButton/ButtonBg");
            Tap("MainTaskCell0/MainTaskCell/ToDoButton");
            Tap("DetermineButton/ButtonBg");
            // The picture needs a notice that has come in fully, and the one that allows a quick
            // close is taken as such. The two seconds after it let the notice go before the next
            // lap taps the task button.
            PlayUntil(static () => Stage.Root.GetInTree<UITaskNoticeController>() is { AllowQuickClose: true });
            Shoot("UITaskNotice");
            PlaySeconds(2);
        }
        // Nothing is tapped here: the fifth build alone has to bring the window.
        PlayUntil(static () => IsWindowOpen);
        PlaySeconds(4.5f);
        SavePicture("UITask_Box");
        // Still locked with the line full, so it is the box and not the build that opens the area.
        Assert.False(terrace.IsUnlock);
        Tutorial.IsSkipped = false;
        Tap("Task_Open/ButtonGroup/OkayButton");

        PlaySeconds(2);
        // 2000 - 1700 leaves 300, the two times 200 make it 700, and the 1000 for the line bring
        // it to 1700. The label checked next shows this balance, not the 1700 that was spent.
        Assert.Equal(2000 - 1700 + 2 * 200 + 1000, Player.BuildCoin);
        Assert.Contains(Windows.GetUIWindow<UIWorldMainController>()!.Node.GetAllInTree<Label>(hidden: false), static label => label.Text == "1,700");
        PlayUntil(() => terrace.IsUnlock && Player.StorageCook.EventResumeData.Count == 0 && GameMain.App.StoryMgr.GetCurStoryId() == 10110301);
    }

    [Fact]
    public void A_full_line_waits_until_the_trees_window_is_closed()
    {
        // The line fills first and the other window opens in the same moment, before the task
        // window has had any time to appear.
        FillFirstLine();
        var tree = Windows.OpenWindow<UIFriendTreeController>()!;
        // Far longer than the wait elsewhere, so that a window that is merely late would be caught
        // here.
        PlaySeconds(15);
        Assert.False(IsWindowOpen);
        Windows.CloseWindow(tree.WindowName, destroy: true);
        PlaySeconds(1);
        Assert.True(IsWindowOpen);
    }

    [Fact]
    public void Tasks_follow_the_builds_and_lines_count_them()
    {
        List<string> heard = [];
        // Events are noted as short words in the order they arrive, so one string per step checks
        // both which came and their order: "-100001 +100002" is a finish followed by a start.
        EventDispatcher.Instance.Listen<TaskStartEvent>(started => heard.Add($"+{started.TaskId}"));
        EventDispatcher.Instance.Listen<TaskFinishedEvent>(finished => heard.Add($"-{finished.TaskId}"));
        EventDispatcher.Instance.Listen<TaskLineFinishedEvent>(line => heard.Add($"line {line.TaskLineId}"));
        (Func<bool> Step, bool Result, string Events, int[] Doing)[] story =
        [
            (Tasks.RefreshTaskState, false, "", [100001]),
            (() => Build(Gate), true, "-100001 +100002", [100002]),
            (() => Build(Gate), false, "", [100002]),
            // Found built: finished without a word, and the first change decides the result.
            (() => { HomeMap.Build(Path); return Tasks.RefreshTaskState(); }, false, "+100003", [100003]),
            (() => { Tasks.SetOneTaskState(100003, MainTaskManager.Done); return Tasks.RefreshTaskState(); }, true, "+100004", [100004]),
            (() => { Tasks.GetTaskLineReward(true); return Tasks.CurTaskLineIsOnFinish(); }, false, "", [100004]),
        ];
        foreach (var (step, result, events, doing) in story)
        {
            // Each row lists only its own events. The frame played after the step lets events
            // arrive that are sent a little later.
            heard.Clear();
            Assert.Equal(result, step());
            Play(1);
            Assert.Equal(events, string.Join(' ', heard));
            Assert.Equal(doing, Tasks.DoingTaskList);
        }
        // Two rows call Build, and both callbacks ran, even for the second Gate that finished
        // nothing.
        Assert.Equal(2, continued);

        HomeMap.BuildUpTo(Diner);
        Tasks.RefreshTaskState();
        // Read after the refresh, so that only the payment lies between this and the check.
        var coins = Player.BuildCoin;
        Tasks.GetTaskLineReward(true);
        // The second call must find nothing to pay: the coins grow by 1000 and not 2000, and one
        // line counts as finished.
        Tasks.GetTaskLineReward(true);
        Play(1);
        Assert.Equal((coins + 1000, 2, 1), (Player.BuildCoin, Tasks.GetCurTaskLineId(), Tasks.GetTaskLineFinishCount()));
        // The list wasn't cleared after the last row, so only its end is certain.
        Assert.Equal("line 1", heard[^1]);

        HomeMap.BuildAll();
        Tasks.RefreshTaskState();
        Assert.False(Tasks.IsFinishAllTask()); // boxes wait
        // Taking a reward moves on to the next line, which ends the loop. Once the last line is
        // paid its id stays the current one.
        while (Tasks.CurTaskLineIsOnFinish())
            Tasks.GetTaskLineReward(false);
        Assert.True(Tasks.IsFinishAllTask());
        Assert.Equal(Config.Tasks.TaskLineList[^1].Id, Tasks.GetCurTaskLineId());
        Tap("TaskButton/ButtonBg");
        Shoot("UITask_AllDone");
    }

    [Fact]
    public void Lines_that_were_paid_too_often_are_taken_back_once()
    {
        // The rows give three amounts before and after a refresh with two lines too many on
        // record. In them at most 100, 2 and 2 are taken, and nothing is pushed below 1000, 3 and
        // 3: 1500 becomes 1400, but 1020 only 1000. Amounts already lower, such as 900, stay as
        // they are.
        var lines = Config.Tasks.TaskLineList.Count;
        foreach (var (isChecked, before, after) in ((bool, int[], int[])[])
        [
            (false, [1500, 5, 3], [1400, 3, 3]),
            (false, [1020, 4, 9], [1000, 3, 7]),
            (false, [900, 0, 0], [900, 0, 0]),
            (true, [1500, 5, 5], [1500, 5, 5]),
        ])
        {
            int[] resources = [101, 1, 2];
            foreach (var (id, amount) in resources.Zip(before))
                Player.SetResourceAmount(id, amount, false);
            // Set for each row, since the rows share one game and an earlier refresh may have left
            // the flag behind. With the flag at 1 neither the amounts nor the count may change.
            Player.SetResourceAmount(MainTaskManager.RepairedFlag, isChecked ? 1 : 0, false);
            Tasks.GetStorage().FinishTaskLineNum = lines + 2;

            Tasks.RefreshTaskState();

            Assert.Equal(after, resources.Select(Player.GetResourceAmount));
            Assert.Equal(isChecked ? lines + 2 : lines, Tasks.GetStorage().FinishTaskLineNum);
        }
    }

    [Fact]
    public void A_broken_task_stops_neither_the_others_nor_the_build()
    {
        TestLog.Expect("A main task could not be finished");
        TestLog.Expect("4711");
        // In front of the real task, so that the manager meets the broken one first. It must still
        // finish 100001, run the callback and end with 100002 alone in the list.
        Tasks.DoingTaskList.Insert(0, 4711);

        Assert.True(Build(Gate));
        Assert.Equal(1, continued);
        Assert.Equal([100002], Tasks.DoingTaskList);
    }

    [Theory]
    [InlineData("the box")]
    [InlineData("a request before the box")]
    [InlineData("a guide")]
    [InlineData("the scene's end")]
    public void A_full_line_pays_once_and_lets_its_builds_go_on_once(string closedBy)
    {
        var (coins, triggers) = (Player.BuildCoin, 0);
        EventDispatcher.Instance.Listen<StoryCommonTriggerEvent>(_ => triggers++);
        FillFirstLine();
        // A second build is reported while the line waits for its box, so two callbacks are held
        // back. Both have to be released later, not just the last.
        Build(Diner);
        PlayUntil(() => IsWindowOpen);
        // The coins are there as soon as the window opens. Closing it decides when the builds go
        // on, not whether the player is paid.
        Assert.Equal((0, coins + 1000), (continued, Player.BuildCoin));

        switch (closedBy)
        {
            case "the box":
                Tap("Task_Open/ButtonGroup/OkayButton");
                // A second tap on the same spot right after the first must not release or pay
                // anything twice.
                Pointer.Tap(Pointer.Position);
                PlaySeconds(1);
                Assert.Equal(0, continued);
                break;
            case "a request before the box":
                EventDispatcher.Instance.DispatchEvent(new TaskUICloseEvent());
                break;
            case "a guide":
                Windows.CloseWindow(UITaskController.Path, destroy: true);
                break;
            default:
                Windows.ClearAllWindows();
                break;
        }
        PlaySeconds(4);
        // The builds have gone on by now, so another call must leave the count at 2.
        Tasks.ResumeParkedBuild(); // as whenever the main screen shows

        // The story trigger comes only when the box itself was tapped. The other ways to close the
        // window still release both builds, but without it.
        Assert.Equal((2, coins + 1000, closedBy == "the box" ? 1 : 0), (continued, Player.BuildCoin, triggers));
        // What wasn't seen in the box is told in a window of its own.
        Type[] told = closedBy == "the box" ? [] : [typeof(CommonGetRewardController)];
        Assert.Equal(told, Habits.OpenWindows.Where(static window => window is not UIWorldMainController).Select(static window => window.GetType()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_line_filled_behind_a_hidden_main_screen_is_taken_up_when_that_shows(bool isPaidMeanwhile)
    {
        // Kept rather than destroyed, so the same main screen comes back below.
        Windows.CloseWindow(UIWorldMainController.Path, destroy: false);
        FillFirstLine();
        PlaySeconds(1);
        if (isPaidMeanwhile)
            Tasks.GetTaskLineReward(true);

        Windows.OpenWindow<UIWorldMainController>();
        PlaySeconds(1);

        // Unpaid, the line opens its window and the build keeps waiting: (true, 0). Paid
        // meanwhile, there is no box left to show and the build just goes on: (false, 1).
        Assert.Equal((!isPaidMeanwhile, isPaidMeanwhile ? 1 : 0), (IsWindowOpen, continued));
    }

    [Fact]
    public void An_idle_new_player_gets_a_hand_and_a_touch_breaks_off_a_notice()
    {
        var screen = Windows.GetUIWindow<UIWorldMainController>()!.Node;
        // Half a second past the configured idle time, so that the hand is surely due.
        PlaySeconds(Config.Common.GlobalConfig.MainUINewbieGuideTime + 0.5f);
        var hand = Assert.IsType<GuideArrow>(screen.GetInTree<GuideArrow>());
        SavePicture("UITaskButton_Hand");
        // It must not shine through what lies over it.
        Assert.Equal(1, hand.Node.Alpha);
        NoticeController.Tell("&key.UI_event_is_over");
        Shoot("HandBelowNotice");
        // Under the notice the hand is only transparent and comes back afterwards. Opening the
        // task window removes it altogether.
        Assert.Equal(0, hand.Node.Alpha);
        Tap("RetryButton");
        Play(2);
        Assert.Equal(1, hand.Node.Alpha);
        Tap("TaskButton/ButtonBg");
        Shoot("UITask_Locked");
        Assert.Null(screen.GetInTree<GuideArrow>());
        Tap("TopGroup/CloseButton");

        FillFirstLine();
        // A tap before the notice can be closed would be lost. The wait also ends if no notice is
        // pending, when there is nothing to break off.
        PlayUntil(() => Tasks.ButtonAnimationEndCallback is null || screen.GetInTree<UITaskNoticeController>() is { AllowQuickClose: true });
        Pointer.Tap(new(640, 300));
        // Only three frames, far less than a notice lasts by itself, so it must have been the tap
        // that ended it.
        Play(3);
        Assert.True(IsWindowOpen);
        Assert.Null(screen.GetInTree<UITaskNoticeController>());
    }

    [Fact]
    public void A_notice_ends_by_itself_in_every_build_mode()
    {
        PlaySeconds(4);
        Tap("BuildButton/ButtonBg");
        Announce("TaskNoticeInBuildMode");
        Tap(HomeMap.Point(Gate).SelectButton!.Node);
        PlaySeconds(1.5f);
        Announce("TaskNoticeOverShelf");

        static void Announce(string picture)
        {
            // Sent by hand, so the notice appears without any task changing.
            EventDispatcher.Instance.DispatchEvent(new TaskStartEvent(100002));
            Shoot(picture);
            Assert.NotNull(Stage.Root.GetInTree<UITaskNoticeController>());
            PlaySeconds(2.5f);
            Assert.Null(Stage.Root.GetInTree<UITaskNoticeController>());
        }
    }

    [Fact]
    public void A_closed_box_tells_what_it_holds()
    {
        HomeMap.BuildUpTo(Config.Common.GlobalConfig.DailyTaskUnlockCondition);
        // One refresh takes in the new buildings, then the rewards are taken until no line is
        // full, so the window opens with no box waiting.
        for (Tasks.RefreshTaskState(); Tasks.CurTaskLineIsOnFinish();)
            Tasks.GetTaskLineReward(false);
        Tap("TaskButton/ButtonBg");
        foreach (var (i, box) in ((string[])["TaskBoxButton", "RewardButton/TouchButtonArea"]).Index())
        {
            Tap(box);
            Shoot($"TaskBoxBubble{i}");
            Assert.NotNull(Windows.GetOpenWindow<TipRewardBubbleController>());
            // A tap in the corner must close the bubble alone and leave the task window under it
            // open.
            Pointer.Tap(new(20, 20));
            PlaySeconds(1);
            Assert.Null(Windows.GetOpenWindow<TipRewardBubbleController>());
            Assert.True(IsWindowOpen);
        }
    }

    [Fact]
    public void When_every_job_is_done_the_window_leads_from_look_to_look()
    {
        const int greatLantern = 3110080, lionDoor = 31100105, doorPiece = 21110001;
        HomeMap.BuildUpTo(greatLantern);
        // FindAll has its list complete before the first build, so building doesn't disturb the
        // search.
        Config.Tasks.TaskList.FindAll(static task => !HomeMap.Point(task.Para).HasBuilding).ForEach(static task => HomeMap.Build(task.Para));
        HomeMap.TakeRewards();
        Assert.True(Tasks.IsFinishAllTask());
        Player.SetResourceAmount(ConstDefine.RESOURCE_BUILDING_COIN_ID, 60_000, true);
        Player.SetResourceAmount(doorPiece, Player.GetResourceAmount(doorPiece) + 40, true);
        // Kept as a list from before the purchase. Next is asked again at the end, when the bought
        // look must have made room for another.
        var looks = OtherLooks.Next().ToList();
        // The story's last present has brought the other pieces.
        Assert.Equal(lionDoor, looks[2].Id);
        Assert.InRange(looks[0].Config.Price, 10_000, 60_000);

        Tap("TaskButton/ButtonBg");
        Shoot("UITask_OtherLooks");
        var shown = Windows.GetUIWindow<UITaskController>()!.Node;
        // Each row shows its price in its own currency: coins, friend coins, or door pieces as
        // owned and needed, where both numbers are the same because there are enough.
        Assert.Equal(
            [
                (NameOf(looks[0]), Icons.OfResource(ConstDefine.RESOURCE_BUILDING_COIN_ID), $"{looks[0].Config.Price:N0}"),
                (NameOf(looks[1]), Icons.OfResource(ConstDefine.RESOURCE_FRIEND_COIN_ID), $"{looks[1].Config.Price:N0}"),
                (NameOf(looks[2]), Icons.CornerOf(doorPiece), $"{looks[2].Config.Price}/{looks[2].Config.Price}"),
            ],
            Enumerable.Range(1, 3).Select(n => shown.FindDeep($"Look{n}")!).Select(static row =>
                (row.Part<LocalizeTextLabel>("Name").GetText(), row.Part<Image>("Currency").Sprite, row.Part<LocalizeTextLabel>("Price").GetText())));
        Tap("Look1/ToDoButton");
        PlayUntil(static () => GameMain.App.WorldMgr.BuildUIMode == BuildUIMode.Decoration);
        PlaySeconds(1);
        // The button must lead to the very look that was in the row, with its card as the only one
        // selected.
        Assert.Equal(looks[0], Assert.Single(Windows.GetUIWindow<UIWorldMainController>()!.Node
            .GetAllInTree<UIWorldMainBuildInformationItemController>(hidden: false), static card => card.IsSelected).Building);
        Tap("DetermineButton/ButtonBg");
        PlayUntil(() => looks[0].IsUnlock);
        // The next wish leads elsewhere, and costs no less.
        var next = OtherLooks.Next().First();
        Assert.NotEqual(looks[0].BuildingPoint, next.BuildingPoint);
        Assert.True(next.Config.Price >= looks[0].Config.Price);

        static string NameOf(DecorationBuilding look) => LocalizationManager.Instance.GetLocalizedString(look.Config.Name);
    }
}
