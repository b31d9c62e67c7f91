namespace Dwellory;

/// <summary>Buying a bank. The store keeps the amount with the purchase, grants it and counts the revenue.</summary>
public sealed partial class PiggyBankActivityModel : IProductOwner
{
    public string GetCurrentPrice(string? id = null) =>
        GetConfig(id) is not { } bank ? ""
        : StoreUIModel.Instance.GetProductInfo(bank.ShopItemId) is null ? bank.CurPrice
        : StoreUIModel.Instance.GetPriceText(bank.ShopItemId);

    public void Purchase(int shopItemId, StoreUIModel.BIIAPExtra biExtraData) => StoreUIModel.Instance.Purchase(
        shopItemId, biExtraData, GoodsOf(Bank.ShopItemId == shopItemId ? Bank.Id : GetConfigIdByShopConfigId(shopItemId)));

    /// <summary>The bank that a product opens, first among the player's own; empty for none.</summary>
    public string GetConfigIdByShopConfigId(int shopConfigId) =>
        Banks.GetPiggyBankActivityConfigIDs().Select(GetConfig).Concat(Banks.GetAllPiggyBankActivityConfigs())
            .FirstOrDefault(bank => bank?.ShopItemId == shopConfigId)?.Id ?? "";

    public PurchaseGoods? FindGoods(ShopConfig shopConfig) =>
        ActivityId == "" ? null : GoodsOf(GetConfigIdByShopConfigId(shopConfig.Id));

    public DIZE.ItemChangeReasonArgs Describe(DIZE.ItemChangeReasonArgs reason, PurchaseGoods goods) =>
        reason with { data2 = $"{goods.Row}", data3 = goods.Offer };

    public void OnGetPurchaseReward(ShopConfig shopConfig, string transactionId, PurchaseGoods goods) => PurchasedSuccessfully(goods);

    public void PopRewardUIWindow(ShopConfig shopConfig, string transactionId, PurchaseGoods goods) =>
        UIManager.Instance.OpenWindow<PiggyBankRewardController>()?.Init(goods.Lines.Sum(static line => line.m_Amount));

    /// <summary>
    /// Moves the run in which the bank was bought on to its next bank. After a restart its rows may not have come: the
    /// record knows its banks by itself.
    /// </summary>
    public static void PurchasedSuccessfully(PurchaseGoods goods)
    {
        if (Records.GetValueOrDefault("Activity_" + goods.Offer) is { } run)
            MoveOn(run, [.. run.OpenState.Keys.Order(StringComparer.Ordinal)]);
    }

    /// <summary>A bank that is paid below its minimum, or whose state is lost, pays as a full one.</summary>
    PurchaseGoods? GoodsOf(string id)
    {
        if (id == "" || GetConfig(id) is not { } bank)
            return null;
        var held = Records.GetValueOrDefault(StorageKey)?.AllPiggyBankData.GetValueOrDefault(id)?.DiamondData ?? 0;
        return new([new(ConstDefine.RESOURCE_GEM_ID, held >= bank.RewardDown ? held : bank.RewardUp)])
        {
            Offer = ActivityId,
            Row = int.TryParse(id, out var number) ? number : 0,
        };
    }
}
