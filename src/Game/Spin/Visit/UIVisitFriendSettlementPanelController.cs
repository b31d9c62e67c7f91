/*
 * Closes a visit: it lists the totals, claims them on confirm, and leaves the visited home once
 * the claim is settled. The same row of finds, VisitFinds with its cells, also fills the picture
 * for sharing. The module must keep its digs until Leave has reported the outcome, since totals
 * and outcome are both worked out from them at every read.
 */
namespace Dwellory;

/// <summary>The end of a visit: all that was found.</summary>
public sealed class UIVisitFriendSettlementPanelController : UIWindow
{
    public const string Path = "UIVisit/UIVisitFriendSettlementPanel";

    const string Sheet = "BottomGroup/CenterBackground";

    static VisitFriendMoudule Module => VisitFriendMoudule.Instance;

    protected override void PrivateAwake()
    {
        // A guided visit settles at once and runs Leave directly; any other waits for the server
        // with the window still open. A tap while the claim is on its way sends nothing more.
        this.Bind(Sheet + "/ButtonGroup/ConfirmButton", () => GameMain.App.VisitMgr.NotifyVisitResultToServer(Leave));
        this.Bind(Sheet + "/ButtonGroup/ShareButton", static () =>
            ShareModel.Instance.VisitShare(Module.m_PlayerInfo.FacebookName, Module.ProceedsList));
    }

    protected override void OnOpenWindow(object[] objs)
    {
        PlayerCard.ShowName(
            this.Part<Label>(Sheet + "/SettlementContentGroup/DescriptionGroup1/TargetPlayerNameText"), Module.m_PlayerInfo);
        RefreshRewardItems();
        GameMain.App.WorldGuideBIMgr.SendBIOnce(GameEventType.GameEventFteVisitResult);
    }

    /// <summary>
    /// The totals cover all rolled boxes, dug or not, as the claim does. Two digs of 200 coins make
    /// one line of 400.
    /// </summary>
    public void RefreshRewardItems() =>
        this.Part<VisitFinds>(Sheet + "/SettlementContentGroup/UIVisitRewardCellGroup").Show(Module.ProceedsList);

    void Leave()
    {
        // Leave can be called again for a settled visit, or after the window has gone; the event
        // and the exit must not run twice.
        if (!IsWindowOpened)
            return;
        // Must come before ExitWorld, which clears the digs: a perfect visit would then be
        // reported as a normal one. IsBooked is false for a guided visit because its claim runs
        // Grant alone, which books no event drops.
        EventDispatcher.Instance.DispatchEvent(new SpinActvityGetTargetItem(Module.Outcome, ItemChangeReason.Visit, Module.OutcomeName)
        {
            IsBooked = !Module.IsGuided,
        });
        Close();
        GameMain.App.VisitMgr.ExitWorld();
    }
}

/// <summary>The picture of a visit that is shown to friends.</summary>
public sealed class UIVisitShareController : Component
{
    public const string Template = "UI/UIVisit/UIVisitShare";

    const string Description = "VisitImage/DescriptionBg/DescriptionGroup";

    public void SetData(string visitName, IReadOnlyList<Proceeds> lines)
    {
        this.Part<Label>(Description + "/DescriptionGroup1/TargetPlayerNameText").SetName(visitName);
        this.Part<VisitFinds>(Description + "/UIVisitRewardCellGroup").Show(lines);
    }
}

/// <summary>A row of what a visit pays. With more lines than fit, all get smaller.</summary>
sealed class VisitFinds : Component
{
    const float Fitting = 5;

    PooledCells<UIVisitRewardCellController> Cells => field ??= new("UI/UIVisit/UIVisitRewardCell", Node);

    public void Show(IReadOnlyList<Proceeds> lines)
    {
        Cells.Show(lines, static (cell, line) => cell.SetData(line));
        // Up to five lines keep full size, an empty list included; eight give 5 / 8 = 0.625.
        Node.SetScale(Fitting / Math.Max(Fitting, lines.Count));
    }
}

public sealed class UIVisitRewardCellController : Component
{
    const string Item = "RewardPoint/CommonItem";

    public void SetData(Proceeds line)
    {
        var id = line.m_ResourceId;
        // An id without a config counts as no fragment and is drawn as a plain reward.
        var isFragment = Config.Common.GetResourceConfig(id)?.Kind == RewardType.BuildFragment;
        (this.Part(Item + "/FragmentItem").Active, this.Part(Item + "/RewardItem").Active) = (isFragment, !isFragment);
        this.Part<Image>(Item + (isFragment ? "/FragmentItem/IconImage" : "/RewardItem")).Sprite = Icons.OfResource(id);
        this.Part<Image>(Item + "/FragmentItem/CoinTypeGroup/TypeImage").Sprite = Icons.CornerOf(id);
        this.Part<Label>("RewardText").Text = RewardView.AmountText(line, AmountStyle.LargeTimes);
    }
}
