using System.Numerics;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>A picture of an atlas, or one of its own.</summary>
public sealed class Sprite : IPictured
{
    /// <summary>The last level has a thirty-second of the pixels along each side.</summary>
    const int Levels = 6;

    /// <summary>A level may be drawn this much larger than it is before the next finer one is taken.</summary>
    const float Stretch = 1.02f;

    readonly PackedPixels? packed;

    /// <summary>The visible piece in its own pixels, and then each half as wide and high as the one before.</summary>
    readonly Picture?[] levels = new Picture?[Levels];

    readonly Vector2 offset;
    bool isPreparing;
    int lastSeen = int.MinValue;

    internal Sprite(string name, SKImage image)
    {
        Name = name;
        levels[0] = new Picture(image, Vector2.Zero);
        PixelSize = Size = new Vector2(image.Width, image.Height);
    }

    internal Sprite(AtlasSprite entry)
    {
        (Name, Size, Slices, PixelSize, offset, packed) =
            (entry.Name, entry.Size, entry.Slices, entry.PixelSize, entry.Offset, entry.Visible);
        Pivot = new Vector2(entry.Anchor.X / Size.X, 1 - entry.Anchor.Y / Size.Y);
    }

    public string Name { get; }

    /// <summary>Full size in interface units, empty borders included.</summary>
    public Vector2 Size { get; }

    /// <summary>The point that lies on the object's origin, as a share of the size from the lower left corner.</summary>
    public Vector2 Pivot { get; } = new(0.5f, 0.5f);

    /// <summary>What the sprite covers in its own size, seen from its pivot.</summary>
    internal Area Area => new(-Size.X * Pivot.X, -Size.Y * Pivot.Y, Size.X, Size.Y);

    /// <summary>Borders, in interface units, that keep their size when the sprite is stretched.</summary>
    public Insets Slices { get; }

    /// <summary>Size of the whole picture in the pixels of its first level.</summary>
    internal Vector2 PixelSize { get; }

    internal SlicedSprite Sliced => field ??= new SlicedSprite(this);

    Insets IPictured.Margins(Vector2 size) => default;

    void IPictured.Paint(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint();
        Paint(canvas, new SKRect(0, 0, size.X, size.Y), paint);
    }

    /// <summary>The coarsest level that has enough pixels for a box of some size on the output.</summary>
    internal int LevelFor(Vector2 pixels)
    {
        var scale = MathF.Max(pixels.X / PixelSize.X, pixels.Y / PixelSize.Y);
        var level = 0;
        while (level < Levels - 1 && scale * (2 << level) <= Stretch)
            level++;
        return level;
    }

    /// <summary>The picture of a level. It is unpacked when it is needed, and may be dropped when it was not for a while.</summary>
    internal Picture PictureOf(int level)
    {
        if (levels[level] is not { IsDropped: false } picture)
            levels[level] = picture = Pictures.Keep(MakeLevel(level));
        picture.LastUsed = Pictures.Frame;
        return picture;
    }

    /// <summary>Unpacks a level on another thread, so that no frame has to wait when the sprite comes into view.</summary>
    internal void Prepare(int level)
    {
        if (levels[level] is { IsDropped: false } ready)
            ready.LastUsed = Pictures.Frame;
        else if (Pictures.Bytes < Pictures.Budget)
            StartPreparing(level);
    }

    /// <summary>Notes that the sprite shows in this frame. True when it did not in the one before.</summary>
    internal bool ComesIntoView()
    {
        var isNew = lastSeen < Pictures.Frame - 1;
        lastSeen = Pictures.Frame;
        return isNew;
    }

    /// <summary>Nothing that is unpacked can stand in for a level.</summary>
    internal bool Lacks(int level) => packed is not null && !IsReady(level) && !IsReady(level - 1) && !IsReady(level + 1);

    /// <summary>Unpacks levels on all processors at once: after a jump of the camera a whole screen of them is due.</summary>
    internal static void UnpackTogether(List<(Sprite Sprite, int Level)> due)
    {
        var pictures = new Picture?[due.Count];
        Parallel.For(0, due.Count, i =>
        {
            try
            {
                pictures[i] = due[i].Sprite.Unpack(due[i].Level);
            }
            catch (InvalidDataException)
            {
                // A damaged sprite is reported when it is drawn.
            }
        });
        foreach (var ((sprite, level), picture) in due.Zip(pictures))
            if (picture is not null)
                sprite.levels[level] = Pictures.Keep(picture);
    }

    /// <summary>A level, or its neighbour while it is being unpacked: in a zoom all sprites change their level in one frame.</summary>
    internal int NearestReady(int level)
    {
        if (packed is null || IsReady(level) || !IsReady(level - 1) && !IsReady(level + 1))
            return level;
        StartPreparing(level);
        return IsReady(level - 1) ? level - 1 : level + 1;
    }

    /// <summary>True while no level is there; the one that is asked for is then unpacked on another thread.</summary>
    internal bool IsUnderWay(int level)
    {
        if (packed is null || Array.Exists(levels, static picture => picture is { IsDropped: false }))
            return false;
        StartPreparing(level);
        return true;
    }

    bool IsReady(int level) => level is >= 0 and < Levels && levels[level] is { IsDropped: false };

    void StartPreparing(int level)
    {
        if (packed is not null && !isPreparing && Pictures.MayPrepare)
            UnpackInBackground(level);
    }

    void UnpackInBackground(int level)
    {
        isPreparing = true;
        Pictures.Prepare(() => Unpack(level), picture =>
        {
            isPreparing = false;
            if (IsReady(level))
                picture.Drop();
            else
                levels[level] = Pictures.Keep(picture);
        });
    }

    Picture MakeLevel(int level) =>
        level > 0 && levels[level - 1] is { IsDropped: false } finer ? Halving.Of(finer)
        : packed is null ? Halving.Of(PictureOf(level - 1))
        : Unpack(level);

    Picture Unpack(int level)
    {
        var picture = new Picture(packed!.Unpack(), offset);
        for (; level > 0; level--)
        {
            var finer = picture;
            picture = Halving.Of(finer);
            finer.Drop();
        }
        return picture;
    }

    /// <summary>Draws the whole picture, empty borders included, into a box; y down.</summary>
    internal void Paint(SKCanvas canvas, SKRect box, SKPaint paint)
    {
        var to = canvas.TotalMatrix;
        var level = LevelFor(new Vector2(
            box.Width * new Vector2(to.ScaleX, to.SkewY).Length(), box.Height * new Vector2(to.SkewX, to.ScaleY).Length()));
        var picture = PictureOf(level);
        var (x, y) = (box.Width / PixelSize.X * (1 << level), box.Height / PixelSize.Y * (1 << level));
        var piece = SKRect.Create(box.Left + picture.Offset.X * x, box.Top + picture.Offset.Y * y, picture.Width * x, picture.Height * y);
        // Tiles stand on whole pixels: each must fill its last ones, or the ground shows between them.
        if (picture.IsOpaque && to is { SkewX: 0, SkewY: 0 } && to.TryInvert(out var back))
            piece = back.MapRect(SKRectI.Ceiling(SKRect.Inflate(to.MapRect(piece), -0.01f, -0.01f), outwards: true));
        canvas.DrawImage(picture.Image, piece, new SKSamplingOptions(SKFilterMode.Linear), paint);
    }

    /// <summary>Lets go of the unpacked pixels soon, unless the sprite still shows.</summary>
    public void Unload()
    {
        foreach (var picture in levels)
            picture?.LastUsed = int.MinValue;
    }

    /// <summary>Unpacks the pixels once, to see that they are whole.</summary>
    /// <exception cref="InvalidDataException">They are damaged.</exception>
    public void Verify() => packed?.Unpack().Dispose();

    /// <summary>Makes a sprite from a PNG or JPEG file; null when the bytes are no picture, or one with too many pixels.</summary>
    public static Sprite? Decode(ReadOnlySpan<byte> file, string name = "", int mostPixels = int.MaxValue)
    {
        using var encoded = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(encoded);
        if (codec is null || (long)codec.Info.Width * codec.Info.Height > mostPixels)
            return null;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Bgra8888, SKAlphaType.Premul);
        using var pixels = SKData.Create(info.BytesSize);
        return codec.GetPixels(info, pixels.Data) == SKCodecResult.Success
            ? new Sprite(name, SKImage.FromPixels(info, pixels, info.RowBytes))
            : null;
    }
}

/// <summary>Distances from the edges of a rectangle, in interface units.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom);
