using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>Which refills have come since the last look.</summary>
[Flags]
enum Grown
{
    Nothing = 0,
    Energy = 1,
    Apples = 2,
}

/// <summary>How spin energy, apples and shields come and go. All amounts come from the tables that the game has, too.</summary>
sealed class Economy(GameTables tables, TimeProvider clock)
{
    public const uint SpinCost = 10;

    /// <summary>What a shield is worth that no longer fits: one spin.</summary>
    public const uint EnergyForShield = SpinCost;

    /// <summary>The tank fills to 120 in two hours. Won energy may exceed that.</summary>
    public static readonly Refill Energy = new(Amount: 10, Interval: 600_000, Enough: 120);

    public IReadOnlyList<DecorationBuildingLevelConfig> TreeLevels => tables.Decoration.FriendTreeLevelList;

    public uint TopTreeLevel => (uint)TreeLevels.Select(row => row.Level).DefaultIfEmpty(1).Max();

    /// <summary>A new player begins with a full tank and an apple tree that still sleeps.</summary>
    public static PlayerState NewPlayer() => new() { Purse = new Purse { SpinEnergy = Energy.Enough } };

    public Grown BringUpToDate(PlayerState player)
    {
        var (purse, now) = (player.Purse, clock.Now());
        var energy = player.EnergyClock.Run(now, Energy, purse.SpinEnergy);
        var apples = player.TreeClock.Run(now, TreeOf(purse), purse.TreeCoins);
        purse.SpinEnergy += energy;
        purse.TreeCoins += apples;
        return (energy > 0 ? Grown.Energy : 0) | (apples > 0 ? Grown.Apples : 0);
    }

    /// <summary>What the client is told. Each value replaces the client's own, so all of them are true at this moment.</summary>
    public Bag BagOf(PlayerState player)
    {
        BringUpToDate(player);
        var purse = player.Purse;
        return new Bag
        {
            SpinEnergy = purse.SpinEnergy,
            FriendToken = purse.FriendCoins,
            FriendTreeCount = purse.TreeCoins,
            FriendTreeLevel = purse.TreeLevel,
            Defense = purse.Shields,
        };
    }

    /// <summary>Milliseconds until spin energy grows; 0 when the tank is full.</summary>
    public ulong EnergyRemaining(PlayerState player)
    {
        BringUpToDate(player);
        return player.EnergyClock.Remaining(clock.Now(), Energy);
    }

    /// <summary>Milliseconds until apples grow; 0 when the tree is full or still sleeps.</summary>
    public ulong TreeRemaining(PlayerState player)
    {
        BringUpToDate(player);
        return player.TreeClock.Remaining(clock.Now(), TreeOf(player.Purse));
    }

    /// <summary>Pays the lines that the server holds. The client has already taken all others.</summary>
    public static void Pay(PlayerState player, IEnumerable<Proceeds> lines, uint times = 1)
    {
        foreach (var line in lines)
        {
            var amount = (uint)Math.Max(0, line.m_Amount) * (ulong)times;
            if (line.m_ResourceId == ConstDefine.RESOURCE_SPIN_ENERGY_ID)
                player.Purse.SpinEnergy = Add(player.Purse.SpinEnergy, amount);
            else if (line.m_ResourceId == ConstDefine.RESOURCE_FRIEND_COIN_ID)
                player.Purse.FriendCoins = Add(player.Purse.FriendCoins, amount);
        }
    }

    public static void PayEnergy(PlayerState player, uint amount) => player.Purse.SpinEnergy = Add(player.Purse.SpinEnergy, amount);

    // The client holds its amounts in signed numbers.
    static uint Add(uint held, ulong amount) => (uint)Math.Min(held + amount, int.MaxValue);

    Refill TreeOf(Purse purse)
    {
        var row = purse.HasTree ? TreeLevels.FirstOrDefault(row => row.Level == purse.TreeLevel) : null;
        return row is null ? default : new Refill((uint)row.RefillAmount, row.RefillTime * 1000L, (uint)row.Limit, (uint)row.Limit);
    }
}
