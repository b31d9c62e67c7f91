/*
 * Offers a pack with one boost during a level and acts as the owner of its product in the store.
 * GetOpenState finds the row by boost type, while FindGoods goes the other way, from the bought
 * product back to its row. PopRewardUIWindow then shows the goods and passes the news on to the
 * cooking window.
 */
namespace Dwellory;

/// <summary>The fail bundle: a pack with the boost that would save a level which is nearly won.</summary>
public sealed class MoreguestBundleModel : Manager<MoreguestBundleModel>, IProductOwner
{
    public MoreguestBundleConfig? GetConfig(BoostTypeEnum boostType) => Config.Tables.FailBundles.GetConfig((int)boostType);

    /// <summary>Whether the bundle that holds a boost may be offered now.</summary>
    public bool GetOpenState(BoostTypeEnum boostType, LevelResult levelResult) =>
        GetConfig(boostType) is { IsOpen: not 0 } row
        && ActivityModel.Instance.CheckOpenType(row.OpenType, row.OpenTypeParam, nameof(MoreguestBundleModel))
        && StoreUIModel.Instance.BoostCount((int)boostType) < 1
        && (boostType is not (BoostTypeEnum.E_AddCustomer or BoostTypeEnum.E_AddTime)
            || IsNearlyWon(row, levelResult.G_PassType, levelResult.CurrentScore, levelResult.NeedScore));

    /// <summary>
    /// Dish and happy goals compare the gap, coin goals a percentage. With CoinDifference 80 and
    /// 500 needed, a score of 400 passes, as 40000 &gt;= 40000; 399 doesn't. The products are
    /// computed as long so that large scores can't overflow. Goals without a limit here count as
    /// nearly won.
    /// </summary>
    public static bool IsNearlyWon(MoreguestBundleConfig row, GamePassTypeEnum goal, int score, int needed) => goal switch
    {
        GamePassTypeEnum.E_Dish => needed - score <= row.DishDifference,
        GamePassTypeEnum.E_Happy => needed - score <= row.HappyDifference,
        GamePassTypeEnum.E_Coin or GamePassTypeEnum.E_ComboCoin => score * 100L >= (long)needed * row.CoinDifference,
        _ => true,
    };

    public string GetPrice(BoostTypeEnum boostType) => StoreUIModel.Instance.GetPriceText(GetConfig(boostType)?.ShopItemId ?? 0);

    public PurchaseGoods? FindGoods(ShopConfig product) => Config.Tables.FailBundles.GetConfigByShopItemId(product.Id) is { } row
        ? new(UserDataMoudule.Useful(Proceeds.FromList(row.RewardItemList, row.RewardItemCountList)))
        : null;

    /// <summary>
    /// Keeps just the reason itself; other details in the arguments are dropped.
    /// </summary>
    public DIZE.ItemChangeReasonArgs Describe(DIZE.ItemChangeReasonArgs reason, PurchaseGoods goods) => new(reason.reason);

    // It can be bought whenever it shows, so nothing is counted.
    public void OnGetPurchaseReward(ShopConfig product, string transactionId, PurchaseGoods goods) { }

    /// <summary>
    /// The cooking window is looked up when the callback runs, so one that has closed by then is
    /// skipped.
    /// </summary>
    public void PopRewardUIWindow(ShopConfig product, string transactionId, PurchaseGoods goods) =>
        CommonGetRewardController.Open(
            goods.Lines, static () => UIManager.Instance.GetOpenWindow<UICookingMoreguestController>()?.GetFailBundleCallback());
}

public static class MoreguestBundleBI
{
    public static StoreUIModel.BIIAPExtra ClickBuyMonetization() => new()
    {
        placement = MonetizationIAPEventPlacement.PlacementFailBundle,
        data1 = UserDataMoudule.Instance.GetMaxUnlockLevelId().ToString(),
    };
}
