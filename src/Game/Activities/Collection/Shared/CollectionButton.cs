using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

namespace Dwellory;

/// <summary>The entry button of a collection activity, at home and beside the wheel.</summary>
public abstract class CollectionButton : EntryButton
{
    protected abstract IActivity Activity { get; }

    /// <summary>How far the player has come, for reports; null for an activity whose button reports nothing.</summary>
    protected abstract int? Step { get; }

    protected override bool IsDue => Activity.IsOpenOrInReward();

    protected override string Caption => Activity.IsActivityOpened()
        ? Activity.GetActivityLeftTimeString()
        : LocalizationManager.Instance.GetLocalizedString("&key.UI_collect_over");

    protected abstract void OpenMain();

    /// <summary>A tap in the time after the end.</summary>
    protected virtual void OpenReward() { }

    protected override void OnStarted()
    {
        base.OnStarted();
        if (Step is not null)
            Activity.SendBI(OpsEventAction.ShowIcon, "lobby");
    }

    protected override void OnClicked()
    {
        var wheel = UISpinController.Shown;
        if (SpinModule.Instance.m_IsAutoSpinState || wheel is { IsSpinning: true } or { CanCloseSpin: false })
        {
            this.Part("Root").Shake();
            return;
        }
        if (!Activity.IsActivityOpened())
        {
            OpenReward();
            return;
        }
        wheel?.Close();
        if (Step is { } step)
            Activity.SendBI(OpsEventAction.PopMain, $"{step}", "lobby");
        OpenMain();
    }
}
