using System.Numerics;

namespace Dwellory.Engine;

/// <summary>
/// Shows a part of a larger content and moves it under finger and wheel. It runs on after a swipe and gives way a little
/// at its ends.
/// </summary>
public sealed class ScrollView : TouchArea
{
    const float Gives = 0.4f;
    const float Slows = 0.135f;
    const float WheelStep = 90;
    const float SpringsBack = 12;

    Node? content;
    Vector2 speed;
    Vector2 dragged;
    bool isHeld;
    bool isMoving;

    event Action<Vector2>? Changed;

    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;

    /// <summary>The object that is moved: the first child that bears the name "Content", unless another is set.</summary>
    public Node Content
    {
        get => content ??= Node.FindDeep("Content") ?? Node.Children[0];
        set => content = value;
    }

    /// <summary>Which part shows: 0 is the left and lower end, 1 the right and upper one.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            var (low, high) = Range;
            var at = Offset;
            return new Vector2(Share(at.X, high.X, low.X), Share(at.Y, high.Y, low.Y));

            static float Share(float at, float start, float end) => start == end ? 0 : Math.Clamp((at - start) / (end - start), 0, 1);
        }
        set
        {
            var (low, high) = Range;
            StopMovement();
            Offset = high + (low - high) * Vector2.Clamp(value, Vector2.Zero, Vector2.One);
        }
    }

    public void StopMovement() => (speed, isMoving) = (Vector2.Zero, false);

    public void OnChanged(Component owner, Action<Vector2> handler) => owner.Bind(() => Changed += handler, () => Changed -= handler);

    protected override bool TakesDrags => true;
    protected override bool TakesWheel => true;

    protected override void OnPressed()
    {
        StopMovement();
        base.OnPressed();
    }

    protected override void OnDragBegin(Vector2 screen)
    {
        StopMovement();
        isHeld = true;
    }

    protected override void OnDrag(Vector2 screen, Vector2 step)
    {
        step = Node.ScreenToLocal(screen) - Node.ScreenToLocal(screen - step);
        step = new Vector2(Horizontal ? step.X : 0, Vertical ? step.Y : 0);
        dragged += step;
        var over = Overshoot(Offset + step);
        Offset += new Vector2(over.X != 0 ? step.X * Gives : step.X, over.Y != 0 ? step.Y * Gives : step.Y);
    }

    protected override void OnDragEnd(Vector2 screen) => (isHeld, isMoving) = (false, true);

    protected override void OnWheel(float steps, float across)
    {
        StopMovement();
        var (low, high) = Range;
        var way = Vertical ? new Vector2(0, -steps) : new Vector2(steps - across, 0);
        Offset = Vector2.Clamp(Offset + way * WheelStep, low, high);
    }

    protected internal override void OnUpdate(float seconds)
    {
        seconds = Time.RealDelta;
        if (isHeld && seconds > 0)
        {
            speed = Vector2.Lerp(speed, dragged / seconds, Math.Min(1, seconds * 20));
            dragged = Vector2.Zero;
        }
        if (!isMoving || isHeld)
            return;
        var over = Overshoot(Offset);
        speed = new Vector2(over.X != 0 ? 0 : speed.X, over.Y != 0 ? 0 : speed.Y) * MathF.Pow(Slows, seconds);
        Offset += speed * seconds - over * Math.Min(1, seconds * SpringsBack);
        if (speed.Length() < 4 && over.Length() < 0.5f)
        {
            Offset -= over;
            StopMovement();
        }
    }

    protected override void OnDisabled()
    {
        isHeld = false;
        StopMovement();
        base.OnDisabled();
    }

    /// <summary>Where the lower left corner of the content lies, seen from the lower left corner of the view.</summary>
    Vector2 Offset
    {
        get
        {
            var inner = Content.WithRect().Area;
            var corner = Node.WorldToLocal(Content.LocalToWorld(new Vector2(inner.X, inner.Y)));
            var outer = Node.WithRect().Area;
            return corner - new Vector2(outer.X, outer.Y);
        }
        set
        {
            var step = value - Offset;
            if (step == Vector2.Zero)
                return;
            Content.Position += new Vector3(step, 0);
            Stage.Tell(Changed, NormalizedPosition);
        }
    }

    /// <summary>
    /// The horizontal <see cref="NormalizedPosition"/> that brings a point of a target into the middle of the view: 0 is the
    /// target's left edge, 1 its right one.
    /// </summary>
    public float PlaceOf(Node target, float alignment)
    {
        var area = target.WithRect().Area;
        var point = Content.WorldToLocal(target.LocalToWorld(new Vector2(area.X + alignment * area.Width, area.Y + area.Height / 2)));
        var view = Node.WithRect().Width;
        var room = Content.WithRect().Width - view;
        return room <= 0 ? 0 : Math.Clamp((point.X - Content.WithRect().Area.X - view / 2) / room, 0, 1);
    }

    /// <summary>The lowest and highest offsets. A content smaller than the view stays at its upper left.</summary>
    (Vector2 Low, Vector2 High) Range
    {
        get
        {
            var spare = Node.WithRect().Size - Content.WithRect().Size;
            return (new Vector2(Math.Min(spare.X, 0), spare.Y), new Vector2(0, Math.Max(spare.Y, 0)));
        }
    }

    Vector2 Overshoot(Vector2 offset)
    {
        var (low, high) = Range;
        var over = offset - Vector2.Clamp(offset, low, high);
        return new Vector2(Horizontal ? over.X : 0, Vertical ? over.Y : 0);
    }
}
