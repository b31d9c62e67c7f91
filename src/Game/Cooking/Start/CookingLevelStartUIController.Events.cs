namespace Dwellory;

/// <summary>Events that go on around the levels, and the lessons that begin here.</summary>
public partial class CookingLevelStartUIController
{
    const float SecondsBeforeLessons = 0.7f, SecondsBeforeAutoPlay = 2;

    WinStreakStartUiScheduleController? m_WinStreakStartUiScheduleController;
    UILevelPassGuideFloatingEntry? _levelPassGuideFloatingEntry;

    protected Node ActivityGroup => this.Part("ActivityGroup");

    protected virtual void CheckCookingActivity()
    {
        ActivityGroup.DestroyChildren();
        _levelPassGuideFloatingEntry = null;
        CheckWinStreakActivity();
        CheckLevelRushActivity();
        if (LevelPassGuideModel.Instance.IsRunning)
            _levelPassGuideFloatingEntry =
                LevelBadge.Create<UILevelPassGuideFloatingEntry>("UI/UILevelPassGuide/UILevelPassGuideFloatingObject", ActivityGroup);
    }

    void CheckWinStreakActivity()
    {
        var streak = WinStreakActivityModel.Instance;
        if (!streak.IsActivityOpened())
            return;
        m_WinStreakStartUiScheduleController = WinStreakStartUiScheduleController.AddTo(ActivityGroup);
        var wins = Math.Min(streak.GetWinLevelContinuousAmount(), streak.GetLevelCountLimitWithReward());
        streak.SendBI(OpsEventAction.ShowIcon, $"{LevelId}", $"{wins}");
    }

    protected virtual void CheckLevelRushActivity() =>
        LevelRushFloatingObjectController.AddTo(ActivityGroup, LevelRushActivityModel.MainUIEntryMode.MainStartUI, LevelId);

    void EnableStreak(bool isEnabled)
    {
        if (m_WinStreakStartUiScheduleController.Alive())
            m_WinStreakStartUiScheduleController.IsCloseEnable = isEnabled;
    }

    /// <summary>Starts the first lesson that is due, then lets the player go on.</summary>
    async Task StartGuider()
    {
        await Wait.Seconds(SecondsBeforeLessons);
        // A window that is on its way out keeps its lesson for the next time.
        var hasLesson = !m_IsActivityRestaurantStart && TakesTaps && StartDueLesson();
        await Wait.Until(static () => !UIRoot.Instance.IsShowingCookingLoading());
        m_IsCheckingGuider = false;
        if (isPlayAwaited && !hasLesson)
            OnBtnPlay();
    }

    /// <returns>False when no lesson has begun.</returns>
    bool StartDueLesson()
    {
        var rules = Config.Common.GlobalConfig;
        var guides = GameMain.App.WorldGuideMgr;
        if (!guides.IsFinishedGuide(rules.WorldGuideUpgradeShop)
            && UserDataMoudule.Instance.IsLevelUnlocked(rules.WorldGuideUpgradeShopTriggerLevelId))
            return guides.StartGuide(rules.WorldGuideUpgradeShop, false);
        int[] lessons = [rules.WorldGuideSupperCook, rules.WorldGuideDoubleProfit, rules.WorldGuideInstantCook, rules.WorldGuideAutoServe];
        for (var i = 0; i < Slots; i++)
        {
            var boost = m_CookLevel.Boosts[i];
            // The tap must take it along: what the player lacks, is given anyway or doesn't help in this level is taught another time.
            if (boost is not { m_TheBoostState: WorldMoudule.BoostState.Enough, NoNeed: null } || guides.IsFinishedGuide(lessons[i])
                || !UserDataMoudule.Instance.IsLevelUnlocked(boost.m_BoostConfig.UnlockLevel))
                continue;
            TipBoostFree(slots[i], true);
            return guides.StartGuide(lessons[i], false);
        }
        return LevelId == rules.Map4FirstLevelId && !guides.IsFinishedGuide(rules.WorldGuideMap4PlayButton)
            && guides.StartGuide(rules.WorldGuideMap4PlayButton, false);
    }

    async Task AutoPlayLevel()
    {
        await Wait.Seconds(SecondsBeforeAutoPlay);
        OnBtnPlay();
    }
}
