/*
 * Plays the store window of a simulated game as a player would, with taps, waits and a server
 * whose clock and wire the tests control. A test brings the saved state into place, opens the
 * store, buys through StoreRun or the helpers below, then compares diamonds, energy and revenue
 * with amounts read beforehand. Daily deals are forced by writing into the saved list before the
 * window opens. Where time matters, the state is saved first and a ComeBack call returns to the
 * game at a later date. Rewards are settled by StoreRun.Collect before the counters on screen are
 * read.
 */
using System.Globalization;
using Dwellory.Tools;

namespace Game.Tests.Store;

public sealed class StoreWindowTests : StoreGame
{
    /// <summary>
    /// Ids of daily sale rows, chosen because their outcome is known: FreeEnergy brings 20 energy,
    /// PaidEnergy brings 60 for 15 diamonds, and the question for SuperCooks asks for 14 diamonds.
    /// </summary>
    const int FreeEnergy = 1, SuperCooks = 4, Candies = 15, PaidEnergy = 14;
    const string FirstDeal = "DailyDealCommodityCell/BgImage", Ok = "notice/ButtonObject/RetryButton";

    /// <summary>
    /// The saved list itself, so what a test writes here is what the store reads, and what the
    /// store writes can be asserted here.
    /// </summary>
    static StorageList<StorageDailySale> Deals => StoreUIModel.Daily.DailySaleData;

    /// <summary>
    /// Replaces whatever was drawn for the first slot with a fresh, untaken deal. This has to come
    /// before Open, so that the cell under FirstDeal is built from it.
    /// </summary>
    static void OpenWithDeal(int id)
    {
        Deals[0] = new StorageDailySale { Id = id };
        StoreUIController.Open(null);
        Play(1);
    }

    /// <summary>A pack of the detail view, by its place in the row.</summary>
    static Node Pack(int index) => Window.Part("Scroll View/Viewport/Content/StoreUIBaseCommodityGroup").Children[index];

    /// <summary>
    /// Searches below the given pack, since the packs share their button names. Aim.At gives null
    /// until the button can be reached, so the first wait covers a view that is still opening.
    /// </summary>
    static void TapIn(Node pack, string button)
    {
        PlayUntil(() => Aim.At(pack.FindDeep(button)!) is not null);
        PlaySeconds(1.1f); // the row may still scroll
        Tap(pack.FindDeep(button)!);
    }

    /// <summary>
    /// Cuts off the one-character currency sign and reads the rest with a decimal point whatever
    /// the machine's culture: "$4.99" becomes 4.99.
    /// </summary>
    static float PriceOf(StoreUIBaseCellController pack) =>
        float.Parse(pack.Part<Label>("BgImage/PriceButtonGroup/PriceButton/DiscountText").Text[1..], CultureInfo.InvariantCulture);

    /// <summary>
    /// Needs the detail view to be open, because the pack comes from its row. Tests that interrupt
    /// a purchase call TapIn and StoreRun step by step instead.
    /// </summary>
    static void Buy(Node pack)
    {
        TapIn(pack, "PriceButton");
        StoreRun.Take();
        StoreRun.Collect();
    }

    [Fact]
    public void Diamonds_are_bought_from_the_main_screen_and_fly_to_the_counter()
    {
        // The store button on the main screen needs the map to be built up to the unlock condition
        // first.
        HomeMap.BuildUpTo(Config.Common.GlobalConfig.ShopUnlockCondition);
        var diamonds = Owner.Gem;
        Tap("StoreButton");
        Shoot("Store");
        // Compares two lists of booleans cell by cell: the no-ads mark must stand on the packs
        // from 4.99 up, and on no cheaper one.
        Assert.Equal(
            Window.Node.GetAllInTree<StoreUIBaseCellController>(hidden: false).Select(static cell => PriceOf(cell) >= 4.99f),
            Window.Node.GetAllInTree<StoreUIBaseCellController>(hidden: false).Select(static cell => cell.Part("BgImage/RemoveAdsGroup").Active));
        Assert.True(Shows(TextOf("UI_store_no_ad_breaks")));
        StoreRun.Buy("StoreUIBaseCommodityCell4/BgImage/PriceButtonGroup/PriceButton");
        // The pack costs 499 cents, which reaches the 4.99 limit, so the no-ads promise is used up
        // and its marks must go.
        Assert.Equal((diamonds + 450, 499ul), (Owner.Gem, Account.RevenueUSDCents));
        Assert.False(Shows(TextOf("UI_store_no_ad_breaks")));
        Assert.DoesNotContain(
            Window.Node.GetAllInTree<StoreUIBaseCellController>(hidden: false), static cell => cell.Part("BgImage/RemoveAdsGroup").Active);
        // The account already holds 450 more, but the counter still shows the old sum. It catches
        // up after Collect, when the flight has landed two seconds later.
        Assert.True(Shows($"{diamonds}", Window.Part("TopGroup")));
        StoreRun.Collect();
        Shoot("StoreFlight");
        PlaySeconds(2);
        Assert.True(Shows($"{diamonds + 450}", Window.Part("TopGroup")));

        Tap("OpenUpButton");
        Shoot("StoreDetail");
        Window.Part<ScrollView>("Scroll View").NormalizedPosition = new(1, 0);
        Shoot("StoreDetailEnd");
        Tap("StoreUI/CloseButton");
        Assert.Equal(1, Owner.StorageCook.OpenStoreTimesWithoutPayment);
        PlaySeconds(0.5f);
        // A second opening after the first was closed from the detail view must still offer the
        // way into that view.
        StoreUIController.Open(null);
        Tap("OpenUpButton");
    }

    [Fact]
    public void On_a_tablet_the_store_is_smaller_and_still_sells()
    {
        // The screen rate is set before the game comes back and the store opens, so that both are
        // laid out for the 4:3 screen.
        DeviceHelper.ScreenRate = 4 / 3f;
        ComeBack();
        StoreUIController.Open(null);
        Shoot("StoreOnTablet");
        // The scales stand in the order of the paths: 0.8 for the close button and the top group,
        // 0.85 for the short list.
        Assert.Equal([0.8f, 0.8f, 0.85f], ((string[])["CloseButton", "TopGroup", "ScrollViewAbbreviation"]).Select(path => Window.Part(path).Scale.X));
        StoreRun.Buy("StoreUIBaseCommodityCell3/BgImage/PriceButtonGroup/PriceButton");
        StoreRun.Collect();
        Tap("OpenUpButton");
        Assert.Equal(0.85f, Window.Part("Scroll View").Scale.X);
        Tap("StoreUI/CloseButton");
    }

    [Fact]
    public void The_store_goes_with_its_scene_and_sells_over_a_paused_level()
    {
        // This store belongs to the home scene. Entering the level changes the scene, and the
        // window must be gone afterwards.
        StoreUIController.Open(null);
        Owner.PassLevel(1, LevelIds.Of(1, 14));
        var level = GameRun.Enter(LevelIds.Of(1, 15));
        Assert.Null(Windows.GetOpenWindow<StoreUIController>());

        level.SceneFsmGame.Pause();
        // With no diamonds BuyBoost fails and brings up the store, which is why the next line can
        // buy without opening it.
        Owner.SetResourceAmount(ConstDefine.RESOURCE_GEM_ID, 0, true);
        Assert.False(Shop.BuyBoost(ConstDefine.RESOURCE_CANDY_ID, new(), disEvent: true));
        StoreRun.Buy("StoreUIBaseCommodityCell3/BgImage/PriceButtonGroup/PriceButton");
        StoreRun.Collect();
        Shoot("StoreInLevel");
        // The count began at 0, so the 80 on the counter is exactly what the pack brought.
        Assert.True(Shows("80", Window.Part("TopGroup")));
        Tap("OpenUpButton");
        Assert.Equal(9, Window.Node.GetAllInTree<StoreUIBaseCellController>(hidden: false).Count);
    }

    [Theory]
    [InlineData(EActivityType.OPS_EVENT_TYPE_BEACH_PARTY, true)]
    [InlineData(EActivityType.OPS_EVENT_TYPE_HALLOWEEN_TREASURE, false)]
    public void A_deal_of_an_event_takes_the_slot_before_it_while_the_event_runs(EActivityType type, bool runs)
    {
        OfferRun.MakeRegular();
        StorageManager.Instance.SaveToLocal();
        // The jump decides which event is running: on the day reached, the beach party is on and
        // the Halloween treasure is not.
        ComeBackQuietly(TimeSpan.FromDays(35.5));
        var groups = Config.Common.ShopDailySaleGroupConfigs;
        // The binding is needed just while the sale is drawn. It is set back before the assertion,
        // so that a failure there can't leave it in the configuration.
        groups[4].BindActivityType = (int)type;
        Shop.GenerateDailySale();
        groups[4].BindActivityType = 0;
        // Each deal is followed from its id to its row and from there to its group. With the event
        // running the groups are 0, 4, 2, otherwise 0, 1, 2.
        Assert.Equal(
            [groups[0], groups[runs ? 4 : 1], groups[2]],
            Deals.Select(deal => groups.Single(group => group.GroupType == Config.Common.ShopDailySaleConfigs.Single(row => row.Id == deal.Id).GroupType)));
    }

    [Fact]
    public void A_free_deal_is_taken_once_and_puts_out_the_badge()
    {
        Assert.Equal(0, RedPointCenter.Instance.Get("dailyDeal"));
        HomeMap.BuildUpTo(Config.Common.GlobalConfig.CookingUnlockCondition);
        StorageManager.Instance.SaveToLocal();
        ComeBackQuietly();
        var (energy, claims) = (Owner.SpinEnergy, 0);
        // The fault hook serves as a counter here. It lets each request through and adds one for
        // each claim of a daily deal.
        Server.Fault = name =>
        {
            claims += name == nameof(CClaimShopDaily) ? 1 : 0;
            return WireFault.None;
        };
        Assert.Equal(1, RedPointCenter.Instance.Get("dailyDeal"));
        OpenWithDeal(FreeEnergy);
        var cell = Window.Node.GetAllInTree<StoreUIDailyDealCell>(hidden: false)[0];
        // Two clicks follow each other with no play between them, so the second comes before the
        // first claim is answered. Together with the later tap they must make one claim and bring
        // 20 energy once.
        cell.OnBuyClicked();
        cell.OnBuyClicked();
        StoreRun.Collect();
        Tap(FirstDeal);
        Shoot("StoreDealTaken");
        Assert.Equal((energy + 20, 1, 0), (Owner.SpinEnergy, claims, RedPointCenter.Instance.Get("dailyDeal")));
    }

    [Fact]
    public void Who_buys_a_boost_that_is_still_locked_is_told_when_it_opens()
    {
        // The lock shows in the text of the question, which names the price and the level from
        // which the boost can be used. Nothing is bought here.
        OpenWithDeal(SuperCooks);
        Tap(FirstDeal);
        Shoot("StoreLockedBoost");
        Assert.True(Shows("Super cooks for 14 diamonds?\nFor use from level 1-11 on."));
    }

    [Fact]
    public void Pieces_of_a_look_are_sold_when_its_area_is_open_and_as_long_as_the_player_lacks_some()
    {
        const int lanternWoods = 107, starDome = 31070205, pieces = 21107001;
        // Content has the form "resource,amount", so this finds the row that sells five of these
        // pieces. Single fails if there is no such row or more than one.
        var deal = Config.Common.ShopDailySaleConfigs.Single(static row => row.Content == $"{pieces},5");
        // NoNeedOf gives a reason not to offer the deal, and null when it can be sold. Here the
        // area is still closed.
        Assert.NotNull(StoreUIModel.NoNeedOf(deal));
        HomeMap.BuildUpTo(HomeMap.Map.FindArea(lanternWoods)!.BuildingPointDict.Keys.First());
        // 200 diamonds pay for the full pack of 5 at 100, which leaves the 100 that the second
        // purchase starts from.
        Owner.SetResourceAmount(ConstDefine.RESOURCE_GEM_ID, 200, true);
        OpenWithDeal(deal.Id);
        Shoot("StorePieces");
        Tap(FirstDeal);
        Tap(Ok);
        Shoot("StorePiecesReward");
        StoreRun.Collect();
        Assert.Equal((100, 5), (Owner.Gem, Owner.GetResourceAmount(pieces)));

        // The last ones are sold at their share of the price.
        var all = HomeMap.Map.FindBuilding(starDome)!.Config.Price;
        // Two pieces are missing, so 2 of 5 are sold: 100 * 2 / 5 = 40 diamonds. That leaves 60,
        // and the pieces stop at the full price of the look.
        Owner.SetResourceAmount(pieces, all - 2, true);
        OpenWithDeal(deal.Id);
        Shoot("StoreLastPieces");
        Tap(FirstDeal);
        Tap(Ok);
        StoreRun.Collect();
        Assert.Equal((60, all), (Owner.Gem, Owner.GetResourceAmount(pieces)));
        Assert.NotNull(StoreUIModel.NoNeedOf(deal));
        // Once the look is unlocked its pieces are of no use, even with none in hand. Useful then
        // turns the same content into diamonds worth the deal's price.
        HomeMap.Map.FindBuilding(starDome)!.Unlock();
        Owner.SetResourceAmount(pieces, 0, true);
        Assert.NotNull(StoreUIModel.NoNeedOf(deal));
        Assert.Equal([new(ConstDefine.RESOURCE_GEM_ID, deal.Price)], UserDataMoudule.Useful(deal.Content));
    }

    /// <summary>
    /// The two faults differ in what the server knows. With RequestLost it has not heard of the
    /// claim, with ReplyLost it may have carried it out already, so the second try must not charge
    /// or pay again.
    /// </summary>
    [Theory]
    [InlineData(WireFault.RequestLost)]
    [InlineData(WireFault.ReplyLost)]
    public void A_deal_that_meets_an_error_says_so_and_is_paid_once_at_the_next_try(WireFault fault)
    {
        var (diamonds, energy) = (Owner.Gem, Owner.SpinEnergy);
        OpenWithDeal(PaidEnergy);
        Lose(nameof(CClaimShopDaily), fault);
        Tap(FirstDeal);
        Tap(Ok);
        Play(10);
        AssertTold("UI_cannot_connect_to_google_play");
        // After the error the player's diamonds are untouched, whichever half of the exchange was
        // lost.
        Assert.Equal(diamonds, Owner.Gem);

        MendWire();
        Tap(FirstDeal);
        Tap(Ok);
        StoreRun.Collect();
        // Two confirmed tries end in one payment: 15 diamonds less, 60 energy more, and the slot
        // marked as taken.
        Assert.Equal((diamonds - 15, energy + 60, StoreUIModel.DealTaken), (Owner.Gem, Owner.SpinEnergy, Deals[0].State));
    }

    [Fact]
    public void A_deal_whose_day_ends_behind_its_question_says_so()
    {
        var diamonds = Owner.Gem;
        OpenWithDeal(Candies);
        Tap(FirstDeal);
        // The clock jumps past the end of the deal's day while the question is still open, so the
        // answer confirms a deal that no longer holds.
        Server.Skip(TimeSpan.FromHours(13));
        PlaySeconds(2);
        Tap(Ok);
        AssertTold("UI_offer_over");
        Assert.Equal(diamonds, Owner.Gem);
    }

    [Fact]
    public void A_deal_brings_nothing_when_the_diamonds_have_gone_meanwhile()
    {
        var candies = Owner.GetResourceAmount(ConstDefine.RESOURCE_CANDY_ID);
        OpenWithDeal(Candies);
        Tap(FirstDeal);
        // The diamonds fall below the price after the question has appeared, so the price must be
        // checked again on confirming. Neither the 11 diamonds nor the candies may change.
        Owner.SetResourceAmount(ConstDefine.RESOURCE_GEM_ID, 11, true);
        Tap(Ok);
        AssertTold("UI_notice_title_lack_diamond");
        Assert.Equal((11, candies), (Owner.Gem, Owner.GetResourceAmount(ConstDefine.RESOURCE_CANDY_ID)));
    }

    [Fact]
    public void Who_is_short_of_diamonds_for_energy_is_led_to_them()
    {
        // One diamond short is the closest case that must still be refused.
        Owner.SetResourceAmount(ConstDefine.RESOURCE_GEM_ID, Config.Common.GlobalConfig.EnergyGemPrice - 1, true);
        EnergyModel.Instance.SetEnergy(1);
        Windows.OpenWindow<BuyEnergyController>();
        // This tap can't buy the energy and leads to the store, where the next line buys a pack.
        // After the store is closed, the same button fills the energy.
        Tap("btn3Button/btn3Button");
        StoreRun.Buy("StoreUIBaseCommodityCell3/BgImage/PriceButtonGroup/PriceButton");
        StoreRun.Collect();
        Tap("StoreUI/CloseButton");
        // Read after the pack has arrived, so that the difference below is the price of the energy
        // alone.
        var diamonds = Owner.Gem;
        Tap("btn3Button/btn3Button");
        Assert.Equal(
            (diamonds - Config.Common.GlobalConfig.EnergyGemPrice, EnergyModel.Instance.MaxEnergy()),
            (Owner.Gem, EnergyModel.Instance.EnergyNumber()));
    }

    [Fact]
    public void An_open_store_draws_new_deals_once_at_the_refresh_second()
    {
        // The taken slot and the purchase count are saved before the return, so that the refresh
        // has something to reset.
        Deals[0].State = StoreUIModel.DealTaken;
        StoreUIModel.Daily.DailySalePurchaseCount = 1;
        StorageManager.Instance.SaveToLocal();
        // The time to the server's next midnight less 20 seconds: at 10:00:00 this would be a jump
        // of 13:59:40. The store is thus open when the day changes.
        ComeBackQuietly(Server.Now.Date.AddDays(1) - Server.Now - TimeSpan.FromSeconds(20));
        StoreUIController.Open(null);
        Play(1);
        Assert.True(Shows(TextOf("UI_store_deal_taken")));

        PlayUntil(static () => Deals[0].State == StoreUIModel.DealOpen);
        // Keeping the object and comparing references shows that no second draw replaced it within
        // the next eight seconds, even by an equal deal.
        var drawn = Deals[0];
        PlaySeconds(8);
        Assert.Same(drawn, Deals[0]);
        Assert.False(Shows(TextOf("UI_store_deal_taken")));
        Assert.Equal(0, StoreUIModel.Daily.DailySalePurchaseCount);
        // A day has 86,400 seconds. The range allows up to 20 of them to have passed since the
        // draw.
        Assert.InRange(JobModule.Instance.GetJob(JobType.DailySale)!.RemainingTime, 86_380ul, 86_400ul);
        Assert.Equal([1, 2, 5, 3], StoreUIModel.WithRows(Deals, Config.Common.ShopDailySaleConfigs)
            .Select(static deal => deal.Row.GroupType));
    }

    [Fact]
    public void The_daily_sale_takes_the_place_of_the_bundle_until_it_is_bought()
    {
        OfferRun.MakeRegular();
        HomeMap.BuildUpTo(Config.Common.GlobalConfig.ShopUnlockCondition);
        HomeMap.TakeRewards();
        StorageManager.Instance.SaveToLocal();
        ComeBackQuietly();
        Tap("StoreButton");
        Shoot("StoreDailySale");
        Assert.Null(Aim.At("StoreUIBundlesGroup1"));
        // ConvertAll runs at once, unlike a lazy Select, so Before holds the amounts from before
        // the purchase.
        var shown = Window.Node.GetInTree<StoreUIDailySaleController>()!.Node.GetAllInTree<RewardView>(hidden: false)
            .ConvertAll(static cell => (Line: cell.Proceed!, Before: Owner.GetResourceAmount(cell.Proceed!.m_ResourceId)));
        StoreRun.Buy("StoreUIDailyPurchaseGroup/BgImage/PriceButtonGroup/PriceButton");
        StoreRun.Collect();

        Assert.Equal(3, shown.Count);
        // Infinite energy is left out of the comparison of amounts, though it counts among the
        // three lines shown.
        Assert.All(shown.Where(static one => one.Line.m_ResourceId != ConstDefine.RESOURCE_INFINITY_ENERGY_ID), static one =>
            Assert.Equal(one.Before + one.Line.m_Amount, Owner.GetResourceAmount(one.Line.m_ResourceId)));
        // The bundle could not be aimed at while the daily sale was on offer. Now its button must
        // be within reach.
        Tap("StoreUIBundlesGroup1/BgImage/PriceButtonGroup/PriceButton");
    }

    /// <summary>
    /// Takes the waiting rewards and saves before going on by the given number of days, since the
    /// return starts from the saved state. Day 0 comes back without a jump in time.
    /// </summary>
    void ComeBackToPromotion(int day)
    {
        HomeMap.BuildUpTo(3102010);
        HomeMap.TakeRewards();
        StorageManager.Instance.SaveToLocal();
        ComeBackQuietly(TimeSpan.FromDays(day));
    }

    [Fact]
    public void After_two_packs_the_third_is_free()
    {
        ComeBackToPromotion(day: 10);
        // The first call may put the promotion's window on the screen. After that is closed, a
        // second call must report that it opened nothing.
        StoreActivityManager.Instance.OpenStoreActivityWithCheck();
        Windows.GetOpenWindow<UIStoreGetXBuyXMainController>()?.Close();
        Assert.False(StoreActivityManager.Instance.OpenStoreActivityWithCheck());
        Shoot("StorePromotionTile");
        Tap("UIStoreGetXBuyXButton/Root");
        Tap("BottomGroup/BuyButton");
        var (energy, diamonds) = (Owner.SpinEnergy, Owner.Gem);
        Buy(Pack(1));
        Assert.True(Shows("1/2", Pack(1)));
        Buy(Pack(1));
        PlaySeconds(2);
        Shoot("StoreThirdFree");

        // The server has granted the free pack but its answer is lost. The repeated claim must end
        // with three packs of 550 energy in all and two payments.
        Lose(nameof(CClaimPayBonus), WireFault.ReplyLost);
        TapIn(Pack(1), "ClaimButton");
        Play(10);
        AssertTold("UI_cannot_connect_to_google_play");
        MendWire();
        TapIn(Pack(1), "ClaimButton");
        StoreRun.Collect();
        Assert.Equal((energy + 3 * 550, diamonds, 2u), (Owner.SpinEnergy, Owner.Gem, Account.RevenueCount));
        Assert.True(Shows("$4.99", Pack(1)));
        Assert.Null(UIRoot.Instance.Node.GetInTree<StoreActivityEntryController>());
    }

    /// <summary>The second purchase was begun in time. It arrives when the promotion is over.</summary>
    [Fact]
    public void A_free_pack_that_its_promotion_s_end_cuts_off_comes_at_home_once()
    {
        ComeBackToPromotion(day: 10);
        var energy = Owner.SpinEnergy;
        StoreUIController.Open(null);
        Tap("OpenUpButton");
        Buy(Pack(1));
        // The second pack is paid, but the request to verify it is lost, so the purchase stays
        // open until the player comes back.
        Lose(nameof(CVerifyPayment), WireFault.RequestLost);
        TapIn(Pack(1), "PriceButton");
        StoreRun.Take();
        MendWire();

        ComeBack(TimeSpan.FromDays(4)); // the purchase is recovered
        PlayUntil(() => Owner.SpinEnergy >= energy + 2 * 550);
        StorageManager.Instance.SaveToLocal();
        var tries = 0;
        // The increment sits in the condition to count the claims. It runs when the name matches,
        // and as the result is above 0, each of these claims is lost.
        Server.Fault = name => name == nameof(CClaimPayBonus) && ++tries > 0 ? WireFault.RequestLost : WireFault.None;
        ComeBackQuietly();
        PlaySeconds(2);
        // One failed try must leave one due in the save, from which the free pack is delivered
        // later.
        Assert.Equal((1, 1), (tries, Owner.StorageCook.Dues.Count));
        MendWire();
        SceneFsm.mInstance.ChangeScene(SceneType.World); // as from a level: no new login is needed
        PlayUntil(static () => Windows.GetOpenWindow<NoticeController>() is not null);
        AssertTold("UI_offer_free_pack");
        StoreRun.Collect();
        // Another return must find no due left and bring no fourth pack.
        ComeBackQuietly();
        Assert.Empty(Owner.StorageCook.Dues);
        Assert.Equal((energy + 3 * 550, 2u), (Owner.SpinEnergy, Account.RevenueCount));
    }

    [Fact]
    public void A_promotion_counts_its_own_pack_and_takes_its_marks_along_when_it_ends_in_the_open_store()
    {
        ComeBackQuietly(TimeSpan.FromDays(10));
        Assert.False(StoreActivityManager.Instance.IsRunning(JobType.StoreActivity_BUY_GET_FREE)); // the hill isn't there yet
        // No time passes here. What makes the promotion start is the map being built, not the
        // date.
        ComeBackToPromotion(day: 0);
        StoreUIController.Open(null);
        Tap("OpenUpButton");
        // Pack 0 does not belong to the promotion, so the count on pack 1 stays at 0/2, and pack 2
        // carries no mark.
        Buy(Pack(0));
        Assert.Equal((true, false), (Shows("0/2", Pack(1)), Shows("0/2", Pack(2))));
        // The promotion ends while the store is open, and the mark must go without a new opening.
        Server.Skip(TimeSpan.FromDays(4));
        PlaySeconds(2);
        Assert.False(Shows("0/2", Pack(1)));
    }

    [Fact]
    public void A_promotion_begins_on_its_day_and_ends_alone()
    {
        var promotions = StoreActivityManager.Instance;
        var (now, saved) = (IServerClient.Current.GetServerTime(), Owner.StorageCook.StoreActivity);
        // Cleared so that the promotions written below are the sole ones saved.
        saved.SaleConfigDict.Clear();
        Write("first", 6, StoreActivityManager.BUY_GET_FREE, now);
        Write("second", 7, StoreActivityManager.BUY_GET_FREE, now);
        Write("tomorrow", 8, StoreActivityManager.SECOND_DISCOUNT, now + 86_400_000);
        promotions.RefreshAllActivity();
        Assert.Equal(["first", "second"], Running());

        // With SaleData1 at 1, a single purchase earns the free pack. Granting it ends "first",
        // while "second", of the same type on another product, goes on.
        promotions.OnGetProduct(Config.Common.GetShopConfig(6)!);
        promotions.Grant(new PayBonusClaim("first", "spinenergy_1", StoreActivityManager.BUY_GET_FREE));
        Assert.Equal(["second"], Running());

        // Each promotion lasts 86,400,000 milliseconds, which is one day, so "tomorrow" begins
        // just when the other two end.
        void Write(string id, int product, string type, ulong start) => saved.SaleConfigDict[id] = new()
        {
            SaleId = id, ProductId = product, SaleType = type, SaleData1 = 1, StartTime = start, EndTime = start + 86_400_000,
        };

        IEnumerable<string> Running() =>
            Config.Common.ShopConfigs.SelectMany(promotions.PromotionsOn).Select(static promotion => promotion.Id);
    }

    [Fact]
    public void The_second_pack_is_half_price_once()
    {
        var reports = new StoreReports(Server);
        ComeBackToPromotion(day: 24);
        // Drops what was reported on the way here, so that the text below has to match the reports
        // from the event onward.
        reports.Forget();
        EventDispatcher.Instance.DispatchEvent(new ActivityUpdateEvent());
        Tap("UISroreSaleDiscountButton/Root");
        Tap("BottomGroup/BuyButton");
        TapIn(Pack(2), "PriceButton");
        // A cancelled purchase is reported as unsuccessful and must not use up the promotion, as
        // the two purchases below show.
        StoreRun.Cancel();
        reports.Assert("StoreSale Game Click NotSuccess", """
            StoreSale PopMain secondhalf0 lobby SECOND_DISCOUNT
            StoreSale ShowIcon secondhalf0 lobby SECOND_DISCOUNT
            StoreSale Play secondhalf0 lobby SECOND_DISCOUNT
            Game ShopOpen new_chef_gem
            Click NewChefGem spinenergy_3 1000001
            NotSuccess NewChefGem spinenergy_3 1000001 Cancel
            """);
        var energy = Owner.SpinEnergy;
        Buy(Pack(2));
        PlaySeconds(2);
        Shoot("StoreSecondHalf");
        Buy(Pack(2));
        // The first pack costs 999 cents and the second 499, both with the full 1200 energy. After
        // that the half price is gone.
        Assert.Equal((energy + 2 * 1200, 999ul + 499), (Owner.SpinEnergy, Account.RevenueUSDCents));
        Assert.False(Shows("$4.99", Pack(2)));
        Assert.False(StoreActivityManager.Instance.IsRunning(JobType.StoreActivity_SECOND_DISCOUNT));
    }

    [Fact]
    public void First_pay_is_off_and_doubles_each_pack_once_when_it_is_switched_on()
    {
        var firstPay = FirstPayModel.Instance;
        HomeMap.BuildUpTo(Config.Common.GlobalConfig.ShopUnlockCondition);
        Assert.False(firstPay.CheckFirstPayOpen());
        firstPay.IsSwitchedOn = true;
        Assert.True(firstPay.CheckFirstPayOpen());

        Tap("FirstShopRechargeButton/Root");
        Tap("BottomGroup/BuyButton");
        PlaySeconds(1);
        Shoot("StoreFirstPay");
        var diamonds = Owner.Gem;
        Buy(Pack(4));
        Buy(Pack(4));
        // The same pack brings 160 diamonds the first time, twice its 80, and the plain 80 the
        // second time.
        Assert.Equal(diamonds + 160 + 80, Owner.Gem);

        // Counting a purchase for these packs as well leaves nothing to double, which ends the
        // offer.
        foreach (var id in (int[])[2, 3, 4, 5])
            firstPay.AddPurchaseCount(id);
        Assert.False(firstPay.IsRunning);
    }

    [Fact]
    public void The_small_cells_show_and_sell()
    {
        var candy = Shop.GetBoostConfig(ConstDefine.RESOURCE_CANDY_ID)!;
        // The three cells are set 220 apart so that they don't cover each other and can be tapped.
        Make<StoreUIBoostCellController>(StoreUIBoostCellController.Template, -220).Init(candy);
        Make<StoreUIBundleCellController>(StoreUIBundleCellController.Template, 0).Init(Config.Common.BundleConfigs[0]);
        Make<StoreUIDiamondCellController>(StoreUIDiamondCellController.Template, 220).Init(Config.Common.GetShopConfig(3)!);
        Shoot("StoreSmallCells");
        Assert.True(Shows("+25% More"));

        var (diamonds, candies) = (Owner.Gem, Shop.BoostCount(candy.Id));
        Tap("StoreUIBoostCell/Button");
        StoreRun.Buy("StoreUIDiamondCell/Button");
        Assert.Equal((diamonds - candy.CostDiamond + 1000, candies + candy.BuyCount), (Owner.Gem, Shop.BoostCount(candy.Id)));
        foreach (var boost in Config.Common.BoostConfigs)
        {
            var had = Shop.BoostCount(boost.Id);
            // The player gets exactly the price, so a sale must succeed at equality and leave 0
            // diamonds.
            Owner.SetResourceAmount(ConstDefine.RESOURCE_GEM_ID, boost.CostDiamond, true);
            Assert.True(Shop.BuyBoost(boost.Id, new(), disEvent: true));
            Assert.Equal((0, had + boost.BuyCount), (Owner.Gem, Shop.BoostCount(boost.Id)));
        }

        // Creates the template's node on the effect layer, moves it sideways from its own position
        // and adds the controller. The caller still has to call Init.
        static T Make<T>(string template, float x) where T : Component, new()
        {
            var node = ResourcesManager.Instance.LoadResource<Template>(template)!.Create(UIRoot.Instance.EffectRoot);
            node.Position += new System.Numerics.Vector3(x, 0, 0);
            return node.Add<T>();
        }
    }
}
