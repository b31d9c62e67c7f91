using System.Numerics;

namespace Dwellory.Engine;

/// <summary>Shows a sprite in the object's rectangle, or in its own size on an object without one.</summary>
public sealed class Image : Component, IColored, IMeasured
{
    string? source;
    Sprite? sprite;

    public Sprite? Sprite
    {
        get => sprite;
        set { sprite = value; source = null; Node?.ContentChanged(); }
    }

    /// <summary>The sprite by atlas and name: "CommonIconsAtlas#Common_Currency_Coin".</summary>
    public string? Source
    {
        get => source;
        set => Show(value is null ? null : Sprites.Find(value), value);
    }

    internal void Show(Sprite? sprite, string? source)
    {
        Sprite = sprite;
        this.source = source;
    }

    public Color Color { get; set; } = Color.White;

    /// <summary>Set for a picture that fills up like a bar or a ring.</summary>
    public Fill? Fill { get; set; }

    /// <summary>How much of the picture shows, from 0 to 1, when it has a <see cref="Fill"/>.</summary>
    public float FillAmount { get; set; } = 1;

    /// <summary>Stretches the middle of the sprite and keeps its edges as they are.</summary>
    public bool Sliced { get; set; }

    /// <summary>Shows the sprite as large as it fits into the rectangle without bending it out of shape.</summary>
    public bool KeepsShape { get; set; }

    /// <summary>Gives the rectangle the sprite's own size.</summary>
    public void SetNativeSize()
    {
        if (sprite is not null)
            Node.WithRect().Size = sprite.Size;
    }

    Vector2 IMeasured.Measure(float width) => sprite?.Size ?? Vector2.Zero;

    protected internal override void Draw(Painter painter)
    {
        if (sprite is null || Color.A <= 0)
            return;
        var area = Place(sprite);
        if (Fill is { } fill)
            painter.DrawFilled(sprite, area, fill, FillAmount, Color);
        else if (Sliced)
            painter.DrawSliced(sprite, area, Color);
        else
            painter.DrawSprite(sprite, area, Color);
    }

    /// <summary>What the picture covers in its object's space.</summary>
    internal Area Place(Sprite sprite)
    {
        if (Node.Rect is not { Size: not { X: 0, Y: 0 } } rect)
            return sprite.Area;
        var (area, size) = (rect.Area, sprite.Size);
        if (!KeepsShape || size.X <= 0 || size.Y <= 0)
            return area;
        size *= MathF.Min(area.Width / size.X, area.Height / size.Y);
        return new Area(area.Center.X - size.X / 2, area.Center.Y - size.Y / 2, size.X, size.Y);
    }
}

/// <summary>A component whose colour clips and tweens may change.</summary>
public interface IColored
{
    Color Color { get; set; }
}
