/*
 * Buys in a test store and checks that a payment is granted exactly once, whatever goes wrong on
 * the way. The tests cut the program off, lose messages with Lose, damage records or hide the
 * goods, then call MendWire or restart and let the game recover. AssertBought compares balances
 * and revenue with the state from the constructor. The last test leaves the game's own store aside
 * and runs separate IAPManagers.
 */
using Dwellory.Tools;

namespace Game.Tests.Store;

public sealed class PurchaseTests : StoreGame
{
    // 600 diamonds, which the game keeps, and 400 spin energy, which the server keeps.
    const int Cart = 11;
    /// <summary>
    /// The store's name for the product that the shop knows as Cart; open payments are looked up by
    /// it.
    /// </summary>
    const string CartId = "bundle_gardener";

    /// <summary>
    /// Balances before the first purchase, from which AssertBought measures.
    /// </summary>
    readonly (int Diamonds, int Energy) before;

    public PurchaseTests()
    {
        before = (Owner.Gem, Owner.SpinEnergy);
        // A value other than zero, so that AssertBought can see whether a purchase changed it.
        Owner.StorageCook.OpenStoreTimesWithoutPayment = 3;
    }

    /// <summary>
    /// The number is the total since the constructor, not since the last call. Two purchases mean
    /// 1200 diamonds and 800 energy more, a revenue count of 2 and 1998 cents.
    /// </summary>
    void AssertBought(int times)
    {
        // Spin energy is kept by the server, so its state is fetched before the comparison.
        GameNetConnection.Instance.RequestRestoreStatus(false, true);
        Play(10);
        Assert.Equal((before.Diamonds + 600 * times, before.Energy + 400 * times), (Owner.Gem, Owner.SpinEnergy));
        Assert.Equal(((uint)times, 999ul * (ulong)times), (Account.RevenueCount, Account.RevenueUSDCents));
        // Offers ask for these two.
        Assert.Equal((times > 0, times == 0), (Account.LastRevenueTime.HasBegun, Owner.StorageCook.OpenStoreTimesWithoutPayment == 3));
    }

    [Fact]
    public void Every_product_has_an_owner_that_hands_it_out() =>
        Assert.All(ProductKind.All, static kind => Assert.NotNull(StoreUIModel.OwnerOf(kind.Type)));

    /// <summary>
    /// The first round stops right after the tap on the sheet, the next one frame later, and so on,
    /// until a purchase ends by itself before the cut. Each round buys anew, so the count of rounds
    /// is also the number of grants expected.
    /// </summary>
    [Fact]
    public void A_program_that_is_killed_in_any_frame_after_the_payment_grants_once()
    {
        var bought = 0;
        for (var hasEnded = false; !hasEnded;)
        {
            Shop.Purchase(Cart, new());
            Tap("TakeButton");
            Play(bought++);
            // Has to be read before the restart, which ends the purchase in progress.
            hasEnded = !Iap.isPurchaseInProgress;
            ComeBackQuietly();
            AssertBought(bought);
            Assert.Null(Iap.GetUnfulfilledPayment(CartId));
        }
        // Guards the test itself: a purchase that finished at once would pass the loop without
        // being interrupted.
        Assert.True(bought > 3, "The purchase must take some frames, or no step was cut.");
    }

    /// <summary>
    /// A lost verification leaves the player without goods for now. A lost fulfilment comes after
    /// the goods were handed out, so there the danger is a second grant at the next start.
    /// </summary>
    [Theory]
    [InlineData(nameof(CVerifyPayment), WireFault.RequestLost, 0)]
    [InlineData(nameof(CVerifyPayment), WireFault.ReplyLost, 0)]
    [InlineData(nameof(CFulfillPayment), WireFault.RequestLost, 1)]
    [InlineData(nameof(CFulfillPayment), WireFault.ReplyLost, 1)]
    public void A_purchase_that_loses_a_message_is_granted_once_after_the_next_start(string request, WireFault fault,
        int grantedAtOnce)
    {
        Lose(request, fault);
        Shop.Purchase(Cart, new());
        StoreRun.Take();
        Assert.Equal(before.Diamonds + 600 * grantedAtOnce, Owner.Gem);
        if (grantedAtOnce == 0)
            AssertTold("UI_purchase_pending");

        MendWire();
        ComeBack();
        PlaySeconds(1);
        // The purchase was paid, so it must not be reported as abandoned.
        Assert.False(Shows(TextOf("UI_purchase_abandoned")));
        PlaySeconds(0.5f);
        // The reward window belongs to goods that arrive late; goods granted at once are not shown
        // again.
        Assert.Equal(grantedAtOnce == 0, Windows.GetOpenWindow<CommonGetRewardController>() is not null);
        AssertBought(1);
        Assert.Null(Iap.GetUnfulfilledPayment(CartId));
        // One more start must find nothing left to grant.
        ComeBackQuietly();
        AssertBought(1);
    }

    [Theory]
    [InlineData(WireFault.RequestLost)]
    [InlineData(WireFault.ReplyLost)]
    public void A_payment_whose_record_is_lost_is_granted_once(WireFault fault)
    {
        Lose(nameof(CVerifyPayment), fault);
        Shop.Purchase(Cart, new());
        StoreRun.Take();
        // Unreadable text replaces the game's own record of open payments, so the recovery can't
        // rest on that record.
        Stage.Store.Set("unfulfilled_payments", "damaged");
        MendWire();
        ComeBackQuietly();
        AssertBought(1);
    }

    [Fact]
    public void A_purchase_that_the_server_could_not_confirm_arrives_at_the_next_visit_to_the_store()
    {
        Lose(nameof(CVerifyPayment), WireFault.ReplyLost);
        Shop.Purchase(Cart, new());
        StoreRun.Take();
        Shoot("PurchasePending");
        AssertTold("UI_purchase_pending");
        MendWire();
        // There is no restart here: opening the store must be enough to fetch the purchase.
        StoreUIController.Open(null);
        StoreRun.Collect();
        AssertBought(1);
    }

    [Fact]
    public void Buying_again_recovers_the_open_purchase_with_the_goods_that_were_shown()
    {
        // The list of open payments is lost as well, or the restart would already recover the
        // purchase.
        Server.Fault = static name => name is nameof(CVerifyPayment) or nameof(CListUnfulfilledPayments)
            ? WireFault.RequestLost : WireFault.None;
        // The goods differ from what the product normally holds, so the final amount shows which
        // of the two was granted.
        Shop.Purchase(1, new(), new PurchaseGoods([new(ConstDefine.RESOURCE_GEM_ID, 7)]));
        StoreRun.Take();
        ComeBackQuietly();

        Shop.Purchase(1, new());
        Play(10);
        // The wait must end although the recovery failed, or the player would be stuck behind it.
        Assert.Null(Windows.GetOpenWindow<UIWaitingController>());
        AssertTold("UI_purchase_pending");

        MendWire();
        Shop.Purchase(1, new());
        Play(20);
        // The open purchase is finished instead of a new one being started, so nobody is asked to
        // pay again, and the 7 diamonds of the first sale arrive.
        Assert.Null(Sheet.Shown);
        Assert.Equal(before.Diamonds + 7, Owner.Gem);
    }

    [Fact]
    public void A_purchase_whose_goods_nobody_knows_stays_open_until_they_are_known()
    {
        // ToList makes a copy, which is needed because Clear empties the very list that was read.
        var bundles = Config.Common.BundleConfigs.ToList();
        Config.Common.BundleConfigs.Clear();
        Shop.Purchase(Cart, new());
        StoreRun.Take();
        Config.Common.BundleConfigs.AddRange(bundles);
        AssertTold("UI_notice_order_resend_contactus");
        // Neither goods nor revenue are booked, so the purchase can still be granted whole later.
        Assert.Equal((before.Diamonds, 0u), (Owner.Gem, Account.RevenueCount));

        ComeBack();
        StoreRun.Collect();
        AssertBought(1);
    }

    [Fact]
    public void A_purchase_whose_goods_nobody_knows_doesn_t_hold_up_another()
    {
        var bundles = Config.Common.BundleConfigs.ToList();
        Config.Common.BundleConfigs.Clear();
        Shop.Purchase(Cart, new());
        StoreRun.Take();
        AssertTold("UI_notice_order_resend_contactus");
        Lose(nameof(CVerifyPayment), WireFault.RequestLost);
        // This purchase brings its goods along, so it doesn't depend on the emptied bundles. Now
        // two purchases are open, and only this one can be completed.
        Shop.Purchase(1, new(), new PurchaseGoods([new(ConstDefine.RESOURCE_GEM_ID, 7)]));
        StoreRun.Take();
        AssertTold("UI_purchase_pending");

        MendWire();
        StoreUIController.Open(null);
        StoreRun.Collect();
        // The bundles return only after the collection, so the cart stayed unknown all through it.
        Config.Common.BundleConfigs.AddRange(bundles);
        Assert.Equal(before.Diamonds + 7, Owner.Gem);
    }

    /// <summary>
    /// Four ways to end without paying, one after the other: cancelling, a declined payment, a
    /// failed preparation and a program that ends while the sheet is open.
    /// </summary>
    [Fact]
    public void What_was_not_paid_brings_nothing_and_the_player_is_told()
    {
        Shop.Purchase(Cart, new());
        Shoot("PurchaseSheet");
        StoreRun.Cancel();
        Assert.True(Shows(TextOf("UI_purchase_cancelled")));
        ComeBack();
        PlaySeconds(1);
        // The player was told of the cancelling at once, so the next start keeps quiet.
        Assert.False(Shows(TextOf("UI_purchase_abandoned")));

        ((TestStore)Iap.Store).NextFailure = StoreFailureReason.PaymentDeclined;
        Shop.Purchase(Cart, new());
        Play(10);
        AssertTold("UI_purchase_failed");

        Lose(nameof(CPreparePayment), WireFault.ReplyLost);
        Shop.Purchase(Cart, new());
        Play(10);
        AssertTold("UI_purchase_failed");
        MendWire();

        Shop.Purchase(Cart, new());
        PlayUntil(static () => Sheet.Shown is not null);
        // The first start after the interruption reports the abandoned purchase, the second no
        // longer does.
        foreach (var isNews in (bool[])[true, false])
        {
            ComeBack();
            PlaySeconds(1);
            Assert.Equal(isNews, Shows(TextOf("UI_purchase_abandoned")));
        }
        AssertBought(0);
    }

    [Fact]
    public void A_receipt_that_the_server_refuses_is_finished_without_goods()
    {
        Shop.Purchase(Cart, new());
        PlayUntil(static () => Sheet.Shown is not null);
        // Swapped while the sheet is open, so the payment goes through but the server is asked
        // about an order it doesn't have.
        Iap.SetUnfulfilledPaymentId(CartId, "no such order");
        StoreRun.Take();
        AssertTold("UI_purchase_refused");
        AssertBought(0);
        Assert.Null(Iap.GetUnfulfilledPayment(CartId));

        // The refused purchase must not block a new one of the same product.
        Shop.Purchase(Cart, new());
        StoreRun.Take();
        AssertBought(1);
    }

    [Fact]
    public void Double_clicks_buy_once_also_while_the_game_stands_still()
    {
        // With the game's time at a standstill, a guard against double clicks that counted game
        // time would never run out or never begin.
        Time.Scale = 0;
        Shop.Purchase(Cart, new());
        Shop.Purchase(Cart, new());
        PlaySeconds(1);
        // The spot is kept, because the button may be gone by the second tap.
        var take = Aim.At("TakeButton")!.Value;
        Pointer.Tap(take);
        Play(2);
        Pointer.Tap(take);
        PlaySeconds(1);
        Assert.Null(Sheet.Shown);
        AssertBought(1);
    }

    [Fact]
    public void A_recovery_leaves_another_wait_alone()
    {
        // A wait that has nothing to do with purchases; the recovery must close only its own.
        WaitingManager.Instance.OpenWindow(30, 0);
        Shop.RequestUnfulfilledPaymentsAndTryVerify("");
        Play(10);
        Assert.NotNull(Windows.GetOpenWindow<UIWaitingController>());
    }

    [Fact]
    public void A_store_that_fails_to_start_is_started_again_and_restores_what_is_owned()
    {
        var iap = StartOwnStore(StoreInitFailureReason.PurchasingUnavailable);
        Assert.Null(iap.GetOwnedProducts());
        // Time for the manager to try again by itself. That it succeeded shows in the purchases
        // that follow.
        PlaySeconds(6);
        foreach (var id in (string[])["diamonds_1", "bundle_cook", "starter_pack"])
        {
            iap.PurchaseProduct(id, null);
            Tap("TakeButton");
            PlayUntil(() => !iap.isPurchaseInProgress);
        }

        // A new manager with a new TestStore still finds what was bought; the consumable
        // diamonds_1 is not among it.
        iap = StartOwnStore(null);
        Assert.Equal("bundle_cook : NONCONSUMABLE\nstarter_pack : SUBSCRIPTION\n", iap.GetOwnedProductsFormatString());
        Assert.True(iap.IsSubscribed("starter_pack"));
        Assert.Equal(["bundle_cook", "starter_pack"], Answer(iap.RestorePurchases));

        // After 31 days the subscription has run out, while the bundle stays owned.
        Server.Skip(TimeSpan.FromDays(31));
        ComeBackQuietly();
        iap = StartOwnStore(null);
        Assert.False(iap.IsSubscribed("starter_pack"));
        Assert.Equal(["bundle_cook"], Answer(then => iap.CheckSubscriptionAndNonConsumableState(ignoreReceipt: true, then)));

        static IAPManager StartOwnStore(Enum? failure)
        {
            var manager = Stage.Root.AddChild("Purchases").Add<IAPManager>();
            manager.Store = new TestStore { NextFailure = failure };
            manager.Init(["diamonds_1"], ["bundle_cook"], ["starter_pack"]);
            Play(3);
            return manager;
        }

        // The answer comes through a callback, perhaps frames later, so the game is played until
        // it is there.
        static List<string> Answer(Action<Action<List<string>>> ask)
        {
            List<string>? ids = null;
            ask(answer => ids = answer);
            PlayUntil(() => ids is not null);
            return ids!;
        }
    }
}
