namespace TorvikSDK;

/// <summary>
/// What <see cref="IAPManager"/> needs of a store that takes payments. It answers through its listener, on the main thread.
/// </summary>
public interface IPlatformStore
{
    /// <summary>In the order of their registration.</summary>
    IReadOnlyList<StoreProduct> Products { get; }

    /// <summary>The store's own code and words for the latest purchase that failed.</summary>
    (string Code, string? Description) LastFailure { get; }

    void Initialize(IStoreListener listener, IReadOnlyList<(string Id, EProductType Type)> definitions);

    void InitiatePurchase(StoreProduct product);

    /// <summary>Finishes a purchase that the listener left pending. Until then it is delivered again at each start.</summary>
    void ConfirmPendingPurchase(StoreProduct product);

    /// <summary>Null for a product that is no subscription or has no receipt.</summary>
    SubscriptionInfo? GetSubscriptionInfo(StoreProduct product);
}

public interface IStoreListener
{
    void OnInitialized(IPlatformStore store);
    void OnInitializeFailed(StoreInitFailureReason reason);

    /// <summary>A product was paid, just now or in an earlier run.</summary>
    PurchaseProcessingResult ProcessPurchase(StoreProduct product);

    void OnPurchaseFailed(StoreProduct product, StoreFailureReason reason);
}

/// <summary>A product as the store sells it.</summary>
public sealed class StoreProduct(string id, EProductType type)
{
    public string Id { get; } = id;
    public string StoreSpecificId { get; init; } = id;
    public EProductType Type { get; } = type;

    public string LocalizedTitle { get; init; } = "";
    public decimal LocalizedPrice { get; init; }
    public string LocalizedPriceString { get; init; } = "";
    public string IsoCurrencyCode { get; init; } = "";

    public bool AvailableToPurchase { get; set; }
    public string TransactionId { get; set; } = "";
    public string Receipt { get; set; } = "";
    public bool HasReceipt => Receipt != "";

    public override string ToString() => Id;
}

/// <summary>A store that can't tell whether a subscription runs or has expired answers null.</summary>
public sealed record SubscriptionInfo(
    bool? IsSubscribed, bool? IsExpired, DateTime ExpireDate,
    TimeSpan FreeTrialPeriod, TimeSpan SubscriptionPeriod, TimeSpan RemainingTime);

/// <summary>The top level of a store's receipt.</summary>
public sealed class Receipt
{
    public string Store { get; set; } = "";
    public string TransactionID { get; set; } = "";
    public string Payload { get; set; } = "";
}

public enum EProductType { UNKNOWN = -1, CONSUMABLE, NONCONSUMABLE, SUBSCRIPTION }

public enum PurchaseProcessingResult { Complete, Pending }

public enum StoreInitFailureReason { PurchasingUnavailable, NoProductsAvailable, AppNotKnown }

public enum StoreFailureReason
{
    PurchasingUnavailable,
    ExistingPurchasePending,
    ProductUnavailable,
    SignatureInvalid,
    UserCancelled,
    PaymentDeclined,
    DuplicateTransaction,
    Unknown,
}
