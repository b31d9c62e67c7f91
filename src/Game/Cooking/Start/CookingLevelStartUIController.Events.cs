using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

namespace Dwellory;

/// <summary>Events that go on around the levels, and the lessons that begin here.</summary>
public partial class CookingLevelStartUIController
{
    const float SecondsBeforeLessons = 0.7f, SecondsBeforeAutoPlay = 2;

    Node? m_ActivityGroupTr;
    WinStreakStartUiScheduleController? m_WinStreakStartUiScheduleController;
    LevelRushFloatingObjectController? m_LevelRushFloatingObjectController;
    UILevelPassGuideFloatingEntry? _levelPassGuideFloatingEntry;

    protected virtual void CheckCookingActivity()
    {
        m_ActivityGroupTr ??= this.Part("ActivityGroup");
        m_ActivityGroupTr.DestroyChildren();
        _levelPassGuideFloatingEntry = null;
        CheckWinStreakActivity();
        CheckLevelRushActivity();
        if (LevelPassGuideModel.Instance.IsOpening())
            _levelPassGuideFloatingEntry = AddBadge<UILevelPassGuideFloatingEntry>("UI/UILevelPassGuide/UILevelPassGuideFloatingObject");
    }

    void CheckWinStreakActivity()
    {
        var streak = WinStreakActivityModel.Instance;
        if (!streak.IsActivityOpened())
            return;
        m_WinStreakStartUiScheduleController = AddBadge<WinStreakStartUiScheduleController>($"UI/{streak.GetResFolder()}/WinStreakStartUiSchedule");
        DIZE.SendEvent(new OpsEvent
        {
            EventId = streak.ActivityId,
            EventType = OpsEventType.WinStreak,
            EventAction = OpsEventAction.ShowIcon,
            Data1 = LevelId.ToString(),
            Data2 = (streak.GetActivedPercent() >= 1 ? streak.GetLevelCountLimitWithReward() : streak.GetWinLevelContinuousAmount()).ToString(),
        });
    }

    protected virtual void CheckLevelRushActivity()
    {
        if (!LevelRushActivityModel.Instance.IsActivityOpened())
            return;
        m_LevelRushFloatingObjectController = AddBadge<LevelRushFloatingObjectController>("UI/UILevelRush/LevelRushFloatingObject");
        m_LevelRushFloatingObjectController?.SetData(LevelRushActivityModel.MainUIEntryMode.MainStartUI, LevelId);
    }

    T? AddBadge<T>(string template) where T : Component, new() =>
        ResourcesManager.Instance.LoadResource<Template>(template)?.Create(m_ActivityGroupTr).Add<T>();

    void EnableStreak(bool isEnabled)
    {
        if (m_WinStreakStartUiScheduleController.Alive())
            m_WinStreakStartUiScheduleController.IsCloseEnable = isEnabled;
    }

    /// <summary>Starts the first lesson that is due, then lets the player go on.</summary>
    async Task StartGuider()
    {
        await Wait.Seconds(SecondsBeforeLessons);
        var hasLesson = StartDueLesson();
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
        if (!guides.IsFinishedGuide(rules.WorldGuideUpgradeShop) && CommonUtils.IsLevelUnlocked(rules.WorldGuideUpgradeShopTriggerLevelId))
            return guides.StartGuide(rules.WorldGuideUpgradeShop, false);
        int[] lessons = [rules.WorldGuideSupperCook, rules.WorldGuideDoubleProfit, rules.WorldGuideInstantCook, rules.WorldGuideAutoServe];
        for (var i = 0; i < Slots; i++)
        {
            var boost = m_CookLevel.Boosts[i];
            if (boost.m_TheBoostState == WorldMoudule.BoostState.Locked || guides.IsFinishedGuide(lessons[i]) || !CommonUtils.IsLevelUnlocked(boost.m_BoostConfig.UnlockLevel))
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
