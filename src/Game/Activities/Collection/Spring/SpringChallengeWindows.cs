/*
 * Holds the windows of the spring collection: the main list of fragments, the notice on where
 * flowers come from, the greeting for the double buff, the preview and the exchange after the end.
 * All of them work on the one SpringChallengeModel. The main window leads to the notice or the
 * preview, and the notice leads back to it or on to the wheel. Which way the notice goes depends
 * on a flag that its opener sets. The exchange stands apart and only offers what the model reports
 * as left over.
 */
using static Dwellory.SpringChallengeModel;

namespace Dwellory;

/// <summary>The section's buildings, and how many of their fragments the player has.</summary>
public sealed class UISpringChallengeMainController : CollectionWindow
{
    public const string Path = "UISpringChallenge/UISpringChallengeMain";

    const EActivityType Type = EActivityType.OPS_EVENT_TYPE_SPIN_DECORATION_COLLECT;
    const string Sheet = "Root/Background/MainGroup/SubBackground/";

    PooledCells<FragmentChallengeItemController> fragments = null!, closingCard = null!;

    static SpringChallengeModel Model => SpringChallengeModel.Instance;

    protected override IActivity Activity => Model;
    protected override int? Step => Model.GetCurrStepIdx();

    /// <summary>
    /// The cards ask this too, so a card and the preview button follow the same condition.
    /// </summary>
    internal static bool HasArt() => HasArt(Type, Model.GetAreaId());

    /// <summary>The mark of the double buff, in this window and in the notice.</summary>
    internal static void ShowDoubleDrop(Component window)
    {
        // The paths are written once for both windows, so the notice needs the same nodes under
        // Root/MultipleState as the main window.
        window.Part("Root/MultipleState").Active = Model.IsDoubleDrop();
        window.Part<LocalizeTextLabel>("Root/MultipleState/IconImage/TimerGroup/Background/TimerText").SetText(
            Model.GetDoubleDropLeftTime());
    }

    protected override void PrivateAwake()
    {
        BindStage();
        this.Bind(Sheet + "InformationButton", OnBtnDesc);
        this.Bind(Sheet + "ShowButton", OnBtnPreview);
        this.Bind(
            "Root/MultipleState/IconImage", static () => UIManager.Instance.OpenWindow<UISpringChallengeMainNoticeController>());
        var list = this.Part(Sheet + "ChallengeScrollViewGroup/Viewport/ChallengeLayoutGroup");
        // Both pools must exist before CreateFragmentCells is followed, since it uses them and the
        // fields are null until here.
        fragments = new("UI/UISpringChallenge/FragmentChallengeItem", list);
        closingCard = new("UI/UISpringChallenge/RewardChallengeItem", list);
        this.Follow(CreateFragmentCells);
        this.Follow(() => ShowDoubleDrop(this));
    }

    public void CreateFragmentCells()
    {
        fragments.Show(Model.GetFragmentsInCurrSection(), static (card, id) => card.SetData(new(id, GetFragmentState(id), true)));
        // One extra card closes the list. SetData doesn't read its id or state, because the last
        // argument says that it is no fragment.
        closingCard.Show([new FragmentVO(0, FragmentState.Collecting, false)], static (card, data) => card.SetData(data));
    }

    public void RemoveFragmentCells()
    {
        fragments.Clear();
        closingCard.Clear();
    }

    [NotUsed] public void UpdateFragments() => ShowDoubleDrop(this);

    /// <summary>
    /// The cells are cleared whether or not the window is destroyed.
    /// </summary>
    protected override void OnCloseWindow(bool destroy) => RemoveFragmentCells();

    void OnBtnDesc()
    {
        Close();
        Report(OpsEventAction.PopHelp, $"{Model.GetItemCollectedAmount()}", $"{Step}");
        // The notice opens without the flag, so closing it brings this window back while the
        // activity is open.
        if (Model.IsActivityOpened())
            UIManager.Instance.OpenWindow<UISpringChallengeMainNoticeController>();
    }

    void OnBtnPreview()
    {
        // Without art the tap does nothing and the window stays open.
        if (!HasArt())
            return;
        Close();
        Report(OpsEventAction.ViewReward, $"{Step}");
        // Without a world or a pinch map only the camera move is skipped; the preview still
        // starts.
        Map.CurrentWorld?.PinchMap?.FocusActivityPosition(Model.GetAreaId());
        Map.EnterPreviewActivityState(Type, Model.SectionId);
        UIManager.Instance.OpenWindow<UISpringChallengePreviewController>();
    }
}

/// <summary>Where flowers come from, and how many the next chest takes.</summary>
public sealed class UISpringChallengeMainNoticeController : StepNotice
{
    public const string Path = "UISpringChallenge/UISpringChallengeMainNotice";

    bool m_IsFromSpinUI;

    protected override IStepCollection Steps => SpringChallengeModel.Instance;

    /// <summary>
    /// An opener that doesn't call this leaves the flag false, and the notice then acts as if the
    /// main window had opened it.
    /// </summary>
    public void SetFlag(bool isFromSpin) => m_IsFromSpinUI = isFromSpin;

    protected override void PrivateAwake()
    {
        base.PrivateAwake();
        this.Follow(() => UISpringChallengeMainController.ShowDoubleDrop(this));
    }

    protected override void OnBtnClose()
    {
        Close();
        // A player who came from the wheel goes back to it, and an activity that has ended
        // meanwhile has no main window to return to.
        if (Activity.IsActivityOpened() && !m_IsFromSpinUI)
            UIManager.Instance.OpenWindow<UISpringChallengeMainController>();
    }

    protected override void OnBtnGoSpin()
    {
        // From the wheel, closing is enough, because the wheel is already there. Otherwise the
        // main window may still be open beneath, as its buff icon opens the notice without closing
        // it, so it is closed before the base goes to the wheel.
        if (m_IsFromSpinUI)
            Close();
        else
        {
            UIManager.Instance.GetOpenWindow<UISpringChallengeMainController>()?.Close();
            base.OnBtnGoSpin();
        }
    }
}

/// <summary>Greets the player while flowers count twice.</summary>
public sealed class UISpringChallengeNoticeController : CollectionWindow
{
    public const string Path = "UISpringChallenge/UISpringChallengeNotice";

    /// <summary>
    /// An open activity isn't enough: the double buff must be running as well.
    /// </summary>
    protected override bool IsDue => base.IsDue && SpringChallengeModel.Instance.IsDoubleDrop();
    protected override string EarlyEnd => "&key.UI_double_is_over";

    protected override IActivity Activity => SpringChallengeModel.Instance;
    protected override int? Step => SpringChallengeModel.Instance.GetCurrStepIdx();

    protected override void PrivateAwake() => BindStage();
}

public sealed class UISpringChallengePreviewController() : CollectionPreviewWindow(UISpringChallengeMainController.Path)
{
    public const string Path = "UISpringChallenge/UISpringChallengePreview";

    protected override IActivity Activity => SpringChallengeModel.Instance;
}

/// <summary>After the end: diamonds for the fragments that are left.</summary>
public sealed class UISpringChallengeRewardController : LeftoverWindow
{
    public const string Path = "UISpringChallenge/UISpringChallengeReward";

    static SpringChallengeModel Model => SpringChallengeModel.Instance;
    protected override IActivity Activity => Model;
    /// <summary>
    /// The count is the one the collection button checks after the end, so the button and this
    /// window agree on whether anything is left.
    /// </summary>
    protected override (int Left, int Diamonds) Offer =>
        (Model.GetFragmentAmountOverflow(), Model.GetGemRewardOnActivityEnd());

    protected override void Exchange() => Model.ClaimGemRewardOnActivityEnd();
}
