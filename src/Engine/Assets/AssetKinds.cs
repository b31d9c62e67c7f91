using System.Text;

namespace Dwellory.Engine;

/// <summary>The kinds of assets: the endings of their files and how their bytes become what the game works with.</summary>
static class AssetKinds
{
    sealed record Kind(string[] Endings, Func<string, byte[], object?> Read);

    static readonly Dictionary<Type, Kind> kinds = new()
    {
        [typeof(Template)] = new([".template"], (name, bytes) => TemplateFile.Read(name, new MemoryStream(bytes))),
        [typeof(ClipSet)] = new([".clips"], (_, bytes) => ClipFile.Read(new MemoryStream(bytes))),
        [typeof(SpriteAtlas)] = new([".atlas"], (_, bytes) => new SpriteAtlas(AtlasFile.Read(new MemoryStream(bytes)))),
        [typeof(Sprite)] = new([".png", ".jpg", ".webp"], (name, bytes) => Sprite.Decode(bytes, name)),
        [typeof(Sound)] = new([".ogg"], (name, bytes) => new Sound(name, bytes)),
        [typeof(string)] = new([".json", ".txt", ".xml"], (_, bytes) => Encoding.UTF8.GetString(bytes)),
        [typeof(byte[])] = new([".bytes", ".ttf", ".json", ".txt"], (_, bytes) => bytes),
    };

    public static IReadOnlyList<string> EndingsOf(Type type) =>
        kinds.TryGetValue(type, out var kind) ? kind.Endings : throw new ArgumentException($"There are no assets of the type {type.Name}.");

    /// <exception cref="InvalidDataException">The bytes are not what they should be.</exception>
    public static T? Read<T>(string name, byte[] bytes) where T : class => (T?)kinds[typeof(T)].Read(name, bytes);
}
