using Game.Tests.App;

namespace Game.Tests.Samples;

public sealed class SampleTests : HomeGame
{
    public static TheoryData<string> Samples => [.. WindowSample.All.Select(sample => sample.Window)];

    /// <summary>Leaves a picture of each window in artifacts/windows.</summary>
    [Theory, MemberData(nameof(Samples))]
    public void A_window_opens_in_the_middle_of_the_game(string window)
    {
        WindowSample.All.Single(sample => sample.Window == window).Show();
        PlaySeconds(1);
        Assert.True(Windows.IsWindowOpened<UIWindow>(window));
        SavePicture(window[(window.LastIndexOf('/') + 1)..]);
        Assert.Empty(DeadButtons(Windows.GetUIWindow<UIWindow>(window)!));
    }

    /// <summary>The windows that have a rule of their own for tablets, each after a start on one.</summary>
    [Theory]
    [InlineData(UITaskController.Path)]
    [InlineData(UIVisitFriendController.Path)]
    [InlineData(UIStoryController.Path)]
    [InlineData(UICookingMainController.Path)]
    public void A_window_opens_on_a_tablet(string window)
    {
        DeviceHelper.ScreenRate = 4 / 3f;
        ComeBack();
        WindowSample.All.Single(sample => sample.Window == window).Show();
        PlaySeconds(1);
        Assert.True(Windows.IsWindowOpened<UIWindow>(window));
    }

    /// <summary>The buttons that show in a window and that nobody listens to.</summary>
    internal static IEnumerable<string> DeadButtons(UIWindow window) => window.Node.GetAllInTree<Button>(hidden: false)
        .Where(static button => button is { Interactable: true, HasListener: false } && button.GetType() == typeof(Button))
        .Select(static button => button.Node.PathText());
}
