namespace Dwellory;

/// <summary>What is written down when the player leaves a level.</summary>
public sealed partial class LevelResult
{
    /// <summary>Closes the books of this try, once, whoever asks for it.</summary>
    public void SendEvent(bool isFromQuit)
    {
        if (eventSent)
            return;
        eventSent = true;
        GameMain.App.WorldMgr.IsFinishLevelJustNow = true;
        GameMain.App.WorldMgr.IsLastLevelSuccess = IsSuccess;
        RecordProgress();
        FillReport(isFromQuit ? "quit" : IsSuccess ? "pass" : "fail");
        GameEventDispatcher.Instance.Dispatch(
            RobotEventConst.C_GameFinish, LevelCollection.LevelId, Report, LevelCollection.CopyConfig.WinRateCount, activedBuffs);
        DIZE.SendEvent(Report);
    }

    void RecordProgress()
    {
        var save = UserDataMoudule.Instance.StorageCook;
        save.EventResumeData.Remove(ResumeKeyOf(LevelCollection.LevelId));
        if (!IsSuccess)
            return;
        EventDispatcher.Instance.DispatchEvent(new TaskProgressEvent(EDailyTaskType.COOK, 1));
        if (save.CookingLevel < LevelCollection.LevelId)
            save.CookingLevel = LevelCollection.LevelId;
    }

    /// <summary>Under this key the save remembers a level that was begun and not ended.</summary>
    public static string ResumeKeyOf(int levelId) => $"LevelResult#{levelId}";

    void FillReport(string result)
    {
        var level = LevelCollection.CopyConfig;
        CommonUtils.GetUpgradeTotalLevelInMap(LevelCollection.MapConfigSet, out var foodLevels, out var cookerLevels);
        var report = Report;
        report.LevelId = (uint)LevelCollection.LevelId;
        report.MapId = (uint)LevelCollection.MapId;
        report.KeyLevel = level.UnlockFragment > 0;
        report.LevelMode = G_PassType.ToString();
        report.LevelRequirement = ((FailedType)level.LevelFailType).ToString();
        report.LevelTime = (uint)level.TimeOut;
        report.BoostNoBurn = Count(UseSuperCookBoost);
        report.BoostDoubleCoins = Count(UseDoubleCoinBoost);
        report.BoostInstanctCook = Count(UseInstantBoost);
        report.BoostAutoServe = Count(UseAutoServeBoost);
        report.AutoCandy = LevelCollection.CustomerMgr?.useSmallFoodAutomatically ?? false;
        report.UpgradeFood = (uint)foodLevels;
        report.UpgradeKitchenware = (uint)cookerLevels;
        report.LevelEndTime = (ulong)DeviceHelper.CurrentTimeMillis();
        report.LevelScore = (uint)CurrentScore;
        report.Spin = (uint)SpinReward;
        report.ComboScore = (uint)ComboCoin;
        report.Tips = IsSuccess ? (uint)TipCoin : 0;
        report.LevelResult = result;
        report.CustomerComplete = (uint)ServeCustomerCount;
        report.CustomerPatience = ServeCustomerCount > 0 ? TotalPatience / ServeCustomerCount : 0;
        report.EnterTime = (uint)GameHelper.Instance.GetLevelEnterTime(LevelCollection.LevelId);
        report.LevelDifficulty = (uint)TimelineManager.Instance.GetPlayerTier(LevelCollection.MapId);
        if (StartCollection.Instance.IsAutoCopy)
            report.LevelTarget = (uint)level.LevelPassValue;

        static uint Count(bool isUsed) => isUsed ? 1u : 0;
    }
}
