using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>What the store hands out without an order: daily deals, and the free pack of a promotion.</summary>
sealed class ShopRequests(GameTables tables, Goods goods, TimeProvider clock, int? calendarDay)
{
    const string BuyGetFree = "BUY_GET_FREE";

    readonly int daysAhead = Season.DaysAhead(clock.Now(), calendarDay);

    public void AddTo(Dispatcher dispatcher)
    {
        dispatcher.Answer<CClaimShopDaily, SClaimShopDaily>(ClaimDailyDeal);
        dispatcher.Answer<CClaimPayBonus, SClaimPayBonus>(ClaimPayBonus);
    }

    /// <summary>Each row once between two refreshes. The game draws the rows, so any may be asked for.</summary>
    SClaimShopDaily ClaimDailyDeal(Player player, CClaimShopDaily request)
    {
        var (id, now) = ((int)request.ShopItemId, clock.Now());
        var reward = goods.OfDailyDeal(id) ?? throw new RequestRefused(ErrorCode.ParameterError, "no such reward");
        if (player.State.DailyDealsPaid.TryGetValue(id, out var day) && ShopDay.Runs(day, now))
            throw new RequestRefused(ErrorCode.DwelloryAlreadyClaimedError, "already claimed");
        player.State.DailyDealsPaid[id] = ShopDay.RestOf(tables.Common.GlobalConfig, now);
        player.State.Purse.Pay(reward);
        return new SClaimShopDaily { Bag = player.State.Purse.ToBag() };
    }

    /// <summary>
    /// The same pack as the bought ones, once, after enough purchases that were begun while the promotion ran. It can be claimed
    /// at any later time.
    /// </summary>
    SClaimPayBonus ClaimPayBonus(Player player, CClaimPayBonus request)
    {
        if (tables.Calendar.Promotions.Find(row => row.Type == BuyGetFree && RoundOf(row) is not null) is not { } promotion)
            throw new RequestRefused(ErrorCode.ParameterError, "no such promotion");
        if (goods.ProductOf(request.ProductId) is not { } product || product.Id != promotion.ShopItemId)
            throw new RequestRefused(ErrorCode.ParameterError, "no such product");
        var season = Season.Of(RoundOf(promotion)!.Value, promotion, daysAhead);
        // Both by the clock of that moment, by which the game has offered the pack, whatever the clock says now.
        var bought = player.State.Orders.Count(order => order.ProductId == request.ProductId && order.IsVerified
            && (order.BegunAt.HasBegun ? order.BegunAt : order.VerifiedAt).Start is var begun
            && begun >= (long)season.Start && begun < (long)season.End);
        if (bought < promotion.Count)
            throw new RequestRefused(ErrorCode.ParameterError, "too few purchases");
        if (!player.State.Had.Add($"bonus {request.EventId}"))
            throw new RequestRefused(ErrorCode.DwelloryAlreadyClaimedError, "already claimed");
        player.State.Purse.Pay(goods.Of(product));
        return new SClaimPayBonus { Bag = player.State.Purse.ToBag() };

        int? RoundOf(PromotionConfig row) =>
            request.EventId.StartsWith(row.Id, StringComparison.Ordinal) && int.TryParse(request.EventId[row.Id.Length..], out var round)
            && request.EventId == $"{row.Id}{round}" && round >= 0 ? round : null;
    }
}
