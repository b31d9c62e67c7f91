/*
 * Reads the smaller variant of an atlas back from its built bundle and writes a PNG in which each
 * sprite stands in a frame above its name. Arrange fixes all places first, because the height of
 * the sheet follows from the lowest one. Draw then pairs sprites and places by their order, so
 * both lists must run alike.
 */
using System.IO.Compression;
using Dwellory.Engine;
using SkiaSharp;

namespace Dwellory.Content.Art;

/// <summary>Draws all sprites of a finished atlas with their names and anchors, to look at them side by side.</summary>
static class ContactSheet
{
    const int Width = 1600, Gap = 14, Label = 18;

    public static string BundleOf(string output, string atlas) =>
        Path.Combine(output, "android", "spriteatlas", atlas.ToLowerInvariant(), "sd.ab");

    public static void Draw(string output, string name, string pngFile)
    {
        using var bundle = ZipFile.OpenRead(BundleOf(output, name));
        using var stream = bundle.Entries[0].Open();
        var atlas = AtlasFile.Read(stream);
        // The font comes from the same output folder, so the built-in resources must have been
        // written before.
        using var font = new SKFont(SKTypeface.FromFile(Path.Combine(output, "builtin", "Export", "Fonts", "Fredoka_500.ttf")), 12);
        var places = Arrange(atlas, font);
        using var surface = SKSurface.Create(new SKImageInfo(Width, (int)places.Max(place => place.Bottom) + Gap));
        var canvas = surface.Canvas;
        canvas.Clear(new SKColor(0xFFE9DDF0));
        using var frame = new SKPaint { Color = new SKColor(0x30000000), IsStroke = true };
        using var ink = new SKPaint { Color = new SKColor(0xFF4A2545), IsAntialias = true };
        using var anchor = new SKPaint { Color = SKColors.Red };
        foreach (var (sprite, place) in atlas.Sprites.Zip(places))
        {
            canvas.DrawRect(place.Left, place.Top, sprite.Size.X, sprite.Size.Y, frame);
            using var visible = sprite.Visible.Unpack();
            // Interface units per pixel. A sprite 100 units wide with 50 pixels gives 2, so an
            // offset of 5 pixels becomes 10 units.
            var units = sprite.Size / sprite.PixelSize;
            var corner = sprite.Offset * units;
            var box = SKRect.Create(place.Left + corner.X, place.Top + corner.Y, visible.Width * units.X, visible.Height * units.Y);
            canvas.DrawImage(visible, box, new SKSamplingOptions(SKFilterMode.Linear));
            canvas.DrawCircle(place.Left + sprite.Anchor.X, place.Top + sprite.Anchor.Y, 2, anchor);
            canvas.DrawText(sprite.Name, place.Left, place.Bottom - 4, SKTextAlign.Left, font, ink);
        }
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(pngFile, png.ToArray());
    }

    static List<SKRect> Arrange(AtlasFile atlas, SKFont font)
    {
        var places = new List<SKRect>();
        float x = Gap, y = Gap, bottom = y;
        foreach (var sprite in atlas.Sprites)
        {
            var width = Math.Max(sprite.Size.X, font.MeasureText(sprite.Name));
            // A place at 1028 that needs 600 would end at 1628, past 1600, and starts a new row.
            // The first of a row never wraps, however wide, since a new row would give it no more
            // room.
            if (x > Gap && x + width > Width)
                (x, y) = (Gap, bottom + Gap);
            places.Add(SKRect.Create(x, y, width, sprite.Size.Y + Label));
            // The lowest edge so far, not that of the last sprite, so that the next row clears the
            // tallest one.
            bottom = Math.Max(bottom, places[^1].Bottom);
            x += width + Gap;
        }
        return places;
    }
}
