namespace Dwellory;

/// <summary>What lies over the kitchen while a level is played: its goal, its end, combos and props.</summary>
public partial class UICookingMainController : UIWindow
{
    public const string Path = CookGameUIPath.UICookingMain;

    const string Top = "TopGameUI/TopMainGroup/";
    const float BarSeconds = 0.5f;

    static readonly Dictionary<GamePassTypeEnum, string> goals = new()
    {
        [GamePassTypeEnum.E_Coin] = "targetToken",
        [GamePassTypeEnum.E_Dish] = "targetDish",
        [GamePassTypeEnum.E_Happy] = "targetPraise",
        [GamePassTypeEnum.E_ComboCoin] = "targetCombo",
    };

    Node customerIcon = null!, limits = null!;
    LocalizeTextLabel remaining = null!, noticeText = null!, progressText = null!;
    Slider progress = null!;
    Flow? progressRun;
    int lastRemain = -1;
    bool isEndNear;

    public LevelCollection LevelCollection { get; private set; } = null!;

    /// <summary>The level ends with the clock, not with the last customer.</summary>
    public bool IsTimeType { get; private set; }

    public GameFailedTypeEnum FailTypeEnum { get; private set; }
    public GamePassTypeEnum PassType { get; private set; }

    public bool IsPause { get; private set; }

    /// <summary>The end of the level was announced.</summary>
    public bool IsGameEnd { get; set; }

    // Lessons point at these.
    public Node GameTimeIconTs { get; private set; } = null!;

    public Node? LimitTS => limits.Children.FirstOrDefault(static sign => sign.Active);

    /// <summary>The sign of the goal. All that counts flies there.</summary>
    public Node FlyGoalTS { get; private set; } = null!;

    /// <summary>Says that the level is about to end.</summary>
    public Node NoticeTS { get; private set; } = null!;

    protected override void PrivateAwake()
    {
        isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
        remaining = this.Part<LocalizeTextLabel>(Top + "GameModeGroup/NumberText");
        GameTimeIconTs = this.Part(Top + "GameModeGroup/TimerImage");
        customerIcon = this.Part(Top + "GameModeGroup/CustomerImage");
        NoticeTS = this.Part(Top + "TimeUpGroup");
        noticeText = this.Part<LocalizeTextLabel>(Top + "TimeUpGroup/DescriptionText");
        progress = this.Part<Slider>(Top + "Slider");
        progressText = this.Part<LocalizeTextLabel>(Top + "Slider/NumberText");
        limits = this.Part(Top + "GameLimitGroup");
        FlyGoalTS = this.Part(Top + "Slider/targetToken");
        FindCombos();
        FindBoosts();
        BindButtons();
    }

    protected override void OnCloseWindow(bool destroy) => GameItemPool.Instance.HideAll();

    protected override void OnEnabled()
    {
        Device.Instance.AddBackButtonCallback(BackButtonCallBack);
        Stage.Paused += OnApplicationPause;
        Stage.FocusLost += BackButtonCallBack;
    }

    protected override void OnDisabled()
    {
        Device.Instance.RemoveBackButtonCallback(BackButtonCallBack);
        Stage.Paused -= OnApplicationPause;
        Stage.FocusLost -= BackButtonCallBack;
    }

    /// <summary>Takes up a level, or the next try at it.</summary>
    public void Init(LevelCollection collection)
    {
        LevelCollection = collection;
        lastRemain = -1;
        IsTimeType = collection.CopyConfig.TimeOut != 0;
        NoticeTS.Active = isEndNear = false;
        remaining.SetText(IsTimeType ? collection.CopyConfig.TimeOut : collection.CustomerMgr.GetLeftCustomerCount());
        GameTimeIconTs.Active = IsTimeType;
        customerIcon.Active = !IsTimeType;
        InitProps();
        ShowBoostsOneByOne();
        SetComboCount(0);
        SetComboProgressValue(0);
        debugButton.Active = ConfigurationController.Instance.version != VersionStatus.RELEASE;
        GameItemPool.Instance.HideAll();
        PrivateInit();
    }

    public void ResetByGame() => Init(LevelCollection);

    protected virtual void PrivateInit()
    {
        FailTypeEnum = (GameFailedTypeEnum)LevelCollection.CopyConfig.LevelFailType;
        LevelSigns.ShowLimit(limits, LevelCollection.CopyConfig);

        PassType = (GamePassTypeEnum)LevelCollection.CopyConfig.LevelPassType;
        foreach (var (type, name) in goals)
        {
            var goal = this.Part<Image>(Top + "Slider/" + name);
            goal.Node.Active = type == PassType;
            if (type != PassType)
                continue;
            goal.Sprite = LevelSigns.GoalOf(LevelCollection);
            FlyGoalTS = goal.Node;
        }
        progressRun?.End();
        progress.Value = 0;
        WriteProgress(0);
        RemoveStreak();
    }

    public void Pause() => IsPause = true;
    public void Resume() => IsPause = false;

    public void Tick(float deltaTime)
    {
        if (!IsPause)
            RefreshRemainCount();
    }

    /// <summary>Counts down what is left of the level, and ends it when nothing is.</summary>
    public void RefreshRemainCount()
    {
        var left = IsTimeType
            ? (int)MathF.Floor(LevelCollection.CopyConfig.TimeOut - LevelCollection.SceneFsmGame.SceneTotalElapseTime)
            : LevelCollection.CustomerMgr.GetLeftCustomerCount();
        if (left >= 0 && left != lastRemain)
        {
            lastRemain = left;
            remaining.SetText(left);
        }
        RefreshNoticeTS(left <= (IsTimeType ? GameCommonConst.C_ShowCloseTime : GameCommonConst.C_ShowCloseCustomerCount));
        if (left > 0)
            IsGameEnd = false;
        else if (!IsGameEnd && !LevelCollection.DeskCtr.IfHasFoodFlying())
            Run(CheckEnd);
    }

    // It hangs where lessons speak, and after them it would be old news.
    void RefreshNoticeTS(bool isNear)
    {
        if (isEndNear == isNear)
            return;
        isEndNear = isNear;
        var visible = isNear && !GameGuideManager.Instance.HasMask;
        NoticeTS.Active = visible;
        noticeText.SetText(LocalizationManager.Instance.GetLocalizedString(IsTimeType
            ? "&key.UI_cookingtask_time_up"
            : "&key.UI_cookingtask_closed"));
        if (visible)
            NoticeTS.Get<Animator>()?.Play("TimeUp_over");
    }

    async Task CheckEnd()
    {
        await Wait.EndOfFrame;
        // It may have ended otherwise in this frame, and a second chance that is being offered decides first.
        if (IsGameEnd || IsPause || UIManager.Instance.IsWindowOpened<UICookingMoreguestController>(CookGameUIPath.Moreguest))
            return;
        // A lesson about a failure ends the level by itself.
        GameGuideManager.Instance.OnGuideEnded();
        if (!IsPause)
            GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GameEnd);
        IsGameEnd = true;
    }

    /// <summary>Lets the bar run to a score. The number follows when the bar is there.</summary>
    public virtual void SetProgressValue(int value)
    {
        progressRun?.End();
        var share = (float)value / LevelCollection.CopyConfig.LevelPassValue;
        progressRun = Run(() => progress.RunTo(share, BarSeconds, () => WriteProgress(value)));
    }

    void WriteProgress(int value) =>
        progressText.SetText($"{Utils.FormatNumber(value)}/{Utils.FormatNumber(LevelCollection.CopyConfig.LevelPassValue)}");

    /// <summary>For kinds of levels that change when a customer comes.</summary>
    public virtual void ActionWhenCustomerWalkIn(int walkInCustomerCount) { }
}
