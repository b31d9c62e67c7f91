namespace TorvikSDK;

/// <summary>
/// Checks on this computer that every bundle can be copied, fetched, opened and used. It empties the download root and
/// throws the running game away: afterwards the game has to be started again.
/// </summary>
public sealed class AssetCheck : Component
{
    ScrollView? list;
    CheckLog log = null!;

    public static void CheckStart()
    {
        EventManager.Instance.Trigger<AssetCheckClearEvent>().Trigger();
        ResourcesManager.Instance.Clear();
        Audio.AudioManager.Instance.LeaveScene();
        UIRoot.Instance.mRoot.DestroyChildren();
        BuiltInResources.Load<Template>("Export/UI/AssetCheck/AssetCheck")!.Create(UIRoot.Instance.mRoot).Add<AssetCheck>();
    }

    protected override void OnStarted()
    {
        list = Node.Get<ScrollView>("Panel/List");
        var text = Node.Get<Label>("Panel/List/Content/Text");
        log = new CheckLog(lines =>
        {
            if (text is not null)
                text.Text = lines;
        });
        Run(Check);
    }

    protected override void OnLateUpdate(float seconds)
    {
        if (list is not null)
            list.NormalizedPosition = new(0, 0);
    }

    async Task Check()
    {
        if (await ReadRemoteVersion() is { } remote)
        {
            await CheckInstalled();
            await FetchAll(remote);
            await CheckBundles(BundlesOf(remote).Keys);
            log.Write("check all asset done");
        }
        log.Result();
    }

    async Task<VersionInfo?> ReadRemoteVersion()
    {
        VersionManager.Instance.EndProtect();
        if (await Wait.Answer<bool>(VersionManager.Instance.LoadVersionFile))
        {
            log.Write("init version done");
            return VersionManager.Instance.GetRemoteVersion();
        }
        log.Fail("Response null. Server unreachable? Try again later. " + FilePathTools.AssetBundleDownloadPath);
        return null;
    }

    /// <summary>Copies the installed bundles anew and compares them with their digests.</summary>
    async Task CheckInstalled()
    {
        AssetUtils.Empty(FilePathTools.persistentDataPath_Platform);
        log.Write("clean initpackage done");
        await VersionManager.Instance.CheckInInitialPacketExport(true);
        var installed = VersionManager.InstalledBundles();
        foreach (var bundle in installed)
        {
            var expected = VersionManager.Instance.GetLocalVersion().Find(bundle)?.Md5;
            if (AssetUtils.BuildFileMd5(FilePathTools.GetBundleLoadPath(bundle)) != expected)
                log.Fail(bundle + " md5 not equal version record");
            await Wait.Frame;
        }
        log.Write("copy initpackage done");
        await CheckBundles(installed);
        log.Write("check initpackage done");
    }

    async Task FetchAll(VersionInfo remote)
    {
        var bundles = BundlesOf(remote);
        var left = bundles.Count;
        foreach (var (name, md5) in bundles)
            DownloadManager.Instance.DownloadInSeconds(name, md5, file =>
            {
                left--;
                if (file.result != DownloadResult.Success)
                    log.Fail("can not download : " + file.url);
            });
        while (left > 0)
        {
            log.Progress("download", bundles.Count - left, bundles.Count);
            await Wait.Frame;
        }
        log.Progress("download", 1, 1);
        log.Write("download all asset done");
    }

    /// <summary>Opens each bundle and makes each object that it holds.</summary>
    async Task CheckBundles(IReadOnlyCollection<string> names)
    {
        var done = 0;
        foreach (var name in names)
        {
            using (var bundle = AssetBundle.Open(FilePathTools.GetBundleLoadPath(name)))
                if (bundle is null)
                    log.Fail("can not load bundle file : " + name);
                else
                    CheckTemplates(name, bundle);
            log.Progress("load bundle", ++done, names.Count);
            await Wait.Frame;
        }
    }

    void CheckTemplates(string name, AssetBundle bundle)
    {
        const string ending = ".template";
        foreach (var asset in bundle.Names.Where(asset => asset.EndsWith(ending, StringComparison.Ordinal)))
            if (bundle.Load<Template>(asset[..^ending.Length]) is { } template)
                template.Create().Destroy();
            else
                log.Fail("null in bundle load : " + name);
    }

    static Dictionary<string, string> BundlesOf(VersionInfo version) =>
        version.ResGroups.Values.SelectMany(group => group.AssetBundles).DistinctBy(bundle => bundle.Key).ToDictionary(bundle => bundle.Key, bundle => bundle.Value.Md5 ?? "");
}
