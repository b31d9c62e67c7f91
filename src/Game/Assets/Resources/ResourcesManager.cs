namespace TorvikSDK;

/// <summary>
/// The one door to the game's assets. The path "UI/UICommon/Notice" names the asset "notice" in the bundle
/// "ui/uicommon.ab"; the case of its letters does not matter. Makers who switch
/// <see cref="AssetConfigController.UseAssetBundle"/> off try changes faster: a file in a folder beside the bundle then counts
/// before the one in it.
/// </summary>
public sealed partial class ResourcesManager : Manager<ResourcesManager>, IEventHandler<DownloadFileEvent>
{
    const int BundleSeconds = 20;
    const int ObjectSeconds = 120;

    readonly Dictionary<string, OpenBundle> bundles = [];
    readonly Dictionary<AssetKey, CacheObject> objects = [];
    readonly Dictionary<AssetKey, Task<object?>> loading = [];

    // A burst of loads, such as a window with its parts, opens its bundle once.
    double bundleCacheDuration = BundleSeconds;
    double objectCacheDuration = ObjectSeconds;

    public override void InitImmediately() => EventManager.Instance.Subscribe(this);

    protected override void OnDestroyed()
    {
        EventManager.Instance.Unsubscribe(this);
        Clear();
    }

    /// <summary>The asset, or null when it is missing or broken. It comes from the cache when it was loaded a short time ago.</summary>
    public T? LoadResource<T>(string name) where T : class
    {
        var key = AssetKey.Of<T>(name);
        if (FindCached(key) is T known)
            return known;
        return Keep(key, ReaderOf<T>(key)()) as T;
    }

    /// <summary>Loads an asset on another thread. The callback always comes, with null when there is no such asset.</summary>
    public void LoadResourceAsync<T>(string name, Action<T?>? onFinished = null) where T : class
    {
        var key = AssetKey.Of<T>(name);
        if (FindCached(key) is T known)
            onFinished?.Invoke(known);
        else
            Run(async () =>
            {
                var asset = await LoadOnce<T>(key);
                if (onFinished is not null)
                    Guard.Call(onFinished, asset);
            });
    }

    /// <summary>Drops what is cached and closes all bundles. Assets that somebody holds stay usable.</summary>
    public void Clear()
    {
        objects.Clear();
        foreach (var name in bundles.Keys.ToList())
            Close(name);
    }

    /// <summary>Gives back all memory that can be spared.</summary>
    public void UnLoadAllCache()
    {
        Clear();
        GC.Collect();
    }

    /// <summary>Drops an asset and closes its bundle: the next load reads the disk.</summary>
    public void ReleaseRes(string path)
    {
        var released = AssetKey.Of<object>(path).Path;
        foreach (var key in objects.Keys.Where(key => key.Path == released).ToList())
        {
            objects.Remove(key);
            Close(key.Bundle);
        }
    }

    public void SetBundleCacheDuration(int seconds) => bundleCacheDuration = seconds;
    public void SetObjectCacheDuration(int seconds) => objectCacheDuration = seconds;

    /// <summary>Keeps whatever is loaded from now on until the game ends, or no longer than usual.</summary>
    public void SetAlwaysCache(bool always) =>
        (bundleCacheDuration, objectCacheDuration) = always ? (double.MaxValue, double.MaxValue) : (BundleSeconds, ObjectSeconds);

    /// <summary>A new copy of a bundle has come in: the next load reads that one.</summary>
    public void OnNotify(DownloadFileEvent message)
    {
        if (message.stage == "finish")
            Close(message.name);
    }

    async Task<T?> LoadOnce<T>(AssetKey key) where T : class
    {
        if (!loading.TryGetValue(key, out var work))
            loading[key] = work = Task.Run<object?>(ReaderOf<T>(key));
        // On another thread a bundle that closes would tear the asset away.
        bundles.GetValueOrDefault(key.Bundle)?.Loads.Add(work);
        var asset = await Wait.For(work);
        if (loading.Remove(key))
            Keep(key, asset);
        return asset as T;
    }

    /// <summary>Opens the asset's bundle and returns what reads the asset, on any thread.</summary>
    Func<T?> ReaderOf<T>(AssetKey key) where T : class
    {
        var bundle = OpenBundleOf(key);
        if (AssetConfigController.Instance.UseAssetBundle)
            return () => bundle?.Load<T>(key.Name);
        return () => LooseFiles.Load<T>(FilePathTools.streamingAssetsPath_Platform, key.Path) ?? bundle?.Load<T>(key.Name);
    }

    object? FindCached(AssetKey key) => objects.GetValueOrDefault(key)?.Asset;

    object? Keep(AssetKey key, object? asset)
    {
        foreach (var (old, entry) in objects)
            if (Time.Now - entry.Since > objectCacheDuration)
                objects.Remove(old);
        if (asset is null)
            DebugUtil.LogError("Asset not found at path:" + key.Path);
        else
            objects[key] = new CacheObject(asset, Time.Now);
        return asset;
    }

    AssetBundle? OpenBundleOf(AssetKey key)
    {
        if (!bundles.TryGetValue(key.Bundle, out var open))
        {
            // Until the first start has copied the installed bundles they are read where they lie.
            if ((AssetBundle.Open(FilePathTools.GetBundleLoadPath(key.Bundle)) ??
                 AssetBundle.Open(Path.Combine(FilePathTools.streamingAssetsPath_Platform, key.Bundle))) is not { } bundle)
                return null;
            bundles[key.Bundle] = open = new OpenBundle(bundle) { LastUse = Time.Now };
            Run(() => CloseWhenIdle(key.Bundle, open));
        }
        open.LastUse = Time.Now;
        return open.Bundle;
    }

    async Task CloseWhenIdle(string name, OpenBundle open)
    {
        while (open.IsLoading || Time.Now - open.LastUse < bundleCacheDuration)
            await Wait.Seconds(Math.Max(1, open.LastUse + bundleCacheDuration - Time.Now));
        if (bundles.GetValueOrDefault(name) == open)
            Close(name);
    }

    void Close(string name)
    {
        if (bundles.Remove(name, out var open))
            open.Bundle.Dispose();
    }

    sealed class OpenBundle(AssetBundle bundle)
    {
        public readonly AssetBundle Bundle = bundle;
        public double LastUse;

        /// <summary>Loads on other threads.</summary>
        public readonly List<Task> Loads = [];

        public bool IsLoading => Loads.RemoveAll(static load => load.IsCompleted) >= 0 && Loads.Count > 0;
    }

    sealed record CacheObject(object Asset, double Since);

    /// <summary>One path may name assets of several kinds, such as a window and its clips.</summary>
    readonly record struct AssetKey(Type Kind, string Path)
    {
        public static AssetKey Of<T>(string path) => new(typeof(T), FilePathTools.NormalizePath(path).ToLowerInvariant());

        public string Bundle => Path[..Math.Max(0, Path.LastIndexOf('/'))] + ".ab";
        public string Name => Path[(Path.LastIndexOf('/') + 1)..];
    }
}
