/*
 * Draws an activity's entry button and decides where a click leads. A busy wheel only makes the
 * button shake. Otherwise a running activity opens its main window, and one that is over opens the
 * window for leftovers if there is any, or tells the player that it has ended.
 */
namespace Dwellory;

/// <summary>The entry button of a collection activity, at home and beside the wheel.</summary>
public abstract class CollectionButton : EntryButton
{
    protected abstract ICollectionActivity Activity { get; }

    protected override bool IsDue => Activity.IsOpenOrInReward();

    protected override string Caption => Activity.IsActivityOpened()
        ? Activity.GetActivityLeftTimeString()
        : LocalizationManager.Instance.GetLocalizedString("&key.UI_collect_over");

    [NotUsed] public void RefreshRedPoint(BaseEvent? evt) => Refresh();

    protected abstract void OpenMain();

    /// <summary>The window that takes what is left after the end; null when nothing is.</summary>
    protected virtual string? LeftoverWindow => null;

    protected override void OnStarted()
    {
        base.OnStarted();
        // Activities without a step to report stay silent here, as they do in ReportOpening.
        if (Activity.ReportedStep is not null)
            Activity.SendBI(OpsEventAction.ShowIcon, "lobby");
    }

    protected override void OnClicked()
    {
        var wheel = UISpinController.Shown;
        // With no wheel shown both patterns fail on null, so only auto-spin can hold up the click.
        if (SpinModule.Instance.m_IsAutoSpinState || wheel is { IsSpinning: true } or { CanCloseSpin: false })
        {
            this.Part("Root").Shake();
            return;
        }
        if (Activity.IsActivityOpened())
        {
            wheel?.Close();
            Activity.ReportOpening(isAuto: false);
            OpenMain();
        }
        else if (LeftoverWindow is { } window)
        {
            wheel?.Close();
            UIManager.Instance.OpenWindow(window);
        }
        else
            ActivityWindow.TellOver();
    }
}
