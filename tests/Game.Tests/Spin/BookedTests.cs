/*
 * Ends the program in the middle of spins, visits and steals, and checks that drops, daily steps
 * and a bought buff are neither lost nor counted twice. The constructor qualifies the player and
 * opens the wheel once; Begin then picks the day and the daily task. Server.Change shapes the
 * answers so that the outcome is known, and the amounts held before and after a ComeBack are
 * compared.
 */
using Dwellory.Tools;
using Game.Tests.Activities;
using static Dwellory.Tools.CollectionRun;

namespace Game.Tests.Spin;

/// <summary>What a spin, a visit or a steal has decided is the player's, wherever the program ends.</summary>
public sealed class BookedTests : LevelEventGame
{
    const double Noon = 0.6;

    public BookedTests()
    {
        Qualify();
        WheelRun.Open().Close();
    }

    static SpinModule Wheel => SpinModule.Instance;
    static LanternFestivalModel Lanterns => LanternFestivalModel.Instance;
    static DailyTask Task => GameMain.App.DailyTaskManager.CurrentDailyTask!;

    /// <summary>Comes home on a day of the calendar with a daily task of a kind, and opens the wheel.</summary>
    void Begin(int day, EDailyTaskType task)
    {
        // The day has to change first, so that the refresh and the new task apply to it. The task
        // is then the first configured one of the wanted kind.
        ComeBackOn(day + Noon);
        ClosePopups();
        GameMain.App.DailyTaskManager.RefreshNewDayTask();
        GameMain.App.DailyTaskManager.CreateDailyTask(Config.Tasks.DailyTaskDict.Values.First(row => row.Type == (int)task).Id, 0);
        OpenWheel();
    }

    static void OpenWheel()
    {
        Windows.GetOpenWindow<UIWorldMainController>()!.OpenSpin();
        PlayUntil(static () => UISpinController.Shown is not null);
    }

    [Theory]
    [InlineData(EggHunt)]
    [InlineData(CloverChests)]
    public void A_drop_and_the_daily_step_are_booked_while_the_wheel_turns(int day)
    {
        Begin(day, EDailyTaskType.SPIN);
        // Looks for a slot on which some activity drops an item, then forces the reel onto it, so
        // that a drop is certain. First throws when the day has no such slot.
        var slot = Enumerable.Range(0, SpinModule.SlotCount).First(static slot => Drops(slot) > 0);
        Server.Change<SSpinDebug>(spin => spin.ReelOffset = (uint)slot);
        var (before, shown) = (Held(), Shown());
        WheelRun.Spin(SpinType.Coin);
        Play(2);
        var won = Held();
        Assert.Equal((before, true, 1), (shown, won > before, Task.Progress));
        // The counter still shows the old amount while Held has grown: the drop is booked before
        // it is shown.
        Assert.Equal(before, Shown());
        ComeBack();
        Assert.Equal((won, 1), (Held(), Task.Progress));

        // Now the answer is lost, and the event is over when the player comes home.
        OpenWheel();
        Server.Fault = static request => request == nameof(CSpinDebug) ? WireFault.ReplyLost : WireFault.None;
        Wheel.m_DebugSpinType = (int)SpinType.Coin;
        PlayUntil(static () => WheelRun.IsIdle);
        Tap(WheelRun.SpinButton);
        PlayUntil(IsOpen<NoticeController>);
        Server.Fault = static _ => WireFault.None;
        // The server has spun but its answer was lost, which leaves one open claim. The return a
        // week later must settle it.
        var lost = UserDataMoudule.Instance.StorageCook.OpenClaims.Count;
        ComeBackOn(day + 7 + Noon);
        Assert.Equal((1, 0), (lost, UserDataMoudule.Instance.StorageCook.OpenClaims.Count));
        if (day == CloverChests)
            Assert.True(Held() > won);

        int Held() => day == EggHunt ? EasterChallengeModel.Instance.GetEggAmount() : Player.GetResourceAmount(ConstDefine.RESOURCE_GREEN);
        static int Drops(int slot) => GameMain.App.SpinMgr.Activities.Count(activity => activity.DropOn(slot) is not null);
        static int Shown() => int.Parse(UISpinController.Shown!.Node.GetInTree<TokenCounter>()!.Part<Label>("BgImage/NumberText").Text);
    }

    [Theory]
    [InlineData(SpinType.Steal, EDailyTaskType.STEAL, SpinActivityTargetItemFromType.Steal)]
    [InlineData(SpinType.Steal, EDailyTaskType.STEAL, SpinActivityTargetItemFromType.StealBlocked)]
    [InlineData(SpinType.Visit, EDailyTaskType.VISIT, SpinActivityTargetItemFromType.Visit)]
    [InlineData(SpinType.Visit, EDailyTaskType.VISIT, SpinActivityTargetItemFromType.VisitPerfect)]
    public void A_trip_counts_once_when_it_is_made_up_for_and_its_lanterns_are_there_before_they_fly(
        SpinType trip, EDailyTaskType task, SpinActivityTargetItemFromType end)
    {
        Begin(LanternWeek, task);
        // Both outcomes are forced, since the lanterns depend on them. For a visit only the last
        // box is replaced: by one item 21122 for a perfect end, else by an empty box.
        if (trip == SpinType.Steal)
            Server.Change<SSteal>(steal => steal.IsDefensed = end == SpinActivityTargetItemFromType.StealBlocked);
        else
            Server.Change<SGetVisitLayout>(visit => visit.BoxList[^1] =
                end == SpinActivityTargetItemFromType.VisitPerfect ? new() { ItemId = 21122, ItemCountMin = 1, ItemCountMax = 1 } : new());
        Wheel.SpinBet = 2;
        PlayUntil(static () => WheelRun.IsIdle);
        WheelRun.Travel(trip);
        ComeBack();
        // The bet now differs from the 2 under which the trip was won, so the check for TripBet 2
        // below proves that the stored bet counts.
        Wheel.SpinBet = 1;
        Assert.Equal((0, 0), (Task.Progress, Lanterns.GetItemCollectedAmount()));

        OpenWheel();
        WheelRun.PlayUntil(() => Task.Progress > 0);
        Assert.Equal((2, 1), (Wheel.TripBet, Wheel.SpinBet));
        Play(1);
        var lanterns = Lanterns.GetItemCollectedAmount();
        Assert.Equal(Lanterns.GetItemAmountFromType(end), lanterns);
        // With the trip made up for, one more restart must leave the wheel idle and the counts as
        // they are.
        ComeBack();
        OpenWheel();
        PlaySeconds(3);
        Assert.Equal((1, lanterns, true), (Task.Progress, Lanterns.GetItemCollectedAmount(), WheelRun.IsIdle));
    }

    [Fact]
    public void Double_petals_that_were_bought_last_as_shown_when_the_list_of_events_comes_late()
    {
        Server.Fault = static request => request == nameof(CGetResActivities) ? WireFault.RequestLost : WireFault.None;
        ComeBackOn(PetalWeek + Noon);
        Player.AddResource(ConstDefine.RESOURCE_BUFF_FLOWER_DOUBLE, 86_400, default, disEvent: true);
        Server.Fault = static _ => WireFault.None;
        // Comes 0.2 of a day later, 17,280 seconds, well inside the 86,400 that the buff was
        // given.
        ComeBackOn(PetalWeek + Noon + 0.2);
        Assert.True(SpringChallengeModel.Instance.IsDoubleDrop());
    }
}
