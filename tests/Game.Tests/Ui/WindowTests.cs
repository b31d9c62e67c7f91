/*
 * Tests the window manager on real windows: how they stand beside, replace and hide each other,
 * how they close and what remains of them. The tests open and close through Windows or by taps and
 * then play for a while where an animation, a delay or a tap needs it. One test goes through the
 * window classes of the game's assembly and looks for missing parts and buttons that nobody
 * listens to. Others cover callbacks at a close, the end of a scene, the touch block and the home
 * map, which may not move beneath a window.
 */
using Game.Tests.Samples;

namespace Game.Tests.Ui;

public sealed class WindowTests : ShownGame
{
    /// <summary>
    /// Short names for five real windows, with the mode the test forces on each. The mode a window
    /// brings along plays no part here.
    /// </summary>
    static readonly Dictionary<string, (string Path, UIFormShowMode Mode)> players = new()
    {
        ["a"] = ("UICommon/Notice", UIFormShowMode.Normal),
        ["b"] = ("UICommon/CommonGetReward", UIFormShowMode.Normal),
        ["r"] = ("UICommon/Notice4", UIFormShowMode.ReverseChange),
        ["s"] = ("UICooking/Notice3", UIFormShowMode.ReverseChange),
        ["H"] = ("UICommon/CommonNotice", UIFormShowMode.HideOther),
    };

    /// <summary>a and b stand side by side, r and s take each other's place, H hides all others; "-" closes.</summary>
    [Theory]
    [InlineData("a b", "a b")]
    [InlineData("a b a", "a b")]
    [InlineData("a b -a a", "b a")]
    [InlineData("r s", "s")]
    [InlineData("r s -s", "r")]
    [InlineData("r s -r", "r")]
    [InlineData("r r -r", "r")]
    [InlineData("r r -r -r", "")]
    [InlineData("a r H", "H")]
    [InlineData("a r s H -H", "a s r")]
    [InlineData("a H b -H", "a b")]
    [InlineData("b a H b", "H b")]
    [InlineData("b a H b -H", "a b")]
    [InlineData("a -b -H", "a")]
    public void Windows_stand_beside_replace_and_hide_each_other(string calls, string visible)
    {
        // A mode can be set only on a window that exists, so each is preloaded before the first
        // call. The closes below don't destroy, so the mode lasts through the whole sequence.
        foreach (var (path, mode) in players.Values)
        {
            Windows.PreloadWindow(path, clearExcept: false);
            Windows.GetUIWindow<UIWindow>(path)!.CurrentUIType.UIForms_ShowMode = mode;
        }
        // "-a" closes a. Openings of r are counted: after "r r" one close leaves it open and a
        // second is needed to end it. Closing what is not open changes nothing, as in "a -b -H".
        foreach (var call in calls.Split(' '))
            if (call[0] == '-')
                Windows.CloseWindow(players[call[1..]].Path, destroy: false);
            else
                Windows.OpenWindow(players[call].Path);

        // This is a query and not a list, so each use below asks the manager afresh, the last one
        // after half a second of play.
        var open = players.Where(player => Windows.IsWindowOpened<UIWindow>(player.Value.Path));
        // Sorted by canvas order from back to front, so the expected text also tells who stands in
        // front: "a b -a a" brings a back above b.
        Assert.Equal(visible, string.Join(' ', open.OrderBy(player => Windows.GetUIWindow<UIWindow>(player.Value.Path)!.Node.Get<Canvas>()!.Order).Select(player => player.Key)));
        PlaySeconds(0.5f);
        // Once the animations are over, as many nodes may be active as windows are open; a closed
        // or hidden window must not stay on the stage.
        Assert.Equal(open.Count(), players.Values.Count(player => Windows.GetUIWindow<UIWindow>(player.Path)!.Node.Active));
    }

    [Fact]
    public void Every_window_opens_with_all_its_parts_and_no_dead_button()
    {
        List<string> dead = [];
        // Takes each concrete subclass of UIWindow in the game's assembly; OfType drops the nulls
        // of classes without a path. A new window class is thus tested without being listed here.
        foreach (var path in typeof(UIWindow).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(UIWindow)) && !type.IsAbstract).Select(UIManager.PathOf).OfType<string>())
        {
            // One with a sample is opened with what it would show, and may bind its buttons only then.
            if (WindowSample.All.Any(sample => sample.Window == path))
                continue;
            var window = Windows.OpenWindow(path);
            Assert.True(window is not null, $"'{path}' does not open.");
            PlaySeconds(0.5f);
            Assert.True(Countdowns.EndsOf(window) is [],
                $"'{path}' has a deadline: with a sample in tests/Game.Tests/Samples, a test sees how it ends.");
            // A window may have closed itself within the half second, so it is asked whether it
            // lives before its nodes are searched.
            Assert.False(window.Alive() && window.Node.GetAllInTree<Button>().Exists(static button => button.Node.Get<Panel>()?.Style == "orange"),
                $"'{path}' has a price: with a sample in tests/Game.Tests/Samples, a test sees that nobody pays it in vain.");
            // Dead buttons are gathered over all windows and reported together at the end, whereas
            // the checks above stop at the first window that fails.
            if (window.Alive())
                dead.AddRange(SampleTests.DeadButtons(window));
            Windows.CloseWindow(path, destroy: true);
        }
        Assert.True(dead.Count == 0, "Nobody listens to:\n" + string.Join('\n', dead));
    }

    [Fact]
    public void A_double_click_answers_once_and_reaches_nothing_behind_the_window()
    {
        var answers = 0;
        Questions.Tell(new NoticeUIData { DescString = "Well?", OKCallback = () => answers++ });
        PlaySeconds(0.5f);
        // The point is taken before the taps, because the first tap closes the window and the
        // button can't be found after that. The second tap has to hit the same place.
        var point = Aim.At("RetryButton")!.Value;
        Pointer.Tap(point);
        Pointer.Tap(point);
        Play(2);
        Assert.Equal(1, answers);
        // Something still lies at this point and could have taken the second tap, though the
        // button itself is gone.
        Assert.NotNull(Pointer.AreaAt(point));
        Assert.Null(Aim.At("RetryButton"));
    }

    /// <summary>
    /// The keys serve as names of the test cases, and the test looks up the action by name. Actions
    /// that ignore their argument end the window from outside.
    /// </summary>
    static readonly Dictionary<string, Action<CommonSetController>> waysOut = new()
    {
        ["its own button"] = static _ => Tap("CommonSet/bt/CloseButton"),
        ["code"] = static window => window.Close(),
        ["hiding it for the next time"] = static window => window.CloseWindowWithinUIMgr(false),
        ["a guide"] = static _ => WorldGuideStepExecutor.CloseAllPopUI(),
        ["the end of the scene"] = static _ => SceneFsm.mInstance.ChangeScene(SceneType.World),
    };

    public static TheoryData<string> WaysOut => [.. waysOut.Keys];

    [Theory]
    [MemberData(nameof(WaysOut))]
    public void What_waits_for_a_window_s_end_runs_once_however_it_closes(string way)
    {
        var ended = 0;
        // The block is on while the window opens and must not count as its end. It is taken away
        // before the window closes, since one of the ways taps a button and a blocked tap would be
        // swallowed.
        UIRoot.Instance.AddTouchBlock();
        var window = Windows.OpenWindow<CommonSetController>()!;
        window.WhenClosed(() => ended++);
        PlaySeconds(1);
        Assert.NotNull(Aim.At("CommonSet/ButtonObject/ButtonMusic"));
        Assert.Equal(0, ended);
        UIRoot.Instance.RemoveTouchBlock();
        waysOut[way](window);
        PlaySeconds(3);
        Assert.Equal(1, ended);
        // Opens and closes the window once more. The callback is used up by the first close and
        // must not cling to a window that is kept for reuse.
        Windows.OpenWindow<CommonSetController>()!.Close();
        Assert.Equal(1, ended);
    }

    [Fact]
    public void A_scene_s_end_gives_all_windows_back_but_the_waiting_cover()
    {
        WaitingManager.Instance.OpenWindow(2, 0);
        var notice = Windows.OpenWindow<NoticeController>("UICommon/Notice")!;
        var hidden = Windows.OpenWindow<CommonGetRewardController>("UICommon/CommonGetReward")!;
        // This one is closed but kept for later, so clearing has to find hidden windows as well as
        // shown ones.
        hidden.CloseWindowWithinUIMgr(false);
        Windows.ClearAllWindows();
        PlaySeconds(0.5f);
        Assert.False(notice.IsAlive);
        Assert.False(hidden.IsAlive);
        Assert.Null(Windows.GetUIWindow<NoticeController>("UICommon/Notice"));
        Assert.True(Windows.IsWindowOpened<UIWaitingController>("UICommon/UIWaiting"));

        WaitingManager.Instance.CloseWindow();
        Assert.False(Windows.IsWindowOpened<UIWaitingController>("UICommon/UIWaiting"));
        // The cover opens at once, while its picture waits for the delay of 3 seconds. The
        // time-out of 1 second comes first: after 0.9 seconds the cover is open without a picture,
        // after 0.9 + 0.2 = 1.1 it is closed.
        WaitingManager.Instance.OpenWindow(timeOut: 1, delayTime: 3);
        var cover = Windows.GetUIWindow<UIWaitingController>()!;
        PlaySeconds(0.9f);
        Assert.True(cover.IsWindowOpened);
        Assert.False(cover.Node.Find("Image")!.Active);
        PlaySeconds(0.2f);
        Assert.False(cover.IsWindowOpened);
    }

    [Fact]
    public void Taps_are_swallowed_for_a_while_and_never_for_good()
    {
        // Game time stands still here, so the block has to measure its end by a clock that runs on
        // regardless.
        Time.Scale = 0;
        // The rows build on each other. A block that got one tap still holds after 14 seconds and
        // is gone after 14 + 2 = 16, with no further tap. A new block that gets two taps is gone
        // within 0.1 seconds.
        foreach (var (taps, seconds, isBlocked) in ((int, float, bool)[])[(1, 14, true), (0, 2, false), (2, 0.1f, false)])
        {
            if (taps > 0)
                UIRoot.Instance.AddTouchBlock();
            for (var tap = 0; tap < taps; tap++)
                Pointer.Tap(Screen.Center);
            PlaySeconds(seconds);
            Assert.Equal(isBlocked, UIRoot.Instance.IsTouchBlocked);
        }
    }

    [Fact]
    public void The_home_map_stands_still_exactly_while_a_window_is_shown()
    {
        var map = GameMain.App.DecorationMgr.CurrentWorld!.PinchMap!;
        Windows.PreloadWindow("UICommon/Notice4", false);
        // Notice4 is made to hide others, so closing it brings Notice back. The map must then
        // still be locked, because a window is shown again.
        Windows.GetUIWindow<UIWindow>("UICommon/Notice4")!.CurrentUIType.UIForms_ShowMode = UIFormShowMode.HideOther;

        Windows.OpenWindow("UICommon/Notice");
        Windows.OpenWindow("UICommon/Notice4");
        Windows.CloseWindow("UICommon/Notice4", false);
        Assert.False(map.Movable);
        Windows.CloseWindow("UICommon/Notice", true);
        Assert.True(map.Movable);
        Windows.OpenWindow("UICommon/CommonSet");
        Windows.CloseWindow("UICommon/CommonSet", false);
        Assert.True(map.Movable);
        // The same window is opened twice and another once, then all are cleared in one go. No
        // opening may be left over in the count that would keep the map locked.
        Windows.OpenWindow("UICommon/CommonSet");
        Windows.OpenWindow("UICommon/CommonSet");
        Windows.OpenWindow<UiRenameController>();
        Windows.ClearAllWindows();
        Assert.True(map.Movable);
    }
}
