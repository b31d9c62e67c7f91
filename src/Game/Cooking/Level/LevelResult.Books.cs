namespace Dwellory;

/// <summary>What is written down about a try.</summary>
public sealed partial class LevelResult
{
    bool isClosed, isReported;

    /// <summary>
    /// Closes the books of this try, once, in the frame that decides it: the win or the loss counts from here on, whatever
    /// becomes of the windows that show it.
    /// </summary>
    public void Close(bool isFromQuit = false)
    {
        if (isClosed)
            return;
        isClosed = true;
        GameMain.App.WorldMgr.IsFinishLevelJustNow = true;
        GameMain.App.WorldMgr.IsLastLevelSuccess = IsSuccess;
        RecordProgress();
        FillReport(isFromQuit);
        // Its listener rates the player anew.
        Report.LevelDifficulty = (uint)TimelineManager.Instance.GetPlayerTier(LevelCollection.MapId);
        GameEventDispatcher.Instance.Dispatch(
            RobotEventConst.C_GameFinish, LevelCollection.LevelId, Report, LevelCollection.CopyConfig.WinRateCount, activedBuffs);
    }

    /// <summary>Reports this try, once, when the player leaves it: a video may have doubled its reward by then.</summary>
    public void SendEvent(bool isFromQuit)
    {
        if (isReported)
            return;
        isReported = true;
        Close(isFromQuit);
        FillReport(isFromQuit);
        DIZE.SendEvent(Report);
    }

    void RecordProgress()
    {
        var save = UserDataMoudule.Instance.StorageCook;
        save.EventResumeData.Remove(ResumeKeyOf(LevelCollection.LevelId));
        if (!IsSuccess)
            return;
        TaskProgressEvent.Book(EDailyTaskType.COOK, 1);
        if (save.CookingLevel < LevelCollection.LevelId)
            save.CookingLevel = LevelCollection.LevelId;
        GameMain.App.StoryMgr.KeepForResume(StoryTriggerType.FINISH_LEVEL, LevelCollection.LevelId);
    }

    /// <summary>Under this key the save remembers a level that was begun and not ended.</summary>
    public static string ResumeKeyOf(int levelId) => $"LevelResult#{levelId}";

    void FillReport(bool isFromQuit)
    {
        var level = LevelCollection.CopyConfig;
        var (foodLevels, cookerLevels) = KitchenLevels.TotalsOf(LevelCollection.MapConfigSet);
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
        report.LevelEndTime = (ulong)Time.UtcMilliseconds;
        report.LevelScore = (uint)CurrentScore;
        report.Spin = (uint)SpinReward;
        report.ComboScore = (uint)ComboCoin;
        report.Tips = IsSuccess ? (uint)TipCoin : 0;
        report.LevelResult = isFromQuit ? "quit" : IsSuccess ? "pass" : "fail";
        report.CustomerComplete = (uint)ServeCustomerCount;
        report.CustomerPatience = ServeCustomerCount > 0 ? TotalPatience / ServeCustomerCount : 0;
        report.EnterTime = (uint)GameHelper.Instance.GetLevelEnterTime(LevelCollection.LevelId);
        if (StartCollection.Instance.IsAutoCopy)
            report.LevelTarget = (uint)level.LevelPassValue;

        static uint Count(bool isUsed) => isUsed ? 1u : 0;
    }
}
