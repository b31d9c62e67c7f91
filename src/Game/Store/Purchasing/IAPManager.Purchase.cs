/*
 * Takes one purchase from the request to the closed order and notes in a stored record how far it
 * came. PurchaseProduct refuses what can't be bought, then Buy runs Prepare for the server's
 * order, Pay for the store's sheet, and Deliver to verify, grant and close. The store answers
 * through ProcessPurchase or OnPurchaseFailed, which update the record and wake Pay through
 * storeAnswered. A purchase that arrives while its sheet isn't open only gets its record, and
 * VerifyUnfulfilledPayment later hands that to Deliver.
 */
using System.Globalization;
using System.Text.Json;
using Google.Protobuf;
using static TorvikSDK.Network.API.Protocol.BiEventCommon.Types;

namespace TorvikSDK;

/// <summary>The one road of a purchase: prepare, pay, verify, grant, fulfil. Each step is stored before the next begins.</summary>
public sealed partial class IAPManager
{
    /// <summary>
    /// One Deliver sends at most two verify requests; a record still undecided after them waits for
    /// a later recovery.
    /// </summary>
    const int VerifyAttempts = 2, MostGrantsRemembered = 200;

    static readonly JsonSerializerOptions indented = new() { WriteIndented = true };

    // The purchase whose sheet is open, and who waits for the store's answer: a reason, or null when it was paid.
    string? purchasingProductId;
    Action<StoreFailureReason?>? storeAnswered;

    /// <summary>A purchase or a recovery runs. There is one at a time; a second one is refused.</summary>
    public bool isPurchaseInProgress { get; private set; }

    // In the player's save, so that the goods and their mark reach the disk together.
    static StorageList<string> Granted => StorageManager.Instance.GetStorage<StorageCook>().StoreData.GrantedTransactions;

    /// <param name="goods">Kept with the record, for whoever grants the purchase: perhaps days later.</param>
    public void PurchaseProduct(string productId, PurchaseResultCallback? cb, PurchaseGoods? goods = null)
    {
        Report(IapStep.Start, productId);
        // The order of the checks decides the reason: before the start FindProduct knows no
        // product, so the caller would hear ProductUnavailable instead. A product that is paid but
        // not granted is refused as a duplicate, because recovery can still deliver it without a
        // second payment.
        if (!isInitialized)
        {
            LogError($"IAPManager: PurchaseProduct {productId} failed. Not initialized.");
            cb?.Invoke(false, productId, null, StoreFailureReason.PurchasingUnavailable);
        }
        else if (isPurchaseInProgress || IsProductAlreadyOwned(productId))
            cb?.Invoke(false, productId, null, StoreFailureReason.DuplicateTransaction);
        else if (FindProduct(productId) is not { AvailableToPurchase: true } product)
        {
            LogError("IAPManager: PurchaseProduct: FAILED. Not purchasing product, either is not found or is not available for purchase "
                + $"productId = {productId}");
            cb?.Invoke(false, productId, null, StoreFailureReason.ProductUnavailable);
        }
        else
            RunAlone(() => Buy(product, new UnfulfilledPayment { ProductId = productId, Goods = goods }, cb));
    }

    void RunAlone(Func<Task> flow) => Run(async () =>
    {
        // Flows run here one at a time because purchasingProductId and storeAnswered have room for
        // a single purchase. The finally clears them even when the flow throws; otherwise later
        // purchases would be refused as duplicates.
        isPurchaseInProgress = true;
        try
        {
            await flow();
        }
        finally
        {
            (isPurchaseInProgress, purchasingProductId, storeAnswered) = (false, null, null);
        }
    });

    async Task Buy(StoreProduct product, UnfulfilledPayment record, PurchaseResultCallback? cb)
    {
        // A record that was granted but not closed gives way; the store must not hold its purchase open.
        if (unfulfilledPayments.GetValueOrDefault(product.Id) is { IsPaid: true } earlier && !IsRecoverable(earlier))
            await Close(earlier, product);

        // Prepare goes first so that the server's order id is stored before the player can pay.
        // Pay returns null for a paid purchase, and only that leads on to Deliver.
        if (!await Prepare(record))
        {
            LogError($"IAPManager: prepare product {product.Id} failed");
            cb?.Invoke(false, product.Id, product, StoreFailureReason.ProductUnavailable);
        }
        else if (await Pay(record, product) is { } reason)
            cb?.Invoke(false, product.Id, product, reason);
        else
            await Deliver(record, product, cb);
    }

    /// <summary>Takes a paid record to its end, from whatever step it names.</summary>
    async Task Deliver(UnfulfilledPayment record, StoreProduct product, PurchaseResultCallback? cb)
    {
        // KeepReceipt makes records without an order, and those get one here. A request without a
        // final answer leaves BEFORE_VERIFIED and the loop asks once more. A record that comes in
        // as VERIFIED skips the loop and goes straight to Grant.
        if (record.PaymentId != "" || await Prepare(record))
            for (var i = 0; i < VerifyAttempts && record.Status is PaymentStatus.PREPARED or PaymentStatus.BEFORE_VERIFIED; i++)
                await VerifyPayment(record, product);

        if (record.Status != PaymentStatus.VERIFIED)
            cb?.Invoke(false, product.Id, product, StoreFailureReason.Unknown);
        // The && binds tighter than the ||, so Grant runs only for a verified record. A rejected
        // one is closed without goods; with any other status the record stays open for recovery.
        if (record.Status == PaymentStatus.VERIFYFAILED || record.Status == PaymentStatus.VERIFIED && Grant(record, product, cb))
            await Close(record, product);
    }

    async Task<bool> Prepare(UnfulfilledPayment record)
    {
        var (reply, error, message) = await Ask<CPreparePayment, SPreparePayment>(new() { ProductId = record.ProductId });
        if (reply?.Payment is null)
        {
            LogError($"IAPManager: prepare purchase failed with errno = {error} errmsg = {message}");
            Report(IapStep.Prepare, record.ProductId, message);
            return false;
        }
        // The store may have delivered an older purchase meanwhile: its record must stay.
        if (unfulfilledPayments.GetValueOrDefault(record.ProductId) is { } other && other != record && IsRecoverable(other))
            return false;
        // The record is filed only now, so a failed Prepare leaves the dictionary as it was.
        record.PaymentId = reply.Payment.PaymentId;
        unfulfilledPayments[record.ProductId] = record;
        SaveUnfulfilledPayments();
        Report(IapStep.Prepare, record.ProductId, "success", record.PaymentId);
        return true;
    }

    /// <summary>
    /// The fields are set before InitiatePurchase because a store may answer inside that call, as
    /// TestStore does when it refuses. AwaitsStore is saved first too: if the program ends with the
    /// sheet open, TakeAbandonedPurchase finds the flag after the next start.
    /// </summary>
    Task<StoreFailureReason?> Pay(UnfulfilledPayment record, StoreProduct product) => Wait.Answer<StoreFailureReason?>(answer =>
    {
        (purchasingProductId, storeAnswered, record.AwaitsStore) = (product.Id, answer, true);
        SaveUnfulfilledPayments();
        Report(IapStep.Initiate, product.Id);
        Store.InitiatePurchase(product);
    });

    public PurchaseProcessingResult ProcessPurchase(StoreProduct product)
    {
        ownedProducts[product.Id] = true;
        Report(IapStep.Callback, product.Id, transactionId: product.TransactionId);
        // False means there is no receipt or the transaction was granted before. Complete lets the
        // store finish it, and a consumable counts as not owned again. Pending, below, keeps the
        // purchase open until Close confirms it.
        if (!KeepReceipt(product))
        {
            ownedProducts[product.Id] = product.Type != EProductType.CONSUMABLE;
            return PurchaseProcessingResult.Complete;
        }
        if (purchasingProductId == product.Id)
            storeAnswered?.Invoke(null);
        else if (purchasingProductId is null)
            Report(IapStep.Callback, product.Id, "purchase_not_in_progress");
        else
            Report(IapStep.Callback, product.Id, $"purchasingProductId:{purchasingProductId} not equal productId:{product.Id}",
                transactionId: product.TransactionId);
        return PurchaseProcessingResult.Pending;
    }

    /// <summary>Writes a paid purchase into its record, or into a new one. False when there is nothing to grant for it.</summary>
    bool KeepReceipt(StoreProduct product)
    {
        if (!product.HasReceipt || Granted.Contains(product.TransactionId))
            return false;
        var record = unfulfilledPayments.GetValueOrDefault(product.Id);
        // An unpaid record takes the receipt and keeps its order id from Prepare. The same
        // transaction delivered twice refreshes its record without losing the status. When T2
        // arrives for a record paid as T1, a new record takes its place and starts without an
        // order.
        if (record is null || record.IsPaid && record.TransactionId != product.TransactionId)
            unfulfilledPayments[product.Id] = record = new UnfulfilledPayment { ProductId = product.Id };
        (record.TransactionId, record.Receipt, record.AwaitsStore) = (product.TransactionId, product.Receipt, false);
        SaveUnfulfilledPayments();
        return true;
    }

    public void OnPurchaseFailed(StoreProduct product, StoreFailureReason reason)
    {
        var (code, description) = Store.LastFailure;
        LogError($"OnPurchaseFailed product = {product} reason = {reason} error_code = {code}"
            + (description is null ? "" : $" description = {description}"));
        Report(IapStep.Failure, product.Id, reason.ToString());
        if (unfulfilledPayments.GetValueOrDefault(product.Id) is { AwaitsStore: true } record)
        {
            record.AwaitsStore = false;
            SaveUnfulfilledPayments();
        }
        // The store still holds an earlier purchase of this product. If its goods are owed, or
        // KeepReceipt can store its receipt, recovery takes over. Only when neither holds is it
        // confirmed, which frees the product for a new purchase.
        if (reason == StoreFailureReason.DuplicateTransaction && !IsProductAlreadyOwned(product.Id) && !KeepReceipt(product))
            Stage.Post(() =>
            {
                Store.ConfirmPendingPurchase(product);
                Report(IapStep.Failure, product.Id, "duplicate_transaction_not_owned_confirm");
            });
        if (purchasingProductId == product.Id)
            storeAnswered?.Invoke(reason);
    }

    /// <summary>For a store in which a purchase can wait for somebody's approval. It is delivered like an unfinished one.</summary>
    [NotUsed]
    public void OnDeferred(StoreProduct product)
    {
        LogError($"Purchase deferred: {product.Id}");
        BIManager.Instance.SendException(new NotSupportedException("Purchases that wait for an approval are delivered with the unfinished ones."), 0);
    }

    async Task VerifyPayment(UnfulfilledPayment record, StoreProduct product)
    {
        SetStatus(record, PaymentStatus.BEFORE_VERIFIED);
        var (reply, error, message) = await Ask<CVerifyPayment, SVerifyPayment>(new()
        {
            PaymentId = record.PaymentId,
            TransactionId = record.TransactionId,
            Receipt = record.Receipt,
            IsoCurrencyCode = product.IsoCurrencyCode,
            LocalizedPrice = product.LocalizedPrice.ToString(CultureInfo.InvariantCulture),
        });
        if (reply?.Payment is not { } payment)
        {
            LogError($"IAPManager: verify purchase productId {product.Id} failed with errno = {error} errmsg = {message}");
            Report(IapStep.Verify, product.Id, message, record.PaymentId, record.TransactionId);
            // These three answers are final, so Deliver closes the record without goods. Any other
            // error keeps BEFORE_VERIFIED, which allows another attempt.
            if (error is ErrorCode.PaymentNotExistsError or ErrorCode.PaymentAlreadyFulfilledError or ErrorCode.PaymentVerifyError)
                SetStatus(record, PaymentStatus.VERIFYFAILED);
            return;
        }
        // A duplicate still becomes VERIFIED: whether goods are handed out is decided by Granted
        // in Grant, not by this flag.
        if (payment.IsDuplicate)
            LogError($"IAPManager: verify purchase duplicate productId = {product.Id} paymentId = {record.PaymentId}");
        Report(IapStep.Verify, product.Id, payment.IsDuplicate ? "duplicate" : "success", record.PaymentId, record.TransactionId);
        SetStatus(record, PaymentStatus.VERIFIED);
        Guard.Call(() => TellAttribution(product, payment));
    }

    static void TellAttribution(StoreProduct product, Payment payment)
    {
        var info = JsonSerializer.Serialize(
            new
            {
                price = product.LocalizedPrice,
                currency = product.IsoCurrencyCode,
                transactionId = payment.TransactionId,
                isTest = payment.IsTest,
                productId = product.Id,
            },
            indented);
        SDK.GetInstance().dataProvider?.TrackEvent("purchase", 0, info);
        SDK.GetInstance().firebase?.TrackEvent("purchase", 0, info);
    }

    /// <summary>
    /// Has the goods handed out, once for each transaction. False: the caller doesn't know them, and the record stays.
    /// </summary>
    bool Grant(UnfulfilledPayment record, StoreProduct product, PurchaseResultCallback? cb)
    {
        // The goods were marked earlier but the purchase was not closed, for example because the
        // callback threw. True without another callback lets Close finish it.
        if (Granted.Contains(record.TransactionId))
            return true;
        // Marked first: a callback that fails halfway must not be run again.
        Granted.Add(record.TransactionId);
        product.TransactionId = record.TransactionId;
        // Only an explicit false takes the mark back. The record then stays VERIFIED and
        // recoverable, while keptOpen stops a search for any product from choosing it again in
        // this run.
        if (cb?.Invoke(true, product.Id, product, StoreFailureReason.Unknown) == false)
        {
            Granted.Remove(record.TransactionId);
            keptOpen.Add(record);
            return false;
        }
        if (Granted.Count > MostGrantsRemembered)
            Granted.RemoveAt(0);
        return true;
    }

    /// <summary>
    /// Finishes the purchase with store and server. Neither delivers it again, so the goods must be on the disk first.
    /// </summary>
    async Task Close(UnfulfilledPayment record, StoreProduct product)
    {
        // The save holds the goods and their mark, and the await lasts until the flush reports
        // back. When the disk can't be written, nothing is confirmed: the store keeps the purchase
        // open and the record stays for another attempt.
        StorageManager.Instance.SaveToLocal();
        StorageManager.Instance.SyncForceRemote = true;
        await Wait.Answer<bool>(static written => Stage.Store.Flush(() => written(true)));
        if (Stage.Store.CannotWrite)
            return;
        Store.ConfirmPendingPurchase(product);
        if (product.Type == EProductType.CONSUMABLE)
            ownedProducts[product.Id] = false;
        await FulfillPayment(record);
    }

    async Task FulfillPayment(UnfulfilledPayment record)
    {
        var (reply, error, message) = await Ask<CFulfillPayment, SFulfillPayment>(new() { PaymentId = record.PaymentId });
        if (reply is null)
            LogError($"IAPManager: fulfill purchase productId {record.ProductId} failed with errno = {error} errmsg = {message}");
        var transactionId = record.TransactionId == "" ? "null" : record.TransactionId;
        Report(IapStep.Fulfill, record.ProductId, reply is null ? message : "success", record.PaymentId, transactionId);
        // Other failures keep the record, and a later Close repeats the request. An order unknown
        // to the server, or a purchase it rejected, has nothing left to fulfil, so its record goes
        // in spite of the error.
        if (reply is null && error != ErrorCode.PaymentNotExistsError && record.Status != PaymentStatus.VERIFYFAILED)
            return;
        unfulfilledPayments.Remove(record.ProductId);
        SaveUnfulfilledPayments();
    }

    void SetStatus(UnfulfilledPayment record, PaymentStatus status)
    {
        record.Status = status;
        SaveUnfulfilledPayments();
    }

    /// <summary>
    /// A server error doesn't throw; it comes back as a null reply with its code and message. On
    /// success the code is the default and the message is empty, so callers test the reply and not
    /// the code.
    /// </summary>
    static Task<(TReply? Reply, ErrorCode Error, string Message)> Ask<TRequest, TReply>(TRequest request)
        where TRequest : IMessage where TReply : class, IMessage =>
        Wait.Answer<(TReply?, ErrorCode, string)>(answer => APIManager.Instance.Send<TRequest, TReply>(
            request, reply => answer((reply, default, "")), (error, message, _) => answer((null, error, message))));
}
