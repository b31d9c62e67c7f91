namespace Dwellory.Tools;

/// <summary>
/// Sees to it that nothing unseen takes the player's taps. For a moment that is no fault: a prize may still fly, or the camera be
/// on its way. After that the player knocks at a window that doesn't answer.
/// </summary>
sealed class TapWatch
{
    const double Moment = 2; // seconds

    Node? thief;
    double since;

    /// <summary>Who taps at random may hit anything.</summary>
    public bool IsOff { get; set; }

    /// <summary>Begins to watch the game that has just been started.</summary>
    public void Start()
    {
        thief = null;
        Pointer.Pressing += OnPressing;
    }

    /// <summary>Taps a button that a person sees in the window on top, although something unseen lies over it.</summary>
    public bool TapCovered()
    {
        if (Habits.TopWindow is not { } window || window is UIWorldMainController || UIRoot.Instance.IsShowingCookingLoading())
            return false;
        foreach (var button in window.Node.GetAllInTree<Button>(hidden: false))
            if (button is { Interactable: true, Node.Rect: { } rect } && button.Node.LocalToScreen(rect.Area.Center) is var point
                && Pointer.AreaAt(point) is { } area && IsUnseen(area))
                return Finger.Tap(point);
        return false;
    }

    void OnPressing(TouchArea? area)
    {
        var last = thief;
        thief = !IsOff && area is not null && IsUnseen(area) ? area.Node : null;
        if (thief != last)
            since = Time.RealNow;
        else if (thief is not null && Time.RealNow - since > Moment)
            Log.Error($"'{thief}' takes the taps and can't be seen, over {Habits.TopWindow?.WindowName}.");
    }

    /// <summary>Nothing of it is drawn, and it is no part of a window that is. A guide's mask answers also where it dims nothing.</summary>
    static bool IsUnseen(TouchArea area) =>
        area is not GuideMask && !area.Node.GetAllInTree<IColored>(hidden: false).Exists(static part => part.Color.A > 0)
        && !Habits.OpenWindows.Any(window => area.Node.IsUnder(window.Node));
}
