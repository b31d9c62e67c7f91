namespace Dwellory;

/// <summary>How often a row of a bundle can be bought.</summary>
public enum BundleCap
{
    None,

    /// <summary>Its MaxBuyCount, in the whole run.</summary>
    Run,

    /// <summary>Its MaxBuyCount, each day.</summary>
    Day,

    OnceADay,
}

/// <summary>What tells one activity bundle from another.</summary>
/// <param name="Window">The path of its window; empty for one that stands in the store.</param>
/// <param name="IsBound">Only the rows of a running activity and its section are on offer.</param>
/// <param name="PopUpPause">Runs for a day after the window has opened by itself; null for one that never does.</param>
/// <param name="ClosesWhenBought">The window goes with a purchase, even if more is on offer.</param>
public sealed record BundleRules(
    string Window, BundleCap Cap, bool IsBound = false, JobType? PopUpPause = null, bool ClosesWhenBought = false);

/// <summary>What an offer window and an entry button know of any activity bundle.</summary>
public interface IActivityBundle : IActivity
{
    /// <summary>What can be bought now, and what was bought already.</summary>
    IEnumerable<Offer> Offers { get; }
}

/// <summary>
/// A paid offer that the server announces like an activity. It is open in its run and its reward period until it is sold out.
/// </summary>
public abstract class ActivityBundleModel<T, TRow>(BundleRules rules) : ActivityEntityBaseModel<T>, IActivityBundle, IProductOwner
    where T : ActivityBundleModel<T, TRow>, new()
    where TRow : ActivityBundleConfig
{
    const ulong PopUpPause = TimeSpan.MillisecondsPerDay;

    protected abstract OfferConfigManager<TRow> Table { get; }

    /// <summary>Another offer has the stage.</summary>
    protected virtual bool GivesWay => false;

    public IEnumerable<Offer> Offers => FilterOpenConfigList().Where(static row => row.ShopItemId > 0).Select(OfferOf);

    protected override void ReadConfiguration(string configJson) => ReadConfigs(Table, configJson);

    public override bool IsActivityOpened() => CheckOpen();

    public bool CheckOpen() => CheckOpen(out _);

    /// <param name="isSoldOut">It is closed for this reason alone: the player has all of it.</param>
    public bool CheckOpen(out bool isSoldOut)
    {
        isSoldOut = false;
        if (!(base.IsActivityOpened() || IsActivityInReward()) || GivesWay || FilterOpenConfigList() is not [_, ..] rows)
            return false;
        var first = RowWithConditions(rows);
        if (!ActivityModel.Instance.CheckOpenType(first.OpenType, first.OpenTypeParam, typeof(T).Name))
            return false;
        isSoldOut = rows.TrueForAll(IsSoldOut);
        return !isSoldOut;
    }

    /// <summary>The rows that belong to this moment.</summary>
    public List<TRow> FilterOpenConfigList() => [.. Table.All.Where(IsCurrent)];

    public virtual bool IsSoldOut(TRow row) => rules.Cap switch
    {
        BundleCap.Run => GetActivityProductPurchaseCount(row.Id) >= row.MaxBuyCount,
        BundleCap.Day => (WasAnyBoughtToday ? GetActivityProductPurchaseCount(row.Id) : 0) >= row.MaxBuyCount,
        BundleCap.OnceADay => LastPurchaseIsToday(row.Id),
        _ => false,
    };

    /// <summary>The first purchase of a day starts all counters afresh.</summary>
    public void CheckRefreshPurchaseCount()
    {
        if (rules.Cap == BundleCap.Day && !WasAnyBoughtToday)
            DebugClearProductPurchaseCount();
    }

    public void DebugClearProductPurchaseCount()
    {
        foreach (var row in Table.All)
            ClearActivityProductPurchaseCount(row.Id);
    }

    /// <summary>Rows share products, so the current ones are asked first.</summary>
    public PurchaseGoods? FindGoods(ShopConfig product) =>
        FilterOpenConfigList().Concat(Table.All).FirstOrDefault(row => row.ShopItemId == product.Id) is { } found
            ? GoodsOf(found).Useful()
            : null;

    public virtual void OnGetPurchaseReward(ShopConfig product, string transactionId, PurchaseGoods goods)
    {
        // A purchase that arrives late counts on the day and in the run in which it began, and takes nothing from the next.
        if (rules.Cap == BundleCap.Run || goods.Began.IsToday(Time.UtcMilliseconds))
        {
            CheckRefreshPurchaseCount();
            AddCountIn(goods.Offer, $"{goods.Row}");
        }
        if (rules.ClosesWhenBought)
            UIManager.Instance.CloseWindow(rules.Window, destroy: true);
        EventDispatcher.Instance.DispatchEvent(new ActivityUpdateEvent());
    }

    /// <summary>The one row whose conditions decide for whom the bundle opens.</summary>
    protected virtual TRow RowWithConditions(List<TRow> current) => current[0];

    protected virtual bool IsCurrent(TRow row) => !rules.IsBound || IsBoundNow(row);

    /// <summary>What the row holds, whether or not the player can use it.</summary>
    protected virtual PurchaseGoods GoodsOf(TRow row) =>
        new(Proceeds.FromList(row.RewardItemList, row.RewardItemCountList))
        {
            Offer = ActivityId,
            Row = row.Id,
            Began = new(Time.UtcMilliseconds, (long)GetActivityLeftTime()),
        };

    protected virtual Offer OfferOf(TRow row)
    {
        var held = GoodsOf(row);
        var goods = held.Useful();
        return new(row.ShopItemId, goods)
        {
            IsNamesakeGone = held.AreOfEvent && !goods.AreOfEvent,
            Price = row.Price,
            OldPriceText = row.OriginalPrice > row.Price ? IAPUtils.GetLocalizedPriceString(row.OriginalPrice) : "",
            Discount = Offer.Percent(row.Discount),
            IsSoldOut = IsSoldOut(row),
        };
    }

    /// <summary>Opens the window by itself, at most once in a day of the server's time; null when it is not due.</summary>
    protected OfferWindow? PopUp()
    {
        if (rules.PopUpPause is not { } pause || !IsActivityOpened() || JobModule.Instance.GetJob(pause)?.IsRuning() == true)
            return null;
        JobModule.Instance.UpdateJob(pause, PopUpPause);
        return UIManager.Instance.OpenWindow<OfferWindow>(rules.Window);
    }

    bool WasAnyBoughtToday => Table.All.Any(row => LastPurchaseIsToday(row.Id));

    static bool IsBoundNow(TRow row)
    {
        var (activities, type) = (ActivityModel.Instance, (EActivityType)row.BindActivityType);
        return activities.IsRunning(type)
            && (row.BindActivitySection < 1 || row.BindActivitySection == activities.GetSectionIdx(type));
    }
}
