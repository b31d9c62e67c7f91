namespace Dwellory;

/// <summary>The main screen's bar of candies. It slides in for a collection, counts up when the candies land, and leaves again.</summary>
public sealed class UICandyMakerBarController : Component
{
    const float AnimTime = 0.5f;

    // Below this the filling would be narrower than its round ends.
    const float LeastFill = 0.07f;

    Animator animator = null!;
    Slider bar = null!;
    LocalizeTextLabel text = null!;
    int shown;

    /// <summary>Candies are on their way: the bar waits to count them.</summary>
    bool isFilling;

    /// <summary>Where flying candies land.</summary>
    public Node TaggetNode { get; private set; } = null!;

    static int Limit => Math.Max(1, CandyMakerModule.Instance.GetCurrentLevelLimit());

    protected override void OnCreated()
    {
        animator = this.Part<Animator>("GetTargetResourceSchedule");
        TaggetNode = animator.Part("TargetNode");
        bar = animator.Part<Slider>("Slider");
        text = bar.Part<LocalizeTextLabel>("QuantityText");
        this.Follow(ReloadFromData);
    }

    protected override void OnDisabled()
    {
        isFilling = false;
        animator.Release();
    }

    public void ReloadFromData()
    {
        if (isFilling)
            return;
        shown = EffectManager.Instance.Landed(ConstDefine.RESOURCE_CANDY_ID);
        Show(shown, shown / (float)Limit);
    }

    public void AnimIn()
    {
        EndFlows();
        isFilling = true;
        animator.Trigger("GetTargetRescourceScheduleMoveToTargetPosition");
    }

    /// <summary>Counts up to what the player has now, and slides away.</summary>
    public void StartAnim() => Run(async () =>
    {
        var (from, to) = (shown, UserDataMoudule.Instance.Candy);
        if (to > from)
            await Tween.Number(from, to, AnimTime, now => Show((int)now, now > 0 ? Math.Max(LeastFill, now / Limit) : 0), Node);
        isFilling = false;
        ReloadFromData();
        WaitingManager.Instance.CloseWindow();
        await AnimOut();
    });

    public async Task AnimOut()
    {
        await Wait.Seconds(1);
        animator.Trigger("GetTargetRescourceScheduleReturnOriginalPosition");
    }

    void Show(int candies, float fill)
    {
        text.SetText($"{candies}/{Limit}");
        bar.Value = fill;
    }
}
