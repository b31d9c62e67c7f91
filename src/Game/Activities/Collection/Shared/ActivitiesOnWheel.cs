/*
 * Connects the spring, lantern, Easter and treasure events to the wheel's window. Each class is a
 * thin adapter that holds no state and asks its model at the moment of the call, with null, false
 * or an empty list meaning that it has nothing to add. Spring and lantern offer a bar and open
 * their reward windows through OpenDueReward. Easter and treasure mark slots, name the drop on a
 * slot and show it at their counter.
 */
namespace Dwellory;

/// <summary>What a collection activity adds to the wheel's window.</summary>
abstract class CollectionOnWheel : SpinActivity
{
    /// <summary>
    /// Nothing is built here: the widget holds a template and a callback that adds the component to
    /// the node and then sets it up. When it is not due the result is null.
    /// </summary>
    protected static SpinWidget? Widget<T>(bool isDue, string template, Action<T>? setUp = null) where T : Component, new() =>
        isDue ? new(template, node => { var widget = node.Add<T>(); setUp?.Invoke(widget); }) : null;

    /// <summary>
    /// OfType drops the nulls that Widget returns for what is not due.
    /// </summary>
    protected static IEnumerable<SpinWidget> Those(params SpinWidget?[] widgets) => widgets.OfType<SpinWidget>();

    /// <summary>
    /// Falls back to the counter's own node when it has no TokenCounter or that one has no icon.
    /// </summary>
    protected static Node IconOf(Node counter) => counter.Get<TokenCounter>()?.m_IconTr ?? counter;

    /// <summary>Fixes a reward and opens its window. One that stands open keeps what was fixed for it.</summary>
    protected static bool Open<TWindow>(Action fixReward) where TWindow : UIWindow
    {
        // Fixing has to precede opening, because the lantern window draws and claims the fixed
        // reward as soon as it opens.
        if (UIManager.Instance.GetOpenWindow<TWindow>() is null)
            fixReward();
        return UIManager.Instance.OpenWindow<TWindow>() is not null;
    }
}

sealed class SpringOnWheel : CollectionOnWheel
{
    static SpringChallengeModel Model => SpringChallengeModel.Instance;

    public override IEnumerable<SpinWidget> Buttons =>
        Those(Widget<SpringChallengeButtonController>(Model.IsOpenOrInReward(), SpringChallengeButtonController.Template));

    /// <summary>
    /// The bar needs a running event, whereas the button above also stays for the reward phase.
    /// </summary>
    public override SpinWidget? MissionTarget =>
        Widget<SpringChallengeSpinTargetController>(Model.IsActivityOpened(), "UI/UISpringChallenge/SpringChallengeProgressBar");

    public override void OnSpinDecided(SpinRewardType prize, int bet) => Model.OnSpinOnceSuccess(prize, bet);

    /// <summary>
    /// The check guards the call: without a chest to open, PopCurrChest does not run. It is passed
    /// as a method, so Open can also leave it out.
    /// </summary>
    public override bool OpenDueReward() => Model.CanOpenChest() && Open<UISpringChallengeGetBoxController>(Model.PopCurrChest);

    public override void Describe(ref DIZE.ItemChangeReasonArgs reason)
    {
        // While the event is closed, the reason keeps whatever id and buff it came with.
        if (Model.IsActivityOpened())
            (reason.eventId, reason.buff) = (Model.ActivityId, Model.IsDoubleDrop() ? "true" : "false");
    }
}

sealed class LanternOnWheel : CollectionOnWheel
{
    static LanternFestivalModel Model => LanternFestivalModel.Instance;

    public override IEnumerable<SpinWidget> Buttons =>
        Those(Widget<LanternFestivalButtonController>(Model.IsActivityOpened(), LanternFestivalButtonController.Template));

    public override SpinWidget? MissionTarget =>
        Widget<LanternFestivalSpinTargetController>(Model.IsActivityOpened(), "UI/UILanternFestival/LanternFestivalProgressBar");

    public override bool OpenDueReward() => Model.CanClaimReward() && Open<UILanternFestivalRewardController>(Model.PopReward);
}

sealed class EasterOnWheel : CollectionOnWheel
{
    static EasterChallengeModel Model => EasterChallengeModel.Instance;

    public override IEnumerable<SpinWidget> Buttons =>
        Those(Widget<EasterChallengeButtonController>(Model.IsOpenOrInReward(), EasterChallengeButtonController.Template));

    public override SpinWidget? Counter =>
        Widget<EasterCurrencyNumController>(Model.IsOpenOrInReward(), "UI/UIEasterChallenge/UIEasterCurrencyNum");

    public override bool IsDoubleDrop => Model.IsDoubleDrop();

    /// <summary>
    /// Null leaves the slot without an Easter cell, either because the event is closed or because
    /// the slot holds no eggs.
    /// </summary>
    public override string? SlotCell(int slot) =>
        Model.IsActivityOpened() && Model.HasEggRewardInSlot(slot) ? "UI/UIEasterChallenge/EasterSpinCell" : null;

    public override EventDrop? DropOn(int slot) => Model.DropOn(slot);

    public override void ShowDrop(int amount, Node counter) => Model.ShowDrop(IconOf(counter), amount);
}

sealed class TreasureOnWheel : CollectionOnWheel
{
    const string Folder = "UI/UIOpenTreasureBoxActivity/";

    static GreenbackTreasureModel Model => GreenbackTreasureModel.Instance;

    /// <summary>
    /// Yields up to two buttons: the entry, which stays through the reward phase, and the one for
    /// double drops, which needs a running event.
    /// </summary>
    public override IEnumerable<SpinWidget> Buttons => Those(
        Widget<GreenbackTreasureButtonController>(
            Model.IsOpenOrInReward(), GreenbackTreasureButtonController.Template,
                static button => button.SetFlag(isFromSpin: true)),
        Widget<UIOpenBoxSpinDoubleGreenButtonController>(IsDoubleDrop, Folder + "UIOpenBoxSpinDoubleGreenButton"));

    public override SpinWidget? Counter => Widget<GreenbackCurrencyNumController>(
        Model.IsOpenOrInReward(), Folder + "UIOpenTreasureBoxActivityNum", static counter => counter.SetData(showExtraInfo: false));

    /// <summary>
    /// Unlike Easter's, this also checks that the event is open, and the double button above relies
    /// on it.
    /// </summary>
    public override bool IsDoubleDrop => Model.IsActivityOpened() && Model.IsDoubleDrop();

    public override string? SlotCell(int slot) =>
        Model.IsActivityOpened() && Model.HasGreenbackRewardInSlot(slot) ? Folder + "TreasureBoxSpinCell" : null;

    public override EventDrop? DropOn(int slot) => Model.DropOn(slot);

    public override void ShowDrop(int amount, Node counter) => Model.ShowDrop(IconOf(counter), amount);
}
