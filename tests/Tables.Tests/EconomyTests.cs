namespace Dwellory.Tables.Tests;

public class EconomyTests
{
    readonly GameTables tables = GameContent.Load();

    /// <summary>Every pair of rows that can be the second and third daily task.</summary>
    public static TheoryData<int, int> FirstDays()
    {
        var slots = GameContent.Load().Tasks.DailyTaskDict.Values.ToLookup(task => task.Category, task => task.Id);
        return [.. slots[2].SelectMany(second => slots[3].Select(third => (second, third)))];
    }

    /// <summary>From the rusty gate to the first lantern in an hour, without a coin from outside, whatever the draw.</summary>
    [Theory, MemberData(nameof(FirstDays))]
    public void The_first_hour_ends_with_a_lantern_and_three_daily_tasks(int secondTask, int thirdTask)
    {
        var daily = tables.Tasks.DailyTaskDict;
        var player = new Purse(tables, [daily[1], daily[secondTask], daily[thirdTask]]);

        player.Build(3100310, 3100320, 3100340); // gate, path, flower bed
        player.SpinGuided(1);
        player.Build(3100220, 3100330); // name sign, stair
        Assert.Equal(3, player.HomeLevel);
        player.SpinGuided(2);
        player.Build(3101620); // diner
        player.WinFirstLevel();
        player.Build(3100500, 3100510); // mail box, yard floor
        player.Spin();
        player.Build(3100530, 3100540, 3101600); // fountain, steps

        player.Win(levels: 3);
        player.Rest(minutes: 15);
        player.Spin();
        player.Build(3101610, 3101630); // garden, terrace floor
        player.Win(levels: 2);
        player.Rest(minutes: 10);
        player.Spin();
        player.Build(3101640, 3101670); // tables, apple cart

        player.Win(levels: 3);
        player.Rest(minutes: 10);
        player.Spin();
        player.Build(3100560, 3101650); // swing, bandstand
        player.Win(levels: 1);
        player.Rest(minutes: 10);
        player.Spin();
        player.Build(3101660); // the Terrace lantern
        Assert.Equal(3, player.DailyTasksClaimed);
    }

    [Fact]
    public void The_first_areas_take_half_a_day_and_later_ones_at_most_three()
    {
        Assert.All([102, 103, 104, 105], area => Assert.InRange(DaysFor(area), 0.35, 0.7));
        Assert.All([106, 107, 108, 109, 110], area => Assert.InRange(DaysFor(area), 1, 3));
    }

    /// <summary>How long a steady player builds: 50 minutes a day, three full tanks, twelve wins, all daily tasks.</summary>
    double DaysFor(int area)
    {
        var points = tables.Decoration.GetMapAreaConfig(area)!.CompleteConditionList.Select(id => tables.Decoration.GetBuildingPointsConfig(id)!).ToList();
        var needed = points.Sum(point => tables.Decoration.GetBuildingConfig(int.Parse(point.ReplaceableBuildingList[0]))!.Price);
        var unit = tables.Wheel.StageOf(id => tables.Decoration.AreaConfigs.Exists(done => done.NextAreaId == area && done.CompleteConditionList.Contains(id))).CoinUnit;
        return needed / (232.0 * unit);
    }
}
