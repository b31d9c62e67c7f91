namespace Dwellory;

/// <summary>The same entry beside a level's start window, with the time that is left.</summary>
public sealed class UILevelPassGuideFloatingEntry : UILevelPassGuideEntry
{
    protected override string BarPath => "Root/ProgressGroup/ProgressBar";

    public override void OnRefresh()
    {
        base.OnRefresh();
        UpdateTime(LevelPassGuideModel.RemainingMilliseconds / 1000);
    }

    [NotUsed] public void OnJobUpdate(BaseEvent? evt) => OnRefresh();

    /// <summary>Shows how many seconds are left. The entry goes with the last one.</summary>
    public void UpdateTime(long remainingTime)
    {
        this.Part<LocalizeTextLabel>("Root/TimerGroup/TimerText").SetText(CountdownText.Of(remainingTime * 1000));
        Node.Active = remainingTime > 0;
    }

    protected override void OnStarted()
    {
        if (Node.Parent?.Parent?.Get<Canvas>()?.Order is { } order)
            Node.GetOrAdd<Canvas>().Order = order + 1;
    }

    public override void OnClicked()
    {
        UIManager.Instance.GetOpenWindow<CookingLevelStartUIController>()?.Close();
        OpenPass()?.SetCloseOpenStartUI();
    }

    public void PlayDisappearAnimation() => this.Part<Animator>("").Play("Schedule_disappear");
}
