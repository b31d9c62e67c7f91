namespace Dwellory;

/// <summary>The special sales that the server announces: which of them may show, and what has been bought.</summary>
public sealed partial class SaleModel : ActivityResHotUpdate<SaleModel>, IProductOwner
{
    /// <summary>The sales that may show now, in the server's order.</summary>
    public IEnumerable<SaleConfig> OpenSales => LiveSales.Where(sale => CheckIfCanOpen(sale.ActivityBundleId, isAuto: false));

    static SaleConfigManager Tables => SaleConfigManager.Instance;
    static StorageDictionary<string, StorageCookSale> Saved => StorageManager.Instance.GetStorage<StorageCook>().SaleData;
    static ulong Now => APIManager.Instance.GetServerTime();

    IEnumerable<SaleConfig> LiveSales => ActivityBundleIdList.Select(GetConfig).OfType<SaleConfig>();

    public SaleConfig? GetConfig(string activityBundleId) => Tables.GetConfig(activityBundleId);

    public StorageCookSale GetStorageCookSaleData(string activityBundleId) =>
        Saved.TryGetValue(activityBundleId, out var record) ? record : Saved[activityBundleId] = new();

    /// <summary>Sales share products, so those that may show are asked first.</summary>
    public SaleConfig? GetSaleConfigByShopConfigId(int shopId) =>
        OpenSales.Concat(LiveSales).Concat(Tables.SaleConfigs.Values).FirstOrDefault(sale => sale.ShopItemId == shopId);

    public bool IsActivityOpened(string activityBundleId) =>
        GetConfig(activityBundleId) is { ManualEnd: false } sale && sale.StartTime < Now && Now < sale.EndTime
        && IsActivityResourcesDownloaded(sale.ServerActivityBundleId) && HasTemplates(sale);

    public bool IsSaleAvailable(string activityBundleId, SaleConfig sale) =>
        GetStorageCookSaleData(activityBundleId).BuyCount < sale.GetMaxSellCount();

    /// <summary>Whether a sale may show. Once its own conditions have held, they are not asked again.</summary>
    /// <param name="isAuto">Also asks whether it may still pop up by itself today.</param>
    public bool CheckIfCanOpen(string activityBundleId, bool isAuto)
    {
        if (!IsActivityOpened(activityBundleId))
            return false;
        var (sale, record) = (GetConfig(activityBundleId)!, GetStorageCookSaleData(activityBundleId));
        if (isAuto && record.LastPopTime.IsToday(Time.UtcMilliseconds)
            || !IsSaleAvailable(activityBundleId, sale) || StarterPackModel.Instance.CheckIfCanOpen(isAuto: false))
            return false;
        if (!record.IsIgnoreOpenType && ActivityModel.Instance.CheckOpenType(sale.OpenType, sale.OpenTypeParam, nameof(SaleModel)))
            record.IsIgnoreOpenType = true;
        return record.IsIgnoreOpenType;
    }

    /// <summary>Pops the window up, unless it has done so today.</summary>
    public bool OpenWindowWithCheck() => CountAsShown() && OpenSaleSpecialOfferUI();

    /// <summary>All sales that could pop up now count as shown today; false when there is none.</summary>
    public bool CountAsShown()
    {
        var due = ActivityBundleIdList.FindAll(id => CheckIfCanOpen(id, isAuto: true));
        foreach (var id in due)
            GetStorageCookSaleData(id).LastPopTime = Countdown.OfDay(Time.UtcMilliseconds);
        return due.Count > 0;
    }

    /// <summary>Shows the first sale that may show, with its partner if its bundle comes in pairs.</summary>
    /// <param name="next">Starts when the window closes.</param>
    public bool OpenSaleSpecialOfferUI(Func<Task>? next = null)
    {
        if (OpenSales.FirstOrDefault() is not { } first)
            return false;
        var shown = LiveSales.Where(sale => sale.ServerActivityBundleId == first.ServerActivityBundleId)
            .Chunk(first.ItemCount == SaleConfig.InPairs ? 2 : 1).First(sales => sales.Contains(first));
        var window = UIManager.Instance.OpenWindow<SaleSpecialOfferBaseController>(first.ShowUI);
        window?.SetData(shown, next);
        return window is not null;
    }

    public string GetCurrentPrice(string activityBundleId) =>
        GetConfig(activityBundleId) is not { } sale ? ""
        : StoreUIModel.Instance.GetProductInfo(sale.ShopItemId) is null ? sale.CurPrice
        : StoreUIModel.Instance.GetPriceText(sale.ShopItemId);

    public string OriginalPriceString(string activityBundleId) =>
        GetConfig(activityBundleId) is { } sale ? IAPUtils.GetLocalizedPriceString(sale.OriginalPrice) : "";

    /// <summary>In milliseconds.</summary>
    public ulong GetActivityLeftTime(string activityBundleId) => Math.Max(GetConfig(activityBundleId)?.EndTime ?? 0, Now) - Now;

    public string GetActivityLeftTimeString(string activityBundleId) =>
        CountdownText.Of((long)GetActivityLeftTime(activityBundleId));

    public static PurchaseGoods GoodsOf(SaleConfig sale) =>
        new(Proceeds.FromList(sale.RewardItemList, sale.RewardItemCountList)) { Offer = sale.ActivityBundleId, Row = sale.Id };

    public void Purchase(string activityBundleId, StoreUIModel.BIIAPExtra extra)
    {
        if (GetConfig(activityBundleId) is { } sale && IsSaleAvailable(activityBundleId, sale))
            StoreUIModel.Instance.Purchase(sale.ShopItemId, extra, GoodsOf(sale));
    }

    public PurchaseGoods? FindGoods(ShopConfig product) => GetSaleConfigByShopConfigId(product.Id) is { } sale ? GoodsOf(sale) : null;

    public DIZE.ItemChangeReasonArgs Describe(DIZE.ItemChangeReasonArgs reason, PurchaseGoods goods) => new(reason.reason);

    public void OnGetPurchaseReward(ShopConfig product, string transactionId, PurchaseGoods goods) =>
        PurchasedSuccessfully(goods.Offer);

    public void PurchasedSuccessfully(string activityBundleId)
    {
        GetStorageCookSaleData(activityBundleId).BuyCount++;
        Report(activityBundleId, OpsEventAction.PopPurchaseSuccess);
    }

    public void PopRewardUIWindow(ShopConfig product, string transactionId, PurchaseGoods goods) => SaleRewardController.Open(goods);

    public void Debug_ClearBuyNums() => Saved.Clear();

    /// <summary>Reports a step on the way to a purchase.</summary>
    public static void Report(string activityBundleId, OpsEventAction action, string data2 = "") => DIZE.SendEvent(new OpsEvent
    {
        EventId = activityBundleId,
        EventType = OpsEventType.Sale,
        EventAction = action,
        Data1 = "lobby",
        Data2 = data2,
    });
}
