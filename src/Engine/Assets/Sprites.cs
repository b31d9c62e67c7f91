using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>Finds sprites by the text that templates and clips write: "Atlas#Name".</summary>
public static class Sprites
{
    /// <summary>Shown where a sprite is missing: a pink square with a hole.</summary>
    public static readonly Sprite Missing = CreateMissing();

    /// <summary>The sprite, or one that is easy to see when it is missing.</summary>
    public static Sprite Find(string source)
    {
        var cut = source.IndexOf('#');
        if (cut > 0 && Stage.Assets.FindSprite(source[..cut], source[(cut + 1)..]) is { } sprite)
            return sprite;
        Log.Once($"The sprite '{source}' is missing.");
        return Missing;
    }

    static Sprite CreateMissing()
    {
        using var bitmap = new SKBitmap(new SKImageInfo(48, 48, SKColorType.Bgra8888, SKAlphaType.Premul));
        bitmap.Erase(SKColors.Magenta);
        bitmap.Erase(SKColors.Transparent, new SKRectI(12, 12, 36, 36));
        return new Sprite("missing", SKImage.FromBitmap(bitmap));
    }
}
