/*
 * Connects the spring collection to the rest of the interface: its button, the flower bar at the
 * wheel, the flying currency and the fragment cards. The button and the bar read the shared model
 * each time they need a state and keep no copy. Base classes do the common work and ask these
 * classes for the model, the conditions and the window to open. Taps lead from the button to the
 * main window, from the bar to the notice and from a card to the preview.
 */
namespace Dwellory;

public sealed class SpringChallengeButtonController : CollectionButton
{
    public const string Template = "UI/UISpringChallenge/UISpringChallengeButton";

    static SpringChallengeModel Model => SpringChallengeModel.Instance;

    protected override ICollectionActivity Activity => Model;
    /// <summary>
    /// While the activity is open, a full fragment is news; at any other time, fragments left over
    /// are.
    /// </summary>
    protected override bool HasNews => Model.IsActivityOpened() ? Model.IsAnyFragmentFull() : Model.GetFragmentAmountOverflow() > 0;
    protected override string? LeftoverWindow => Model.IsActivityInReward() && HasNews ? UISpringChallengeRewardController.Path : null;

    protected override void OpenMain() => UIManager.Instance.OpenWindow<UISpringChallengeMainController>();
}

/// <summary>The flower bar under the wheel, with the double buff's countdown.</summary>
public sealed class SpringChallengeSpinTargetController : StepBar
{
    static SpringChallengeModel Model => SpringChallengeModel.Instance;

    protected override IStepCollection Activity => Model;

    /// <summary>
    /// A refresh that comes during a spin is dropped, not queued, so the flower's state waits for a
    /// later call.
    /// </summary>
    public override void RefreshStatus()
    {
        // A buff that the spin has started shows when the wheel has landed.
        if (UISpinController.Shown is { IsSpinning: true })
            return;
        var flower = this.Part<Animator>("CurrencyGroup");
        var state = Model.IsDoubleDrop() ? "x2" : "x1";
        if (flower.Current != state)
            flower.Play(state);
        UpdateTimer();
    }

    protected override void UpdateTimer() =>
        this.Part<LocalizeTextLabel>("CurrencyGroup/TipImage/TimerText").SetText(Model.GetDoubleDropLeftTime());

    protected override void OnCreated()
    {
        base.OnCreated();
        this.Bind("CurrencyGroup", OnBtnFlower);
        this.Follow(RefreshStatus);
    }

    static void OnBtnFlower()
    {
        // The flag makes the notice return to the wheel instead of opening the main window.
        if (Model.IsActivityOpened())
            UIManager.Instance.OpenWindow<UISpringChallengeMainNoticeController>()?.SetFlag(isFromSpin: true);
    }
}

public sealed class SpringChallengeFlyCurrencyAnimController() : StepItemFlight("Root", SpringChallengeModel.Instance)
{
    public const string Path = "UISpringChallenge/SpringChallengeFlyCurrencyAnim";

    public void FlyBell(int amount, Action? callback) => Fly(amount, callback);
}

public sealed class FragmentChallengeItemController : FragmentCard
{
    public void SetData(SpringChallengeModel.FragmentVO card)
    {
        // The closing card isn't a fragment, so its cell stays as its prefab made it.
        if (card.IsFragment)
            Show(card.Id, card.State);
    }

    protected override bool HasArt() => UISpringChallengeMainController.HasArt();
    protected override CollectionPreviewWindow? OpenPreview() =>
        UIManager.Instance.OpenWindow<UISpringChallengePreviewController>();
}
