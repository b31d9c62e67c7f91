/*
 * Sells shells for the beach party with the common bundle logic and no purchase limit, so buying
 * never makes the offer sold out. The model supplies the table and tells the party about each
 * purchase; the window and the entry button add little more than their paths.
 */
namespace Dwellory;

/// <summary>Sells shells beside the beach party, as often as the player likes.</summary>
public sealed class BeachPartyActivitySaleModel()
    : ActivityBundleModel<BeachPartyActivitySaleModel, BeachPartyActivitySaleConfig>(new(
        UIBeachPartyActivitySaleController.Path, BundleCap.None, IsBound: true,
        JobType.ActivityPopCD_BeachPartySale, ClosesWhenBought: true))
{
    protected override OfferConfigManager<BeachPartyActivitySaleConfig> Table => LiveConfig.BeachPartySale;

    [NotUsed] public bool OpenActivityWindowWithCheck() => PopUp() is not null;

    public override void OnGetPurchaseReward(ShopConfig product, string transactionId, PurchaseGoods goods)
    {
        // The party notes the buildings it has reached before either event goes out, so listeners
        // to both find that done.
        BeachPartyActivityModel.Instance.NoteReachedBuildings();
        EventDispatcher.Instance.DispatchEvent(new BeachPartySaleRefreshEvent());
        base.OnGetPurchaseReward(product, transactionId, goods);
    }

    /// <summary>
    /// The opening conditions come from the first row of the whole table, even if that row belongs
    /// to another section. CheckOpen asks only when some row is current, so the table isn't empty
    /// here.
    /// </summary>
    protected override BeachPartyActivitySaleConfig RowWithConditions(List<BeachPartyActivitySaleConfig> current) => Table.All.First();
}

public sealed class BeachPartySaleRefreshEvent() : BaseEvent("BEACH_PARTY_ACTIVITY_SALE_REFRESH");

public sealed class UIBeachPartyActivitySaleController : BundleWindow<BeachPartyActivitySaleModel>
{
    public const string Path = "UIBeachPartyActivitySale/UIBeachPartyActivitySale";
}

public sealed class UIBeachPartyActivitySaleEntryController : BundleEntry<BeachPartyActivitySaleModel>
{
    public const string Template = "UI/UIBeachPartyActivitySale/HolidaySaleButton";

    protected override void OnClicked() => UIManager.Instance.OpenWindow<UIBeachPartyActivitySaleController>();
}
