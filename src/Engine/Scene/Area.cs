using System.Numerics;

namespace Dwellory.Engine;

/// <summary>An upright rectangle: lower left corner and size, y up.</summary>
public readonly record struct Area(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);
    public Vector2 Size => new(Width, Height);

    public bool Contains(Vector2 point) => point.X >= X && point.X <= Right && point.Y >= Y && point.Y <= Top;

    /// <summary>The rectangle that has two points as opposite corners.</summary>
    public static Area Between(Vector2 one, Vector2 other)
    {
        var (low, high) = (Vector2.Min(one, other), Vector2.Max(one, other));
        return new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }

    /// <summary>How much of the surface of two rectangles is the same.</summary>
    public float Shared(Area other) =>
        MathF.Max(0, MathF.Min(Right, other.Right) - MathF.Max(X, other.X)) * MathF.Max(0, MathF.Min(Top, other.Top) - MathF.Max(Y, other.Y));

    public Area Grow(float by) => new(X - by, Y - by, Width + 2 * by, Height + 2 * by);
}
