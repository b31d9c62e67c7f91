using System.Numerics;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>Something that is drawn once for each size in which it shows; the picture is kept.</summary>
interface IPictured
{
    /// <summary>How far the drawing reaches beyond its box.</summary>
    Insets Margins(Vector2 size);

    /// <summary>Draws in interface units from the upper left corner of a box, y down.</summary>
    void Paint(SKCanvas canvas, Vector2 size);

    /// <summary>True when painting reads nothing that the main thread may change meanwhile.</summary>
    bool IsForAnyThread => false;
}

/// <summary>How a box shows: where one unit to the right and one unit down lead on the output, in pixels.</summary>
readonly record struct Shape(float RightX, float RightY, float DownX, float DownY)
{
    public static Shape Upright(Vector2 scale) => new(scale.X, 0, 0, scale.Y);

    public bool IsStraight => RightY == 0 && DownX == 0;

    public Vector2 Map(float x, float y) => new(x * RightX + y * DownX, x * RightY + y * DownY);

    /// <summary>Sums of many small places leave dust in a shape; the same shape must give the same picture.</summary>
    public Shape Clean() => new(Clean(RightX), Clean(RightY), Clean(DownX), Clean(DownY));

    static float Clean(float part) => MathF.Round(part * 4096) / 4096;
}

/// <summary>An image that is ready to be drawn.</summary>
/// <param name="offset">From the box's upper left corner to the image's, in pixels.</param>
sealed class Picture(SKImage image, Vector2 offset)
{
    static int count;

    int readers;

    /// <summary>Never that of another picture, as the address of a dropped one may be.</summary>
    public int Id { get; } = Interlocked.Increment(ref count);

    public SKImage Image => image;
    public Vector2 Offset => offset;
    public int Width { get; } = image.Width;
    public int Height { get; } = image.Height;
    public Pixels Pixels { get; } = Pixels.Of(image);
    public bool IsOpaque { get; } = image.AlphaType == SKAlphaType.Opaque || HasNoHoles(Pixels.Of(image), image.Width, image.Height);
    public long Bytes => 4L * Width * Height;
    public int LastUsed { get; set; }
    public bool IsDropped { get; private set; }

    /// <summary>Lets go of the pixels, as soon as no other thread reads them.</summary>
    public void Drop()
    {
        IsDropped = true;
        if (readers == 0)
            image.Dispose();
    }

    /// <summary>Another thread begins to read the pixels. It is told, and ends, on the main thread.</summary>
    public void Lend() => readers++;

    public void TakeBack()
    {
        readers--;
        if (IsDropped)
            Drop();
    }

    static unsafe bool HasNoHoles(Pixels pixels, int width, int height)
    {
        for (var y = 0; y < height; y++)
            if (pixels.Address == 0 || new ReadOnlySpan<uint>(pixels.At(0, y), width).ContainsAnyInRange(0u, 0xFEFFFFFF))
                return false;
        return true;
    }
}

/// <summary>
/// The pictures that were drawn or unpacked. What stands still has one exactly as it shows, in size, turn and tint: it is
/// sharp and by far the fastest to draw. While other threads make it, another one that is there already stands in.
/// </summary>
public static class Pictures
{
    const int FramesKept = 1800;
    const long MostBudget = 512 << 20;

    readonly record struct Key(IPictured Source, Vector2 Size, Shape Shape, uint Tint);

    static readonly Dictionary<Key, Picture> byLook = [];
    static readonly List<Picture> all = [];
    static readonly HashSet<Key> ordered = [];

    static int windowPixels;
    static bool hasGrown;

    /// <summary>
    /// Bytes beyond which the pictures that were not used for the longest time are dropped. Those that show always stay. A
    /// larger window needs more: what shows in it, and the sprites from which the next zoom is made.
    /// </summary>
    public static long Budget => Math.Min(MostBudget, Room.Least + Room.PerPixel * windowPixels);

    internal static (long Least, long PerPixel) Room { get; set; } = (8 << 20, 100);

    public static long Bytes { get; private set; }

    /// <summary>Counts the frames that were drawn, by whatever renderer.</summary>
    internal static int Frame { get; private set; }

    /// <summary>False when memory is short, so that what can do without a new picture should wait.</summary>
    internal static bool HasRoom => Bytes < Budget;

    /// <param name="pixels">Of the window; null for a picture that is taken between two frames of it.</param>
    internal static void NextFrame(int? pixels)
    {
        windowPixels = pixels ?? windowPixels;
        Workshop.HandOver();
        if (Bytes >= Budget && hasGrown || Frame % 32 == 0)
            Trim();
        hasGrown = false;
        Frame++;
    }

    /// <summary>Drops all pictures, as if nothing had been drawn yet.</summary>
    internal static void Clear()
    {
        Workshop.Finish();
        all.ForEach(static picture => picture.Drop());
        all.Clear();
        byLook.Clear();
        (Bytes, Frame, windowPixels) = (0, 0, 0);
    }

    static void Trim()
    {
        // Not much at once, which would take time.
        var goal = Bytes >= Budget ? Budget / 16 * 15 : Budget;
        all.Sort(static (a, b) => b.LastUsed.CompareTo(a.LastUsed));
        var count = all.Count;
        while (all is [.., var oldest] && oldest.LastUsed < (Bytes > goal ? Frame : Frame - FramesKept))
        {
            Bytes -= oldest.Bytes;
            oldest.Drop();
            all.RemoveAt(all.Count - 1);
        }
        if (all.Count < count)
            foreach (var (key, picture) in byLook)
                if (picture.IsDropped)
                    byLook.Remove(key);
    }

    /// <summary>Counts a new picture against the budget. Its holder makes it again when it finds it dropped.</summary>
    internal static Picture Keep(Picture picture)
    {
        all.Add(picture);
        picture.LastUsed = Frame;
        Bytes += picture.Bytes;
        hasGrown = true;
        return picture;
    }

    /// <summary>The picture of a box exactly as it shows, if there is one.</summary>
    internal static Picture? Find(IPictured source, Vector2 size, in Shape shape, uint tint)
    {
        if (!byLook.TryGetValue(new Key(source, size, shape.Clean(), tint), out var picture))
            return null;
        picture.LastUsed = Frame;
        return picture;
    }

    internal static Picture Make(IPictured source, Vector2 size, in Shape shape, uint tint)
    {
        var key = new Key(source, size, shape.Clean(), tint);
        return byLook[key] = Keep(Draw(key, source.Paint, Tints.Filter(tint)));
    }

    /// <summary>Lets another thread make a picture that can be waited for. False when only the main thread can make it.</summary>
    internal static bool Order(IPictured source, Vector2 size, in Shape shape, uint tint)
    {
        if (source.IsForAnyThread)
            Order(new Key(source, size, shape.Clean(), tint), source.Paint, null);
        return source.IsForAnyThread;
    }

    /// <summary>Lets another thread bring a level of a sprite into the shape in which it shows.</summary>
    internal static void Order(Sprite sprite, int level, Vector2 size, in Shape shape, uint tint)
    {
        var picture = sprite.PictureOf(level);
        Order(new Key(sprite, size, shape.Clean(), tint), (canvas, box) =>
        {
            using var paint = new SKPaint();
            sprite.Paint(canvas, SKRect.Create(box.X, box.Y), paint, picture, level);
        }, picture);
    }

    static void Order(Key key, Action<SKCanvas, Vector2> paint, Picture? read)
    {
        if (!Workshop.HasTime || !ordered.Add(key))
            return;
        var filter = Tints.Filter(key.Tint);
        Workshop.Make(() => Draw(key, paint, filter), picture =>
        {
            ordered.Remove(key);
            if (picture is not null && byLook.TryAdd(key, picture))
                Keep(picture);
            else
                picture?.Drop();
        }, read);
    }

    static Picture Draw(in Key key, Action<SKCanvas, Vector2> paint, SKColorFilter? filter)
    {
        var (size, shape) = (key.Size, key.Shape);
        var margins = key.Source.Margins(size);
        var (left, top, right, bottom) = (-margins.Left, -margins.Top, size.X + margins.Right, size.Y + margins.Bottom);
        var (a, b, c, d) = (shape.Map(left, top), shape.Map(right, top), shape.Map(left, bottom), shape.Map(right, bottom));
        var from = Whole(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)) + new Vector2(0.01f), up: false);
        var to = Whole(Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)) - new Vector2(0.01f), up: true);
        var extent = Vector2.Clamp(to - from, Vector2.One, new Vector2(8192));
        var info = new SKImageInfo((int)extent.X, (int)extent.Y, SKColorType.Bgra8888, SKAlphaType.Premul);
        using var memory = PixelMemory.TakeClear(info.BytesSize);
        using var surface = SKSurface.Create(info, memory.Data, info.RowBytes);
        var canvas = surface.Canvas;
        var matrix = new SKMatrix(shape.RightX, shape.DownX, -from.X, shape.RightY, shape.DownY, -from.Y, 0, 0, 1);
        canvas.SetMatrix(in matrix);
        if (filter is null && key.Source is PanelStyle panel && shape is { IsStraight: true, RightX: > 0, DownY: > 0 })
            UprightPanel.Paint(surface, size, panel);
        else if (filter is null)
            paint(canvas, size);
        else
        {
            using var layer = new SKPaint { ColorFilter = filter };
            canvas.SaveLayer(layer);
            paint(canvas, size);
            canvas.Restore();
        }
        return new Picture(SKImage.FromPixels(info, memory, info.RowBytes), from);
    }

    static Vector2 Whole(Vector2 point, bool up) => up
        ? new Vector2(MathF.Ceiling(point.X), MathF.Ceiling(point.Y))
        : new Vector2(MathF.Floor(point.X), MathF.Floor(point.Y));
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
