/*
 * Leads each purchase through three states in the player's list of orders: prepared, verified and
 * fulfilled. Prepare adds the order, Verify records the transaction and pays the purse, and
 * Fulfill closes it. An order is never changed in place: Replace puts a changed copy where it
 * stood. Closed orders stay in the list, since they tell what the player owns and which
 * transactions were used.
 */
using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;
using static TorvikSDK.Network.API.Protocol.Payment.Types;

namespace Dwellory.Server;

/// <summary>
/// Purchases: an order is opened, its receipt is looked at, and it is closed when the client has handed out the goods.
/// </summary>
sealed class OrderRequests(Goods goods, TimeProvider clock)
{
    /// <summary>
    /// Counts the order being opened too. Orders with time left are kept beyond it.
    /// </summary>
    const int MostRemembered = 200;

    public void AddTo(Dispatcher dispatcher)
    {
        dispatcher.Answer<CPreparePayment, SPreparePayment>(Prepare);
        dispatcher.Answer<CVerifyPayment, SVerifyPayment>(Verify);
        dispatcher.Answer<CFulfillPayment, SFulfillPayment>(Fulfill);
        dispatcher.Answer<CCheckSubPayments, SCheckSubPayments>(CheckOwned);
        dispatcher.Answer<CListUnfulfilledPayments, SListUnfulfilledPayments>((player, _) => new SListUnfulfilledPayments
        {
            Payments = { player.State.Orders.Where(order => !order.IsFulfilled).Select(order => ToPayment(player, order)) },
        });
    }

    SPreparePayment Prepare(Player player, CPreparePayment request)
    {
        // Checked before anything is stored, so each order begins with a product that the tables
        // have.
        if (goods.ProductOf(request.ProductId) is null)
            throw new RequestRefused(ErrorCode.ParameterError, "no such product");
        var order = new Order(Guid.NewGuid().ToString("N"), request.ProductId) { BegunAt = new(clock.Now()) };
        // The client forgets an order that was never paid as soon as it opens another for the same product.
        var others = player.State.Orders.Where(other => other.ProductId != order.ProductId || other.IsVerified).ToList();
        // New orders go to the end, so the oldest are dropped first. Of 250 others, indexes 51 to
        // 249 stay, which is 199, and the new one makes 200. An older one stays only while
        // TimeLeft is above 0, or the player would lose a lasting purchase or a running
        // subscription.
        player.State.Orders = [.. others.Where((other, i) => i > others.Count - MostRemembered || TimeLeft(other) > 0), order];
        return new SPreparePayment { Payment = ToPayment(player, order) };
    }

    /// <summary>Pays the server's part of the goods, once. The client asks for the bag right after.</summary>
    SVerifyPayment Verify(Player player, CVerifyPayment request)
    {
        var order = Find(player, request.PaymentId);
        // Comes before the test for a repeat, so a closed order is refused even with its own
        // transaction id.
        if (order.IsFulfilled)
            throw new RequestRefused(ErrorCode.PaymentAlreadyFulfilledError, "payment already fulfilled");
        // The same transaction sent again, as after a lost answer, gets the order back marked as a
        // duplicate, and nothing is paid.
        if (order.IsVerified && order.TransactionId == request.TransactionId)
            return new SVerifyPayment { Payment = new Payment(ToPayment(player, order)) { IsDuplicate = true } };
        // A verified order cannot take a second transaction, and a transaction that already
        // belongs to one of the player's orders cannot pay for another.
        if (order.IsVerified || request.Receipt == "" || request.TransactionId == ""
            || player.State.Orders.Any(other => other.TransactionId == request.TransactionId))
            throw new RequestRefused(ErrorCode.PaymentVerifyError, "receipt not valid");

        // From here on the repeat above catches the same request, which is what keeps the payment
        // to one. A receipt that gives no kind leaves it empty, and TimeLeft then counts the
        // purchase as used up at once.
        order = Replace(player, order, order with
        {
            TransactionId = request.TransactionId,
            IsVerified = true,
            VerifiedAt = new(clock.Now()),
            Kind = TestReceipt.Read(request.Receipt)?.Kind ?? "",
        });
        // The product is looked up again, as the tables may have changed since Prepare. If it is
        // gone, the order is still verified but pays nothing.
        if (goods.ProductOf(order.ProductId) is { } product)
            player.State.Purse.Pay(goods.Of(product));
        return new SVerifyPayment { Payment = ToPayment(player, order) };
    }

    /// <summary>What the player owns for good or by a running subscription: of one product, or of all when none is named.</summary>
    SCheckSubPayments CheckOwned(Player player, CCheckSubPayments request) => new()
    {
        Subscriptions =
        {
            player.State.Orders.Where(order => request.ProductId == "" || order.ProductId == request.ProductId)
                .Where(order => TimeLeft(order) > 0)
                .Select(order => new SCheckSubPayments.Types.SubscriptionResult
                {
                    ProductId = order.ProductId,
                    TransactionId = order.TransactionId,
                    RemainingTime = (ulong)TimeLeft(order),
                }),
        },
    };

    /// <summary>In milliseconds.</summary>
    long TimeLeft(Order order) => order.Kind switch
    {
        TestReceipt.NonConsumable => long.MaxValue,
        TestReceipt.Subscription => (long)TestReceipt.SubscriptionPeriod.TotalMilliseconds - order.VerifiedAt.Since(clock.Now()),
        _ => 0,
    };

    static SFulfillPayment Fulfill(Player player, CFulfillPayment request)
    {
        var order = Find(player, request.PaymentId);
        // Setting the flag again does no harm, so a client that missed the answer may repeat the
        // request.
        return new SFulfillPayment { Payment = ToPayment(player, Replace(player, order, order with { IsFulfilled = true })) };
    }

    static Order Find(Player player, string id) =>
        player.State.Orders.Find(order => order.Id == id)
        ?? throw new RequestRefused(ErrorCode.PaymentNotExistsError, "no such payment");

    /// <summary>
    /// Keeps the order's place in the list, because Prepare drops orders by position. The order
    /// must be the one now in the list, as Find returns it: for any other, IndexOf gives -1 and the
    /// assignment throws.
    /// </summary>
    static Order Replace(Player player, Order order, Order changed)
    {
        player.State.Orders[player.State.Orders.IndexOf(order)] = changed;
        return changed;
    }

    /// <summary>
    /// The status is tested from the last step backwards, because a fulfilled order keeps its
    /// verified flag and would otherwise be reported as Verified.
    /// </summary>
    static Payment ToPayment(Player player, Order order) => new()
    {
        PaymentId = order.Id,
        ProductId = order.ProductId,
        TransactionId = order.TransactionId,
        PlayerId = (ulong)player.Id,
        DeviceId = player.State.DeviceId,
        IsTest = true,
        Status = order.IsFulfilled ? PaymentStatus.Fulfilled : order.IsVerified ? PaymentStatus.Verified : PaymentStatus.Prepared,
    };
}
