using System.Net.Http.Headers;
using System.Security.Cryptography;

namespace TorvikSDK;

/// <summary>
/// Keeps files from the network over restarts, as long as their server allows. A file's time stamp is the moment until which it
/// counts, and its digest stands before it: one that was damaged is fetched again.
/// </summary>
sealed class FileDiskCache(string folder)
{
    const long maxCacheSize = 100 << 20;
    const int maxCacheDays = 7;

    public byte[]? Read(string key)
    {
        byte[]? data = null;
        Try(() =>
        {
            if (IsFresh(File.GetLastWriteTimeUtc(FileOf(key))) // a file that isn't there is very old
                && WholeFile.Read(FileOf(key)) is { Length: >= MD5.HashSizeInBytes } kept
                && MD5.HashData(kept.AsSpan(MD5.HashSizeInBytes)).AsSpan().SequenceEqual(kept.AsSpan(0, MD5.HashSizeInBytes)))
                data = kept[MD5.HashSizeInBytes..];
        });
        return data;
    }

    public void Write(string key, byte[] data, CacheControlHeaderValue? rules)
    {
        if (rules is { NoStore: true } or { NoCache: true })
            return;
        var longest = TimeSpan.FromDays(maxCacheDays);
        var until = Time.UtcNow + (rules?.MaxAge < longest ? rules.MaxAge.Value : longest);
        Try(() => WholeFile.Make(FileOf(key), file =>
        {
            File.WriteAllBytes(file, [.. MD5.HashData(data), .. data]);
            File.SetLastWriteTimeUtc(file, until);
        }));
    }

    /// <summary>Drops what has grown old. When there is too much, the files that count for longest stay.</summary>
    public void Trim() => Try(() =>
    {
        var room = maxCacheSize;
        foreach (var file in new DirectoryInfo(folder).GetFiles().OrderByDescending(file => file.LastWriteTimeUtc))
            if (!IsFresh(file.LastWriteTimeUtc) || (room -= file.Length) < 0)
                WholeFile.TryDelete(file.FullName);
    });

    /// <summary>A moment further ahead than any file counts comes from a clock that was wrong.</summary>
    static bool IsFresh(DateTime until) => until > Time.UtcNow && until <= Time.UtcNow.AddDays(maxCacheDays);

    string FileOf(string key) => Path.Combine(folder, key);

    // Without a disk the game only fetches more often.
    static void Try(Action access)
    {
        try
        {
            access();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            DebugUtil.LogWarning("Files from the network can't be kept: {0}", error.Message);
        }
    }
}
