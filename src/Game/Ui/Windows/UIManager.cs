namespace Dwellory;

/// <summary>
/// Opens and closes windows by their path, such as "UICommon/Notice". It passes nothing into a window: whoever opens one
/// gets its controller back and calls that controller's own set-up.
/// </summary>
public sealed class UIManager : Manager<UIManager>
{
    static readonly object[] nothing = [];

    readonly OrderedDictionary<string, UIWindow> all = [];
    readonly OrderedDictionary<string, UIWindow> shown = [];

    // The last one is on top.
    readonly List<UIWindow> stack = [];

    // They opened while the player was leaving home, and come when they can be seen.
    readonly List<UIWindow> unseen = [];

    // What the closed windows of the home would have led to.
    readonly Queue<Action> owedAtHome = new();

    /// <summary>Every window made so far. One that was closed for good stays as a dead entry until its path opens again.</summary>
    public IReadOnlyDictionary<string, UIWindow> AllUIWindows => all;

    public bool HavePopUpWindow { get; private set; }

    /// <summary>
    /// Opens a window and returns its controller, or null when there is no such window. One that another window hides comes
    /// back on top, with what it held.
    /// </summary>
    /// <param name="uiPrefix">The folder of its template: "UI", or "Maps" for the windows of a restaurant.</param>
    public UIWindow? OpenWindow(string uiPath, string uiPrefix = "UI")
    {
        if (LoadUIWindow(uiPath, uiPrefix) is not { } window)
        {
            DebugUtil.LogError("Create UI Fail: " + uiPath);
            return null;
        }
        if (window.CurrentUIType.IsClearStack)
            stack.Clear();
        switch (window.CurrentUIType.UIForms_ShowMode)
        {
            case UIFormShowMode.Normal:
                Show(uiPath, window);
                break;
            case UIFormShowMode.ReverseChange:
                if (stack.Count > 0)
                    stack[^1].Freeze();
                stack.Add(window);
                Present(window, holdsSomething: unseen.Remove(window));
                break;
            case UIFormShowMode.HideOther:
                if (!shown.ContainsKey(uiPath) || !window.IsWindowOpened)
                    foreach (var other in Open().Where(static other => other.IsWindowOpened))
                        other.CloseWindow(false);
                Show(uiPath, window);
                break;
            default:
                DebugUtil.LogError("[Open] UIType Error:" + window.CurrentUIType.UIForms_ShowMode);
                break;
        }
        if (window.CurrentUIType.UIForms_Type == UIFormType.PopUp)
            HavePopUpWindow = true;
        return window;
    }

    void Show(string path, UIWindow window)
    {
        if (window.IsWindowOpened && shown.ContainsKey(path))
            return;
        var holdsSomething = shown.Remove(path) | unseen.Remove(window);
        shown.Add(path, window);
        Present(window, holdsSomething);
    }

    static void Present(UIWindow window, bool holdsSomething)
    {
        window.OpenedAt = Time.RealNow;
        if (holdsSomething)
            window.ReloadWindow();
        else
            window.OpenWindow(nothing);
    }

    /// <summary>Opens the window that a controller names in its constant <c>Path</c>.</summary>
    public T? OpenWindow<T>() where T : UIWindow =>
        OpenWindow<T>(PathOf(typeof(T)) ?? throw new InvalidOperationException($"{typeof(T).Name} has no Path."));

    /// <summary>The constant <c>Path</c> of a controller; null for one whose template depends on a restaurant or an event.</summary>
    public static string? PathOf(Type controller) => controller.GetField("Path")?.GetRawConstantValue() as string;

    /// <summary>Opens a window whose path is only known at run time.</summary>
    public T? OpenWindow<T>(string uiPath, string uiPrefix = "UI") where T : UIWindow => OpenWindow(uiPath, uiPrefix) as T;

    /// <summary>Closes a window: for good, or only hidden for the next time. One that is not there is left alone.</summary>
    public void CloseWindow(string windowName, bool destroy)
    {
        if (Find(windowName) is not { } window)
            return;
        UIWindow? closed = null;
        switch (window.CurrentUIType.UIForms_ShowMode)
        {
            case UIFormShowMode.Normal:
                if (shown.Remove(windowName))
                    (closed = window).CloseWindow(destroy);
                break;
            case UIFormShowMode.ReverseChange:
                closed = CloseTop(destroy);
                break;
            case UIFormShowMode.HideOther:
                if (!shown.Remove(windowName))
                    break;
                (closed = window).CloseWindow(destroy);
                foreach (var other in Open())
                    other.ReloadWindow();
                break;
            default:
                DebugUtil.LogError("[Close] UIType Error:" + window.CurrentUIType.UIForms_ShowMode);
                break;
        }
        LookForPopUps();
        // Last, for it may open the next window.
        foreach (var then in Delegate.EnumerateInvocationList(closed?.TakeWhenClosed()))
            Guard.Call(then);
    }

    /// <summary>Makes a window ahead, hidden.</summary>
    public void PreloadWindow(string uiPath, bool clearExcept)
    {
        if (LoadUIWindow(uiPath, "UI") is not { } window)
            return;
        window.mClearExcept = clearExcept;
        window.Node.Active = false;
    }

    /// <summary>The first window of a kind, open or hidden.</summary>
    public T? GetUIWindow<T>() where T : UIWindow
    {
        foreach (var window in all.Values)
            if (window is T found && found.Alive())
                return found;
        return null;
    }

    /// <summary>The same, unless it is hidden.</summary>
    public T? GetOpenWindow<T>() where T : UIWindow => GetUIWindow<T>() is { IsWindowOpened: true } window ? window : null;

    public T? GetUIWindow<T>(string uipath) where T : UIWindow => Find(uipath) as T;

    public bool IsWindowOpened<T>(string uipath) where T : UIWindow => GetUIWindow<T>(uipath) is { IsWindowOpened: true };

    /// <summary>Whether anything but the main screen is open.</summary>
    public bool IsExistWindowExceptMainUI()
    {
        foreach (var (path, window) in all)
            if (path is not (UIWorldMainController.Path or UIWorldMainController.Path + "_IPAD") && window.Alive() && window.IsWindowOpened)
                return true;
        return false;
    }

    /// <summary>Whether a window that fills the screen is drawn above an order.</summary>
    public bool HasCoverAbove(int order)
    {
        foreach (var window in all.Values)
            if (window.Alive() && window.IsWindowOpened && window.Node.Get<Panel>() is not null && window.Node.Get<Canvas>()?.Order > order)
                return true;
        return false;
    }

    /// <summary>Gives back all windows but those that outlive a scene: those stay, shown ones too.</summary>
    public void ClearAllWindows()
    {
        Action? whenClosed = null;
        foreach (var (path, window) in all.ToArray())
        {
            if (!window.Alive() || window.mClearExcept || unseen.Contains(window))
                continue;
            shown.Remove(path);
            // A story's window goes with its story, which is told again from its start.
            if (window.IsWindowOpened && window.OpenedAt >= UIRoot.Instance.ClosingSince
                && window is not (UIWorldMainController or UIStoryController))
            {
                window.Postpone();
                stack.Remove(window);
                unseen.Add(window);
                continue;
            }
            all.Remove(path);
            whenClosed += window.TakeWhenClosed();
            if (window.IsWindowOpened)
                window.CloseWindow(true);
            else
                window.DestroyUI();
        }
        stack.RemoveAll(static window => !window.Alive());
        LookForPopUps();
        UIRoot.Instance.RestartCanvasOrder(Open());
        UIRoot.Instance.ClosingSince = double.PositiveInfinity;
        // Away from home, what a window would have led to has ended with its level or visit.
        if (SceneFsm.IsAtHome)
            foreach (var next in Delegate.EnumerateInvocationList(whenClosed))
                owedAtHome.Enqueue(next);
    }

    /// <summary>The next run of the game begins without what the last one has left.</summary>
    public void ForgetLastRun()
    {
        unseen.Clear();
        ClearAllWindows();
        owedAtHome.Clear();
    }

    /// <summary>Leaving home has closed windows that led to something, or some before anybody had seen them.</summary>
    public bool HasCutOff => unseen.Count > 0 || owedAtHome.Count > 0;

    /// <summary>The home is quiet again: goes on with the next of them.</summary>
    public void GoOnAtHome()
    {
        if (unseen is [var window, ..])
        {
            OpenWindow(window.WindowName);
            // Its time may have passed meanwhile.
            window.KeepsDeadline();
        }
        else if (owedAtHome.TryDequeue(out var next))
            Guard.Call(next);
    }

    /// <summary>Forgets that a window is shown, without closing it.</summary>
    public void UnsafeRemoveUIWindow(string uiName) => shown.Remove(uiName);

    protected override void OnCreated() => Run(KeepDeadlines);

    async Task KeepDeadlines()
    {
        while (true)
        {
            await Wait.Seconds(1);
            foreach (var window in all.Values.Where(static window => window.Alive()).ToArray())
                Guard.Call(static window => window.KeepsDeadline(), window);
        }
    }

    UIWindow? LoadUIWindow(string path, string prefix)
    {
        if (Find(path) is { } known)
            return known;
        if (UIRoot.Instance.CreateWindow(path, prefix, UIWindowType.Normal, UIWindowLayer.Normal) is not { } window)
            return null;
        window.WindowName = path;
        all[path] = window;
        return window;
    }

    UIWindow? Find(string path) => all.TryGetValue(path, out var window) && window.Alive() ? window : null;

    /// <summary>Whatever window was named: the one on top goes, and the one below it comes back. Tells which has closed.</summary>
    UIWindow? CloseTop(bool destroy)
    {
        if (stack.Count == 0)
            return null;
        var top = stack[^1];
        stack.RemoveAt(stack.Count - 1);
        // The same window can lie deeper on the stack, where its object is still needed.
        var isNeeded = stack.Contains(top);
        top.CloseWindow(destroy && !isNeeded);
        if (stack.Count > 0)
            stack[^1].ReloadWindow();
        return isNeeded ? null : top;
    }

    void LookForPopUps() => HavePopUpWindow = Open().Exists(static window => window.CurrentUIType.UIForms_Type == UIFormType.PopUp);

    /// <summary>The windows side by side, then those that wait under each other from the top down.</summary>
    List<UIWindow> Open() => [.. shown.Values, .. Enumerable.Reverse(stack).Distinct()];
}
