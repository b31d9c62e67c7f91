/*
 * Checks the player's energy count: refill by time, spending, gifts, unlimited time and purchase
 * with gems. The figures rest on the tables of PlayedGame, with a limit of 5 and one energy per
 * 1800 seconds. A test changes the count through Model or Player, lets time pass with Play,
 * Restart or SetClock, and reads the count back. The model reports times in milliseconds, while
 * Play takes seconds.
 */
namespace Game.Tests.Player;

public sealed class EnergyTests : PlayedGame
{
    static readonly TimeSpan period = TimeSpan.FromSeconds(1800);

    static EnergyModel Model => EnergyModel.Instance;

    /// <summary>
    /// Spending 3 of 5 leaves 2. In 4000 seconds two refills fit (3600), so there are 4, and 1800 -
    /// 400 = 1400 seconds remain. From 5400 seconds on the tank is full, and the time to the next
    /// energy reads a whole 1800.
    /// </summary>
    [Theory]
    [InlineData(4000, 4, 1400)] // two refills, and 400 seconds of the next
    [InlineData(1799, 2, 1)]
    [InlineData(10800, 5, 1800)]
    [InlineData(31536000, 5, 1800)]
    public void Energy_comes_back_while_the_game_is_closed(int secondsLater, int energy, int secondsToNext)
    {
        Model.CostEnergy(3, Reason);
        Play(0.1);
        // The 0.2 seconds are the two short plays around the restart, so the whole wait equals
        // secondsLater.
        Restart(later: TimeSpan.FromSeconds(secondsLater - 0.2));
        Play(0.1);
        Assert.Equal(energy, Model.EnergyNumber());
        Assert.InRange(Model.LeftAutoAddEnergyTime(), secondsToNext * 1000 - 300, secondsToNext * 1000 + 300);
    }

    [Fact]
    public void The_refill_begins_with_the_first_energy_spent_and_its_end_is_known()
    {
        Play(100);
        Assert.True(Model.CostEnergy(1, Reason));
        Play(100);
        // This must not restart the running refill: 100 of its 1800 seconds are gone, so 1700
        // remain, and the second missing energy adds 1800 more until full.
        Assert.True(Model.CostEnergy(1, Reason));
        Assert.InRange(Model.LeftAutoAddEnergyTime(), 1699_000, 1701_000);
        Assert.Equal(Model.LeftAutoAddEnergyTime() + 1800_000, Model.MilisecondsBeforeEnergyFull());
    }

    [Fact]
    public void Who_sets_the_clock_back_loses_nothing_and_gains_nothing()
    {
        Model.CostEnergy(3, Reason);
        SetClock(-period * 10);
        Play(1);
        Assert.Equal(2, Model.EnergyNumber());
        // Ten periods would fill the three missing energies, so a count still at 2 shows that the
        // step forward was not taken for waiting.
        SetClock(period * 10);
        Play(1);
        Assert.Equal(2, Model.EnergyNumber());
    }

    [Fact]
    public void Gifts_go_above_the_limit_and_too_much_is_never_spent()
    {
        // 5 + int.MaxValue would overflow, so the sum stops at int.MaxValue; the play after it
        // shows that updates don't cut gifts down to 5.
        Assert.True(Model.AddEnergy(int.MaxValue, Reason));
        Play(1);
        Assert.Equal(int.MaxValue, Model.EnergyNumber());
        Model.SetEnergy(3);
        Assert.False(Model.CostEnergy(4, Reason));
        Assert.False(Model.CostEnergy(-1, Reason));
        Assert.False(Model.AddEnergy(-1, Reason));
        Assert.False(Model.SetEnergy(-1));
        Assert.Equal((3, false), (Model.EnergyNumber(), Model.IsEnergyEmpty()));
        Assert.True(Model.CostEnergy(3, Reason));
        Assert.Equal((0, true), (Model.EnergyNumber(), Model.IsEnergyEmpty()));
        Model.SetEnergyUnlimitedTimeDirectly(60_000);
        Assert.False(Model.IsEnergyEmpty());
    }

    [Fact]
    public void Unlimited_energy_adds_up_and_costs_nothing()
    {
        Player.AddResource(ConstDefine.RESOURCE_INFINITY_ENERGY_ID, 100, Reason, true);
        Player.AddResource(ConstDefine.RESOURCE_INFINITY_ENERGY_ID, 600, Reason, true);
        Assert.InRange(Model.EnergyUnlimitedLeftTime(), 699_000, 700_000);
        Assert.True(Model.CostEnergy(3, Reason));
        // The 700 seconds went into an end time, not into a balance, which is why the amount of
        // the resource stays 0.
        Assert.Equal((5, 0), (Model.EnergyNumber(), Player.GetResourceAmount(ConstDefine.RESOURCE_INFINITY_ENERGY_ID)));

        // In milliseconds this is 5,184,000,000, more than an int can hold. After 59 days it must
        // still run, after 61 no longer.
        var days60 = 60 * 24 * 3600;
        Player.AddResource(ConstDefine.RESOURCE_INFINITY_ENERGY_ID, days60, Reason, true);
        Play(0.1);
        Assert.True(Model.IsEnergyUnlimitedState);
        Restart(later: TimeSpan.FromDays(59));
        Assert.True(Model.IsEnergyUnlimited());
        Restart(later: TimeSpan.FromDays(2));
        Assert.False(Model.IsEnergyUnlimited());
    }

    /// <summary>
    /// Gems equal to the price are enough, one too few takes nothing, and a price of 0 still fills
    /// the tank.
    /// </summary>
    [Theory]
    [InlineData(10, 50, true, 40, 5)]
    [InlineData(50, 50, true, 0, 5)]
    [InlineData(51, 50, false, 50, 2)]
    [InlineData(0, 50, true, 50, 5)]
    public void A_full_tank_costs_its_price(int price, int gems, bool bought, int gemsLeft, int energy)
    {
        Config.Common.GlobalConfig.EnergyGemPrice = price;
        Player.SetResourceAmount(Gems, gems, false);
        Model.SetEnergy(2);
        Assert.Equal(bought, Model.BuyEnergyWithDiamond());
        Assert.Equal((gemsLeft, energy), (Player.Gem, Model.EnergyNumber()));

        // Nobody pays for what they can't hold, nor while cooking is free.
        Player.SetResourceAmount(Gems, 100, false);
        Model.SetEnergy(5);
        Assert.Equal((false, 100), (Model.BuyEnergyWithDiamond(), Player.Gem));
        Model.SetEnergy(2);
        Model.SetEnergyUnlimitedTimeDirectly(60_000);
        Assert.Equal((false, 100), (Model.BuyEnergyWithDiamond(), Player.Gem));
    }

    [Fact]
    public void Tables_without_a_refill_time_refill_nothing()
    {
        Config.Common.GlobalConfig.EnergyRefillTime = 0;
        Model.SetEnergy(2);
        Play(1);
        Model.AutoAddEnergy();
        Assert.Equal(2, Model.EnergyNumber());
    }
}
