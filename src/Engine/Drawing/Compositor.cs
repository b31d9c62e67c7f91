using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using SkiaSharp;
using Eight = System.Runtime.Intrinsics.Vector256<uint>;

namespace Dwellory.Engine;

/// <summary>Where the pixels of an image lie: 32-bit BGRA, premultiplied.</summary>
readonly record struct Pixels(nint Address, int RowBytes)
{
    public static Pixels Of(SKImage image)
    {
        using var pixels = image.PeekPixels();
        return pixels is { ColorType: SKColorType.Bgra8888 } ? new Pixels(pixels.GetPixels(), pixels.RowBytes) : default;
    }

    public unsafe uint* At(int x, int y) => (uint*)(Address + (nint)y * RowBytes) + x;
}

/// <summary>
/// Lays images and colours over opaque memory, eight pixels at a time. Skia does it too, but on the processor it takes many
/// times as long for what is turned, scaled or tinted, and figures, the wheel and a zooming map consist of little else.
/// </summary>
static unsafe class Compositor
{
    /// <summary>One pixel of an image in the figures below, which have 16 bits behind the point.</summary>
    const int One = 1 << 16;

    const uint Opaque = 0xFF000000;

    /// <summary>Narrower pieces have no four pixels to mix.</summary>
    public static bool CanDraw(in Step step) => step.Picture!.Pixels.Address != 0 && step.Piece is { Width: >= 2, Height: >= 2 };

    /// <param name="clip">The part of the target that may change.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Fill(SKColor color, in Pixels target, SKRectI clip)
    {
        var paint = new Tint(color).Of(Eight.AllBitsSet);
        for (var y = clip.Top; y < clip.Bottom; y++)
        {
            var row = target.At(clip.Left, y);
            for (var left = clip.Width; left > 0; left -= 8, row += 8)
                Lay(paint, row, left);
        }
    }

    /// <summary>Multiplies what stands there by a colour.</summary>
    public static void Shade(SKColor color, in Pixels target, SKRectI clip)
    {
        var tint = new Tint(color);
        for (var y = clip.Top; y < clip.Bottom; y++)
        {
            var row = target.At(clip.Left, y);
            for (var left = clip.Width; left > 0; left -= 8, row += 8)
                if (left < 8)
                    StoreFew(tint.Of(LoadFew(row, left)), row, left);
                else
                    tint.Of(Vector256.Load(row)).Store(row);
        }
    }

    /// <summary>Draws an image whose pixels fall on the target's.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void DrawUpright(in Step step, in Pixels target, SKRectI clip)
    {
        var (tint, image) = (new Tint(step.Color), step.Picture!.Pixels);
        for (var y = clip.Top; y < clip.Bottom; y++)
        {
            var from = image.At(clip.Left - (int)step.Matrix.M31, y - (int)step.Matrix.M32);
            var row = target.At(clip.Left, y);
            for (var left = clip.Width; left > 0; left -= 8, row += 8, from += 8)
            {
                var colors = left >= 8 ? Vector256.Load(from) : LoadFew(from, left);
                if (colors != Eight.Zero)
                    Lay(tint.IsPlain ? colors : tint.Of(colors), row, left);
            }
        }
    }

    /// <summary>Draws an image in any place and shape; each pixel is mixed from the nearest four.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void DrawTurned(in Step step, in Pixels target, SKRectI clip)
    {
        if (!Matrix3x2.Invert(step.Matrix, out var back))
            return;
        var (tint, piece) = (new Tint(step.Color), step.Piece);
        // Tiles that lie side by side must meet without a seam; all else ends softly.
        var source = new Source(step.Picture!.Pixels, piece, endsSoftly: !step.Picture.IsOpaque || back.M12 != 0 || back.M21 != 0);
        var beyond = source.EndsSoftly ? 1 : 0.51f;
        var (stepU, stepV) = ((int)(back.M11 * One), (int)(back.M12 * One));
        var offsets = stackalloc int[8];
        for (var y = clip.Top; y < clip.Bottom; y++)
        {
            // The image's point that shows in the middle of this row's first pixel.
            var start = Vector2.Transform(new Vector2(clip.Left + 0.5f, y + 0.5f), back) - new Vector2(0.5f);
            var (from, to) = (0f, (float)clip.Width);
            Narrow(start.X, back.M11, piece.Left - beyond, piece.Right - 1 + beyond, ref from, ref to);
            Narrow(start.Y, back.M12, piece.Top - beyond, piece.Bottom - 1 + beyond, ref from, ref to);
            if (from >= to)
                continue;
            var first = (int)MathF.Ceiling(from);
            var u = Vector256.CreateSequence((int)((start.X + first * back.M11) * One), stepU);
            var v = Vector256.CreateSequence((int)((start.Y + first * back.M12) * One), stepV);
            var row = target.At(clip.Left + first, y);
            for (var left = (int)MathF.Ceiling(to) - first; left > 0; left -= 8, row += 8)
            {
                var colors = source.At(u, v, offsets);
                if (colors != Eight.Zero)
                    Lay(tint.IsPlain ? colors : tint.Of(colors), row, left);
                u += Vector256.Create(8 * stepU);
                v += Vector256.Create(8 * stepV);
            }
        }
    }

    /// <summary>Keeps the steps at which a line that begins at a point lies between two others.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Narrow(float start, float step, float low, float high, ref float from, ref float to)
    {
        if (MathF.Abs(step) < 1e-6f)
        {
            if (start < low || start >= high)
                to = from;
            return;
        }
        var (a, b) = ((low - start) / step, (high - start) / step);
        from = float.MaxNative(from, float.MinNative(a, b));
        to = float.MinNative(to, float.MaxNative(a, b));
    }

    /// <summary>Lays colours over the next pixels of a row, over fewer than eight at its end.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Lay(Eight colors, uint* row, int left)
    {
        if (left < 8)
            StoreFew(Over(colors, LoadFew(row, left)), row, left);
        else if (Vector256.GreaterThanOrEqualAll(colors, Vector256.Create(Opaque)))
            colors.Store(row);
        else
            Over(colors, Vector256.Load(row)).Store(row);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Eight Over(Eight colors, Eight ground)
    {
        var rest = Twice(Vector256.Create(256u) - (colors >> 24) - (colors >> 31));
        return Vector256.AddSaturate(colors.AsByte(), Scale(ground, rest, rest).AsByte()).AsUInt32() | Vector256.Create(Opaque);
    }

    /// <summary>Shares of 0 to 256, for each half of a pixel.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<ushort> Twice(Eight shares) => (shares | shares << 16).AsUInt16();

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<ushort> BlueRed(Eight colors) => colors.AsUInt16() & Vector256.Create((ushort)255);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<ushort> GreenAlpha(Eight colors) => colors.AsUInt16() >> 8;

    /// <summary>Makes pixels of parts that are 256 times too large.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Eight Join(Vector256<ushort> blueRed, Vector256<ushort> greenAlpha)
    {
        var half = Vector256.Create((ushort)128);
        return (blueRed + half >> 8 | greenAlpha + half & Vector256.Create((ushort)0xFF00)).AsUInt32();
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Eight Scale(Eight colors, Vector256<ushort> blueRed, Vector256<ushort> greenAlpha) =>
        Join(BlueRed(colors) * blueRed, GreenAlpha(colors) * greenAlpha);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Eight Mix(Eight a, Eight b, Vector256<ushort> shareOfB)
    {
        var shareOfA = Vector256.Create((ushort)256) - shareOfB;
        return Join(BlueRed(a) * shareOfA + BlueRed(b) * shareOfB, GreenAlpha(a) * shareOfA + GreenAlpha(b) * shareOfB);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Eight First(int count) => Vector256.LessThan(Vector256<int>.Indices, Vector256.Create(count)).AsUInt32();

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Eight LoadFew(uint* from, int count)
    {
        if (System.Runtime.Intrinsics.X86.Avx2.IsSupported)
            return System.Runtime.Intrinsics.X86.Avx2.MaskLoad(from, First(count));
        var few = Eight.Zero;
        Unsafe.CopyBlockUnaligned(&few, from, (uint)count * 4);
        return few;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void StoreFew(Eight colors, uint* to, int count)
    {
        for (var i = 0; i < count; i++)
            to[i] = colors[i];
    }

    /// <summary>A colour and an opacity by which pixels are multiplied.</summary>
    readonly struct Tint(SKColor color)
    {
        readonly Vector256<ushort> blueRed =
            Vector256.Create(Share(color.Blue, color.Alpha) | Share(color.Red, color.Alpha) << 16).AsUInt16();
        readonly Vector256<ushort> greenAlpha =
            Vector256.Create(Share(color.Green, color.Alpha) | Share(255, color.Alpha) << 16).AsUInt16();

        public bool IsPlain { get; } = (uint)color == uint.MaxValue;

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public Eight Of(Eight colors) => Scale(colors, blueRed, greenAlpha);

        /// <summary>From 0 to 256, so that dividing by 256 keeps a full part whole.</summary>
        static uint Share(byte part, byte alpha) => (uint)(part * alpha * 256 + 255 * 255 / 2) / (255 * 255);
    }

    /// <summary>The piece of an image that shows.</summary>
    readonly struct Source(Pixels image, SKRect piece, bool endsSoftly)
    {
        // The last pixel is reached from the one before it, so that no pair is read beyond the piece.
        readonly Vector256<int> left = Vector256.Create((int)piece.Left * One), right = Vector256.Create(((int)piece.Right - 1) * One - 1);
        readonly Vector256<int> top = Vector256.Create((int)piece.Top * One), bottom = Vector256.Create(((int)piece.Bottom - 1) * One - 1);

        public bool EndsSoftly => endsSoftly;

        /// <summary>The colours at eight points.</summary>
        /// <param name="offsets">Room for eight numbers.</param>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public Eight At(Vector256<int> u, Vector256<int> v, int* offsets)
        {
            var x = Vector256.Min(Vector256.Max(u, left), right);
            var y = Vector256.Min(Vector256.Max(v, top), bottom);
            ((y >> 16) * image.RowBytes + (x >> 16 << 2)).Store(offsets);
            var upper = (byte*)image.Address;
            var lower = upper + image.RowBytes;
            Vector256<ulong> a = Pairs(upper, offsets), b = Pairs(upper, offsets + 4), c = Pairs(lower, offsets),
                d = Pairs(lower, offsets + 4);
            if ((a | b | c | d) == Vector256<ulong>.Zero)
                return Eight.Zero;
            var across = Between(x);
            var colors = Mix(Mix(Lefts(a, b), Rights(a, b), across), Mix(Lefts(c, d), Rights(c, d), across), Between(y));
            if (!endsSoftly || (x ^ u | y ^ v) == Vector256<int>.Zero)
                return colors;
            var cover = Twice((Inside(x - u) * Inside(y - v) >> 8).AsUInt32());
            return Scale(colors, cover, cover);
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static Vector256<ulong> Pairs(byte* row, int* offsets) => Vector256.Create(
            *(ulong*)(row + offsets[0]), *(ulong*)(row + offsets[1]), *(ulong*)(row + offsets[2]), *(ulong*)(row + offsets[3]));

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static Eight Lefts(Vector256<ulong> first, Vector256<ulong> last) => Vector256.Narrow(first, last);

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static Eight Rights(Vector256<ulong> first, Vector256<ulong> last) => Vector256.Narrow(first >> 32, last >> 32);

        /// <summary>How far points lie on the way to the next pixel.</summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static Vector256<ushort> Between(Vector256<int> at) =>
            Twice(((at & Vector256.Create(One - 1)) + Vector256.Create(128) >> 8).AsUInt32());

        /// <summary>How much is left of a pixel, from 0 to 256, at some distance outside the piece.</summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static Vector256<int> Inside(Vector256<int> distance) =>
            Vector256.Max(Vector256<int>.Zero, Vector256.Create(256) - (Vector256.Abs(distance) >> 8));
    }
}
