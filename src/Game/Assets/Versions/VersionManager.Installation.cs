namespace TorvikSDK;

/// <summary>
/// The first start after an installation or an update: the installed bundles go to the download root, where all are read and
/// renewed.
/// </summary>
public sealed partial class VersionManager
{
    const string ExportedKey = "InInitialPacketExported";

    /// <summary>What the disk said if it had no room for the installed bundles when they were last copied.</summary>
    public Exception? LackOfRoom { get; private set; }

    /// <summary>Bundles that were found damaged. None is repaired twice in a run: what has failed once would fail without end.</summary>
    readonly HashSet<string> repaired = [];

    /// <summary>The download root still holds the bundles of the build before this one.</summary>
    public bool HoldsOldCopies { get; private set; }

    public bool IsFirstInstall() => !File.Exists(LocalVersionFile);

    /// <summary>The files in the download root belong to another build, or there are none.</summary>
    public bool IsNeedPatchVersionAfterOverLayInstall() =>
        LoadVersionFileInDownloadPath() is not { } local || local.UniqueID != ReadBuiltIn().UniqueID;

    /// <summary>Keeps what an earlier build has fetched and this one can use, and copies the installed bundles.</summary>
    public async Task PatchVersionAfterOverLayInstall()
    {
        var installed = ReadBuiltIn();
        if (LoadVersionFileInDownloadPath() is { } old && old.UniqueID != installed.UniqueID)
            if (string.IsNullOrEmpty(old.UniqueID))
                AssetUtils.Empty(FilePathTools.persistentDataPath_Platform);
            else
                KeepDownloads(old, installed);
        Save(installed);
        await CheckInInitialPacketExport(true);
        HoldsOldCopies = false;
    }

    /// <summary>Copies the installed bundles to the download root, once for each build.</summary>
    public async Task CheckInInitialPacketExport(bool forceExport)
    {
        var id = ReadBuiltIn().UniqueID ?? "";
        if (!forceExport && Stage.Store.GetString(ExportedKey) == id)
            return;
        var bundles = InstalledBundles();
        var errors = await CopyInstalled(bundles);
        LackOfRoom = errors.Find(Utils.IsDiskFull);
        if (errors.Count == 0)
        {
            Stage.Store.Set(ExportedKey, id);
            return;
        }
        // Until the next start tries again, the game reads these bundles where they were installed.
        Log.Error($"Not all installed bundles could be copied: {errors[0].Message}");
        Stage.Store.Delete(ExportedKey);
        if (LackOfRoom is not null)
            bundles.ForEach(bundle => WholeFile.TryDelete(FilePathTools.GetBundleLoadPath(bundle))); // or the disk stays full to its last byte
    }

    /// <summary>
    /// Puts a whole bundle in the place of a damaged copy: the installed one if it is the same, or else the server's. Until that has
    /// come, the installed one serves. False when there is nothing to repair, or the disk keeps the copy as it is.
    /// </summary>
    public bool Repair(string bundle)
    {
        var copy = FilePathTools.GetBundleLoadPath(bundle);
        var md5 = (LoadVersionFileInDownloadPath() ?? localVersionFile).Find(bundle)?.Md5;
        if (repaired.Contains(bundle) || AssetUtils.BuildFileMd5(copy) is not { } found || found == md5)
            return false;
        repaired.Add(bundle);
        Log.Warn($"The bundle '{copy}' is damaged and gets replaced.");
        WholeFile.TryDelete(copy);
        if (File.Exists(copy))
            return false;
        var installed = $"{FilePathTools.streamingAssetsPath_Platform}/{bundle}";
        var installedMd5 = AssetUtils.BuildFileMd5(installed);
        if (installedMd5 is not null && installedMd5 != ReadBuiltIn().Find(bundle)?.Md5) // what events bring isn't installed
            EventManager.Instance.Trigger<ConfirmWindowEvent>()
                .Data(LocalizationManager.Instance.GetLocalizedString("&key.UI_folder_damaged_text")).Trigger();
        if (md5 is null || installedMd5 != md5 || DownloadManager.Copy(installed, copy) is not null)
            FetchAgain(bundle);
        return true;
    }

    void FetchAgain(string bundle) => AssetManager.Instance.DownloadVersionFile(_ =>
    {
        if (remoteVersionFile?.Find(bundle)?.Md5 is { } md5)
            DownloadManager.Instance.DownloadInSeconds(bundle, md5, file =>
            {
                if (file.result == DownloadResult.Success)
                    RefreshRemoteToLocal([bundle]);
            });
    });

    internal static List<string> InstalledBundles() =>
    [
        .. AssetConfigController.Instance.Groups
            .SelectMany(group => group.GetInInitialPacketPaths(true).Concat(group.GetInInitialPacketPaths(false)))
            .Select(path => path + ".ab"),
    ];

    internal static Task<List<Exception>> CopyInstalled(IReadOnlyList<string> bundles) =>
        DownloadManager.CopyBundles(FilePathTools.streamingAssetsPath_Platform, FilePathTools.persistentDataPath_Platform, bundles);

    static void KeepDownloads(VersionInfo old, VersionInfo installed)
    {
        foreach (var (name, group) in installed.ResGroups)
            foreach (var (bundle, info) in group.AssetBundles.ToList())
            {
                if (old.Find(name, bundle) is not { } earlier || !FilePathTools.IsFileExists(bundle))
                    continue;
                if (info.HashString == earlier.HashString)
                    group.AssetBundles[bundle] = info with { State = AssetState.ExistInDownLoad };
                else
                    WholeFile.Delete(FilePathTools.GetBundleLoadPath(bundle));
            }
    }
}
