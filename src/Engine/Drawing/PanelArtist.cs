/*
 * Draws the layers of a style back to front on a Skia canvas and tells how far the result reaches
 * beyond its box. The picture is sized from Margins before Paint runs, so whatever Paint draws
 * further out must be counted there too, or it is cut off. Both get a layer's rectangle from Box,
 * in the panel's units. One SKPaint serves all steps: each sets its own colour and takes its mask
 * filter or shader off again, as the next step would otherwise inherit it.
 */
using System.Numerics;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>Draws the layers of a panel style in a box.</summary>
static class PanelArtist
{
    public static void Paint(SKCanvas canvas, Vector2 size, PanelStyle style)
    {
        using var paint = new SKPaint { IsAntialias = true };
        // The shift stays on the canvas after the return; Margins makes up for it by moving its
        // top and bottom by the same Sink.
        canvas.Translate(0, style.Sink);
        foreach (var layer in style.Layers)
            Paint(canvas, size, layer, paint);
    }

    /// <summary>How far the layers reach beyond the box.</summary>
    public static Insets Margins(Vector2 size, PanelStyle style)
    {
        var (left, top, right, bottom) = (0f, 0f, 0f, 0f);
        foreach (var layer in style.Layers)
        {
            var box = Box(size, layer);
            Include(box, layer.Border.Size);
            Include(Lower(box, layer.Lip.Size), layer.Border.Size);
            // A Gaussian blur has all but faded three sigmas out. With Down 4 and Sigma 2, a box
            // that fills the panel needs 6 - 4 = 2 units above and 4 + 6 = 10 below.
            Include(Lower(box, layer.Shadow.Down), layer.Shadow.Sigma * 3);
            Include(Lower(box, layer.Glow.Down), layer.Glow.Sigma * 3);
        }
        return new Insets(left, top - style.Sink, right, bottom + style.Sink);

        void Include(SKRect box, float around)
        {
            left = MathF.Max(left, around - box.Left);
            top = MathF.Max(top, around - box.Top);
            right = MathF.Max(right, box.Right + around - size.X);
            bottom = MathF.Max(bottom, box.Bottom + around - size.Y);
        }
    }

    /// <summary>How far corners and their soft edges reach into the box from its left and right edge.</summary>
    public static float EndWidth(Vector2 size, PanelStyle style) => style.Layers.Select(layer =>
        MathF.Max(layer.Inset.Left, layer.Inset.Right) + Radius(size, layer)
        + 3 * MathF.Max(layer.Inner.Sigma, MathF.Max(layer.Shadow.Sigma, layer.Glow.Sigma))).Append(0).Max();

    /// <summary>
    /// A radius of 0.5 on a panel 40 high gives 20, even where the layer itself is lower; exactly 1
    /// is already one unit.
    /// </summary>
    static float Radius(Vector2 size, PanelLayer layer) => layer.Radius < 1 ? layer.Radius * size.Y : layer.Radius;

    static void Paint(SKCanvas canvas, Vector2 size, PanelLayer layer, SKPaint paint)
    {
        var box = Box(size, layer);
        if (box.Width <= 0 || box.Height <= 0)
            return;
        var radius = Radius(size, layer);
        PaintBlur(canvas, box, radius, layer.Glow, paint);
        PaintBlur(canvas, box, radius, layer.Shadow, paint);
        if (layer.Border.Size > 0)
        {
            // The border is a whole filled shape, not a stroke: the filling covers its middle, and
            // lets it show through where it is translucent. Adding the size to the radius keeps
            // both corners around one centre.
            using var border = Round(Grow(box, layer.Border.Size), radius + layer.Border.Size);
            PaintBand(canvas, border, layer.Lip, paint);
            paint.Color = layer.Border.Color.ToSkia();
            canvas.DrawRoundRect(border, paint);
        }
        using var shape = Round(box, radius);
        // With a border, the lip has already been drawn from the larger shape, below the border.
        if (layer.Border.Size <= 0)
            PaintBand(canvas, shape, layer.Lip, paint);
        PaintFill(canvas, shape, layer, paint);
        PaintInside(canvas, box, radius, shape, layer.Inner, paint);
        PaintInside(canvas, box, radius, shape, new Blur(layer.Line.Size, 0, layer.Line.Color), paint);
    }

    static SKRect Box(Vector2 size, PanelLayer layer)
    {
        var inset = layer.Inset;
        // A height wins over the bottom inset: on a panel 40 high, a top inset of 2 and a height
        // of 0.5 end at 2 + 20 = 22.
        var bottom = layer.Height > 0 ? inset.Top + layer.Height * size.Y : size.Y - inset.Bottom;
        return new SKRect(inset.Left, inset.Top, size.X - inset.Right, bottom);
    }

    static void PaintBlur(SKCanvas canvas, SKRect box, float radius, Blur blur, SKPaint paint)
    {
        if (blur.Sigma <= 0)
            return;
        using var filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur.Sigma);
        using var shape = Round(Lower(box, blur.Down), radius);
        paint.MaskFilter = filter;
        paint.Color = blur.Color.ToSkia();
        canvas.DrawRoundRect(shape, paint);
        paint.MaskFilter = null;
    }

    /// <summary>The side of a thick thing: its own shape, lower.</summary>
    static void PaintBand(SKCanvas canvas, SKRoundRect shape, Band lip, SKPaint paint)
    {
        if (lip.Size <= 0)
            return;
        using var lower = new SKRoundRect(shape);
        lower.Offset(0, lip.Size);
        paint.Color = lip.Color.ToSkia();
        canvas.DrawRoundRect(lower, paint);
    }

    static void PaintFill(SKCanvas canvas, SKRoundRect shape, PanelLayer layer, SKPaint paint)
    {
        if (layer.Fill.Length == 0)
            return;
        paint.Color = layer.Fill[0].ToSkia();
        if (layer.Fill.Length > 1)
        {
            var colors = Array.ConvertAll(layer.Fill, color => color.ToSkia());
            var box = shape.Rect;
            // Skia multiplies a shader by the paint's alpha, so the first colour's alpha would
            // thin the whole gradient.
            paint.Color = SKColors.White;
            paint.Shader = layer.IsRadial
                ? SKShader.CreateRadialGradient(new SKPoint(box.MidX, box.MidY), new Vector2(box.Width, box.Height).Length() / 2,
                    colors, SKShaderTileMode.Clamp)
                : SKShader.CreateLinearGradient(new SKPoint(0, box.Top), new SKPoint(0, box.Bottom), colors, SKShaderTileMode.Clamp);
        }
        canvas.DrawRoundRect(shape, paint);
        paint.Shader?.Dispose();
        paint.Shader = null;
    }

    /// <summary>What the shape shows above its own copy that lies a little lower; below it for a line at the lower edge.</summary>
    static void PaintInside(SKCanvas canvas, SKRect box, float radius, SKRoundRect shape, Blur line, SKPaint paint)
    {
        if (line.Down == 0)
            return;
        using var copy = Round(Lower(box, line.Down), radius);
        // The outer edge lies so far out that its own blur does not reach the clip, and only the
        // copy's edge shows. With Down 2 and Sigma 1 it is 2 + 3 + 1 = 6 units away.
        using var around = new SKRoundRect(Grow(box, MathF.Abs(line.Down) + line.Sigma * 3 + 1));
        using var filter = line.Sigma > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, line.Sigma) : null;
        canvas.Save();
        canvas.ClipRoundRect(shape, SKClipOperation.Intersect, true);
        paint.Color = line.Color.ToSkia();
        paint.MaskFilter = filter;
        canvas.DrawRoundRectDifference(around, copy, paint);
        paint.MaskFilter = null;
        canvas.Restore();
    }

    static SKRoundRect Round(SKRect box, float radius) => new(box, radius);
    static SKRect Lower(SKRect box, float by) => new(box.Left, box.Top + by, box.Right, box.Bottom + by);
    static SKRect Grow(SKRect box, float by) => new(box.Left - by, box.Top - by, box.Right + by, box.Bottom + by);
}
