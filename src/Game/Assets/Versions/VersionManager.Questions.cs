namespace TorvikSDK;

/// <summary>What tools and developers may ask and do with the version files beyond what the game needs.</summary>
public sealed partial class VersionManager
{
    public VersionItemInfo? GetGroupVersion(string groupName) => localVersionFile.ResGroups.GetValueOrDefault(groupName);

    /// <summary>What is known of a bundle here; an empty record for an unknown one.</summary>
    public AssetBundleInfo GetAssetBundleInfo(string assetBundleName) => localVersionFile.Find(assetBundleName) ?? new AssetBundleInfo();

    public List<string> GetFilesInGroup(string groupName) =>
        [.. GetGroupVersion(groupName)?.AssetBundles.Keys ?? Enumerable.Empty<string>()];

    [NotUsed]
    public List<string> GetUpdateFiles(string groupName, string? assetbundleName = null) =>
        [.. GetUpdateFilesDict(groupName, assetbundleName).Keys];

    /// <summary>The download root is empty or belongs to another release.</summary>
    [NotUsed]
    public bool IsNeedCopyFilesToDownloadPath() =>
        LoadVersionFileInDownloadPath() is not { } local || local.Version != ReadBuiltIn().Version;

    [NotUsed] public void SaveInitialVersionFileToDownloadPath() => Save(ReadBuiltIn());

    /// <summary>Notes that a bundle has been fetched or, in a group that is fetched as a whole, all of them.</summary>
    public void RefreshRemoteToLocal(string groupName, string assetbundleName)
    {
        if (remoteVersionFile?.ResGroups.GetValueOrDefault(groupName) is not { } remote || GetGroupVersion(groupName) is not { } local)
            return;
        if (local.UpdateWholeGroup)
            local.AssetBundles = new(remote.AssetBundles);
        else if (remote.AssetBundles.TryGetValue(assetbundleName, out var info))
            local.AssetBundles[assetbundleName] = info;
        else
            return;
        SaveVersionFile();
    }

    /// <summary>Starts the protected mode with bundles that were downloaded before it, by their own version file.</summary>
    [NotUsed]
    public void StartProtectAndMergeDownloadedVersions(VersionInfo? downloadedVersionFile)
    {
        StartProtect();
        foreach (var (name, group) in downloadedVersionFile?.ResGroups ?? [])
            if (!localVersionFile.ResGroups.TryAdd(name, group))
                foreach (var (bundle, info) in group.AssetBundles)
                    localVersionFile.ResGroups[name].AssetBundles.TryAdd(bundle, info);
        SaveVersionFile();
    }
}
