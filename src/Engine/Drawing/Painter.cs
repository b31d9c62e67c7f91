using System.Numerics;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>
/// What components draw with, in their object's own space. The picture's order is the order of the calls.
/// </summary>
public sealed class Painter
{
    /// <summary>Turned pictures that would be larger are not worth their memory.</summary>
    const float LargestSide = 3000;

    /// <summary>What lies within so many units of the screen may soon come into view.</summary>
    const float Near = 200;

    /// <summary>Below this opacity what has just come may show a few frames late.</summary>
    const float Faint = 0.75f;

    /// <summary>Painting a panel of so many square units takes longer than a frame.</summary>
    const int LargePanel = 100_000;

    /// <summary>A clip that nobody takes back lasts until the frame's end.</summary>
    const int NeverEnds = int.MaxValue / 2;

    readonly List<(Sprite Sprite, int Level)> due = [];
    readonly Frame frame;
    readonly List<(int Step, SKRect Bounds)> clips = [];
    Node node = null!;
    Matrix3x2 toPixels;
    Matrix3x2 place;
    Shape shape;
    Vector2 unit, formerUnit;
    SKRect bounds;
    float alpha;
    bool isPlain;
    bool keepsShape;
    bool glides;
    bool isStill;
    bool scalesSprites;

    internal Painter(Frame frame) => this.frame = frame;

    /// <summary>Starts a new frame.</summary>
    /// <param name="toPixels">From the screen, y up, to the pixels of the output, y down.</param>
    /// <param name="isStill">Nothing comes after this frame: all pictures show in their exact size at once.</param>
    /// <param name="scalesSprites">
    /// Whether sprites are brought to their size beforehand; a GPU scales them as fast as it draws them.
    /// </param>
    internal void Begin(in Matrix3x2 toPixels, int width, int height, bool isStill, bool scalesSprites = true)
    {
        (this.toPixels, this.isStill, this.scalesSprites) = (toPixels, isStill, scalesSprites);
        if (new Vector2(toPixels.M11, -toPixels.M22) is var newUnit && newUnit != unit)
            (unit, formerUnit) = (newUnit, unit);
        bounds = new SKRect(0, 0, width, height);
        clips.Clear();
        frame.Clear();
        Pictures.NextFrame(isStill ? null : width * height);
    }

    /// <summary>Moves a camera's view to whole pixels, so that upright things keep their distances while it moves.</summary>
    internal Matrix3x2 Steady(Matrix3x2 view)
    {
        // Half a pixel goes to the left, as it goes up: what fills the screen would leave its first column bare.
        view.M31 = -Whole(-view.M31 * unit.X) / unit.X;
        view.M32 = Whole(view.M32 * unit.Y) / unit.Y;
        return view;
    }

    /// <summary>
    /// Whether a sprite in an area of an object lies in the picture. It keeps the level from which the next step of a zoom
    /// is drawn; one that is near gets it ready, and one that is far its coarse one.
    /// </summary>
    internal bool Sees(Node node, Sprite sprite, Area area, in Matrix3x2 view)
    {
        var to = node.ToWorld * view * toPixels;
        var extent = Extent(new SKRect(area.X, area.Y, area.Right, area.Top), to);
        var isSeen = bounds.IntersectsWith(extent);
        if (isSeen && sprite.IsBare)
            due.Add((sprite, Level()));
        else if (!isStill && (isSeen || SKRect.Inflate(bounds, Near * unit.X, Near * unit.Y).IntersectsWith(extent)))
            sprite.Prepare(Level(), isSeen);
        else if (!isStill)
            sprite.PrepareCoarse();
        return isSeen;

        int Level() => sprite.LevelFor(area.Size * new Vector2(new Vector2(to.M11, to.M12).Length(), new Vector2(to.M21, to.M22).Length()));
    }

    /// <summary>Unpacks what <see cref="Sees"/> has found missing.</summary>
    internal void UnpackSeen()
    {
        if (due.Count > 1)
            Sprite.UnpackTogether(due);
        due.Clear();
    }

    /// <summary>Draws the next things in an object's own space.</summary>
    /// <param name="view">From the world to the screen.</param>
    internal void Place(Node node, in Matrix3x2 view, float alpha)
    {
        (this.node, this.alpha) = (node, alpha);
        var toWorld = node.ToWorld;
        Put(toWorld * view * toPixels);
        node.Trace.Follow(Pictures.Frame, shape, new Vector2(toWorld.M31, toWorld.M32) * (view.M11 * unit.X));
        (keepsShape, glides) = (isStill || node.Trace.KeepsShape, !isStill && node.Trace.Glides);
    }

    void Put(in Matrix3x2 to)
    {
        place = to;
        shape = new Shape(place.M11, place.M12, -place.M21, -place.M22);
        isPlain = IsNear(shape, Shape.Upright(unit), 0.0005f);
        if (isPlain)
            shape = Shape.Upright(unit);
    }

    static bool IsNear(in Shape a, in Shape b, float by) =>
        MathF.Abs(a.RightX - b.RightX) < by && MathF.Abs(a.RightY - b.RightY) < by &&
        MathF.Abs(a.DownX - b.DownX) < by && MathF.Abs(a.DownY - b.DownY) < by;

    /// <summary>The nearest pixel. Halves, which layouts give often, all go the same way in spite of dust in the figures.</summary>
    static float Whole(float value) => MathF.Floor(value + 0.502f);

    public void DrawSprite(Sprite sprite, Area area, Color color) => DrawSprite(sprite, area, color, null);

    /// <summary>Draws a sprite in its own size, turned by some degrees and scaled around its pivot.</summary>
    public void DrawSprite(Sprite sprite, Vector2 at, float turn, float scale, Color color)
    {
        var outside = (place, keepsShape, glides);
        (keepsShape, glides) = (isStill, !isStill);
        var (sin, cos) = MathF.SinCos(turn * (MathF.PI / 180));
        Put(new Matrix3x2(cos * scale, sin * scale, -sin * scale, cos * scale, at.X, at.Y) * place);
        DrawSprite(sprite, sprite.Area, color);
        (place, keepsShape, glides) = outside;
        Put(place);
    }

    /// <summary>Draws the part of a sprite that a bar or a ring has filled.</summary>
    public void DrawFilled(Sprite sprite, Area area, Fill fill, float share, Color color)
    {
        if (share <= 0)
            return;
        if (share >= 1)
            DrawSprite(sprite, area, color, null);
        else if (fill < Fill.Clockwise)
            DrawSprite(sprite, area, color, Filled(area, fill, share));
        else
            DrawPassed(sprite, area, fill == Fill.Clockwise, share, color);
    }

    /// <summary>
    /// Draws what a hand has passed on its way around the middle, starting at the top: one half of the sprite, then the
    /// other, each as far as the hand is.
    /// </summary>
    void DrawPassed(Sprite sprite, Area area, bool isClockwise, float share, Color color)
    {
        var (width, height) = (area.Width, area.Height);
        var (left, right) = (new SKRect(0, 0, width / 2, height), new SKRect(width / 2, 0, width, height));
        var (first, second) = isClockwise ? (right, left) : (left, right);
        if (share > 0.5f)
            DrawSprite(sprite, area, color, first);

        var (outside, reach) = (place, width + height);
        Put(Matrix3x2.CreateRotation((isClockwise ? -share : share) * MathF.Tau, area.Center) * place);
        PushClip(new Area(area.Center.X - (isClockwise ? reach : 0), area.Center.Y - reach, reach, 2 * reach));
        Put(outside);
        DrawSprite(sprite, area, color, share > 0.5f ? second : first);
        PopClip();
    }

    static SKRect Filled(Area area, Fill fill, float share) => fill switch
    {
        Fill.Left => new SKRect(area.Width * (1 - share), 0, area.Width, area.Height),
        Fill.Up => new SKRect(0, area.Height * (1 - share), area.Width, area.Height),
        Fill.Down => new SKRect(0, 0, area.Width, area.Height * share),
        _ => new SKRect(0, 0, area.Width * share, area.Height),
    };

    /// <param name="part">The piece of the area that shows, from its upper left corner, y down; all when null.</param>
    void DrawSprite(Sprite sprite, Area area, Color color, SKRect? part)
    {
        if (!Shows(area, default))
            return;
        var level = sprite.LevelFor(area.Size * new Vector2(shape.Map(1, 0).Length(), shape.Map(0, 1).Length()));
        var density = sprite.PixelSize / area.Size / (1 << level);
        var own = Shape.Upright(density);
        var wanted = scalesSprites ? shape : own;
        var tint = Tints.Of(color);
        // Half a pixel over the whole picture is no reason to make another one.
        var isOwn = tint == Tints.None && IsNear(wanted, own, 0.5f / MathF.Max(area.Width, area.Height));
        if (!isOwn && (part is null || wanted.IsStraight) && Exact(sprite, level, area, wanted, tint) is { } exact)
        {
            if (scalesSprites)
                DrawPicture(exact, area, color.A, part);
            else
                DrawImage(exact, density, area, color.A, Tints.None, part);
            return;
        }
        if (MayComeLate(color) && sprite.IsBare)
        {
            sprite.Prepare(level, isSeen: true);
            return;
        }
        var ready = isStill ? level : sprite.NearestReady(level);
        DrawImage(sprite.PictureOf(ready), sprite.PixelSize / area.Size / (1 << ready), area, color.A, tint, part);
    }

    Picture? Exact(Sprite sprite, int level, Area area, in Shape wanted, uint tint)
    {
        if (Pictures.Find(sprite, area.Size, wanted, tint) is { } found)
            return found;
        if (isStill)
            return Pictures.Make(sprite, area.Size, wanted, tint);
        if (sprite.IsReady(level) && Keeps(area, tint))
            Pictures.Order(sprite, level, area.Size, wanted, tint);
        return null;
    }

    /// <summary>Draws a sprite whose edges keep their size while its middle stretches.</summary>
    public void DrawSliced(Sprite sprite, Area area, Color color) => DrawPictured(sprite.Sliced, area, color);

    public void DrawPanel(PanelStyle style, Area area, Color color)
    {
        // A bar that fills needs no new picture for each hundredth of a unit.
        var size = new Vector2(MathF.Round(area.Width * 2) / 2, MathF.Round(area.Height * 2) / 2);
        DrawPictured(style, new Area(area.X, area.Top - size.Y, size.X, size.Y), color);
    }

    /// <summary>
    /// Draws a panel that shows a part of its width, as a bar does that fills from the left: its two ends, pushed together.
    /// One picture serves all widths.
    /// </summary>
    public void DrawPanel(PanelStyle style, Area area, Color color, float share)
    {
        // Whole pixels, so that the ends meet without a seam.
        var missing = Whole(area.Width * (1 - share) * unit.X) / unit.X;
        var half = (area.Width - missing) / 2;
        if (missing <= 0)
            DrawPanel(style, area, color);
        else if (half > 0)
        {
            var beyond = area.Width + area.Height; // glows and shadows lie outside the box
            DrawPictured(style, area, color, new SKRect(-beyond, -beyond, half, beyond));
            DrawPictured(style, area with { X = area.X - missing }, color,
                new SKRect(area.Width - half, -beyond, area.Width + beyond, beyond));
        }
    }

    /// <summary>Draws a text whose box has its upper left corner at a point. The colour tints the text's own.</summary>
    /// <param name="letters">How many letters show, for a text that types itself.</param>
    public void DrawText(TextLayout text, Vector2 at, Color color, int letters = int.MaxValue)
    {
        var size = new Vector2(text.Width, text.Size.Y);
        var area = new Area(at.X, at.Y - size.Y, size.X, size.Y);
        if (letters >= text.LetterCount)
        {
            DrawPictured(text, area, color);
            return;
        }
        var (lines, width) = text.Reach(letters);
        var height = text.Style.LineHeight;
        var margin = ((IPictured)text).Margins(size).Left;
        if (lines > 0)
            DrawPictured(text, area, color, new SKRect(-margin, -margin, size.X + margin, lines * height));
        if (width > 0)
            DrawPictured(text, area, color, new SKRect(-margin, lines * height, width, (lines + 1) * height));
    }

    void DrawPictured(IPictured source, Area area, Color color, SKRect? part = null)
    {
        if (!Shows(area, source.Margins(area.Size)))
            return;
        var tint = Tints.Of(color);
        var isUsual = isPlain && tint == Tints.None;
        if (!isUsual && (part is null || shape.IsStraight) && Exact(source, area, tint) is { } exact)
            DrawPicture(exact, area, color.A, part);
        else if (Usual(source, area.Size, area.Width * area.Height > LargePanel && MayComeLate(color)) is not var (picture, density))
            return;
        else if (isUsual && density == unit)
            DrawPicture(picture, area, color.A, part);
        else
            DrawImage(picture, density, area, color.A, tint, part);
    }

    /// <summary>The picture of something turned, scaled or tinted that keeps this look.</summary>
    Picture? Exact(IPictured source, Area area, uint tint)
    {
        if (Pictures.Find(source, area.Size, shape, tint) is { } found)
            return found;
        return Keeps(area, tint) && (isStill || !Pictures.Order(source, area.Size, shape, tint))
            ? Pictures.Make(source, area.Size, shape, tint)
            : null;
    }

    /// <summary>The upright picture, and how many pixels it has in a unit. When the output has changed its size, the former one stands in.</summary>
    (Picture, Vector2)? Usual(IPictured source, Vector2 size, bool mayComeLate)
    {
        var upright = Shape.Upright(unit);
        if (Pictures.Find(source, size, upright, Tints.None) is { } found)
            return (found, unit);
        var former = isStill ? null : Pictures.Find(source, size, Shape.Upright(formerUnit), Tints.None);
        return (former is not null || mayComeLate) && Pictures.Order(source, size, upright, Tints.None)
            ? former is null ? null : (former, formerUnit)
            : (Pictures.Make(source, size, upright, Tints.None), unit);
    }

    /// <summary>A window that fades in would make all its pictures in one frame. While they are faint, nobody misses them.</summary>
    bool MayComeLate(Color color) => !isStill && alpha * color.A < Faint && node.Trace.HasJustCome;

    /// <summary>Whether a box and what reaches beyond it can be seen; what can't gets no picture.</summary>
    bool Shows(Area area, Insets margins) =>
        area.Width > 0 && area.Height > 0 && bounds.IntersectsWith(
            Extent(new SKRect(area.X - margins.Left, area.Y - margins.Bottom, area.Right + margins.Right, area.Top + margins.Top), place));

    /// <summary>Whether this look will last, so that it is worth a picture of its own.</summary>
    bool Keeps(Area area, uint tint) =>
        isStill || Pictures.HasRoom && keepsShape && node.Trace.KeepsTint(tint)
            && MathF.Max(area.Width, area.Height) * shape.Map(1, 1).Length() < LargestSide;

    /// <summary>Draws a picture that was made for this shape.</summary>
    void DrawPicture(Picture picture, Area area, float opacity, SKRect? part)
    {
        var corner = Vector2.Transform(new Vector2(area.X, area.Top), place);
        var piece = new SKRect(0, 0, picture.Width, picture.Height);
        if (part is { } shown && !Cut(ref piece, shown, new Vector2(shape.RightX, shape.DownY), picture.Offset))
            return;
        var isWhole = Settle(ref corner);
        AddImage(picture, piece, part is null, Matrix3x2.CreateTranslation(corner + picture.Offset), isWhole, opacity, Tints.None);
    }

    /// <summary>Draws an upright picture in whatever shape the area has.</summary>
    /// <param name="density">Pixels of the picture in one unit of the area.</param>
    void DrawImage(Picture picture, Vector2 density, Area area, float opacity, uint tint, SKRect? part)
    {
        var offset = picture.Offset;
        var piece = new SKRect(0, 0, picture.Width, picture.Height);
        if (part is { } shown && !Cut(ref piece, shown, density, offset))
            return;
        var matrix = new Matrix3x2(
            1 / density.X, 0, 0, -1 / density.Y, area.X + offset.X / density.X, area.Top - offset.Y / density.Y) * place;
        var isUpright = IsNear(new Shape(matrix.M11, matrix.M12, matrix.M21, matrix.M22), Shape.Upright(Vector2.One),
            0.5f / MathF.Max(picture.Width, picture.Height));
        if (isUpright)
        {
            var corner = matrix.Translation;
            isUpright = Settle(ref corner);
            matrix = Matrix3x2.CreateTranslation(corner);
        }
        AddImage(picture, piece, part is null, matrix, isUpright, opacity, tint);
    }

    /// <summary>Moves a picture to the nearest whole pixels, unless it glides over them. True when it lies on whole ones.</summary>
    bool Settle(ref Vector2 corner)
    {
        var whole = new Vector2(Whole(corner.X), Whole(corner.Y));
        if (glides && Vector2.Distance(corner, whole) > 0.06f)
            return false;
        corner = whole;
        return true;
    }

    /// <summary>Cuts a part of the area, given in its units, out of the image. False when nothing is left.</summary>
    static bool Cut(ref SKRect piece, SKRect part, Vector2 density, Vector2 offset)
    {
        var (x1, x2) = (Whole(part.Left * density.X - offset.X), Whole(part.Right * density.X - offset.X));
        var (y1, y2) = (Whole(part.Top * density.Y - offset.Y), Whole(part.Bottom * density.Y - offset.Y));
        piece = SKRect.Intersect(piece, new SKRect(MathF.Min(x1, x2), MathF.Min(y1, y2), MathF.Max(x1, x2), MathF.Max(y1, y2)));
        return piece.Width > 0 && piece.Height > 0;
    }

    void AddImage(Picture picture, SKRect piece, bool isWhole, in Matrix3x2 matrix, bool isUpright, float opacity, uint tint)
    {
        var opaque = (byte)(Math.Clamp(alpha * opacity, 0, 1) * 255 + 0.5f);
        var extent = Extent(piece, matrix);
        if (opaque == 0 || !extent.IntersectsWith(bounds))
            return;
        ref var step = ref frame.Add();
        step.Act = Act.Image;
        step.IsUpright = isUpright;
        step.IsWhole = isWhole;
        step.Picture = picture;
        step.Piece = piece;
        step.Matrix = matrix;
        step.Color = ((SKColor)tint).WithAlpha(opaque);
        step.Filter = Tints.Filter(tint);
        step.Extent = Touched(extent);
    }

    /// <summary>Fills a rectangle with one colour.</summary>
    public void DrawRect(Area area, Color color)
    {
        var paint = color.WithAlpha(color.A * alpha).ToSkia();
        if (paint.Alpha > 0)
            AddRect(Act.Rect, area, 0).Color = paint;
    }

    /// <summary>Darkens what lies there already: multiplies it by a colour.</summary>
    public void DrawShade(Area area, Color color)
    {
        var shade = Color.Mix(Color.White, color, alpha) with { A = 1 };
        if (shade != Color.White)
            AddRect(Act.Shade, area, 0).Color = shade.ToSkia();
    }

    public void PushClip(Area area, float radius = 0)
    {
        ref var step = ref AddRect(Act.Clip, area, radius);
        step.Length = NeverEnds;
        clips.Add((frame.Count - 1, bounds));
        var extent = Extent(step.Piece, step.Matrix);
        bounds = bounds.IntersectsWith(extent) ? SKRect.Intersect(bounds, extent) : SKRect.Empty;
    }

    public void PopClip()
    {
        if (clips.Count == 0)
            return;
        (var opened, bounds) = clips[^1];
        clips.RemoveAt(clips.Count - 1);
        frame.Add() = new Step { Act = Act.Unclip, Extent = frame[opened].Extent };
        frame[opened].Length = frame.Count - 1 - opened;
    }

    ref Step AddRect(Act act, Area area, float radius)
    {
        ref var step = ref frame.Add();
        step.Act = act;
        step.IsUpright = shape.IsStraight;
        if (step.IsUpright)
        {
            var (a, b) = (Vector2.Transform(new Vector2(area.X, area.Top), place),
                Vector2.Transform(new Vector2(area.Right, area.Y), place));
            step.Piece = new SKRect(
                Whole(MathF.Min(a.X, b.X)), Whole(MathF.Min(a.Y, b.Y)), Whole(MathF.Max(a.X, b.X)), Whole(MathF.Max(a.Y, b.Y)));
            step.Matrix = Matrix3x2.Identity;
            step.Radius = radius * MathF.Abs(shape.RightX);
        }
        else
        {
            step.Piece = new SKRect(area.X, area.Y, area.Right, area.Top);
            step.Matrix = place;
            step.Radius = radius;
        }
        step.Extent = Touched(Extent(step.Piece, step.Matrix));
        return ref step;
    }

    /// <summary>The pixels of an extent that no clip cuts off.</summary>
    SKRectI Touched(SKRect extent) => SKRectI.Ceiling(SKRect.Intersect(extent, bounds), outwards: true);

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
