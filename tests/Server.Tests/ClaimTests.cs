/*
 * Checks that claims and purchases are paid in the right amount and not more often than allowed.
 * Most tests send a claim through Client.Refusal, which returns Success when the claim is paid,
 * and then compare the bag. Restarts in between show that the counts are stored, and village.Clock
 * moves to the moments when a limit ends. A purchase goes through prepare, verify and fulfill, in
 * that order.
 */
using Google.Protobuf;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server.Tests;

public sealed class ClaimTests : Inhabited
{
    /// <summary>A claim and the spin energy that it adds to the 120 of a new player.</summary>
    public static TheoryData<IMessage, uint> Claims => new()
    {
        { new CClaimDailyTask { TaskId = 1 }, 20 },
        { new CClaimDailyTask { TaskId = 1, IsBonus = true }, 20 },
        { new CClaimShopDaily { ShopItemId = 4 }, 30 },
        { new CClaimAdBonus { AdPlace = 0, BonusTimes = 3 }, 45 },
    };

    /// <summary>
    /// Each row meets a new player. The last one asks for three videos at once and gets 3 × 15 =
    /// 45.
    /// </summary>
    [Theory, MemberData(nameof(Claims))]
    public async Task Claims_are_paid_by_the_tables(IMessage claim, uint energy)
    {
        Assert.Equal(ErrorCode.Success, await client.Refusal(claim));
        Assert.Equal(120 + energy, (await Bag()).SpinEnergy);
    }

    [Fact]
    public async Task Video_bonuses_are_limited_by_the_largest_daily_limit_of_their_place()
    {
        const ErrorCode Paid = ErrorCode.Success, TooMany = ErrorCode.DwelloryAlreadyClaimedError;
        // The order counts, as the limit here is 4. Zero videos are no valid request, and
        // uint.MaxValue must not wrap around when it is added to the count. Then 3 are paid, 2
        // more would make 5 and are refused whole, and 1 more makes exactly 4. The number stands
        // on both sides of the comparison so that a failure shows which step it was.
        foreach (var (times, answer) in ((uint, ErrorCode)[])[(0, ErrorCode.ParameterError), (uint.MaxValue, TooMany), (3, Paid), (2, TooMany), (1, Paid)])
            Assert.Equal((times, answer), (times, await client.Refusal(new CClaimAdBonus { BonusTimes = times })));
        await Restart();
        Assert.Equal(TooMany, await client.Refusal(new CClaimAdBonus { BonusTimes = 1 }));
        // Four videos at 15 each were paid; the refused requests added nothing.
        Assert.Equal(120u + 4 * 15, (await Bag()).SpinEnergy);

        village.Clock.Pass(TimeSpan.FromDays(1));
        // The full limit is free again and can be used up in one request.
        Assert.Equal(Paid, await client.Refusal(new CClaimAdBonus { BonusTimes = 4 }));
    }

    [Theory]
    [InlineData(false, 10)]
    [InlineData(true, 2)]
    public async Task Daily_claims_are_limited_in_any_24_hours(bool isBonus, int most)
    {
        var claim = new CClaimDailyTask { TaskId = 1, IsBonus = isBonus };
        Assert.Equal(ErrorCode.Success, await client.Refusal(claim));
        // One claim lies at hour 0 and the others at hour 23. This separates a window of 24 hours
        // from a count that starts afresh with the day.
        village.Clock.Pass(TimeSpan.FromHours(23));
        for (var i = 1; i < most; i++)
            Assert.Equal(ErrorCode.Success, await client.Refusal(claim));

        await Restart();
        var energy = (await Bag()).SpinEnergy;
        Assert.Equal(ErrorCode.DwelloryAlreadyClaimedError, await client.Refusal(claim));
        Assert.Equal(energy, (await Bag()).SpinEnergy);

        // Now the first claim is 24 hours old and drops out, while those of hour 23 still count.
        // So exactly one more is paid: with a limit of 10, nine old ones and this one.
        village.Clock.Pass(TimeSpan.FromHours(1));
        Assert.Equal(ErrorCode.Success, await client.Refusal(claim));
        Assert.Equal(ErrorCode.DwelloryAlreadyClaimedError, await client.Refusal(claim));
    }

    /// <summary>
    /// Plain and bonus tasks are both forgotten by the same wish, videos by another.
    /// </summary>
    public static TheoryData<IMessage, DebugType> Forgotten => new()
    {
        { new CClaimDailyTask { TaskId = 1 }, DebugType.ClearTaskClaimed },
        { new CClaimDailyTask { TaskId = 1, IsBonus = true }, DebugType.ClearTaskClaimed },
        { new CClaimAdBonus { BonusTimes = 1 }, DebugType.ClearAdBonus },
    };

    [Theory, MemberData(nameof(Forgotten))]
    public async Task A_tester_can_have_the_day_s_claims_forgotten(IMessage claim, DebugType wish)
    {
        // Set before the restart so that the server starts with cheats allowed, which the debug
        // request below needs.
        village.AllowsCheats = true;
        await Restart();
        // Ten claims use up the largest of the limits, which are 10 tasks, 2 bonuses and 4 videos.
        // The answers aren't checked because for the smaller limits some of them are refusals.
        for (var i = 0; i < 10; i++)
            await client.Refusal(claim);
        Assert.Equal(ErrorCode.DwelloryAlreadyClaimedError, await client.Refusal(claim));

        await client.Ask<SDwelloryDebug>(new CDwelloryDebug { DebugType = wish });
        Assert.Equal(ErrorCode.Success, await client.Refusal(claim));
    }

    [Fact]
    public async Task A_daily_deal_is_paid_once_between_two_refreshes()
    {
        var claim = new CClaimShopDaily { ShopItemId = 4 };
        Assert.Equal(ErrorCode.Success, await client.Refusal(claim));
        await Restart();
        Assert.Equal(ErrorCode.DwelloryAlreadyClaimedError, await client.Refusal(claim));
        // 120 and one payment of 30.
        Assert.Equal(150u, (await Bag()).SpinEnergy);

        // The game's countdown is over some seconds before midnight.
        village.Clock.Pass(TimeSpan.FromHours(12) - TimeSpan.FromSeconds(6));
        // Still refused 6 seconds short of 12 hours after the claim, and paid 2 seconds later. The
        // deal thus returns at a fixed time of day and not 24 hours after it was claimed.
        Assert.Equal(ErrorCode.DwelloryAlreadyClaimedError, await client.Refusal(claim));
        village.Clock.Pass(TimeSpan.FromSeconds(2));
        Assert.Equal(ErrorCode.Success, await client.Refusal(claim));
    }

    [Fact]
    public async Task A_free_pack_needs_a_running_promotion_its_product_and_the_purchases()
    {
        await Buy("spins"); // in the round before
        village.Clock.Pass(TimeSpan.FromDays(1));
        // The other one runs in the first hour of the day.
        var promotion = Assert.Single((await client.Ask<SGetShopConfig>(new CGetShopConfig())).ShopSaleConfigs);
        Assert.Equal("3101620", promotion.OpenParam);
        var id = promotion.ShopSaleInsId;
        // Later variants are made with the copy constructor, which leaves this claim as it is.
        var claim = new CClaimPayBonus { Type = PayBonusType.ShopActivity, EventId = id, ProductId = "spins" };
        await Buy("spins");
        await Buy("bundle");
        await Buy("bundle");
        await client.Ask<SPreparePayment>(new CPreparePayment { ProductId = "spins" });
        // The pack takes two purchases of "spins" within this round. One has been made; the one
        // from the day before and the order that was merely prepared don't count.
        Assert.Equal(ErrorCode.ParameterError, await client.Refusal(claim));
        // "bundle" was bought twice in this round, but it isn't the promotion's product.
        Assert.Equal(ErrorCode.ParameterError, await client.Refusal(new CClaimPayBonus(claim) { ProductId = "bundle" }));

        await Buy("spins");
        var energy = (await Bag()).SpinEnergy;
        Assert.Equal(ErrorCode.ParameterError, await client.Refusal(new CClaimPayBonus(claim) { EventId = id + "1" }));
        village.Clock.Pass(TimeSpan.FromDays(-3)); // a wrong clock
        // The second purchase has made the claim good, and it stays good though the clock now
        // shows a time before the promotion.
        Assert.Equal(ErrorCode.Success, await client.Refusal(claim));
        Assert.Equal(ErrorCode.DwelloryAlreadyClaimedError, await client.Refusal(claim));
        Assert.Equal(energy + 100, (await Bag()).SpinEnergy);

        // Prepares and verifies an order without fulfilling it, which is enough for the purchase
        // to count. The order's id serves as the transaction's id too, because a transaction can't
        // pay for two orders.
        async Task Buy(string product)
        {
            var order = (await client.Ask<SPreparePayment>(new CPreparePayment { ProductId = product })).Payment.PaymentId;
            await client.Ask<SVerifyPayment>(new CVerifyPayment { PaymentId = order, TransactionId = order, Receipt = "paid" });
        }
    }

    [Theory]
    [InlineData("gems", 120, 0)]
    [InlineData("spins", 220, 0)]
    [InlineData("bundle", 420, 0)]
    [InlineData("tree", 120, 100)]
    [InlineData("rescue", 190, 0)]
    public async Task A_purchase_cut_off_in_the_middle_is_paid_once(string product, uint energy, uint apples)
    {
        var order = (await client.Ask<SPreparePayment>(new CPreparePayment { ProductId = product })).Payment;
        var receipt = new CVerifyPayment { PaymentId = order.PaymentId, TransactionId = "t1", Receipt = "paid" };
        // Verified but not yet fulfilled: this is where the game is cut off.
        Assert.False((await client.Ask<SVerifyPayment>(receipt)).Payment.IsDuplicate);

        await Restart();
        var open = Assert.Single((await client.Ask<SListUnfulfilledPayments>(new CListUnfulfilledPayments())).Payments);
        Assert.Equal((order.PaymentId, product), (open.PaymentId, open.ProductId));
        // Sending the same receipt again succeeds and is marked as a duplicate, so the game can
        // repeat a request whose answer it lost. Another transaction for the same order is
        // refused.
        Assert.True((await client.Ask<SVerifyPayment>(receipt)).Payment.IsDuplicate);
        Assert.Equal(ErrorCode.PaymentVerifyError, await client.Refusal(new CVerifyPayment(receipt) { TransactionId = "t2" }));
        await client.Ask<SFulfillPayment>(new CFulfillPayment { PaymentId = order.PaymentId });

        Assert.Empty((await client.Ask<SListUnfulfilledPayments>(new CListUnfulfilledPayments())).Payments);
        // Fulfilling closes the order: it leaves the list, and even the right receipt is refused
        // from now on.
        Assert.Equal(ErrorCode.PaymentAlreadyFulfilledError, await client.Refusal(receipt));
        var bag = await Bag();
        // The totals include the 120 of a new player. "spins" adds 100 once, although it was
        // verified twice, and "gems" adds nothing to these two counts.
        Assert.Equal((energy, apples), (bag.SpinEnergy, bag.FriendToken));
    }

    [Fact]
    public async Task A_receipt_pays_for_one_order_only()
    {
        var first = (await client.Ask<SPreparePayment>(new CPreparePayment { ProductId = "spins" })).Payment;
        await client.Ask<SPreparePayment>(new CPreparePayment { ProductId = "gems" }); // the store may still deliver the first
        await client.Ask<SVerifyPayment>(new CVerifyPayment { PaymentId = first.PaymentId, TransactionId = "t1", Receipt = "paid" });
        var second = (await client.Ask<SPreparePayment>(new CPreparePayment { ProductId = "spins" })).Payment;

        // The second order is for the same product, but t1 has already paid for the first.
        Assert.Equal(ErrorCode.PaymentVerifyError, await client.Refusal(new CVerifyPayment { PaymentId = second.PaymentId, TransactionId = "t1", Receipt = "paid" }));
        // A new transaction without a receipt proves nothing.
        Assert.Equal(ErrorCode.PaymentVerifyError, await client.Refusal(new CVerifyPayment { PaymentId = second.PaymentId, TransactionId = "t2" }));
        Assert.Equal(ErrorCode.PaymentNotExistsError, await client.Refusal(new CVerifyPayment { PaymentId = "none", TransactionId = "t2", Receipt = "paid" }));
    }
}
