using TorvikSDK.Network.API.Protocol;
using static TorvikSDK.Network.API.Protocol.Reel.Types;

namespace Dwellory.Server;

/// <summary>The ten slots of the wheel. Coins count in units that grow with the player's home.</summary>
static class Slots
{
    const int FirstPricedArea = 101;

    /// <summary>Shields and thieves come with the apple tree. Until then their slots hold coins.</summary>
    const int TreeStage = 3;

    /// <param name="Amount">Coin units, spin energy or diamonds.</param>
    /// <param name="Odds">Percent.</param>
    /// <param name="EarlyCoins">Coin units that the slot holds before the tree is awake.</param>
    sealed record Slot(SpinType Type, uint Amount, int Odds, uint EarlyCoins = 0);

    static readonly Slot[] All =
    [
        new(SpinType.Coin, 1, Odds: 17),
        new(SpinType.Sheild, 1, Odds: 8, EarlyCoins: 2),
        new(SpinType.Coin, 3, Odds: 13),
        new(SpinType.Visit, 0, Odds: 10),
        new(SpinType.Coin, 5, Odds: 10),
        new(SpinType.Gem, 3, Odds: 5),
        new(SpinType.Coin, 2, Odds: 15),
        new(SpinType.Steal, 0, Odds: 9, EarlyCoins: 3),
        new(SpinType.Coin, 10, Odds: 6),
        new(SpinType.Energy, 20, Odds: 7),
    ];

    /// <summary>Building coins in one unit: 100 in the first two areas, 50 more with each later one.</summary>
    public static uint CoinUnit(int area) => (uint)(100 + 50 * Math.Max(0, area - FirstPricedArea));

    public static IEnumerable<ReelElement> Elements(Wheel wheel) => All.Select((_, index) => Element(wheel, index));

    public static ReelElement Element(Wheel wheel, int index)
    {
        var slot = All[index];
        var isEarly = slot.EarlyCoins > 0 && wheel.Stage < TreeStage;
        var (type, amount) = isEarly ? (SpinType.Coin, slot.EarlyCoins) : (slot.Type, slot.Amount);
        return new ReelElement
        {
            ItemType = (uint)type,
            ItemCount = type == SpinType.Coin ? amount * CoinUnit(wheel.Area) : amount,
            GoldEffect = type != SpinType.Coin ? 0u : amount < 3 ? 1u : amount < 10 ? 2u : 3u,
        };
    }

    public static int Draw(Random random)
    {
        var draw = random.Next(All.Sum(slot => slot.Odds));
        return Array.FindIndex(All, slot => (draw -= slot.Odds) < 0);
    }
}
