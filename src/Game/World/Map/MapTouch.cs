using System.Numerics;

namespace Dwellory;

/// <summary>Follows a press on the map and makes a tap or a long press of it.</summary>
sealed class MapTouch : Component
{
    const float ShowArrowDuration = 0.3f, LongPressDuration = 1;

    /// <summary>From this distance on the pointer drags the map.</summary>
    const float TapRadius = 20;

    DecorationBuildingPoint? point;
    TouchArea? pressedArea;
    Vector2 startPosition;
    double startTime;
    bool inTouch, showsArrow, isLongPress;

    public bool IsNearStart => Vector2.Distance(Pointer.Position, startPosition) < TapRadius;

    protected override void OnEnabled() => Pointer.Pressing += OnPressing;

    protected override void OnDisabled()
    {
        Pointer.Pressing -= OnPressing;
        Drop();
    }

    // Noted before anybody reacts: a quick click may close its window within the frame, and must not reach the map behind it.
    void OnPressing(TouchArea? area) => (pressedArea, startPosition) = (area, Pointer.Position);

    public void Step(DecorationManager map)
    {
        if (!inTouch && !Pointer.WentDown)
            return;
        if (!GameMain.App.StoryMgr.IsRunning && !map.IsPauseTouch && !UIRoot.Instance.IsUnderPointer)
        {
            if (Pointer.WentDown)
                Begin(map);
            if (inTouch && Pointer.IsDown)
                Hold();
            else if (inTouch && Pointer.WentUp && !isLongPress && IsNearStart && !Greets(map))
                point?.OnTap();
        }
        if (!Pointer.IsDown)
            Drop();
    }

    void Begin(DecorationManager map)
    {
        Drop();
        if (UIManager.Instance.HavePopUpWindow || pressedArea?.Node.IsUnder(Node) == false)
            return;
        (inTouch, startTime) = (true, Time.Now);
        point = map.FindBuildingPoint(pressedArea?.Node.GetAbove<DecorationBuildingPointComponent>()?.buildPointId ?? 0);
    }

    /// <summary>A tap on a character is for it, and not for the ground behind it. Only a building that has a use comes first.</summary>
    bool Greets(DecorationManager map) =>
        point is null or { HasUse: false } && SceneFsm.IsAtHome && GameMain.App.WorldMgr.BuildUIMode == BuildUIMode.Normal &&
        map.CurrentWorld?.GreetAt(map.GetCamera().ScreenToWorld(startPosition)) == true;

    void Hold()
    {
        // A finger that has been part of a pinch neither taps nor presses when the other one leaves.
        if (Pointer.Touches.Count > 1)
            Drop();
        if (!inTouch || !IsNearStart)
            return;
        var held = Time.Now - startTime;
        if (!showsArrow && held >= ShowArrowDuration && point is { EnableDecorate: true, Area.IsUnlock: true })
        {
            showsArrow = true;
            EventDispatcher.Instance.DispatchEvent(new LongPressArrowEvent(true, startPosition));
        }
        if (!isLongPress && held >= LongPressDuration)
        {
            isLongPress = true;
            point?.OnLongPress();
        }
    }

    void Drop()
    {
        if (showsArrow)
            EventDispatcher.Instance.DispatchEvent(new LongPressArrowEvent(false, Vector2.Zero));
        (point, inTouch, showsArrow, isLongPress) = (null, false, false, false);
    }
}
