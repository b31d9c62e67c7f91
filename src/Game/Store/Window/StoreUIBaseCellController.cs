/*
 * Draws one shop row as a cell and turns a tap into a purchase or into the claim of a free pack.
 * SetData first lets ShowPromotion draw the badge; if that answers a partner row, SetData runs a
 * second time with it, and the cell then shows and sells the partner. The row and the two flags
 * set on the way are read by ShowAmount, ShowPrice and OnBuyClicked, so they have to be set before
 * those run. RefreshData repeats the whole path from the row given first.
 */
namespace Dwellory;

/// <summary>One pack of diamonds or spin energy, with the marks of first pay and of a promotion.</summary>
public sealed class StoreUIBaseCellController : Component
{
    public const string Template = "UI/UIStore/StoreUIBaseCommodityCell";

    const string Quantity = "BgImage/QuantityGroup/", PriceButton = "BgImage/PriceButtonGroup/PriceButton";
    const string Badge = "BgImage/ActivitiesPoint/StoreGetXBuyX";

    // The row that a tap buys is the cell's own, but for the cheaper partner of a second-purchase discount.
    ShopConfig config = null!, originConfig = null!;
    /// <summary>
    /// Both are worked out anew on each refresh: the first from the row that is finally sold, the
    /// second from the original row's promotion.
    /// </summary>
    bool selfIsFirstPay, claimStoreActivityFree;

    static StoreUIModel Store => StoreUIModel.Instance;

    protected override void OnCreated()
    {
        this.Bind(PriceButton, OnBuyClicked);
        this.Bind("BgImage/PriceButtonGroup/ClaimButton", OnBuyClicked);
    }

    /// <summary>
    /// Starts from originConfig because config may be the partner by now. SetData must have run
    /// once before, or there is no row to draw.
    /// </summary>
    public void RefreshData(bool firstPayOpen) => SetData(originConfig, firstPayOpen, isOriginConfig: true, discountPrice: "");

    /// <param name="discountPrice">The former price, crossed out; empty for none.</param>
    public void SetData(ShopConfig config, bool firstPayOpen, bool isOriginConfig, string discountPrice)
    {
        // Only the original row looks for a promotion. The second pass comes with isOriginConfig
        // false, which keeps a partner from looking for its own partner and leaves the badge as it
        // was drawn.
        if (isOriginConfig && ShowPromotion(originConfig = config) is { } partner)
        {
            SetData(partner, firstPayOpen, isOriginConfig: false, Store.GetPriceText(config));
            return;
        }
        this.config = config;
        selfIsFirstPay = firstPayOpen && config.ProductType == (int)ProductType.Diamonds
            && FirstPayModel.Instance.GetPurchaseCount(config.Id) == 0;
        this.Part("BgImage/ActivitiesPoint/FirstShopRecharge").Active = selfIsFirstPay;
        this.Part<Image>("BgImage/CommodityImage").Sprite = StoreUIModel.GetPicture(config.Icon);
        this.Part("BgImage/RemoveAdsGroup").Active = Store.RemovesAds(config) && !claimStoreActivityFree;
        ShowAmount();
        ShowPrice(discountPrice);
    }

    void ShowAmount()
    {
        var (amount, former) = (selfIsFirstPay ? FirstPayModel.Instance.CalculateAmount(config) : config.Amount, config.PlainAmount());
        this.Part<LocalizeTextLabel>(Quantity + "QuantityText").SetText(amount);
        // The plain amount shows only if it differs: with 100 plain and 120 given both are seen,
        // with 100 and 100 just one.
        this.Part(Quantity + "OriginalQuantityGroup").Active = former != amount;
        this.Part<LocalizeTextLabel>(Quantity + "OriginalQuantityGroup/Tag/OriginalQuantityText").SetText(former);
        var isDiamonds = (ProductType)config.ProductType is ProductType.Diamonds or ProductType.MoreDiamonds;
        this.Part<Image>(Quantity + "IconImage").Sprite = Icons.OfResource(
            isDiamonds ? ConstDefine.RESOURCE_GEM_ID : ConstDefine.RESOURCE_SPIN_ENERGY_ID);
    }

    void ShowPrice(string former)
    {
        this.Part(PriceButton).Active = !claimStoreActivityFree;
        this.Part("BgImage/PriceButtonGroup/ClaimButton").Active = claimStoreActivityFree;
        this.Part<LocalizeTextLabel>(PriceButton + "/DiscountText").SetText(Store.GetPriceText(config));
        this.Part(PriceButton + "/PriceTextGroup").Active = former != "";
        this.Part<LocalizeTextLabel>(PriceButton + "/PriceTextGroup/PriceText").SetText(former);
    }

    /// <summary>Draws the promotion's badge. It answers the cheaper partner once a discount has been earned.</summary>
    ShopConfig? ShowPromotion(ShopConfig row)
    {
        var buyGetFree = this.Part<BuyGetFreeFlagController>(Badge + "/UIStoreGet2Buy1BaseCommodityCellFlag");
        var buyGetDiscount = this.Part<BuyGetFreeFlagController>(Badge + "/UISroreSaleDiscountBaseCommodityCellFlag");
        var promotions = StoreActivityManager.Instance;
        var free = promotions.CheckStoreActivityItem(row, StoreActivityManager.BUY_GET_FREE);
        // The discount is looked up only if no free pack applies, so at most one of the two badges
        // shows.
        var discount = free is null ? promotions.CheckStoreActivityItem(row, StoreActivityManager.SECOND_DISCOUNT) : null;
        this.Part(Badge).Active = (free ?? discount) is not null;
        (buyGetFree.Node.Active, buyGetDiscount.Node.Active) = (free is not null, discount is not null);
        claimStoreActivityFree = free is { IsEarned: true };
        if (free is not null)
            buyGetFree.SetData(free.PurchaseCount, free.Config.SaleData1, "&key.UI_buy2get1free_txt1", "&key.UI_buy2get1free_txt2");
        if (discount is null)
            return null;

        // The progress runs to one less than SaleData1: with 2, a player without a purchase sees
        // 0/1.
        buyGetDiscount.SetData(
            discount.PurchaseCount, discount.Config.SaleData1 - 1,
            "&key.UI_buy1get1half_txt1", "&key.UI_buy1get1half_txt2", "&key.UI_buy1get1half_txt3");
        if (!discount.IsEarned)
            return null;
        // An unknown partner id is logged and answered with null, so the cell goes on selling its
        // own row.
        var partner = Config.Common.GetShopConfig(discount.Config.SaleData3);
        if (partner is null)
            Log.Error($"Store: GetShopConfig Error, not found Config: {discount.Config.SaleData3} from {row.Id}");
        return partner;
    }

    public void OnBuyClicked()
    {
        // The price button and the claim button both lead here, so the flag and not the button
        // decides. A claim returns before any purchase starts.
        if (claimStoreActivityFree)
        {
            StoreActivityManager.Instance.ClaimActivityBonus(config, StoreActivityManager.BUY_GET_FREE);
            return;
        }
        if (selfIsFirstPay)
            FirstPayModel.Instance.SetCachedPurchasingProductId(config.Id);
        Store.Purchase(config.Id, Store.biExtraData);
    }

    /// <summary>The badge of a promotion: what it gives, and how far the player has come.</summary>
    public sealed class BuyGetFreeFlagController : Component
    {
        public void SetData(int current, int max, params string[] keys)
        {
            // The cast keeps the fraction, so 1 of 2 gives 0.5 instead of 0. A max of zero or less
            // shows a full bar and avoids the division.
            this.Part<Slider>("ProgressBar").Value = max > 0 ? current / (float)max : 1;
            this.Part<LocalizeTextLabel>("ProgressBar/ProgressText").SetText($"{current}/{max}");
            for (var i = 0; i < keys.Length; i++)
                this.Part<LocalizeTextLabel>($"TextGroup/DescriptionText{i + 1}").SetTerm(keys[i]);
        }
    }
}
