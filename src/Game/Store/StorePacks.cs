namespace Dwellory;

sealed class DiamondPacks : IProductOwner
{
    const string Doubled = "first_pay";

    static FirstPayModel FirstPay => FirstPayModel.Instance;

    public PurchaseGoods FindGoods(ShopConfig shopConfig) => FirstPay.GetCachedPurchasingProductId() == shopConfig.Id
        ? new([new(ConstDefine.RESOURCE_GEM_ID, FirstPay.CalculateAmount(shopConfig))]) { Offer = Doubled }
        : new([new(ConstDefine.RESOURCE_GEM_ID, shopConfig.Amount)]);

    public void OnGetPurchaseReward(ShopConfig shopConfig, string transactionId, PurchaseGoods goods)
    {
        StoreActivityManager.Instance.OnGetProduct(shopConfig);
        if (goods.Offer != Doubled)
            return;
        FirstPay.ClearCachedPurchasingProductId();
        FirstPay.AddPurchaseCount(shopConfig.Id);
        EventDispatcher.Instance.DispatchEvent(new RefreshStoreEvent());
    }
}

sealed class SpinEnergyPacks : IProductOwner
{
    public PurchaseGoods FindGoods(ShopConfig shopConfig) => new([new(ConstDefine.RESOURCE_SPIN_ENERGY_ID, shopConfig.Amount)]);

    public void OnGetPurchaseReward(ShopConfig shopConfig, string transactionId, PurchaseGoods goods)
    {
        StoreActivityManager.Instance.OnGetProduct(shopConfig);
        if (shopConfig.ProductType == (int)ProductType.SeasonalSpinEnergy)
            NewYearBundleModel.Instance.SendBI(BiEventQZR.Types.OpsEventAction.PopPurchaseSuccess, "spin", shopConfig.Product_Id);
    }
}

sealed class FixedBundles : IProductOwner
{
    public static BundleConfig? BundleOf(ShopConfig product) => Config.Common.BundleConfigs.Find(row => row.ShopItemId == product.Id);

    public static List<Proceeds> LinesOf(BundleConfig bundle) =>
        Proceeds.FromList(bundle.BundleItemList, bundle.BundleItemCountList.ConvertAll(static count => (int)count));

    public PurchaseGoods? FindGoods(ShopConfig shopConfig) => BundleOf(shopConfig) is { } bundle ? new(LinesOf(bundle)) : null;

    // A bundle has no limit, so nothing is counted.
    public void OnGetPurchaseReward(ShopConfig shopConfig, string transactionId, PurchaseGoods goods) { }
}
