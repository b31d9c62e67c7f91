using System.Numerics;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>The sprites of an atlas by name.</summary>
public sealed class SpriteAtlas
{
    readonly Dictionary<string, Sprite> sprites;

    public SpriteAtlas(AtlasFile file)
    {
        var pages = file.Pages.Select(Unpack).ToArray();
        sprites = new Dictionary<string, Sprite>(file.Sprites.Count);
        foreach (var entry in file.Sprites)
            sprites[entry.Name] = Cut(entry, pages[entry.Page], file.Pages[entry.Page].Width * 4, file.Scale);
    }

    public IReadOnlyCollection<Sprite> Sprites => sprites.Values;

    public Sprite? Find(string name) => sprites.GetValueOrDefault(name);

    static unsafe SKData Unpack(AtlasPage page)
    {
        var pixels = SKData.Create(page.Size);
        page.Unpack(new Span<byte>((void*)pixels.Data, page.Size));
        return pixels;
    }

    // The sprite's image looks at the page's memory, which lives as long as any of its sprites.
    static Sprite Cut(AtlasSprite entry, SKData page, int stride, float scale)
    {
        var info = new SKImageInfo(entry.Width, entry.Height, SKColorType.Bgra8888, SKAlphaType.Premul);
        var first = entry.Y * stride + entry.X * 4;
        using var piece = page.Subset((ulong)first, (ulong)((entry.Height - 1) * stride + entry.Width * 4));
        var full = new Vector2(entry.FullWidth, entry.FullHeight);
        var slices = entry.Slices;
        return new Sprite(entry.Name, SKImage.FromPixels(info, piece, stride))
        {
            Size = full / scale,
            PixelSize = full,
            Offset = new Vector2(entry.OffsetX, entry.OffsetY),
            Pivot = new Vector2(entry.AnchorX / full.X, 1 - entry.AnchorY / full.Y),
            Slices = new Insets(slices.Left / scale, slices.Top / scale, slices.Right / scale, slices.Bottom / scale),
        };
    }
}
