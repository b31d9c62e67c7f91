using System.Numerics;
using System.Runtime.InteropServices;
using Dwellory.Engine;
using SkiaSharp;

namespace Dwellory.Content.Art;

/// <summary>A finished sprite in its two variants. They differ in nothing but their pixels.</summary>
sealed record PaintedSprite(AtlasSprite Hd, AtlasSprite Sd)
{
    public string Name => Hd.Name;

    public PaintedSprite Named(string name) => new(Hd with { Name = name }, Sd with { Name = name });

    /// <summary>Cuts the empty borders off both pictures, at the same place.</summary>
    /// <param name="box">What the pictures cover in interface units, seen from the anchor; y counts down.</param>
    /// <param name="isLoosePart">The empty borders mean nothing and are forgotten.</param>
    public static PaintedSprite Cut(SKBitmap hd, SKBitmap sd, SKRect box, Insets slices, bool isLoosePart)
    {
        var visible = Visible(sd);
        var whole = isLoosePart ? visible : SKRectI.Create(sd.Width, sd.Height);
        var units = new Vector2(box.Width / sd.Width, box.Height / sd.Height);
        var size = new Vector2(whole.Width, whole.Height) * units;
        var anchor = -new Vector2(box.Left, box.Top) - new Vector2(whole.Left, whole.Top) * units;
        return new PaintedSprite(Variant(hd), Variant(sd));

        AtlasSprite Variant(SKBitmap pixels)
        {
            var times = pixels.Width / sd.Width;
            var piece = SKRectI.Create(visible.Left * times, visible.Top * times, visible.Width * times, visible.Height * times);
            return new AtlasSprite("", size, anchor, slices, new Vector2(whole.Width, whole.Height) * times,
                new Vector2(visible.Left - whole.Left, visible.Top - whole.Top) * times, PackedPixels.Pack(pixels, piece));
        }
    }

    static SKRectI Visible(SKBitmap pixels)
    {
        var (width, height) = (pixels.Width, pixels.Height);
        var (left, top, right, bottom) = (width, height, 0, 0);
        var all = MemoryMarshal.Cast<byte, uint>(pixels.GetPixelSpan());
        for (var y = 0; y < height; y++)
        {
            var row = all.Slice(y * width, width);
            if (row.IndexOfAnyExcept(0u) is var first and >= 0)
                (left, top, right, bottom) =
                    (Math.Min(left, first), Math.Min(top, y), Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1), y + 1);
        }
        if (right == 0)
            return SKRectI.Create(1, 1);
        // One empty pixel around it: a turned sprite gets a soft edge from it.
        return SKRectI.Intersect(new SKRectI(left - 1, top - 1, right + 1, bottom + 1), SKRectI.Create(width, height));
    }
}
