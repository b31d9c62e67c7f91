namespace TorvikSDK;

/// <summary>Finds purchases that were paid but not granted, and puts them back on their road.</summary>
public sealed partial class IAPManager
{
    // Records whose goods nobody knew. They must not stand in the way of the others; the next start tries them again.
    readonly HashSet<UnfulfilledPayment> keptOpen = [];

    /// <summary>Some purchase waits to be recovered.</summary>
    public bool OwesGoods => unfulfilledPayments.Values.Any(IsRecoverable);

    /// <summary>The product was paid, and its goods are still owed.</summary>
    public bool IsProductAlreadyOwned(string productId) =>
        unfulfilledPayments.GetValueOrDefault(productId) is { } record && IsRecoverable(record);

    /// <summary>The record of a product's latest purchase, until it is fulfilled.</summary>
    public UnfulfilledPayment? GetUnfulfilledPayment(string productId) => unfulfilledPayments.GetValueOrDefault(productId);

    [NotUsed]
    public bool GetPaymentId(string productId, out string paymentId)
    {
        paymentId = GetUnfulfilledPayment(productId)?.PaymentId ?? "";
        return unfulfilledPayments.ContainsKey(productId);
    }

    /// <summary>Corrects the order of a record. It makes no record.</summary>
    public void SetUnfulfilledPaymentId(string productId, string paymentId)
    {
        if (productId == "" || paymentId == "")
            LogError($"IAPManager: SetUnfulfilledPaymentId error productId : {productId} paymentId: {paymentId}");
        else if (GetUnfulfilledPayment(productId) is { } record && record.PaymentId != paymentId)
        {
            record.PaymentId = paymentId;
            SaveUnfulfilledPayments();
        }
    }

    /// <summary>Whether the program ended while the store's sheet was open, with nothing paid. It answers true once.</summary>
    public bool TakeAbandonedPurchase()
    {
        if (!isInitialized || isPurchaseInProgress || !unfulfilledPayments.Values.Any(static record => record.AwaitsStore))
            return false;
        foreach (var record in unfulfilledPayments.Values)
            record.AwaitsStore = false;
        SaveUnfulfilledPayments();
        return true;
    }

    /// <summary>Asks the server for its open orders, then recovers one purchase.</summary>
    /// <param name="checkProductId">Empty for any product.</param>
    /// <param name="onListFailed">Called in place of the callback when the server doesn't answer.</param>
    public void RequestUnfulfilledPaymentsAndTryVerify(PurchaseResultCallback? cb, string checkProductId,
        Action? onListFailed = null) =>
        Run(async () =>
        {
            var (reply, error, message) = await Ask<CListUnfulfilledPayments, SListUnfulfilledPayments>(new());
            if (reply is null)
            {
                LogError($"CListUnfulfilledPayments error : {error} {message}");
                onListFailed?.Invoke();
                return;
            }
            // The list may be older than the record of a purchase that runs.
            if (!isPurchaseInProgress)
                RefreshPaymentIds(reply.Payments);
            VerifyUnfulfilledPayment(cb, checkProductId);
        });

    // A receipt counts for one order only: an order that has seen ours wins, and one that has seen another is not ours.
    void RefreshPaymentIds(IEnumerable<Payment> payments)
    {
        foreach (var payment in payments.OrderBy(static payment => payment.TransactionId != ""))
            if (GetUnfulfilledPayment(payment.ProductId) is { Status: PaymentStatus.PREPARED or PaymentStatus.BEFORE_VERIFIED } record
                && (payment.TransactionId == "" || payment.TransactionId == record.TransactionId))
                SetUnfulfilledPaymentId(payment.ProductId, payment.PaymentId);
    }

    /// <summary>Recovers the first purchase whose goods are owed; without one, closes those that only lack their last step.</summary>
    /// <param name="productId">Empty for any product.</param>
    public void VerifyUnfulfilledPayment(PurchaseResultCallback? cb, string productId)
    {
        if (GetAllProductInfo() is not { Count: > 0 } || unfulfilledPayments.Count == 0)
            cb?.Invoke(false, productId, null, StoreFailureReason.SignatureInvalid);
        else if (isPurchaseInProgress)
            cb?.Invoke(false, productId, null, StoreFailureReason.DuplicateTransaction);
        else if (PaidRecords().Find(paid => IsRecoverable(paid.Record) && IsAskedFor(paid.Record)) is ({ } record, { } product))
            RunAlone(() => Deliver(record, product, cb));
        else
        {
            cb?.Invoke(false, productId, null, StoreFailureReason.Unknown);
            RunAlone(CloseLeftovers);
        }

        bool IsAskedFor(UnfulfilledPayment one) => productId == "" ? !keptOpen.Contains(one) : one.ProductId == productId;
    }

    async Task CloseLeftovers()
    {
        foreach (var (record, product) in PaidRecords().Where(static paid => !IsRecoverable(paid.Record)))
            await Close(record, product);
    }

    List<(UnfulfilledPayment Record, StoreProduct Product)> PaidRecords() =>
    [
        .. unfulfilledPayments.Values.Where(static record => record.IsPaid)
            .Join(Store.Products, static record => record.ProductId, static product => product.Id,
                static (record, product) => (record, product)),
    ];

    static bool IsRecoverable(UnfulfilledPayment record) =>
        record.IsPaid && record.Status != PaymentStatus.VERIFYFAILED && !Granted.Contains(record.TransactionId);
}
