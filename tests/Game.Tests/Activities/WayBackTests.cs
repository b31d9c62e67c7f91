/*
 * Follows a way from one window to another, closes the second and checks that the first is on top
 * again. At_home starts from an event's button at home, At_the_wheel from the buttons beside the
 * wheel. Both also check in the middle that the first window was really left, since a tap without
 * effect would otherwise pass.
 */
using Dwellory.Tools;
using static Dwellory.Tools.CollectionRun;
using static Game.Tests.Samples.LevelEventSamples;

namespace Game.Tests.Activities;

/// <summary>Who looks something up in an event's windows comes back to where he was.</summary>
public sealed class WayBackTests : LevelEventGame
{
    [Theory]
    [InlineData(PetalWeek, typeof(UISpringChallengeMainController), "UISpringChallengeButton/Root", "InformationButton")]
    [InlineData(CloverChests, typeof(UIOpenTreasureBoxActivityMainController), "UIOpenTreasureBoxActivityButton/Root", "BgImage/DescribeImage")]
    [InlineData(SummerDay, typeof(UIActivityRestaurantStartUIController), "UIActivityRestaurantButton/Root", "NoticeButton")]
    [InlineData(SummerDay, typeof(UIActivityRestaurantStartUIController), "UIActivityRestaurantButton/Root", "UIPropRushFloatingObject/Root")]
    public void At_home(int day, Type window, params string[] way)
    {
        ComeBackOn(day + 0.5);
        ClosePopups();
        // The names are tapped in turn: the first opens the event's window, the next leads away
        // from it.
        Array.ForEach(way, Tap);
        Assert.IsNotType(window, Habits.TopWindow);
        Tap("TopGroup/CloseButton");
        PlaySeconds(1);
        Assert.IsType(window, Habits.TopWindow);
    }

    [Theory]
    [InlineData(PetalWeek, "CurrencyGroup", "UISpringChallengeMainNotice/Root/SpinButton")]
    [InlineData(PetalWeek, "CurrencyGroup", "TopGroup/CloseButton")]
    [InlineData(CloverChests, "UIOpenBoxSpinDoubleGreenButton(Clone)", "UIOpenBoxSpinDoubleGreenNotice/Root/SpinButton")]
    [InlineData(CloverChests, "UIOpenTreasureBoxActivityButton(Clone)", "UIOpenTreasureBoxActivityMain/Root/CloseButton")]
    public void At_the_wheel(int day, string button, string wayBack)
    {
        ComeBackOn(day + 2.5);
        ClosePopups();
        var beside = WheelRun.Open().Node.FindDeep(button)!;
        // Some buttons take the tap on a child named Root, others on the node itself.
        Tap(beside.Find("Root") ?? beside);
        PlaySeconds(1);
        Assert.IsNotType<UISpinController>(Habits.TopWindow);
        Tap(wayBack);
        PlaySeconds(1);
        Assert.IsType<UISpinController>(Habits.TopWindow);
    }
}
