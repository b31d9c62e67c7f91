using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>Rewards that the client asks for because they may hold spin energy or apples.</summary>
sealed class ClaimRequests(Goods goods, TimeProvider clock)
{
    // The game's day is 24 hours from its first draw, so any 24 hours may see the end of one day and the whole of the next.
    const int MostDailyTasks = 10, MostDailyBonuses = 2;
    const long Day = 86_400_000; // milliseconds

    public void AddTo(Dispatcher dispatcher)
    {
        dispatcher.Answer<CClaimDailyTask, SClaimDailyTask>(ClaimDailyTask);
        dispatcher.Answer<CClaimShopDaily, SClaimShopDaily>((player, request) =>
            new SClaimShopDaily { Bag = Pay(player, goods.OfDailyDeal((int)request.ShopItemId)) });
        dispatcher.Answer<CClaimAdBonus, SClaimAdBonus>((player, request) =>
            new SClaimAdBonus { Bag = Pay(player, goods.OfVideo((int)request.AdPlace), request.BonusTimes) });
        dispatcher.Answer<CClaimPayBonus, SClaimPayBonus>(ClaimPayBonus);
    }

    static Bag Pay(Player player, List<Proceeds>? reward, uint times = 1)
    {
        player.State.Purse.Pay(reward ?? throw new RequestRefused(ErrorCode.ParameterError, "no such reward"), times);
        return player.State.Purse.ToBag();
    }

    /// <summary>Limited by count, not by row: a redraw may bring the same task twice.</summary>
    SClaimDailyTask ClaimDailyTask(Player player, CClaimDailyTask request)
    {
        if (request.DwelloryClaim != "" && request.DwelloryClaim == player.State.LastDailyClaim)
            return new SClaimDailyTask { Bag = player.State.Purse.ToBag() };
        player.State.LastDailyClaim = request.DwelloryClaim;
        var (paid, most, reward) = request.IsBonus
            ? (player.State.DailyBonusesPaid, MostDailyBonuses, goods.OfDailyTasksTogether((int)request.TaskId))
            : (player.State.DailyTasksPaid, MostDailyTasks, goods.OfDailyTask((int)request.TaskId));
        var now = clock.Now();
        paid.RemoveAll(time => Math.Abs(now - time) >= Day);
        if (paid.Count >= most)
            throw new RequestRefused(ErrorCode.DwelloryAlreadyClaimedError, "already claimed");
        paid.Add(now);
        return new SClaimDailyTask { Bag = Pay(player, reward) };
    }

    /// <summary>The free pack of a promotion: the same as the bought one, once for each promotion.</summary>
    SClaimPayBonus ClaimPayBonus(Player player, CClaimPayBonus request)
    {
        var product = goods.ProductOf(request.ProductId) ?? throw new RequestRefused(ErrorCode.ParameterError, "no such product");
        if (!player.State.Had.Add($"bonus {request.EventId}"))
            throw new RequestRefused(ErrorCode.DwelloryAlreadyClaimedError, "already claimed");
        return new SClaimPayBonus { Bag = Pay(player, goods.Of(product)) };
    }
}
