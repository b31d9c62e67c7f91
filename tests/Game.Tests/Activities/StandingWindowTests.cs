/*
 * Opens the wheel, the level start window or the store shortly before each end in the calendar,
 * and leaves it open while the time passes that end. What it then shows is compared with a newly
 * opened window of the same kind, in both directions, so that stale lines and missing ones are
 * both found. Differences are collected over the whole calendar and reported together.
 */
using Dwellory.Server;
using Dwellory.Tools;
using Game.Tests.Ui;

namespace Game.Tests.Activities;

/// <summary>Some windows belong to no event, but show whatever runs.</summary>
public sealed class StandingWindowTests : LevelEventGame
{
    static readonly Dictionary<string, Action> hosts = new()
    {
        [UISpinController.Path] = static () => WheelRun.Open(),
        [CookingLevelStartUIController.Path] = OpenNextLevel,
        [StoreUIController.Path] = static () => StoreUIController.Open(null),
    };

    public static TheoryData<string> Hosts => [.. hosts.Keys];

    /// <summary>Day by day of the calendar: when something ends, they show what a new window would.</summary>
    [Theory, MemberData(nameof(Hosts))]
    public void What_ends_goes_from_the_windows_that_show_it(string window)
    {
        var calendar = GameTables.Load(new BuiltContent(GameRun.Content)).Calendar;
        SeasonConfig[] seasons = [.. calendar.Events, .. calendar.Sales, .. calendar.Promotions];
        Player.PassLevel(1, LevelIds.Of(1, 30));
        // Passed levels and built points come first, so that promotions which wait for a building
        // point can appear.
        HomeMap.BuildUpTo(calendar.Promotions.Max(static promotion => promotion.BuildingPoint));
        var hasChanged = false;
        List<string> faults = [];
        foreach (var end in seasons.Select(static season => (season.Begin + season.Length) / 86_400.0).Distinct().Order())
        {
            // A hundredth of a day is about 14 minutes, so the window stands open across the end.
            ComeBackOn(end - 0.01);
            ClosePopups();
            hosts[window]();
            PlaySeconds(2);
            var before = DisplayTests.Read(window);
            SkipTo(end + 0.01);
            PlaySeconds(2);
            var standing = DisplayTests.Read(window);
            // Without one visible change the comparison would prove nothing, so at least one is
            // demanded at the end.
            hasChanged |= !before.SequenceEqual(standing);
            ClosePopups();
            hosts[window]();
            PlaySeconds(4);
            var opened = DisplayTests.Read(window);
            faults.AddRange(standing.Except(opened).Select(line => $"day {end} stands: {line}"));
            faults.AddRange(opened.Except(standing).Select(line => $"day {end} new: {line}"));
        }
        Assert.True(hasChanged);
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
