using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>How spin energy, apples and shields come and go. All amounts come from the tables that the game has, too.</summary>
sealed class Economy(GameTables tables, TimeProvider clock)
{
    public const uint SpinCost = 10;

    /// <summary>What a shield is worth that no longer fits: one spin.</summary>
    public const uint EnergyForShield = SpinCost;

    /// <summary>The tank fills to 120 in two hours. Won energy may exceed that.</summary>
    public static readonly Refill Energy = new(Amount: 10, Interval: 600_000, Enough: 120);

    public IReadOnlyList<DecorationBuildingLevelConfig> TreeLevels => tables.Decoration.FriendTreeLevelList;

    public uint TopTreeLevel => (uint)tables.Decoration.TopFriendTreeLevel;

    /// <summary>The most spin energy that a won level can bring. Who claims more gets this.</summary>
    public uint MostLevelEnergy => (uint)Math.Max(
        tables.Common.GlobalConfig.CookingMap1Level1Spin,
        tables.Worlds.WorldConfigs.SelectMany(world => world.MapConfigs).Select(map => map.SpinEnergyReward).DefaultIfEmpty()
            .Max() + tables.Common.ComboConfigs.Count);

    /// <summary>What a thief takes from a tree: a fifth of the apples that hang there, but 5 to 30.</summary>
    public static uint RaidOn(uint apples) => Math.Clamp(apples / 5, 5, 30);

    /// <summary>A new player begins with a full tank and an apple tree that still sleeps.</summary>
    public PlayerState NewPlayer() => new() { Since = new(clock.Now()), Purse = new Purse { SpinEnergy = Energy.Enough, Told = 0 } };

    /// <summary>Adds what has grown since the last time, and tells the player about it.</summary>
    public void Grow(Player player)
    {
        var (state, purse, now) = (player.State, player.State.Purse, clock.Now());
        var energy = state.EnergyClock.Run(now, Energy, purse.SpinEnergy);
        var apples = state.TreeClock.Run(now, TreeOf(purse), purse.TreeCoins);
        purse.SpinEnergy += energy;
        purse.TreeCoins += apples;
        if (energy > 0)
            player.Tell(new PSpinEnergyRestore { Bag = purse.ToBag(), RemainTime = EnergyRemaining(state) });
        if (apples > 0)
            player.Tell(new PFriendTreeRestore { Bag = purse.ToBag(), RemainTime = TreeRemaining(state) });
    }

    /// <summary>Milliseconds until spin energy grows; 0 when the tank is full.</summary>
    public ulong EnergyRemaining(PlayerState player) =>
        player.EnergyClock.Remaining(clock.Now(), Energy, player.Purse.SpinEnergy);

    /// <summary>Milliseconds until apples grow; 0 when the tree is full or still sleeps.</summary>
    public ulong TreeRemaining(PlayerState player) =>
        player.TreeClock.Remaining(clock.Now(), TreeOf(player.Purse), player.Purse.TreeCoins);

    /// <summary>Starts the clocks of what has been spent and stops those of what is full.</summary>
    public void SetClocks(PlayerState player)
    {
        EnergyRemaining(player);
        TreeRemaining(player);
    }

    Refill TreeOf(Purse purse)
    {
        var row = purse.HasTree ? TreeLevels.FirstOrDefault(row => row.Level == purse.TreeLevel) : null;
        return row is null ? default : new Refill((uint)row.RefillAmount, row.RefillTime * 1000L, (uint)row.Limit, (uint)row.Limit);
    }
}
