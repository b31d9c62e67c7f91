/*
 * Tries the rules for decorating, building and opening areas, mostly on a map of two areas that
 * SmallMap writes into the shared Config.Decoration. The constructor keeps the world's real list
 * of areas before SmallMap replaces it; Dispose removes the added rows and puts that list back.
 * SmallMap clears the rows of an earlier call first, so one test can build many maps in turn. The
 * tests of circling levels and of a neighbour's home work on the real tables instead.
 */
using Dwellory.Tools;

namespace Game.Tests.Map;

/// <summary>Small maps of their own, made from rows that stand in for the tables while a test runs.</summary>
public sealed class MapRuleTests : MapGame
{
    /// <summary>
    /// RemoveRows deletes whatever lies at or above Area, First and First * 10 in the respective
    /// tables, so rows added for a test must stay in that range and real ones below it.
    /// </summary>
    const int Piece = 21100001, Area = 900, Next = 901, First = 3900010, Second = 3900020;

    /// <summary>
    /// Holding the reference is enough, because SmallMap assigns a new list and does not alter this
    /// one.
    /// </summary>
    readonly List<int> realAreas;

    public MapRuleTests() => realAreas = Config.Decoration.GetWorldConfig(1)!.Areas;

    /// <summary>
    /// Change is called once for each of the two choices of the first point, with the same point
    /// row both times, so it should assign values and not append to them.
    /// </summary>
    sealed record Case(
        string Name, bool CanDecorate, bool IsBuilt, Action<DecorationBuildingPointConfig, DecorationBuildingConfig> Change);

    /// <summary>
    /// Each case departs from the plain "for sale" rows. The test gives the player one Piece, so a
    /// choice that asks for Piece has its fragment and one that asks for Piece + 1 lacks it.
    /// "Waits" means that the point's OpenValueList names the second point, which is not built.
    /// </summary>
    static readonly Case[] Cases =
    [
        new("for sale", true, false, (_, _) => { }),
        new("without choices", false, false, (point, _) => point.ReplaceableBuildingList = []),
        new("waits for another", false, false, (point, _) => point.OpenValueList = [$"{Second}"]),
        new("waits, but a fragment is there", true, false, (point, choice) =>
            (point.OpenValueList, choice.OpenResource) = ([$"{Second}"], Piece)),
        new("waits, and the fragments are still to be found", false, false, (point, choice) =>
            (point.OpenValueList, choice.OpenResource) = ([$"{Second}"], Piece + 1)),
        new("waits, but is built", true, true, (point, choice) => (point.OpenValueList, choice.OpenType) = ([$"{Second}"], 0)),
        new("a gift", false, false, (_, choice) => choice.OpenType = 3),
        new("of an event that is over", false, false, (_, choice) => choice.OpenActivityType = 13),
        new("of that event, fragments complete", true, false, (_, choice) =>
            (choice.OpenActivityType, choice.OpenResource) = (13, Piece)),
        new("of the beach party", false, false, (_, choice) => (choice.OpenActivityType, choice.OpenResource) = (26, Piece)),
        new("drives one that is not built", false, false, (point, _) => point.DependBuildingPointList = [$"{Second}"]),
        new("is driven", true, false, (point, _) => point.DependBuildingPointList = ["-1"]),
    ];

    [Fact]
    public void A_point_can_be_decorated_and_counts_as_built_by_its_rows()
    {
        Player.SetResourceAmount(Piece, 1, false);
        // Assert.All goes on after a failure and reports the failures together. The name stands on
        // both sides of the comparison so that the message tells which case broke.
        Assert.All(Cases, expected =>
        {
            var point = SmallMap(expected.Change).FindBuildingPoint(First)!;
            Assert.Equal(
                (expected.Name, expected.CanDecorate, expected.IsBuilt), (expected.Name, point.EnableDecorate, point.HasBuilding));
        });

        // Gifts close their point until the player has won them.
        var map = SmallMap(static (_, choice) => choice.OpenType = 3);
        // Both choices are gifts here, 39000101 and 39000102, and both are won before the point is
        // looked at.
        foreach (var gift in (int[])[1, 2])
            map.RewardBuilding(First * 10 + gift, autoBuild: false);
        Assert.True(map.FindBuildingPoint(First)!.EnableDecorate);
    }

    [Fact]
    public void A_choice_reaches_all_records_though_nothing_is_shown_and_the_last_point_opens_the_next_area()
    {
        // In the Login state the map is not on show, so what follows must work on the records
        // alone.
        SceneFsm.mInstance.ForceChangeToState(SceneType.Login);
        var map = SmallMap((point, _) => point.DependBuildingPointList = [$"{Second}"]);
        var (area, next) = (map.FindArea(Area)!, map.FindArea(Next)!);
        // One of the two points in CompleteConditionList is now built, so the area stays at Unlock
        // and the next one remains closed.
        map.RewardBuilding(Second * 10 + 1, autoBuild: true);
        area.RefreshState(null);
        Assert.Equal((DecorationAreaState.Unlock, false, Area), (area.State, next.IsUnlock, map.GetMaxAreaId()));

        Player.BuildingInBagList.Add(First * 10 + 2);
        // The driven point is set back to its default, so that the 39000202 found below can come
        // just from PureBuild carrying the choice's last digit over from the first point. The bag
        // entry must be used up by the same call.
        map.FindBuildingPoint(Second)!.Storage.BuildingId = Second * 10;
        map.PureBuild(First, First * 10 + 2, null);
        Assert.Equal(Second * 10 + 2, map.FindBuildingPoint(Second)!.Storage.BuildingId);
        Assert.Empty(Player.BuildingInBagList);

        // The order counts: refreshing the area completes it, and the next one then finds itself
        // open.
        area.RefreshState(null);
        next.RefreshState(null);
        Assert.Equal((DecorationAreaState.Complete, DecorationAreaState.Unlock, Next), (area.State, next.State, map.GetMaxAreaId()));
    }

    [Fact]
    public void Levels_that_run_in_a_circle_end()
    {
        var last = Config.Decoration.GetBuildingConfig(12000109)!;
        // The last level now points back to the first, which closes a ring of nine. Building the
        // manager must stop there and keep nine entries. The row is reset before the assertion, so
        // a failure leaves no ring in the table.
        last.BuildingNextLevel = 12000101;
        var levels = new DecorationManager().FindBuildingPoint(ConstDefine.BUILDING_POINT_CANDY)!.BuildingDict.Count;
        last.BuildingNextLevel = 0;
        Assert.Equal(9, levels);
    }

    [Fact]
    public void A_neighbours_home_is_shown_without_its_unknown_ids_and_leaves_the_own_save_alone()
    {
        HomeMap.Build(Gate);
        var saved = StorageManager.Instance.ToJson();
        var home = Map.GenerateBestWorldMap()[1];
        // Three ids that the tables do not know: a building on a known point, a point and an area.
        // The map must skip them without failing.
        home.WorldAreaData[100].BuildPointData[Gate].BuildingId = 777;
        home.WorldAreaData[100].BuildPointData[42] = new();
        home.WorldAreaData[555] = new() { State = 1 };

        Map.RefreshWorld(1, home, fromLogin: false);
        // The gate falls back to choice 0 because 777 is unknown, while the garden path shows the
        // neighbour's choice 3. Area 101 looks open, yet IsUnlock and the highest area still
        // follow the player's own progress.
        Assert.Equal([[0], [3]], [Seen(Gate), Seen(GardenPath)]);
        Assert.Equal((true, false, 100), (Map.FindArea(101)!.IsDisplayUnlock, Map.FindArea(101)!.IsUnlock, Map.GetMaxAreaId()));

        Map.RefreshWorld(1, HomeMap.World.Storage, fromLogin: false);
        Assert.Equal([[1], [0]], [Seen(Gate), Seen(GardenPath)]);
        Assert.Equal(saved, StorageManager.Instance.ToJson());
    }

    /// <summary>An open area with two points of two choices each, and a locked one behind it.</summary>
    static DecorationManager SmallMap(Action<DecorationBuildingPointConfig, DecorationBuildingConfig> change)
    {
        RemoveRows();
        var rows = Config.Decoration;
        rows.GetWorldConfig(1)!.Areas = [Area, Next];
        rows.AreaConfigs.Add(new()
        {
            AreaId = Area, IsDefaultUnlock = 1, JoinMaxArea = 1, NextAreaId = Next,
            HungPoints = [$"{First}", $"{Second}"], CompleteConditionList = [First, Second],
        });
        rows.AreaConfigs.Add(new() { AreaId = Next, JoinMaxArea = 1 });
        foreach (var id in (int[])[First, Second])
        {
            // Appending the digit to the id gives the same number as id * 10 + choice: 3900010 and
            // 1 make 39000101.
            rows.buildingPointConfigs.Add(
                new() { Id = id, DefaultBuilding = id * 10, ReplaceableBuildingList = [$"{id}1", $"{id}2"] });
            rows.BuildingList.Add(new() { BuildingId = id * 10 });
            foreach (var choice in (int[])[1, 2])
                rows.BuildingList.Add(new() { BuildingId = id * 10 + choice, OpenType = 1, OpenResource = Coins, Price = 1 });
        }
        // The change comes after the rows exist, since it looks them up, and before the manager is
        // made, which builds its points from them.
        foreach (var choice in (int[])[1, 2])
            change(rows.GetBuildingPointsConfig(First)!, rows.GetBuildingConfig(First * 10 + choice)!);
        var map = new DecorationManager();
        map.BindStorage(new());
        return map;
    }

    static void RemoveRows()
    {
        Config.Decoration.AreaConfigs.RemoveAll(row => row.AreaId >= Area);
        Config.Decoration.buildingPointConfigs.RemoveAll(row => row.Id >= First);
        Config.Decoration.BuildingList.RemoveAll(row => row.BuildingId >= First * 10);
    }

    public override void Dispose()
    {
        RemoveRows();
        Config.Decoration.GetWorldConfig(1)!.Areas = realAreas;
        base.Dispose();
    }
}
