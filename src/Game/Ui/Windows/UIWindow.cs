namespace Dwellory;

/// <summary>
/// What a window does. It is attached to the window's object when the window is made and leaves it when the window is
/// closed for good; the object itself goes back to its pool.
/// </summary>
public abstract class UIWindow : Component
{
    const string WayOut = "disappear";

    DecorationWorld? lockedWorld;
    Signal? leaving;
    Action? whenClosed;

    /// <summary>The path under which the window was opened.</summary>
    public string WindowName { get; internal set; } = "";

    public UIType CurrentUIType { get; } = new();

    /// <summary>The window is shown.</summary>
    public bool IsWindowOpened => mIsOpen;

    public bool mIsOpen { get; private set; }

    /// <summary>The window stays when a scene ends.</summary>
    public bool mClearExcept { get; set; }

    /// <summary>
    /// False once the window is closed or has taken its last tap: buttons that were bound with <see cref="Parts.Bind"/> then
    /// rest.
    /// </summary>
    public bool TakesTaps { get; private set; } = true;

    /// <summary>
    /// What the window shows still holds. <see cref="UIManager"/> asks each second, and each tap asks first; when it no longer
    /// holds, the window is dismissed.
    /// </summary>
    protected virtual bool IsDue => true;

    /// <summary>False lets the window vanish at once instead of playing its clip "disappear".</summary>
    protected bool PlaysWayOut { get; set; } = true;

    protected bool isPlayDefaultOpenAudio { get; set; } = true;
    protected bool isPlayDefaultCloseAudio { get; set; } = true;

    /// <summary>Binds the window's controls. Runs once, before anything else touches the window.</summary>
    protected abstract void PrivateAwake();

    protected virtual void OnOpenWindow(object[] objs) { }
    protected virtual void OnCloseWindow(bool destroy) { }

    /// <summary>The window shows again after another one had hidden it.</summary>
    protected virtual void OnReloadWindow() { }

    [NotUsed] protected virtual void OnFreeze() { }

    /// <summary>The window's object goes back to its pool.</summary>
    protected virtual void OnRecycle() { }

    protected sealed override void OnCreated() => PrivateAwake();

    /// <summary>Closes the window: for good, or only hidden for the next time.</summary>
    public void CloseWindowWithinUIMgr(bool destroy) => UIManager.Instance.CloseWindow(WindowName, destroy);

    /// <summary>Closes the window for good. It counts as closed at once; its way out is only a picture.</summary>
    public void Close()
    {
        // A late callback must not close the next window that stands at this path.
        if (IsAlive)
            CloseWindowWithinUIMgr(true);
    }

    /// <summary>
    /// Runs something once when the window has closed, whatever has closed it: a button, a guide, its deadline or the end of the
    /// scene. To be hidden by another window is no end.
    /// </summary>
    public void WhenClosed(Action? then) => whenClosed += then;

    /// <summary>Takes what shall run now that the window has closed.</summary>
    internal Action? TakeWhenClosed()
    {
        var then = whenClosed;
        whenClosed = null;
        return then;
    }

    /// <summary>Closes the window the way it closes without an answer.</summary>
    protected virtual void Dismiss() => Close();

    /// <summary>Whether the window may stay. One whose deadline has passed is dismissed; one that no longer takes taps goes anyway.</summary>
    internal bool KeepsDeadline()
    {
        if (!TakesTaps || IsDue)
            return true;
        Dismiss();
        return false;
    }

    /// <summary>For a window that closes later, after a flight or behind the curtains: its buttons rest until it is shown again.</summary>
    protected void StopTakingTaps() => TakesTaps = false;

    internal void OpenWindow(object[] objs)
    {
        ShowUI();
        LockMapMove();
        Guard.Call(OnOpenWindow, objs);
        if (isPlayDefaultOpenAudio)
            AudioManager.PlaySound("sfx_panel_in");
    }

    internal void CloseWindow(bool destroy)
    {
        UnlockMapMove();
        Guard.Call(OnCloseWindow, destroy);
        if (isPlayDefaultCloseAudio && mIsOpen)
            AudioManager.PlaySound("sfx_panel_out");
        if (destroy)
            DestroyUI();
        else
            HideUI();
    }

    internal void ReloadWindow()
    {
        ShowUI();
        LockMapMove();
        Guard.Call(OnReloadWindow);
    }

    internal void Freeze() => HideUI();

    /// <summary>When somebody wanted it open, which is not when it came back from behind another one.</summary>
    internal double OpenedAt { get; set; }

    /// <summary>Keeps the window as it is until it can be seen.</summary>
    internal void Postpone()
    {
        UnlockMapMove();
        mIsOpen = TakesTaps = Node.Active = false;
    }

    internal void ShowUI()
    {
        if (!IsAlive)
        {
            Log.Error($"The window '{WindowName}' can't be shown: it is destroyed.");
            return;
        }
        leaving?.Finish();
        mIsOpen = TakesTaps = true;
        UIRoot.Instance.SetCanvasOrder(Node);
        Node.Active = true;
    }

    internal void HideUI()
    {
        mIsOpen = TakesTaps = false;
        leaving?.Finish();
        leaving = Leave(Node, () => Node.Active = false);
    }

    /// <summary>Gives the object back to its pool. The next opening makes a new controller.</summary>
    internal void DestroyUI()
    {
        UnlockMapMove();
        mIsOpen = TakesTaps = false;
        leaving?.Finish();
        Guard.Call(OnRecycle);
        Node.Remove(this);
        Leave(Node, () => SceneObjectPoolManager.Return(Node));
    }

    /// <summary>Lets a window that is closed already fade as its template says. Meanwhile it is only a picture.</summary>
    Signal? Leave(Node window, Action gone)
    {
        if (!PlaysWayOut || window.Get<Animator>() is not { IsAwake: true } animator || !animator.Has(WayOut)
            || window.Get<Canvas>() is not { } canvas)
        {
            gone();
            return null;
        }
        // The second half of a double click must not reach what lay behind a window that covered the screen.
        var cover = window.Get<TouchArea>() is null ? null : window.AddChild("Leaving");
        cover?.WithRect().Stretch();
        cover?.Add<TouchArea>();
        canvas.TakesTouches = cover is not null;
        var end = animator.Play(WayOut);
        Flow.Run(async () =>
        {
            await end;
            cover?.DestroyNow();
            canvas.TakesTouches = true;
            gone();
        });
        return end;
    }

    // The lock belongs to the world that took it: the world may have changed, or gone, before the window closes.
    void LockMapMove()
    {
        if (!CurrentUIType.IsLockMapMove || lockedWorld is not null)
            return;
        lockedWorld = GameMain.App?.DecorationMgr?.CurrentWorld;
        lockedWorld?.PinchMap?.DisableMove();
    }

    void UnlockMapMove()
    {
        lockedWorld?.PinchMap?.EnableMove();
        lockedWorld = null;
    }
}
