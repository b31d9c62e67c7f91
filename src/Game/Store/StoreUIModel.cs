using System.Globalization;

namespace Dwellory;

/// <summary>The one entry of all purchases for money, and the one place where they are granted.</summary>
public sealed partial class StoreUIModel : Manager<StoreUIModel>
{
    /// <summary>US cents of lifetime revenue from which the player sees no interstitials.</summary>
    public const ulong NoADSMoney = 499;

    const float LongestWait = 30, ToastSeconds = 1.5f;

    // The waiting overlay is shared: a recovery in the background must not close somebody else's.
    bool isPlayerWaiting;

    /// <summary>From where the latest purchase came.</summary>
    public BIIAPExtra biExtraData { get; set; } = new();

    static IAPManager Iap => SDK.GetInstance().iapManager;
    static StorageCommon Account => StorageManager.Instance.GetStorage<StorageCommon>();

    public static ShopConfig? FindRow(string productId) => Config.Common.ShopConfigs.Find(row => row.Product_Id == productId);

    public static Sprite? GetPicture(string name) => ResourcesManager.Instance.GetSpriteVariant("UIStoreAtlas", name);

    public StoreProduct? GetProductInfo(int shopItemId) => Config.Common.GetShopConfig(shopItemId) is { } row
        ? Iap.GetAllProductInfo()?.FirstOrDefault(product => product.StoreSpecificId == row.Product_Id)
        : null;

    /// <summary>What a product costs, as the player reads it.</summary>
    public string GetPriceText(ShopConfig product) => GetPriceText(product.Id, product.Price);

    /// <param name="dollars">Shown while the store doesn't know the product; by itself the price of the shop row.</param>
    public string GetPriceText(int shopItemId, float? dollars = null) =>
        GetProductInfo(shopItemId)?.LocalizedPriceString ?? Dollars(dollars ?? Config.Common.GetShopConfig(shopItemId)?.Price ?? 0);

    public static string Dollars(float price) => "$" + price.ToString(CultureInfo.InvariantCulture);

    public bool GetNoADSState() => Account.RevenueUSDCents >= NoADSMoney;

    /// <summary>Whether this one purchase would end the interstitials.</summary>
    public bool RemovesAds(ShopConfig product) => CentsOf(product) >= NoADSMoney && !GetNoADSState();

    static ulong CentsOf(ShopConfig product) => (ulong)Math.Round(product.Price * 100d);

    /// <summary>Begins the purchase of a shop row. The player is told how it ends.</summary>
    /// <param name="goods">What the offer shows; without them the owner of the product's type is asked.</param>
    public void Purchase(int purchaseId, BIIAPExtra biExtraData, PurchaseGoods? goods = null)
    {
        if (isPlayerWaiting)
            return;
        this.biExtraData = biExtraData;
        if (purchaseId < 1 || Config.Common.GetShopConfig(purchaseId) is not { } row)
            return;
        if (Iap.GetAllProductInfo() is not { Count: > 0 })
        {
            NoticeController.Tell("&key.UI_cannot_connect_to_google_play");
            return;
        }
        goods = (goods ?? OwnerOf((ProductType)row.ProductType)?.FindGoods(row))?.Begun();
        isPlayerWaiting = true;
        WaitingManager.Instance.OpenWindow(LongestWait, 0);
        Run(async () =>
        {
            // The purchase before may still be closing, or a recovery may run.
            await Wait.Until(static () => !Iap.isPurchaseInProgress);
            if (Iap.IsProductAlreadyOwned(row.Product_Id))
            {
                DebugUtil.LogWarning("An earlier purchase of {0} is unfinished: it is recovered in place of a new one.",
                    row.Product_Id);
                Iap.RequestUnfulfilledPaymentsAndTryVerify(OnAwaitedPurchase, row.Product_Id, () =>
                {
                    StopWaiting();
                    TellFailure(row.Product_Id, StoreFailureReason.Unknown);
                });
                return;
            }
            DIZE.SendEvent(NewReport(MonetizationIAPEventType.MonetizationEventIapPurchaseClick, row.Product_Id));
            AdLogicManager.Instance.SkipsNextInterstitial = true;
            Iap.PurchaseProduct(row.Product_Id, OnAwaitedPurchase, goods);
        });
    }

    /// <summary>Recovers a purchase that was paid but not granted, if there is one.</summary>
    public void CheckVerifyUnfulfilledPayments()
    {
        if (Iap.TakeAbandonedPurchase())
            Toast("&key.UI_purchase_abandoned");
        RequestUnfulfilledPaymentsAndTryVerify("");
    }

    public void RequestUnfulfilledPaymentsAndTryVerify(string checkProductId) =>
        Iap.RequestUnfulfilledPaymentsAndTryVerify(OnPurchased, checkProductId);

    bool OnAwaitedPurchase(bool success, string productId, StoreProduct? product, StoreFailureReason failureReason)
    {
        StopWaiting();
        return OnPurchased(success, productId, product, failureReason);
    }

    void StopWaiting()
    {
        isPlayerWaiting = false;
        WaitingManager.Instance.CloseWindow();
    }

    /// <summary>The end of a purchase or of a recovery. It answers whether goods were granted.</summary>
    public bool OnPurchased(bool success, string productId, StoreProduct? product, StoreFailureReason failureReason)
    {
        if (FindRow(productId) is not { } row)
        {
            DebugUtil.LogWarning("shop Config not found in OnPurchased, productId: " + productId);
            return false;
        }
        if (!success || product is null)
        {
            var report = NewReport(MonetizationIAPEventType.MonetizationEventIapPurchaseNotSuccess, productId);
            report.Reason = failureReason == StoreFailureReason.UserCancelled
                ? MonetizationIAPEventReason.MonetizationEventReasonIapCancel
                : MonetizationIAPEventReason.MonetizationEventReasonIapFail;
            DIZE.SendEvent(report);
            TellFailure(productId, failureReason);
            return false;
        }
        if (GetProduct(row, product.TransactionId, Iap.GetUnfulfilledPayment(productId)?.Goods))
            return true;
        NoticeController.Tell("&key.UI_notice_order_resend_contactus");
        return false;
    }

    /// <summary>Grants a bought row and counts its revenue. False, and nothing is changed, when its goods are not known.</summary>
    public bool GetProduct(ShopConfig shopConfig, string transactionID, PurchaseGoods? goods = null)
    {
        var type = (ProductType)shopConfig.ProductType;
        var owner = OwnerOf(type);
        goods ??= owner is null ? new([]) : owner.FindGoods(shopConfig);
        if (goods is null)
            return false;
        goods = goods.Begun().OnArrival(); // an older record has no time

        Account.RevenueUSDCents += CentsOf(shopConfig);
        Account.RevenueCount++;
        Account.LastRevenueTime = new((long)APIManager.Instance.GetServerTime());
        Save.OpenStoreTimesWithoutPayment = 0;

        var reason = new DIZE.ItemChangeReasonArgs(ItemChangeReason.Iap) { data1 = shopConfig.Product_Id, data2 = transactionID };
        UserDataMoudule.Instance.Grant(goods.Lines, owner?.Describe(reason, goods) ?? reason, subAmount: type == ProductType.SpecialSale);
        goods.Lines.ForEach(line => AddBoostsFromIpaData(line.m_ResourceId, line.m_Amount));
        if (ReportsLines(type))
            goods.Lines.ForEach(line => SendMonetizationIAPBI(shopConfig, line, transactionID));
        if (goods.Lines.Any(UserDataMoudule.BelongsToServer))
            GameNetConnection.Instance.RequestRestoreStatus(autoReSend: true, dispathEvent: false);
        owner?.OnGetPurchaseReward(shopConfig, transactionID, goods);
        EventDispatcher.Instance.DispatchEvent(new RefreshPurchaseStoreEvent());
        UIRoot.Instance.Run(async () =>
        {
            // A recovered purchase may arrive while customers wait.
            await Wait.Until(static () => UIRoot.Instance.IsFree);
            owner?.PopRewardUIWindow(shopConfig, transactionID, goods);
        });
        return true;
    }

    /// <summary>Says whether the goods are still to come, or nothing was bought.</summary>
    static void TellFailure(string productId, StoreFailureReason reason)
    {
        if (Iap.IsProductAlreadyOwned(productId))
            NoticeController.Tell("&key.UI_purchase_pending");
        else if (Iap.GetUnfulfilledPayment(productId) is { Status: PaymentStatus.VERIFYFAILED })
            NoticeController.Tell("&key.UI_purchase_refused");
        else if (reason == StoreFailureReason.UserCancelled)
            Toast("&key.UI_purchase_cancelled");
        else
            NoticeController.Tell("&key.UI_purchase_failed");
    }

    static void Toast(string key) => TipTextNoticeController.Show(LocalizationManager.Instance.GetLocalizedString(key), ToastSeconds);

    /// <summary>Reports one granted line of a purchase.</summary>
    public void SendMonetizationIAPBI(ShopConfig shopConfig, Proceeds proceeds, string transactionId)
    {
        var report = NewReport(MonetizationIAPEventType.MonetizationEventIapPurchaseSuccess, shopConfig.Product_Id);
        report.RewardItemType = proceeds.m_ResourceId switch
        {
            ConstDefine.RESOURCE_GEM_ID => Item.Diamond,
            ConstDefine.RESOURCE_ENERGY_ID => Item.Energy,
            ConstDefine.RESOURCE_INFINITY_ENERGY_ID => Item.EnergyInfinite,
            ConstDefine.RESOURCE_SPIN_ENERGY_ID => Item.Spin,
            _ => Item.Boost,
        };
        report.RewardAmount = proceeds.m_Amount;
        report.TransctionId = transactionId;
        report.Data1 = proceeds.m_ResourceId.ToString();
        DIZE.SendEvent(report);
    }

    MonetizationIAPEvent NewReport(MonetizationIAPEventType type, string productId) => new()
    {
        MonetizationEventType = type,
        Placement = biExtraData.placement,
        ProductId = productId,
        Data1 = biExtraData.data1,
        Data2 = biExtraData.data2,
    };

    /// <summary>Where in the game a purchase was offered, for the reports.</summary>
    public sealed class BIIAPExtra
    {
        public string data1 { get; set; } = "";
        public string data2 { get; set; } = "";
        public MonetizationIAPEventPlacement placement { get; set; }
    }
}
