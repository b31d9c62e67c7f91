namespace Dwellory;

/// <summary>Events show one after the other what the level has added to them.</summary>
public partial class UICookingCompleteRewardController
{
    protected virtual async Task CheckStart()
    {
        await Wait.Seconds(1);
        await CheckWinStreak();
    }

    async Task CheckWinStreak()
    {
        await Wait.EndOfFrame;
        if (LevelCollection.IsWinStreakEnable && AddBadge($"UI/{WinStreakActivityModel.Instance.GetResFolder()}/WinStreakStartUiSchedule") is { } badge)
            badge.Add<WinStreakStartUiScheduleController>().IsLevelComplete = true;
        await CheckLevelRush();
    }

    async Task CheckLevelRush()
    {
        if (LevelRushActivityModel.Instance.IsActivityOpened() && AddBadge("UI/UILevelRush/LevelRushFloatingObject") is { } badge)
        {
            var rush = badge.Add<LevelRushFloatingObjectController>();
            rush.SetData(LevelRushActivityModel.MainUIEntryMode.GameOverUI, LevelCollection.CopyConfig.LevelId);
            rush.IsLevelComplete = true;
        }
        await CheckPiggyBank();
    }

    async Task CheckPiggyBank()
    {
        if (IsPiggyBankFilling() && UIManager.Instance.OpenWindow<PiggyBankRewardAniController>("UIPiggyBank/PiggyBankRewardAni") is { } bank)
            bank.LevelCollection = LevelCollection;
        else
            await CheckEnd();
    }

    bool IsPiggyBankFilling() =>
        PiggyBankActivityModel.Instance is var bank && bank.IsActivityOpened()
        && bank.GetPiggyBankActivityConfigs() is [var first, ..] && first.UnlockLevel < LevelCollection.LevelId
        && bank.GetRewardDiamondNumber() < bank.GetConfig()?.RewardUp;

    static async Task CheckEnd() => await Wait.EndOfFrame;

    Node? AddBadge(string path) => ResourcesManager.Instance.LoadResource<Template>(path)?.Create(activities);
}
