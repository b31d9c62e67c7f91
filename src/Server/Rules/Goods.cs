using Dwellory.Tables;

namespace Dwellory.Server;

/// <summary>What a claim or a purchase brings, by the tables of the game. Only what the server holds is paid from these lines.</summary>
sealed class Goods(GameTables tables)
{
    public ShopConfig? ProductOf(string productId) => tables.Common.ShopConfigs.Find(row => row.Product_Id == productId);

    public List<Proceeds> Of(ShopConfig product) => (ProductType)product.ProductType switch
    {
        _ when ProductKind.Of(product) is { Resource: > 0 and var resource } => [new(resource, product.Amount)],
        ProductType.FriendTreeSpecialGift => Proceeds.Parse(tables.Common.GlobalConfig.FriendTreeSpecialGiftReward),
        ProductType.Bundle when tables.Common.BundleConfigs.Find(row => row.ShopItemId == product.Id) is { } bundle =>
            Proceeds.FromList(bundle.BundleItemList, bundle.BundleItemCountList),
        ProductType.StarterPack when tables.Common.SpecialOfferConfigs.FirstOrDefault() is { } pack =>
            Proceeds.FromList(pack.RewardItemList, pack.RewardItemCountList),
        ProductType.FailBundle when tables.FailBundles.GetConfigByShopItemId(product.Id) is { } bundle =>
            Proceeds.FromList(bundle.RewardItemList, bundle.RewardItemCountList),
        ProductType.DoubleFlower when DoubleFlowerRows().FirstOrDefault(row => row.ShopItemId == product.Id) is { } offer =>
            Proceeds.FromList(offer.RewardItemList, offer.RewardItemCountList),
        _ => [],
    };

    /// <summary>Of all its events, running or not: a purchase may be verified late.</summary>
    IEnumerable<DoubleFlowerActivityConfig> DoubleFlowerRows() =>
        tables.Calendar.Events.Where(row => row.Type == "OPS_EVENT_TYPE_SPRING_BUFF_BUNDLE").SelectMany(row =>
        {
            using var file = TableFile.OfBundle(row.Id, tables.Texts.Read(CalendarConfigManager.PathOf(row.Id)) ?? "{}");
            return file.Rows<DoubleFlowerActivityConfig>(ConfigConst.C_ActivityTableName);
        });

    public List<Proceeds>? OfDailyTask(int id) =>
        tables.Tasks.DailyTaskDict.TryGetValue(id, out var task) ? [new(task.Reward, task.RewardCount)] : null;

    public List<Proceeds>? OfDailyTasksTogether(int id) =>
        tables.Tasks.DailyTaskBonusConfig.TryGetValue(id, out var row) ? Proceeds.Parse(row.Bonus) : null;

    public List<Proceeds>? OfDailyDeal(int id) =>
        tables.Common.ShopDailySaleConfigs.Find(row => row.Id == id) is { } row ? Proceeds.Parse(row.Content) : null;

    /// <summary>What one video at a place pays. Only spin energy is claimed, and its amount is fixed.</summary>
    public List<Proceeds>? OfVideo(int place) =>
        VideoRows(place).SelectMany(row => row.bonus)
            .Select(id => tables.Ads.BonusConfig.Find(bonus => bonus.id == id))
            .FirstOrDefault(bonus => bonus?.rewardid == ConstDefine.RESOURCE_SPIN_ENERGY_ID) is { } bonus
            ? [new(bonus.rewardid, bonus.min)]
            : null;

    public int MostVideos(int place) => VideoRows(place).Max(row => row.limitPerDay);

    IEnumerable<AdRewardConfig> VideoRows(int place) => tables.Ads.RewardConfig.Where(row => row.id % 1000 == place + 1);

    /// <summary>Letters and coupons name resources as their rows do.</summary>
    public string NameOf(Proceeds line) => tables.Common.GetResourceConfig(line.m_ResourceId)?.Name ?? "";
}
