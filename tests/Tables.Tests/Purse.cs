/*
 * Plays a player's economy on the given tables, so that a test can follow a plan and fail where
 * coins run out. The caller builds, wins, spins and rests in the order of play. Building costs
 * coins and brings experience, level rewards and task boxes. Wins and spins change energy and
 * coins and advance the daily task. All steps share these balances and the set of built points, so
 * their order changes the outcome.
 */
namespace Dwellory.Tables.Tests;

/// <summary>What a player earns and spends, with the wheel at its average: always the first choice, nothing bought.</summary>
/// <param name="dailyTasks">The day's tasks in their order. Each counts only what is done after the one before was claimed.</param>
sealed class Purse(GameTables tables, IReadOnlyList<DailyTaskConfig> dailyTasks)
{
    const int SpinCost = 10;

    /// <summary>A won level pays its best combo on top, and three in a row is what beginners reach.</summary>
    const int UsualCombo = 3;

    /// <summary>
    /// Types of wheel slots, for the guided and the usual wheel alike. Slots of other types add
    /// nothing here but still take their share of the odds.
    /// </summary>
    const int Coins = 0, SpinEnergy = 2, Visit = 3;

    const int WinTask = 1, DishTask = 2, LikeTask = 3, SpinTask = 4;
    const int DishLevel = 1, LikeLevel = 2;

    readonly HashSet<int> built = [];
    /// <summary>
    /// The number of opened boxes is also the index of the next one. Progress belongs to the
    /// current daily task alone.
    /// </summary>
    int boxes, levelsWon, taskProgress;

    public double Money { get; private set; } = tables.Common.GlobalConfig.BuildingCoinInitialAmount;
    public double Energy { get; private set; } = 120;
    public int Experience { get; private set; }
    public int DailyTasksClaimed { get; private set; }

    public void Build(params int[] points)
    {
        foreach (var id in points)
        {
            var point = tables.Decoration.GetBuildingPointsConfig(id)!;
            // OpenValueList holds the ids of points that must be built earlier, so the order of
            // the arguments matters.
            Assert.True(point.OpenValueList.TrueForAll(before => built.Contains(int.Parse(before))), $"The point {id} isn't open yet.");
            var choice = tables.Decoration.GetBuildingConfig(int.Parse(point.ReplaceableBuildingList[0]))!;
            Money -= choice.Price;
            Assert.True(Money >= 0, $"{-Money:0} coins are missing for {id}.");

            built.Add(id);
            // The level is taken before the experience grows, and the loop then pays for each
            // level left behind. A jump from 1 to 3 pays the rewards of 1 and 2.
            var level = HomeLevel;
            Experience += choice.HomeEXP + point.UnlockHomeEXP;
            for (; level < HomeLevel; level++)
                Take(tables.Decoration.GetHomeLevel(level)!.LevelupReward);
            TakeBox();
        }
    }

    public int HomeLevel => tables.Decoration.GetHomeLevelFromExp(Experience);

    public void SpinGuided(int wheel)
    {
        var slots = wheel == 1 ? tables.SpinGuides.GuideSpin100 : tables.SpinGuides.GuideSpin101;
        for (var spin = 0; spin < tables.SpinGuides.GetSpinGuideMaxNum(wheel); spin++)
        {
            // Guided spins have fixed results, so no odds are needed. They cost no energy here and
            // don't count for a daily task.
            var slot = slots[tables.SpinGuides.GetRewardId(wheel, spin)];
            Money += slot.ItemType == Coins ? slot.ItemCount : 0;
            if (slot.ItemType == Visit)
                Money += tables.SpinGuides.GuideSpinVisit.Where(box => box.ItemId == ConstDefine.RESOURCE_BUILDING_COIN_ID).Sum(box => box.ItemCountMin);
        }
    }

    /// <summary>Uses up all spin energy. Won energy is spun again.</summary>
    public void Spin()
    {
        var stage = tables.Wheel.StageOf(built.Contains);
        var slots = tables.Wheel.SlotsOf(stage.Stage);
        // The mean per spin over all slots: if a slot worth 40 has odds of 1 out of 4, it adds 10.
        double Average(int type, Func<WheelSlotConfig, double> worth) => slots.Where(slot => slot.Type == type).Sum(slot => slot.Odds * worth(slot)) / slots.Sum(slot => slot.Odds);

        var coins = Average(Coins, slot => slot.Amount) + Average(Visit, _ => UnitsOfVisit());
        var energy = Average(SpinEnergy, slot => slot.Amount);
        // Won energy lowers the price of a spin. With 120 energy and 4 won on average, each spin
        // costs 6 net, which makes 20 spins. The average win must stay below SpinCost.
        var spins = Energy / (SpinCost - energy);
        Money += spins * coins * stage.CoinUnit;
        Energy = 0;
        Count((SpinTask, (int)spins));
    }

    public void Win(int levels)
    {
        for (; levels > 0; levels--)
            WinNext(tables.Worlds.GetWorldMapConfig(1)!.SpinEnergyReward + UsualCombo);
    }

    /// <summary>
    /// Only the energy differs from Win. The level comes from the running count, so this has to be
    /// called before any Win.
    /// </summary>
    public void WinFirstLevel() => WinNext(tables.Common.GlobalConfig.CookingMap1Level1Spin);

    void WinNext(int spinEnergy)
    {
        Energy += spinEnergy;
        var level = tables.Maps.GetCopyConfig(LevelIds.Of(1, ++levelsWon))!;
        // A level with another goal yields type 0, which no counted task has.
        Count((WinTask, 1), (level.LevelPassType switch { DishLevel => DishTask, LikeLevel => LikeTask, _ => 0 }, level.LevelPassValue));
    }

    /// <summary>Counts what was done for the current daily task, and claims that when it is complete.</summary>
    void Count(params (int Type, int Count)[] done)
    {
        if (dailyTasks.ElementAtOrDefault(DailyTasksClaimed) is not { } task)
            return;
        Assert.True(task.Type is WinTask or DishTask or LikeTask or SpinTask, $"The purse doesn't count what the daily task {task.Id} asks for: teach it.");
        taskProgress += done.Where(action => action.Type == task.Type).Sum(action => action.Count);
        // A full task waits until the unlocking point is built, and is claimed by the next Count
        // after that. Surplus is dropped: the next task starts at 0.
        if (taskProgress < task.Count || !built.Contains(tables.Common.GlobalConfig.DailyTaskUnlockCondition))
            return;
        Energy += task.RewardCount;
        (DailyTasksClaimed, taskProgress) = (DailyTasksClaimed + 1, 0);
    }

    /// <summary>
    /// One energy comes back per minute, without an upper limit.
    /// </summary>
    public void Rest(double minutes) => Energy += minutes;

    /// <summary>
    /// A visit gives one thing from each box, so the boxes' averages add up. Coins of 10 to 20 at
    /// half the odds are worth 7.5 units.
    /// </summary>
    double UnitsOfVisit() => tables.Wheel.VisitBoxes.GroupBy(box => box.Box)
        .Sum(box => box.Where(thing => thing.ItemId == ConstDefine.RESOURCE_BUILDING_COIN_ID).Sum(thing => thing.Odds * (thing.Min + thing.Max) / 2.0) / box.Sum(thing => thing.Odds));

    /// <summary>Opens the next task box as soon as enough is built.</summary>
    void TakeBox()
    {
        // Each line needs its number of points on top of the lines before: with 2 and 3, boxes
        // open at 2 and 5 points.
        var lines = tables.Tasks.TaskLineList;
        if (boxes < lines.Count && built.Count >= lines.Take(boxes + 1).Sum(line => line.Num))
            Take(lines[boxes++].rewards);
    }

    void Take(string reward)
    {
        foreach (var line in Proceeds.Parse(reward))
        {
            Money += line.m_ResourceId == ConstDefine.RESOURCE_BUILDING_COIN_ID ? line.m_Amount : 0;
            Energy += line.m_ResourceId == ConstDefine.RESOURCE_SPIN_ENERGY_ID ? line.m_Amount : 0;
        }
    }
}
