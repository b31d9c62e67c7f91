namespace Dwellory.Engine;

/// <summary>
/// Finds assets in the bundles that the content build has written: "UI/UICommon/Notice" is the asset "notice" in
/// "ui/uicommon.ab". Templates, clips and atlases are kept once they are loaded.
/// </summary>
/// <param name="bundles">The folder of the bundles.</param>
/// <param name="builtIn">The folder of loose files that can be read before any bundle; they are looked at when no bundle has the asset.</param>
public sealed class BundleFolder(string bundles, string? builtIn = null) : IAssets
{
    readonly Dictionary<string, Bundle?> open = [];
    readonly Dictionary<(Type, string), object?> kept = [];

    /// <summary>
    /// Makes the stage use what the content build has written: its assets, typefaces and styles.
    /// </summary>
    /// <param name="output">The output folder of the content build.</param>
    public static BundleFolder Use(string output)
    {
        var folder = new BundleFolder(Path.Combine(output, "android"), Path.Combine(output, "builtin"));
        Stage.Assets = folder;
        folder.LoadLooks();
        return folder;
    }

    public T? Load<T>(string path) where T : class
    {
        if (typeof(T) == typeof(string) || typeof(T) == typeof(byte[]))
            return Read<T>(path);
        var key = (typeof(T), path.ToLowerInvariant());
        if (!kept.TryGetValue(key, out var asset))
            kept[key] = asset = Read<T>(path);
        return (T?)asset;
    }

    public Sprite? FindSprite(string atlas, string name) => Load<SpriteAtlas>($"SpriteAtlas/{atlas}/{atlas}")?.Find(name);

    /// <summary>Closes all bundles and forgets what was loaded, so that changed files are read anew.</summary>
    public void Forget()
    {
        foreach (var bundle in open.Values)
            bundle?.Dispose();
        open.Clear();
        kept.Clear();
    }

    /// <summary>Reads the typefaces and the style sheet, which lie among the built-in files.</summary>
    public void LoadLooks()
    {
        if (builtIn is null)
            return;
        var fonts = Path.Combine(builtIn, "Export", "Fonts");
        if (Directory.Exists(fonts))
            foreach (var file in Directory.GetFiles(fonts, "*_???.ttf"))
                Fonts.Add(int.Parse(Path.GetFileNameWithoutExtension(file)[^3..]), File.ReadAllBytes(file));
        if (Read<string>("Export/Styles") is { } styles)
            Stage.Styles = StyleSheet.Parse(styles);
    }

    T? Read<T>(string path) where T : class
    {
        path = path.Replace('\\', '/');
        var cut = path.LastIndexOf('/');
        var bundle = cut > 0 ? Open(path[..cut].ToLowerInvariant() + ".ab") : null;
        return bundle?.Load<T>(path[(cut + 1)..]) ?? ReadBuiltIn<T>(path);
    }

    T? ReadBuiltIn<T>(string path) where T : class
    {
        if (builtIn is null)
            return null;
        foreach (var ending in AssetKinds.EndingsOf(typeof(T)))
            if (Path.Combine(builtIn, path + ending) is var file && File.Exists(file))
                return AssetKinds.Read<T>(path[(path.LastIndexOf('/') + 1)..], File.ReadAllBytes(file));
        return null;
    }

    Bundle? Open(string name)
    {
        if (!open.TryGetValue(name, out var bundle))
            open[name] = bundle = Bundle.Open(Path.Combine(bundles, name));
        return bundle;
    }
}
