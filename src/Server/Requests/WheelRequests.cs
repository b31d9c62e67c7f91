using TorvikSDK.Network.API.Protocol;
using Dwellory.Tables;

namespace Dwellory.Server;

/// <summary>The wheel: what is on it, and where it stops. Coins and diamonds are taken by the client, all else is paid here.</summary>
sealed class WheelRequests(Economy economy)
{
    /// <summary>Home levels at which the bets 1, 2, 3 … open.</summary>
    static readonly int[] BetLevels = [0, 6, 10, 15, 20];

    /// <summary>Points that open with the terrace floor and with the apple tree. The client says whether they are open.</summary>
    const int AfterTerraceFloor = 3101640, AfterAppleCart = 3100560;

    // From the third area on, each area brings a stage of its own.
    const int FirstStageArea = 102, FirstAreaStage = 4;

    public static ulong[] WatchedPoints { get; } = [AfterTerraceFloor, AfterAppleCart];

    public void AddTo(Dispatcher dispatcher)
    {
        dispatcher.Answer<CPrepareSpin, SPrepareSpin>(Prepare);
        dispatcher.Answer<CSpin, SSpin>((player, request) => Spin(player, request.MultipleCount, Slots.Draw(player.Random)));
    }

    SPrepareSpin Prepare(Player player, CPrepareSpin request)
    {
        var home = request.UnlockCondition ?? new UnlockCondition();
        var wheel = new Wheel((int)request.AreaId, StageOf((int)request.AreaId, home), (uint)BetLevels.Count(level => level <= home.HomeLevel));
        player.State.Wheel = wheel;
        return new SPrepareSpin
        {
            ReelList = { Enumerable.Range(1, (int)wheel.Bets).Select(bet => ReelOf(wheel, bet)) },
            Bag = player.State.Purse.ToBag(),
            RemainTime = economy.EnergyRemaining(player.State),
        };
    }

    static int StageOf(int area, UnlockCondition home)
    {
        bool IsOpen(int point) => home.BuildingNodes.Any(node => (int)node.NodeId == point && node.NodeUnlock);
        return area >= FirstStageArea ? area - FirstStageArea + FirstAreaStage
            : IsOpen(AfterAppleCart) ? 3
            : IsOpen(AfterTerraceFloor) ? 2
            : 1;
    }

    static Reel ReelOf(Wheel wheel, int bet) => new()
    {
        ReelId = (uint)(100_000 + 1000 * bet + 10 * wheel.Stage),
        ReelElements = { Slots.Elements(wheel) },
    };

    public SSpin Spin(Player player, uint bet, int slot)
    {
        var (state, purse) = (player.State, player.State.Purse);
        if (bet == 0 || bet > state.Wheel.Bets)
            throw new RequestRefused(ErrorCode.DwellorySpinError, "no such bet");
        if (purse.SpinEnergy < bet * Economy.SpinCost)
            throw new RequestRefused(ErrorCode.DwelloryNotEnoughError, "not enough spin energy");
        purse.SpinEnergy -= bet * Economy.SpinCost;

        var reply = new SSpin { ReelOffset = (uint)slot };
        var element = Slots.Element(state.Wheel, slot);
        switch ((SpinType)element.ItemType)
        {
            case SpinType.Gem:
                reply.GemCount = bet * element.ItemCount;
                break;
            case SpinType.Energy:
                purse.PayEnergy(bet * element.ItemCount);
                break;
            case SpinType.Visit:
                state.VisitBet = bet;
                break;
            case SpinType.Steal:
                state.Raid = new Raid(bet);
                break;
            case SpinType.Sheild:
                TakeShields(purse, bet, reply);
                break;
        }
        reply.Bag = purse.ToBag();
        return reply;
    }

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
