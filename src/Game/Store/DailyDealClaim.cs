using Google.Protobuf;

namespace Dwellory;

/// <summary>A row of the daily deal on one of the store's days.</summary>
public sealed record DailyDealClaim(int Id, long Day) : Claim
{
    public static DailyDealClaim Today(ShopDailySaleConfig row) =>
        new(row.Id, ShopDay.NumberAt(Config.Common.GlobalConfig, (long)IServerClient.Current.GetServerTime()));

    public override void Settle(ByteString reply) => Grant();

    /// <summary>Takes the diamonds, as far as they are still there, and grants what the server doesn't hold.</summary>
    public void Grant()
    {
        if (Config.Common.ShopDailySaleConfigs.Find(row => row.Id == Id) is not { } found)
            return;
        var row = StoreUIModel.DealOf(found);
        var (player, reason) = (UserDataMoudule.Instance, new DIZE.ItemChangeReasonArgs(ItemChangeReason.DailyDeal));
        player.CostResource(ConstDefine.RESOURCE_GEM_ID, Math.Min(row.Price, player.Gem), reason, disEvent: true);
        if (this == Today(row) && StoreUIModel.Daily.DailySaleData.FirstOrDefault(slot => slot.Id == Id) is { } slot)
            slot.State = StoreUIModel.DealTaken;
        UserDataMoudule.Instance.Grant(Proceeds.Parse(row.Content), reason);
    }
}
