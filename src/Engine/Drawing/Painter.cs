using System.Numerics;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>
/// What components draw with, in their object's own space. The picture's order is the order of the calls.
/// </summary>
public sealed class Painter
{
    readonly Frame frame;
    readonly List<(int Step, SKRect Bounds)> clips = [];
    Matrix3x2 toPixels;
    Matrix3x2 place;
    Vector2 scale;
    Vector2 unit;
    SKRect bounds;
    float alpha;
    bool isStill;
    bool scalesSprites;

    internal Painter(Frame frame) => this.frame = frame;

    /// <summary>Starts a new frame.</summary>
    /// <param name="toPixels">From the screen, y up, to the pixels of the output, y down.</param>
    /// <param name="isStill">Nothing comes after this frame: all pictures show in their exact size at once.</param>
    /// <param name="scalesSprites">Whether sprites are brought to their size beforehand; a GPU scales them as fast as it draws them.</param>
    internal void Begin(in Matrix3x2 toPixels, int width, int height, bool isStill, bool scalesSprites = true)
    {
        (this.toPixels, this.isStill, this.scalesSprites) = (toPixels, isStill, scalesSprites);
        unit = new Vector2(toPixels.M11, -toPixels.M22);
        bounds = new SKRect(0, 0, width, height);
        clips.Clear();
        frame.Clear();
        Pictures.NextFrame();
    }

    /// <summary>Moves a camera's view to whole pixels, so that upright things keep their distances while it moves.</summary>
    internal Matrix3x2 Steady(Matrix3x2 view)
    {
        view.M31 = MathF.Round(view.M31 * unit.X) / unit.X;
        view.M32 = MathF.Round(view.M32 * unit.Y) / unit.Y;
        return view;
    }

    /// <summary>Sets where the next things are drawn: from the object's space to the screen, and how opaque they are.</summary>
    public void Place(in Matrix3x2 toScreen, float alpha)
    {
        place = toScreen * toPixels;
        this.alpha = alpha;
        // The sign tells a mirrored object from an upright one; for a turned one the lengths are enough.
        scale = IsStraight(place)
            ? new Vector2(place.M11, -place.M22)
            : new Vector2(MathF.Sqrt(place.M11 * place.M11 + place.M12 * place.M12), MathF.Sqrt(place.M21 * place.M21 + place.M22 * place.M22));
    }

    static bool IsStraight(in Matrix3x2 m) => MathF.Abs(m.M12) < 0.0005f && MathF.Abs(m.M21) < 0.0005f;

    public void DrawSprite(Sprite sprite, Area area, Color color) => DrawSprite(sprite, area, color, Fill.Right, 1);

    /// <summary>Draws the part of a sprite that a bar or a ring has filled.</summary>
    public void DrawFilled(Sprite sprite, Area area, Fill fill, float share, Color color)
    {
        if (share <= 0)
            return;
        if (share >= 1 || fill < Fill.Clockwise)
            DrawSprite(sprite, area, color, fill, MathF.Min(share, 1));
        else
            DrawPictured(sprite.Ring, area, color, SpriteRing.Variant(share, fill == Fill.Clockwise));
    }

    void DrawSprite(Sprite sprite, Area area, Color color, Fill fill, float share)
    {
        if (area.Width <= 0 || area.Height <= 0)
            return;
        var own = sprite.PixelSize / area.Size;
        var wanted = scalesSprites ? scale : own;
        var tint = Tints.Of(color);
        var isOwn = tint == Tints.None && MathF.Abs(own.X - wanted.X) * area.Width < 0.5f && MathF.Abs(own.Y - wanted.Y) * area.Height < 0.5f;
        if (!isOwn && Pictures.Find(sprite, area.Size, wanted, tint, 0, isStill) is { } picture)
            DrawImage(picture.Image, picture.Offset, picture.Scale, area, color.A, Tints.None, fill, share);
        else
            DrawImage(sprite.Image, sprite.Offset, own, area, color.A, tint, fill, share);
    }

    /// <summary>Draws a sprite whose edges keep their size while its middle stretches.</summary>
    public void DrawSliced(Sprite sprite, Area area, Color color) => DrawPictured(sprite.Sliced, area, color, 0);

    public void DrawPanel(PanelStyle style, Area area, Color color) => DrawPictured(style, area, color, 0);

    /// <summary>Draws a text whose box has its upper left corner at a point. The colour tints the text's own.</summary>
    /// <param name="letters">How many letters show, for a text that types itself.</param>
    public void DrawText(TextLayout text, Vector2 at, Color color, int letters = int.MaxValue)
    {
        var size = new Vector2(text.Width, text.Size.Y);
        var area = new Area(at.X, at.Y - size.Y, size.X, size.Y);
        if (letters >= text.LetterCount)
        {
            DrawPictured(text, area, color, 0);
            return;
        }
        var (lines, width) = text.Reach(letters);
        var height = text.Style.LineHeight;
        var margin = ((IPictured)text).Margins(size).Left;
        if (lines > 0)
            DrawPictured(text, area, color, 0, new SKRect(-margin, -margin, size.X + margin, lines * height));
        if (width > 0)
            DrawPictured(text, area, color, 0, new SKRect(-margin, lines * height, width, (lines + 1) * height));
    }

    void DrawPictured(IPictured source, Area area, Color color, int variant, SKRect? part = null)
    {
        if (area.Width <= 0 || area.Height <= 0)
            return;
        var tint = Tints.Of(color);
        var isPlain = tint == Tints.None && scale == unit;
        var picture = Pictures.Find(source, area.Size, scale, tint, variant, isStill || isPlain);
        var isTinted = picture is not null;
        picture ??= Pictures.Find(source, area.Size, unit, Tints.None, variant, must: true)!;
        DrawImage(picture.Image, picture.Offset, picture.Scale, area, color.A, isTinted ? Tints.None : tint, part: part);
    }

    /// <param name="offset">From the area's upper left corner to the image's, in the image's pixels.</param>
    /// <param name="density">Pixels of the image in one unit of the area.</param>
    /// <param name="part">The piece of the area that shows, from its upper left corner, y down.</param>
    void DrawImage(SKImage image, Vector2 offset, Vector2 density, Area area, float opacity, uint tint, Fill fill = Fill.Right, float share = 1, SKRect? part = null)
    {
        var opaque = (byte)(Math.Clamp(alpha * opacity, 0, 1) * 255 + 0.5f);
        if (opaque == 0)
            return;
        var matrix = new Matrix3x2(1 / density.X, 0, 0, -1 / density.Y, area.X + offset.X / density.X, area.Top - offset.Y / density.Y) * place;
        var piece = new SKRect(0, 0, image.Width, image.Height);
        var isWhole = share >= 1 && part is null;
        if (!isWhole)
        {
            var shown = part ?? Filled(area, fill, share);
            var (x1, x2) = (shown.Left * density.X - offset.X, shown.Right * density.X - offset.X);
            var (y1, y2) = (shown.Top * density.Y - offset.Y, shown.Bottom * density.Y - offset.Y);
            piece.Intersect(new SKRect(MathF.Round(MathF.Min(x1, x2)), MathF.Round(MathF.Min(y1, y2)), MathF.Round(MathF.Max(x1, x2)), MathF.Round(MathF.Max(y1, y2))));
            if (piece.Width <= 0 || piece.Height <= 0)
                return;
        }
        var isUpright = IsStraight(matrix) && MathF.Abs(matrix.M11 - 1) * image.Width < 0.5f && MathF.Abs(matrix.M22 - 1) * image.Height < 0.5f;
        if (isUpright)
            matrix = new Matrix3x2(1, 0, 0, 1, MathF.Round(matrix.M31), MathF.Round(matrix.M32));
        var extent = Extent(piece, matrix);
        if (!extent.IntersectsWith(bounds))
            return;
        ref var step = ref frame.Add();
        step.Act = Act.Image;
        step.IsUpright = isUpright;
        step.IsWhole = isWhole;
        step.Image = image;
        step.Piece = piece;
        step.Matrix = matrix;
        step.Color = new SKColor(255, 255, 255, opaque);
        step.Filter = Tints.Filter(tint);
        (step.Top, step.Bottom) = ((int)MathF.Floor(extent.Top), (int)MathF.Ceiling(extent.Bottom));
    }

    static SKRect Filled(Area area, Fill fill, float share) => fill switch
    {
        Fill.Left => new SKRect(area.Width * (1 - share), 0, area.Width, area.Height),
        Fill.Up => new SKRect(0, area.Height * (1 - share), area.Width, area.Height),
        Fill.Down => new SKRect(0, 0, area.Width, area.Height * share),
        _ => new SKRect(0, 0, area.Width * share, area.Height),
    };

    /// <summary>Fills a rectangle with one colour.</summary>
    public void DrawRect(Area area, Color color)
    {
        var paint = color.WithAlpha(color.A * alpha).ToSkia();
        if (paint.Alpha > 0)
            AddRect(Act.Rect, area, 0).Color = paint;
    }

    public void PushClip(Area area, float radius = 0)
    {
        ref var step = ref AddRect(Act.Clip, area, radius * MathF.Abs(scale.X));
        clips.Add((frame.Count - 1, bounds));
        if (!bounds.IntersectsWith(Extent(step.Piece, step.Matrix)))
            bounds = SKRect.Empty;
        else
            bounds.Intersect(Extent(step.Piece, step.Matrix));
    }

    public void PopClip()
    {
        if (clips.Count == 0)
            return;
        (var opened, bounds) = clips[^1];
        clips.RemoveAt(clips.Count - 1);
        frame.Add().Act = Act.Unclip;
        frame[opened].End = frame.Count - 1;
    }

    ref Step AddRect(Act act, Area area, float radius)
    {
        ref var step = ref frame.Add();
        step.Act = act;
        step.IsUpright = IsStraight(place);
        step.Matrix = Matrix3x2.Identity;
        step.Radius = radius;
        if (step.IsUpright)
        {
            var (a, b) = (Vector2.Transform(new Vector2(area.X, area.Top), place), Vector2.Transform(new Vector2(area.Right, area.Y), place));
            step.Piece = new SKRect(MathF.Round(MathF.Min(a.X, b.X)), MathF.Round(MathF.Min(a.Y, b.Y)), MathF.Round(MathF.Max(a.X, b.X)), MathF.Round(MathF.Max(a.Y, b.Y)));
        }
        else
        {
            step.Piece = new SKRect(area.X, area.Y, area.Right, area.Top);
            step.Matrix = place;
            step.Radius = radius / MathF.Abs(scale.X);
        }
        var extent = Extent(step.Piece, step.Matrix);
        (step.Top, step.Bottom) = ((int)MathF.Floor(extent.Top), (int)MathF.Ceiling(extent.Bottom));
        return ref step;
    }

    /// <summary>The upright rectangle around a turned one.</summary>
    static SKRect Extent(SKRect piece, in Matrix3x2 m)
    {
        var middle = Vector2.Transform(new Vector2(piece.MidX, piece.MidY), m);
        var x = (MathF.Abs(m.M11) * piece.Width + MathF.Abs(m.M21) * piece.Height) / 2;
        var y = (MathF.Abs(m.M12) * piece.Width + MathF.Abs(m.M22) * piece.Height) / 2;
        return new SKRect(middle.X - x, middle.Y - y, middle.X + x, middle.Y + y);
    }
}

/// <summary>The way a sprite fills up.</summary>
public enum Fill { Right, Left, Up, Down, Clockwise, CounterClockwise }
