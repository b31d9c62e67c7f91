/*
 * Decides what diamond packs, spin energy and fixed bundles contain, and does the bookkeeping once
 * they are granted. StoreUIModel asks FindGoods when no goods came with the purchase, grants the
 * lines, then passes the goods to OnGetPurchaseReward. OwnerOf creates a new owner for each call,
 * so whatever the second step needs must travel inside the goods.
 */
namespace Dwellory;

sealed class DiamondPacks : IProductOwner
{
    /// <summary>
    /// Goods of an open purchase carry this text, so a changed value would no longer match them.
    /// </summary>
    const string Doubled = "first_pay";

    static FirstPayModel FirstPay => FirstPayModel.Instance;

    public PurchaseGoods FindGoods(ShopConfig shopConfig)
    {
        // The cached id counts only here; the grant goes by the mark in the goods, even if the
        // cache has changed since.
        var isDoubled = FirstPay.GetCachedPurchasingProductId() == shopConfig.Id;
        return new([new(ConstDefine.RESOURCE_GEM_ID, isDoubled ? FirstPay.CalculateAmount(shopConfig) : shopConfig.Amount)])
        {
            Offer = isDoubled ? Doubled : "",
            Promotions = StoreActivityManager.Instance.PromotionsOn(shopConfig),
        };
    }

    public void OnGetPurchaseReward(ShopConfig shopConfig, string transactionId, PurchaseGoods goods)
    {
        StoreActivityManager.Instance.OnGetProduct(shopConfig, goods.Promotions);
        // A plain pack stops here, leaving the first-pay cache and count untouched.
        if (goods.Offer != Doubled)
            return;
        FirstPay.ClearCachedPurchasingProductId();
        FirstPay.AddPurchaseCount(shopConfig.Id);
        EventDispatcher.Instance.DispatchEvent(new RefreshStoreEvent());
    }
}

sealed class SpinEnergyPacks : IProductOwner
{
    public PurchaseGoods FindGoods(ShopConfig shopConfig) => new([new(ConstDefine.RESOURCE_SPIN_ENERGY_ID, shopConfig.Amount)])
    {
        Promotions = StoreActivityManager.Instance.PromotionsOn(shopConfig),
    };

    public void OnGetPurchaseReward(ShopConfig shopConfig, string transactionId, PurchaseGoods goods)
    {
        StoreActivityManager.Instance.OnGetProduct(shopConfig, goods.Promotions);
        if (shopConfig.ProductType == (int)ProductType.SeasonalSpinEnergy)
            NewYearBundleModel.Instance.SendBI(OpsEventAction.PopPurchaseSuccess, "spin", shopConfig.Product_Id);
    }
}

sealed class FixedBundles : IProductOwner
{
    public static BundleConfig? BundleOf(ShopConfig product) => Config.Common.BundleConfigs.Find(row => row.ShopItemId == product.Id);

    public static List<Proceeds> LinesOf(BundleConfig bundle) =>
        UserDataMoudule.Useful(Proceeds.FromList(bundle.BundleItemList, bundle.BundleItemCountList));

    /// <summary>
    /// Without a bundle row the answer is null, which makes GetProduct return false before any
    /// revenue is counted.
    /// </summary>
    public PurchaseGoods? FindGoods(ShopConfig shopConfig) => BundleOf(shopConfig) is { } bundle ? new(LinesOf(bundle)) : null;

    // A bundle has no limit, so nothing is counted.
    public void OnGetPurchaseReward(ShopConfig shopConfig, string transactionId, PurchaseGoods goods) { }
}
