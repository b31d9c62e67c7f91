/*
 * Runs the starter pack from the first SpecialOfferConfig row, with its progress saved in
 * StorageCook. InitBeginTime starts the clock, and CheckIfCanOpen is the gate that popups, button,
 * purchase and waiting offers share. TryOpenDialog records an opening, Purchase hands the goods to
 * the store, and PurchasedSuccessfully counts the sale and tells the rest of the game.
 */
namespace Dwellory;

/// <summary>
/// One bundle for new players. Its time runs from the first moment at which it could open; other offers wait for it.
/// </summary>
public sealed class StarterPackModel : Manager<StarterPackModel>, IProductOwner
{
    public SpecialOfferConfig? config => Config.Common.SpecialOfferConfigs.FirstOrDefault();

    public string Product_Id => config is null ? "" : Config.Common.GetShopConfig(config.ShopItemId)?.Product_Id ?? "";

    public Proceeds? GemProceed => Lines.FindLast(static line => line.m_ResourceId == ConstDefine.RESOURCE_GEM_ID);
    public Proceeds? SpinEnergyProceed => Lines.FindLast(static line => line.m_ResourceId == ConstDefine.RESOURCE_SPIN_ENERGY_ID);

    public List<Proceeds> ItemProceeds =>
        Lines.FindAll(static line => line.m_ResourceId is not (ConstDefine.RESOURCE_GEM_ID or ConstDefine.RESOURCE_SPIN_ENERGY_ID));

    /// <summary>
    /// Gems come first, then spin energy, then the other items; a kind that the row lacks is
    /// dropped by OfType.
    /// </summary>
    public PurchaseGoods Goods => new([.. new[] { GemProceed, SpinEnergyProceed }.OfType<Proceeds>(), .. ItemProceeds]);

    static StorageCook Save => StorageManager.Instance.GetStorage<StorageCook>();

    List<Proceeds> Lines => config is null ? [] : UserDataMoudule.Useful(Proceeds.FromList(config.RewardItemList, config.RewardItemCountList));

    /// <summary>Below 0 when the time is over.</summary>
    long SecondsLeft => (config?.Duration ?? 0) - Save.StarterPackBeginTime.Since(Time.UtcMilliseconds) / 1000;

    public void Init() => InitBeginTime();

    /// <summary>
    /// Writes the begin time once, since HasBegun blocks later calls. The check uses isAuto false,
    /// so the daily popup limit can't delay the start. Duration is in seconds and stored as
    /// milliseconds: 7200 becomes 7,200,000.
    /// </summary>
    public void InitBeginTime()
    {
        if (!Save.StarterPackBeginTime.HasBegun && CheckIfCanOpen(isAuto: false))
            Save.StarterPackBeginTime = new(Time.UtcMilliseconds, (config?.Duration ?? 0) * 1000L);
    }

    /// <param name="isAuto">Also asks whether it may still pop up by itself today.</param>
    public bool CheckIfCanOpen(bool isAuto) =>
        config is { } pack && Product_Id != "" && Save.StarterPackBuyCount < pack.MaxBuyCount
        && !(isAuto && Save.StarterPackLastPopTime.IsToday(Time.UtcMilliseconds))
        && (!Save.StarterPackBeginTime.HasBegun || SecondsLeft >= 0)
        && pack.OpenType.Zip(pack.OpenTypeParam).All(static rule => Passes((StarterPackOpenType)rule.First, rule.Second));

    /// <summary>Whether the caller may open the window now. Yes counts as an opening.</summary>
    public bool TryOpenDialog(bool isAuto)
    {
        // The clock starts before the check, so that a window opened for the first time already
        // has a countdown.
        InitBeginTime();
        if (!CheckIfCanOpen(isAuto))
            return false;
        // Only an automatic opening uses up the day's popup; a click on the button leaves it
        // available.
        if (isAuto)
            Save.StarterPackLastPopTime = Countdown.OfDay(Time.UtcMilliseconds);
        DIZE.SendGameEvent(isAuto ? GameEventType.GameEventStarterpackAutopop : GameEventType.GameEventStarterpackFrommainui);
        return true;
    }

    public UIStarterPackController? OpenWindowWithCheck(bool isAuto) =>
        TryOpenDialog(isAuto) ? UIManager.Instance.OpenWindow<UIStarterPackController>() : null;

    /// <summary>After some levels the pack may pop up once more on the same day.</summary>
    public void OnCompleteLevel(int mapId, int levelId)
    {
        // The setting is a list such as "5#12#20", where level 12 matches and pieces that aren't
        // numbers are skipped. Clearing the last popup time lets the automatic check pass again
        // today. The map plays no part.
        if (Config.Common.GlobalConfig.StarterPackPopID.Split('#').Any(id => int.TryParse(id, out var level) && level == levelId))
            Save.StarterPackLastPopTime = default;
    }

    [NotUsed]
    public DateTime GetPackBeginTime()
    {
        InitBeginTime();
        return Utils.ParseTimeMilliSecond(Save.StarterPackBeginTime.BeganAt(Time.UtcMilliseconds));
    }

    /// <summary>In milliseconds.</summary>
    public long GetLeftTime()
    {
        // With a Duration of 3600 and a start 600 seconds ago, 3000 seconds remain and the result
        // is 3,000,000. An expired pack gives 0, not a negative time.
        InitBeginTime();
        return Math.Max(0, SecondsLeft) * 1000;
    }

    public string GetLeftTimeString() => CountdownText.Of(GetLeftTime());

    /// <summary>
    /// Needs a config row, so callers check for one first. The table's own price stands in while
    /// the store has no information on the product.
    /// </summary>
    public string GetCurrentPrice() => StoreUIModel.Instance.GetProductInfo(config!.ShopItemId) is null
        ? config.CurPrice
        : StoreUIModel.Instance.GetPriceText(config.ShopItemId);

    public string OriginalPriceString() => IAPUtils.GetLocalizedPriceString(config!.OriginPrice);

    public void Purchase(StoreUIModel.BIIAPExtra extra)
    {
        // Asked again at the click, because the time may have run out while the window was open.
        if (!CheckIfCanOpen(isAuto: false))
            return;
        DIZE.SendGameEvent(GameEventType.GameEventStarterPackPurchase, Product_Id);
        StoreUIModel.Instance.Purchase(config!.ShopItemId, extra, Goods);
    }

    public PurchaseGoods? FindGoods(ShopConfig product) => config is null ? null : Goods;

    public void OnGetPurchaseReward(ShopConfig product, string transactionId, PurchaseGoods goods) => PurchasedSuccessfully();

    public void PurchasedSuccessfully()
    {
        DIZE.SendGameEvent(GameEventType.GameEventStarterpackBuysuc, Product_Id);
        // Counted before the refresh and the event below, so that listeners asking CheckIfCanOpen
        // already see this purchase.
        Save.StarterPackBuyCount++;
        UIManager.Instance.CloseWindow(UIStarterPackController.Path, destroy: true);
        UIManager.Instance.GetOpenWindow<CookingLevelStartUIController>()?.CallRefresh();
        EventDispatcher.Instance.DispatchEvent(new SaleUpdateEvent());
    }

    /// <summary>
    /// PassLevel looks at the highest level passed, LessThanLevel at the highest unlocked: with a
    /// parameter of 10, a player who has unlocked level 10 is out. Rules of other kinds don't
    /// restrict the pack.
    /// </summary>
    static bool Passes(StarterPackOpenType rule, int level) => rule switch
    {
        StarterPackOpenType.PassLevel => UserDataMoudule.Instance.GetMaxPassedLevelId() >= level,
        StarterPackOpenType.LessThanLevel => UserDataMoudule.Instance.GetMaxUnlockLevelId() < level,
        _ => true,
    };
}
