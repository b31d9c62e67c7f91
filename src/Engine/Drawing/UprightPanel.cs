using System.Numerics;
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>
/// Short cuts for painting a large upright panel into empty memory. Skia takes longer than a frame for a window's panel, and
/// as long again for the dimming behind it.
/// </summary>
static unsafe class UprightPanel
{
    /// <summary>Fewer equal columns don't pay for painting twice.</summary>
    const int FewestColumns = 64;

    const int Shades = 1024;

    public static void Paint(SKSurface surface, Vector2 size, PanelStyle style)
    {
        using var memory = surface.PeekPixels();
        var (canvas, pixels) = (surface.Canvas, new Pixels(memory.GetPixels(), memory.RowBytes));
        var box = canvas.TotalMatrix.MapRect(SKRect.Create(size.X, size.Y));
        var end = PanelArtist.EndWidth(size, style) * canvas.TotalMatrix.ScaleX + 2;
        var (from, to) = ((int)(box.Left + end), (int)(box.Right - end));
        if (IsBackdrop(style) && SKRectI.Round(box) == memory.Rect)
            FillRadial(pixels, memory.Width, memory.Height, style.Layers[0].Fill);
        else if (to - from < FewestColumns || to > memory.Width || Array.Exists(style.Layers, static layer => layer.IsRadial))
            PanelArtist.Paint(canvas, size, style);
        else
        {
            // Between its two ends all columns of a panel are the same.
            PaintColumns(canvas, 0, from + 1, size, style);
            PaintColumns(canvas, to, memory.Width, size, style);
            for (var y = 0; y < memory.Height; y++)
                new Span<uint>(pixels.At(from, y), to - from).Fill(*pixels.At(from, y));
        }
    }

    /// <summary>Nothing but colours that run from the middle to the corners.</summary>
    static bool IsBackdrop(PanelStyle style) =>
        style is { Sink: 0, Layers: [{ IsRadial: true, Fill.Length: > 1, Height: 0, Radius: 0, Line.Size: 0, Inner.Down: 0 } layer] }
        && layer.Inset == default;

    static void PaintColumns(SKCanvas canvas, int from, int to, Vector2 size, PanelStyle style)
    {
        var (outside, matrix) = (canvas.Save(), canvas.TotalMatrix);
        canvas.ResetMatrix();
        canvas.ClipRect(new SKRect(from, 0, to, short.MaxValue));
        canvas.SetMatrix(in matrix);
        PanelArtist.Paint(canvas, size, style);
        canvas.RestoreToCount(outside);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void FillRadial(Pixels pixels, int width, int height, Color[] colors)
    {
        var shades = stackalloc uint[Shades + 1];
        for (var i = 0; i <= Shades; i++)
        {
            var place = i * (colors.Length - 1f) / Shades;
            var before = Math.Min((int)place, colors.Length - 2);
            var color = Color.Mix(colors[before], colors[before + 1], place - before);
            shades[i] = (uint)(color * new Color(color.A, color.A, color.A)).ToSkia();
        }
        var middle = new Vector2(width - 1, height - 1) / 2;
        var shadesPerPixel = 2 * Shades / new Vector2(width, height).Length();
        for (var y = 0; y < (height + 1) / 2; y++)
        {
            var row = pixels.At(0, y);
            for (var x = 0; x < (width + 1) / 2; x++)
                row[x] = row[width - 1 - x] = shades[(int)(Vector2.Distance(new(x, y), middle) * shadesPerPixel + 0.5f)];
            new Span<uint>(row, width).CopyTo(new Span<uint>(pixels.At(0, height - 1 - y), width));
        }
    }
}
