using System.Numerics;

namespace Dwellory.Engine;

/// <summary>
/// Makes an object's rectangle feel touches, whether something is drawn there or not. The topmost area under a finger
/// takes the touch; what lies below gets nothing.
/// </summary>
public class TouchArea : Component
{
    /// <summary>How far the area reaches beyond the rectangle, so that small things are easy to hit.</summary>
    public float Reach { get; set; }

    /// <summary>Asked for each touch with its place on the screen; false lets it through to what lies below.</summary>
    public Func<Vector2, bool>? Filter { get; set; }

    public event Action? Pressed;
    public event Action? Released;
    public event Action? Clicked;

    public bool IsPressed { get; private set; }

    /// <summary>True while the mouse is over the area with no button down.</summary>
    public bool IsHovered { get; private set; }

    /// <summary>True for an area that follows drags, such as a list; buttons in it pass theirs on.</summary>
    protected virtual bool TakesDrags => false;

    protected virtual bool TakesWheel => false;

    protected internal virtual bool Hits(Vector2 local, Vector2 screen) =>
        Node.Rect is { } rect && rect.Area.Grow(Reach).Contains(local) && (Filter is null || Filter(screen));

    /// <summary>Called with the name of what happened, so that buttons can move and sound.</summary>
    protected virtual void OnPressed() => Pressed?.Invoke();
    protected virtual void OnReleased() => Released?.Invoke();
    protected virtual void OnClicked() => Clicked?.Invoke();
    protected virtual void OnHeld() { }
    protected virtual void OnHovered(bool isHovered) { }
    protected virtual void OnDragBegin(Vector2 screen) { }
    protected virtual void OnDrag(Vector2 screen, Vector2 step) { }
    protected virtual void OnDragEnd(Vector2 screen) { }
    protected virtual void OnWheel(float steps) { }

    /// <summary>Binds a handler that goes with the component that bound it.</summary>
    public void OnClick(Component owner, Action handler)
    {
        Clicked += handler;
        owner.WhenGone(() => Clicked -= handler);
    }

    /// <summary>Binds a handler in place of all others: what is bound again when a window opens again must not answer twice.</summary>
    public void SetClick(Component owner, Action handler)
    {
        ClearClicks();
        OnClick(owner, handler);
    }

    public void ClearClicks() => Clicked = null;

    /// <summary>Does what a tap does.</summary>
    public void Click() => Stage.Try(OnClicked);

    internal void TouchDown(Vector2 screen)
    {
        IsPressed = true;
        Stage.Try(OnPressed);
    }

    internal void TouchUp(Vector2 screen, bool click)
    {
        if (!IsPressed)
            return;
        IsPressed = false;
        Stage.Try(OnReleased);
        if (click && IsAwake)
            Stage.Try(OnClicked);
    }

    internal void Hover(bool isHovered)
    {
        IsHovered = isHovered;
        Stage.Try(() => OnHovered(isHovered));
    }

    internal void Hold() => OnHeld();
    internal void DragBegin(Vector2 screen) => OnDragBegin(screen);
    internal void Drag(Vector2 screen, Vector2 step) => OnDrag(screen, step);
    internal void DragEnd(Vector2 screen) => OnDragEnd(screen);
    internal void TurnWheel(float steps) => OnWheel(steps);

    internal TouchArea? DragTarget() => Nearest(static area => area.TakesDrags);
    internal TouchArea? WheelTarget() => Nearest(static area => area.TakesWheel);

    TouchArea? Nearest(Func<TouchArea, bool> fits)
    {
        for (var node = Node; node is not null; node = node.Parent)
            if (node.Get<TouchArea>() is { IsAwake: true } area && fits(area))
                return area;
        return null;
    }
}
