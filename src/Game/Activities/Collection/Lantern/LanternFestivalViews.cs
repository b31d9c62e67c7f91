/*
 * Shows the lantern event through its entry button, the bar under the wheel, a notice, the flight
 * of new lanterns and the window for a paid step. LanternRewards draws the current step's reward
 * for both the bar and the notice. The reward window instead draws what PopReward has fixed, which
 * must therefore run before it opens, and claims it at once. Putting that window away moves the
 * bar, which may bring up the next reward.
 */
namespace Dwellory;

public sealed class LanternFestivalButtonController : CollectionButton
{
    public const string Template = "UI/UILanternFestival/UILanternFestivalButton";

    protected override ICollectionActivity Activity => LanternFestivalModel.Instance;
    /// <summary>
    /// Stricter than the base, which also keeps the button through the reward phase.
    /// </summary>
    protected override bool IsDue => Activity.IsActivityOpened();

    protected override void OpenMain() => UIManager.Instance.OpenWindow<UILanternFestivalNoticeController>();
}

/// <summary>The current step's reward, and its extra while there is time for it.</summary>
static class LanternRewards
{
    public static void Show(Node group)
    {
        var model = LanternFestivalModel.Instance;
        model.GetRewardIdAndAmount(out var id, out var amount);
        Show(group.Part("BaseRewardGroup/IconImage"), group.Part("BaseRewardGroup/IconImage/QuantityText"), id, amount);
        var extra = group.Part("ExtraRewardGroup");
        // Sets the group's visibility and tests it in one go. Exactly 0 ms left still counts as in
        // time, as it does in PopReward.
        if (!(extra.Active = model.GetExtraRewardLeftTime() >= 0))
            return;
        model.GetExtraRewardIdAndAmount(out id, out amount);
        Show(extra.Part("PropsGroup/IconImage"), extra.Part("PropsGroup/QuantityText"), id, amount);
        extra.Part<LocalizeTextLabel>("PropsGroup/TimerGroup/Background/TimerText").SetText(model.GetExtraRewardLeftTimeString());
    }

    public static void Show(Node icon, Node label, int id, int amount)
    {
        icon.Part<Image>("").Sprite = Icons.OfResource(id);
        label.Part<LocalizeTextLabel>("").SetText(RewardView.AmountText(new Proceeds(id, amount), AmountStyle.Times));
    }
}

public sealed class LanternFestivalSpinTargetController : StepBar
{
    protected override IStepCollection Activity => LanternFestivalModel.Instance;

    public override void RefreshProgress(Action? callback)
    {
        base.RefreshProgress(callback);
        // The base goes first, and the rewards are drawn only if the bar is active after that.
        if (Node.Active)
            UpdateTimer();
    }

    [NotUsed] public void RefreshRewardInfo() => UpdateTimer();

    /// <summary>
    /// Redraws the whole reward group and not just the time, so an extra whose time has run out
    /// disappears and a new step's reward takes its place.
    /// </summary>
    protected override void UpdateTimer() => LanternRewards.Show(this.Part("RewardGroup"));
}

public sealed class UILanternFestivalNoticeController : StepNotice
{
    public const string Path = "UILanternFestival/UILanternFestivalNotice";

    protected override IStepCollection Steps => LanternFestivalModel.Instance;

    protected override void PrivateAwake()
    {
        base.PrivateAwake();
        this.Follow(() => LanternRewards.Show(this.Part(Sheet + "ProgressBarGroup/RewardGroup")));
    }
}

/// <summary>What a filled step has paid. A tap anywhere puts it away.</summary>
public sealed class UILanternFestivalRewardController : ActivityWindow
{
    public const string Path = "UILanternFestival/UILanternFestivalReward";

    static LanternFestivalModel Model => LanternFestivalModel.Instance;

    protected override IActivity Activity => Model;

    protected override void PrivateAwake() => this.BindAnywhere(OnBtnClaim);

    protected override void OnOpenWindow(object[] objs)
    {
        // Reported before the claim below, which raises the step index.
        Report(OpsEventAction.PopReward, $"{Model.GetCurrStepIdx()}");
        var (reward, extra) = (this.Part("Root/RewardImage1"), this.Part("Root/RewardImage2"));
        LanternRewards.Show(reward, reward.Part("RewardNumberText"), Model.BaseRewardId, Model.BaseRewardAmount);
        // NoExtra is -1, so it hides the second image here and also selects the animation for a
        // single reward.
        if (extra.Active = Model.ExtraRewardId >= 1)
            LanternRewards.Show(extra, extra.Part("RewardNumberText"), Model.ExtraRewardId, Model.ExtraRewardAmount);
        this.Part<Animator>("").Play(extra.Active ? "UILanternFestivalReward_2" : "UILanternFestivalReward_1");
        AudioManager.PlaySound("sfx_spin_activity_get_reward");
        ShowPiece();
        // Comes last because claiming resets the ids and amounts that the images and ShowPiece
        // read. The reward is thus granted on opening, and the tap only puts the window away.
        Model.ClaimReward();
    }

    /// <summary>A fragment looks like its building: this tells how much of it the player will have.</summary>
    void ShowPiece()
    {
        var building = FragmentCard.BuildingOf(Model.BaseRewardId);
        // The panel appears only for a fragment whose building is still locked. Any other reward
        // hides it.
        this.Part("Root/Piece").Active = building is { IsUnlock: false };
        if (building is null)
            return;
        var texts = LocalizationManager.Instance;
        // The claim has not run yet, so the held count lacks the new pieces and they are added
        // below. With 3 held, 2 won and 10 needed the text shows 5 of 10; with 8 held it reports
        // the building as whole.
        SpringChallengeModel.GetFragmentAmount(Model.BaseRewardId, out var held, out var need);
        var (name, count) = (texts.GetLocalizedString(building.Config.Name), held + Model.BaseRewardAmount);
        this.Part<LocalizeTextLabel>("Root/Piece/Text").SetText(count < need
            ? texts.GetLocalizedStringWithFormats("&key.UI_lantern_piece", name, $"{count}", $"{need}")
            : texts.GetLocalizedStringWithFormat("&key.UI_lantern_whole", name));
    }

    void OnBtnClaim()
    {
        // Close before moving the bar: the bar may open the next reward, and
        // CollectionOnWheel.Open fixes no new one while this window still stands open.
        Close();
        CollectionActivities.MoveBar();
    }
}

public sealed class UILanternFestivalFlyLanternAnimController() : StepItemFlight("Lantern", LanternFestivalModel.Instance)
{
    public const string Path = "UILanternFestival/UILanternFestivalFlyLanternAnim";

    public void FlyLantern(int amount, Action? callback) => Fly(amount, callback);
}
