using Dwellory.Tools;
using Game.Tests.Activities;
using Game.Tests.Samples;

namespace Game.Tests.Cooking;

/// <summary>The restaurants after the diner and the summer kitchen, reached and left by taps alone.</summary>
public sealed class RestaurantVisitTests : LevelEventGame
{
    [Theory]
    [InlineData(2, 3103010)]
    [InlineData(3, 3105010)]
    [InlineData(4, 3107010)]
    public void A_tap_on_the_hill_leads_to_the_shop_to_a_win_and_to_a_loss(int map, int point)
    {
        HomeMap.BuildUpTo(point);
        HomeMap.TakeRewards();
        OpenFromTheHill(point);
        Shoot($"Restaurant{map}-start");
        Tap("UpgradeButton");
        PlayUntil(static () => Scene == SceneType.UpgradeShop);
        PlaySeconds(3);
        Shoot($"Restaurant{map}-shop");
        // What the first level cooks with is unpacked before that level is won.
        Assert.Equal(0, Player.GetUpgradeItemLevel(map, 1));
        Tap("close");
        Settle();

        WinThenLose(map, () => OpenFromTheHill(point));
        Assert.Equal(LevelIds.Of(map, 2), Player.GetNextLevelId(map));
    }

    [Fact]
    public void The_summer_kitchen_s_button_leads_to_a_win_and_to_a_loss()
    {
        ComeBackOn(LevelEventSamples.SummerDay + 0.5);
        Open();
        Shoot("Restaurant5-start");
        WinThenLose(5, Open);
        Assert.Equal(LevelIds.Of(5, 2), Kitchen.GetLevelId());

        static void Open()
        {
            PlaySeconds(3);
            ClosePopups();
            Tap("UIActivityRestaurantButton/Root");
        }
    }

    /// <summary>Goes on from the start window of the first level.</summary>
    static void WinThenLose(int map, Action openNext)
    {
        var planner = new KitchenPlanner(StartLevel());
        for (var turn = 0; !IsOpen<UICookingCompleteRewardController>() && turn < 300; turn++)
        {
            planner.TapNext();
            PlaySeconds(0.6f);
            if (turn == 30)
                SavePicture($"Restaurant{map}-level");
        }
        Shoot($"Restaurant{map}-won");
        Tap("ConfirmButton");
        Settle();

        openNext();
        StartLevel().SceneFsmGame.SetSpeedRatio(5);
        // Three more guests couldn't save a level in which nobody was served.
        PlayUntil(IsOpen<UICookingLevelFailedUIController>);
        PlaySeconds(1);
        Shoot($"Restaurant{map}-lost");
        Assert.Equal(map != 5, Aim.At("UpgradeButton") is not null);
        Tap("UI/CloseButton");
        Settle();
        Assert.Equal(1, Player.GetFailedLevelCount(LevelIds.Of(map, 2)));
    }

    static void OpenFromTheHill(int point)
    {
        PlaySeconds(3);
        ClosePopups();
        HomeMap.TapPoint(point);
    }
}
