namespace Dwellory;

/// <summary>The road into every cooking level: what it wants, what may come along, and the way to the kitchen shop.</summary>
public partial class CookingLevelStartUIController : UIWindow
{
    public const string Path = "UICooking/CookingLevelStartUI";

    protected const string Panel = "CookingLevelStartUI/";
    const string Buttons = Panel + "ButtonGroup/";
    const float ClosingSeconds = 0.6f;

    Animator? m_UIAnimator;
    Node mUpgradeCurrent = null!;

    // Until the lessons have had their chance, the window listens to nobody.
    bool m_IsCheckingGuider;

    public WorldMoudule.CookLevel m_CookLevel { get; private set; } = null!;

    protected int LevelId => m_CookLevel.m_LevelCfg.LevelId;
    protected int MapId => LevelIds.MapOf(LevelId);

    protected bool IsBusy => !TakesTaps || m_IsCheckingGuider;

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        m_UIAnimator = Node.Get<Animator>();
        mUpgradeCurrent = this.Part(Panel + "UpgradeButton/UpgradeUnLockTag/CurrentUnLockState");
        this.Bind(Panel + "close", OnBtnClose);
        this.Bind(Panel + "UpgradeButton", OnBtnUpgrade);
        this.Follow(ShowWhatIsThere);
        FindTargets();
        FindSlots();
        FindPlayButtons();
        this.AllowGuide(OnBtnPlay);
        this.AllowGuide(OnBtnUpgrade);
        this.AllowGuide(OnGuideBoost);
    }

    protected override void OnOpenWindow(object[] objs)
    {
        (m_IsCheckingGuider, isPlayAwaited) = (true, false);
        m_UIAnimator?.Play("CookingLevelStartUI_appear");
        if (GameMain.App.WorldMgr.AutoLevel && !m_IsActivityRestaurantStart)
            Run(AutoPlayLevel);
    }

    // However the window goes, the next one is no retry unless the fail window says so again.
    protected override void OnCloseWindow(bool destroy) => GameStaticMemberManager.Instance.IsRetryUINow = false;

    protected override void OnReloadWindow()
    {
        Refresh();
        // What another window has cut off by hiding this one begins again: until it ends, no button listens.
        if (m_IsCheckingGuider)
            Run(StartGuider);
    }

    public void SetData(WorldMoudule.CookLevel level)
    {
        m_CookLevel = level;
        // Back from an event's window, over a lost level, it is still a retry.
        GameStaticMemberManager.Instance.IsRetryUINow |= UIManager.Instance.GetUIWindow<UICookingLevelFailedUIController>() is not null;
        Init();
        Refresh();
    }

    /// <summary>Fills the window for a level.</summary>
    protected virtual void Init()
    {
        SelectBoost.Clear();
        AdGainBoost.Clear();
        PlayButton.Enabled = true;
        this.Part<LocalizeTextLabel>(Panel + "Title").SetText(LevelName);
        this.Part<Image>(Panel + "UIBG/Image").Sprite = LevelSigns.StripOf(MapId);
        foreach (var slot in slots)
            BoostSlot.ShowPlate(slot, false);
        OfferBoosts();
        ShowTargets();
        ShowDishes();
        ShowAd(ShouldShowAd());
        m_PlayAdBtnTr.Get<Animator>()?.Play("PlayButtonItem_Loop");
        IsInit = false;
        Run(StartGuider);
    }

    /// <summary>Shows what is so now, offers boosts and builds the badges of the events anew.</summary>
    protected virtual void Refresh()
    {
        ShowWhatIsThere();
        OfferBoosts();
        CheckCookingActivity();
    }

    public void CallRefresh() => Refresh();

    void ShowWhatIsThere()
    {
        m_CookLevel.Refresh();
        ShowSlots();
        mUpgradeCurrent.Active = UpgradeShopModel.Instance.IsCanLevelUpOfAnyItem(MapId);
    }

    protected virtual string LevelName => LevelSigns.TitleOf(m_CookLevel.m_LevelCfg.GetLevelName());

    void OnBtnUpgrade()
    {
        if (!IsBusy)
            LevelExit.ToKitchenShop(MapId, Close);
    }

    protected void OnBtnClose()
    {
        if (!TakesTaps)
            return;
        StopTakingTaps();
        EnableStreak(false);
        _levelPassGuideFloatingEntry?.PlayDisappearAnimation();
        m_UIAnimator?.Play("CookingLevelStartUI_disappear");
        GameStaticMemberManager.Instance.IsRetryUINow = false;
        Tween.Later(ClosingSeconds, () =>
        {
            if (!this.Alive())
                return;
            EnableStreak(true);
            Close();
        }, ignoreTimeScale: true);
    }
}
