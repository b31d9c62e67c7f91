using System.Numerics;
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>A shade multiplies what lies under it by its colour.</summary>
enum Act : byte { Image, Rect, Shade, Clip, Unclip }

/// <summary>One step in drawing a frame. All figures are pixels of the output, y down.</summary>
struct Step
{
    public Act Act;

    /// <summary>The matrix only moves, and by whole pixels: the fast way for images and sharp edges for the rest.</summary>
    public bool IsUpright;

    /// <summary>Tint and opacity of an image, colour of a rectangle.</summary>
    public SKColor Color;

    /// <summary>The pixels that it may touch.</summary>
    public SKRectI Extent;

    /// <summary>For a clip: how many steps later it ends.</summary>
    public int Length;

    public float Radius;
    public Picture? Picture;
    public SKColorFilter? Filter;

    /// <summary>The piece of the image that shows, or the rectangle.</summary>
    public SKRect Piece;

    public bool IsWhole;
    public Matrix3x2 Matrix;

    /// <summary>Nothing shines through between its edges, which are level and upright.</summary>
    public readonly bool IsOpaque =>
        Color.Alpha == 255 && Matrix is { M12: 0, M21: 0 } && (Act == Act.Rect || Act == Act.Image && Picture!.IsOpaque);

    public readonly ulong Fingerprint()
    {
        var hash = Mix((ulong)(Picture?.Id ?? 0), (uint)Color | (ulong)Act << 32);
        hash = Mix(hash, Bits(Matrix.M11, Matrix.M12));
        hash = Mix(hash, Bits(Matrix.M21, Matrix.M22));
        hash = Mix(hash, Bits(Matrix.M31, Matrix.M32));
        hash = Mix(hash, Bits(Piece.Left, Piece.Top));
        return Mix(hash, Bits(Piece.Right, Piece.Bottom) + (ulong)Radius);
    }

    static ulong Bits(float a, float b) => (ulong)BitConverter.SingleToUInt32Bits(a) << 32 | BitConverter.SingleToUInt32Bits(b);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static ulong Mix(ulong hash, ulong value) => BitOperations.RotateLeft((hash ^ value) * 0x9E3779B97F4A7C15, 29);
}

/// <summary>All steps of one frame. Recorded once, then drawn by as many threads as there are.</summary>
sealed class Frame
{
    Step[] steps = new Step[1024];

    public int Count { get; private set; }

    public ReadOnlySpan<Step> Steps => steps.AsSpan(0, Count);

    /// <summary>Differs for two frames that look different.</summary>
    public ulong Fingerprint()
    {
        var hash = 1ul;
        foreach (ref readonly var step in Steps)
            hash = Step.Mix(hash, step.Fingerprint());
        return hash;
    }

    public void Clear() => Count = 0;

    public ref Step Add()
    {
        if (Count == steps.Length)
            Array.Resize(ref steps, steps.Length * 2);
        ref var step = ref steps[Count++];
        step = default;
        return ref step;
    }

    public ref Step this[int index] => ref steps[index];
}
