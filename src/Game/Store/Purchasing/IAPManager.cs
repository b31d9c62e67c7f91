/*
 * Starts the platform's store and keeps the purchase records on the device. OnStarted runs
 * TryInit, which calls Init again and again until the store reports OnInitialized; Init does
 * nothing until it has been given consumable ids. Purchase and recovery methods share
 * unfulfilledPayments and call SaveUnfulfilledPayments after they change it. Until isInitialized
 * is set, GetAllProductInfo and FindProduct return null, so nothing can be bought.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;
using static TorvikSDK.Network.API.Protocol.BiEventCommon.Types;

namespace TorvikSDK;

/// <summary>
/// The only road between the game and the platform's store. It keeps a record of each purchase until the server has closed it;
/// the goods are handed out by whoever is called back.
/// </summary>
public sealed partial class IAPManager : Manager<IAPManager>, IStoreListener
{
    const string UNFULFILLED_PAYMENTS_KEY = "unfulfilled_payments";
    const float SecondsBetweenStarts = 5;

    /// <summary>
    /// Keyed by product id, so a product has one record at a time. The order matters: recovery
    /// takes the first record that fits.
    /// </summary>
    readonly OrderedDictionary<string, UnfulfilledPayment> unfulfilledPayments = [];
    /// <summary>
    /// Remembered between calls, so that TryInit can repeat a start with three nulls.
    /// </summary>
    IReadOnlyList<string> consumableProductIds = [], nonconsumableProductIds = [], subProductIds = [];
    bool isInitializing, isInitialized;

    /// <summary>The store behind the manager. Another one is set before <see cref="Init"/>.</summary>
    public IPlatformStore Store { get; set; } = new TestStore();

    /// <summary>
    /// An id that stands in two lists gets the type of the first one here, because
    /// GetProductTypeByProductId stops at the first match.
    /// </summary>
    IEnumerable<(string Id, EProductType Type)> Definitions =>
    [
        .. consumableProductIds.Select(static id => (id, EProductType.CONSUMABLE)),
        .. nonconsumableProductIds.Select(static id => (id, EProductType.NONCONSUMABLE)),
        .. subProductIds.Select(static id => (id, EProductType.SUBSCRIPTION)),
    ];

    [NotUsed] public bool IsInitialized() => isInitialized;

    /// <summary>Null until the store has started.</summary>
    public IReadOnlyList<StoreProduct>? GetAllProductInfo() => isInitialized ? Store.Products : null;

    [NotUsed]
    public EProductType GetProductTypeByProductId(string productId) =>
        Definitions.FirstOrDefault(known => productId != "" && known.Id == productId, (Id: "", Type: EProductType.UNKNOWN)).Type;

    /// <summary>Starts the store with the ids of its products; a null list stays as it was.</summary>
    public void Init(
        IReadOnlyList<string>? consumableProductIds,
        IReadOnlyList<string>? nonconsumableProductIds,
        IReadOnlyList<string>? subProductIds)
    {
        // A call during or after a start is ignored together with its lists. After a failed start
        // both flags are false, and Init works again.
        if (isInitialized || isInitializing)
            return;
        this.consumableProductIds = consumableProductIds ?? this.consumableProductIds;
        this.nonconsumableProductIds = nonconsumableProductIds ?? this.nonconsumableProductIds;
        this.subProductIds = subProductIds ?? this.subProductIds;
        if (this.consumableProductIds.Count == 0)
            return;
        isInitializing = true;
        // The records must be loaded before the store starts: it may deliver open purchases right
        // after OnInitialized, and KeepReceipt looks for their records by product id.
        LoadUnfulfilledPayments();
        Store.Initialize(this, [.. Definitions]);
    }

    protected override void OnStarted() => Run(TryInit);

    async Task TryInit()
    {
        // The pause comes before each attempt, the first included. A failed start is repeated
        // after a later pause, and an attempt without a connection is skipped.
        while (!isInitialized)
        {
            await Wait.RealSeconds(SecondsBetweenStarts);
            if (Machine.IsOnline)
                Init(null, null, null);
        }
    }

    public void OnInitialized(IPlatformStore store)
    {
        (Store, isInitializing, isInitialized) = (store, false, true);
        // This must be done before the store delivers its open purchases, because ProcessPurchase
        // then corrects the entries one by one.
        foreach (var product in store.Products)
            ownedProducts[product.Id] = product.HasReceipt;
        if (!IAPUtils.Has_Inited && store.Products.FirstOrDefault(static product => product.AvailableToPurchase) is { } sample)
        {
            // The currency symbol is what remains of the price text without its number: 4.99 gives
            // "4.99", and "$4.99" becomes "$".
            var number = sample.LocalizedPrice.ToString("#0.00", CultureInfo.InvariantCulture);
            Surroundings.Current.Currency = (sample.IsoCurrencyCode, sample.LocalizedPriceString.Replace(number, "").Trim(), true);
        }
        EventManager.Instance.Trigger<IAPInitialized>().Trigger();
        BIManager.Instance.SendCommonGameEvent(CommonGameEventType.IapInitialized);
    }

    public void OnInitializeFailed(StoreInitFailureReason reason)
    {
        isInitializing = false;
        LogError(reason switch
        {
            StoreInitFailureReason.PurchasingUnavailable =>
                "IAPManager: Billing disabled! Ask the user if billing is disabled in device settings.",
            StoreInitFailureReason.NoProductsAvailable =>
                "IAPManager: No products available for purchase! Developer configuration error; check product metadata!",
            _ => "IAPManager: Is your App correctly uploaded on the relevant publisher console?",
        });
        BIManager.Instance.SendCommonGameEvent(CommonGameEventType.IapInitializeFailure, reason.ToString());
    }

    StoreProduct? FindProduct(string productId) => GetAllProductInfo()?.FirstOrDefault(product => product.Id == productId);

    void LoadUnfulfilledPayments()
    {
        try
        {
            var text = Utils.ReadFromLocal(UNFULFILLED_PAYMENTS_KEY, "{}");
            // The whole text is parsed before the first record is stored, so an unreadable one
            // adds nothing. Without a saved text the default "{}" gives no records.
            foreach (var (productId, record) in JsonSerializer.Deserialize<Dictionary<string, UnfulfilledPayment>>(text) ?? [])
                unfulfilledPayments[productId] = record;
        }
        catch (Exception error) when (error is JsonException or FormatException or ArgumentException or CryptographicException)
        {
            // What was paid is not lost: the store delivers it again.
            LogError(error.ToString());
        }
    }

    void SaveUnfulfilledPayments()
    {
        // All records are written each time, not just the changed one. The flush is not awaited
        // here; Close waits for its own before it confirms a purchase.
        Utils.SaveToLocal(UNFULFILLED_PAYMENTS_KEY, JsonSerializer.Serialize(unfulfilledPayments));
        Stage.Store.Flush();
    }

    // Receipts are proofs of payment: reports name a purchase by its transaction id only.
    static void Report(IapStep step, string productId, string data = "", string paymentId = "", string transactionId = "") =>
        BIManager.Instance.SendCommonEvent(new IapDetail
        {
            IapStep = step,
            ProductId = productId,
            Data = data,
            PaymentId = paymentId,
            TransactionId = transactionId,
        });

    /// <summary>
    /// The message leaves the device as event data, so it must not contain a receipt.
    /// </summary>
    static void LogError(string message) => Report(IapStep.Failure, "", message);
}
