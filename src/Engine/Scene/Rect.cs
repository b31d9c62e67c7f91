using System.Numerics;

namespace Dwellory.Engine;

/// <summary>
/// The rectangle of an object. Its anchors are shares of the parent's rectangle; its size is the span between the
/// anchors plus <see cref="SizeDelta"/>; <see cref="AnchoredPosition"/> leads from the anchors to its pivot.
/// </summary>
public sealed class Rect
{
    static readonly Vector2 Middle = new(0.5f, 0.5f);

    readonly Node node;
    Vector2 anchorMin = Middle;
    Vector2 anchorMax = Middle;
    Vector2 pivot = Middle;
    Vector2 sizeDelta;
    Vector2 anchoredPosition;

    internal Rect(Node node) => this.node = node;

    public Vector2 AnchorMin { get => anchorMin; set => Change(ref anchorMin, value); }
    public Vector2 AnchorMax { get => anchorMax; set => Change(ref anchorMax, value); }
    public Vector2 Pivot { get => pivot; set => Change(ref pivot, value); }
    public Vector2 SizeDelta { get => sizeDelta; set => Change(ref sizeDelta, value); }

    public Vector2 AnchoredPosition
    {
        get => anchoredPosition;
        set
        {
            if (anchoredPosition == value)
                return;
            anchoredPosition = value;
            node.PlaceChanged();
        }
    }

    Vector2 ParentSize => node.Parent?.Rect?.Size ?? Vector2.Zero;

    public Vector2 Size
    {
        get => anchorMin == anchorMax ? sizeDelta : ParentSize * (anchorMax - anchorMin) + sizeDelta;
        set => SizeDelta = anchorMin == anchorMax ? value : value - ParentSize * (anchorMax - anchorMin);
    }

    public float Width { get => Size.X; set => Size = new Vector2(value, Size.Y); }
    public float Height { get => Size.Y; set => Size = new Vector2(Size.X, value); }

    /// <summary>The rectangle in the object's own space, whose origin is the pivot.</summary>
    public Area Area
    {
        get
        {
            var size = Size;
            return new Area(-size.X * pivot.X, -size.Y * pivot.Y, size.X, size.Y);
        }
    }

    /// <summary>Distances from the edges of the parent's rectangle, for a rectangle that is stretched between them.</summary>
    public void Stretch(float left = 0, float top = 0, float right = 0, float bottom = 0)
    {
        anchorMin = Vector2.Zero;
        anchorMax = Vector2.One;
        sizeDelta = new Vector2(-left - right, -top - bottom);
        anchoredPosition = new Vector2(left + (-left - right) * pivot.X, bottom + (-top - bottom) * pivot.Y);
        node.SizeChanged();
    }

    internal Vector2 PivotInParent
    {
        get => AnchorPoint + anchoredPosition;
        set => anchoredPosition = value - AnchorPoint;
    }

    Vector2 AnchorPoint
    {
        get
        {
            if (node.Parent?.Rect is not { } parent)
                return Vector2.Zero;
            var anchor = anchorMin + (anchorMax - anchorMin) * pivot;
            return parent.Size * (anchor - parent.pivot);
        }
    }

    internal void ParentResized()
    {
        if (anchorMin != anchorMax)
            node.SizeChanged();
    }

    void Change(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        node.SizeChanged();
    }
}
