using System.Text.RegularExpressions;

namespace Dwellory;

/// <summary>
/// Knows for each activity or sale which files the server has named, and whether all of them are here. A file's name, such
/// as "ui_beach_12_(md5).ab", tells its bundle ("ui/beach.ab") and the marker that proves its download ("ui/beach.ab.12").
/// </summary>
public abstract class ActivityResHotUpdate<T> : Manager<T> where T : ActivityResHotUpdate<T>, new()
{
    protected readonly Dictionary<string, List<string>> m_ActivityResDict = [];
    protected readonly Dictionary<string, bool> m_ActivityResDownloadedDict = [];

    public bool IsFileNeedDownload(string fileNameWithMd5) =>
        ActivityFile.Parse(fileNameWithMd5) is not { } file || !File.Exists(file.Marker) || !File.Exists(file.Bundle);

    public void DownLoadPost(string fileNameWithMd5)
    {
        if (ActivityFile.Parse(fileNameWithMd5) is not { } file)
            return;
        try
        {
            File.WriteAllBytes(file.Marker, []);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            DebugUtil.LogError("The marker {0} can't be written: {1}", file.Marker, error.Message);
        }
    }

    public bool IsActivityDownloadAllRes(string activityId) =>
        m_ActivityResDict.TryGetValue(activityId, out var files) && !files.Exists(IsFileNeedDownload);

    /// <summary>Looks anew which of them have all their files. The answers change at no other moment.</summary>
    public void CheckActivityResState()
    {
        foreach (var (id, wasHere) in m_ActivityResDownloadedDict.ToList())
        {
            m_ActivityResDownloadedDict[id] = IsActivityDownloadAllRes(id);
            if (wasHere && !m_ActivityResDownloadedDict[id])
                DebugUtil.LogError("The resources of {0} have changed or gone.", id);
        }
    }

    public bool IsActivityResourcesDownloaded(string? activityId) =>
        activityId is not null && m_ActivityResDownloadedDict.GetValueOrDefault(activityId);

    /// <summary>Fetches every file that is missing. One that fails is asked for again at the next call.</summary>
    protected void Pull(ActivityResType kind)
    {
        foreach (var (id, files) in m_ActivityResDict)
            foreach (var name in files.Where(IsFileNeedDownload))
                if (ActivityFile.Parse(name) is null || !ActivityFile.IsPlain(id))
                    DebugUtil.LogError("'{0}' of '{1}' is no name of a resource.", name, id);
                else
                    DownloadManager.Instance.DownloadInSeconds(id, name, kind, info =>
                    {
                        if (info.result == DownloadResult.Success)
                            DownLoadPost(name);
                        else if (info.result != DownloadResult.ForceAbort)
                            DebugUtil.LogError("can not download : {0}", info.url);
                    });
    }
}

/// <summary>Where a file that a server has named lies on this computer.</summary>
sealed partial record ActivityFile(string Bundle, string Marker)
{
    /// <summary>Null for a name that could lead out of the download folder.</summary>
    public static ActivityFile? Parse(string name)
    {
        if (!name.EndsWith(".ab", StringComparison.Ordinal)
            || name[..^3].Split('_') is not [.. { Length: > 0 } path, var tag, _] parts || !parts.All(IsPlain))
            return null;
        var bundle = $"{FilePathTools.persistentDataPath_Platform}/{string.Join('/', path)}.ab";
        return new(bundle, $"{bundle}.{tag}");
    }

    public static bool IsPlain(string part) => Plain().IsMatch(part);

    // Dots stand only between other signs, so neither "." nor ".." passes.
    [GeneratedRegex(@"\A[A-Za-z0-9_-]+(\.[A-Za-z0-9_-]+)*\z")]
    private static partial Regex Plain();
}
