namespace Dwellory;

/// <summary>The art of the later areas, which is fetched when it is needed.</summary>
public sealed partial class DecorationManager
{
    readonly OrderedDictionary<int, AssetManager.GroupTask> areaGroupTasks = [];

    internal static bool IsOnLocalNetwork => DeviceHelper.GetNetworkStatus() == DeviceHelper.NetworkStatus.Wifi;

    /// <summary>The download of an area's art, with its state and progress.</summary>
    public AssetManager.GroupTask? FindAreaGroupTask(int areaId) => areaGroupTasks.GetValueOrDefault(areaId);

    /// <summary>Whether all buildings of a live event can be shown.</summary>
    public bool IsActivityResourceLoaded(EActivityType activity_type) => buildings.Values.All(building =>
        building.Config.OpenActivityType != (int)activity_type || building.BuildingPoint.Area.ActivityResourceLoaded);

    /// <summary>Whether some of an area's files are missing here.</summary>
    public bool CheckAreaWaitDownload(int areaId)
    {
        if (!AssetConfigController.Instance.UseAssetBundle)
            return false;
        var task = areaGroupTasks[areaId] = AssetManager.Instance.GetGroupTask($"Area{areaId}");
        var isWaiting = AssetManager.Instance.VersionFileLoadFinished
            ? task.LacksFiles
            : VersionManager.Instance.GetGroupVersion(task.GroupName) is not { } group ||
              AssetUtils.FilterVariantAtlas(group.AssetBundles.Keys.ToDictionary(file => file))
                  .Keys.Any(file => !FilePathTools.IsFileExists(file));
        if (!isWaiting)
            task.Status = AssetManager.GroupTaskStatus.Finished;
        return isWaiting;
    }

    /// <summary>Fetches an area's art, and that of the areas before it.</summary>
    /// <param name="endProtect">Also in the first run, which by itself fetches nothing.</param>
    /// <param name="showFailInfo">The player is told of a failure and may try again.</param>
    public void DownloadAreaResource(int areaId, bool endProtect, bool showFailInfo)
    {
        if (endProtect && VersionManager.Instance.ProtectMode)
            VersionManager.Instance.EndProtect();
        AssetManager.Instance.DownloadVersionFile(result =>
        {
            if (result == AssetManager.DownloadResultCode.Success)
                PureDownloadAreaResource(areaId, OnFailed);
            else
                OnFailed();
        });

        void OnFailed()
        {
            if (showFailInfo)
                Run(AskToRetry);
        }

        async Task AskToRetry()
        {
            if (!await DownloadQuestion.Ask())
                return;
            await Wait.Frame;
            DownloadAreaResource(areaId, endProtect, showFailInfo);
        }
    }

    /// <param name="failed">Runs when the art of this very area has not come.</param>
    public void PureDownloadAreaResource(int areaId, Action? failed = null)
    {
        CheckPureDownloadAreaResource(areaId, failed);
        foreach (var other in areas.Values.Where(area => area.Id < areaId || area.IsInitial && area.Id != areaId))
            CheckPureDownloadAreaResource(other.Id);
    }

    /// <summary>Fetches one area's art unless it is here or on its way.</summary>
    public void CheckPureDownloadAreaResource(int areaId, Action? failed = null)
    {
        if (FindAreaGroupTask(areaId) is not { Status: AssetManager.GroupTaskStatus.None } task)
            return;
        DebugUtil.Log("download group [{0}] download start", task.GroupName);
        AssetManager.Instance.DownloadGroup(task.GroupName, result =>
        {
            DebugUtil.Log("download group [{0}] download result: [{1}]", task.GroupName, result);
            if (result == AssetManager.DownloadResultCode.Success)
                OnAreaDownloaded(areas[areaId]);
            else
                failed?.Invoke();
        });
    }

    void OnAreaDownloaded(DecorationArea area)
    {
        if (area.IsInitial)
            area.SetAreaActivityResourceLoaded(refresh: true);
        else
        {
            foreach (var task in waitingLoadTasks.GetValueOrDefault(area.Id) ?? [])
                ExecuteLoadTask(task);
            area.SetAreaResourceLoaded(replaceSceneObject: true);
        }
        // Only for newcomers: the others would jump back to where their rounds begin.
        if (area.Config.UnlockSceneNpc != "")
            CurrentWorld?.CheckForeverStory(false);
    }

    /// <summary>Runs something in the next frame.</summary>
    [NotUsed]
    public static async Task DelayCall(Action? cb)
    {
        await Wait.Frame;
        cb?.Invoke();
    }
}
