namespace TorvikSDK;

public enum LoadState { State_None, State_Loading, State_Error, State_Complete }

/// <summary>How far several loaders have come.</summary>
[NotUsed]
public sealed record AssetBundleAsyncLoadProgress(float percent, int total, int complete, AssetBundleAsyncLoader? loader);

/// <summary>Opens one bundle on another thread, after those that it depends on.</summary>
public sealed class AssetBundleAsyncLoader(AssetBundleInfo info)
{
    public delegate void LoaderCompleteHandler(AssetBundleAsyncLoader loader);

    /// <summary>The dependencies that are still loading.</summary>
    readonly List<AssetBundleAsyncLoader> depLoaders = [];

    /// <summary>Called once when the loader is through, then forgotten.</summary>
    public event LoaderCompleteHandler? onComplete;

    public AssetBundleInfo assetBundleInfo { get; private set; } = info;
    public LoadState state { get; private set; }

    /// <summary>Null when the file is missing or no bundle.</summary>
    public AssetBundle? AssetBundle { get; private set; }

    public bool IsComplete => state is LoadState.State_Error or LoadState.State_Complete;

    static ResourcesManager Manager => ResourcesManager.Instance;

    /// <summary>A loader that is through tells its new listeners the earlier result.</summary>
    public void Start()
    {
        if (state == LoadState.State_None)
            LoadDepends();
        else if (state == LoadState.State_Error)
            Error();
        else if (state == LoadState.State_Complete)
            Complete();
    }

    /// <summary>Makes the next start read the file again.</summary>
    public void OnBundleUnload(AssetBundleInfo current) => (state, AssetBundle, assetBundleInfo) = (LoadState.State_None, null, current);

    public void FireEvent()
    {
        var listeners = onComplete;
        onComplete = null;
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Guard.Call(() => listener(this));
    }

    void LoadDepends()
    {
        state = LoadState.State_Loading;
        foreach (var name in assetBundleInfo.DependenciesBundleNames ?? [])
        {
            // Of bundles that depend on each other, the one that was asked for last doesn't wait.
            if (Manager.AssetBundleCache.GetAssetBundle(name) is not null
                || Manager.CreateLoader(name) is var loader && loader.WaitsFor(this))
                continue;
            depLoaders.Add(loader);
            loader.onComplete += OnDepComplete;
            if (loader.state == LoadState.State_None)
                loader.Start();
        }
        CheckDepComplete();
    }

    bool WaitsFor(AssetBundleAsyncLoader other) => this == other || depLoaders.Any(loader => loader.WaitsFor(other));

    void OnDepComplete(AssetBundleAsyncLoader dependency)
    {
        depLoaders.Remove(dependency);
        CheckDepComplete();
    }

    void CheckDepComplete()
    {
        if (depLoaders.Count == 0)
            Manager.Enqueue(this);
    }

    internal async Task LoadFromCachedFile()
    {
        var open = ResourcesManager.Opening(assetBundleInfo.AssetBundleName!);
        AssetBundle = Manager.TakeRead(assetBundleInfo, await Wait.For(Task.Run(open)));
        Complete();
    }

    void Complete()
    {
        state = LoadState.State_Complete;
        FireEvent();
        Manager.LoadComplete(this);
    }

    /// <summary>Ends the loader without a bundle.</summary>
    public void Error()
    {
        state = LoadState.State_Error;
        FireEvent();
        Manager.LoadError(this);
    }
}
