namespace Dwellory.Tables.Tests;

/// <summary>What a player earns and spends, with the wheel at its average: always the first choice, nothing bought.</summary>
sealed class Purse(GameTables tables)
{
    const int SpinCost = 10;

    /// <summary>A won level pays its best combo on top, and three in a row is what beginners reach.</summary>
    const int UsualCombo = 3;

    const int Coins = 0, SpinEnergy = 2, Visit = 3;

    readonly HashSet<int> built = [];
    int boxes;

    public double Money { get; private set; } = tables.Common.GlobalConfig.BuildingCoinInitialAmount;
    public double Energy { get; private set; } = 120;
    public int Experience { get; private set; }

    public void Build(params int[] points)
    {
        foreach (var id in points)
        {
            var point = tables.Decoration.GetBuildingPointsConfig(id)!;
            Assert.True(point.OpenValueList.TrueForAll(before => built.Contains(int.Parse(before))), $"The point {id} isn't open yet.");
            var choice = tables.Decoration.GetBuildingConfig(int.Parse(point.ReplaceableBuildingList[0]))!;
            Money -= choice.Price;
            Assert.True(Money >= 0, $"{-Money:0} coins are missing for {id}.");

            built.Add(id);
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
        double Average(int type, Func<WheelSlotConfig, double> worth) => slots.Where(slot => slot.Type == type).Sum(slot => slot.Odds * worth(slot)) / slots.Sum(slot => slot.Odds);

        var coins = Average(Coins, slot => slot.Amount) + Average(Visit, _ => UnitsOfVisit());
        var energy = Average(SpinEnergy, slot => slot.Amount);
        Money += Energy / (SpinCost - energy) * coins * stage.CoinUnit;
        Energy = 0;
    }

    public void Win(int levels)
    {
        for (; levels > 0; levels--)
            Energy += tables.Worlds.GetWorldMapConfig(1)!.SpinEnergyReward + UsualCombo;
    }

    public void WinFirstLevel() => Energy += tables.Common.GlobalConfig.CookingMap1Level1Spin;

    public void FinishDailyTasks(int count) => Energy += count * tables.Tasks.DailyTaskDict[1].RewardCount;

    public void Rest(double minutes) => Energy += minutes;

    double UnitsOfVisit() => tables.Wheel.VisitBoxes.GroupBy(box => box.Box)
        .Sum(box => box.Where(thing => thing.ItemId == ConstDefine.RESOURCE_BUILDING_COIN_ID).Sum(thing => thing.Odds * (thing.Min + thing.Max) / 2.0) / box.Sum(thing => thing.Odds));

    /// <summary>Opens the next task box as soon as enough is built.</summary>
    void TakeBox()
    {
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
