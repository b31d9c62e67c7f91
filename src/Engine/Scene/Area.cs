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

    public Area Grow(float by) => new(X - by, Y - by, Width + 2 * by, Height + 2 * by);
}
