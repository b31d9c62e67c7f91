namespace TorvikSDK;

/// <summary>
/// Fetches files from the resource server, a few at a time, and tries again when it fails. Each request is answered
/// exactly once; an interrupted file goes on where it stopped, also after a restart.
/// </summary>
public sealed partial class DownloadManager : Manager<DownloadManager>
{
    readonly List<DownloadInfo> pendingDownloads = [];
    readonly Dictionary<string, Running> running = [];
    int maxDownloads = 4;

    /// <summary>Fetches a bundle of the current release.</summary>
    public DownloadInfo DownloadInSeconds(string filename, string md5, Action<DownloadInfo>? onComplete)
    {
        var name = FilePathTools.NormalizePath(filename);
        return Request(new DownloadInfo(name, md5, ReleaseAddress(name)), onComplete);
    }

    /// <summary>
    /// Fetches a file of an event or a sale. Its name tells where it belongs and what it holds: "ui_uieaster_x_(md5).ab" is
    /// saved as "ui/uieaster.ab".
    /// </summary>
    public DownloadInfo DownloadInSeconds(string directoryName, string fileNameWithMd5, ActivityResType resType,
        Action<DownloadInfo>? onComplete)
    {
        var parts = Path.ChangeExtension(fileNameWithMd5, null).Split('_');
        var name = string.Join('/', parts.SkipLast(2)) + ".ab";
        var folder = resType == ActivityResType.Activity ? "activities" : "bundles";
        return Request(new DownloadInfo(
            name, parts[^1], $"{FilePathTools.AssetBundleDownloadPath}/{folder}/{directoryName}/{fileNameWithMd5}"), onComplete);
    }

    /// <summary>Fetches any file of a folder on the resource server.</summary>
    public DownloadInfo DownloadInSeconds(
        string directoryName, string filename, string md5, Action<DownloadInfo>? onComplete, Action<int, int>? onProgressChange)
    {
        var name = FilePathTools.NormalizePath(filename);
        var info = Request(new DownloadInfo(name, md5, $"{FilePathTools.AssetBundleDownloadPath}/{directoryName}/{name}"), onComplete);
        info.onProgressChange += onProgressChange;
        return info;
    }

    public bool IsDownloading(string fileName) => running.ContainsKey(fileName);

    [NotUsed]
    public void SetMaxDownloadsCount(int count)
    {
        maxDownloads = count;
        DebugUtil.Log("Set Max Downloads Count:{0}", count);
    }

    /// <summary>Those of the wanted files, with their digests, that are missing here or differ.</summary>
    public Dictionary<string, string> FiterUpdateFiles(IReadOnlyDictionary<string, string> srcDict) =>
        srcDict.Where(file => AssetUtils.BuildFileMd5(FilePathTools.GetBundleLoadPath(file.Key)) != file.Value.Trim()).ToDictionary();

    /// <summary>Stops a download. Whoever asked for it is told.</summary>
    public void AbortDownloadTask(string fileName)
    {
        foreach (var info in pendingDownloads.Where(info => info.fileName == fileName).ToList())
            Drop(info);
        if (running.TryGetValue(fileName, out var download))
            download.Abort();
    }

    /// <summary>Stops all downloads, those that wait too.</summary>
    public void AbortAllDownloadTask()
    {
        foreach (var info in pendingDownloads.ToList())
            Drop(info);
        foreach (var download in running.Values)
            download.Abort();
    }

    /// <summary>Stops all downloads and gives their callbacks a frame to settle.</summary>
    [NotUsed]
    public async Task StopAllDownloadTask()
    {
        AbortAllDownloadTask();
        await Wait.Frame;
    }

    protected override void OnUpdate(float seconds)
    {
        foreach (var download in running.Values)
            download.Info.TellProgress();
        while (running.Count < maxDownloads && pendingDownloads.Find(info => !running.ContainsKey(info.fileName)) is { } next)
        {
            pendingDownloads.Remove(next);
            Run(() => Download(next));
        }
    }

    protected override void OnDisabled()
    {
        foreach (var download in running.Values)
            download.Abort();
    }

    DownloadInfo Request(DownloadInfo info, Action<DownloadInfo>? onComplete)
    {
        // Who asks for what is on its way already waits with the others.
        var known = pendingDownloads.Concat(running.Values.Select(download => download.Info))
            .FirstOrDefault(other => other.fileName == info.fileName && other.fileMd5 == info.fileMd5 && !other.IsAborted);
        if (known is null)
            pendingDownloads.Add(known = info);
        known.onComplete += onComplete;
        return known;
    }

    async Task Download(DownloadInfo info)
    {
        var stop = new CancellationTokenSource();
        running[info.fileName] = new Running(info, stop);
        info.result = await Wait.For(Task.Run(() => new BreakPointDownloader(info, stop.Token).Download()));
        info.TellProgress();
        running.Remove(info.fileName);
        if (info.result is not (DownloadResult.Success or DownloadResult.ForceAbort) && info.retry > 0)
        {
            info.retry--;
            pendingDownloads.Add(info);
            return;
        }
        if (info.result == DownloadResult.Success)
            EventManager.Instance.Trigger<DownloadFileEvent>().Data(info.fileName, "finish", info.downloadedSize).Trigger();
        info.Finish();
    }

    void Drop(DownloadInfo info)
    {
        pendingDownloads.Remove(info);
        (info.IsAborted, info.result) = (true, DownloadResult.ForceAbort);
        info.Finish();
    }

    static string ReleaseAddress(string name)
    {
        if (OutsideAssetConfigController.Instance is { } outside
            && VersionManager.Instance.GetLocalVersion().Find(name) is { FromOutside: true } bundle)
            return $"{outside.GetAssetBundleDownloadPath(forceBeta: false)}/{outside.RootVersionValue}/{bundle.AssetBundleNameOutside}";
        return $"{FilePathTools.AssetBundleDownloadPath}/{VersionManager.Instance.GetResRootVersion()}/{name}";
    }

    sealed record Running(DownloadInfo Info, CancellationTokenSource Stop)
    {
        public void Abort()
        {
            (Info.IsAborted, Info.retry) = (true, 0);
            Stop.Cancel();
        }
    }
}
