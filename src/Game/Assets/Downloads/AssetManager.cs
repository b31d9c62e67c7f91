namespace Quenlo;

/// <summary>Brings groups of bundles up to date: the common ones at the login, an area's before it is shown.</summary>
public sealed partial class AssetManager : Manager<AssetManager>
{
    /// <summary>How bundles end that hold the fine and the coarse form of an atlas.</summary>
    public const string HD_RES_END_STRING = "hd.ab", SD_RES_END_STRING = "sd.ab";

    readonly Dictionary<string, GroupTask> _groupTaskDict = [];

    public enum DownloadResultCode
    {
        Success, Downloading, AlreadyDownload, VersionFileLoadFailed, InProtectMode,
        InOfflineMode, DownloadError
    }

    public delegate void ResultCallBack(DownloadResultCode result);

    /// <summary>The version files have been loaded.</summary>
    public bool VersionFileLoadFinished { get; private set; }

    /// <summary>Tells whether the version files are usable, after loading them when that is still to be done.</summary>
    public void DownloadVersionFile(ResultCallBack cb)
    {
        if (VersionManager.Instance.ProtectMode)
            cb(DownloadResultCode.InProtectMode);
        else if (VersionManager.Instance.OfflineMode)
            cb(DownloadResultCode.InOfflineMode);
        else if (VersionFileLoadFinished)
            cb(DownloadResultCode.Success);
        else
            VersionManager.Instance.LoadVersionFile(isLoaded =>
            {
                VersionFileLoadFinished |= isLoaded;
                cb(isLoaded ? DownloadResultCode.Success : DownloadResultCode.VersionFileLoadFailed);
            });
    }

    /// <summary>
    /// A group and what it lacks. One that the version file doesn't know lacks nothing: it was installed with the program.
    /// </summary>
    public GroupTask GetGroupTask(string groupName)
    {
        if (_groupTaskDict.TryGetValue(groupName, out var known))
            return known;
        var task = _groupTaskDict[groupName] = new GroupTask(groupName);
        if (VersionManager.Instance.GetGroupVersion(groupName) is not null)
            task.FindNeedDownloadFiles();
        else
            DebugUtil.Log($"not found group[{groupName}], default in package");
        return task;
    }

    /// <summary>Fetches what a group lacks.</summary>
    public void DownloadGroup(string groupName, ResultCallBack cb)
    {
        if (_groupTaskDict.TryGetValue(groupName, out var known))
            Download(known, cb);
        else
            DownloadVersionFile(result =>
            {
                if (result == DownloadResultCode.Success)
                    Download(GetGroupTask(groupName), cb);
                else
                    cb(result);
            });
    }

    /// <summary>
    /// Fetches what several groups lack and returns those that lack something. The callback comes once: with the first error,
    /// or when all are complete. Without any group it never comes.
    /// </summary>
    public List<GroupTask> DownloadGroupList(IEnumerable<string> groupNameList, ResultCallBack cb)
    {
        var tasks = groupNameList.Select(GetGroupTask).Where(task => task.WaitFileDict.Count > 0).ToList();
        var left = tasks.Count;
        foreach (var task in tasks)
            task.StartDownloadGroup(Count);
        return tasks;

        void Count(DownloadResultCode result)
        {
            if (left == 0)
                return;
            left = result == DownloadResultCode.Success ? left - 1 : 0;
            if (left == 0)
                cb(result);
        }
    }

    static void Download(GroupTask task, ResultCallBack cb)
    {
        if (task.Status != GroupTaskStatus.None)
        {
            cb(task.Status == GroupTaskStatus.Finished ? DownloadResultCode.AlreadyDownload : DownloadResultCode.Downloading);
            return;
        }
        task.FindNeedDownloadFiles();
        task.StartDownloadGroup(cb);
    }
}
