using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Cooking;

/// <summary>The restaurants after the diner, reached and left by taps alone.</summary>
public sealed class RestaurantVisitTests : HomeGame
{
    static UserDataMoudule Player => UserDataMoudule.Instance;

    [Theory]
    [InlineData(2, 3103010)]
    [InlineData(3, 3105010)]
    [InlineData(4, 3107010)]
    public void A_tap_on_the_hill_leads_to_the_shop_to_a_win_and_to_a_loss(int map, int point)
    {
        HomeMap.BuildUpTo(point);
        OpenFromTheHill(point);
        Shoot($"Restaurant{map}-start");
        Tap("UpgradeButton");
        Arrive(SceneType.UpgradeShop);
        PlaySeconds(2);
        Shoot($"Restaurant{map}-shop");
        // What the first level cooks with is unpacked before that level is won.
        Assert.Equal(0, Player.GetUpgradeItemLevel(map, 1));
        Tap("close");
        Arrive(SceneType.World);

        var planner = new KitchenPlanner(StartLevel());
        for (var turn = 0; Windows.GetOpenWindow<UICookingCompleteRewardController>() is null && turn < 300; turn++)
        {
            planner.TapNext();
            PlaySeconds(0.6f);
            if (turn == 30)
                SavePicture($"Restaurant{map}-level");
        }
        Tap("ConfirmButton");
        Arrive(SceneType.World);
        Assert.Equal(LevelIds.Of(map, 2), Player.GetNextLevelId(map));

        OpenFromTheHill(point);
        StartLevel().SceneFsmGame.SetSpeedRatio(5);
        PlayUntil(static () => Windows.GetOpenWindow<UICookingMoreguestController>() is not null);
        Tap("Moreguest/Title/close");
        Shoot($"Restaurant{map}-lost");
        Tap("UI/CloseButton");
        Arrive(SceneType.World);
        Assert.Equal(1, Player.GetFailedLevelCount(LevelIds.Of(map, 2)));
    }

    static void OpenFromTheHill(int point)
    {
        PlaySeconds(3);
        while (Habits.OpenWindows.LastOrDefault(static window => window is not UIWorldMainController) is { } popup)
            popup.Close();
        PlaySeconds(0.5f);
        HomeMap.TapPoint(point);
    }

    static LevelCollection StartLevel()
    {
        Tap("ButtonGroup/PlayButton");
        Arrive(SceneType.Game);
        var level = GameGuideManager.Instance.LevelCollection!;
        PlayUntil(() => !level.SceneFsmGame.IsPause);
        return level;
    }

    static void Arrive(SceneType scene) => PlayUntil(() => Scene == scene && !UIRoot.Instance.IsShowingCookingLoading());
}
