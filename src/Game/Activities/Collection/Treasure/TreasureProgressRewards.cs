/*
 * Shows progress towards the rewards for opened boxes and hands those rewards out. The entry
 * button sets the count against the next target and opens the rewards window, which makes a cell
 * for each target reward. A cell keeps its index and reward, and asks GreenbackTreasureModel
 * whether that index is reached or claimed. A claim goes to the model first, then either grants
 * the resource and shows it, or closes both windows and reveals the building on the map.
 */
namespace Dwellory;

/// <summary>How many boxes are opened, of those that the next reward takes.</summary>
public sealed class UIProgressRewardButtonController : EntryButton
{
    static GreenbackTreasureModel Model => GreenbackTreasureModel.Instance;

    protected override bool IsDue => Model.HasProgressRewardLeft;
    protected override string Caption => $"{Model.GetCurrOpenChestTimes()}/{Model.GetCurrTargetOpenChestTimes()}";
    protected override bool HasNews => Model.IsExistUnclaimProgressReward();

    public override void Refresh()
    {
        base.Refresh();
        // The cast makes this a float division, so 3 boxes of 5 give 0.6. A target of 0 counts as
        // 1, which avoids dividing by zero.
        this.Part<Slider>("Root/Slider").Value =
            Model.GetCurrOpenChestTimes() / (float)Math.Max(1, Model.GetCurrTargetOpenChestTimes());
    }

    [NotUsed] public void ReloadFromData() => Refresh();
    [NotUsed] public void OnCurrencyChanged(BaseEvent? evt) => Refresh();

    protected override void OnClicked() => UIManager.Instance.OpenWindow<UIOpenTreasureBoxTimesController>();
}

/// <summary>The rewards for the number of opened boxes. The main window waits behind it.</summary>
public sealed class UIOpenTreasureBoxTimesController : TreasureWindow
{
    public const string Path = "UIOpenTreasureBoxActivity/UIOpenTreasureBoxTimes";

    PooledCells<UIProgressRewardCellController> cells = null!;

    /// <summary>Closes both windows, so that the map shows.</summary>
    internal void LeaveForMap()
    {
        // Closing this window alone would leave the main window between the player and the map.
        UIManager.Instance.UnsafeRemoveUIWindow(UIOpenTreasureBoxActivityMainController.Path);
        Close();
    }

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.HideOther;
        BindStage(spinButton: null);
        cells = new("UI/UIOpenTreasureBoxActivity/UIProgressRewardCell", this.Part("Root/List/Viewport/Content"));
    }

    protected override void OnOpenWindow(object[] objs) => CreateFragmentCells();
    protected override void OnReloadWindow() => CreateFragmentCells();
    protected override void OnCloseWindow(bool destroy) => RemoveFragmentCells();

    /// <summary>
    /// A reward's position, counted from 0, becomes the cell's index. The model is later asked by
    /// that index for target and claim, so the list must keep the model's order.
    /// </summary>
    public void CreateFragmentCells() =>
        cells.Show(Model.TargetOpenChestRewards.Index(), static (cell, reward) => cell.SetData(reward.Index, reward.Item));

    public void RemoveFragmentCells() => cells.Clear();
}

/// <summary>One of those rewards. A fragment stands for its whole building.</summary>
public sealed class UIProgressRewardCellController : Component
{
    const ItemChangeReason Reason = ItemChangeReason.HalloweenChestOpenReward;

    int m_Idx;
    Proceeds m_Proceeds = null!;

    static GreenbackTreasureModel Model => GreenbackTreasureModel.Instance;

    bool IsFragement => ConstDefine.IsFragment(m_Proceeds.m_ResourceId);
    DecorationBuilding? Building => FragmentCard.BuildingOf(m_Proceeds.m_ResourceId);

    public void SetData(int idx, Proceeds proceeds)
    {
        (m_Idx, m_Proceeds) = (idx, proceeds);
        var id = proceeds.m_ResourceId;
        this.Part<Image>("PreviewButton/IconImage").Sprite = Icons.OfResource(id);
        this.Part<LocalizeTextLabel>("NameText").SetTerm(Config.Common.GetResourceConfig(id)?.Name ?? "");
        this.Part<LocalizeTextLabel>("PreviewButton/AmountText").SetText(
            IsFragement ? "" : RewardView.AmountText(proceeds, AmountStyle.Times));
        this.Part<Image>("Background").Sprite = ResourcesManager.Instance.GetSpriteVariant(
            "UIGreenbackTreasureAtlas", IsFragement ? "OpenTreasureBoxActivity_Bg_4_1" : "OpenTreasureBoxActivity_Bg_4_3");
    }

    protected override void OnCreated()
    {
        this.Bind("PreviewButton", OnBtnTap);
        this.Bind("ClaimState/ClaimButton", OnBtnClaim);
        this.Follow(Refresh);
    }

    public void Refresh()
    {
        // A claim outranks a reached target, so just one of the three states shows: claimed gives
        // GotState, reached but unclaimed ClaimState, neither ProgressState.
        var (isClaimed, isReached) = (Model.IsClaimedProgressReward(m_Idx), Model.IsUnlockedProgressReward(m_Idx));
        this.Part("GotState").Active = isClaimed;
        this.Part("ClaimState").Active = !isClaimed && isReached;
        this.Part("ProgressState").Active = !isClaimed && !isReached;
        FragmentCard.SetBarPercent(
            this.Part<LocalizeTextLabel>("ProgressState/ProgressText"), this.Part<Slider>("ProgressState"),
            Model.GetCurrOpenChestTimes(), Model.GetTargetOpenChestTimes(m_Idx));
    }

    void OnBtnTap()
    {
        // Art is asked for only once the reward is known to be a fragment. The building stays in a
        // local, because closing the window clears the cells before the preview needs it.
        if (!IsFragement || !TreasureWindow.HasArt() || Building is not { } building)
            return;
        Node.GetAbove<UIWindow>()?.Close();
        UIManager.Instance.OpenWindow<UIExitPreviewActivityStateController>()?.SetData(
            EActivityType.OPS_EVENT_TYPE_HALLOWEEN_BUNDLE, building.BuildingPoint.Id, building.Id, null);
    }

    void OnBtnClaim()
    {
        Model.SendBI(OpsEventAction.ClaimReward, $"{m_Idx}");
        // A repeated tap is reported, but stops here and gives nothing twice. A fragment without a
        // building or without its art is not claimed below, so the player can try again after the
        // download.
        if (Model.IsClaimedProgressReward(m_Idx))
            return;
        if (!IsFragement)
        {
            Model.ClaimProgressReward(m_Idx);
            UserDataMoudule.Instance.Grant([m_Proceeds], new(Reason), dispatchEvent: true, subAmount: true);
            CommonGetRewardController.Open([m_Proceeds]);
        }
        else if (Building is { } building && ActivityArt.Require(building.BuildingPoint.Area))
            ClaimBuilding(building);
    }

    void ClaimBuilding(DecorationBuilding building)
    {
        // Claim and report come before the windows close, since closing clears the cells, this one
        // included. The building is revealed last, once the map shows.
        Model.ClaimProgressReward(m_Idx);
        DIZE.SendItemChangeEvent(Item.Fragment, m_Proceeds.m_Amount, 0, new(Reason));
        Node.GetAbove<UIOpenTreasureBoxTimesController>()?.LeaveForMap();
        GameMain.App.DecorationMgr.RewardBuildingInSight(building.Id);
    }
}
