using System.Text;

namespace TorvikSDK;

/// <summary>
/// Knows which bundles this computer holds and which the current release has: three version files, the installed one, the
/// local one in the download root and the remote one on the resource server.
/// </summary>
public sealed partial class VersionManager : Manager<VersionManager>
{
    const string BuiltInVersionFile = "versionfile/Version";
    const string versionFileName = "Version.txt";

    VersionInfo localVersionFile = new();
    VersionInfo? remoteVersionFile;

    /// <summary>Game time of the last remote file; null when it has to be fetched.</summary>
    double? remoteLoadedAt;

    bool lacksRoom;

    public string RemoteVersionFileName => $"Version.{AssetConfigController.Instance.VersionCode}.txt";

    static string LocalVersionFile => $"{FilePathTools.persistentDataPath_Platform}/{versionFileName}";

    public override void InitImmediately()
    {
        localVersionFile = ReadBuiltIn();
        HoldsOldCopies = LoadVersionFileInDownloadPath() is { } local && local.UniqueID != localVersionFile.UniqueID;
    }

    public VersionInfo GetLocalVersion() => localVersionFile;
    public VersionInfo? GetRemoteVersion() => remoteVersionFile;

    /// <summary>The release's folder on the resource server.</summary>
    public string? GetResRootVersion() => remoteVersionFile?.Version;

    /// <summary>The release as the player sees it, such as "v1.0.0".</summary>
    public string GetResDesplayVersion() => remoteVersionFile?.Version?.Replace('_', '.') ?? "v0.0.0";

    [NotUsed]
    public int GetVersionCode() =>
        int.TryParse(AssetConfigController.Instance.VersionCode, out var code) ? code : 0;

    /// <summary>
    /// Reads the local and the remote version file, unless that was done within a day. Tells whether the remote one is there.
    /// </summary>
    public void LoadVersionFile(Action<bool> onComplete)
    {
        if (remoteVersionFile is not null && Time.Now - remoteLoadedAt < TimeSpan.SecondsPerDay)
            onComplete(true);
        else
            Run(async () => onComplete(await LoadVersionFiles()));
    }

    /// <summary>The bundles of a group that are missing here or out of date, with the digest that each must have.</summary>
    /// <param name="assetbundleName">The one bundle that is wanted of a group that isn't fetched as a whole.</param>
    public Dictionary<string, string> GetUpdateFilesDict(string groupName, string? assetbundleName = null)
    {
        if (remoteVersionFile?.ResGroups.GetValueOrDefault(groupName) is not { } remote)
            return [];
        var local = localVersionFile.ResGroups.GetValueOrDefault(groupName);
        var isWhole = (local ?? remote).UpdateWholeGroup;
        return remote.AssetBundles
            .Where(bundle => isWhole || bundle.Key == assetbundleName)
            .Where(bundle => !(bundle.Value.HasSameContent(local?.AssetBundles.GetValueOrDefault(bundle.Key))
                && FilePathTools.IsFileExists(bundle.Key)))
            .ToDictionary(bundle => bundle.Key, bundle => bundle.Value.Md5 ?? "");
    }

    /// <summary>Notes that bundles have been fetched.</summary>
    public void RefreshRemoteToLocal(IReadOnlyCollection<string> files)
    {
        if (remoteVersionFile is null)
            return;
        foreach (var (name, remote) in remoteVersionFile.ResGroups)
            foreach (var (bundle, info) in remote.AssetBundles)
            {
                if (!files.Contains(bundle))
                    continue;
                if (!localVersionFile.ResGroups.TryGetValue(name, out var local))
                    localVersionFile.ResGroups[name] =
                        local = new() { Version = remote.Version, UpdateWholeGroup = remote.UpdateWholeGroup };
                local.AssetBundles[bundle] = info;
            }
        SaveVersionFile();
    }

    /// <summary>Tells the player once when the disk is full, and again only if there was room in between.</summary>
    public void SaveVersionFile()
    {
        var lackedRoom = lacksRoom;
        lacksRoom = Utils.IsDiskFull(Save(localVersionFile));
        if (lacksRoom && !lackedRoom)
            EventManager.Instance.Trigger<ConfirmWindowEvent>()
                .Data(LocalizationManager.Instance.GetLocalizedString("&key.UI_storagefull_notice_text"), () => lacksRoom).Trigger();
    }

    /// <summary>The version file of the download root; null when it is missing or damaged.</summary>
    public VersionInfo? LoadVersionFileInDownloadPath()
    {
        try
        {
            return File.Exists(LocalVersionFile) ? VersionInfo.Parse(Encoding.UTF8.GetString(WholeFile.Read(LocalVersionFile))) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error("The list of downloaded bundles can't be read and counts as missing", error);
            return null;
        }
    }

    async Task<bool> LoadVersionFiles()
    {
        localVersionFile = LoadVersionFileInDownloadPath() ?? ReadBuiltIn();
        // Without the server the computer counts as up to date: what it fetched earlier may be newer than what was installed.
        if (OfflineMode)
        {
            remoteVersionFile = localVersionFile;
            return true;
        }
        if (await FetchRemote() is not { } remote)
        {
            remoteVersionFile = localVersionFile;
            return false;
        }
        remoteVersionFile = remote;
        remoteLoadedAt = Time.Now;
        if (StorageManager.Instance.GetStorage<StorageCommon>() is { } common)
            common.ResVersion = remote.Version ?? "";
        return true;
    }

    async Task<VersionInfo?> FetchRemote()
    {
        var address = $"{FilePathTools.AssetBundleDownloadPath}/{RemoteVersionFileName}";
        return VersionInfo.Parse(await Wait.For(Task.Run(() => ResourceServer.ReadText(address))));
    }

    internal static VersionInfo ReadBuiltIn() => VersionInfo.Parse(BuiltInResources.Load<string>(BuiltInVersionFile)) ?? new VersionInfo();

    public static void CreateFile(string path, string filename, string info)
    {
        DebugUtil.Log($"write version:{path}/{filename}");
        WholeFile.Write($"{path}/{filename}", Encoding.UTF8.GetBytes(info + "\n"));
    }

    /// <summary>
    /// Writes the local version file. Where that fails the game goes on, and the next start prepares the download root again.
    /// </summary>
    /// <returns>What went wrong, if anything.</returns>
    static Exception? Save(VersionInfo version)
    {
        try
        {
            CreateFile(FilePathTools.persistentDataPath_Platform, versionFileName, version.ToJson());
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The list of downloaded bundles can't be written: {error.Message}");
            return error;
        }
    }
}
