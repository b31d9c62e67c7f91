/*
 * Decides whether the scene behind the curtains can be entered, and downloads what it lacks.
 * CurtainsLoadingController makes a new object for each attempt and awaits Prepare, while its
 * OnLateUpdate reads IsFetching and Progress for the percentage. Prepare tries the answers that
 * need no download first. Bundles names the restaurant's files for both the offline check and the
 * download, so a change there affects both.
 */
namespace Dwellory;

/// <summary>The bundles that a cooking level or its kitchen shop needs. Those of the first restaurant are always here.</summary>
sealed class NextSceneResources(CurtainsLoadingParm parm)
{
    readonly List<DownloadInfo> downloads = [];
    float shown;

    /// <summary>Something is on its way.</summary>
    public bool IsFetching => downloads.Exists(static file => !file.isFinished);

    /// <summary>From 0 to 1 over the files that are still on their way. It never goes back.</summary>
    public float Progress
    {
        get
        {
            // Finished files leave both sums, so the plain share can fall: 80 of 100 and 10 of 100
            // give 0.45, but once the first is finished only 0.1 is left, and shown stays at 0.45.
            // Files of size 0 are left out, which keeps the divisor above zero.
            var left = downloads.Where(static file => !file.isFinished && file.downloadedSize < file.downloadSize).ToList();
            if (left.Count > 0)
                shown = Math.Max(shown,
                    (float)left.Sum(static file => (long)file.downloadedSize) / left.Sum(static file => (long)file.downloadSize));
            return shown;
        }
    }

    /// <summary>
    /// The type pattern binds before the &amp;&amp;, so restaurant 1 needs nothing in either scene
    /// type.
    /// </summary>
    bool NeedsRestaurant => parm.m_NextSceneType is SceneType.Game or SceneType.UpgradeShop && parm.m_Parm1 != 1;

    /// <summary>The next scene can be entered with the files that are here.</summary>
    public bool CanOfflineEnterNextScene =>
        !NeedsRestaurant || parm.m_ActivityType == EActivityType.NONE && Bundles().All(FilePathTools.IsFileExists);

    /// <summary>Fetches what is missing. False when that can't be done.</summary>
    public async Task<bool> Prepare()
    {
        var versions = VersionManager.Instance;
        if (versions.ProtectMode && !CanOfflineEnterNextScene)
            versions.EndProtect();
        if (!NeedsRestaurant)
            return true;
        if (!Machine.IsOnline || versions.OfflineMode)
            return CanOfflineEnterNextScene;
        // The version file has to load first; if it can't, the && skips the download and the
        // answer is false.
        return await Wait.Answer<bool>(versions.LoadVersionFile) && await Fetch(DownloadManager.Instance.FiterUpdateFiles(FindFiles()));
    }

    Dictionary<string, string> FindFiles()
    {
        var versions = VersionManager.Instance;
        var files = versions.GetUpdateFilesDict("CommonRes");
        Merge(versions.GetUpdateFilesDict("ConfigRes"));
        if (parm.m_ActivityType == EActivityType.NONE)
            foreach (var bundle in Bundles())
                Merge(versions.GetUpdateFilesDict("MapRes", bundle));
        return files;

        void Merge(Dictionary<string, string> more)
        {
            foreach (var (bundle, md5) in more)
                files.TryAdd(bundle, md5);
        }
    }

    async Task<bool> Fetch(Dictionary<string, string> files)
    {
        var hasFailed = false;
        foreach (var (name, md5) in files)
            downloads.Add(DownloadManager.Instance.DownloadInSeconds(name, md5, file =>
            {
                if (file.result == DownloadResult.Success)
                    VersionManager.Instance.RefreshRemoteToLocal([name]);
                else
                    hasFailed = true;
            }));
        // The first failure ends the wait while other downloads may still run; the controller
        // aborts them before it asks. With no files it ends at once and the result is true.
        await Wait.Until(() => hasFailed || !IsFetching);
        return !hasFailed;
    }

    /// <summary>
    /// For restaurant 3 a level needs maps/map3.ab, the Map3GameAtlas bundle and
    /// audios/bgm/bgm_map3.ab; its shop needs the map and Map3Atlas. An atlas without a path is
    /// left out.
    /// </summary>
    IEnumerable<string> Bundles()
    {
        var map = parm.m_Parm1;
        var isShop = parm.m_NextSceneType == SceneType.UpgradeShop;
        yield return $"maps/map{map}.ab";
        if (ResourcesManager.Instance.GetNormalSpriteAtlasPath(isShop ? $"Map{map}Atlas" : $"Map{map}GameAtlas") is { } atlas)
            yield return atlas;
        if (!isShop)
            yield return $"audios/bgm/bgm_map{map}.ab";
    }
}
