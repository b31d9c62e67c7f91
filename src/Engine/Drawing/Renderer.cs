using System.Numerics;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>Draws the stage on the processor, on threads of its own, into memory that the window shows.</summary>
public sealed class Renderer : IDisposable
{
    readonly Frame frame = new(), stretching = new();
    readonly Painter painter;
    readonly Bands bands;

    // For a frame that is drawn with other pixels than it shows with.
    Bands? coarseBands;
    Picture? coarse;

    public Renderer() : this(Environment.ProcessorCount) { }

    internal Renderer(int threads)
    {
        painter = new Painter(frame);
        bands = new Bands(threads);
    }

    /// <summary>The boxes of pixels that the last frame changed, counted from the picture's corner.</summary>
    internal IReadOnlyList<SKRectI> Changed => bands.Changed;

    /// <summary>
    /// Draws a frame into the middle of a window's memory, as 32-bit BGRA, upper row first. False when it is the same picture
    /// as the last one in the same memory.
    /// </summary>
    /// <param name="scale">Pixels in a unit with which the frame is drawn; it is stretched to those that the window has.</param>
    public bool Draw(nint window, int width, int height, int stride, float? scale = null)
    {
        var fit = Letterbox.Fit(width, height);
        var pixels = new Pixels(window + (nint)fit.Top * stride + fit.Left * 4, stride);
        if (scale is { } other && other != fit.Scale)
            return DrawStretched(pixels, fit.Width, fit.Height, other);
        coarse?.Drop();
        coarse = null;
        return Draw(bands, pixels, fit.Width, fit.Height, isStill: false);
    }

    /// <summary>Draws a frame after which none comes: all pictures show in their exact size at once.</summary>
    internal void DrawStill(Pixels pixels, int width, int height) => Draw(bands, pixels, width, height, isStill: true);

    /// <summary>Draws all of the next frame, whatever stands in the memory.</summary>
    public void Forget() => bands.Forget();

    bool Draw(Bands with, Pixels pixels, int width, int height, bool isStill)
    {
        painter.Begin(new Matrix3x2(width / Screen.Width, 0, 0, -height / Screen.Height, 0, height), width, height, isStill);
        SceneWalk.Draw(painter);
        return with.Draw(frame, pixels, width, height);
    }

    bool DrawStretched(Pixels pixels, int width, int height, float scale)
    {
        var small = CoarsePicture((int)MathF.Round(Screen.Width * scale), (int)MathF.Round(Screen.Height * scale));
        var (x, y) = ((float)width / small.Width, (float)height / small.Height);
        if (Draw(coarseBands!, small.Pixels, small.Width, small.Height, isStill: false))
            foreach (var box in coarseBands!.Changed)
                // Each pixel is mixed from its neighbours, too.
                bands.Forget(SKRectI.Ceiling(new SKRect((box.Left - 1) * x, (box.Top - 1) * y, (box.Right + 1) * x, (box.Bottom + 1) * y), outwards: true));
        stretching.Clear();
        stretching.Add() = new Step
        {
            Act = Act.Image,
            Picture = small,
            Color = SKColors.White,
            Piece = SKRect.Create(small.Width, small.Height),
            Matrix = Matrix3x2.CreateScale(x, y),
            Extent = SKRectI.Create(width, height),
        };
        return bands.Draw(stretching, pixels, width, height);
    }

    Picture CoarsePicture(int width, int height)
    {
        coarseBands ??= new Bands(Environment.ProcessorCount);
        if (coarse?.Width == width && coarse.Height == height)
            return coarse;
        coarse?.Drop();
        var info = new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque);
        using var memory = PixelMemory.Take(info.BytesSize);
        return coarse = new Picture(SKImage.FromPixels(info, memory, info.RowBytes), default);
    }

    public void Dispose()
    {
        bands.Dispose();
        coarseBands?.Dispose();
        coarse?.Drop();
    }
}
