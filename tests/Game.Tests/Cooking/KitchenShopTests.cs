/*
 * Tests the kitchen shop from its rules up to its windows. The first tests set the player's
 * progress and item levels directly and ask UpgradeShopModel for states, times and
 * recommendations. One enters the last level of a restaurant and compares the machines and prices
 * there with what the shop's signs say. The rest open the windows, click through them and read the
 * result back from the model. Progress has to be stored before a window or level opens, since it
 * decides which steps are open.
 */
using ItemState = Dwellory.UpgradeShopModel.ItemState;

namespace Game.Tests.Cooking;

public sealed class KitchenShopTests : KitchenGame
{
    const int Griddle = 6; // opens with level 1, its steps with levels 4 and 22
    const int Strawberry = 3; // opens with level 3, its steps with levels 10 and 28
    const int WaffleIron = 7;
    const int Taps = 8; // opens with level 1, its steps with levels 8 and 26

    static UpgradeShopModel Model => UpgradeShopModel.Instance;

    /// <param name="next">The level that the player can play next.</param>
    [Theory]
    [InlineData(Griddle, 1, -1, ItemState.UnableToUpgrade)]
    [InlineData(Griddle, 3, 0, ItemState.UnableToUpgrade)]
    [InlineData(Griddle, 4, 0, ItemState.EnableToUpgrade)]
    [InlineData(Griddle, 21, 1, ItemState.UnableToUpgrade)]
    [InlineData(Griddle, 22, 1, ItemState.EnableToUpgrade)]
    [InlineData(Griddle, 40, 2, ItemState.FullLevel)]
    [InlineData(Strawberry, 2, -1, ItemState.Locked)]
    [InlineData(Strawberry, 3, -1, ItemState.UnableToUpgrade)]
    [InlineData(Strawberry, 10, -1, ItemState.EnableToUpgrade)]
    public void Each_step_opens_with_its_level(int item, int next, int level, ItemState state)
    {
        // The level before the next one is the last that was passed, so a next of 1 stands for a
        // player who has passed none.
        Player.SetMaxPassedLevelId(1, LevelIds.Of(1, next - 1));
        Player.SetUpgradeItemLevel(1, item, level);
        Assert.Equal(state, Model.GetItemState(1, item));
        // A stored -1 is reported as -1 only while the item is locked. Strawberry with -1 gives -1
        // at level 2, but 0 at level 3.
        Assert.Equal(state == ItemState.Locked ? -1 : Math.Max(0, level), Model.GetUpgradeShopItemLevel(1, item));
        // Comes last because a successful step changes the level that the lines above read.
        Assert.Equal(state == ItemState.EnableToUpgrade, Model.LevelUpItem(1, item, disEvent: false));
    }

    [Fact]
    public void A_step_promises_the_seconds_of_a_machine_that_is_there_by_then()
    {
        // The promised time must be the PhaseTime1 of one of the step's own places. Places count
        // only if their region opens strictly before the step does; one that opens with the same
        // level is left out.
        foreach (var (id, map) in Config.Maps.MapConfigDict)
            foreach (var step in map.UpgradeConfigs.Where(static step => step.AreaIds.Count > 0))
                Assert.Contains(Model.GetCookingTimeAndSlotNumber(id, step.Id, step.Level).Item1, step.AreaIds
                    .Where(place => map.GetUnlockRegionConfigByAreaId(place)!.LevelId < step.UnlockLevelId)
                    .Select(place => map.GetAreaConfig(place)!.PhaseTime1[step.Level]));
    }

    [Fact]
    public void The_shop_recommends_what_can_be_improved_then_what_opens_next()
    {
        Player.SetMaxPassedLevelId(1, LevelIds.Of(1, 5));
        // Has to be read before the loop, which uses up the steps that are open now.
        var first = Model.GetRecommendUpgradeItemId(1);
        // Each recommendation must be one that can really be improved. If one could not, the
        // assertion would end the test, where the bare loop would go on forever.
        while (Model.IsCanLevelUpOfAnyItem(1))
            Assert.True(Model.LevelUpItem(1, Model.GetRecommendUpgradeItemId(1), disEvent: false));
        Assert.Equal(1, first);
        // With level 5 passed and the open steps taken, the taps come next with their step at
        // level 8; the griddle's second waits until level 22.
        Assert.Equal(Taps, Model.GetRecommendUpgradeItemId(1));
        // With all items at the highest level nothing is left to recommend, which the model
        // reports as -1.
        foreach (var row in Config.Maps.MapConfigDict[1].UpgradeConfigs)
            Player.SetUpgradeItemLevel(1, row.Id, GameCommonConst.C_MaxUpgradeLevel);
        Assert.Equal(-1, Model.GetRecommendUpgradeItemId(1));
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(1, 2)]
    [InlineData(2, 1)]
    [InlineData(3, 1)]
    [InlineData(4, 2)]
    public void A_kitchen_has_the_prices_times_and_places_that_its_shop_promises(int map, int itemLevel)
    {
        var (last, rows) = (LevelIds.Of(map, 40), Config.Maps.MapConfigDict[map].UpgradeConfigs.FindAll(row => row.Level == itemLevel));
        Player.SetMaxPassedLevelId(map, last - 1);
        // Items are brought to the tested level before the kitchen is entered, so that prices and
        // times in it can follow from them.
        rows.ForEach(row => Player.SetUpgradeItemLevel(map, row.Id, itemLevel));
        // The inherited Enter knows only the first restaurant, so this goes by the level's id.
        var level = Dwellory.Tools.GameRun.Enter(last);
        // Both sides take the name from the same row. It can't differ and only tells in a failure
        // which item is meant.
        Assert.Equal(rows.ConvertAll(row => (row.Name, UpgradeSigns.FiguresOf(map, row, itemLevel))), rows.ConvertAll(row => (row.Name, Found(row))));

        (int?, int?, int?) Found(UpgradeConfig row)
        {
            // A row without machines is an ingredient: it has a price, but neither a time nor
            // places.
            if (row.AreaIds.Count == 0)
                return (FoodHelper.Instance.GetFoodPrice(level, row.FoodIds[0]), null, null);
            var cookers = level.DeskCtr.CookComponents.FindAll(cooker => cooker.IsUnlock && row.AreaIds.Contains(cooker.BaseAreaId));
            // The time left is read right after the start, before any of it has passed, and so
            // equals the full working time.
            cookers.ForEach(static cooker => cooker.StartWork());
            int? price = row.FoodIds.Count > 0 ? FoodHelper.Instance.GetFoodPrice(level, row.FoodIds[0]) : null;
            // Where machines of two kinds belong together, the shop tells the time of the last.
            int? seconds = (int?)cookers.MaxBy(cooker => row.AreaIds.IndexOf(cooker.BaseAreaId))?.GetLeftWorkTime();
            // Counts areas, not cookers, and takes a level below 0 as not there yet.
            return (price, seconds, row.AreaIds.Count(area => GameHelper.Instance.GetAreaLevel(level, area) >= 0));
        }
    }

    [Theory]
    [InlineData("5: 1, 5: 2, 6: 3", "1 at 5, 3 at 6")]
    [InlineData("5: 1, 6: 2, 5: 2", "1 at 5, 2 at 5")]
    public void The_rows_of_an_item_count_once_as_long_as_no_other_comes_between(string rows, string levels)
    {
        var map = new MapConfigSet(Config.Tables);
        // A sample row is an item's id and its food. In the first sample the second row of item 5
        // follows directly on the first and is dropped, so food 2 doesn't appear. In the second
        // sample item 6 comes between, the third row counts, and food 2 ends up at 5.
        map.UpgradeConfigs.AddRange(rows.Split(", ").Select(static row => row.Split(": "))
            .Select(static row => new UpgradeConfig { Id = int.Parse(row[0]), FoodIds = [int.Parse(row[1])] }));
        Assert.Equal(levels, string.Join(", ", KitchenLevels.Of(map, static row => row.FoodIds, static item => item)
            .Select(static food => $"{food.Key} at {food.Value}")));
    }

    [Fact]
    public void What_a_step_leaves_as_it_is_stands_there_without_a_promise()
    {
        Player.SetMaxPassedLevelId(1, LevelIds.Of(1, 39));
        var window = Windows.OpenWindow<CookingUpgradeUIController>()!;
        window.InitWindow(1, WaffleIron, null);
        // Skip(1) drops the first label of each figure. The time then shows two numbers, 6 and 5,
        // but the places only one, since this step leaves them alone.
        Assert.Equal(["6 5", "1"], ((string[])["Time", "Trench"]).Select(figure => string.Join(' ',
            window.Part("CookingUpgradeUI/UILayout/" + figure).GetAllInTree<Label>(hidden: false).Skip(1).Select(static label => label.Text))));
    }

    [Fact]
    public void Two_quick_taps_improve_a_thing_once()
    {
        // With level 39 passed both steps of the griddle are open, so a second click that got
        // through would show as level 2.
        Player.SetMaxPassedLevelId(1, LevelIds.Of(1, 39));
        Windows.OpenWindow<CookingUpgradeUIController>()!.InitWindow(1, Griddle, null);
        Click("UpgradeButton");
        Click("UpgradeButton");
        PlaySeconds(1);
        Assert.Equal((1, false), (Model.GetUpgradeShopItemLevel(1, Griddle), IsOpen<CookingUpgradeUIController>()));
    }

    [Fact]
    public void A_box_shows_what_is_in_it_before_it_can_be_put_away()
    {
        var answers = 0;
        Windows.OpenWindow<Upgrade_OpenBoxController>()!.SetData(1, Griddle, () => answers++);
        PlaySeconds(1.9f);
        Pointer.Tap(new(100, 100));
        Shoot("box");
        Assert.Equal(0, answers);
        // The first tap, after 1.9 seconds, must not answer. This one does, and exactly once.
        Pointer.Tap(new(100, 100));
        PlaySeconds(0.1f);
        Assert.Equal((1, false), (answers, IsOpen<Upgrade_OpenBoxController>()));
    }

    [Fact]
    public void A_better_griddle_has_room_for_one_more_and_the_way_out_leads_to_the_next_level()
    {
        Player.PassLevel(1, LevelIds.Of(1, 8));
        Dwellory.Tools.HomeMap.BuildUpTo(Config.Common.GlobalConfig.CookingUnlockCondition);
        Click("NextLevelButton");
        Windows.GetUIWindow<UIWorldMainController>()!.OpenStartUI(-1);
        PlaySeconds(1);
        Click("UpgradeButton");
        // The scene can have changed while the loading picture still covers it, so both are
        // awaited.
        PlayUntil(() => Scene == SceneType.UpgradeShop && !UIRoot.Instance.IsShowingCookingLoading());
        var shop = Windows.GetUIWindow<UpgradeCookerController>()!;
        PlaySeconds(0.6f);
        Shoot("shop-unpacking");
        PlaySeconds(2);
        Shoot("shop");
        Assert.Equal(8, shop.ItemsList.Count);

        var griddle = shop.ItemsList.Find(static item => item.ItemId == Griddle)!;
        var (arrow, picture) = (griddle.Part("State/UpState"), griddle.Part<Image>("CookerImage"));
        // Kept from before the upgrade, to see afterwards that the machine has a new picture.
        var before = picture.Sprite;
        Assert.True(arrow.Active);
        Tap(griddle.Node);
        Shoot("shop-upgrade");
        Click("UpgradeButton");
        PlaySeconds(0.5f);
        Shoot("shop-upgraded");
        // Fails if either the arrow is still there or the picture is the old one.
        Assert.False(arrow.Active || picture.Sprite == before);
        Assert.Equal(1, Model.GetUpgradeShopItemLevel(1, Griddle));
        Assert.Equal(3, Model.GetCookingTimeAndSlotNumber(1, Griddle, 1).Item2);

        // The next step opens with level 22 and only level 8 is passed, so the window is now
        // closed without an upgrade.
        Tap(griddle.Node);
        PlaySeconds(0.5f);
        Shoot("shop-later");
        Click("CloseButton");
        PlaySeconds(0.5f);
        Tap(shop.ItemsList[^1].Node);
        Shoot("shop-last");
        Click("Button");
        Click("CloseButton");
        PlaySeconds(0.5f);
        Click("close");
        PlayUntil(() => Scene == SceneType.World && !UIRoot.Instance.IsShowingCookingLoading());
        Assert.True(IsOpen<CookingLevelStartUIController>());
        // Level 8 was passed at the beginning, so the way out has to offer level 9.
        Assert.Equal("Level 1-9", TextOf<CookingLevelStartUIController>("CookingLevelStartUI/Title"));
    }

    [Fact]
    public void In_debug_mode_a_click_sets_any_level_for_free()
    {
        var coins = Player.BuildCoin;
        DebugMoudule.Instance.IsOnUpgradeDebug = true;
        Player.PassLevel(1, LevelIds.Of(1, 5));
        GameMain.App.WorldMgr.OpenStartUIWithMapId(1, -1);
        PlaySeconds(2);
        Tap("UpgradeButton");
        PlayUntil(() => Scene == SceneType.UpgradeShop && !UIRoot.Instance.IsShowingCookingLoading());
        Stage.Root.GetAllInTree<UpgradeCookerItemController>(hidden: false).First(item => item.ItemId == Griddle).OnItemClick();
        Shoot("DebugUpgrade");
        // Level 2 would normally open with level 22. Here only 5 levels are passed, and the coins
        // must stay as they were.
        Tap("DebugButton2");
        Assert.Equal((2, coins), (Model.GetUpgradeShopItemLevel(1, Griddle), Player.BuildCoin));
        Assert.False(IsOpen<MapCookerUpgradeDebugController>());
    }
}
