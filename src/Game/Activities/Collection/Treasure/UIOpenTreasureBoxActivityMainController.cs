/*
 * Runs the main treasure window, where the player draws once or ten times and can switch to a view
 * of the possible contents. PrivateAwake binds the parts once; opening and reloading fill the
 * lists, and closing clears them. A press passes through Draw, which checks the pause, the
 * activity and the price, has the model draw, and gives the result to the box overlay. The overlay
 * claims that result on the player's next tap. Meanwhile the followed methods keep the free box,
 * the red point and the cards up to date.
 */
namespace Dwellory;

/// <summary>The treasure box with its two prices or, switched over, what it may hold.</summary>
public sealed class UIOpenTreasureBoxActivityMainController : TreasureWindow
{
    public const string Path = Folder + "UIOpenTreasureBoxActivityMain";

    const string Folder = "UIOpenTreasureBoxActivity/";
    const string Once = "Root/OnceButton", Ten = "Root/TenButton";
    const float HoldSeconds = 1;

    PooledCells<UIOpenTreasureBoxActivityItemController> fragments = null!, boosts = null!;
    PooledCells<UIOpenTreasureBoxAnimationController> chest = null!;
    EntryColumn entries = null!;
    /// <summary>
    /// The look flag starts as true, which plays the B animation and labels the button for the
    /// inside. Opening the window again resets the spin flag but not this one, so the chosen look
    /// stays.
    /// </summary>
    bool m_IsFromSpinUI, m_IsShowPanelA = true;
    double heldUntil;

    // A box that was drawn in time is still opened and put away.
    protected override bool IsDue => base.IsDue || chest.Shown.Any(static overlay => overlay.Node.Active);

    public void SetFlag(bool isFromSpin) => m_IsFromSpinUI = isFromSpin;

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.HideOther;
        BindTimer("Root/TimerGroup");
        BindClose("Root/CloseButton");
        this.Part<GreenbackCurrencyNumController>("TopLeftGroup/UIOpenTreasureBoxActivityNum").SetData(showExtraInfo: true);
        // Prices are written once, here, and not on a reload. Without a configuration they read 0.
        this.Part<LocalizeTextLabel>(Once + "/PriceGroup/NumberText").SetText(Model.GetActivityConfig()?.OncePrice ?? 0);
        this.Part<LocalizeTextLabel>(Ten + "/PriceGroup/NumberText").SetText(Model.GetActivityConfig()?.TenTimesPrice ?? 0);
        entries = this.Part<TreasureEntryListController>("TopLeftGroup/ActivityGroup");
        this.Bind(Once, OnBtnOnceLottery);
        this.Bind(Ten, OnBtnTenLottery);
        this.Bind("Root/SwitchButton", OnBtnSwitch);
        this.Bind("Root/FindButton", OnBtnPreview);
        var list = this.Part("Root/PanelA/List/Viewport/Content");
        fragments = new($"UI/{Folder}UIOpenTreasureBoxActivityItem", list);
        boosts = new($"UI/{Folder}UIOpenTreasureBoxActivityRewardChallengeItem", list);
        chest = new($"UI/{Folder}UIOpenTreasureBoxActivityGetBox", Node);
        this.Follow(RefreshRedPoint);
        this.Follow(ShowFreeBox);
    }

    protected override void OnOpenWindow(object[] objs)
    {
        m_IsFromSpinUI = false;
        OnReloadWindow();
    }

    protected override void OnReloadWindow()
    {
        // Makes the one overlay, hidden. Draw takes Shown[0], so this must have run before the
        // first press; on a reload it also hides an overlay that is still up.
        chest.Show([false], static (overlay, isShown) => overlay.Node.Active = isShown);
        // False sorts before true, so fragments whose building already stands go to the end. The
        // sort is stable, and within both groups the model's order remains.
        fragments.Show(
            Model.LotteryItemList.Where(static item => !item.IsBoost)
                .OrderBy(static item => SpringChallengeModel.GetFragmentState(item.m_Id) == FragmentState.Builded),
            static (cell, item) => cell.SetData(item));
        // The single null makes one cell that stands for the boosts filtered out above.
        boosts.Show<GreenbackTreasureModel.LotteryItem?>([null], static (cell, item) => cell.SetData(item));
        ShowLook();
    }

    protected override void OnCloseWindow(bool destroy)
    {
        fragments.Clear();
        boosts.Clear();
        chest.Clear();
        entries.Clear();
    }

    void ShowFreeBox()
    {
        var isFree = Model.CanFreeOpenBox();
        this.Part<LocalizeTextLabel>(Once + "/TimerText").SetText(Model.GetFreeOpenLeftTimeString());
        (this.Part(Once + "/PriceGroup").Active, this.Part(Once + "/FreeTip").Active) = (!isFree, isFree);
        this.Part<Panel>(Once).Style = this.Part<Label>(Once + "/Text").Style = isFree ? "green" : "orange";
    }

    protected override void OnBtnClose()
    {
        // A player who came from the wheel is taken back there instead of just leaving the window.
        if (m_IsFromSpinUI)
            OnBtnGoSpin();
        else
            Close();
    }

    public void RefreshRedPoint()
    {
        this.Part("Root/SwitchButton/RedPoint").Active = Model.IsAnyFragmentFull();
        UpdateFriendTreeStatus();
        // The cells are redrawn where they are. A fragment that has just been built moves to the
        // end only with the next reload.
        foreach (var cell in fragments.Shown)
            cell.Refresh();
    }

    public void UpdateFriendTreeStatus() => this.Part<UIOpenTreasureBoxActivityItemController>("Root/PanelB/GoldenGroup")
        .SetData(Model.LotteryItemList.Find(static item => item.m_Id == GreenbackTreasureModel.FRIEND_TREE_FRAGMENT_ID));

    [NotUsed] public void UpdateCurrency(BaseEvent? evt) => UpdateFriendTreeStatus();

    [NotUsed]
    public void ReloadFromData(BaseEvent? evt)
    {
        UpdateFriendTreeStatus();
        entries.ReloadFromData();
    }

    void OnBtnSwitch()
    {
        m_IsShowPanelA = !m_IsShowPanelA;
        ShowLook();
    }

    /// <summary>The flag tells which look the next press brings.</summary>
    void ShowLook()
    {
        this.Part<Animator>("Root").Play(m_IsShowPanelA ? "OpenTreasureBoxActivity_B" : "OpenTreasureBoxActivity_A");
        this.Part<LocalizeTextLabel>("Root/SwitchButton/Text").SetTerm(m_IsShowPanelA ? "&key.UI_clover_inside" : "&key.UI_clover_chest");
    }

    void OnBtnOnceLottery() => Draw(isOnce: true);
    void OnBtnTenLottery() => Draw(isOnce: false);

    void Draw(bool isOnce)
    {
        // A successful press at 10.0 blocks both buttons until 11.0, so a quick second one draws
        // nothing. Presses refused below don't start the pause, and the player can press again at
        // once.
        if (Time.RealNow < heldUntil)
            return;
        if (!Model.IsOpenOrInReward())
        {
            TellOver();
            return;
        }
        if (!Model.IsEnoughCurrencyOpenBox(isOnce))
        {
            OfferGreenbacks();
            return;
        }
        heldUntil = Time.RealNow + HoldSeconds;
        // The model draws first, and the overlay then shows a closed box with that result. Nothing
        // is claimed here: that waits for the tap in the overlay, which needs the same isOnce.
        chest.Shown[0].ShowChest(isOnce ? Model.LotteryOnce() : Model.LotteryTen(), isOnce);
        Report(isOnce ? OpsEventAction.Open1Time : OpsEventAction.Open10Time);
    }

    /// <summary>Without a sale, the way to the wheel.</summary>
    static void OfferGreenbacks() => UIManager.Instance.OpenWindow(GreenNotesModel.Instance.IsActivityOpened()
        ? UIGreenNotesSaleController.Path
        : UIOpenTreasureBoxActivityNoticeController.Path);

    void OnBtnPreview()
    {
        if (!HasArt())
            return;
        Close();
        UIManager.Instance.OpenWindow<UIExitPreviewActivityStateController>()?.SetData(
            Type, Model.GetPreviewFocusBuildingPointId(), null);
    }
}
