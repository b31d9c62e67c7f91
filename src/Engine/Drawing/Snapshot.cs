using System.Numerics;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>A picture of the stage or of one object, taken without a window.</summary>
public sealed class Snapshot
{
    readonly SKImage image;

    Snapshot(SKImage image) => this.image = image;

    public int Width => image.Width;
    public int Height => image.Height;

    /// <summary>The whole screen as a player would see it.</summary>
    /// <param name="scale">Pixels in one interface unit.</param>
    public static unsafe Snapshot OfStage(float scale = 1)
    {
        var info = new SKImageInfo((int)(Screen.Width * scale), (int)(Screen.Height * scale), SKColorType.Bgra8888, SKAlphaType.Opaque);
        using var renderer = new Renderer(threads: 1);
        using var pixels = PixelMemory.Take(info.BytesSize);
        renderer.DrawStill(new Pixels(pixels.Data, info.RowBytes), info.Width, info.Height);
        return new Snapshot(SKImage.FromPixels(info, pixels, info.RowBytes));
    }

    /// <summary>One object with all that stands in it, as large as its rectangle.</summary>
    public static Snapshot Of(Node node, float scale = 1)
    {
        var area = node.WithRect().Area;
        var info = new SKImageInfo(Math.Max(1, (int)MathF.Ceiling(area.Width * scale)),
            Math.Max(1, (int)MathF.Ceiling(area.Height * scale)), SKColorType.Bgra8888, SKAlphaType.Premul);
        Matrix3x2.Invert(node.ToWorld, out var toNode);
        var frame = new Frame();
        var painter = new Painter(frame);
        painter.Begin(new Matrix3x2(scale, 0, 0, -scale, -area.X * scale, area.Top * scale), info.Width, info.Height, isStill: true);
        SceneWalk.Draw(node, toNode, painter);
        using var surface = SKSurface.Create(info);
        using var artist = new FrameArtist();
        artist.DrawSteps(frame.Steps, surface.Canvas);
        return new Snapshot(surface.Snapshot());
    }

    /// <summary>The same picture out of focus.</summary>
    public Snapshot Blurred(float sigma)
    {
        using var surface = SKSurface.Create(image.Info);
        using var blur = SKImageFilter.CreateBlur(sigma, sigma, SKShaderTileMode.Clamp, null, image.Info.Rect);
        using var paint = new SKPaint { ImageFilter = blur };
        surface.Canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default, paint);
        return new Snapshot(surface.Snapshot());
    }

    /// <summary>Packed for speed, not for size.</summary>
    public byte[] ToPng()
    {
        using var pixels = image.PeekPixels();
        using var file = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, zLibLevel: 1))!;
        return file.ToArray();
    }

    /// <param name="quality">From 1 to 100.</param>
    public byte[] ToJpeg(int quality)
    {
        using var file = image.Encode(SKEncodedImageFormat.Jpeg, quality);
        return file.ToArray();
    }

    public Sprite ToSprite() => new("", image);

    /// <summary>The pixels as 32-bit BGRA, upper row first.</summary>
    public byte[] ToPixels()
    {
        using var pixels = image.PeekPixels();
        return pixels.GetPixelSpan<byte>().ToArray();
    }
}
