/*
 * Adds drawing and colour helpers to SkiaSharp's canvas and colours and to XML elements. Fill,
 * Stroke and Dab take their paint from Paint and dispose it after one draw; Glow builds its own,
 * as it needs a gradient.
 */
using System.Xml.Linq;
using SkiaSharp;

namespace Dwellory.Content.Hill;

/// <summary>The few strokes that the land is painted with.</summary>
static class Brush
{
    /// <summary>Every shadow is plum, never black.</summary>
    public static readonly SKColor Shade = SKColor.Parse("#3A143A");

    public static void Fill(this SKCanvas canvas, SKPath shape, SKColor color, float blur = 0)
    {
        using var paint = Paint(color, blur);
        canvas.DrawPath(shape, paint);
    }

    public static void Stroke(this SKCanvas canvas, SKPath line, SKColor color, float width)
    {
        using var paint = Paint(color, 0);
        (paint.IsStroke, paint.StrokeWidth, paint.StrokeCap, paint.StrokeJoin) = (true, width, SKStrokeCap.Round,
            SKStrokeJoin.Round);
        canvas.DrawPath(line, paint);
    }

    /// <summary>
    /// Across and down are radii, so the oval is twice as wide and high as these numbers.
    /// </summary>
    public static void Dab(this SKCanvas canvas, SKPoint at, float across, float down, SKColor color)
    {
        using var paint = Paint(color, 0);
        canvas.DrawOval(at, new SKSize(across, down), paint);
    }

    /// <summary>A flat spot of colour that fades towards its edge.</summary>
    public static void Glow(this SKCanvas canvas, SKPoint at, float across, SKColor color)
    {
        using var paint = new SKPaint();
        // The gradient is made round the origin, then squashed to 0.42 of its height and moved to
        // the spot, so it ends just at the oval's edge. Alpha 200 falls to 100 halfway out and to
        // 0 at the rim.
        paint.Shader = SKShader.CreateRadialGradient(default, across,
            [color, color.WithAlpha((byte)(color.Alpha / 2)), color.WithAlpha(0)], null,
            SKShaderTileMode.Clamp, SKMatrix.CreateScaleTranslation(1, 0.42f, at.X, at.Y));
        canvas.DrawOval(at, new SKSize(across, across * 0.42f), paint);
    }

    /// <summary>
    /// Alpha stays that of the first colour. A share of 0.25 takes a channel from 100 towards 200
    /// as far as 125.
    /// </summary>
    public static SKColor Mix(this SKColor from, SKColor to, float share) => new(
        (byte)float.Lerp(from.Red, to.Red, share), (byte)float.Lerp(from.Green, to.Green, share),
            (byte)float.Lerp(from.Blue, to.Blue, share), from.Alpha);

    /// <summary>
    /// Replaces the alpha instead of multiplying it: 0.5 gives 127, however thin the colour was
    /// before.
    /// </summary>
    public static SKColor Thin(this SKColor color, float share) => color.WithAlpha((byte)(255 * share));

    /// <summary>The colours that an attribute names, or those that hold without it.</summary>
    public static SKColor[] Colors(this XElement element, string attribute, string otherwise) =>
    [
        .. ((string?)element.Attribute(attribute) ?? otherwise).Split(' ').Select(word =>
            SKColor.TryParse(word, out var color) ? color : throw element.Wrong($"\"{word}\" is no colour.", "Write #RRGGBB.")),
    ];

    static SKPaint Paint(SKColor color, float blur) =>
        new()
        {
            Color = color, IsAntialias = true, MaskFilter = blur > 0
            ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur)
            : null
        };
}
