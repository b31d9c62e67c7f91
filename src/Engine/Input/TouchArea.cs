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

    /// <summary>What feels touches in place of the rectangle.</summary>
    public TouchShape? Shape { get; set; }

    /// <summary>Asked for each touch with its place on the screen; false lets it through to what lies below.</summary>
    public Func<Vector2, bool>? Filter { get; set; }

    event Action? Pressed;
    event Action? Released;
    event Action? Clicked;

    public bool IsPressed { get; private set; }

    /// <summary>True while the mouse is over the area with no button down.</summary>
    public bool IsHovered { get; private set; }

    /// <summary>True for an area that follows drags, such as a list; buttons in it pass theirs on.</summary>
    protected virtual bool TakesDrags => false;

    protected virtual bool TakesWheel => false;

    protected internal virtual bool Hits(Vector2 local, Vector2 screen) =>
        (Shape?.Contains(local) ?? Node.Rect?.Area.Grow(Reach).Contains(local) ?? false) && (Filter is null || Filter(screen));

    protected virtual void OnPressed() => Stage.Tell(Pressed);
    protected virtual void OnReleased() { }
    protected virtual void OnClicked() => Stage.Tell(Clicked);
    protected virtual void OnHovered(bool isHovered) { }
    protected virtual void OnDragBegin(Vector2 screen) { }
    protected virtual void OnDrag(Vector2 screen, Vector2 step) { }
    protected virtual void OnDragEnd(Vector2 screen) { }
    protected virtual void OnWheel(float steps, float across) { }

    public void OnPress(Component owner, Action handler) => owner.Bind(() => Pressed += handler, () => Pressed -= handler);

    /// <summary>Tells the end of every press, also of one that is no click.</summary>
    public void OnRelease(Component owner, Action handler) => owner.Bind(() => Released += handler, () => Released -= handler);

    public void OnClick(Component owner, Action handler) => owner.Bind(() => Clicked += handler, () => Clicked -= handler);

    /// <summary>Whether anybody hears of a press or a click.</summary>
    public bool HasListener => Clicked is not null || Pressed is not null;

    /// <summary>Does what a tap does.</summary>
    public void Click() => Guard(OnClicked);

    internal bool Feels(Vector2 local, Vector2 screen)
    {
        try
        {
            return Hits(local, screen);
        }
        catch (Exception error)
        {
            Report(error);
            return false;
        }
    }

    internal void TouchDown()
    {
        IsPressed = true;
        Guard(OnPressed);
    }

    internal void TouchUp(bool click)
    {
        if (!IsPressed)
            return;
        IsPressed = false;
        Guard(OnReleased);
        Stage.Tell(Released);
        if (click && IsAwake)
            Guard(OnClicked);
    }

    internal void Hover(bool isHovered)
    {
        IsHovered = isHovered;
        Guard(() => OnHovered(isHovered));
    }

    internal void DragBegin(Vector2 screen) => Guard(() => OnDragBegin(screen));
    internal void Drag(Vector2 screen, Vector2 step) => Guard(() => OnDrag(screen, step));
    internal void DragEnd(Vector2 screen) => Guard(() => OnDragEnd(screen));
    internal void TurnWheel(float steps, float across) => Guard(() => OnWheel(steps, across));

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
