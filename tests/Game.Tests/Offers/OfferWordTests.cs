using Dwellory.Server;
using Dwellory.Tools;
using Game.Tests.Store;
using static Dwellory.Tables.ConstDefine;

namespace Game.Tests.Offers;

/// <summary>Each offer of the calendar keeps its word to its last hour, whatever the player owns and whenever they come.</summary>
public sealed class OfferWordTests : OfferGame
{
    const double Day = 86_400, Minute = 1 / 1440.0;

    static readonly GameTables tables = GameTables.Load(new BuiltContent(GameRun.Content));

    /// <summary>The last days of all offers.</summary>
    static IEnumerable<double> LastDays => Sold.Select(static row => EndOf(row) - 1).Distinct().Order();

    static IEnumerable<LiveEventConfig> Sold =>
        [.. tables.Calendar.Events.Where(static row => BundleOf(row) is not null), .. tables.Calendar.Sales];

    static IActivityBundle? BundleOf(LiveEventConfig row) =>
        ActivityModel.ParseType(row.Type) is { } type ? ActivityModel.Instance.ModelOf<IActivityBundle>(type) : null;

    /// <summary>What an activity bundle or a special sale has on offer now.</summary>
    static IEnumerable<Offer> OffersOf(LiveEventConfig row) => BundleOf(row) is { } bundle
        ? bundle.IsActivityOpened() ? bundle.Offers : []
        : SaleModel.Instance.OpenSales.Where(sale => sale.ServerActivityBundleId.StartsWith(row.Id))
            .Select(static sale => new Offer(sale.ShopItemId, SaleModel.GoodsOf(sale)));

    /// <summary>
    /// Every pack holds something of which nobody has too much. So it stands, also for a player who has everything, and pays
    /// what it shows.
    /// </summary>
    [Theory]
    [InlineData(5 * Minute, false), InlineData(5 * Minute, true), InlineData(0.4, false), InlineData(0.9, true)]
    [InlineData(1 - 10 * Minute, false), InlineData(1 - 10 * Minute, true)]
    public void An_offer_stands_to_its_end_and_pays_what_it_shows(double time, bool hasEverything)
    {
        OfferRun.MakeRegular();
        if (hasEverything)
            NoNeedTests.HaveEverything(withEvents: false);
        foreach (var day in LastDays)
        {
            GoTo(day + time);
            if (hasEverything)
                Player.SetResourceAmount(RESOURCE_SHELL, 1000, dispathEvent: true);
            foreach (var row in Sold.Where(row => IsOn(row, day + time)))
            {
                HashSet<int> bought = [];
                while (OffersOf(row).FirstOrDefault(offer => bought.Add(offer.ShopItemId)) is { } offer)
                {
                    Assert.All(offer.Goods.Lines, static line => Assert.Null(UserDataMoudule.NoNeedOf(line)));
                    Pays(() => Buy(offer), [.. offer.Goods.Lines]);
                    Assert.All(offer.Goods.Buildings, static hut => Assert.False(HomeMap.Map.IsBuildingLock(hut)));
                    Assert.Equal(offer.Goods.Buff > 0, offer.Goods.Buff > 0 && BuffModel.Instance.CalculateResourceBuffFactor(RESOURCE_SHELL) > 1);
                }
                Assert.True(bought.Count > 0, $"{row.Id} is not on sale on day {day + time:F2}.");
            }
        }
    }

    /// <summary>
    /// The piggy bank pays what it holds, also when its event is over, and each promotion its prize, at any hour of its last day.
    /// </summary>
    [Theory]
    [InlineData(5 * Minute), InlineData(0.4), InlineData(0.9), InlineData(1 - 10 * Minute)]
    public void Bank_and_promotions_keep_their_word(double time)
    {
        OfferRun.MakeRegular();
        HomeMap.BuildUpTo(tables.Calendar.Promotions.Max(static row => row.BuildingPoint));
        HomeMap.TakeRewards();
        var end = EndOf(tables.Calendar.Events.First(static row => row.Type == nameof(EActivityType.OPS_EVENT_TYPE_NEW_PIGGY_BANK)));
        foreach (var isOver in (bool[])[false, true])
        {
            GoTo(end - 1 + time);
            var bank = PiggyBankActivityModel.Instance;
            bank.AddRandomDiamondData(bank.Bank.RewardDown);
            if (isOver)
                GoTo(end + time);
            Assert.True(bank.IsShown());
            Brings(RESOURCE_GEM_ID, bank.Held, () => Buy(bank.Bank.ShopItemId));
        }

        foreach (var sale in tables.Calendar.Promotions)
        {
            GoTo(EndOf(sale) - 1 + time);
            var pack = Config.Common.GetShopConfig(sale.ShopItemId)!;
            var isFree = sale.Type == StoreActivityManager.BUY_GET_FREE;
            for (var bought = 0; bought < (isFree ? sale.Count : sale.Count - 1); bought++)
                Brings(RESOURCE_SPIN_ENERGY_ID, pack.Amount, () => Buy(pack.Id));
            Assert.True(StoreActivityManager.Instance.CheckStoreActivityItem(pack, sale.Type)!.IsEarned);
            Brings(RESOURCE_SPIN_ENERGY_ID, pack.Amount, () =>
            {
                if (isFree)
                    StoreActivityManager.Instance.ClaimActivityBonus(pack, sale.Type);
                else
                    Buy(sale.CheaperItemId);
            });
            Assert.Null(StoreActivityManager.Instance.CheckStoreActivityItem(pack, sale.Type));
        }

        static void Brings(int resource, int amount, Action deed)
        {
            var before = Player.GetResourceAmount(resource);
            deed();
            PlaySeconds(1);
            CloseAll();
            Assert.InRange(Player.GetResourceAmount(resource) - before, amount, amount + 5); // the wheel's energy refills, too
        }
    }

    /// <summary>
    /// The server is away, and what was paid arrives on the next day, perhaps after the event, or at once by a wrong clock. What only
    /// the event can use may then take until the next homecoming.
    /// </summary>
    [Theory]
    [InlineData(-10 * Minute), InlineData(0.5), InlineData(1 - 10 * Minute)]
    [InlineData(0.5, 10), InlineData(0.5, -10)]
    public void A_purchase_counts_on_the_day_on_which_it_began(double time, int daysWrong = 0)
    {
        OfferRun.MakeRegular();
        foreach (var day in LastDays)
        {
            GoTo(day + time);
            Server.Fault = static request => request == nameof(CVerifyPayment) ? WireFault.RequestLost : WireFault.None;
            var paid = OpenOffers.ToList();
            foreach (var offer in paid)
            {
                Buy(offer);
                CloseAll();
            }
            Server.Fault = static _ => WireFault.None;
            var before = Config.Common.ResourceConfigs.ToDictionary(static row => row.Id, static row => Player.GetResourceAmount(row.Id));
            var nextDay = Math.Floor(day + time) + 1 + 10 * Minute;
            GoTo(daysWrong == 0 ? nextDay : day + time + daysWrong);
            while (SDK.GetInstance().iapManager.OwesGoods)
            {
                StoreUIModel.Instance.CheckVerifyUnfulfilledPayments();
                PlaySeconds(1);
                CloseAll();
            }
            // The new day sells what the one before has sold.
            foreach (var offer in OpenOffers.Where(offer => daysWrong == 0 && !offer.Goods.Offer.StartsWith("beachhuts") && !offer.Goods.Offer.StartsWith("pumpkins")))
                Assert.Equal(
                    (false, paid.Find(old => (old.Goods.Offer, old.Goods.Row) == (offer.Goods.Offer, offer.Goods.Row))?.ExtraLines ?? 0),
                    (offer.IsSoldOut, offer.ExtraLines));

            var isOver = time > 0 && daysWrong == 0;
            GoTo(isOver ? nextDay + 1 : 10 * Minute + (daysWrong == 0 ? nextDay : day + time));
            GameRun.PlayUntil(static () =>
            {
                CloseAll();
                return !Dues.Any;
            });
            foreach (var (id, amount) in UserDataMoudule.Sum(paid.SelectMany(static offer => offer.Goods.Lines)
                .Select(line => isOver && IsOfEvent(line) ? UserDataMoudule.InDiamonds(line) : line)))
                // The server's grow, and times run down.
                if (id is not (RESOURCE_SPIN_ENERGY_ID or RESOURCE_INFINITY_ENERGY_ID or RESOURCE_BUFF_FLOWER_DOUBLE))
                    Assert.True(Player.GetResourceAmount(id) - before[id] >= amount, $"{amount} of {id}, paid on day {day + time:F2}, didn't come.");
            Assert.Equal(
                !isOver && paid.Exists(static offer => offer.Goods.Buff > 0
                    || offer.Goods.Lines.Exists(static line => line.m_ResourceId == RESOURCE_BUFF_FLOWER_DOUBLE)),
                BuffModel.Instance.CalculateResourceBuffFactor(RESOURCE_SHELL) > 1 || SpringChallengeModel.Instance.IsDoubleDrop());
        }
    }

    /// <summary>They arrive while the clock says that the party ends within hours, and last to its end all the same.</summary>
    [Fact]
    public void Shells_that_are_paid_by_a_wrong_clock_are_multiplied_to_the_party_s_end()
    {
        OfferRun.MakeRegular();
        var sale = Sold.First(static row => BundleOf(row) == BeachPartyActivityBuildingSaleModel.Instance);
        var (first, last) = (sale.Begin / Day, EndOf(sale) - 1);
        GoTo(first + 0.4);
        Server.Fault = static request => request == nameof(CVerifyPayment) ? WireFault.RequestLost : WireFault.None;
        Buy(OffersOf(sale).First(static offer => offer.Goods.Buff > 0));
        CloseAll();
        Server.Fault = static _ => WireFault.None;
        GoTo(last + 0.9);
        GameRun.PlayUntil(static () => !SDK.GetInstance().iapManager.OwesGoods);
        CloseAll();
        for (var day = first + 0.5; day < last + 1; day += 0.49)
        {
            GoTo(day);
            Assert.True(BuffModel.Instance.CalculateResourceBuffFactor(RESOURCE_SHELL) > 1, $"They are counted singly on day {day:F2}.");
        }
    }

    static IEnumerable<Offer> OpenOffers => Sold.SelectMany(OffersOf);

    /// <summary>Tokens and buffs.</summary>
    static bool IsOfEvent(Proceeds line) => line.m_ResourceId is > 800 and < MIN_FRAGEMENT_RESOURCES_ID;

    static void Buy(Offer offer) => Buy(offer.ShopItemId, offer.Goods);

    static void Buy(int product, PurchaseGoods? goods = null)
    {
        StoreUIModel.Instance.Purchase(product, new(), goods);
        StoreRun.Take();
    }

    /// <summary>At some time of a day of the calendar, when all that greets the player has been seen.</summary>
    void GoTo(double day)
    {
        WaitDays(day - (Server.Now - LocalServer.FirstNoon.Date).TotalDays);
        PlaySeconds(3);
        CloseAll();
    }

    static bool IsOn(LiveEventConfig row, double day) => row.Begin / Day <= day && day < EndOf(row);

    /// <summary>The day of the calendar on which it is over.</summary>
    static double EndOf(SeasonConfig row) => (row.Begin + row.Length) / Day;
}
