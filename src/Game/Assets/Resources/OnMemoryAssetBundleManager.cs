namespace TorvikSDK;

/// <summary>An open bundle, and how many requests have found it open.</summary>
public sealed class OnMemoryAssetBundle(AssetBundle bundle)
{
    [NotUsed] public string AssetBundleName => AssetBundle.Name;
    public AssetBundle AssetBundle { get; } = bundle;
    public int RefCount { get; private set; }

    public void AddRef() => RefCount++;
    public void Unload() => RefCount--;
}

/// <summary>The open bundles by name. Closing one never harms the assets that were loaded from it.</summary>
public sealed class OnMemoryAssetBundleManager
{
    readonly Dictionary<string, OnMemoryAssetBundle> onMemoryAssetbundleDictionary = [];

    /// <exception cref="ArgumentException">A bundle of that name is open already.</exception>
    public void AddAssetBundle(AssetBundle? bundle, AssetBundleInfo info)
    {
        if (bundle is not null)
            onMemoryAssetbundleDictionary.Add(
                info.AssetBundleName is { Length: > 0 } name ? name : bundle.Name.Replace('_', '/'), new(bundle));
    }

    /// <summary>An open bundle, which gains a reference; null when it is not open.</summary>
    public AssetBundle? GetAssetBundle(string name)
    {
        var open = onMemoryAssetbundleDictionary.GetValueOrDefault(name);
        open?.AddRef();
        return open?.AssetBundle;
    }

    [NotUsed] public bool CheckAssetBundleExists(string name) => onMemoryAssetbundleDictionary.ContainsKey(name);

    [NotUsed] public string[] GetNoOnMemoryNames(string[] names) => [.. names.Where(name => !CheckAssetBundleExists(name))];

    /// <summary>Takes a reference away and closes the bundle when none is left.</summary>
    /// <param name="force">Closes it whatever is left.</param>
    public void Unload(string name, bool force)
    {
        if (!onMemoryAssetbundleDictionary.TryGetValue(name, out var open))
            return;
        open.Unload();
        if (open.RefCount >= 1 && !force)
            return;
        open.AssetBundle.Dispose();
        onMemoryAssetbundleDictionary.Remove(name);
    }

    public void Clear()
    {
        foreach (var open in onMemoryAssetbundleDictionary.Values)
            open.AssetBundle.Dispose();
        onMemoryAssetbundleDictionary.Clear();
    }
}
