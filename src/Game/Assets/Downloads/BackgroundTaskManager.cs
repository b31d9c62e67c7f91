namespace Quenlo;

/// <summary>Fetches files quietly while the game goes on. After a failure it waits longer each time, and gives up in the end.</summary>
public sealed class BackgroundTaskManager
{
    const int Tries = 5;
    const float FirstPause = 30;

    readonly Dictionary<string, BackgroundFile> backgroundDownloadFiles = [];

    [NotUsed]
    public void AddDownloadTask(string url, string md5)
    {
        var path = FilePathTools.NormalizePath(url);
        backgroundDownloadFiles.TryAdd(path, new BackgroundFile(path, md5));
    }

    /// <summary>Starts those files that nobody is fetching.</summary>
    public void StartDownload()
    {
        foreach (var file in backgroundDownloadFiles.Values
            .Where(file => !file.IsBusy && !DownloadManager.Instance.IsDownloading(file.Path)).ToList())
            Start(file);
    }

    void Start(BackgroundFile file)
    {
        file.IsBusy = true;
        DownloadManager.Instance.DownloadInSeconds(file.Path, file.Md5, info =>
        {
            if (info.result == DownloadResult.Success)
                backgroundDownloadFiles.Remove(file.Path);
            else if (++file.Failures < Tries)
                Tween.Later(FirstPause * (1 << file.Failures), () => Start(file));
        });
    }

    sealed class BackgroundFile(string path, string md5)
    {
        public readonly string Path = path;
        public readonly string Md5 = md5;
        public int Failures;
        public bool IsBusy;
    }
}
