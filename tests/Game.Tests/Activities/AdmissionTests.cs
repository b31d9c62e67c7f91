/*
 * Checks when a player is let into events and what a streak may give. The first test walks a
 * beginner through the days of many events and expects none to open until Qualify is called. The
 * second gives a streak of three and reads the locks on the boosts, both before a level and in its
 * pause window.
 */
using Dwellory.Tools;
using Game.Tests.App;
using static Game.Tests.Samples.LevelEventSamples;

namespace Game.Tests.Activities;

public sealed class AdmissionTests : HomeGame
{
    [Fact]
    public void Events_wait_for_a_beginner_and_none_of_their_time_runs_before()
    {
        // The last day lies 42 days after RushDay, in the events' next round. That is why the ids
        // expected below end in 1.
        int[] days = [CollectionRun.PetalWeek, StreakDay, CollectionRun.LanternWeek, CollectionRun.CloverChests, SummerDay, 42 + RushDay];
        foreach (var day in days)
        {
            // ComeBack takes a span, so the server's present time is taken off the wanted date,
            // noon UTC of that day.
            ComeBack(new DateTime(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc).AddDays(day + 0.5) - Server.Now);
            PlaySeconds(2);
            Assert.Empty(Open());
        }
        Server.Skip(TimeSpan.FromDays(1));
        APIManager.Instance.HeartBeat();
        Qualify();
        PlaySeconds(2);
        Assert.Equal(["egghunt1", "levelrush1", "dailybasket1"], Open());
        // The rush has its full three days although the player was away for another day before
        // qualifying. The two seconds played since vanish in the rounding to three decimals:
        // 2.99998 becomes 3.
        Assert.Equal(3, TimeSpan.FromMilliseconds(LevelRushActivityModel.Instance.GetLevelRushLeftTime()).TotalDays, 3);

        static IEnumerable<string> Open() => Enum.GetValues<EActivityType>().Select(ActivityModel.Instance.ModelOf<IActivity>)
            .Where(static activity => activity?.IsActivityOpened() == true).Select(static activity => activity!.ActivityId);
    }

    [Fact]
    public void A_streak_gives_its_boosts_before_their_level()
    {
        HomeMap.BuildUpTo(Config.Common.GlobalConfig.CookingUnlockCondition);
        UserDataMoudule.Instance.PassLevel(1, LevelIds.Of(1, 13));
        PlaySeconds(1.2f);
        ComeBack(new DateTime(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc).AddDays(StreakDay + 0.5) - Server.Now);
        PlayUntil(static () => WinStreakActivityModel.Instance.IsActivityOpened());
        // Stands in for three levels won in a row, which is what earns the boosts.
        WinStreakActivityModel.Instance.SetWinLevelContinuousAmount(3);
        GameMain.App.WorldMgr.OpenNextStartUI();
        PlaySeconds(1);
        AssertOpen<CookingLevelStartUIController>("CookingLevelStartUI/MiddleBG");
        Tap("ButtonGroup/PlayButton");
        PlayUntil(static () => Windows.GetUIWindow<UICookingMainController>() is { LevelCollection.SceneFsmGame: { IsReady: true, IsPause: false } });
        Tap("PauseButton");
        PlayUntil(static () => Windows.GetOpenWindow<UICookingLevelPauseController>() is not null);
        AssertOpen<UICookingLevelPauseController>("UICookingLevelPause/Boost");

        static void AssertOpen<T>(string places) where T : UIWindow
        {
            Shoot($"streak-early-{typeof(T).Name}");
            // Slots 1 and 3 are open thanks to the streak; 2 and 4 stay locked, as nothing has
            // unlocked them.
            Assert.Equal([false, true, false, true], Enumerable.Range(1, 4).Select(slot =>
                Windows.GetUIWindow<T>()!.Part($"{places}/Boost{slot}/BoostLock").Active));
        }
    }
}
