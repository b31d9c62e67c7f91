/*
 * Brings tasks, the daily bonus and the level pass into a state of mid-game for their windows. The
 * actions run only when a sample is shown, and they write into the shared managers and models
 * before OpenWindow, which is given no data. The last entry is a bare path, which WindowSample
 * converts to a sample that only opens the window.
 */
using Dwellory.Tools;

namespace Game.Tests.Samples;

/// <summary>Tasks, the seven-day bonus and the level pass.</summary>
static class TaskSamples
{
    public static readonly WindowSample[] All =
    [
        new(UITaskController.Path, static () =>
        {
            HomeMap.BuildUpTo(3101610);
            HomeMap.BuildUpTo(3101600);
            var (tasks, day) = (GameMain.App.MainTaskManager, GameMain.App.DailyTaskManager);
            tasks.GetStorage().FinishTaskLineNum = 2;
            day.CheckData();
            day.GetDailyTaskStorage().TodayCompeleteCount = 2;
            day.CreateDailyTask(6, 4);
            UIManager.Instance.OpenWindow<UITaskController>();
        }),
        new(DailyBonusController.Path, static () =>
        {
            (Day7BonusModel.Saved.CurrentId, Day7BonusModel.Saved.CurrentRewardIndex) = (1, 2);
            UIManager.Instance.OpenWindow<DailyBonusController>();
        }),
        new(UILevelPassGuideMainUIController.Path, static () =>
        {
            var pass = LevelPassGuideModel.Instance;
            // Levels 5 and 16 are completed before reward 1 is claimed, so the window has progress
            // to show.
            pass.OnCompleteLevel(1, LevelIds.Of(1, 5));
            pass.OnCompleteLevel(1, LevelIds.Of(1, 16));
            pass.ClaimReward(1);
            UserDataMoudule.Instance.PassLevel(1, LevelIds.Of(1, 16));
            UIManager.Instance.OpenWindow<UILevelPassGuideMainUIController>();
        }),
        new(UILevelPassGuideRewardController.Path, static () => LevelPassGuideModel.Instance.DebugAutoReward()),
        UIExitPreviewActivityStateController.Path,
    ];
}
