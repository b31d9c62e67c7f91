namespace TorvikSDK;

/// <summary>
/// Loads the game's assets. The path "UI/UICommon/Notice" names the asset "notice" in the bundle "ui/uicommon.ab"; the
/// case of its letters does not matter. Developers who switch <see cref="AssetConfigController.UseAssetBundle"/> off try
/// changes faster: a file in a folder beside the bundle then counts before the one in it.
/// </summary>
public sealed partial class ResourcesManager : Manager<ResourcesManager>, IEventHandler<DownloadFileEvent>
{
    const int MAX_DEPENDENCY_DEEP = 6;

    readonly Dictionary<AssetKey, CacheObject> dicCacheObject = [];

    // Seconds of game time. A burst of loads, such as a window with its parts, opens its bundle once.
    int bundleCacheDuration = 20;
    int objectCacheDuration = 120;
    bool alwaysCache;

    public OnMemoryAssetBundleManager AssetBundleCache { get; set; } = new();

    public override void InitImmediately() => EventManager.Instance.Subscribe(this);

    protected override void OnDestroyed()
    {
        EventManager.Instance.Unsubscribe(this);
        Clear();
    }

    /// <summary>The asset, or null when it is missing or broken. It comes from the cache when it was loaded a short time ago.</summary>
    /// <param name="forceBundle">No file beside the bundle counts.</param>
    public T? LoadResource<T>(string? name, bool forceBundle = false, bool addToCache = true) where T : class
    {
        if (KeyOf<T>(name) is not { } key)
            return null;
        if (!forceBundle && LoadLoose<T>(key) is { } loose)
            return loose;
        if (TryGetCoValue(key, out T? known))
            return known;
        if (!alwaysCache)
            TryClearCache();
        return SubLoadResource<T>(key, addToCache);
    }

    T? SubLoadResource<T>(AssetKey key, bool addToCache) where T : class
    {
        var opened = new List<string>();
        if (LoadBundle(key.Bundle, opened, 0) is not { } bundle)
        {
            DebugUtil.LogError("Asset not found at path:" + key.Path);
            return null;
        }
        var asset = bundle.Load<T>(key.Name) ?? LoadRepaired<T>(key, bundle);
        if (addToCache)
            AddCache(key.Path, asset);
        if (!alwaysCache && opened.Count > 0)
            Run(() => UnloadAssetbundle(opened));
        return asset;
    }

    /// <summary>
    /// The asset of a bundle that turned out to be damaged, out of the whole one that has taken its place; null for an asset that is
    /// missing for another reason.
    /// </summary>
    T? LoadRepaired<T>(AssetKey key, AssetBundle? bundle) where T : class
    {
        if (bundle is not { IsDamaged: true })
            return null;
        // A closed one was repaired for another asset, while this one was being read.
        if (!bundle.IsClosed)
        {
            if (!VersionManager.Instance.Repair(key.Bundle))
                return null;
            AssetBundleCache.Unload(key.Bundle, force: true);
        }
        return SubLoadResource<T>(key, addToCache: false);
    }

    /// <summary>Opens a bundle and those that it depends on; one that is open already gains a reference.</summary>
    /// <param name="bundles">Gets the names of those that had to be opened.</param>
    /// <param name="stackSizeForCheck">How many dependencies lie between it and the bundle that was asked for.</param>
    public AssetBundle? LoadBundle(string path, List<string> bundles, int stackSizeForCheck)
    {
        if (stackSizeForCheck > MAX_DEPENDENCY_DEEP)
        {
            DebugUtil.LogWarning(
                "{0}.LoadBundle, path = {1}, dependency stack reach max count({2}, check if its a bad bundle strategy or a dead code cycle!)",
                nameof(ResourcesManager), path, MAX_DEPENDENCY_DEEP);
            return null;
        }
        var info = InfoOf(path);
        if (AssetBundleCache.GetAssetBundle(path) is not { } bundle)
        {
            if (Opening(path)() is not { } opened)
                return null;
            bundles.Add(path);
            AssetBundleCache.AddAssetBundle(bundle = opened, info);
        }
        foreach (var dependency in info.DependenciesBundleNames ?? [])
            if (!bundles.Contains(dependency))
                LoadBundle(dependency, bundles, stackSizeForCheck + 1);
        return bundle;
    }

    /// <summary>Releases each of some bundles once, after a while.</summary>
    public async Task UnloadAssetbundle(List<string> bundles)
    {
        await Wait.Seconds(bundleCacheDuration);
        foreach (var name in bundles)
            AssetBundleCache.Unload(name, force: false);
    }

    public void AddCache<T>(string key, T? asset) where T : class => dicCacheObject[AssetKey.Of<T>(key)] = new CacheObject(asset, Time.Now);

    /// <summary>Forgets the assets that were loaded long ago. Those that somebody holds stay usable.</summary>
    public void TryClearCache()
    {
        foreach (var (key, entry) in dicCacheObject)
            if (Time.Now - entry.time > objectCacheDuration)
                dicCacheObject.Remove(key);
    }

    /// <summary>Forgets an asset and releases its bundle once.</summary>
    /// <param name="free">Also gives back the memory of its pixels.</param>
    [NotUsed]
    public void ReleaseRes(string path, bool free = false)
    {
        var released = AssetKey.Of<object>(path);
        foreach (var (key, entry) in dicCacheObject)
            if (key.Path == released.Path && dicCacheObject.Remove(key) && free)
                foreach (var sprite in entry.obj switch { SpriteAtlas atlas => atlas.Sprites, Sprite one => [one], _ => [] })
                    sprite.Unload();
        AssetBundleCache.Unload(released.Bundle, force: false);
    }

    /// <summary>Gives back the memory of all assets that nobody holds.</summary>
    public void UnLoadAllCache()
    {
        dicCacheObject.Clear();
        GC.Collect();
    }

    /// <summary>Drops what is cached and closes all bundles. Assets that somebody holds stay usable.</summary>
    public void Clear()
    {
        dicCacheObject.Clear();
        AssetBundleCache.Clear();
    }

    [NotUsed] public void SetBundleCacheDuration(int seconds) => bundleCacheDuration = seconds;
    [NotUsed] public void SetObjectCacheDuration(int seconds) => objectCacheDuration = seconds;

    /// <summary>Keeps whatever is loaded from now on until the game ends, or no longer than usual.</summary>
    [NotUsed] public void SetAlwaysCache(bool always) => alwaysCache = always;

    /// <summary>A new copy of a bundle has come in: the next load reads that one.</summary>
    public void OnNotify(DownloadFileEvent message)
    {
        if (message.stage == "finish")
            AssetBundleCache.Unload(message.name, force: true);
    }

    /// <summary>
    /// What opens the file of a bundle, on any thread. The launch screen shows before the installed bundles are copied, at the
    /// first start and after an update: until then they are read where they lie.
    /// </summary>
    internal static Func<AssetBundle?> Opening(string name)
    {
        if (!FilePathTools.IsBundleName(name))
            return static () => null;
        var (copy, installed) = (FilePathTools.GetBundleLoadPath(name), Path.Combine(FilePathTools.streamingAssetsPath_Platform, name));
        if (VersionManager.Instance.HoldsOldCopies)
            return () => AssetBundle.Open(installed) ?? AssetBundle.Open(copy);
        return () =>
        {
            if (AssetBundle.Open(copy) is { } bundle)
                return bundle;
            if (File.Exists(copy))
                Stage.Post(() => VersionManager.Instance.Repair(name));
            return AssetBundle.Open(installed);
        };
    }

    /// <summary>The version file doesn't know the bundles of events; they are kept under the name by which they were asked for.</summary>
    static AssetBundleInfo InfoOf(string bundle) => VersionManager.Instance.GetAssetBundleInfo(bundle) with { AssetBundleName = bundle };

    static T? LoadLoose<T>(AssetKey key) where T : class =>
        AssetConfigController.Instance.UseAssetBundle ? null : LooseFiles.Load<T>(FilePathTools.streamingAssetsPath_Platform, key.Path);

    bool TryGetCoValue<T>(AssetKey key, out T? asset) where T : class =>
        (asset = dicCacheObject.GetValueOrDefault(key)?.obj as T) is not null;

    /// <summary>Null, with a line in the log, for what is no resource path.</summary>
    static AssetKey? KeyOf<T>(string? path)
    {
        if (path is not null && !path.Contains('\0') && AssetKey.Of<T>(path) is var key && !Path.IsPathRooted(key.Path)
            && !key.Path.Contains("../"))
            return key;
        DebugUtil.LogError("Asset not found at path:" + path);
        return null;
    }

    sealed record CacheObject(object? obj, double time);

    /// <summary>One path may name assets of several kinds, such as a window and its clips.</summary>
    readonly record struct AssetKey(Type Kind, string Path)
    {
        public static AssetKey Of<T>(string path) => new(typeof(T), FilePathTools.NormalizePath(path).ToLowerInvariant());

        public string Bundle => Path[..Math.Max(0, Path.LastIndexOf('/'))] + ".ab";
        public string Name => Path[(Path.LastIndexOf('/') + 1)..];
    }
}
