using System.Text.Json.Serialization;

namespace TorvikSDK;

/// <summary>A purchase that the server has not closed yet. Its status names the step at which it goes on.</summary>
public sealed class UnfulfilledPayment
{
    /// <summary>The server's order; empty for a purchase that the store delivered without a record.</summary>
    public string PaymentId { get; set; } = "";

    public string ProductId { get; set; } = "";
    public string TransactionId { get; set; } = "";
    public PaymentStatus Status { get; set; }
    public string Receipt { get; set; } = "";

    /// <summary>What the offer showed when the purchase started.</summary>
    public PurchaseGoods? Goods { get; set; }

    /// <summary>The store's sheet was opened and has not answered. Found at a start, it means that nothing was paid.</summary>
    public bool AwaitsStore { get; set; }

    [JsonIgnore]
    public bool IsPaid => Receipt != "";
}

/// <summary>FULFILLED is never stored: a fulfilled record is removed.</summary>
public enum PaymentStatus { PREPARED, BEFORE_VERIFIED, VERIFIED, VERIFYFAILED, FULFILLED }

/// <summary>
/// Tells how a purchase ended. On success the caller hands out the goods; by answering false it keeps the purchase open.
/// </summary>
public delegate bool PurchaseResultCallback(bool success, string productId, StoreProduct? product, StoreFailureReason reason);
