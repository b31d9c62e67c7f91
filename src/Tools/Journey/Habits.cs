namespace Dwellory.Tools;

/// <summary>
/// What a sensible player does: follow the hand and the tasks, take what is free, pay nothing. In a window without a row
/// here that means the green button, or else the way out.
/// </summary>
sealed partial class Habits(bool isCurious)
{
    const int TriesOfGreen = 12, Minute = 60, Hour = 3600, Day = 24 * Hour;

    static readonly Dictionary<Type, Func<Habits, Node, bool>> rows =
        new[] { HomeRows, CookingRows, SpinRows, SocialRows, StoreRows, EventRows }.SelectMany(static some => some).ToDictionary();

    readonly Dictionary<string, DateTime> lastDone = [];
    UIWindow? lastWindow;
    int tapsInWindow;

    /// <summary>Also opens every window, makes test purchases, watches videos and connects with the neighbours.</summary>
    bool IsCurious => isCurious;

    /// <summary>There is nothing to build, spin or cook: only time helps.</summary>
    public bool IsOutOfWork { get; private set; }

    /// <summary>The topmost window that can be touched.</summary>
    public static UIWindow? TopWindow =>
        OpenWindows.Where(static window => window.Node.GetInTree<TouchArea>() is not null && window is not TipBubble)
            .MaxBy(static window => window.Node.Get<Canvas>()?.Order);

    public static IEnumerable<UIWindow> OpenWindows =>
        UIManager.Instance.AllUIWindows.Values.Where(static window => window.Alive() && window.IsWindowOpened);

    static UserDataMoudule Player => UserDataMoudule.Instance;

    /// <summary>Looks at the screen and does one thing, if there is one.</summary>
    public bool Act()
    {
        IsOutOfWork = false;
        if (SceneFsm.mInstance.GetCurrSceneType() is SceneType.Launch or SceneType.Login && Finger.Tap("AgreeButton", "PlayButton"))
            return true;
        if (Sheet.Shown is { } sheet)
            return AnswerSheet(sheet);
        // What has come up over a story is read first.
        var isCovered = TopWindow is not UIStoryController && UIManager.Instance.GetOpenWindow<UIStoryController>() is not null;
        if (Tutorial.IsBusy && Tutorial.NextTap is not null && !isCovered)
            return Finger.Tap(Tutorial.NextTap, Tutorial.WantsDoubleTap ? 2 : 1);
        if (TopWindow is not { } window || UIRoot.Instance.IsShowingCookingLoading() && window is not NoticeController)
            return false;
        if (window != lastWindow)
            (lastWindow, tapsInWindow) = (window, 0);
        if (Tutorial.IsBusy && window is UIWorldMainController or UICookingMainController or UIStoryController)
            return false;
        var hasActed = RowOf(window) is { } row
            ? row(this, window.Node)
            : tapsInWindow < TriesOfGreen && GoOn(window.Node) || Leave(window.Node);
        tapsInWindow += hasActed ? 1 : 0;
        return hasActed;
    }

    static Func<Habits, Node, bool>? RowOf(UIWindow window)
    {
        for (var type = window.GetType(); type is not null; type = type.BaseType)
            if (rows.TryGetValue(type, out var row))
                return row;
        return null;
    }

    /// <summary>Taps a green button.</summary>
    public static bool GoOn(Node window) => Finger.TapButton(window, static button => button.Node.Get<Panel>()?.Style.EndsWith("green") == true);

    static bool Leave(Node window) =>
        Close(window) || Finger.TapButton(window, static button => button.Node.Get<Panel>()?.Style == "cream");

    /// <summary>Taps what only leads out of a window.</summary>
    public static bool Close(Node window) =>
        Finger.TapButton(window, static button => IsNamed(button, "close", "cloes"))
        || Finger.TapButton(window, static button => IsNamed(button, "return", "back"));

    static bool IsNamed(Button button, params string[] words) =>
        Array.Exists(words, word => button.Node.Name.Contains(word, StringComparison.OrdinalIgnoreCase));

    /// <summary>What there is to do on the main screen now and then, beside building, spinning and cooking.</summary>
    bool RunErrands() => HomeErrands() || EventErrands() || StoreErrands() || SocialErrands() || CookingErrands();

    /// <summary>True at most once in so many seconds.</summary>
    bool IsDue(string errand, int seconds)
    {
        if (lastDone.TryGetValue(errand, out var last) && Time.UtcNow < last.AddSeconds(seconds))
            return false;
        lastDone[errand] = Time.UtcNow;
        return true;
    }

    /// <summary>When this window shows, do that. False means: wait.</summary>
    sealed class Rows : Dictionary<Type, Func<Habits, Node, bool>>;
}
