using System.Numerics;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>A picture: a piece of an atlas page or a whole picture of its own.</summary>
public sealed class Sprite : IPictured
{
    internal Sprite(string name, SKImage image)
    {
        Name = name;
        Image = image;
        PixelSize = Size = new Vector2(image.Width, image.Height);
    }

    public string Name { get; }

    /// <summary>Full size in interface units, empty borders included.</summary>
    public Vector2 Size { get; internal init; }

    /// <summary>The point that lies on the object's origin, as a share of the size from the lower left corner.</summary>
    public Vector2 Pivot { get; internal init; } = new(0.5f, 0.5f);

    /// <summary>What the sprite covers in its own size, seen from its pivot.</summary>
    internal Area Area => new(-Size.X * Pivot.X, -Size.Y * Pivot.Y, Size.X, Size.Y);

    /// <summary>Borders, in interface units, that keep their size when the sprite is stretched.</summary>
    public Insets Slices { get; internal init; }

    /// <summary>The visible piece; its empty borders are cut off.</summary>
    internal SKImage Image { get; }

    internal Picture Picture => field ??= new Picture(Image, Offset);

    /// <summary>Size of the whole picture in its own pixels.</summary>
    internal Vector2 PixelSize { get; init; }

    /// <summary>Where the visible piece lies in the whole picture, in its own pixels from the upper left corner.</summary>
    internal Vector2 Offset { get; init; }

    internal SlicedSprite Sliced => field ??= new SlicedSprite(this);

    Insets IPictured.Margins(Vector2 size) => default;

    void IPictured.Paint(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint();
        Paint(canvas, new SKRect(0, 0, size.X, size.Y), paint);
    }

    /// <summary>Draws the whole picture, empty borders included, into a box; y down.</summary>
    internal void Paint(SKCanvas canvas, SKRect box, SKPaint paint)
    {
        var (x, y) = (box.Width / PixelSize.X, box.Height / PixelSize.Y);
        var piece = SKRect.Create(box.Left + Offset.X * x, box.Top + Offset.Y * y, Image.Width * x, Image.Height * y);
        var to = canvas.TotalMatrix;
        var scale = MathF.Min(x * new Vector2(to.ScaleX, to.SkewY).Length(), y * new Vector2(to.SkewX, to.ScaleY).Length());
        // Down to half the size, four pixels make one. Only beyond that are others left out; preparing them takes twenty times as long.
        canvas.DrawImage(Image, piece, new SKSamplingOptions(SKFilterMode.Linear, scale < 0.5f ? SKMipmapMode.Linear : SKMipmapMode.None), paint);
    }

    /// <summary>Makes a sprite from a PNG or JPEG file; null when the bytes are no picture.</summary>
    public static Sprite? Decode(ReadOnlySpan<byte> file, string name = "")
    {
        using var encoded = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(encoded);
        if (codec is null)
            return null;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Bgra8888, SKAlphaType.Premul);
        using var pixels = SKData.Create(info.BytesSize);
        return codec.GetPixels(info, pixels.Data) == SKCodecResult.Success
            ? new Sprite(name, SKImage.FromPixels(info, pixels, info.RowBytes))
            : null;
    }
}

/// <summary>Distances from the edges of a rectangle, in interface units.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom);
