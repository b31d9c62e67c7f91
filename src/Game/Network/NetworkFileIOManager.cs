using System.Net;
using System.Security.Cryptography;
using System.Text;

namespace TorvikSDK;

/// <summary>Fetches pictures by their address, each once however many ask for it.</summary>
public sealed class NetworkFileIOManager : Manager<NetworkFileIOManager>
{
    const int LargestFile = 32 << 20;

    static readonly TimeSpan timeout = TimeSpan.FromSeconds(60);

    readonly Dictionary<string, FileBytes?> downloadingActions = [];
    readonly FileDiskCache disk = new(Path.Combine(Machine.DataFolder, "pictures"));
    Task trimming = Task.CompletedTask;

    /// <param name="status">The server's answer; 0 when the file was in memory or no answer came.</param>
    public delegate void FileBytes(bool success, byte[] data, int status);

    public override void InitImmediately() => trimming = Task.Run(disk.Trim);

    /// <summary>Gives a file that is in memory at once, also through the callback; another one comes through the callback alone.</summary>
    public byte[]? GetFileBytesWithUrl(string url, FileBytes? callback)
    {
        if (url == "")
            return null;
        var key = Url2Key(url);
        if (FileMemoryCacheManager.Instance.GetDataFromMemoryCache(key) is { } known)
        {
            callback?.Invoke(true, known, 0);
            return known;
        }
        var isOnItsWay = downloadingActions.TryGetValue(key, out var waiting);
        downloadingActions[key] = waiting + callback;
        if (!isOnItsWay)
            Run(() => Download(url, key));
        return null;
    }

    /// <summary>Nobody waits for this file any more. It is fetched to the end for the next one who asks.</summary>
    [NotUsed] public void RemoveGetFileBytesResponse(string url) => downloadingActions.Remove(Url2Key(url));

    public static string Url2Key(string url) => url == "" ? "" : Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(url)));

    async Task Download(string url, string key)
    {
        var (success, data, status) = await Wait.For(Task.Run(() => Fetch(url, key)));
        // Only real answers are kept: an error page is no picture.
        if (success)
            FileMemoryCacheManager.Instance.AddDataToMemoryCache(key, data);
        if (downloadingActions.Remove(key, out var waiting))
            foreach (var callback in Delegate.EnumerateInvocationList(waiting))
                Guard.Call(() => callback(success, data, status));
    }

    async Task<(bool Success, byte[] Data, int Status)> Fetch(string url, string key)
    {
        // A file that was just written anew must not go with the old ones.
        await trimming;
        if (disk.Read(key) is { } kept)
            return (true, kept, (int)HttpStatusCode.OK);
        try
        {
            using var end = new CancellationTokenSource(timeout);
            using var answer = await ResourceServer.Client.GetAsync(url, HttpCompletionOption.ResponseHeadersRead, end.Token);
            await answer.Content.LoadIntoBufferAsync(LargestFile, end.Token);
            var data = await answer.Content.ReadAsByteArrayAsync(end.Token);
            if (answer.IsSuccessStatusCode)
                disk.Write(key, data, answer.Headers.CacheControl);
            return (answer.IsSuccessStatusCode, data, (int)answer.StatusCode);
        }
        catch (Exception error) when (error is HttpRequestException or OperationCanceledException or IOException
            or InvalidOperationException or NotSupportedException or UriFormatException)
        {
            DebugUtil.LogWarning("{0} can't be fetched: {1}", url, error.Message);
            return (false, [], 0);
        }
    }
}
