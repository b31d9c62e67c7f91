using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>Something that is drawn once for each size in which it shows; the picture is kept.</summary>
interface IPictured
{
    /// <summary>How far the drawing reaches beyond its box.</summary>
    Insets Margins(Vector2 size);

    /// <summary>Draws in interface units from the upper left corner of a box, y down.</summary>
    /// <param name="variant">What else the picture hangs on, such as how much of a ring is filled.</param>
    void Paint(SKCanvas canvas, Vector2 size, int variant);
}

/// <param name="Offset">From the box's upper left corner to the image's, in pixels.</param>
/// <param name="Scale">Pixels in one unit; negative for a mirrored picture.</param>
sealed record Picture(SKImage Image, Vector2 Offset, Vector2 Scale)
{
    public int LastUsed { get; set; }
}

/// <summary>
/// The pictures that were drawn. What stands still shows in exactly its size and tint, which is sharp and by far the
/// fastest to draw; what changes from frame to frame shows by a picture that is there already.
/// </summary>
static class Pictures
{
    const int FramesKept = 600;

    readonly record struct Key(IPictured Source, Vector2 Size, Vector2 Scale, uint Tint, int Variant);

    static readonly Dictionary<Key, Picture> kept = [];
    static readonly Dictionary<Key, int> missed = [];
    static int frame;

    public static void NextFrame()
    {
        if (++frame % 64 != 0)
            return;
        foreach (var (key, picture) in kept)
            if (picture.LastUsed < frame - FramesKept)
            {
                kept.Remove(key);
                picture.Image.Dispose();
            }
        foreach (var (key, when) in missed)
            if (when < frame - 1)
                missed.Remove(key);
    }

    /// <summary>The picture in this size and tint. Null while either changes, unless it must be.</summary>
    public static Picture? Find(IPictured source, Vector2 size, Vector2 scale, uint tint, int variant, bool must)
    {
        var key = new Key(source, size, Even(scale), tint, variant);
        if (kept.TryGetValue(key, out var picture))
        {
            picture.LastUsed = frame;
            return picture;
        }
        if (!must)
        {
            ref var last = ref CollectionsMarshal.GetValueRefOrAddDefault(missed, key, out var known);
            var isSteady = known && last == frame - 1;
            last = frame;
            if (!isSteady)
                return null;
        }
        picture = Draw(key);
        picture.LastUsed = frame;
        return kept[key] = picture;
    }

    /// <summary>Sums of many small places leave dust in a scale; the same size must give the same picture.</summary>
    static Vector2 Even(Vector2 scale) => new(MathF.Round(scale.X * 512) / 512, MathF.Round(scale.Y * 512) / 512);

    static Picture Draw(Key key)
    {
        var (size, scale) = (key.Size, key.Scale);
        var margins = key.Source.Margins(size);
        var (left, right) = Span(-margins.Left * scale.X, (size.X + margins.Right) * scale.X);
        var (top, bottom) = Span(-margins.Top * scale.Y, (size.Y + margins.Bottom) * scale.Y);
        var info = new SKImageInfo(Math.Clamp(right - left, 1, 4096), Math.Clamp(bottom - top, 1, 4096), SKColorType.Bgra8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info);
        var canvas = surface.Canvas;
        canvas.Translate(-left, -top);
        canvas.Scale(scale.X, scale.Y);
        if (key.Tint == Tints.None)
            key.Source.Paint(canvas, size, key.Variant);
        else
        {
            using var paint = new SKPaint { ColorFilter = Tints.Filter(key.Tint) };
            canvas.SaveLayer(paint);
            key.Source.Paint(canvas, size, key.Variant);
            canvas.Restore();
        }
        return new Picture(surface.Snapshot(), new Vector2(left, top), scale);
    }

    static (int From, int To) Span(float a, float b) => ((int)MathF.Floor(MathF.Min(a, b) + 0.01f), (int)MathF.Ceiling(MathF.Max(a, b) - 0.01f));
}

/// <summary>Colours that multiply a picture's own, without their opacity.</summary>
static class Tints
{
    public const uint None = 0xFFFFFF;

    static readonly Dictionary<uint, SKColorFilter> filters = [];

    public static uint Of(Color color) => (uint)color.ToSkia() & 0xFFFFFF;

    public static SKColorFilter? Filter(uint tint)
    {
        if (tint == None)
            return null;
        if (filters.TryGetValue(tint, out var filter))
            return filter;
        if (filters.Count > 1000)
            filters.Clear();
        return filters[tint] = SKColorFilter.CreateBlendMode(new SKColor(tint | 0xFF000000), SKBlendMode.Modulate);
    }
}
