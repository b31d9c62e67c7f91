namespace Dwellory.Engine;

/// <summary>Finds sprites by the text that templates and clips write: "Atlas#Name".</summary>
public static class Sprites
{
    public static Sprite? Find(string source)
    {
        var cut = source.IndexOf('#');
        if (cut > 0 && Stage.Assets.FindSprite(source[..cut], source[(cut + 1)..]) is { } sprite)
            return sprite;
        Log.Once($"The sprite '{source}' is missing.");
        return null;
    }
}
