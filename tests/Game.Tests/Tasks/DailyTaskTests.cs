/*
 * Plays the daily task through the running home screen: a day's tasks, the box that follows the
 * fifth, and the change to the next day. The constructor unlocks the feature and hooks the server
 * so that claim requests can be counted or lost. Tests then feed progress events through DoTask,
 * tap the window or call DailyTaskManager directly, and compare the player's resources with the
 * saved daily storage. CheckData has to run before CurrentDailyTask is read, since it sets up the
 * day, and replies arrive only while frames are played.
 */
using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Tasks;

public sealed class DailyTaskTests : HomeGame
{
    const string Claim = "NormalState/LowerContentGroup/ButtonGroup/ClaimButton";
    const string Go = "NormalState/LowerContentGroup/ButtonGroup/ToDoButton";
    const long DayLength = TimeSpan.MillisecondsPerDay;

    /// <summary>
    /// Raised by the server hook for CClaimDailyTask alone. A test that sets its own Server.Fault
    /// stops this count.
    /// </summary>
    int requests;

    public DailyTaskTests()
    {
        HomeMap.BuildUpTo(Config.Common.GlobalConfig.DailyTaskUnlockCondition);
        GameMain.App.MainTaskManager.GetStorage().FinishTaskLineNum = 2;
        // The hook is asked about requests by name; returning None lets them through, so here it
        // only counts.
        Server.Fault = name =>
        {
            requests += name == nameof(CClaimDailyTask) ? 1 : 0;
            return WireFault.None;
        };
    }

    static DailyTaskManager Day => GameMain.App.DailyTaskManager;
    static StorageDailyTask Saved => Day.GetDailyTaskStorage();
    static UserDataMoudule Player => UserDataMoudule.Instance;

    /// <summary>
    /// Reports the full required count in one event, so the current task is finished at once
    /// whatever its type. The played frames let the game react before the caller looks for the red
    /// point or the window.
    /// </summary>
    static void DoTask()
    {
        EventDispatcher.Instance.DispatchEvent(new TaskProgressEvent(Day.CurrentDailyTask!.GetTaskType(), Day.CurrentDailyTask.Config.Count));
        Play(2);
    }

    /// <summary>
    /// Walks slots 1 to 5 and then the box, trying to claim too early, twice and too late. The
    /// counters are read before the first task, so the final sums cover the whole day.
    /// </summary>
    [Fact]
    public void A_day_pays_five_tasks_and_its_box_once_each_through_double_taps()
    {
        var (energy, diamonds) = (Player.SpinEnergy, Player.Gem);
        Day.CheckData();
        Assert.Equal(1, Day.CurrentDailyTask!.Id);
        for (var slot = 1; slot <= 5; slot++)
        {
            Assert.Equal((slot, 0), (Day.CurrentDailyTask.Config.Category, RedPointCenter.Instance.Get("task")));
            // Points fill only by paid tasks: in slot 3 exactly two are done.
            Assert.Equal(slot - 1, Enumerable.Range(1, 5).Count(static point => Day.GetProgressPointState(point) == ProgressPointState.DONE));
            Day.ClaimTask(static _ => Assert.Fail("An unfinished task was paid."));
            if (slot == 2)
            {
                // One unit of progress must survive a second Init, which has to read it back from
                // storage and not draw a new task.
                EventDispatcher.Instance.DispatchEvent(new TaskProgressEvent(Day.CurrentDailyTask.GetTaskType(), 1));
                Play(2);
                Day.Init(); // as the next start does
                Assert.Equal(1, Day.CurrentDailyTask!.Progress);
            }
            DoTask();
            Assert.Equal(1, RedPointCenter.Instance.Get("task"));
            Tap("TaskButton/ButtonBg");
            if (slot == 4)
                Shoot("UITask_Claim");
            Tap(Claim);
            // Tap, second tap and direct handler call all come before the window is closed, so
            // they compete for one claim.
            Pointer.Tap(Pointer.Position);
            Windows.GetUIWindow<UITaskController>()!.OnGuideBtnTodo();
            // After the fifth task the window stays open, because the box is opened from it.
            if (slot < 5)
                Tap("TopGroup/CloseButton");
        }
        PlaySeconds(5);
        SavePicture("UITask_DailyBox");
        Tap("Task_Open/ButtonGroup/OkayButton");
        PlaySeconds(1.5f);
        SavePicture("UITask_Finished");
        Day.ClaimTask(static _ => Assert.Fail("The fifth task was paid twice."));
        Day.ClaimFinalReward(static _ => Assert.Fail("The box was paid twice."));
        PlaySeconds(1);

        // Six requests are five tasks and one box; a repeated claim that reached the server would
        // make it seven.
        Assert.Equal((6, energy + 120, diamonds + 10), (requests, Player.SpinEnergy, Player.Gem));
        ComeBack(TimeSpan.FromHours(23));
        Tap("BottomGroup/ConfirmButton"); // the seven-day bonus greets first
        Day.CheckData();
        Assert.Equal(DailyTaskState.FINISHED, Day.GetDailyTaskState());

        Tap("TaskButton/ButtonBg");
        // Completes the 24 hours while the window is open. CheckData isn't called here, so the
        // running game has to start the new day itself.
        Server.Skip(TimeSpan.FromHours(1));
        PlaySeconds(2);
        Assert.Equal((DailyTaskState.DOING, 0), (Day.GetDailyTaskState(), Saved.TodayCompeleteCount));
        Tap(Go);
        Assert.NotNull(Windows.GetOpenWindow<CookingLevelStartUIController>());

        Windows.GetOpenWindow<CookingLevelStartUIController>()!.Close();
        HomeMap.World.PinchMap!.FocusVisitPosition(104);
        // Picks the task by id, so that the button's target is known: row 8 leads to the friend
        // tree, row 5 to the spin window.
        Day.Debug_RefreshOneTask(8);
        Tap("TaskButton/ButtonBg");
        Tap(Go);
        PlayUntil(static () => HomeMap.FindOnScreen(HomeMap.Point(ConstDefine.BUILDING_POINT_FRIEND_TREE)) is not null);
        Day.Debug_RefreshOneTask(5);
        Tap("TaskButton/ButtonBg");
        Tap(Go);
        PlayUntil(static () => Windows.GetOpenWindow<UISpinController>() is not null);

        Saved.TodayCompeleteCount = DailyTaskManager.MAX_FINISH_NUM;
        Assert.Equal(DailyTaskState.CLAIM, Day.GetDailyTaskState()); // each day has a box of its own
    }

    /// <summary>
    /// Whichever half of the exchange is lost, the player sees a notice, gets nothing yet and may
    /// claim again.
    /// </summary>
    [Theory, InlineData(WireFault.RequestLost), InlineData(WireFault.ReplyLost)]
    public void A_claim_without_answer_can_be_repeated_and_one_in_flight_outlives_window_and_day(WireFault fault)
    {
        Day.CheckData();
        DoTask();
        var energy = Player.SpinEnergy;
        Server.Fault = name => name == nameof(CClaimDailyTask) ? fault : WireFault.None;
        Tap("TaskButton/ButtonBg");
        Tap(Claim);
        PlayUntil(static () => Windows.GetOpenWindow<NoticeController>() is not null);
        Assert.Equal((energy, 0, true), (Player.SpinEnergy, Saved.TodayCompeleteCount, Day.CanClaimTask));

        Server.Fault = static _ => WireFault.None;
        PlayUntil(static () => IServerClient.Current.HasNetwork);
        // Sends the second claim and destroys its window in the same frame. Two days then pass
        // before the answer: CheckData must not change the day while the claim is in flight, or
        // the task would be missing from the count below.
        Windows.GetUIWindow<UITaskController>()!.OnGuideBtnTodo();
        Windows.CloseWindow(UITaskController.Path, destroy: true);
        Server.Skip(TimeSpan.FromDays(2));
        Day.CheckData();
        Assert.False(Day.IsRefreshDayed);
        PlayUntil(static () => !Day.IsClaiming);
        Assert.Equal((energy + 20, 1), (Player.SpinEnergy, Saved.TodayCompeleteCount));
    }

    [Fact]
    public void A_finished_task_and_the_day_s_box_are_claimed_before_the_next_day_begins()
    {
        Day.CheckData();
        (Saved.TodayCompeleteCount, Saved.IsFinishOneTask) = (4, true);
        // Storage was just set to four paid tasks, so the draw must be repeated to get a task for
        // the fifth slot.
        Day.CreateRandomDailyTask(isRegresh: false);
        var fifth = Day.CurrentDailyTask!.Id;
        DoTask();
        PlaySeconds(1.2f);
        // Three days are far beyond the limit, yet the finished task holds the old day open until
        // both it and the box are claimed.
        ComeBack(TimeSpan.FromDays(3));
        Tap("BottomGroup/ConfirmButton"); // the seven-day bonus greets first
        Assert.Equal(1, RedPointCenter.Instance.Get("task"));
        Tap("TaskButton/ButtonBg");
        PlaySeconds(2);
        Shoot("UITask_LateClaim");
        Assert.Equal((4, fifth), (Saved.TodayCompeleteCount, Day.CurrentDailyTask!.Id));
        Tap(Claim);
        // Read before the box is opened, so the difference of 10 is the box's reward.
        var diamonds = Player.Gem;
        Tap("Task_Open/ButtonGroup/OkayButton");
        PlaySeconds(2.5f);
        Assert.Equal((diamonds + 10, 0, DailyTaskState.DOING), (Player.Gem, Saved.TodayCompeleteCount, Day.GetDailyTaskState()));
    }

    /// <summary>
    /// The box is claimed without the task window, so its reward window has to come up afterwards,
    /// in the same run or after a restart.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void The_days_box_is_told_later_to_who_did_not_see_it(bool isProgramEnded)
    {
        Day.CheckData();
        Day.Debug_finshAllTask();
        Day.ClaimFinalReward(static _ => { });
        PlayUntil(static () => !Day.CanClaimFinalReward);
        if (isProgramEnded)
        {
            PlaySeconds(0.1f);
            ComeBack(TimeSpan.FromMinutes(1));
        }
        PlayUntil(static () => Windows.GetOpenWindow<CommonGetRewardController>() is not null);
    }

    /// <summary>
    /// The remaining seconds drop their fraction towards zero: 999 ms past the end is -0.999 and
    /// reads 0, 1000 ms past reads -1. Only a negative value ends the day. The count of 3 is a
    /// marker that a new day resets to 0.
    /// </summary>
    [Fact]
    public void A_day_ends_a_full_second_after_its_24_hours()
    {
        foreach (var (age, left, isOver) in ((long, int, bool)[])
        [
            (DayLength - 1000, 1, false), (DayLength, 0, false), (DayLength + 999, 0, false), (DayLength + 1000, -1, true),
        ])
        {
            (Saved.LastCreateDailyTaskTime, Saved.TodayCompeleteCount) = (new(Time.UtcMilliseconds - age), 3);
            Assert.Equal(left, Day.GetRefreshTime());
            Day.CheckData();
            Assert.Equal(isOver ? 0 : 3, Saved.TodayCompeleteCount);
        }
    }

    [Fact]
    public void The_draw_goes_by_weight_and_slot_and_a_lost_row_is_drawn_anew()
    {
        DailyTaskConfig[] rows = [new() { Id = 1, Probability = 3 }, new() { Id = 2, Probability = 5 }];
        // Rolls 0 to 3 fall to row 1 and 4 to 7 to row 2: a roll equal to the running sum, here 3,
        // still belongs to the row that reaches it.
        Assert.Equal([1, 1, 1, 1, 2, 2, 2, 2], Enumerable.Range(0, 8).Select(roll => DailyTask.Draw(rows, roll)));

        Day.CheckData();
        Saved.TodayCompeleteCount = 3;
        // Until one task has ever been finished the draw is fixed to row 1, even with three tasks
        // counted. After that the slot decides: three paid means category 4.
        Assert.Equal([1], Drawn(byVideo: false));
        Saved.IsFinishOneTask = true;
        // Nobody is sent to a tree that sleeps.
        Assert.Equal(Rows(static row => row is { Category: 4, Unless: Situation.None }), Drawn(byVideo: false));
        FriendTreeModule.Instance.Unlock();
        Assert.Equal(Rows(static row => row.Category == 4), Drawn(byVideo: false));
        // A draw by video ignores the slot and takes from the valid rows of all categories.
        Assert.Equal(Rows(static row => row.Valid), Drawn(byVideo: true));

        // No row has this id, so Init must replace the task with one that fits the current slot.
        Saved.Id = 4711;
        Day.Init();
        Assert.Equal(4, Day.CurrentDailyTask!.Config.Category);

        static IEnumerable<int> Rows(Func<DailyTaskConfig, bool> fits) => Config.Tasks.DailyTaskDict.Values.Where(fits).Select(row => row.Id).Order();

        // Collects the distinct ids of 200 draws. The comparison needs every fitting row to turn
        // up, so a row with a very small weight would call for more draws.
        static SortedSet<int> Drawn(bool byVideo) => [.. Enumerable.Range(0, 200).Select(_ =>
        {
            Day.CreateRandomDailyTask(byVideo);
            return Day.CurrentDailyTask!.Id;
        })];
    }
}
