namespace TorvikSDK;

/// <summary>The first start after an installation or an update: the installed bundles go to the download root, where all are read and renewed.</summary>
public sealed partial class VersionManager
{
    const string ExportedKey = "InInitialPacketExported";

    public bool IsFirstInstall() => !File.Exists(LocalVersionFile);

    /// <summary>The files in the download root belong to another build, or there are none.</summary>
    public bool IsNeedPatchVersionAfterOverLayInstall() => LoadVersionFileInDownloadPath() is not { } local || local.UniqueID != ReadBuiltIn().UniqueID;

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
    }

    /// <summary>Copies the installed bundles to the download root, once for each build.</summary>
    public async Task CheckInInitialPacketExport(bool forceExport)
    {
        var id = ReadBuiltIn().UniqueID ?? "";
        if (!forceExport && Stage.Store.GetString(ExportedKey) == id)
            return;
        var bundles = InstalledBundles();
        var error = await Wait.For(Task.Run(() => CopyInstalled(bundles)));
        if (error is null)
        {
            Stage.Store.Set(ExportedKey, id);
            return;
        }
        // Until the next start tries again, the game reads these bundles where they were installed.
        TellFailure("Not all installed bundles could be copied", error);
    }

    internal static List<string> InstalledBundles() =>
    [
        .. AssetConfigController.Instance.Groups
            .SelectMany(group => group.GetInInitialPacketPaths(true).Concat(group.GetInInitialPacketPaths(false)))
            .Select(path => path + ".ab"),
    ];

    /// <summary>Returns the first error after all files have had their turn.</summary>
    static Exception? CopyInstalled(List<string> bundles)
    {
        Exception? first = null;
        Parallel.ForEach(bundles, bundle =>
        {
            try
            {
                Copy(bundle);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Interlocked.CompareExchange(ref first, error, null);
            }
        });
        return first;
    }

    // A half-written bundle must never bear the name of a whole one.
    static void Copy(string bundle)
    {
        var target = FilePathTools.GetBundleLoadPath(bundle);
        FilePathTools.CreateFolderByFilePath(target);
        File.Copy(Path.Combine(FilePathTools.streamingAssetsPath_Platform, bundle), target + ".new", overwrite: true);
        File.Move(target + ".new", target, overwrite: true);
    }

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
                    File.Delete(FilePathTools.GetBundleLoadPath(bundle));
            }
    }
}
