using System.Net.Http.Headers;

namespace TorvikSDK;

/// <summary>
/// Keeps files from the network over restarts, as long as their server allows. A file's time stamp is the moment until which it
/// counts.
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
            if (IsFresh(File.GetLastWriteTimeUtc(FileOf(key)))) // a file that isn't there is very old
                data = File.ReadAllBytes(FileOf(key));
        });
        return data;
    }

    public void Write(string key, byte[] data, CacheControlHeaderValue? rules)
    {
        if (rules is { NoStore: true } or { NoCache: true })
            return;
        var longest = TimeSpan.FromDays(maxCacheDays);
        var until = DateTime.UtcNow + (rules?.MaxAge < longest ? rules.MaxAge.Value : longest);
        Try(() =>
        {
            Directory.CreateDirectory(folder);
            var beside = FileOf(key) + ".new";
            File.WriteAllBytes(beside, data);
            File.SetLastWriteTimeUtc(beside, until);
            File.Move(beside, FileOf(key), overwrite: true);
        });
    }

    /// <summary>Drops what has grown old. When there is too much, the files that count for longest stay.</summary>
    public void Trim() => Try(() =>
    {
        var room = maxCacheSize;
        foreach (var file in new DirectoryInfo(folder).GetFiles().OrderByDescending(file => file.LastWriteTimeUtc))
            if (!IsFresh(file.LastWriteTimeUtc) || (room -= file.Length) < 0)
                file.Delete();
    });

    /// <summary>A moment further ahead than any file counts comes from a clock that was wrong.</summary>
    static bool IsFresh(DateTime until) => until > DateTime.UtcNow && until <= DateTime.UtcNow.AddDays(maxCacheDays);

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
