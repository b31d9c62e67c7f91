namespace Dwellory;

/// <summary>How a level begins, and what reminds the player before giving up.</summary>
public partial class UICookingMainController
{
    const float SecondsBeforeTarget = 1.3f;
    const float StreakSeconds = 2.5f;

    Node? streak;

    /// <summary>From the look at the goal until the level runs, its buttons wait: what they open would let it go on too early.</summary>
    public bool IsStarting { get; private set; }

    /// <summary>Shows the goal, with the level paused until it is read.</summary>
    public void ShowGameTargetUI() => Run(ShowTarget);

    async Task ShowTarget()
    {
        IsStarting = true;
        await Wait.EndOfFrame;
        GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GamePause);
        await Wait.Seconds(SecondsBeforeTarget);
        if (UIManager.Instance.OpenWindow<UICookingGameTargetController>() is { } target)
            target.Init(LevelCollection, () => Run(Begin));
        else
            await Begin();
    }

    async Task Begin()
    {
        await Wait.EndOfFrame;
        if (!LevelCollection.IsUseActivityTimeline() && ShowStreak())
            await Wait.Seconds(StreakSeconds);
        // The back key may have asked a question while the curtains were closed.
        await Wait.Until(static () => UIManager.Instance.GetOpenWindow<NoticeController>() is null);
        IsStarting = false;
        GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GameResume);
        GameGuideManager.Instance.OnGameEvent(new GuideGameEvent(GGEventTypeEnum.LevelStart, LevelCollection.LevelId));
        // Who has turned to another program since the curtains closed finds the level waiting.
        if (!Stage.HasFocus)
            BackButtonCallBack();
    }

    /// <summary>Tells which boost a win streak has brought, if it has.</summary>
    bool ShowStreak()
    {
        var model = WinStreakActivityModel.Instance;
        foreach (var (boost, icon) in boostIcons)
        {
            if (!model.IsHaveBuff((int)boost))
                continue;
            streak = ResourcesManager.Instance.LoadResource<Template>($"UI/{model.GetResFolder()}/WinStreakGameUI")?.Create(Node);
            streak?.Add<WinStreakGameUIController>().Init(LevelCollection.LevelResult, boost, icon);
            return streak is not null;
        }
        return false;
    }

    void RemoveStreak()
    {
        streak?.Destroy();
        streak = null;
    }

    /// <summary>Reminds the player of what giving up costs. False: it costs nothing, and the caller goes on.</summary>
    /// <param name="actionOpenLastWindow">The way back, if there is one.</param>
    /// <param name="closeWarningCallback">The way on.</param>
    public bool TryWaringBeforeFailing(Action? actionOpenLastWindow, Action closeWarningCallback)
    {
        if (LevelCollection.IsActivityRestaurant)
        {
            var rush = PropsRushActivityModel.Instance;
            if (!rush.IsActivityOpened() || !rush.AlreadyUsedTargetBoost(LevelCollection.LevelResult) ||
                UIManager.Instance.OpenWindow<UIPropsRushConfirmNoticeController>() is not { } question)
                return false;
            question.Init(actionOpenLastWindow, closeWarningCallback, LevelCollection);
            return true;
        }
        var winStreak = WinStreakActivityModel.Instance;
        if (!winStreak.IsActivityOpened() ||
            UIManager.Instance.OpenWindow<WinStreakWarningController>(winStreak.GetResFolder() + "/WinStreakWarning") is not { } warning)
            return false;
        warning.Init(actionOpenLastWindow, closeWarningCallback, LevelCollection);
        var buff = winStreak.GetActivedBuffs(LevelCollection.ActivityType).Count == 0 ? "win_buff" : "lose_buff";
        winStreak.SendBI(OpsEventAction.QuitPopup, $"{LevelCollection.LevelId}", buff);
        return true;
    }
}
