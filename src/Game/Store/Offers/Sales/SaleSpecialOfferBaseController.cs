/*
 * Shows one special sale, or a pair, as offer cards and passes purchases on to SaleModel.
 * SaleModel opens the window and then hands it the sales through SetData; until then the list is
 * empty. The base window reads Offers whenever it draws its cards, so prices and sold-out marks
 * follow the model's state at that moment. The first sale speaks for a pair: its title, deadline
 * and id serve the whole window.
 */
namespace Dwellory;

/// <summary>The window of one special sale, or of a pair.</summary>
public abstract class SaleSpecialOfferBaseController : OfferWindow
{
    IReadOnlyList<SaleConfig> sales = [];

    static SaleModel Model => SaleModel.Instance;

    protected override IEnumerable<Offer> Offers => sales.Select(static sale => new Offer(sale.ShopItemId, SaleModel.GoodsOf(sale))
    {
        Sale = sale,
        PriceText = Model.GetCurrentPrice(sale.ActivityBundleId),
        OldPriceText = sale.OriginalPrice > sale.Price ? Model.OriginalPriceString(sale.ActivityBundleId) : "",
        Discount = Offer.Percent(sale.Discount),
        IsSoldOut = !Model.IsSaleAvailable(sale.ActivityBundleId, sale),
    });

    protected override bool IsDue => Model.IsActivityOpened(Get1stActivityBundleId());
    protected override string TimeLeft => Model.GetActivityLeftTimeString(Get1stActivityBundleId());

    /// <param name="nextCheck">Starts when the window closes.</param>
    public void SetData(IReadOnlyList<SaleConfig> saleConfigs, Func<Task>? nextCheck)
    {
        sales = saleConfigs;
        if (nextCheck is not null)
            WhenClosed(() => UIRoot.Instance.Run(nextCheck));
        this.Part<LocalizeTextLabel>("Root/Title/Text").SetText(LocalizationManager.Instance.GetLocalizedString(sales[0].Name));
    }

    /// <summary>
    /// Before SetData there is no first sale, and "-1" goes out as the id instead of an exception.
    /// </summary>
    public string Get1stActivityBundleId() => sales is [var first, ..] ? first.ActivityBundleId : "-1";

    protected override void PrivateAwake()
    {
        base.PrivateAwake();
        // The reward window sends this on OK once no sale may show any more.
        this.ListenWhileShown<SaleWindowDestroyEvent>(OnCloseEvent);
    }

    public void OnCloseEvent(BaseEvent? evt) => OnClickClose();
    [NotUsed] public void OnBuyEvent(BaseEvent? evt) => ShowCards();
    [NotUsed] public void RefreshView() => ShowCards();

    protected override void OnStarted() => SaleModel.Report(Get1stActivityBundleId(), OpsEventAction.PopMain);

    protected override void ReportClick(Offer offer) =>
        SaleModel.Report(Get1stActivityBundleId(), OpsEventAction.Purchase, offer.Sale!.GetShopConfig()?.Product_Id ?? "");

    /// <summary>
    /// The tapped card's own sale is bought, by the id in its goods; data1 still names the first
    /// sale of the window.
    /// </summary>
    protected override void Buy(Offer offer) => Model.Purchase(
        offer.Goods.Offer, new() { placement = MonetizationIAPEventPlacement.PlacementSaleSegmentation, data1 = Get1stActivityBundleId() });
}

public sealed class SpecialOffer1Controller : SaleSpecialOfferBaseController
{
    public const string Path = "UINewYearHolidaySale/SpecialOffer1";
}

public sealed class SpecialOffer2Controller : SaleSpecialOfferBaseController
{
    public const string Path = "UINewYearHolidaySale/SpecialOffer2";
}
