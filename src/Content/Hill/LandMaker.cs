using Dwellory.Content.Art;
using SkiaSharp;

namespace Dwellory.Content.Hill;

/// <summary>
/// Paints all that lies flat, from the sky to the river, into one layer of opaque tiles: however rich the ground is, the
/// game draws each pixel of it once.
/// </summary>
sealed class LandMaker : IContentMaker
{
    public const string Atlas = "HomeAtlas_Surface_ii_tp_1";

    public const int Side = 320;

    /// <summary>Tiles overlap, or a seam would show at a zoom that puts their edges between pixels.</summary>
    const int Overlap = 4;

    // Raise the first number when the same files give another picture.
    public string Version => $"4 {SpritePainter.Version}";

    public string Name => "hill land";

    /// <summary>The middle of each tile, with its sprite's name.</summary>
    public static IEnumerable<(string Name, SKPoint At)> Tiles(SKRect box) =>
        from row in Enumerable.Range(0, (int)MathF.Ceiling(box.Height / Side))
        from column in Enumerable.Range(0, (int)MathF.Ceiling(box.Width / Side))
        select ($"land-{row}-{column}", new SKPoint(box.Left + (column + 0.5f) * Side, box.Top + (row + 0.5f) * Side));

    public void Make(ContentBuild build)
    {
        var hill = new HillPlan(build);
        using var land = hill.RecordLand(build, new SpritePainter(build));
        AtlasMaker.Add(build, Atlas, [.. Tiles(hill.Box).AsParallel().AsOrdered().Select(tile => Cut(land, tile.Name, tile.At))]);
    }

    static PaintedSprite Cut(SKPicture land, string name, SKPoint middle)
    {
        const int side = Side + 2 * Overlap;
        using var pixels = new SKBitmap(new SKImageInfo(2 * side, 2 * side, SKColorType.Bgra8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(pixels);
        canvas.Clear(SKColors.White);
        canvas.Scale(2);
        canvas.DrawPicture(land, side / 2 - middle.X, side / 2 - middle.Y);
        using var coarse = Art.Pictures.Halve(pixels);
        return PaintedSprite.Cut(pixels, coarse, SKRect.Create(-side / 2, -side / 2, side, side), default, false).Named(name);
    }
}
