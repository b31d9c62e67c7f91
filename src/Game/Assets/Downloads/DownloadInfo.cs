namespace TorvikSDK;

/// <summary>How a download ended.</summary>
public enum DownloadResult { Unknown = -1, Success, Failed, TimeOut, ServerUnreachable, Md5Error, ForceAbort }

/// <summary>From which folder of the resource server the files of events and sales come.</summary>
public enum ActivityResType { Non = -1, Activity, Bundle }

/// <summary>A file that somebody has asked for, and how far it has come.</summary>
public sealed class DownloadInfo
{
    const int Retries = 3;

    internal DownloadInfo(string fileName, string fileMd5, string url)
    {
        (this.fileName, this.fileMd5, this.url) = (fileName, fileMd5.Trim(), url);
    }

    /// <summary>The path under the download root.</summary>
    public string fileName { get; }

    /// <summary>The digest that the whole file must have.</summary>
    public string fileMd5 { get; }

    public string url { get; }

    /// <summary>Bytes of the whole file; 0 until the server has told.</summary>
    public int downloadSize { get; internal set; }

    /// <summary>Bytes that are here, those of earlier tries included.</summary>
    public int downloadedSize { get; internal set; }

    /// <summary>From 0 to 1.</summary>
    public float currProgress =>
        result == DownloadResult.Success ? 1 : downloadSize > 0 ? Math.Min(1, (float)downloadedSize / downloadSize) : 0;

    /// <summary>Tries that are left.</summary>
    public int retry { get; internal set; } = Retries;

    /// <summary>The download is over; <see cref="result"/> is final.</summary>
    public bool isFinished { get; private set; }
    public DownloadResult result { get; internal set; } = DownloadResult.Unknown;

    internal Action<DownloadInfo>? onComplete { get; set; }
    internal Action<int, int>? onProgressChange { get; set; }
    internal bool IsAborted { get; set; }

    int toldSize;

    internal void TellProgress()
    {
        if (downloadedSize == toldSize)
            return;
        toldSize = downloadedSize;
        if (onProgressChange is { } tell)
            Guard.Call(() => tell(toldSize, downloadSize));
    }

    internal void Finish()
    {
        isFinished = true;
        foreach (var callback in Delegate.EnumerateInvocationList(onComplete))
            Guard.Call(callback, this);
    }
}
