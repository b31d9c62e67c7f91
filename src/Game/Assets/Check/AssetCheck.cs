/*
 * Tests bundles in two rounds: first the installed ones, copied and compared with their digests,
 * then those of the remote version, downloaded. CheckStart clears the game and puts up the panel,
 * whose component then runs Check, one awaited stage after another. Both rounds end in
 * CheckBundles. Recorded faults go to the shared log and let the run go on; only without a remote
 * version are both rounds skipped. The verdict comes last because it sums up all faults logged
 * before it.
 */
namespace TorvikSDK;

/// <summary>
/// Checks on this computer that every bundle can be copied, fetched, opened and used. It empties the download root and
/// throws the running game away: afterwards the game has to be started again.
/// </summary>
public sealed class AssetCheck : Component
{
    const string DownloadProgress = "download progress：{0:F1}%";

    ScrollView? list;
    CheckLog log = null!;

    public static void CheckStart()
    {
        EventManager.Instance.Trigger<AssetCheckClearEvent>().Trigger();
        ResourcesManager.Instance.Clear();
        Audio.AudioManager.Instance.LeaveScene();
        // Has to come before the panel is created under the same root, or the panel would be
        // destroyed as well.
        UIRoot.Instance.mRoot.DestroyChildren();
        BuiltInResources.Load<Template>("Export/UI/AssetCheck/AssetCheck")!.Create(UIRoot.Instance.mRoot).Add<AssetCheck>();
    }

    protected override void OnStarted()
    {
        list = Node.Get<ScrollView>("Panel/List");
        var text = Node.Get<Label>("Panel/List/Content/Text");
        log = new CheckLog(lines =>
        {
            text?.Text = lines;
        });
        Run(Check);
    }

    protected override void OnLateUpdate(float seconds)
    {
        // Set again each frame, since the text grows with every line; scrolling by hand therefore
        // doesn't last.
        list?.NormalizedPosition = new(0, 0);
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
        var installed = VersionManager.InstalledBundles();
        await ForEach(installed, "copy progress：{00:F1}%", Copy);
        log.Write("copy initpackage done");
        await CheckBundles(installed);
        log.Write("check initpackage done");
    }

    async Task Copy(string bundle)
    {
        var source = $"{FilePathTools.streamingAssetsPath_Platform}/{bundle}";
        // Each test runs only if the one before it passed, so a bundle logs one fault at most. One
        // bundle is copied per call, hence the pattern for exactly one error. A bundle without a
        // recorded digest fails against any computed one.
        if (!File.Exists(source))
            log.Fail("can not copy file : " + source);
        else if (await VersionManager.CopyInstalled([bundle]) is [var error])
            log.Fail(error.Message);
        else if (AssetUtils.BuildFileMd5(FilePathTools.GetBundleLoadPath(bundle)) != VersionManager.ReadBuiltIn().Find(bundle)?.Md5)
            log.Fail(source + " md5 not equal version record");
    }

    async Task FetchAll(VersionInfo remote)
    {
        var bundles = BundlesOf(remote);
        // Counted before the first request, so that an answer can lower it at any time. Failures
        // count as answers too; otherwise the loop below would never end.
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
            // With 10 bundles and 4 unanswered this shows 60.0%.
            log.Progress(DownloadProgress, bundles.Count - left, bundles.Count);
            await Wait.Frame;
        }
        // The loop ends without showing the last answer, so the full 100% is written here.
        log.Progress(DownloadProgress, 1, 1);
        log.Write("download all asset done");
    }

    /// <summary>Opens all bundles, loads each asset that they hold, and closes them.</summary>
    async Task CheckBundles(IReadOnlyCollection<string> names)
    {
        // Holds only the bundles that opened, so the later passes skip the others. All stay open
        // until every asset has been tried.
        var open = new List<(string Name, AssetBundle Bundle)>();
        await ForEach(names, "load bundle progress：{00:F1}%", name =>
        {
            if (AssetBundle.Open(FilePathTools.GetBundleLoadPath(name)) is { } bundle)
                open.Add((name, bundle));
            else
                log.Fail("can not load bundle file : " + name);
        });
        await ForEach(open, "Object progress：{00:F1}% ", each =>
        {
            foreach (var file in each.Bundle.Names)
                if (FaultOf(each.Bundle.LoadFile(file)) is { } fault)
                    log.Fail(string.Format(fault, file, each.Name));
        });
        await ForEach(open, "unload bundle progress：{00:F1}%", each => each.Bundle.Dispose());
    }

    /// <summary>Uses an asset. Returns what went wrong, with places for its name and its bundle's.</summary>
    static string? FaultOf(object? asset)
    {
        const string missing = "null in bundle load : {1}";
        try
        {
            // Loading alone doesn't show that a template can be built, so one is created and
            // destroyed at once.
            if (asset is Template template)
                template.Create().Destroy();
            // Anything but an atlas, null included, gives an empty list here.
            foreach (var sprite in (asset as SpriteAtlas)?.Sprites ?? [])
                sprite.Verify();
            return asset is null ? missing : null;
        }
        catch (Exception error)
        {
            // Broken data fails in many ways.
            DebugUtil.LogError(error);
            // Any other asset that throws, such as an atlas with a bad sprite, is reported like a
            // missing one.
            return asset is Template ? "{0} instance is null inbundle ：{1}" : missing;
        }
    }

    /// <summary>
    /// For checks that don't wait themselves: the frame after each item lets the screen show the
    /// progress. The async lambda binds to the overload with Func, so this doesn't call itself.
    /// </summary>
    Task ForEach<T>(IReadOnlyCollection<T> items, string progress, Action<T> check) => ForEach(items, progress, async item =>
    {
        check(item);
        await Wait.Frame;
    });

    async Task ForEach<T>(IReadOnlyCollection<T> items, string progress, Func<T, Task> check)
    {
        var done = 0;
        // Shows 0% before the first item, or 100% when there are none.
        log.Progress(progress, done, items.Count);
        foreach (var item in items)
        {
            await check(item);
            log.Progress(progress, ++done, items.Count);
        }
    }

    /// <summary>
    /// A bundle may belong to several groups; the first entry wins, as ToDictionary would throw on
    /// a repeated key. A missing digest becomes an empty text.
    /// </summary>
    static Dictionary<string, string> BundlesOf(VersionInfo version) =>
        version.ResGroups.Values.SelectMany(group => group.AssetBundles).DistinctBy(bundle => bundle.Key)
            .ToDictionary(bundle => bundle.Key, bundle => bundle.Value.Md5 ?? "");
}
