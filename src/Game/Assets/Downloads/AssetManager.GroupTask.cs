namespace Quenlo;

public sealed partial class AssetManager
{
    public enum GroupTaskStatus { None, Downloading, Finished }

    /// <summary>A group of bundles and what has to be fetched for it.</summary>
    public sealed class GroupTask(string groupName)
    {
        List<DownloadInfo> downloads = [];
        ResultCallBack? waiting;

        public string GroupName { get; } = groupName;
        public GroupTaskStatus Status { get; set; }

        /// <summary>Bundles that are missing or out of date by the version files, with their digests.</summary>
        public Dictionary<string, string> FileDict { get; private set; } = [];

        /// <summary>Those of them that are still to come.</summary>
        public Dictionary<string, string> WaitFileDict { get; private set; } = [];

        /// <summary>From 0 to 1; each file counts the same.</summary>
        public float DownloadProgress =>
            Status == GroupTaskStatus.Finished ? 1 : downloads.Select(static file => file.currProgress).DefaultIfEmpty().Average();

        /// <summary>A file of the group is missing here.</summary>
        public bool LacksFiles => FileDict.Keys.Any(file => !FilePathTools.IsFileExists(file));

        /// <summary>All files are here, and some have a newer version.</summary>
        public bool IsOutdated => !LacksFiles && WaitFileDict.Count > 0;

        [NotUsed] public bool CheckFileEmpty() => LacksFiles;
        [NotUsed] public bool CheckFileUpdate() => IsOutdated;

        public void FindNeedDownloadFiles()
        {
            FileDict = AssetUtils.FilterVariantAtlas(VersionManager.Instance.GetUpdateFilesDict(GroupName));
            GenerateWaitFileDict();
        }

        public void GenerateWaitFileDict() => WaitFileDict = DownloadManager.Instance.FiterUpdateFiles(FileDict);

        /// <summary>Fetches what is missing. Who asks while that is under way waits with the others.</summary>
        internal void StartDownloadGroup(ResultCallBack cb)
        {
            waiting += cb;
            if (Status == GroupTaskStatus.Downloading)
                return;
            GenerateWaitFileDict();
            if (WaitFileDict.Count == 0)
            {
                FinishGroupTask();
                return;
            }
            DebugUtil.Log($"download group[{GroupName}] start");
            Status = GroupTaskStatus.Downloading;
            downloads = [.. WaitFileDict.Select(file => DownloadManager.Instance.DownloadInSeconds(file.Key, file.Value, TakeFile))];
        }

        void TakeFile(DownloadInfo file)
        {
            // A file that an earlier, failed run has aborted may answer late.
            if (Status != GroupTaskStatus.Downloading || !downloads.Contains(file))
                return;
            if (file.result != DownloadResult.Success)
            {
                Log.Error($"download group failed: result {file.result}");
                Status = GroupTaskStatus.None;
                foreach (var waiting in WaitFileDict.Keys)
                    DownloadManager.Instance.AbortDownloadTask(waiting);
                Answer(DownloadResultCode.DownloadError);
                return;
            }
            VersionManager.Instance.RefreshRemoteToLocal([file.fileName]);
            WaitFileDict.Remove(file.fileName);
            if (WaitFileDict.Count == 0)
                FinishGroupTask();
        }

        void FinishGroupTask()
        {
            DebugUtil.Log($"download group finished {GroupName}");
            Status = GroupTaskStatus.Finished;
            Answer(DownloadResultCode.Success);
        }

        void Answer(DownloadResultCode result)
        {
            var all = waiting;
            waiting = null;
            all?.Invoke(result);
        }
    }
}
