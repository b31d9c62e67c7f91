using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>Rewards that the client asks for because they may hold spin energy or apples.</summary>
sealed class ClaimRequests(Goods goods)
{
    public void AddTo(Dispatcher dispatcher)
    {
        dispatcher.Answer<CClaimDailyTask, SClaimDailyTask>((player, request) => new SClaimDailyTask
        {
            Bag = Pay(player, request.IsBonus ? goods.OfDailyTasksTogether((int)request.TaskId) : goods.OfDailyTask((int)request.TaskId)),
        });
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

    /// <summary>The free pack of a promotion: the same as the bought one, once for each promotion.</summary>
    SClaimPayBonus ClaimPayBonus(Player player, CClaimPayBonus request)
    {
        var product = goods.ProductOf(request.ProductId) ?? throw new RequestRefused(ErrorCode.ParameterError, "no such product");
        if (!player.State.Had.Add($"bonus {request.EventId}"))
            throw new RequestRefused(ErrorCode.DwelloryAlreadyClaimedError, "already claimed");
        return new SClaimPayBonus { Bag = Pay(player, goods.Of(product)) };
    }
}
