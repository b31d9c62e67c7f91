/*
 * Checks what the player has reached: levels passed, the report of an invited player, the level of
 * the home, kitchen upgrades, failures and the records of the map. The tests call Player directly
 * and read the result from it or from the saved data in Cook. In the ids used here a level is its
 * map times 1,000,000 plus its number, so 1000005 is the fifth level of map 1.
 */
namespace Game.Tests.Player;

public sealed class ProgressTests : PlayedGame
{
    [Fact]
    public void Levels_open_one_after_the_other()
    {
        // 1000000 as the highest level passed means that none has been.
        Assert.Equal((1000001, 1000000, 1), (Player.GetNextLevelId(1), Player.GetMaxPassedLevelId(1), Player.GetMaxUnlockMapId()));
        Assert.Equal(1000001, Player.GetNextLevelId(2)); // a map without levels opens nothing
        // Asking about map 2 must not leave a record of it in the save.
        Assert.Equal([1], Player.StorageCook.LevelProgressDic.Keys);

        Player.PassLevel(1, 1000005);
        Assert.Equal((1000006, 1000005), (Player.GetNextLevelId(1), Player.GetMaxPassedLevelId()));
        Player.PassLevel(1, 1000003);
        // The next level follows the one passed last, while the highest one passed never goes
        // down.
        Assert.Equal((1000004, 1000005), (Player.GetNextLevelId(1), Player.GetMaxPassedLevelId(1)));
        Player.PassLevel(2, 2000001);
        Assert.Equal((2000002, 2000001, 2), (Player.GetMaxUnlockLevelId(), Player.GetMaxPassedLevelId(), Player.GetMaxUnlockMapId()));
        Assert.Equal([true, true, false], new[] { 2000001, 2000002, 2000003 }.Select(Player.IsLevelUnlocked));
    }

    [Fact]
    public void An_invited_player_is_reported_until_the_server_has_heard_it()
    {
        List<int> reports = [];
        server.Other = request =>
        {
            if (request is CInviteFinished)
                reports.Add(Player.GetMaxPassedLevelId());
            // The first report is refused and the second accepted. InviteRewardLevel is 1000010,
            // so level 9 sends nothing, 10 fails, 11 repeats it, and 12 stays silent.
            return reports.Count == 1 ? ErrorCode.UnknownError : ErrorCode.Success;
        };
        foreach (var level in (int[])[1000009, 1000010, 1000011, 1000012])
        {
            Player.PassLevel(1, level);
            Play(0.1);
        }
        Assert.Equal([1000010, 1000011], reports);
    }

    [Fact]
    public void Building_raises_the_home_one_level_at_a_time()
    {
        Assert.Null(Player.AddHomeExp(99, Reason));
        Assert.Equal([new(101, 5), new(401, 3)], Player.AddHomeExp(1, Reason));
        Assert.Equal((2, 55, 0), (Player.HomeLevel, Player.Gem, Player.SpinEnergy)); // the server gives the spin energy
        // Experience adds up over the levels: 100 + 59 = 159 passes the 150 of level 2, which 59
        // alone would not.
        Assert.Equal([new(501, 7)], Player.AddHomeExp(59, Reason));
        // Level 3 is the last in the table, so there is no reward and no fourth level, but the
        // experience is kept: 159 + 1000 = 1159.
        Assert.Null(Player.AddHomeExp(1000, Reason));
        Assert.Equal((3, 1159), (Player.HomeLevel, Player.HomeExp));
    }

    [Fact]
    public void A_kitchen_is_finished_when_each_thing_in_it_is()
    {
        Assert.Equal(-1, Player.GetUpgradeItemLevel(1, 7));
        Player.SetUpgradeItemLevel(1, 7, 1);
        Assert.False(Player.IsUpgradeMax(1));
        // Thing 8 has level 0 as its highest, yet it must be set, because an unset thing counts as
        // -1. Thing 7 needs level 1.
        Player.SetUpgradeItemLevel(1, 8, 0);
        Assert.True(Player.IsUpgradeMax(1));
        // A kitchen without upgrades in the tables is not finished, although nothing in it is
        // missing.
        Assert.False(Player.IsUpgradeMax(99));
    }

    [Fact]
    public void Only_failures_of_the_same_level_add_up()
    {
        Player.SetFailedLevelCount(1000003, 2);
        Player.SetFailedLevelNoticed(1000003, true);
        Assert.Equal((2, true, 0), (Player.GetFailedLevelCount(1000003), Player.IsFailedLevelNoticed(1000003), Player.GetFailedLevelCount(1000004)));
        // One level is remembered at a time, so a count for 1000004 wipes both the count and the
        // notice of 1000003.
        Player.SetFailedLevelCount(1000004, 1);
        Assert.Equal((1, false, 0), (Player.GetFailedLevelCount(1000004), Player.IsFailedLevelNoticed(1000004), Player.GetFailedLevelCount(1000003)));
    }

    [Fact]
    public void Records_of_the_map_are_made_only_for_what_the_tables_know()
    {
        Assert.Equal(12, UserDataMoudule.RequireStorageCookBuildPoint(1, 101, 3100010)!.BuildingId);
        Assert.NotNull(UserDataMoudule.RequireStorageCookBuild(1, 101, 3100010, 12));
        // A second request returns the record stored in the save, not a new one, so changes made
        // to it are kept.
        Assert.Same(UserDataMoudule.RequireStorageCookBuild(1, 101, 3100010, 12), Cook.WorldMap[1].WorldAreaData[101].BuildPointData[3100010].BuildData[12]);
        Assert.Null(UserDataMoudule.RequireStorageCookBuild(1, 101, 3100010, 13));
        Assert.Null(UserDataMoudule.RequireStorageCookBuildPoint(1, 101, 5));
    }
}
