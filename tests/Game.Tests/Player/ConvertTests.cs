/*
 * Checks how a save from the old map is carried over to the new one. OnStarted adds small
 * conversion tables to the config and puts the test itself in the place of the map, so that the
 * calls to rebuild are noted in a list instead of building anything. A test then writes buildings
 * into the old map with BuildOnOldMap, runs the conversion and compares the save and the noted
 * calls.
 */
namespace Game.Tests.Player;

public sealed class ConvertTests : PlayedGame, IConvertedMap
{
    const int OldFragment = 21100001, NewFragment = 21100002;

    /// <summary>
    /// Holds the calls in the order in which they came, which is part of what is checked.
    /// </summary>
    readonly List<string> rebuilt = [];
    bool isBroken;

    /// <summary>
    /// Reaching a check point also brings the rewards of those before it, while its home experience
    /// is already the total. Row 2 stands for two old points and has a reward that is no number,
    /// which must be reported and passed over.
    /// </summary>
    protected override void OnStarted()
    {
        base.OnStarted();
        Config.ConvertProfile.CheckPointConfigs.AddRange(
        [
            new() { Id = 1, OldBuilingPointId = "11", RewardBuilding = "501#502", HomeExp = 40, FinishedTaskLineNum = 1 },
            new() { Id = 2, OldBuilingPointId = "12#13", RewardBuilding = "503#oops", HomeExp = 120, SkipStoryId = "7", FinishedTaskLineNum = 2 },
            new() { Id = 3, OldBuilingPointId = "14", RewardBuilding = "504", HomeExp = 200, FinishedTaskLineNum = 3 },
        ]);
        Config.ConvertProfile.FragmentConvertConfigs.Add(new() { Id = OldFragment, NewId = NewFragment });
        Config.ConvertProfile.BuildingConvertConfigs.Add(new() { Id = 900, NewId = 901 });
        Config.Decoration.BuildingList.Add(new() { BuildingId = 900, HomeEXP = 30 });
        Config.Decoration.buildingPointConfigs.Add(new() { Id = 14, DefaultBuilding = 1, UnlockHomeEXP = 5 });
        ConvertProfileManager.Instance.Map = this;
    }

    void IConvertedMap.BindStorage(StorageDictionary<int, StorageCookWorld> worldMap) => rebuilt.Add($"map of {worldMap.Count}");
    /// <summary>
    /// When broken, it throws before anything is noted. By then the conversion is under way, which
    /// is what the test of a failure needs.
    /// </summary>
    void IConvertedMap.PureBuildAll(int point) => rebuilt.Add(isBroken ? throw new InvalidOperationException() : $"point {point}");
    void IConvertedMap.RecoverBuilding(int building) => rebuilt.Add($"building {building}");

    /// <summary>
    /// The record is filed under the building's point, and a Tag of 1 marks the building as
    /// unlocked.
    /// </summary>
    static void BuildOnOldMap(int area, int point, int building, bool unlocked)
    {
        var record = new StorageCookBuildPoint { BuildingId = building };
        record.BuildData.Add(building, new StorageCookBuild { Tag = unlocked ? 1 : 0 });
        UserDataMoudule.RequireStorageCookWorldArea(1, area).BuildPointData.Add(point, record);
    }

    /// <summary>
    /// The first call settles the matter: a building that is added afterwards doesn't bring up the
    /// question either.
    /// </summary>
    [Fact]
    public void A_new_player_is_never_asked()
    {
        Assert.False(ConvertProfileManager.Instance.OpenIfDue(null));
        BuildOnOldMap(101, 11, 900, unlocked: true);
        Assert.False(ConvertProfileManager.Instance.OpenIfDue(null));
    }

    /// <summary>
    /// Point 99 is in no row, so only the converted building comes along. The last case reaches 235
    /// from the 200 of its check point, 30 for building 900 and 5 for point 14, and it keeps the
    /// player's own 9 finished task lines instead of the 3 of the row.
    /// </summary>
    public static readonly TheoryData<int, int, string[], int, int, int> Progresses = new()
    {
        // the point reached, its area; what is rebuilt; home experience, home level, finished task lines
        { 99, 101, ["map of 1", "map of 0", "building 901"], 0, 1, 0 },
        { 11, 101, ["map of 1", "map of 0", "point 501", "point 502", "building 901"], 40, 1, 1 },
        { 13, 101, ["map of 1", "map of 0", "point 501", "point 502", "point 503", "building 901"], 120, 2, 2 },
        { 14, 102, ["map of 1", "point 501", "point 502", "point 503", "point 504", "building 901"], 235, 3, 9 },
    };

    [Theory]
    [MemberData(nameof(Progresses), DisableDiscoveryEnumeration = true)]
    public void An_old_player_starts_on_the_new_map_where_the_old_one_ended(int point, int area, string[] map, int exp, int level, int taskLines)
    {
        // The bad reward is in row 2, so it is met only by those who got at least that far.
        if (taskLines > 1)
            TestLog.Expect("oops");
        BuildOnOldMap(area, point, 900, unlocked: true);
        // These values of the old game must be replaced, dropped or merged, so each differs from
        // the expected result where a change is due.
        Cook.TaskModel.TaskDict.Add(3, 1);
        Cook.TaskModel.FinishTaskLineNum = 9;
        (Cook.HomeExp, Cook.HomeLevel) = (77, 5); // of the old map
        (Cook.UserResourceDic[Gems], Cook.UserResourceDic[ConstDefine.RESOURCE_BUILDING_COIN_ID]) = (7, 8);
        Cook.UserResourceDic[OldFragment] = 4;
        Cook.UserResourceDic[NewFragment] = 5;
        Assert.True(ConvertProfileManager.Instance.OldProfileHasAnyBuilding());

        var isDone = false;
        ConvertProfileManager.Instance.StartConvertProfile(() => isDone = true);
        Assert.True(isDone);
        Assert.Equal(map, rebuilt);
        Assert.Equal((exp, level, taskLines), (Cook.HomeExp, Cook.HomeLevel, Cook.TaskModel.FinishTaskLineNum));
        Assert.Empty(Cook.TaskModel.TaskDict);
        // The 4 old fragments join the 5 new ones, and their old entry disappears.
        Assert.Equal((false, 9), (Cook.UserResourceDic.ContainsKey(OldFragment), Cook.UserResourceDic[NewFragment]));
        // Who had hardly begun begins with the presents of a new player.
        Assert.Equal(taskLines > 0 ? (7, 8) : (50, 200), (Player.Gem, Player.BuildCoin));
        // Row 2 names story 7 as skipped, so it counts as seen from there on.
        Assert.Equal(taskLines > 1, Cook.StoryModel.StoryDict.ContainsKey(7));
        // The conversion has to be remembered in the save, or the question would return at the
        // next start.
        Restart();
        Assert.False(ConvertProfileManager.Instance.OpenIfDue(null));
    }

    /// <summary>
    /// The whole save is compared as text, so a failure halfway must leave neither a new map nor
    /// converted fragments behind. The exception still reaches the caller.
    /// </summary>
    [Fact]
    public void A_conversion_that_fails_changes_nothing()
    {
        BuildOnOldMap(101, 12, 900, unlocked: true);
        Cook.UserResourceDic[OldFragment] = 4;
        var before = Save.ToJson();
        isBroken = true;
        Assert.Throws<InvalidOperationException>(() => ConvertProfileManager.Instance.StartConvertProfile(null));
        Assert.Equal(before, Save.ToJson());
    }
}
