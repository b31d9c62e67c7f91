using Dwellory.Tools;

namespace Game.Tests.Cooking;

/// <summary>The restaurants after the diner, each with its own kinds of cooker and plate.</summary>
public sealed class RestaurantTests : KitchenGame
{
    /// <summary>The planner chooses; the taps are real ones, on the middle of each thing.</summary>
    [Theory]
    [InlineData(2, 28, new[] { 1, 4 }, new[] { 1 })]
    [InlineData(3, 28, new[] { 3, 4, 5, 6 }, new[] { 1, 2 })]
    [InlineData(4, 27, new[] { 1, 2, 4, 6 }, new[] { 1, 3 })]
    [InlineData(5, 26, new[] { 1, 5, 6 }, new[] { 1, 2 })]
    public void A_late_level_is_won_with_every_kind_of_cooker_and_plate(int map, int number, int[] cookers, int[] plates)
    {
        var level = LevelRun.Enter(LevelIds.Of(map, number));
        var desk = level.DeskCtr;
        Assert.Equal(cookers, desk.CookComponents.Select(static cooker => (int)cooker.CookType).Distinct().Order());
        Assert.Equal(plates, desk.PlateComponents.Select(static plate => (int)plate.PlateType).Distinct().Order());

        var planner = new KitchenPlanner(level);
        for (var turn = 0; !level.GameUICtr.IsGameEnd && turn < 600; turn++)
        {
            planner.TapNext();
            PlaySeconds(0.6f);
            if (turn == 50)
                SavePicture($"Kitchen{map}");
        }
        Assert.True(level.LevelResult.IsSuccess);
    }

    /// <summary>Levels that have all that their kitchen can do.</summary>
    public static TheoryData<int, int> FullKitchens => new() { { 1, 31 }, { 2, 28 }, { 3, 28 }, { 4, 25 }, { 5, 26 } };

    /// <summary>What is ready goes to who wishes for it; nothing is cooked that the player hasn't put on.</summary>
    [Theory]
    [MemberData(nameof(FullKitchens))]
    public void The_boost_that_serves_only_serves(int map, int number)
    {
        var level = LevelRun.Enter(LevelIds.Of(map, number));
        level.LevelResult.UseAutoServeBoost = true;
        foreach (var board in level.DeskCtr.PlateComponents.Where(static plate => plate.PlateType == PlateComponentTypeEnum.E_CombinedRawFood_ToMachine))
            board.RecoverDropFood(level.DeskCtr.CookComponents.First(static oven => oven.CookRegionConfig.IsCombinedFoodCook).CookRegionConfig.SupplyMaterialList[0]);
        var served = 0;
        GameEventDispatcher.Instance.AddListener(GameEventConst.C_ProvideFood, (int _, Customer _) => { served++; });
        PlaySeconds(25);
        Assert.True(served > 0);
        Assert.All(level.DeskCtr.CookComponents, static cooker => Assert.True(cooker.IsIdle() || !cooker.IsProcessRawMachine(), cooker.Node.Name));
    }

    /// <summary>The robot of the debug panel. Whatever it does, the player can see what is in the kitchen.</summary>
    [Theory]
    [MemberData(nameof(FullKitchens))]
    public void The_robot_knows_every_kitchen(int map, int number)
    {
        var level = LevelRun.Enter(LevelIds.Of(map, number));
        level.SceneFsmGame.Robot!.Running = true;
        var looks = new Looks();
        PlayUntil(() =>
        {
            looks.Compare(level.DeskCtr);
            // Nothing can be taken before it is done, or when it is burnt.
            Assert.DoesNotContain(level.DeskCtr.CookComponents, static cooker => (cooker.IsWork() || cooker.IsOverCooked) && cooker.Precheck_OnBtnClick());
            return level.GameUICtr.IsGameEnd;
        });
        Assert.Equal(level.TimelineConfig.Infos.Count, level.LevelResult.ServeCustomerCount);
    }

    /// <summary>A plate or cooker looks the same whenever the same is in it, and different when something else is. So does a cooker's ring.</summary>
    sealed class Looks
    {
        readonly Dictionary<BaseComponent, object> last = [];
        readonly Dictionary<(string, object), string> looks = [];
        readonly Dictionary<(string, string), object> contents = [];

        public void Compare(DeskController desk)
        {
            foreach (var plate in desk.PlateComponents.Where(static plate => plate is { IsUnlock: true, IsFlying: false }))
                if (HasStayed(plate, plate.CurrentFoodId))
                    Compare(plate.Node.Name, plate.CurrentFoodId, plate.Node.GetAllInTree<Image>(hidden: false));
            foreach (var cooker in desk.CookComponents.Where(static cooker => cooker.IsUnlock))
            {
                var phase = cooker.IsOverCooked ? "burnt" : cooker.IsIdle() ? "idle" : cooker.IsWork() ? "cooking" : "done";
                var content = cooker.IsIdle() ? phase : $"{phase} {cooker.CurrentFoodConfig.Id}";
                if (!HasStayed(cooker, content))
                    continue;
                var images = cooker.Node.GetAllInTree<Image>(hidden: false).ToLookup(static image => image.Node.PathText().Contains("CookProgress"));
                Compare(cooker.Node.Name, content, images[false]);
                if (cooker.IsProcessRawMachine())
                    Compare(cooker.Node.Name + "'s ring", phase == "burnt" ? "idle" : phase, images[true]);
            }
        }

        /// <summary>What has just changed shows in the next frame.</summary>
        bool HasStayed(BaseComponent place, object content)
        {
            var hasStayed = last.TryGetValue(place, out var before) && before.Equals(content);
            last[place] = content;
            return hasStayed;
        }

        void Compare(string place, object content, IEnumerable<Image> images)
        {
            var look = string.Join('\n', images.Select(static image => image.Node.PathText())).Replace("RedBar", "YellowBar"); // nearly burnt
            if (looks.TryAdd((place, content), look))
                Assert.True(contents.TryAdd((place, look), content), $"{place} looks the same with {content} and with {contents[(place, look)]}:\n{look}");
            else
                Assert.Equal(looks[(place, content)], look);
        }
    }
}
