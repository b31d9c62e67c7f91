/*
 * Sells packs with a limit per run and gives a building once all of them are bought. Purchases are
 * counted by run; the player claims the building in the window, or a due entered at the last
 * purchase delivers it later. The window stays open after a purchase, so its claim button can take
 * the place of the preview button.
 */
namespace Dwellory;

/// <summary>Two packs, and a building for whoever has bought both: the row without a product.</summary>
public sealed class HalloweenBundleModel()
    : ActivityBundleModel<HalloweenBundleModel, HalloweenBundleConfig>(new(UIHalloweenBundleController.Path, BundleCap.Run))
{
    /// <summary>The building of the extra row; null without one.</summary>
    public DecorationBuilding? ExtraBuilding =>
        ExtraRow is { RewardItemList: [var id, ..] } ? GameMain.App.DecorationMgr.FindBuilding(id) : null;

    protected override OpsEventType ReportedAs => OpsEventType.HalloweenBundle;
    protected override OfferConfigManager<HalloweenBundleConfig> Table => LiveConfig.HalloweenBundle;

    HalloweenBundleConfig? ExtraRow => Table.FindConfig(0);

    /// <summary>The building is promised to whoever buys both packs: the player hasn't got it yet.</summary>
    public bool HasExtraReward => ExtraBuilding is { IsUnlock: false };

    public bool EnableClaimExtraReward() => HasExtraReward && IsEarnedIn(ActivityId);

    /// <summary>
    /// The row without a product counts as sold out once there is no building left to earn. Since a
    /// bundle closes only when all its rows are sold out, this one stays open after the last pack
    /// until the building is the player's.
    /// </summary>
    public override bool IsSoldOut(HalloweenBundleConfig row) => row.ShopItemId == 0 ? !HasExtraReward : base.IsSoldOut(row);

    /// <summary>
    /// Takes the run as a parameter because a late purchase may belong to an earlier one. With a
    /// limit of 1 on each pack, counts of 1 and 0 aren't enough, but 1 and 1 are.
    /// </summary>
    bool IsEarnedIn(string run) =>
        Table.All.Where(static row => row.ShopItemId > 0).All(row => CountIn(run, $"{row.Id}") >= row.MaxBuyCount);

    public void ClaimExtraReward()
    {
        // Checks everything again, so a call without a right to the building changes nothing.
        if (ExtraRow is not { } row || !EnableClaimExtraReward() || ExtraBuilding is not { } building)
            return;
        AddActivityProductPurchaseCount(row.Id);
        // Both windows close before the building is awarded, so they don't hide it.
        UIManager.Instance.CloseWindow(UIHalloweenBundleController.Path, destroy: true);
        UIManager.Instance.CloseWindow(UIOpenTreasureBoxActivityMainController.Path, destroy: true);
        EventDispatcher.Instance.DispatchEvent(new ActivityUpdateEvent());
        GameMain.App.DecorationMgr.RewardBuildingInSight(building.Id);
    }

    public override void OnGetPurchaseReward(ShopConfig product, string transactionId, PurchaseGoods goods)
    {
        // Must come first: it adds the count that IsEarnedIn reads below, without which the last
        // pack wouldn't complete the set.
        base.OnGetPurchaseReward(product, transactionId, goods);
        // Who doesn't take it here gets it at the next homecoming, whatever has become of the event.
        if (HasExtraReward && IsEarnedIn(goods.Offer))
            Dues.Add(new BuildingDue(ExtraBuilding!.Id, "&key.UI_offer_pumpkins_tent"));
        SendBI(OpsEventAction.PopPurchaseSuccess, $"{product.Id}");
    }
}

public sealed class UIHalloweenBundleController : BundleWindow<HalloweenBundleModel>
{
    public const string Path = "UIHalloweenBundle/UIHalloweenBundle";

    const string Extra = "Root/Picture/Extra/";

    public void SendBI(bool isAuto) => ReportOpening(OpsEventType.HalloweenBundle, isAuto);

    protected override void PrivateAwake()
    {
        base.PrivateAwake();
        this.Bind(Extra + "ClaimButton", () => Model.ClaimExtraReward());
        this.Bind(Extra + "LookButton", () => Preview(Model.ExtraBuilding?.Id ?? 0));
    }

    protected override void ShowCards()
    {
        base.ShowCards();
        var isEarned = Model.EnableClaimExtraReward();
        // The extra part shows while the building isn't the player's. Within it exactly one button
        // is active: claim when the packs are complete, look until then.
        this.Part("Root/Picture/Extra").Active = Model.HasExtraReward;
        (this.Part(Extra + "ClaimButton").Active, this.Part(Extra + "LookButton").Active) = (isEarned, !isEarned);
    }

    protected override void Preview(int buildingId) =>
        BuildingPreview.Open(buildingId, EActivityType.OPS_EVENT_TYPE_HALLOWEEN_TREASURE, Close);
}

public sealed class UIHalloweenBundleEntry : BundleEntry<HalloweenBundleModel>
{
    public const string Template = "UI/UIHalloweenBundle/UIHalloweenBundleButton";

    /// <summary>
    /// Marks the entry button as long as the building is waiting to be claimed.
    /// </summary>
    protected override bool HasNews => Model.EnableClaimExtraReward();

    protected override void OnClicked() => UIManager.Instance.OpenWindow<UIHalloweenBundleController>()?.SendBI(isAuto: false);
}
