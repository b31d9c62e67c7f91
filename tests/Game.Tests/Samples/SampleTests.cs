using Dwellory.Tools;
using Game.Tests.App;
using Game.Tests.Ui;

namespace Game.Tests.Samples;

public sealed class SampleTests : HomeGame
{
    public static TheoryData<string> Samples => [.. WindowSample.All.Select(sample => sample.Window)];

    /// <summary>
    /// Leaves a picture of each window in artifacts/windows. One that shows something that ends then sees it end. Whoever taps
    /// its main button in that second, and whoever only watches, come home a day later with the same things.
    /// </summary>
    [Theory, MemberData(nameof(Samples))]
    public void A_window_opens_in_the_middle_of_the_game_and_keeps_its_word_when_its_time_is_over(string window)
    {
        var sample = WindowSample.All.Single(sample => sample.Window == window);
        using var flickers = new Flickers();
        var shown = Show(sample, flickers.Forget);
        SavePicture(window[(window.LastIndexOf('/') + 1)..]);
        Assert.Empty(DeadButtons(shown));
        Assert.Empty(TextsOverTexts(shown));
        Assert.Empty(Countdowns.ThatHop(shown));
        PlayNews(1.5f);
        flickers.AssertNone();
        if (sample.Level > 0 || Countdowns.EndsOf(shown, sample.Day > 0) is not [_, ..] ends)
            return;

        var tapped = Outlast(Server, shown, ends, isTapped: true);
        using var other = new OtherGame();
        var untapped = Outlast(other.Server, Show(sample), ends, isTapped: false);
        // What a chest holds is drawn when it is opened.
        if (window != UISpringChallengeGetBoxController.Path)
            Assert.Empty(untapped.Except(tapped));
    }

    /// <param name="opened">Runs before the window is seen for the first time.</param>
    static UIWindow Show(WindowSample sample, Action? opened = null)
    {
        sample.Show();
        opened?.Invoke();
        PlayNews(1);
        Assert.True(Windows.IsWindowOpened<UIWindow>(sample.Window));
        return Windows.GetUIWindow<UIWindow>(sample.Window)!;
    }

    /// <summary>Lets all displays look again and again, and rest now and then: what they set must stay as it was.</summary>
    static void PlayNews(float seconds)
    {
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            if (frame % 10 < 5)
                News.Tell();
            Play(1);
        }
    }

    /// <summary>
    /// Lets everything end that a window shows, and comes home a day later. No label promises what is past, a tapped button isn't
    /// silent, and nothing that the player had is lost.
    /// </summary>
    /// <returns>How much the player then has of each resource.</returns>
    static Dictionary<int, int> Outlast(LocalServer server, UIWindow window, TimeSpan[] ends, bool isTapped)
    {
        var owned = Owned();
        var passed = TimeSpan.Zero;
        foreach (var end in ends)
        {
            PlaySeconds(1.2f);
            foreach (var open in Habits.OpenWindows)
                Assert.DoesNotContain(TimeSpan.Zero, Countdowns.In(open));
            server.Skip(end - passed);
            passed = end;
            APIManager.Instance.HeartBeat();
            Play(2);
        }
        if (isTapped && window.IsWindowOpened && Countdowns.MainButton(window) is { } button)
        {
            var before = Screen();
            Tap(button.Node);
            PlaySeconds(2.5f);
            Assert.True(before != Screen(), $"{button.Node.PathText()} says nothing.");
        }
        PlaySeconds(2.5f);
        foreach (var open in Habits.OpenWindows)
            Assert.DoesNotContain(TimeSpan.Zero, Countdowns.In(open));

        StorageManager.Instance.SaveToLocal();
        server.ComeBack(TimeSpan.FromDays(1));
        TakeWhatWaits();
        Assert.DoesNotContain(owned, thing => Owned()[thing.Key] < thing.Value);
        return Owned();

        static string Screen() => string.Join('\n', Habits.OpenWindows.Select(static open => open.WindowName).Concat(
            UIRoot.Instance.Node.GetAllInTree<Label>(hidden: false).Select(static label => label.Text)));

        // Shells are no money: the huts that they have earned come instead.
        static Dictionary<int, int> Owned() => Config.Common.ResourceConfigs.Select(static row => row.Id)
            .Where(static id => id != ConstDefine.RESOURCE_SHELL).ToDictionary(id => id, UserDataMoudule.Instance.GetResourceAmount);
    }

    /// <summary>Puts away what greets the player, until the home has been quiet for a while.</summary>
    static void TakeWhatWaits()
    {
        HashSet<UIWindow> seen = [];
        for (var (start, quiet) = (Time.RealNow, 0); quiet < 4; quiet++)
        {
            PlaySeconds(1);
            var top = Habits.TopWindow;
            Assert.True(Time.RealNow - start < 120, $"{top?.WindowName} can't be put away.");
            // One that is still there, or back, has something to take.
            if (top is not (null or UIWorldMainController)
                && (seen.Add(top) && Habits.Close(top.Node) || Habits.GoOn(top.Node) || Habits.Close(top.Node)))
                quiet = -1;
        }
    }

    sealed class OtherGame : HomeGame
    {
        public new LocalServer Server => base.Server;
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
        Show(WindowSample.All.Single(sample => sample.Window == window));
    }

    /// <summary>Pairs of texts in a window whose letters lie over each other. What scrolls is cut off at its mask.</summary>
    static IEnumerable<string> TextsOverTexts(UIWindow window)
    {
        var texts = window.Node.GetAllInTree<Label>(hidden: false).Where(static label => label.Text.Trim() != "" && label.TextArea.Width > 0)
            .Select(static label => (label.Text, Mask: label.Node.GetAbove<Mask>(), Area: OnScreen(label))).ToList();
        return
            from first in Enumerable.Range(0, texts.Count)
            from second in Enumerable.Range(0, first)
            where texts[first].Mask == texts[second].Mask
            let width = Shared(texts[first].Area.Min.X, texts[first].Area.Max.X, texts[second].Area.Min.X, texts[second].Area.Max.X)
            let height = Shared(texts[first].Area.Min.Y, texts[first].Area.Max.Y, texts[second].Area.Min.Y, texts[second].Area.Max.Y)
            where width > 6 && height > 10
            select $"\"{texts[second].Text}\" lies over \"{texts[first].Text}\" ({width:0} x {height:0})";

        static float Shared(float start, float end, float otherStart, float otherEnd) => MathF.Min(end, otherEnd) - MathF.Max(start, otherStart);

        static (System.Numerics.Vector2 Min, System.Numerics.Vector2 Max) OnScreen(Label label)
        {
            var area = label.TextArea;
            var one = label.Node.LocalToWorld(new(area.X, area.Y));
            var other = label.Node.LocalToWorld(new(area.X + area.Width, area.Y + area.Height));
            return (System.Numerics.Vector2.Min(one, other) * 100, System.Numerics.Vector2.Max(one, other) * 100);
        }
    }

    /// <summary>The buttons that show in a window and that nobody listens to.</summary>
    internal static IEnumerable<string> DeadButtons(UIWindow window) => window.Node.GetAllInTree<Button>(hidden: false)
        .Where(static button => button is { Interactable: true, HasListener: false } && button.GetType() == typeof(Button))
        .Select(static button => button.Node.PathText());
}
