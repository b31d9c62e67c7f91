/*
 * Holds the smaller windows around the treasure boxes: the notice on greenbacks, the greeting for
 * the double buff, the preview and the exchange after the end. They share one
 * GreenbackTreasureModel and leave layout and common buttons to their base classes. What they add
 * is where each button leads, so that the player ends at the main window or the wheel without
 * stale windows in between.
 */
namespace Dwellory;

public abstract class TreasureWindow : CollectionWindow
{
    protected const EActivityType Type = EActivityType.OPS_EVENT_TYPE_HALLOWEEN_TREASURE;

    protected static GreenbackTreasureModel Model => GreenbackTreasureModel.Instance;

    protected override IActivity Activity => Model;

    internal static bool HasArt() => HasArt(Type, Model.GetAreaId());
}

/// <summary>Where greenbacks come from, and what they open.</summary>
public sealed class UIOpenTreasureBoxActivityNoticeController : TreasureWindow
{
    public const string Path = "UIOpenTreasureBoxActivity/UIOpenTreasureBoxActivityNotice";

    protected override void PrivateAwake() => BindStage();

    protected override void OnBtnClose()
    {
        Close();
        // Once the activity is no longer open, closing the notice leads nowhere else.
        if (Model.IsActivityOpened())
            UIManager.Instance.OpenWindow<UIOpenTreasureBoxActivityMainController>();
    }

    protected override void OnBtnGoSpin()
    {
        Close();
        // The main window may or may not be open beneath; both windows go before the base leads to
        // the wheel.
        UIManager.Instance.GetOpenWindow<UIOpenTreasureBoxActivityMainController>()?.Close();
        base.OnBtnGoSpin();
    }
}

/// <summary>Tells for how long greenbacks count twice.</summary>
public sealed class UIOpenBoxSpinDoubleGreenNoticeController : TreasureWindow
{
    public const string Path = "UIOpenTreasureBoxActivity/UIOpenBoxSpinDoubleGreenNotice";

    /// <summary>
    /// The window counts down the buff, not the whole activity, so it can run out while the
    /// activity goes on.
    /// </summary>
    protected override long TimeLeft => Model.DoubleDropLeft;
    protected override string EarlyEnd => "&key.UI_double_is_over";

    protected override void PrivateAwake() => BindStage();

    protected override void OnBtnGoSpin()
    {
        // If the wheel is already shown, closing this window is enough to get back to it.
        if (UISpinController.Shown is null)
            base.OnBtnGoSpin();
        else
            Close();
    }
}

public sealed class UIOpenTreasureBoxActivityPreviewController()
    : CollectionPreviewWindow(UIOpenTreasureBoxActivityMainController.Path)
{
    public const string Path = "UIOpenTreasureBoxActivity/UIOpenTreasureBoxActivityPreview";

    protected override IActivity Activity => GreenbackTreasureModel.Instance;
}

/// <summary>After the end: diamonds for handing in the greenbacks that are left.</summary>
public sealed class UIOpenTreasureBoxActivityRewardController : LeftoverWindow
{
    public const string Path = "UIOpenTreasureBoxActivity/UIOpenTreasureBoxActivityReward";

    static GreenbackTreasureModel Model => GreenbackTreasureModel.Instance;
    protected override IActivity Activity => Model;

    /// <summary>
    /// The diamonds don't depend on the count: 5 greenbacks bring as many as 500. Without a
    /// configuration the offer is 0.
    /// </summary>
    protected override (int Left, int Diamonds) Offer =>
        (Model.GetGreenbackAmount(), Model.GetActivityConfig()?.ParticipationAward ?? 0);

    protected override void Exchange() => Model.ClaimGemRewardOnActivityEnd();
}
