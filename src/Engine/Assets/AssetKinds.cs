using System.Text;

namespace Dwellory.Engine;

/// <summary>How the files of the content build become what the game uses. The endings tell which file of a name is meant.</summary>
public static class AssetKinds
{
    static readonly Dictionary<Type, Kind> kinds = new()
    {
        [typeof(Template)] = new([".template"], static (name, data) => TemplateFile.Read(name, new MemoryStream(data))),
        [typeof(ClipSet)] = new([".clips"], static (_, data) => ClipFile.Read(new MemoryStream(data))),
        [typeof(SpriteAtlas)] = new([".atlas"], static (_, data) => new SpriteAtlas(AtlasFile.Read(new MemoryStream(data)))),
        [typeof(Sprite)] = new([".png", ".jpg"], static (name, data) => Sprite.Decode(data, name)),
        [typeof(Sound)] = new([".ogg"], static (name, data) => new Sound(name, data)),
        [typeof(string)] = new([".json", ".txt", ".xml", ".csv"], static (_, data) => Encoding.UTF8.GetString(data)),
        [typeof(byte[])] = new([""], static (_, data) => data),
    };

    public static Kind Of<T>() => kinds.TryGetValue(typeof(T), out var kind)
        ? kind
        : throw new NotSupportedException($"There are no assets of the kind {typeof(T).Name}.");

    /// <summary>The kind that a file's ending tells; plain bytes for any other.</summary>
    public static (Kind Kind, string Ending) OfFile(string file) =>
        kinds.Values.SelectMany(kind => kind.Endings.Where(file.EndsWith).Select(ending => (kind, ending)))
            .MaxBy(found => found.ending.Length);

    /// <param name="Endings">The endings of the kind's files, the first choice first.</param>
    /// <param name="Read">Makes the asset from its name and bytes; null when the bytes are no such thing.</param>
    public sealed record Kind(string[] Endings, Func<string, byte[], object?> Read);
}
