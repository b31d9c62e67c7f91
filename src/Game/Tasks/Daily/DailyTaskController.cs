namespace Dwellory;

/// <summary>
/// The daily half of the task window: the current task, the day's countdown, and its five points on the way to the final
/// reward.
/// </summary>
public sealed class DailyTaskController
{
    const float LeastShown = 0.07f;

    static readonly float[] barAtPoint = [0, 0.215f, 0.42f, 0.625f, 0.83f, 1];

    readonly RewardedVideo video = new(RewardedVideoPositionEnum.E_RefreshDailyTask);
    readonly UITaskController window;
    readonly Node root, locked, open, doing, claimable, finished, card, goButton, claimButton, videoButton, giftButton;
    readonly LocalizeTextLabel timer;
    readonly Image rewardIcon;
    readonly Slider dayBar;
    readonly List<Animator> points;

    public DailyTaskController(UITaskController window, Node root)
    {
        (this.window, this.root) = (window, root);
        locked = root.Part("DailyTaskLockState");
        open = root.Part("DailyTaskDataGroup");
        doing = open.Part("DailyTaskStateGroup/NormalState");
        claimable = open.Part("DailyTaskStateGroup/ClaimState");
        finished = open.Part("DailyTaskStateGroup/FinishState");
        card = doing.Part("LowerContentGroup");
        rewardIcon = card.Part<Image>("TaskTypeSlider/TaskTypeImage");
        timer = open.Part<LocalizeTextLabel>("TimerGroup/TimerText");
        dayBar = open.Part<Slider>("GetRewardGroup/ScheduleGroup/Slider");
        points = [.. dayBar.Node.Numbered("SchedulePointGroup/SchedulePoint").Select(static point => point.Part<Animator>(""))];

        goButton = Bind(card, "ButtonGroup/ToDoButton", OnBtnTodo);
        claimButton = Bind(card, "ButtonGroup/ClaimButton", OnBtnClaimSubReward);
        videoButton = Bind(card, "ButtonGroup/RefreshButton", OnBtnRefresh);
        giftButton = Bind(open, "GetRewardGroup/ScheduleGroup/RewardButton/TouchButtonArea", OnBtnClaimFinalReward);
        Bind(claimable, "LowerContentGroup/ButtonGroup/ClaimButton", OnBtnClaimFinalReward);

        window.Follow(ShowTask);
        window.Follow(Update);

        Node Bind(Node group, string path, Action handler) => window.Bind(group.Part<Button>(path), handler).Node;
    }

    /// <summary>A claimed task's reward flies, or the day's bar fills.</summary>
    public bool IsAnimationning { get; private set; }

    static DailyTaskManager Day => GameMain.App.DailyTaskManager;
    static int Claimed => Day.GetDailyTaskStorage().TodayCompeleteCount;

    /// <summary>How full the day's bar is with so many tasks claimed.</summary>
    public static float GetProgressPointValueOffset(int index) => index >= 0 && index < barAtPoint.Length ? barAtPoint[index] : 1;

    [NotUsed] public void SetVisible(bool visible) => root.Active = visible;

    public void OnOpenWindow()
    {
        Day.CheckData();
        Refresh(isRunPlayAnim: true);
    }

    /// <param name="isRunPlayAnim">The bar and its points are set too.</param>
    public void Refresh(bool isRunPlayAnim)
    {
        Day.IsRefreshDayed = false;
        var state = Day.GetDailyTaskState();
        locked.Active = state == DailyTaskState.LOCK;
        open.Active = !locked.Active;
        if (locked.Active)
            return;
        doing.Active = state == DailyTaskState.DOING && Day.CurrentDailyTask is not null;
        claimable.Active = state == DailyTaskState.CLAIM;
        finished.Active = state == DailyTaskState.FINISHED;
        giftButton.Active = !finished.Active;
        ShowTask();
        if (doing.Active && CanChange && video.IsOffered())
            video.TellShown();
        ShowTime();
        if (!isRunPlayAnim)
            return;
        dayBar.Value = GetProgressPointValueOffset(Claimed);
        foreach (var (i, point) in points.Index())
            point.Play(Day.GetProgressPointState(i + 1) switch
            {
                ProgressPointState.DONE => "DoneState_Loop",
                ProgressPointState.DOING => "DoingState_Loop",
                _ => "UndoState",
            });
    }

    void ShowTask()
    {
        // While it is celebrated, the card keeps the task that was claimed.
        if (IsAnimationning || Day.CurrentDailyTask is not { Config: var row } task)
            return;
        card.Part<Image>("TaskCircleImage/TaskContentImage").Sprite = ResourcesManager.Instance.GetSpriteVariant(
            "UITaskAtlas", row.TaskIcon);
        card.Part<LocalizeTextLabel>("TaskDescriptionText").SetTerm(row.Name);
        rewardIcon.Sprite = Icons.OfResource(row.Reward);
        rewardIcon.Part<LocalizeTextLabel>("RewardText").SetText(RewardView.AmountText(new Proceeds(row.Reward, row.RewardCount), AmountStyle.Times));
        card.Part<Slider>("TaskTypeSlider").Value = task.IsComplete ? 1 : task.Progress / (float)row.Count;
        card.Part<LocalizeTextLabel>("TaskTypeSlider/ScheduleText").SetText($"{task.Progress}/{row.Count}");
        card.Part("Lit").Active = claimButton.Active = task.IsComplete;
        goButton.Active = !task.IsComplete;
        videoButton.Active = CanChange && video.IsReady;
    }

    /// <summary>
    /// Another task would take the place of a reward that waits. Until one task is done every draw brings the first one again.
    /// </summary>
    static bool CanChange =>
        Day.CurrentDailyTask is { IsComplete: false } && Day.GetDailyTaskStorage().IsFinishOneTask && Day.OtherTasks.Count > 0;

    /// <summary>A day that is over and waits for a claim counts no more.</summary>
    void ShowTime()
    {
        var left = Day.GetRefreshTime();
        open.Part("TimerGroup").Active = left > 0;
        timer.SetText(Utils.GetTimeString("%hh:%mm:%ss", Math.Max(0, left)));
    }

    /// <summary>Counts down, and notices the end of the day.</summary>
    public void Update()
    {
        if (!IsAnimationning)
            Day.CheckData();
        if (Day.IsRefreshDayed)
        {
            DebugUtil.Log("A new day of tasks has begun while their window is open.");
            Refresh(isRunPlayAnim: true);
        }
        else
            ShowTime();
    }

    // ---- claims

    public void OnBtnClaimSubReward()
    {
        if (IsAnimationning)
            return;
        Day.ClaimTask(reward =>
        {
            if (window.TakesTaps)
                window.Run(() => Celebrate(reward));
        });
    }

    /// <summary>The reward flies, the day's next point lights up, and the next task comes: after the fifth, the final reward.</summary>
    async Task Celebrate(Proceeds reward)
    {
        IsAnimationning = true;
        claimButton.Active = false;
        WaitingManager.Instance.OpenWindow(timeOut: 5, delayTime: 5);
        try
        {
            await Wait.Answer<bool>(answer => RewardView.Fly(reward, rewardIcon.Node.WorldPosition, () => answer(true)));
            await StartAnim();
        }
        finally
        {
            IsAnimationning = false;
            // Before the final claim, which puts up a cover of its own.
            WaitingManager.Instance.CloseWindow();
        }
        _ = points.ElementAtOrDefault(Claimed)?.Play("DoingState");
        Refresh(isRunPlayAnim: false);
        _ = doing.Part<Animator>("").Play("rise");
        if (Day.CanClaimFinalReward)
            OnBtnClaimFinalReward();
    }

    /// <summary>Fills the bar up to the point of the task that was claimed last.</summary>
    public Tween StartAnim()
    {
        points.ElementAtOrDefault(Claimed - 1)?.Play("DoneState");
        AudioManager.PlaySound("sfx_home_add_exp");
        return Tween.Number(GetProgressPointValueOffset(Claimed - 1), GetProgressPointValueOffset(Claimed), 1,
            value => dayBar.Value = value > 0 ? Math.Max(LeastShown, value) : 0, dayBar.Node).With(Ease.Linear);
    }

    public void OnBtnClaimFinalReward()
    {
        if (Day.GetDailyTaskState() == DailyTaskState.DOING)
            UITaskController.ShowContent(giftButton, Day.GetDailyTaskBonusConfig().Bonus);
        else
            Day.ClaimFinalReward(ShowFinalReward);
    }

    void ShowFinalReward(List<Proceeds> rewards)
    {
        if (!window.TakesTaps)
            return;
        window.BoxButtonState = UITaskController.DailyBox;
        window.SetRewardListData(rewards);
        window.OpenBox();
    }

    // ---- the other buttons

    /// <summary>Leads to where the task can be done.</summary>
    public void OnBtnTodo()
    {
        if (Day.CurrentDailyTask?.Kind is not { } kind)
            return;
        CloseTaskUI();
        var main = UIManager.Instance.GetUIWindow<UIWorldMainController>();
        switch (kind.Place)
        {
            case TaskPlace.Wheel:
                main?.OpenSpin();
                break;
            case TaskPlace.AppleTree:
                GameMain.App.DecorationMgr.CurrentWorld?.FocusBuildingPoint(ConstDefine.BUILDING_POINT_FRIEND_TREE, null);
                break;
            default:
                main?.OpenStartUI(kind.Boost);
                break;
        }
    }

    public void CloseTaskUI() => window.OnCloseClicked();

    /// <summary>Offers another task for a video.</summary>
    public void OnBtnRefresh() => Questions.Tell(new NoticeUIData
    {
        DescString = LocalizationManager.Instance.GetLocalizedString("&key.UI_dailytask_refresh_txt"),
        HasCancelButton = true,
        NoTweenClose = true,
        IsLockSystemBack = true,
        OKCallback = () => video.Play(OnVideoEnded),
    });

    void OnVideoEnded(bool isEarned)
    {
        if (!isEarned)
            return;
        Day.CreateRandomDailyTask(isRegresh: true);
        video.TellEarned();
    }
}
