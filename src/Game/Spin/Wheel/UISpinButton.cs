namespace Dwellory;

/// <summary>The big button. A tap spins once; holding it starts auto-spin, which a short tap ends.</summary>
public sealed class UISpinButton : Component
{
    const float LONG_PRESS_UDGE_INTERVAL = 0.5f; // seconds

    UISpinController window = null!;
    Panel hold = null!;
    bool isDown;
    float downTime;

    static SpinModule Module => SpinModule.Instance;

    protected override void OnCreated()
    {
        var button = this.Part<Button>("");
        button.OnPress(this, OnPointerDown);
        button.OnRelease(this, OnPointerUp);
        hold = this.Part<Panel>("Hint/Hold");
    }

    public void SetData(UISpinController spinWindow)
    {
        (window, isDown) = (spinWindow, false);
        this.Part("Hint").Active = this.Part("Label2").Active = !Module.IsGuided;
        this.Part("Label1").Move(0, Module.IsGuided ? 2 : 20);
        ShowState();
    }

    /// <summary>In auto-spin the button can always be tapped, to stop. When it says no, the player has been told why.</summary>
    public bool CanClick() =>
        window.TakesTaps && (Module.m_IsAutoSpinState || !window.IsSpinning && GameMain.App.SpinMgr.IsCanSpinOnce());

    public void OnPointerDown()
    {
        (isDown, downTime) = (CanClick(), 0);
        if (!isDown)
            GameMain.App.SpinMgr.PlaySoundButtonFail();
    }

    public void OnPointerUp()
    {
        if (!isDown)
            return;
        isDown = false;
        if (!CanClick())
            return;
        if (!Module.m_IsAutoSpinState)
            window.SpinOnce();
        else if (downTime < LONG_PRESS_UDGE_INTERVAL)
            ExitAutoSpinState();
    }

    /// <summary>A press that a guide makes for the player.</summary>
    public void GuideButtonDown() => Run(async () =>
    {
        OnPointerDown();
        await Wait.Seconds(0.1f);
        OnPointerUp();
    });

    public void EnterAutoSpinState()
    {
        if (Module.m_IsAutoSpinState)
            return;
        (Module.m_IsAutoSpinState, isDown) = (true, false);
        ShowState();
        window.AutoSpin();
    }

    [NotUsed] public void CancelAutoSpin() => ExitAutoSpinState();

    /// <summary>The spin that runs goes on to its prize; no further one follows.</summary>
    public void ExitAutoSpinState()
    {
        (Module.m_IsAutoSpinState, isDown) = (false, false);
        ShowState();
    }

    /// <summary>Draws the eye to the hint about holding.</summary>
    public void FadeAutoSpinLabel() => this.Part<Animator>("").Play("Hint");

    protected override void OnUpdate(float seconds)
    {
        var startsAutoSpin = isDown && !Module.m_IsAutoSpinState && !Module.IsGuided;
        if (isDown)
            downTime += seconds;
        hold.FillAmount = startsAutoSpin ? Math.Clamp(downTime / LONG_PRESS_UDGE_INTERVAL * 1.25f - 0.25f, 0, 1) : 0;
        if (startsAutoSpin && downTime >= LONG_PRESS_UDGE_INTERVAL)
            EnterAutoSpinState();
    }

    void ShowState()
    {
        var (tone, word, hint) = Module.m_IsAutoSpinState
            ? ("purple", "&key.UI_spin_button_stop", "&key.UI_spin_button_autospin_on")
            : ("green", "&key.UI_spin_button_spin", "&key.UI_spin_button_autospin");
        var label = this.Part<Label>("Label1");
        (this.Part<Panel>("").Style, label.Style, label.Key) = ("hero." + tone, tone, word);
        this.Part<Label>("Label2").Key = hint;
        window.CanGoBack = !Module.m_IsAutoSpinState;
    }
}
