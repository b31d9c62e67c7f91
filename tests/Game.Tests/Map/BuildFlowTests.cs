/*
 * Plays purchases and changes of buildings on the home map, from the click to the finished
 * building, and checks what the player owns, what stands on the map and what is left to resume. A
 * test first brings the map to a known state, then buys through the cards or calls the map
 * directly, and plays on until the resume keys are gone or enough seconds have passed. These keys
 * are saved while a build is unfinished, so their absence is the usual sign that its follow-up is
 * over. Several tests also leave and come back, to compare the saved state with the one on screen.
 */
using Dwellory.Tools;

namespace Game.Tests.Map;

/// <summary>
/// Except for the friend tree, a building's id here is its point's id times ten plus its card
/// number, and Seen gives these last digits: with Gate * 10 + 3 standing it yields [3]. A 0 means
/// that nothing bought stands there.
/// </summary>
public sealed class BuildFlowTests : MapGame
{
    static IEnumerable<string> ResumeKeys => Player.StorageCook.EventResumeData.Keys;

    [Fact]
    public void The_old_gate_is_swept_away_and_two_quick_clicks_buy_once()
    {
        var coins = Player.BuildCoin;
        Buy(Gate, card: 2);
        // The second click falls on the spot of the first, and the direct call after it goes past
        // the window. Both come while the first build runs, so the callback must not be called at
        // all; exactly 200 coins may be gone at the end.
        Pointer.Tap(Pointer.Position);
        Map.Build(HomeMap.Point(Gate), Map.FindBuilding(Gate * 10 + 3)!, null, (_, _, _) =>
            Assert.Fail("A second purchase began."), 0);
        Assert.Equal([2], Seen(Gate));

        PlayUntil(() => UIRoot.Instance.mWorldUIRoot.Find("Broom") is not null);
        PlaySeconds(0.4f);
        // The new gate, seen at the click, has to be out of sight while the broom works, and
        // returns only afterwards.
        Assert.Equal([0], Seen(Gate));
        SavePicture("MapSweep");
        PlayUntil(() => Seen(Gate) is [2]);
        PlaySeconds(0.4f);
        SavePicture("MapLanded");

        PlayUntil(() => !ResumeKeys.Any() && !Map.IsPauseTouch);
        Assert.Equal((coins - 200, 18), (Player.BuildCoin, Player.HomeExp));
        Assert.Null(UIRoot.Instance.mWorldUIRoot.Find("Broom"));
    }

    [Fact]
    public void Stopped_at_any_moment_the_player_has_the_coins_or_the_building_and_the_rest_follows()
    {
        int[] points = [Gate, GardenPath, FlowerBed, 3100220, 3100330];
        // Seconds between the click and the interruption, paired with the points by position. Only
        // the first pair, with 0, may come back unbuilt; from 1.1 seconds on the building must
        // have been saved.
        float[] moments = [0, 1.2f, 2, 2.6f, 1.1f];
        Player.SetResourceAmount(Coins, 5000, true);
        foreach (var (point, seconds) in points.Zip(moments))
        {
            PlaySeconds(1.5f);
            // Taken before the purchase, because a build can raise the home level and each level
            // pays 200 coins. With 5000 coins, a price of 300 and one new level, 4900 must be
            // left.
            var (coins, price, level) = (Player.BuildCoin, Map.FindBuilding(point * 10 + 1)!.Config.Price, Player.HomeLevel);
            Buy(point, card: 1);
            PlaySeconds(seconds);
            ComeBack();
            var isBuilt = HomeMap.Point(point).HasBuilding;
            Assert.Equal(isBuilt ? coins - price + 200 * (Player.HomeLevel - level) : coins, Player.BuildCoin);
            Assert.Equal([isBuilt ? 1 : 0], Seen(point));
            Assert.True(isBuilt || seconds < 1, "The save is written within a second.");
            // An interrupted purchase is made again, so that the points after it and the area
            // check at the end do not depend on where the first attempt stopped.
            if (!isBuilt)
                Buy(point, card: 1);
            PlayUntil(() => !ResumeKeys.Any());
            UIManager.Instance.ClearAllWindows();
            SceneFsm.mInstance.ChangeScene(SceneType.World);
        }
        Assert.True(Map.FindArea(101)!.IsUnlock);
    }

    [Fact]
    public void Who_goes_back_to_an_earlier_gate_pays_and_earns_nothing_and_finds_it_there_tomorrow()
    {
        // Gate 3 is given as a reward on top of the one already built, so the choices below are
        // among gates the player owns. The balance is read only after four seconds, when the
        // reward's own effects are in.
        HomeMap.Build(Gate);
        Map.RewardBuilding(Gate * 10 + 3, autoBuild: true);
        PlaySeconds(4);
        var before = (Player.BuildCoin, Player.HomeExp, Player.Gem);
        foreach (var gate in (int[])[1, 3, 1])
        {
            Tap("BuildButton/ButtonBg");
            PlaySeconds(0.5f);
            HomeMap.TapPoint(Gate);
            PlaySeconds(1.2f);
            Tap($"Card{gate}");
            Tap("DetermineButton/ButtonBg");
            PlayUntil(() => !Map.IsBuilding && !ResumeKeys.Any());
            Assert.False(UIRoot.Instance.IsTouchBlocked);
        }
        PlaySeconds(1.5f);
        ComeBack(TimeSpan.FromDays(1));
        Assert.Equal([1], Seen(Gate));
        Assert.Equal(before, (Player.BuildCoin, Player.HomeExp, Player.Gem));
    }

    [Fact]
    public void A_golden_apple_tree_stands_as_high_as_the_old_one_grows_on_and_can_be_changed_back()
    {
        const int tree = ConstDefine.BUILDING_POINT_FRIEND_TREE, goldenPiece = 21130050;
        HomeMap.BuildUpTo(3101670);
        HomeMap.TakeRewards();
        Player.SetResourceAmount(goldenPiece, 1, true);
        GrowTo(4);
        Choose(card: 2);
        // The last two digits of a tree's id are its level and the digit before them is its kind:
        // 13000404 is the golden tree at level 4, 13000305 the old kind at level 5. The golden
        // piece is spent on the change.
        Assert.Equal((13000404, 0), (HomeMap.Point(tree).CurrentBuilding!.Id, Player.GetResourceAmount(goldenPiece)));
        GrowTo(5);
        PlaySeconds(1.5f);
        ComeBack();
        Assert.Equal(13000405, HomeMap.Point(tree).CurrentBuilding!.Id);
        Choose(card: 1);
        Assert.Equal(13000305, HomeMap.Point(tree).CurrentBuilding!.Id);

        static void GrowTo(int level)
        {
            GameNetConnection.Instance.RequestDebug(DebugType.ChangeTreeLevel, level);
            PlayUntil(() => FriendTreeModule.Instance.Level == level);
        }

        static void Choose(int card)
        {
            PlaySeconds(2);
            // The tree's choice opens by holding the pointer down for 1.2 seconds, not through the
            // build button.
            Push(InputKind.Down, HomeMap.AimAt(tree));
            PlaySeconds(1.2f);
            Push(InputKind.Up, Pointer.Position);
            PlaySeconds(1.2f);
            Tap($"Card{card}");
            Shoot($"MapTree{card}");
            Tap("DetermineButton/ButtonBg");
            PlayUntil(() => !Map.IsBuilding && !ResumeKeys.Any());
        }
    }

    [Fact]
    public void What_cannot_be_paid_changes_nothing()
    {
        HomeMap.OpenUp(Fountain);
        Player.SetResourceAmount(ConstDefine.RESOURCE_FRIEND_COIN_ID, 60, true);
        // Only the token request gets lost. The last case has to pass the price check to reach it,
        // which is why it ends in NetworkError and the other two in CostNotEnough.
        Server.Fault = request => request == "CUseFriendToken" ? WireFault.RequestLost : WireFault.None;
        (int Building, DecorationManager.BuildResult Result)[] cases =
        [
            (Fountain * 10 + 3, DecorationManager.BuildResult.CostNotEnough),
            (13000302, DecorationManager.BuildResult.CostNotEnough), // not sold
            (Fountain * 10 + 4, DecorationManager.BuildResult.NetworkError),
        ];
        Assert.All(cases, expected =>
        {
            var building = Map.FindBuilding(expected.Building)!;
            var stood = building.BuildingPoint.Storage.BuildingId;
            DecorationManager.BuildResult? result = null;
            Map.Build(building.BuildingPoint, building, null, (answer, _, _) => result = answer, 0);
            PlayUntil(() => result is not null);
            Assert.Equal(
                (expected.Result, false, stood), (result!.Value, building.IsUnlock, building.BuildingPoint.Storage.BuildingId));
            // A refusal must also release the map: a flag or resume key left behind would hold up
            // the next build or be taken up at the next login.
            Assert.False(Map.IsBuilding || Map.IsPauseMove || ResumeKeys.Any());
        });
    }

    [Fact]
    public void A_second_restaurant_is_announced_and_leads_to_its_first_level()
    {
        // Single makes the test fail if no point, or more than one, unlocks the second restaurant.
        var house = Map.BuildingPoints.Values.Single(static point => point.Config.UnlockMapId == 2).Id;
        HomeMap.OpenUp(house);
        HomeMap.TakeRewards();
        Player.SetResourceAmount(Coins, 100_000, true);
        Buy(house, card: 1);
        PlayUntil(static () => Windows.GetOpenWindow<UITaskController>() is not null);
        PlaySeconds(5);
        Tap("Task_Open/ButtonGroup/OkayButton");
        PlayUntil(static () => Windows.GetOpenWindow<NewRestaurantController>() is not null);
        Shoot("NewRestaurant");
        Tap("InformationsGroup/CookingButton");
        PlaySeconds(1);
        Assert.Equal("Level 2-1", Windows.GetOpenWindow<CookingLevelStartUIController>()?.Part<Label>("CookingLevelStartUI/Title").Text);
    }

    [Fact]
    public void Of_two_builds_on_one_point_the_later_one_stands()
    {
        Map.PureBuild(Gate, Gate * 10 + 1, null);
        PlaySeconds(0.3f);
        // Comes 0.3 seconds after the first build, while that one is still being shown; its late
        // steps must not bring building 1 back.
        Map.PureBuild(Gate, Gate * 10 + 3, null);
        PlaySeconds(4);
        Assert.Equal([3], Seen(Gate));

        // What was swept away comes back whole in a neighbour's home.
        Map.RefreshWorld(1, new StorageCookWorld(), fromLogin: false);
        Assert.Equal(Pose.Rest, HomeMap.Point(Gate).CurrentBuilding!.SceneObject!.Children[0].Pose);
    }

    [Fact]
    public void Only_keys_that_still_mean_something_outlive_a_login()
    {
        Player.PassLevel(1, 1000002);
        foreach (var key in (string[])["LevelResult#1000002", "LevelResult#1000003", "LevelResult#x", "Build#1#2#True", "Other#1"])
            Player.StorageCook.EventResumeData[key] = true;
        Assert.False(Map.CheckResumeEvent());
        // The result of 1000002 stays because that level was passed, and 1000003 goes. A level
        // that is no number is kept, and so is a build key; the unknown kind "Other" is dropped.
        // The comparison also covers the order.
        Assert.Equal(["LevelResult#1000002", "LevelResult#x", "Build#1#2#True"], ResumeKeys);
    }

    [Fact]
    public void A_finished_area_opens_the_next_which_is_fetched_built_on_and_stands_after_a_restart()
    {
        const int Paving = 3102010;
        HomeMap.OpenUp(TerraceLantern);
        Player.SetResourceAmount(Coins, 20_000, true);
        Buy(TerraceLantern, card: 1);
        PlayUntil(() => Windows.GetOpenWindow<NoticeOldAreaFinishedController>() is not null);
        var lane = Map.FindArea(102)!;
        // Unlocking and loading are separate states. The failed download below must leave the area
        // unlocked, so that a retry has only the files to fetch.
        Assert.True(lane.IsUnlock && !lane.ResourceLoaded);

        FailToDownload("ComfirmButton");
        Assert.True(lane.IsUnlock && !lane.ResourceLoaded);
        Tap("RetryButton");
        PlayUntil(() => lane.ResourceLoaded);
        PlaySeconds(1.4f);
        SavePicture("MapCloudsLeave");
        PlaySeconds(1.5f);
        Assert.Equal([0], Seen(Paving));

        Buy(Paving, card: 2);
        PlayUntil(() => !ResumeKeys.Any());
        PlaySeconds(1.5f);
        Assert.NotNull(Windows.GetOpenWindow<UIFriendTreeSpecialGiftController>()); // the offer that comes with the lane
        ComeBack();
        Assert.Equal([[2], [1]], [Seen(Paving), Seen(TerraceLantern)]);
        Assert.Equal(102, Map.GetMaxAreaId());
    }

    [Fact]
    public void Who_goes_cooking_right_after_an_area_s_last_build_finds_the_next_one_open_and_hears_of_it_later()
    {
        HomeMap.OpenUp(TerraceLantern);
        Player.SetResourceAmount(Coins, 20_000, true);
        Buy(TerraceLantern, card: 1);
        PlaySeconds(4);
        GameRun.Enter(LevelIds.First);
        // Won away from the map, so it can be seen only after the return.
        Map.RewardBuilding(Gate * 10 + 2, autoBuild: true);
        SceneFsm.mInstance.ChangeScene(SceneType.World);
        Play(3);
        Assert.True(Map.FindArea(102)!.IsUnlock);
        Assert.Equal([2], Seen(Gate)); // won in the kitchen
        Tap("ComfirmButton");
        Play(2);
        // The news of the finished area was kept as a due while the player cooked; confirming its
        // window must use it up.
        Assert.Empty(Dues.Of<AreaFinishedDue>());
    }

    [Fact]
    public void Every_point_of_the_hill_can_be_tapped_and_shows_each_of_its_buildings()
    {
        HomeMap.BuildAll();
        foreach (var point in Map.BuildingPoints.Values.Where(point => point.IsNeedSelectButton))
            foreach (var building in point.BuildingDict.Values)
            {
                point.PreviewBuilding(building, showSelectEffect: false, checkDepend: true);
                Assert.True(building.SceneObject?.ActiveInTree, $"{building.Id} is not seen.");
                // The place is not needed here: the call is made for its search for a spot to tap
                // while this very building is shown.
                HomeMap.AimAt(point.Id);
                point.EndPreview();
            }
    }
}
