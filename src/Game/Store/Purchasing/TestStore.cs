/*
 * Plays the part of a platform's store without money, with receipts kept as JSON in Stage.Store.
 * InitiatePurchase opens the PurchaseSheet; taking the product leads to Sell, which stores a
 * receipt as open and hands it to the listener through Deliver. It stays open until
 * ConfirmPendingPurchase, and Initialize delivers open receipts again at each start. Refusals go
 * through Fail, sometimes before InitiatePurchase has returned.
 */
using System.Globalization;
using System.Text.Json;

namespace TorvikSDK;

/// <summary>A store that takes no money. It sells the shop table's products and behaves as a platform's store does.</summary>
public sealed class TestStore : IPlatformStore
{
    public const string Name = TestReceipt.Store;

    // By product id: receipts that the game has not confirmed yet, and those of what is owned for longer.
    const string OpenKey = "test_store_open", OwnedKey = "test_store_owned";

    /// <summary>
    /// Set only by an Initialize that doesn't fail, so no purchase may be started before that.
    /// </summary>
    IStoreListener listener = null!;

    public IReadOnlyList<StoreProduct> Products { get; private set; } = [];

    public (string Code, string? Description) LastFailure { get; private set; } = ("", null);

    /// <summary>
    /// Lets the next start (a <see cref="StoreInitFailureReason"/>) or purchase (a <see cref="StoreFailureReason"/>) fail.
    /// </summary>
    public Enum? NextFailure { get; set; }

    public void Initialize(IStoreListener listener, IReadOnlyList<(string Id, EProductType Type)> definitions) => Flow.Run(async () =>
    {
        await Wait.Frame;
        if (TakeFailure<StoreInitFailureReason>() is { } reason)
        {
            listener.OnInitializeFailed(reason);
            return;
        }
        this.listener = listener;
        Products = [.. definitions.Select(static definition => Describe(definition.Id, definition.Type))];
        // An open receipt goes before an owned one: when a subscription is bought again, the
        // unconfirmed purchase is the one to deliver.
        var (open, owned) = (Read(OpenKey), Read(OwnedKey));
        foreach (var product in Products)
            Attach(product, open.GetValueOrDefault(product.Id) ?? owned.GetValueOrDefault(product.Id));
        // The listener must know the products before it gets their purchases, so the deliveries
        // come after this call.
        listener.OnInitialized(this);
        foreach (var product in Products.Where(product => open.ContainsKey(product.Id)))
            Deliver(product);
    });

    public void InitiatePurchase(StoreProduct product)
    {
        // A planned failure goes before everything else. The duplicate check keeps one open
        // receipt for each product, since a second would overwrite the first. When the sheet can't
        // open, neither of its actions runs, so Fail has to give the answer.
        if (TakeFailure<StoreFailureReason>() is { } reason)
            Fail(product, reason);
        else if (Read(OpenKey).ContainsKey(product.Id))
            Fail(product, StoreFailureReason.DuplicateTransaction);
        else if (!PurchaseSheet.Ask(product, () => Sell(product), () => Fail(product, StoreFailureReason.UserCancelled)))
            Fail(product, StoreFailureReason.PurchasingUnavailable);
    }

    public void ConfirmPendingPurchase(StoreProduct product)
    {
        // Without an open receipt there is nothing to finish, so a second confirmation changes
        // nothing.
        if (!Read(OpenKey).TryGetValue(product.Id, out var receipt))
            return;
        // A consumable loses its receipt and no longer counts as owned at the next start. Other
        // types move theirs to the owned ones, and the flush comes after both writes.
        if (product.Type == EProductType.CONSUMABLE)
            product.Receipt = "";
        else
            Write(OwnedKey, product.Id, receipt);
        Write(OpenKey, product.Id, null);
        Stage.Store.Flush();
    }

    public SubscriptionInfo? GetSubscriptionInfo(StoreProduct product)
    {
        if (TestReceipt.Read(product.Receipt) is not { Kind: TestReceipt.Subscription } receipt)
            return null;
        // The receipt's time is in milliseconds since the Unix epoch. At exactly the end the
        // subscription has already expired, because the comparison is strict.
        var end = DateTime.UnixEpoch.AddMilliseconds(receipt.Time) + TestReceipt.SubscriptionPeriod;
        var runs = end > Time.UtcNow;
        return new(runs, !runs, end, TimeSpan.Zero, TestReceipt.SubscriptionPeriod, runs ? end - Time.UtcNow : TimeSpan.Zero);
    }

    static StoreProduct Describe(string id, EProductType type)
    {
        var row = Config.Common.ShopConfigs.Find(row => row.Product_Id == id);
        // A price of 5 becomes "$5.00", the form from which OnInitialized cuts out the number. A
        // product without a row costs 0 and is not available.
        var price = Math.Round((decimal)(row?.Price ?? 0), 2);
        return new StoreProduct(id, type)
        {
            AvailableToPurchase = row is not null,
            LocalizedTitle = row is null ? "" : LocalizationManager.Instance.GetLocalizedString(row.Name),
            LocalizedPrice = price,
            LocalizedPriceString = "$" + price.ToString("0.00", CultureInfo.InvariantCulture),
            IsoCurrencyCode = "USD",
        };
    }

    void Sell(StoreProduct product)
    {
        var receipt = new Receipt
        {
            Store = Name,
            TransactionID = Guid.NewGuid().ToString("N"),
            Payload = JsonSerializer.Serialize(new TestReceipt(product.Id, product.Type.ToString(), Time.UtcMilliseconds)),
        };
        // The product must carry the receipt before Deliver, because ProcessPurchase reads it from
        // there. Delivery waits for the flush, so that a later start can find the purchase again.
        Attach(product, receipt);
        Write(OpenKey, product.Id, receipt);
        Stage.Store.Flush(() => Deliver(product));
    }

    void Deliver(StoreProduct product)
    {
        if (listener.ProcessPurchase(product) == PurchaseProcessingResult.Complete)
            ConfirmPendingPurchase(product);
    }

    void Fail(StoreProduct product, StoreFailureReason reason)
    {
        // Set before the call, because OnPurchaseFailed reads LastFailure.
        LastFailure = (reason.ToString(), null);
        listener.OnPurchaseFailed(product, reason);
    }

    T? TakeFailure<T>() where T : struct, Enum
    {
        // A failure of the other kind stays in place: a planned StoreFailureReason survives the
        // start and hits the next purchase. One that fits is used up.
        if (NextFailure is not T reason)
            return null;
        NextFailure = null;
        return reason;
    }

    static void Attach(StoreProduct product, Receipt? receipt) =>
        (product.TransactionId, product.Receipt) =
            receipt is null ? ("", "") : (receipt.TransactionID, JsonSerializer.Serialize(receipt));

    static Dictionary<string, Receipt> Read(string key)
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, Receipt>>(Stage.Store.GetString(key, "{}")) ?? [];
        }
        catch (JsonException error)
        {
            Log.Error($"The test store's \"{key}\" is unreadable and counts as empty.", error);
            return [];
        }
    }

    static void Write(string key, string productId, Receipt? receipt)
    {
        // Reads, changes and stores the whole dictionary; null removes the entry. Flushing is left
        // to the caller, who may have a second write to make first.
        var receipts = Read(key);
        if (receipt is null)
            receipts.Remove(productId);
        else
            receipts[productId] = receipt;
        Stage.Store.Set(key, JsonSerializer.Serialize(receipts));
    }
}
