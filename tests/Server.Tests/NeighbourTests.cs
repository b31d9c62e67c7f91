/*
 * Checks how Robots derives the homes and trees of the neighbours from the player's own progress,
 * without any server. The class hands itself to GameTables.Load as the source of the tables, and
 * Read makes up the one table text that is needed. Each test of homes or trees then builds a bare
 * PlayerState and looks at the results over all of Robots.Ids.
 */
using System.Text.Json;
using Dwellory.Tables;

namespace Dwellory.Server.Tests;

/// <summary>What the homes of the neighbours look like on a hill of six areas, which open one after the other, and one for an event.</summary>
public sealed class NeighbourTests : ITableTexts
{
    /// <summary>
    /// Ids of building points are area * 10 + point, so more than ten points would run into the
    /// next area: 100 * 10 + 10 is also 101 * 10 + 0.
    /// </summary>
    const int Points = 6;

    static readonly int[] areas = [100, 101, 102, 103, 104, 105, 300];

    readonly Robots robots;

    public NeighbourTests()
    {
        // Read returns null for every path but one, and what the tables report as errors is
        // dropped. This has to be set before Load runs.
        TableLog.Error = _ => { };
        robots = new(GameTables.Load(this));
    }

    /// <summary>
    /// The property names become the keys of the JSON, so renaming one here hides its rows from the
    /// tables. Area 100 gets the HungPoint "1000#1001#1002#1003#1004#1005".
    /// </summary>
    public string? Read(string path) => path != DecorationConfigManager.Path ? null : JsonSerializer.Serialize(new
    {
        areas = areas.Select(area => new
        {
            AreaId = area,
            JoinMaxArea = area < 300 ? 1 : 0,
            HungPoint = string.Join('#', Enumerable.Range(0, Points).Select(point => area * 10 + point)),
        }),
        buildingpoints = areas.SelectMany(area => Enumerable.Range(0, Points).Select(point => new { Id = area * 10 + point, DefaultBuilding = 7 })),
        building = new[] { new { BuildingId = 7 } },
        friendtreelevel = Enumerable.Range(1, 5).Select(level => new { Level = level, Limit = 100 * level }),
    });

    /// <summary>Each area by a letter: whole, in part, open and empty, or under clouds.</summary>
    [Theory]
    [InlineData(100, "wp----o ww----o")]
    [InlineData(103, "wp----o wwp---o wwwp--o wwww--o")]
    [InlineData(105, "wwwp--o wwwwp-o wwwwwpo")]
    public void They_have_come_about_as_far_as_the_player_and_show_nothing_of_what_lies_ahead(int area, string homes)
    {
        var player = new PlayerState { Wheel = new Wheel(area) };
        HashSet<int> begun = [];
        // Runs lazily: the homes are built, and begun is filled, when the first assertion goes
        // through them. The two assertions cannot change places.
        var seen = Robots.Ids.Select(id =>
        {
            using var map = JsonDocument.Parse(robots.MapOf(id, player));
            return string.Concat(map.RootElement.GetProperty("1").GetProperty("worldAreaData").EnumerateObject().Select(home =>
            {
                var built = home.Value.GetProperty("buildPointData").EnumerateObject().Count();
                // State and number of buildings must agree. A home called whole with five of six
                // buildings gives '?', which no expected text contains.
                var letter = (home.Value.GetProperty("state").GetInt32(), built) switch
                {
                    (2, Points) => 'w',
                    (1, > 0) => 'p',
                    (1, 0) => 'o',
                    (0, 0) => '-',
                    _ => '?',
                };
                if (letter == 'p')
                    begun.Add(built);
                return letter;
            }));
        });
        // Sorting by text first makes the order definite, and the stable sort by whole areas then
        // follows the order of the test data. A player in 103 sees neighbours building in 101 to
        // 104, one in 105 none beyond 105.
        Assert.Equal(homes.Split(' '), seen.Distinct().Order(StringComparer.Ordinal).OrderBy(home => home.Count(letter => letter == 'w')));
        Assert.Equal([2, 3, 4, 5], begun.Order());
    }

    [Fact]
    public void Their_trees_are_about_as_high_as_the_player_s_and_at_least_half_full()
    {
        var player = new PlayerState { Purse = new Purse { TreeLevel = 3 } };
        Assert.Equal([2, 3, 4], Robots.Ids.Select(id => (int)robots.TreeLevelOf(id, player)).Distinct().Order());
        // The table allows 100 apples per level, so at level 3 a tree must hold 150 to 300, and
        // dividing by the level gives 50 to 100.
        Assert.All(Robots.Ids, id => Assert.InRange(robots.ApplesOf(id, player) / robots.TreeLevelOf(id, player), 50u, 100u));
    }

    /// <summary>Face and name must fit.</summary>
    [Fact]
    public void Each_has_the_head_of_their_number() =>
        Assert.Equal(Enumerable.Range(1, Robots.Ids.Length), Robots.Ids.Select(id => (int)Robots.HeadOf(id)));
}
