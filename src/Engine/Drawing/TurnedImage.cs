using System.Numerics;
using System.Runtime.Intrinsics;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>Where the pixels of an image lie: 32-bit BGRA, premultiplied.</summary>
readonly record struct Pixels(nint Address, int RowBytes)
{
    public static Pixels Of(SKImage image)
    {
        using var pixels = image.PeekPixels();
        return pixels is { ColorType: SKColorType.Bgra8888 } ? new Pixels(pixels.GetPixels(), pixels.RowBytes) : default;
    }
}

/// <summary>
/// Draws turned, scaled and tinted images into memory. Skia does it too, but on the processor it takes six times as long,
/// and figures and the wheel consist of little else.
/// </summary>
static unsafe class TurnedImage
{
    /// <summary>One pixel of an image in the figures below, which have 16 bits behind the point.</summary>
    const int One = 1 << 16;

    /// <param name="piece">The part of the image that shows.</param>
    /// <param name="matrix">From the image's pixels to the target's.</param>
    /// <param name="color">Tint and opacity.</param>
    /// <param name="target">Opaque pixels, upper row first.</param>
    /// <param name="clip">The part of the target that may change.</param>
    public static void Draw(in Pixels image, SKRect piece, in Matrix3x2 matrix, SKColor color, in Pixels target, SKRectI clip)
    {
        if (!Matrix3x2.Invert(matrix, out var back))
            return;
        var source = new Source(image, (int)piece.Left, (int)piece.Top, (int)piece.Right - 1, (int)piece.Bottom - 1);
        var tint = Vector128.Create(Part(color.Blue), Part(color.Green), Part(color.Red), 256, 0, 0, 0, 0);
        var opacity = Part(color.Alpha);
        var isPlain = (uint)color == uint.MaxValue;
        // Rounding adds up along a row; it must not lead beyond the image's last pixels.
        var margin = 0.01f + 2f * clip.Width / One;
        for (var y = clip.Top; y < clip.Bottom; y++)
        {
            // The image's point that shows in the middle of this row's first pixel, and the way to the next one.
            var u = clip.Left * back.M11 + 0.5f * back.M11 + (y + 0.5f) * back.M21 + back.M31 - 0.5f;
            var v = clip.Left * back.M12 + 0.5f * back.M12 + (y + 0.5f) * back.M22 + back.M32 - 0.5f;
            var (from, to) = (0f, (float)clip.Width);
            Narrow(u, back.M11, source.Left - 1 + margin, source.Right + 1 - margin, ref from, ref to);
            Narrow(v, back.M12, source.Top - 1 + margin, source.Bottom + 1 - margin, ref from, ref to);
            if (from >= to)
                continue;
            var (innerFrom, innerTo) = (from, to);
            Narrow(u, back.M11, source.Left + margin, source.Right - margin, ref innerFrom, ref innerTo);
            Narrow(v, back.M12, source.Top + margin, source.Bottom - margin, ref innerFrom, ref innerTo);

            var row = (uint*)(target.Address + (nint)y * target.RowBytes) + clip.Left;
            var (first, last) = ((int)MathF.Ceiling(from), (int)MathF.Ceiling(to));
            var (innerFirst, innerLast) = innerFrom < innerTo ? ((int)MathF.Ceiling(innerFrom), (int)MathF.Ceiling(innerTo)) : (last, last);
            var (stepU, stepV) = ((int)(back.M11 * One), (int)(back.M12 * One));
            var (atU, atV) = ((int)((u + first * back.M11) * One), (int)((v + first * back.M12) * One));
            for (var x = first; x < last; x++, atU += stepU, atV += stepV)
            {
                var (column, line) = (atU >> 16, atV >> 16);
                ulong above, below;
                if (x >= innerFirst && x < innerLast)
                {
                    var at = image.Address + (nint)line * image.RowBytes + column * 4;
                    (above, below) = (*(ulong*)at, *(ulong*)(at + image.RowBytes));
                }
                else
                    (above, below) = (source.Pair(column, line), source.Pair(column, line + 1));
                if ((above | below) == 0)
                    continue;
                var color4 = Mix(above, below, atU >> 8 & 255, atV >> 8 & 255);
                if (!isPlain)
                    color4 = Shrink(Shrink(color4 * tint) * Vector128.Create(opacity));
                row[x] = Over(color4, row[x]);
            }
        }
    }

    /// <summary>From 0 to 256, so that dividing by 256 keeps a full part whole.</summary>
    static ushort Part(byte part) => (ushort)(part + (part >> 7));

    /// <summary>Keeps the steps at which a line that begins at a point lies between two others.</summary>
    static void Narrow(float start, float step, float low, float high, ref float from, ref float to)
    {
        if (MathF.Abs(step) < 1e-6f)
        {
            if (start < low || start >= high)
                to = from;
            return;
        }
        var (a, b) = ((low - start) / step, (high - start) / step);
        from = MathF.Max(from, MathF.Min(a, b));
        to = MathF.Min(to, MathF.Max(a, b));
    }

    /// <summary>The colour between four pixels, as four parts of 0 to 255.</summary>
    static Vector128<ushort> Mix(ulong above, ulong below, int right, int down)
    {
        var upper = Vector128.WidenLower(Vector128.CreateScalar(above).AsByte());
        var lower = Vector128.WidenLower(Vector128.CreateScalar(below).AsByte());
        var pair = Shrink(upper * Vector128.Create((ushort)(256 - down)) + lower * Vector128.Create((ushort)down));
        // Each half of the product holds one pixel's share.
        var shares = (pair * Vector128.Create((ulong)(256 - right) * 0x0001000100010001, (ulong)right * 0x0001000100010001).AsUInt16()).AsUInt64();
        return Shrink((shares + Vector128.Shuffle(shares, Vector128.Create(1ul, 0ul))).AsUInt16());
    }

    static Vector128<ushort> Shrink(Vector128<ushort> parts) => (parts + Vector128.Create((ushort)128)) >>> 8;

    static uint Over(Vector128<ushort> color, uint ground)
    {
        var alpha = color.GetElement(3);
        if (alpha < 255)
        {
            var rest = (ushort)(256 - alpha - (alpha >> 7));
            color += Shrink(Vector128.WidenLower(Vector128.CreateScalar(ground).AsByte()) * Vector128.Create(rest));
        }
        return Vector128.Narrow(color, color).AsUInt32().ToScalar() | 0xFF000000;
    }

    /// <summary>The part of an image that shows; around it everything is clear.</summary>
    readonly record struct Source(Pixels Image, int Left, int Top, int Right, int Bottom)
    {
        public ulong Pair(int column, int line) => At(column, line) | (ulong)At(column + 1, line) << 32;

        uint At(int column, int line) =>
            column < Left || column > Right || line < Top || line > Bottom
                ? 0
                : *(uint*)(Image.Address + (nint)line * Image.RowBytes + column * 4);
    }
}
