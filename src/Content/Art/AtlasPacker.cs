/*
 * Finds the smallest rectangle of each sprite that holds its visible pixels, gives it a place on a
 * page, copies it there and writes down where it went. Pack runs these steps in order: Place must
 * have set the page and place of every piece before Paint and Describe read them. Pieces are
 * placed by height, but the sprites in the result keep the order of the input.
 */
using System.Runtime.InteropServices;
using Dwellory.Engine;
using SkiaSharp;

namespace Dwellory.Content.Art;

/// <summary>Cuts the empty borders off sprites and lays them close together on pages.</summary>
static class AtlasPacker
{
    const int PageSize = 2048;

    /// <summary>Empty pixels between sprites, so that none shines into its neighbour when it is drawn larger or turned.</summary>
    const int Gap = 2;

    sealed record Piece(PaintedSprite Sprite, SKRectI Visible)
    {
        public int Page { get; set; }
        public SKPointI Place { get; set; }
    }

    public static AtlasFile Pack(IReadOnlyList<PaintedSprite> sprites)
    {
        var pieces = sprites.Select(sprite => new Piece(sprite, Visible(sprite.Pixels))).ToList();
        var pages = new List<Skyline>();
        // Tall pieces go first, so that low ones can fill what is left. The name decides between
        // equal heights, which keeps the layout the same when the input order changes.
        foreach (var piece in pieces.OrderByDescending(piece => piece.Visible.Height).ThenBy(piece => piece.Sprite.Name, StringComparer.Ordinal))
            Place(piece, pages);
        return new AtlasFile(
            Scale: 1,
            [.. pages.Select((page, index) => Paint(page, pieces.Where(piece => piece.Page == index)))],
            [.. pieces.Select(Describe)]);
    }

    static void Place(Piece piece, List<Skyline> pages)
    {
        int width = piece.Visible.Width + Gap, height = piece.Visible.Height + Gap;
        // The piece's own page number is the counter. If no page has room it ends at pages.Count,
        // which is the index of the page added below.
        for (piece.Page = 0; piece.Page < pages.Count; piece.Page++)
            if (pages[piece.Page].Place(width, height) is { } place)
            {
                piece.Place = place;
                return;
            }
        // A piece larger than a page gets one of its own size: 2500 pixels wide makes a page of
        // 2502. So the first place on a new page can't fail.
        pages.Add(new Skyline(Math.Max(PageSize, width), Math.Max(PageSize, height)));
        piece.Place = pages[^1].Place(width, height)!.Value;
    }

    static AtlasPage Paint(Skyline page, IEnumerable<Piece> pieces)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(page.UsedWidth, page.UsedHeight, SKColorType.Bgra8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        using var copy = new SKPaint { BlendMode = SKBlendMode.Src };
        foreach (var piece in pieces)
            canvas.DrawBitmap(piece.Sprite.Pixels, piece.Visible, SKRect.Create(piece.Place, piece.Visible.Size), SKSamplingOptions.Default, copy);
        canvas.Flush();
        return AtlasPage.Pack(bitmap.Width, bitmap.Height, bitmap.GetPixelSpan());
    }

    static AtlasSprite Describe(Piece piece)
    {
        var (sprite, visible) = (piece.Sprite, piece.Visible);
        // A loose part forgets its borders. With visible.Left 10 and an anchor at 30, it gets
        // offset 0 and anchor 20; another sprite keeps 10 and 30.
        var full = sprite.IsLoosePart ? visible : SKRectI.Create(sprite.Pixels.Width, sprite.Pixels.Height);
        return new AtlasSprite(
            sprite.Name, piece.Page, piece.Place.X, piece.Place.Y, visible.Width, visible.Height,
            visible.Left - full.Left, visible.Top - full.Top, full.Width, full.Height,
            sprite.Anchor.X - full.Left, sprite.Anchor.Y - full.Top, sprite.Slices);
    }

    static SKRectI Visible(SKBitmap pixels)
    {
        // A bitmap asks Skia for its size each time.
        var (width, height) = (pixels.Width, pixels.Height);
        // Starts inside out, so that the first visible pixel sets all four edges. Right and bottom
        // lie one past the last pixel, so right stays 0 only when nothing is visible.
        var (left, top, right, bottom) = (width, height, 0, 0);
        var span = MemoryMarshal.Cast<byte, uint>(pixels.GetPixelSpan());
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
                if (span[y * width + x] != 0)
                    (left, top, right, bottom) = (Math.Min(left, x), Math.Min(top, y), Math.Max(right, x + 1), Math.Max(bottom, y + 1));
        if (right == 0)
            return SKRectI.Create(1, 1);
        // One empty pixel around it: a turned sprite gets a soft edge from it.
        return SKRectI.Intersect(new SKRectI(left - 1, top - 1, right + 1, bottom + 1), SKRectI.Create(width, height));
    }
}
