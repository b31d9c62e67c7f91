namespace Dwellory.Engine;

/// <summary>The sprites of an atlas by name.</summary>
public sealed class SpriteAtlas(AtlasFile file)
{
    readonly Dictionary<string, Sprite> sprites = file.Sprites.ToDictionary(entry => entry.Name, entry => new Sprite(entry));

    public IReadOnlyCollection<Sprite> Sprites => sprites.Values;

    public Sprite? Find(string name) => sprites.GetValueOrDefault(name);

    /// <summary>The atlas that holds, by the same names, what of an atlas's sprites gives light by itself.</summary>
    public static string LightsOf(string atlas) => atlas + "_lights";
}
