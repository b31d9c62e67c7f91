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

    public void Drop()
    {
        IsDropped = true;
        image.Dispose();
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
/// sharp and by far the fastest to draw. What changes from frame to frame shows by a picture that is there already.
/// </summary>
public static class Pictures
{
    const int FramesKept = 1800;
    const int PixelsPerFrame = 400_000;
    const int MostPreparing = 4;
    const int LargePanel = 100_000; // square units

    readonly record struct Key(IPictured Source, Vector2 Size, Shape Shape, uint Tint);

    static readonly Dictionary<Key, Picture> byLook = [];
    static readonly List<Picture> all = [];
    static readonly HashSet<Key> underWay = [];

    static readonly List<(Task<Picture> Work, Action<Picture> Take)> preparing = [];

    static int pixelsMade;

    static Pictures() => Machine.ReturnLargeBlocks();

    /// <summary>Bytes beyond which the pictures that were not used for the longest time are dropped. Those that show always stay.</summary>
    public static long Budget { get; set; } = 128 << 20;

    public static long Bytes { get; private set; }

    /// <summary>Counts the frames that were drawn, by whatever renderer.</summary>
    internal static int Frame { get; private set; }

    /// <summary>False when time or memory is short, so that what can do without a new picture should wait.</summary>
    internal static bool HasRoom => pixelsMade < PixelsPerFrame && Bytes < Budget;

    internal static bool MayPrepare => preparing.Count < MostPreparing;

    /// <summary>Makes a picture on another thread; it is handed over between two frames.</summary>
    internal static void Prepare(Func<Picture> make, Action<Picture> take) => preparing.Add((Task.Run(make), take));

    internal static void NextFrame()
    {
        for (var i = preparing.Count - 1; i >= 0; i--)
            if (preparing[i] is ({ IsCompleted: true } work, var take))
            {
                preparing.RemoveAt(i);
                // A damaged sprite is reported when it is drawn.
                if (work.IsCompletedSuccessfully)
                    take(work.Result);
            }
        if (Bytes >= Budget && pixelsMade > 0 || Frame % 32 == 0)
            Trim();
        pixelsMade = 0;
        Frame++;
    }

    /// <summary>Drops all pictures, as if nothing had been drawn yet.</summary>
    internal static void Clear()
    {
        SpinWait.SpinUntil(static () => preparing.TrueForAll(static job => job.Work.IsCompleted));
        NextFrame();
        all.ForEach(static picture => picture.Drop());
        all.Clear();
        byLook.Clear();
        (Bytes, pixelsMade, Frame) = (0, 0, 0);
    }

    static void Trim()
    {
        var goal = Bytes >= Budget ? Budget / 4 * 3 : Budget;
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
        pixelsMade += picture.Width * picture.Height;
        return picture;
    }

    /// <summary>The picture of a box as it shows. Null when there is none and none may be made.</summary>
    internal static Picture? Find(IPictured source, Vector2 size, in Shape shape, uint tint, bool mayMake)
    {
        var key = new Key(source, size, shape.Clean(), tint);
        if (!byLook.TryGetValue(key, out var picture))
        {
            if (!mayMake)
                return null;
            byLook[key] = picture = Keep(Draw(key));
        }
        picture.LastUsed = Frame;
        return picture;
    }

    /// <summary>True while a large panel has no picture; it is then painted on another thread.</summary>
    internal static bool IsUnderWay(PanelStyle style, Vector2 size, in Shape shape)
    {
        var key = new Key(style, size, shape.Clean(), Tints.None);
        if (size.X * size.Y < LargePanel || byLook.ContainsKey(key))
            return false;
        if (underWay.Add(key))
            Prepare(() => Draw(key), picture =>
            {
                underWay.Remove(key);
                if (byLook.TryAdd(key, picture))
                    Keep(picture);
                else
                    picture.Drop();
            });
        return true;
    }

    static Picture Draw(in Key key)
    {
        var (size, shape) = (key.Size, key.Shape);
        var margins = key.Source.Margins(size);
        var (left, top, right, bottom) = (-margins.Left, -margins.Top, size.X + margins.Right, size.Y + margins.Bottom);
        var (a, b, c, d) = (shape.Map(left, top), shape.Map(right, top), shape.Map(left, bottom), shape.Map(right, bottom));
        var from = Whole(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)) + new Vector2(0.01f), up: false);
        var to = Whole(Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)) - new Vector2(0.01f), up: true);
        var extent = Vector2.Clamp(to - from, Vector2.One, new Vector2(8192));
        using var surface = SKSurface.Create(new SKImageInfo((int)extent.X, (int)extent.Y, SKColorType.Bgra8888, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        var matrix = new SKMatrix(shape.RightX, shape.DownX, -from.X, shape.RightY, shape.DownY, -from.Y, 0, 0, 1);
        canvas.SetMatrix(in matrix);
        if (key is { Tint: Tints.None, Source: PanelStyle panel } && shape is { IsStraight: true, RightX: > 0, DownY: > 0 })
            UprightPanel.Paint(surface, size, panel);
        else if (key.Tint == Tints.None)
            key.Source.Paint(canvas, size);
        else
        {
            using var paint = new SKPaint { ColorFilter = Tints.Filter(key.Tint) };
            canvas.SaveLayer(paint);
            key.Source.Paint(canvas, size);
            canvas.Restore();
        }
        return new Picture(surface.Snapshot(), from);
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
