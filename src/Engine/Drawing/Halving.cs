/*
 * Reads the source two rows at a time and writes one row of means, without gaps, into new memory
 * that becomes the result. Mean splits the colour bytes into two sets with room to add, and
 * Quarter sums and rounds them. Odd sides round up, and the last column or row counts twice.
 */
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>Makes a picture half as wide and high: each pixel is the mean of four.</summary>
static unsafe class Halving
{
    const ulong EvenBytes = 0x00FF00FF00FF00FF;

    public static Picture Of(Picture picture)
    {
        var (width, height, from) = (picture.Width, picture.Height, picture.Pixels);
        var info = new SKImageInfo((width + 1) / 2, (height + 1) / 2, SKColorType.Bgra8888, SKAlphaType.Premul);
        using var memory = PixelMemory.Take(info.BytesSize);
        var to = (uint*)memory.Data;
        for (var y = 0; y < height; y += 2)
        {
            var upper = (uint*)(from.Address + (nint)y * from.RowBytes);
            var lower = (uint*)(from.Address + (nint)Math.Min(y + 1, height - 1) * from.RowBytes);
            for (var x = 0; x + 1 < width; x += 2)
                *to++ = Mean(*(ulong*)(upper + x), *(ulong*)(lower + x));
            // A width of 5 gives pairs at 0 and 2, then column 4 alone as the third pixel.
            if (width % 2 == 1)
                *to++ = Mean(Twice(upper[width - 1]), Twice(lower[width - 1]));
        }
        return new Picture(SKImage.FromPixels(info, memory, info.RowBytes), picture.Offset / 2);
    }

    static ulong Twice(uint pixel) => (ulong)pixel << 32 | pixel;

    static uint Mean(ulong upper, ulong lower) =>
        Quarter((upper & EvenBytes) + (lower & EvenBytes)) | Quarter((upper >> 8 & EvenBytes) + (lower >> 8 & EvenBytes)) << 8;

    /// <summary>
    /// Each 16-bit lane holds at most 4 * 255 + 2 = 1022, so none spills over. Adding 2 rounds: 10,
    /// 20, 30 and 41 give 103 &gt;&gt; 2 = 25. The mask drops bits shifted in from the upper lane.
    /// </summary>
    static uint Quarter(ulong sums) => (uint)sums + (uint)(sums >> 32) + 0x00020002 >> 2 & 0x00FF00FF;
}
