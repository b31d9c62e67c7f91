namespace TorvikSDK;

/// <summary>Loads without holding up a frame: bundles are opened and assets are read on other threads.</summary>
public sealed partial class ResourcesManager
{
    /// <summary>So many bundle files are read at one time.</summary>
    const int MAX_REQUEST = 50;

    readonly Queue<AssetBundleAsyncLoader> _requestQueue = [];
    readonly List<AssetBundleAsyncLoader> _currentLoadQueue = [];
    readonly List<AssetBundleAsyncLoader> _nonCompleteLoaderSet = []; // in the order of asking: seeded runs must repeat
    readonly Dictionary<string, AssetBundleAsyncLoader> _loaderCache = [];
    int _requestRemain = MAX_REQUEST;
    bool _isCurrentLoading;

    /// <summary>The callback always comes, at once for a cached asset, and with null when there is no such asset.</summary>
    public void LoadResourceAsync<T>(string? name, Action<T?>? onFinished = null) where T : class
    {
        if (KeyOf<T>(name) is not { } key)
        {
            onFinished?.Invoke(null);
            return;
        }
        if (LoadLoose<T>(key) is var known && (known is not null || TryGetCoValue(key, out known)))
        {
            onFinished?.Invoke(known);
            return;
        }
        if (!alwaysCache)
            TryClearCache();
        if (AssetBundleCache.GetAssetBundle(key.Bundle) is { } open)
            Run(() => LoadFromAssetBundle<T>(open, key.Name, asset => Finish(asset, open)));
        else
            LoadAssetBundleAsync(
                key.Bundle, loader => Run(() => LoadFromAssetBundle<T>(loader.AssetBundle, key.Name, asset => Finish(asset, loader.AssetBundle))));

        void Finish(T? asset, AssetBundle? bundle)
        {
            asset ??= LoadRepaired<T>(key, bundle);
            // Who asked for it at the same time gets the same one.
            if (TryGetCoValue(key, out T? earlier))
                asset = earlier;
            AddCache(key.Path, asset);
            if (onFinished is not null)
                Guard.Call(onFinished, asset);
        }
    }

    public async Task LoadFromAssetBundle<T>(AssetBundle? bundle, string fileName, Action<T?>? onFinished) where T : class
    {
        T? asset = null;
        if (bundle is { IsClosed: false })
            asset = await Wait.For(bundle.LoadAsync<T>(fileName));
        else
            DebugUtil.LogError("LoadFromAssetBundle error: null, bundle = null");
        onFinished?.Invoke(asset);
    }

    /// <summary>Opens a bundle and those that it depends on, beginning with the next frame.</summary>
    public AssetBundleAsyncLoader LoadAssetBundleAsync(string path, AssetBundleAsyncLoader.LoaderCompleteHandler? handler)
    {
        var loader = CreateLoader(FilePathTools.NormalizePath(path).ToLowerInvariant());
        loader.onComplete += handler;
        _isCurrentLoading = true;
        if (!_nonCompleteLoaderSet.Contains(loader))
            _nonCompleteLoaderSet.Add(loader);
        return loader;
    }

    /// <summary>The one loader of a bundle. One whose bundle was missing or has been closed begins anew.</summary>
    public AssetBundleAsyncLoader CreateLoader(string name)
    {
        if (!_loaderCache.TryGetValue(name, out var loader))
        {
            if (string.IsNullOrEmpty(VersionManager.Instance.GetAssetBundleInfo(name).AssetBundleName))
                DebugUtil.LogError("### abInfo Error: ###" + name);
            _loaderCache[name] = loader = new AssetBundleAsyncLoader(InfoOf(name));
        }
        Renew(loader);
        return loader;
    }

    static void Renew(AssetBundleAsyncLoader loader)
    {
        if (loader is { IsComplete: true, AssetBundle: null or { IsClosed: true } })
            loader.OnBundleUnload(InfoOf(loader.assetBundleInfo.AssetBundleName!));
    }

    protected override void OnUpdate(float seconds)
    {
        if (!_isCurrentLoading)
            return;
        CheckNewLoaders();
        CheckQueue();
    }

    void CheckNewLoaders()
    {
        if (_nonCompleteLoaderSet.Count == 0)
            return;
        AssetBundleAsyncLoader[] loaders = [.. _nonCompleteLoaderSet];
        _nonCompleteLoaderSet.Clear();
        _currentLoadQueue.AddRange(loaders);
        foreach (var loader in loaders)
        {
            Renew(loader);
            loader.Start();
        }
    }

    void CheckQueue()
    {
        while (_requestRemain > 0 && _requestQueue.TryDequeue(out var loader))
            LoadBundleAsync(loader);
    }

    void LoadBundleAsync(AssetBundleAsyncLoader loader)
    {
        if (loader.IsComplete)
            return;
        _requestRemain--;
        Run(loader.LoadFromCachedFile);
    }

    /// <summary>Lines up a loader whose dependencies are open.</summary>
    internal void Enqueue(AssetBundleAsyncLoader loader) => _requestQueue.Enqueue(loader);

    /// <summary>Takes what a loader has read, and returns the open bundle: another load may have opened it meanwhile.</summary>
    internal AssetBundle? TakeRead(AssetBundleInfo info, AssetBundle? read)
    {
        _requestRemain++;
        if (AssetBundleCache.GetAssetBundle(info.AssetBundleName!) is { } open)
        {
            read?.Dispose();
            return open;
        }
        AssetBundleCache.AddAssetBundle(read, info);
        return read;
    }

    internal void LoadComplete(AssetBundleAsyncLoader loader)
    {
        _currentLoadQueue.RemoveAll(other => other == loader);
        _isCurrentLoading = _currentLoadQueue.Count + _nonCompleteLoaderSet.Count > 0;
    }

    internal void LoadError(AssetBundleAsyncLoader loader)
    {
        DebugUtil.LogError("### Cant load AB : " + loader.assetBundleInfo.AssetBundleName + " ###");
        LoadComplete(loader);
    }
}
