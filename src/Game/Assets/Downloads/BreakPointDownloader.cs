/*
 * Downloads one file by resuming its partial copy, for DownloadManager, which runs it inside
 * Task.Run and queues the file again after a failure while tries are left. Three steps must keep
 * their order: AskForSize fills info.downloadSize, FetchRest appends up to that size,
 * MoveIntoPlace checks the digest and publishes. A step returns null to let the next one run, or a
 * result that ends the try. They share info.downloadedSize, which has to match the temp file's
 * length because the range request starts there.
 */
using System.Net;
using System.Net.Http.Headers;
using static TorvikSDK.Network.API.Protocol.BiEventCommon.Types;

namespace TorvikSDK;

/// <summary>
/// One try at a file, on a thread of its own: it asks for the size, adds what is missing to the ".temp" file beside the
/// target, and moves that into place when its digest fits.
/// </summary>
sealed class BreakPointDownloader(DownloadInfo info, CancellationToken stop)
{
    /// <summary>How long the server may be silent.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);

    /// <summary>
    /// A copy, since DownloadManager's Abort sets info.retry to 0 while this runs; the reports keep
    /// the number that the try began with.
    /// </summary>
    readonly int retry = info.retry;
    string savePath = "";
    string tempPath = "";

    public async Task<DownloadResult> Download()
    {
        try
        {
            savePath = FilePathTools.GetBundleLoadPath(info.fileName);
            tempPath = savePath + ".temp";
            FilePathTools.CreateFolderByFilePath(savePath);
            info.downloadedSize = File.Exists(tempPath) ? (int)new FileInfo(tempPath).Length : 0;
            return await AskForSize() ?? await FetchRest() ?? MoveIntoPlace();
        }
        catch (OperationCanceledException) when (stop.IsCancellationRequested)
        {
            // A stop after the size request ends up here; one during it is caught in Head and
            // comes back as ServerUnreachable.
            Report(CommonGameEventType.HeadFileAbort, 0, retry);
            return NoResponse(DownloadResult.ForceAbort);
        }
        catch (Exception error) when (error is HttpRequestException or OperationCanceledException)
        {
            return NoResponse(DownloadResult.ServerUnreachable);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return FailToWrite(error);
        }
        catch (ArgumentException error)
        {
            // A name or an address that no honest server gives.
            return Fail(DownloadResult.Failed, error.Message);
        }
    }

    /// <summary>Null when the download can go on.</summary>
    async Task<DownloadResult?> AskForSize()
    {
        Report(CommonGameEventType.HeadFileStart, 0, retry);
        using var limit = Limit();
        using var answer = await Head(limit.Token);
        if (answer is null)
            return DownloadResult.ServerUnreachable;
        if ((int)answer.StatusCode is < 200 or > 399)
            Report(CommonGameEventType.HeadFileFailure, 0, retry);
        // A missing length is null and fails the pattern, as do zero and sizes over int.MaxValue,
        // so the cast below loses nothing.
        if (answer is not
            {
                StatusCode: HttpStatusCode.OK
            or HttpStatusCode.PartialContent, Content.Headers.ContentLength: > 0 and <= int.MaxValue and var size
            })
            return DownloadResult.Failed;
        info.downloadSize = (int)size;
        Report(CommonGameEventType.HeadFileSuccess, info.downloadSize, retry);
        return null;
    }

    /// <summary>Null when no answer came.</summary>
    async Task<HttpResponseMessage?> Head(CancellationToken limit)
    {
        try
        {
            var answer = await ResourceServer.Client.SendAsync(ResourceServer.Ask(HttpMethod.Head, info.url), limit);
            stop.ThrowIfCancellationRequested();
            return answer;
        }
        catch (Exception error) when (error is HttpRequestException or OperationCanceledException)
        {
            var type = stop.IsCancellationRequested ? CommonGameEventType.HeadFileAbort
                : error is OperationCanceledException ? CommonGameEventType.HeadFileTimeout
                : CommonGameEventType.HeadFileFailure;
            Report(type, 0, retry);
            return null;
        }
    }

    /// <summary>Null when the whole file is here.</summary>
    async Task<DownloadResult?> FetchRest()
    {
        Report(CommonGameEventType.DownloadFileStart, info.downloadedSize);
        using var limit = Limit();
        var question = ResourceServer.Ask(HttpMethod.Get, info.url);
        // With 300 bytes here of 1000 this asks for 300-1000. Math.Max matters when the temp file
        // is too long: RangeHeaderValue throws if the end lies before the start, so 1200 of 1000
        // asks for 1200-1200.
        question.Headers.Range = new RangeHeaderValue(info.downloadedSize, Math.Max(info.downloadedSize, info.downloadSize));
        // Returning at the headers keeps the body out of memory. Buffered whole, it would have to
        // fit UsualClient's 4 MB cap and arrive within one Patience period.
        using var answer = await ResourceServer.Client.SendAsync(question, HttpCompletionOption.ResponseHeadersRead, limit.Token);
        if (!answer.IsSuccessStatusCode)
        {
            // The file was larger than the server's: the next try begins anew.
            if (answer.StatusCode == HttpStatusCode.RequestedRangeNotSatisfiable)
                WholeFile.Delete(tempPath);
            return Fail(DownloadResult.Failed, ((int)answer.StatusCode).ToString());
        }

        await using var source = await answer.Content.ReadAsStreamAsync(limit.Token);
        // Closed when this method returns, before MoveIntoPlace reads and moves the file.
        await using var target = new FileStream(tempPath, FileMode.Append);
        var buffer = new byte[64 * 1024];
        // One that goes on after its end would fill the disk.
        while (info.downloadedSize < info.downloadSize && await Receive(source, buffer, limit.Token) is > 0 and var count)
        {
            target.Write(buffer, 0, count);
            info.downloadedSize += count;
            // Each piece renews the 20 seconds, so a slow download goes on as long as bytes keep
            // coming.
            limit.CancelAfter(Patience);
        }
        // A stream that ends early gets here too; the digest then fails in MoveIntoPlace.
        return null;
    }

    // A broken line is no fault of this computer's disk.
    static async Task<int> Receive(Stream source, byte[] buffer, CancellationToken stop)
    {
        try
        {
            return await source.ReadAsync(buffer, stop);
        }
        catch (IOException error)
        {
            // As an IOException it would reach FailToWrite; this type leads to ServerUnreachable
            // instead.
            throw new HttpRequestException("The connection broke.", error);
        }
    }

    DownloadResult MoveIntoPlace()
    {
        // A temp file that can't be read gives null and counts as a mismatch.
        if (AssetUtils.BuildFileMd5(tempPath) != info.fileMd5)
        {
            // Wrong bytes must go, or the next try would resume after them and fail again.
            WholeFile.Delete(tempPath);
            info.downloadedSize = 0;
            return Fail(DownloadResult.Md5Error, "md5");
        }
        WholeFile.Replace(tempPath, savePath);
        Report(CommonGameEventType.DownloadFileSuccess, info.downloadedSize);
        return DownloadResult.Success;
    }

    DownloadResult FailToWrite(Exception error)
    {
        var stage = Utils.IsDiskFull(error) ? "DiskFullException" : "IOException";
        Stage.Post(() => EventManager.Instance.Trigger<DownloadFileEvent>().Data(info.fileName, stage, info.downloadedSize).Trigger());
        return Fail(DownloadResult.Failed, stage);
    }

    DownloadResult NoResponse(DownloadResult result)
    {
        Report(CommonGameEventType.DownloadFileFailure, 0, "rep=null");
        return result;
    }

    DownloadResult Fail(DownloadResult result, string reason)
    {
        Report(CommonGameEventType.DownloadFileFailure, info.downloadedSize, reason);
        return result;
    }

    void Report(CommonGameEventType type, params object[] details)
    {
        // The texts are made before the post, so later changes to info don't alter them.
        // HeadFileStart on a first try sends the file name, "0" and "3".
        string[] texts = [info.fileName, .. details.Select(detail => Convert.ToString(detail)!)];
        Stage.Post(() => IServerClient.Current.SendCommonGameEvent(type, texts));
    }

    /// <summary>
    /// Cancelled by stop or after Patience, whichever comes first, so a catch has to ask stop which
    /// of them it was.
    /// </summary>
    CancellationTokenSource Limit()
    {
        var limit = CancellationTokenSource.CreateLinkedTokenSource(stop);
        limit.CancelAfter(Patience);
        return limit;
    }
}
