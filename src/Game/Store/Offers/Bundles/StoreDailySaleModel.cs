namespace Dwellory;

/// <summary>Switches on the store's basket of the day, which holds the first line of each entry that the store has drawn.</summary>
public sealed class StoreDailySaleModel() : ActivityBundleModel<StoreDailySaleModel, StoreDailySaleConfig>(new("", BundleCap.None))
{
    protected override OfferConfigManager<StoreDailySaleConfig> Table => LiveConfig.StoreDailySale;

    static StorageStore Saved => StoreUIModel.Daily;

    /// <summary>The count starts afresh when the store draws new entries.</summary>
    public override bool IsSoldOut(StoreDailySaleConfig row) => Saved.DailySalePurchaseCount >= 1;

    public override void OnGetPurchaseReward(ShopConfig product, string transactionId, PurchaseGoods goods)
    {
        if (DayOf(goods.Began.BeganAt(Time.UtcMilliseconds)) == DayOf(Time.UtcMilliseconds))
            Saved.DailySalePurchaseCount++;
        base.OnGetPurchaseReward(product, transactionId, goods);
        EventDispatcher.Instance.DispatchEvent(new StoreActivityRefreshEvent());
    }

    static long DayOf(long time) => ShopDay.NumberAt(Config.Common.GlobalConfig, time);

    protected override PurchaseGoods GoodsOf(StoreDailySaleConfig row) => base.GoodsOf(row) with
    {
        Lines = LinesOf(StoreUIModel.WithRows(Saved.DailySalePurchaseData, Config.Common.ShopDailyBundleConfigs).Select(static entry => entry.Row)),
    };

    public static List<Proceeds> LinesOf(IEnumerable<ShopDailySaleConfig> rows) =>
        UserDataMoudule.Useful(rows.SelectMany(static row => Proceeds.Parse(row.Content).Take(1)));
}
