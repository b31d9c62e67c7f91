using System.Numerics;

namespace Dwellory;

/// <summary>Lets taps reach the invisible buttons in a list, also when the finger has slipped and moved the list a little.</summary>
public sealed class QZScrollView : Component
{
    const float TapReach = 120; // screen units

    public bool IsTouched { get; private set; }
    public Vector2 LastTouchPoint { get; private set; }

    protected override void OnEnabled() => Pointer.Pressing += OnPointerDown;
    protected override void OnDisabled() => Pointer.Pressing -= OnPointerDown;

    void OnPointerDown(TouchArea? pressed)
    {
        if (pressed is not null && pressed.Node.IsUnder(Node))
            (IsTouched, LastTouchPoint) = (true, Pointer.Position);
    }

    protected override void OnUpdate(float seconds)
    {
        if (!IsTouched || !Pointer.WentUp)
            return;
        IsTouched = false;
        if (Vector2.Distance(LastTouchPoint, Pointer.Position) < TapReach)
            OnPointerClick(Pointer.Position);
    }

    /// <summary>Taps all buttons at a point of the screen, those below others too.</summary>
    public void OnPointerClick(Vector2 screen)
    {
        foreach (var button in Node.GetAllInTree<QZEmptyButton>())
            if (button.IsAt(screen))
                button.OnClick();
    }
}

/// <summary>An invisible button.</summary>
public sealed class QZEmptyButton : TouchArea
{
    public event Action? OnPointClick;

    public void OnClick() => OnPointClick?.Invoke();

    internal bool IsAt(Vector2 screen) => IsAwake && Hits(Node.ScreenToLocal(screen), screen);

    protected override void OnClicked()
    {
        base.OnClicked();
        // A list taps its buttons itself.
        if (Node.GetAbove<QZScrollView>() is null)
            OnClick();
    }
}

/// <summary>Takes the touches of what lies behind it, unseen.</summary>
[NotUsed]
public sealed class QZEmptyRaycast : TouchArea;
