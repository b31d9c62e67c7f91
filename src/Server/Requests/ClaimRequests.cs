using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>Rewards that the client asks for because they may hold spin energy or apples.</summary>
sealed class ClaimRequests(Goods goods, TimeProvider clock)
{
    // The game's day is 24 hours from its first draw, so any 24 hours may see the end of one day and the whole of the next.
    const int MostDailyTasks = 10, MostDailyBonuses = 2;

    public void AddTo(Dispatcher dispatcher)
    {
        dispatcher.Answer<CClaimDailyTask, SClaimDailyTask>(ClaimDailyTask);
        dispatcher.Answer<CClaimAdBonus, SClaimAdBonus>(ClaimAdBonus);
    }

    static Bag Pay(Player player, List<Proceeds>? reward, uint times = 1)
    {
        player.State.Purse.Pay(reward ?? throw new RequestRefused(ErrorCode.ParameterError, "no such reward"), times);
        return player.State.Purse.ToBag();
    }

    /// <summary>Limited by count, not by row: a redraw may bring the same task twice.</summary>
    SClaimDailyTask ClaimDailyTask(Player player, CClaimDailyTask request)
    {
        var (paid, most, reward) = request.IsBonus
            ? (player.State.DailyBonusesPaid, MostDailyBonuses, goods.OfDailyTasksTogether((int)request.TaskId))
            : (player.State.DailyTasksPaid, MostDailyTasks, goods.OfDailyTask((int)request.TaskId));
        var now = clock.Now();
        paid.RemoveAll(time => time.Since(now) >= TimeSpan.MillisecondsPerDay);
        if (paid.Count >= most)
            throw new RequestRefused(ErrorCode.DwelloryAlreadyClaimedError, "already claimed");
        paid.Add(new(now, TimeSpan.MillisecondsPerDay));
        return new SClaimDailyTask { Bag = Pay(player, reward) };
    }

    /// <summary>No more in a day (UTC, as the game counts) than any group of players is offered at that place.</summary>
    SClaimAdBonus ClaimAdBonus(Player player, CClaimAdBonus request)
    {
        var (place, now, paid) = ((int)request.AdPlace, clock.Now(), player.State.VideosPaid);
        var reward = goods.OfVideo(place);
        if (reward is null || request.BonusTimes == 0)
            throw new RequestRefused(ErrorCode.ParameterError, "no such reward");
        var times = (long)request.BonusTimes + (paid.GetValueOrDefault(place) is { } before && before.Day.IsToday(now) ? before.Times : 0);
        if (times > goods.MostVideos(place))
            throw new RequestRefused(ErrorCode.DwelloryAlreadyClaimedError, "already claimed");
        paid[place] = new PaidVideos(Countdown.OfDay(now), (int)times);
        return new SClaimAdBonus { Bag = Pay(player, reward, request.BonusTimes) };
    }
}
