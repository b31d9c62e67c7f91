/*
 * Runs as the last step of Init: after a second the win streak, if it is enabled, and then the
 * level rush are added to the activity group, and the piggy bank's window opens if the level
 * dropped anything into it.
 */
namespace Dwellory;

/// <summary>Events show one after the other what the level has added to them.</summary>
public partial class UICookingCompleteRewardController
{
    protected virtual async Task CheckStart()
    {
        await Wait.Seconds(1);
        if (LevelCollection.IsWinStreakEnable && WinStreakStartUiScheduleController.AddTo(ActivityGroupTransform) is { } streak)
            streak.IsLevelComplete = true;
        CheckLevelRush();
    }

    protected void CheckLevelRush()
    {
        LevelRushFloatingObjectController.AddTo(
            ActivityGroupTransform, LevelRushActivityModel.MainUIEntryMode.GameOverUI, LevelCollection.LevelId);
        if (LevelCollection.PiggyBankDrop > 0)
            UIManager.Instance.OpenWindow<PiggyBankRewardAniController>()?.Init(LevelCollection);
    }
}
