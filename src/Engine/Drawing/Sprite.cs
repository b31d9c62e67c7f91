using System.Numerics;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>A picture of an atlas, or one of its own.</summary>
public sealed class Sprite : IPictured
{
    /// <summary>The last level has a thirty-second of the pixels along each side.</summary>
    const int Levels = 6;

    /// <summary>This level has a sixteenth of all pixels. Whatever is unpacked leaves it behind, to stand in for any other.</summary>
    const int Coarse = 2;

    /// <summary>A level may be drawn this much larger than it is before the next finer one is taken.</summary>
    const float Stretch = 1.02f;

    readonly PackedPixels? packed;

    /// <summary>The visible piece in its own pixels, and then each half as wide and high as the one before.</summary>
    readonly Picture?[] levels = new Picture?[Levels];

    readonly Vector2 offset;
    bool isPreparing;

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
        if (!IsReady(level))
            TakeIn(Unpack(level, FinerThan(level)));
        var picture = levels[level]!;
        picture.LastUsed = Pictures.Frame;
        return picture;
    }

    /// <summary>Nothing that is unpacked can stand in for a level.</summary>
    internal bool IsBare => packed is not null && !Array.Exists(levels, static picture => picture is { IsDropped: false });

    internal bool IsReady(int level) => levels[level] is { IsDropped: false };

    /// <summary>Keeps a level, or unpacks it on another thread, so that no frame has to wait for it.</summary>
    /// <param name="isSeen">It shows already, and another level stands in for it.</param>
    internal void Prepare(int level, bool isSeen)
    {
        if (IsReady(Coarse))
            levels[Coarse]!.LastUsed = Pictures.Frame;
        if (IsReady(level))
            levels[level]!.LastUsed = Pictures.Frame;
        else if (!isPreparing && (isSeen ? Workshop.HasTime : Workshop.IsIdle && Pictures.HasRoom))
            StartPreparing(level);
    }

    /// <summary>Prepares what may come into view later: its coarse level, which will stand in for the others.</summary>
    internal void PrepareCoarse() => Prepare(Coarse, isSeen: false);

    /// <summary>Unpacks levels on all processors at once: after a jump of the camera a whole screen of them may be due.</summary>
    internal static void UnpackTogether(List<(Sprite Sprite, int Level)> due)
    {
        var unpacked = new Picture?[]?[due.Count];
        Parallel.For(0, due.Count, i =>
        {
            try
            {
                unpacked[i] = due[i].Sprite.Unpack(due[i].Level, default);
            }
            catch (InvalidDataException)
            {
                // A damaged sprite is reported when it is drawn.
            }
        });
        foreach (var ((sprite, _), made) in due.Zip(unpacked))
            sprite.TakeIn(made);
    }

    /// <summary>A level, or the nearest one that is there while it is being unpacked; all sprites of a zoom change theirs at once.</summary>
    internal int NearestReady(int level)
    {
        for (var away = 0; away < Levels; away++)
            foreach (var near in (ReadOnlySpan<int>)[level - away, level + away])
                if (near is >= 0 and < Levels && IsReady(near))
                {
                    Prepare(level, isSeen: true);
                    return near;
                }
        return level;
    }

    void StartPreparing(int level)
    {
        isPreparing = true;
        var finer = FinerThan(level);
        Workshop.Make(() => Unpack(level, finer), made =>
        {
            // One that is damaged is not tried again; it is reported when it is drawn.
            isPreparing = made is null;
            TakeIn(made);
        }, finer.Picture);
    }

    /// <summary>The next finer level that is there; without one level 0, which is still packed.</summary>
    (int Level, Picture? Picture) FinerThan(int level)
    {
        while (--level >= 0)
            if (IsReady(level))
                return (level, levels[level]);
        return default;
    }

    void TakeIn(Picture?[]? made)
    {
        for (var level = 0; level < made?.Length; level++)
            if (IsReady(level))
                made[level]?.Drop();
            else if (made[level] is { } picture)
                levels[level] = Pictures.Keep(picture);
    }

    /// <summary>Makes a level, and the coarse one on the way.</summary>
    /// <param name="from">The level to begin with.</param>
    Picture?[] Unpack(int level, (int Level, Picture? Picture) from)
    {
        var made = new Picture?[Levels];
        var picture = from.Picture ?? new Picture(packed!.Unpack(), offset);
        for (var at = from.Level; ; at++)
        {
            if (picture != from.Picture && at is Coarse || at == level)
                made[at] = picture;
            if (at >= Math.Max(level, Coarse))
                return made;
            var coarser = Halving.Of(picture);
            if (picture != from.Picture && made[at] is null)
                picture.Drop();
            picture = coarser;
        }
    }

    /// <summary>Draws the whole picture, empty borders included, into a box; y down.</summary>
    internal void Paint(SKCanvas canvas, SKRect box, SKPaint paint)
    {
        var to = canvas.TotalMatrix;
        var level = LevelFor(new Vector2(
            box.Width * new Vector2(to.ScaleX, to.SkewY).Length(), box.Height * new Vector2(to.SkewX, to.ScaleY).Length()));
        Paint(canvas, box, paint, PictureOf(level), level);
    }

    /// <summary>The same from one of the levels, on any thread.</summary>
    internal void Paint(SKCanvas canvas, SKRect box, SKPaint paint, Picture picture, int level)
    {
        var to = canvas.TotalMatrix;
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
