using System.Numerics;

namespace Dwellory;

public enum GGTouchMaskEnum { Within, Outside }

/// <summary>Dims the screen but for a round hole, takes every touch and tells whether it fell into the hole.</summary>
public sealed class GuideMask : TouchArea
{
    public const string Path = "Guide/Prefabs/GuideMask";

    const float SmoothSeconds = 0.2f;
    const float OpensAt = 1.5f; // of the radius
    const float UsualGradient = 20;

    // The picture of the hole is clear in the middle and solid from this share of its half width on.
    const float SolidFrom = 0.9f;

    Image? overlay;
    Node circle = null!;
    float gradient, velocity;

    /// <summary>The middle of the hole, as a point of the canvas.</summary>
    public Vector2 worldCenter { get; private set; }

    /// <summary>The hole's radius, which touches are measured against. With 0 there is no hole.</summary>
    public float targetRadius { get; set; }

    /// <summary>The radius that is drawn; it closes in on <see cref="targetRadius"/>.</summary>
    public float currentRadius { get; set; }

    /// <summary>Nothing is dimmed; touches are taken all the same.</summary>
    public bool IsTransparent { private get; set; }

    /// <summary>Hears of every touch, with its point of the canvas.</summary>
    public Action<GGTouchMaskEnum, Vector2>? OnTouchMaskEvent { get; set; }

    public bool IsShow => Node.Active;

    public static GuideMask Create(Node parent) => GuideTemplates.Create<GuideMask>(Path, parent, static mask => mask.FindParts());

    void FindParts() => (overlay, circle) = (this.Part<Image>("Mask"), this.Part("Circle"));

    public void Show() => Node.Active = true;
    public void Hide() => Node.Active = false;

    /// <summary>Leaves no hole.</summary>
    public void Close()
    {
        targetRadius = currentRadius = 0;
        SetCircleVisible(false);
    }

    public void SetCircleVisible(bool visible) => circle.Active = visible;

    public void ChangeTarget(Vector2 uiPoint, float radius, float gradient, bool isTransparent)
    {
        (IsTransparent, targetRadius, currentRadius, this.gradient) = (isTransparent, radius, OpensAt * radius, gradient);
        MoveTo(uiPoint);
        Show();
    }

    /// <summary>Lays the hole around a rectangle.</summary>
    public void ChangeTarget(Node rectTransform, float radiusOffset)
    {
        var size = rectTransform.WithRect().Size;
        ChangeTarget(CanvasPointOf(rectTransform), radiusOffset + 0.5f * MathF.Max(size.X, size.Y), UsualGradient, false);
    }

    /// <summary>Moves the hole onto a picture; its size stays.</summary>
    public void ChangeTarget(Image image)
    {
        IsTransparent = false;
        MoveTo(CanvasPointOf(image.Node));
        Show();
    }

    public void MoveTo(Vector2 uiPoint)
    {
        worldCenter = uiPoint;
        GuideTemplates.PlaceRing(circle, uiPoint, targetRadius);
    }

    /// <summary>Where the middle of something shows, on the map or in the interface.</summary>
    public Vector2 CanvasPointOf(Node target) =>
        Node.ScreenToLocal(target.LocalToScreen(target.Rect?.Area.Center ?? Vector2.Zero));

    public bool IsTouchMask(Vector2 screen, out Vector2 point)
    {
        point = targetRadius > 0 ? Node.ScreenToLocal(screen) : Vector2.Zero;
        return targetRadius > 0 && Vector2.Distance(point, worldCenter) <= targetRadius;
    }

    protected override void OnPressed()
    {
        var result = IsTouchMask(Pointer.Touches is [.., var newest] ? newest.Position : Pointer.Position, out var point);
        DebugUtil.Log("Guide mask touched at {0}; its hole is at {1}.", point, worldCenter);
        OnTouchMaskEvent?.Invoke(result ? GGTouchMaskEnum.Within : GGTouchMaskEnum.Outside, point);
    }

    // A critically damped spring.
    protected override void OnUpdate(float seconds)
    {
        var gap = currentRadius - targetRadius;
        if (MathF.Abs(gap) < 0.05f)
        {
            (currentRadius, velocity) = (targetRadius, 0);
            return;
        }
        const float Omega = 2 / SmoothSeconds;
        var x = Omega * Time.RealDelta;
        var decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        var push = (velocity + Omega * gap) * Time.RealDelta;
        var left = (gap + push) * decay;
        (currentRadius, velocity) = left * gap > 0 ? (targetRadius + left, (velocity - Omega * push) * decay) : (targetRadius, 0);
    }

    // Rectangles and clips both end on whole pixels, so the five pieces meet without a seam.
    protected override void Draw(Painter painter)
    {
        if (IsTransparent || overlay is not { Sprite: { } hole, Color: var color })
            return;
        var screen = Node.WithRect().Area;
        if (currentRadius <= 0)
        {
            painter.DrawRect(screen, color);
            return;
        }
        var reach = currentRadius + gradient;
        var square = new Area(worldCenter.X, worldCenter.Y, 0, 0).Grow(reach);
        painter.PushClip(square);
        painter.DrawSprite(hole, square.Grow(reach / SolidFrom - reach), Color.White.WithAlpha(color.A));
        painter.PopClip();
        Fill(screen.X, screen.Y, square.X, screen.Top);
        Fill(square.Right, screen.Y, screen.Right, screen.Top);
        Fill(square.X, screen.Y, square.Right, square.Y);
        Fill(square.X, square.Top, square.Right, screen.Top);

        void Fill(float left, float bottom, float right, float top)
        {
            if (right > left && top > bottom)
                painter.DrawRect(new Area(left, bottom, right - left, top - bottom), color);
        }
    }
}
