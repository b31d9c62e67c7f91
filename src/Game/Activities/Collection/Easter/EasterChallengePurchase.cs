/*
 * Takes a building from its try on the map to the finished purchase, in two windows. The panel
 * gets its building through SetData; on a yes it pays, unlocks and claims at once, then lets the
 * eggs fly. When they land it closes, opens the second window and places the building. That window
 * holds the bar at its old value until EasterExpChangedEvent comes or time runs out, moves it on,
 * and shows the opened gift box, if there is one.
 */
using System.Numerics;

namespace Dwellory;

/// <summary>One building that stands on the map for a try, and its price in eggs.</summary>
public sealed class UIEasterChallengeBuildPanelController : EasterWindow
{
    public const string Path = "UIEasterChallenge/UIEasterChallengeBuildPanel";

    const string Card = "BuildingsSelectGroup/BuildingCell", Icon = "LeftGroup/BuildingGroup/IconImage";
    const float FlightSeconds = 1;

    EasterCurrencyNumController eggs = null!;
    ActivityBuildingCell? cell;

    public void SetData(ActivityBuildingCell offered) => BuildingCommodityCellController.Describe(
        cell = offered, this.Part(Card), "RightGroup/BuildingName", "RightGroup/StateGroup/NormalState/PriceText", Icon);

    public void CloseSelf() => Close();

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.HideOther;
        eggs = this.Part<EasterCurrencyNumController>("TopGroup/EasterCurrencyNum");
        this.Bind("BuildGroup/DetermineButton", OnBtnDetermine);
        this.Bind("BuildGroup/CancelButton", OnBtnCancel);
        EndWithRun();
    }

    /// <summary>
    /// Tied to closing and not to a button, so that cancel and purchase both end the preview.
    /// </summary>
    protected override void OnCloseWindow(bool destroy) => Map.ExitPreviewSingleBuilding();

    void OnBtnCancel()
    {
        CloseSelf();
        UIManager.Instance.OpenWindow<UIEasterChallengeMainUIController>();
    }

    void OnBtnDetermine()
    {
        // Nothing happens before SetData has run, or when the map does not know the building.
        if (cell is null || Map.FindBuilding(cell.m_BuildingId) is not { } building)
            return;
        if (Model.IsEnoughBuyBuilding(cell))
        {
            Buy(cell, building);
            return;
        }
        // Nothing has been spent, and the panel stays open. With 20 eggs and a price of 30 the tap
        // ends here.
        UIManager.Instance.OpenWindow<UIEasterChallengeLackOfCurrencyNoticeController>();
        Report(OpsEventAction.PopHelp, $"{Model.GetEggAmount()}", $"{Model.GotBuildingAmount()}");
        ReportPurchase(building, "fail", "no_resource");
    }

    /// <summary>Eggs, building and gift box change hands at once. All that follows is only shown.</summary>
    void Buy(ActivityBuildingCell bought, DecorationBuilding building)
    {
        // Must come before the payment: the model checks neither balance nor ownership when it
        // buys, so a second tap would take the price again.
        StopTakingTaps();
        Model.BuyActivityBuilding(bought);
        building.Unlock();
        var changed = building.BuildingPoint.StoreChoice(building.Id);
        ReportPurchase(building, "success");
        // Must follow the purchase, which raises the count that opens boxes. If a box needs 3
        // buildings and 2 were bought, it is found only now that the count is 3.
        var box = Model.GetUnclaimedGiftBox();
        if (box is not null)
            Model.ClaimGiftBox(box);

        var (from, to) = (eggs.m_EffectPointTr.WorldPosition.AsVector2(), this.Part(Card).Part(Icon).WorldPosition.AsVector2());
        EffectManager.Instance.FlyEasterEgg(from, to, FlightSeconds, () =>
        {
            CloseSelf();
            UIManager.Instance.OpenWindow<UIEasterChallengeBuildFinishIncreaseEXPController>()?.SetData(box);
            // Runs on the root because this panel has just been closed, while the placing still
            // has to go on and send its event.
            UIRoot.Instance.Run(async () =>
            {
                await building.BuildingPoint.Place(changed, isNew: true);
                // Leaves the new building in view for a second before the event sets the bar
                // moving.
                await Wait.RealSeconds(1);
                EventDispatcher.Instance.DispatchEvent(new EasterExpChangedEvent());
            });
        });
    }

    static void ReportPurchase(DecorationBuilding building, string result, string? why = null) => DIZE.SendHomeEvent(
        HomeActionType.HomeBuildingBuy, building.BuildingPoint.Area.Id, building.BuildingPoint.Id, building.Id, 0, result, why);
}

/// <summary>Moves the bar on when the building stands, and then shows the gift box that it has opened.</summary>
public sealed class UIEasterChallengeBuildFinishIncreaseEXPController : UIWindow
{
    public const string Path = "UIEasterChallenge/UIEasterChallengeBuildFinishIncreaseEXP";

    /// <summary>It hides all other windows and has no button, so it can't wait for ever.</summary>
    const float LongestWait = 6;

    EasterGiftBox? box;
    bool isBuilt;

    ProgressGroupController Progress => this.Part<ProgressGroupController>("TopGroup/ProgressGroup");

    /// <summary>
    /// The caller can hand over the box only after the window has opened, so the bar is drawn again
    /// with that box still shut. Finish reads the field after its waits, in time for this.
    /// </summary>
    public void SetData(EasterGiftBox? opened) => Progress.VirtualRefresh(box = opened);

    /// <summary>The building stands.</summary>
    public void OnExpChanged(BaseEvent? evt) => isBuilt = true;

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.HideOther;
        this.Listen<EasterExpChangedEvent>(OnExpChanged);
    }

    protected override void OnOpenWindow(object[] objs)
    {
        Progress.VirtualRefresh(box);
        Run(Finish);
    }

    protected override void OnReloadWindow() => OnOpenWindow([]);
    protected override void OnCloseWindow(bool destroy) => EndFlows();

    async Task Finish()
    {
        // Opened at 100 seconds, it waits until just after 106 at the latest, then goes on as if
        // the building stood.
        var limit = Time.RealNow + LongestWait;
        await Wait.Until(() => isBuilt || Time.RealNow > limit);
        await Progress.TweenRefresh(null);
        // Closing calls EndFlows, so no await should come between this and the reward window.
        Close();
        if (box is not null)
            UIManager.Instance.OpenWindow<UIEasterChallengeGiftRewardController>()?.ShowRewards(box);
    }
}
