using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Samples;

public sealed class SampleTests : HomeGame
{
    public static TheoryData<string> Samples => [.. WindowSample.All.Select(sample => sample.Window)];

    /// <summary>Leaves a picture of each window in artifacts/windows. One that counts down then sees its time run out.</summary>
    [Theory, MemberData(nameof(Samples))]
    public void A_window_opens_in_the_middle_of_the_game_and_keeps_its_word_when_its_time_is_over(string window)
    {
        var sample = WindowSample.All.Single(sample => sample.Window == window);
        sample.Show();
        PlaySeconds(1);
        Assert.True(Windows.IsWindowOpened<UIWindow>(window));
        SavePicture(window[(window.LastIndexOf('/') + 1)..]);
        var shown = Windows.GetUIWindow<UIWindow>(window)!;
        Assert.Empty(DeadButtons(shown));
        if (sample.Level == 0 && Countdowns.In(shown) is [_, ..] times)
            OutlastCountdown(shown, times.Max());
    }

    /// <summary>
    /// Taps a window's main button in the second in which its time is over, and comes home a day later. No label promises
    /// what is past, the button isn't silent, and nothing that the player has is lost.
    /// </summary>
    void OutlastCountdown(UIWindow window, TimeSpan left)
    {
        var owned = Owned();
        // A label that reads "2d 5h" may mean an hour more.
        Server.Skip(left + (left.Days > 0 ? TimeSpan.FromHours(1) : default));
        APIManager.Instance.HeartBeat();
        Play(2);
        var (before, button) = (Screen(), Countdowns.MainButton(window));
        if (button is not null)
            Tap(button.Node);
        PlaySeconds(2.5f);
        Assert.True(button is null || before != Screen(), $"{button?.Node.PathText()} says nothing.");
        foreach (var open in Habits.OpenWindows)
            Assert.DoesNotContain(TimeSpan.Zero, Countdowns.In(open));

        StorageManager.Instance.SaveToLocal();
        ComeBack(TimeSpan.FromDays(1));
        PlaySeconds(2);
        Assert.DoesNotContain(owned, thing => Owned()[thing.Key] < thing.Value);

        static string Screen() => string.Join('\n', Habits.OpenWindows.Select(static open => open.WindowName).Concat(
            UIRoot.Instance.Node.GetAllInTree<Label>(hidden: false).Select(static label => label.Text)));

        // Shells are no money: the huts that they have earned come instead.
        static Dictionary<int, int> Owned() => Config.Common.ResourceConfigs.Select(static row => row.Id)
            .Where(static id => id != ConstDefine.RESOURCE_SHELL).ToDictionary(id => id, UserDataMoudule.Instance.GetResourceAmount);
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
