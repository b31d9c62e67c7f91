/*
 * Runs the Easter event's windows: the list of buildings, two notices and the display of an opened
 * gift box. The first three share EasterWindow, which ties them to EasterChallengeModel, and they
 * ask that model afresh instead of keeping progress themselves. The gift window stands apart: it
 * knows no model, so whoever opens it must hand it the box through ShowRewards. Pooled cells are
 * created on waking, filled on showing and cleared on closing.
 */
namespace Dwellory;

public abstract class EasterWindow : CollectionWindow
{
    protected static EasterChallengeModel Model => EasterChallengeModel.Instance;

    protected override IActivity Activity => Model;
}

/// <summary>The buildings that eggs buy, and the gift boxes on the way.</summary>
public sealed class UIEasterChallengeMainUIController : EasterWindow
{
    public const string Path = "UIEasterChallenge/UIEasterChallengeMainUI";

    const EActivityType Type = EActivityType.OPS_EVENT_TYPE_EASTER;

    PooledCells<BuildingCommodityCellController> cells = null!;

    internal static bool HasArt() => HasArt(Type, Model.GetAreaId());

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.HideOther;
        BindTimer("Root/Background/BottonGroup/TimerGroup");
        BindClose(CloseButton);
        this.Bind("Root/Background/TextureGroup/ShowButton", OnBtnPreview);
        this.Part<EasterCurrencyNumController>("UIEasterCurrencyNum");
        cells = new(
            "UI/UIEasterChallenge/BuildingCommodityCell",
            this.Part("Root/Background/MainGroup/BuildingsGroup/BuildingsScrollView/Viewport/Content"));
    }

    protected override void OnOpenWindow(object[] objs)
    {
        this.Part<ProgressGroupController>("Root/Background/MainGroup/ProgressGroup").Refresh();
        // Cells from the locked list come ahead of those from the unlocked one. The lock flag is
        // asked of the model per building, not taken from the list a cell came from.
        cells.Show(
            Model.GetLockedBuildingCells().Concat(Model.GetUnlockedBuildingCells()),
            static (card, cell) => card.SetData(cell, isLocked: !Model.IsGotBuilding(cell.m_BuildingId)));
    }

    /// <summary>
    /// An empty argument list will do, because OnOpenWindow never looks at its arguments.
    /// </summary>
    protected override void OnReloadWindow() => OnOpenWindow([]);
    protected override void OnCloseWindow(bool destroy) => cells.Clear();

    void OnBtnPreview()
    {
        // Without art for the current area the click does nothing, and the window stays open.
        if (!HasArt())
            return;
        Close();
        Report(OpsEventAction.ViewReward, $"{Model.GotBuildingAmount()}");
        UIManager.Instance.OpenWindow<UIExitPreviewActivityStateController>()?.SetData(
            Type, Model.GetPreviewFocusBuildingPointId(), null);
    }
}

/// <summary>Greets the player while eggs count twice.</summary>
public sealed class UIEasterChallengeNoticeController : EasterWindow
{
    public const string Path = "UIEasterChallenge/UIEasterChallengeNotice";

    /// <summary>
    /// Narrows the base's test, so this notice can lapse while the event itself still runs.
    /// </summary>
    protected override bool IsDue => base.IsDue && Model.IsDoubleDrop();
    protected override string EarlyEnd => "&key.UI_double_is_over";

    protected override void PrivateAwake() => BindStage();
}

/// <summary>Too few eggs, and the way to the wheel.</summary>
public sealed class UIEasterChallengeLackOfCurrencyNoticeController : EasterWindow
{
    public const string Path = "UIEasterChallenge/UIEasterChallengeLackOfCurrencyNotice";

    protected override int? Step => Model.GotBuildingAmount();

    protected override void PrivateAwake() => BindStage();

    protected override void OnBtnGoSpin()
    {
        // Both this notice and the build panel, if one is open, are closed before the base handles
        // the way to the wheel.
        Close();
        UIManager.Instance.GetOpenWindow<UIEasterChallengeBuildPanelController>()?.CloseSelf();
        base.OnBtnGoSpin();
    }
}

/// <summary>Shows what a gift box has brought. It is granted already.</summary>
public sealed class UIEasterChallengeGiftRewardController : UIWindow
{
    public const string Path = "UIEasterChallenge/UIEasterChallengeGiftReward";

    static readonly string[] openings = ["Box_open_blue", "Box_open_yellow", "Box_open_pink"];

    PooledCells<UIEasterChallengeGiftRewardCellController> cells = null!;

    public void ShowRewards(EasterGiftBox box)
    {
        cells.Show(box.m_Rewards, static (cell, reward) => cell.SetData(reward.Key, reward.Value));
        // Box numbers count from 1: box 1 plays "Box_open_blue" and box 3 "Box_open_pink". For 0
        // or 4 the lookup yields null, and the rewards are shown without a clip.
        if (openings.ElementAtOrDefault(box.m_Idx - 1) is { } clip)
            this.Part<Animator>("").Play(clip);
        Run(async () =>
        {
            await Wait.Seconds(1);
            AudioManager.PlaySound("sfx_visit_lootbox");
        });
    }

    protected override void PrivateAwake()
    {
        cells = new("UI/UIEasterChallenge/UIEasterChallengeGiftRewardCell", this.Part("RewardsContent"));
        this.Bind("ButtomGroup/ConfirmButton", OnBtnClaim);
    }

    protected override void OnCloseWindow(bool destroy) => cells.Clear();

    void OnBtnClaim()
    {
        // The cells must fly before Close, since OnCloseWindow clears the very cells this loop
        // walks through.
        foreach (var cell in cells.Shown)
            cell.FlyReward();
        Close();
    }
}
