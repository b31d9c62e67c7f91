namespace Dwellory.Engine;

/// <summary>
/// Finds assets in the folder that the content build has written: "UI/UICommon/Notice" is the asset "notice" in
/// "ui/uicommon.ab". What lies in no bundle is looked for among the built-in files. Tools and tests work with it.
/// </summary>
/// <param name="output">The output folder of the content build.</param>
public sealed class BundleFolder(string output) : IAssets
{
    readonly string bundles = Path.Combine(output, "android");
    readonly string builtIn = Path.Combine(output, "builtin");
    readonly Dictionary<string, AssetBundle?> open = [];
    readonly Dictionary<(Type, string), object?> kept = [];

    /// <summary>Makes the stage use the folder's assets, typefaces and styles.</summary>
    public static BundleFolder Use(string output)
    {
        var folder = new BundleFolder(output);
        Stage.Assets = folder;
        Looks.Load(folder.builtIn);
        return folder;
    }

    /// <summary>The resource paths of all assets with an ending, such as ".template", in lower case.</summary>
    public IEnumerable<string> Find(string ending) =>
        Directory.EnumerateFiles(bundles, "*.ab", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(bundles, file).Replace('\\', '/'))
            .Order(StringComparer.Ordinal)
            .SelectMany(bundle => (Open(bundle)?.Names ?? [])
                .Where(name => name.EndsWith(ending))
                .Select(name => $"{bundle[..^".ab".Length]}/{name[..^ending.Length]}"));

    public T? Load<T>(string path) where T : class
    {
        var key = (typeof(T), path.ToLowerInvariant());
        if (!kept.TryGetValue(key, out var asset))
            kept[key] = asset = ReadBundle<T>(key.Item2) ?? LooseFiles.Load<T>(builtIn, path);
        return (T?)asset;
    }

    public Sprite? FindSprite(string atlas, string name) => Load<SpriteAtlas>($"SpriteAtlas/{atlas}/Hd/{atlas}")?.Find(name);

    T? ReadBundle<T>(string path) where T : class
    {
        var cut = path.LastIndexOf('/');
        return cut > 0 ? Open(path[..cut] + ".ab")?.Load<T>(path[(cut + 1)..]) : null;
    }

    AssetBundle? Open(string name)
    {
        if (!open.TryGetValue(name, out var bundle))
            open[name] = bundle = AssetBundle.Open(Path.Combine(bundles, name));
        return bundle;
    }
}
