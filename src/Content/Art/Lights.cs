using System.Runtime.InteropServices;
using SkiaSharp;

namespace Dwellory.Content.Art;

/// <summary>Turns a picture in which all is black but the lights into those lights alone, with a glow around them.</summary>
static class Lights
{
    /// <summary>How far the glow reaches, in interface units.</summary>
    public const float Glow = 12;

    /// <param name="pixels">Pixels in one interface unit.</param>
    public static void Draw(SKCanvas canvas, SKBitmap picture, float pixels)
    {
        // Whatever is dark lets the ground through: what is left of each pixel is its light.
        foreach (ref var pixel in MemoryMarshal.Cast<byte, uint>(picture.GetPixelSpan()))
            pixel = pixel & 0xFFFFFF | Math.Max(pixel & 0xFF, Math.Max(pixel >> 8 & 0xFF, pixel >> 16 & 0xFF)) << 24;
        using var image = SKImage.FromBitmap(picture);
        using var paint = new SKPaint
        {
            ImageFilter = SKImageFilter.CreateMerge(SKImageFilter.CreateBlur(Glow * pixels, Glow * pixels), null),
        };
        canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default, paint);
    }
}
