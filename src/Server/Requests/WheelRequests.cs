/*
 * Sets up a wheel for the player and turns it. Prepare stores the wheel in the player's state,
 * where Spin finds the highest bet it may accept. Spin takes the energy, lets WheelRules choose
 * the outcome, and then pays it, reports it, or notes the bet in the state, as for visits and
 * raids.
 */
using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>Turns the wheel. Coins and diamonds are taken by the client, all else is paid here.</summary>
sealed class WheelRequests(WheelRules rules, Economy economy)
{
    public void AddTo(Dispatcher dispatcher)
    {
        dispatcher.Answer<CPrepareSpin, SPrepareSpin>(Prepare);
        dispatcher.Answer<CSpin, SSpin>((player, request) => Spin(player, request.MultipleCount));
    }

    SPrepareSpin Prepare(Player player, CPrepareSpin request)
    {
        player.State.Wheel = rules.WheelOf(request);
        return new SPrepareSpin
        {
            ReelList = { rules.ReelsOf(player.State.Wheel) },
            Bag = player.State.Purse.ToBag(),
            RemainTime = economy.EnergyRemaining(player.State),
        };
    }

    /// <summary>
    /// The bet multiplies both cost and winnings: a bet of 3 costs 30 energy and turns a count of 2
    /// into 6. A wish is handed on to the rules; requests from the client carry none.
    /// </summary>
    public SSpin Spin(Player player, uint bet, SpinType? wish = null)
    {
        var (state, purse) = (player.State, player.State.Purse);
        if (bet == 0 || bet > state.Wheel.Bets)
            throw new RequestRefused(ErrorCode.DwellorySpinError, "no such bet");
        if (purse.SpinEnergy < bet * Economy.SpinCost)
            throw new RequestRefused(ErrorCode.DwelloryNotEnoughError, "not enough spin energy");
        // Both checks come before this, so a refused spin costs nothing.
        purse.SpinEnergy -= bet * Economy.SpinCost;

        var (slot, type, count) = rules.Spin(state, player.Random, wish);
        var reply = new SSpin { ReelOffset = (uint)slot };
        switch (type)
        {
            case SpinType.Gem:
                reply.GemCount = bet * count;
                break;
            case SpinType.Energy:
                purse.PayEnergy(bet * count);
                break;
            case SpinType.Visit:
                state.VisitBet = bet;
                break;
            case SpinType.Steal:
                state.Raid = new Raid(bet);
                break;
            case SpinType.Sheild:
                TakeShields(purse, bet * count, reply);
                break;
        }
        // Filled in last, so that the bag shows the cost as well as the winnings.
        reply.Bag = purse.ToBag();
        return reply;
    }

    /// <summary>
    /// Shields that don't fit become energy. With room for 1 and 3 won, 1 is kept, 2 exceed, and
    /// these bring 20 energy. The room is a plain subtraction, so Shields must not be above the
    /// maximum on entry; adding no more than the room keeps it so.
    /// </summary>
    static void TakeShields(Purse purse, uint won, SSpin reply)
    {
        reply.DefenseCount = Math.Min(won, ConstDefine.MAX_SHIELD_NUM - purse.Shields);
        reply.ExceedCount = won - reply.DefenseCount;
        reply.IsDefenseExceed = reply.ExceedCount > 0;
        reply.ToEnergyCount = reply.ExceedCount * Economy.EnergyForShield;
        purse.Shields += reply.DefenseCount;
        purse.PayEnergy(reply.ToEnergyCount);
    }
}
