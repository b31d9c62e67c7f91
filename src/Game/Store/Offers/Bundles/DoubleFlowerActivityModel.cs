/*
 * Sells spin energy and double drops, with purchase limits that count per day. The model opens the
 * window by itself when it is due and reports purchases; the window shows only what can still be
 * bought, and the entry button opens it through SpinOffers.
 */
namespace Dwellory;

/// <summary>Sells spin energy and time in which the spring challenge drops twice as much.</summary>
public sealed class DoubleFlowerActivityModel() : ActivityBundleModel<DoubleFlowerActivityModel, DoubleFlowerActivityConfig>(new(
    UIDoubleFlowerActivityController.Path, BundleCap.Day, IsBound: true, JobType.ActivityPopCD_FlowerDouble, ClosesWhenBought: true))
{
    protected override OpsEventType ReportedAs => OpsEventType.SpinDecorationCollect;
    protected override OfferConfigManager<DoubleFlowerActivityConfig> Table => LiveConfig.DoubleFlower;

    /// <param name="callback">Runs when the player closes the window without buying.</param>
    public bool OpenActivityWindowWithCheck(Action? callback)
    {
        // PopUp gives null when the window isn't due. The callback is then neither attached nor
        // run, so a caller that gets false has to go on by itself.
        var window = PopUp();
        window?.CloseCallback += callback;
        return window is not null;
    }

    public override void OnGetPurchaseReward(ShopConfig product, string transactionId, PurchaseGoods goods)
    {
        // The base counts the purchase and closes the window before the report is sent.
        base.OnGetPurchaseReward(product, transactionId, goods);
        SendBI(OpsEventAction.GetDoubleFlower, "bundle");
    }
}

public sealed class UIDoubleFlowerActivityController()
    : BundleWindow<DoubleFlowerActivityModel>(MonetizationIAPEventPlacement.PlacementFlowerBundle)
{
    public const string Path = "UIDoubleFlowerActivity/UIDoubleFlowerActivity";

    // The window has one card.
    protected override IEnumerable<Offer> Offers => base.Offers.Where(static offer => !offer.IsSoldOut);
}

public sealed class UIDoubleFlowerActivityEntryController : BundleEntry<DoubleFlowerActivityModel>
{
    public const string Template = "UI/UIDoubleFlowerActivity/UIDoubleFlowerActivityButton";

    protected override void OnClicked() => SpinOffers.Open<UIDoubleFlowerActivityController>();
}
