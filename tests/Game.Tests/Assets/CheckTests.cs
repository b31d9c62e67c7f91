/*
 * Checks how the game deals with bundles that are unusable or out of date. Both tests prepare
 * files and version lists and then restart, so that a new run meets them. The first opens the
 * hidden check from the login scene and reads its report from a label. The second plays until home
 * and compares the bytes of the bundle on the disk.
 */
using System.IO.Compression;
using Game.Tests.App;

namespace Game.Tests.Assets;

public sealed class CheckTests : HomeGame
{
    [Fact]
    public void The_hidden_check_uses_every_asset_and_finds_a_junk_atlas()
    {
        TestLog.Expect("The asset 'junk' can't be read");
        var host = new ResourceHost();
        using var junk = new MemoryStream();
        using (var archive = new ZipArchive(junk, ZipArchiveMode.Create, leaveOpen: true))
        using (var entry = archive.CreateEntry("junk.atlas").Open())
            entry.Write("no atlas"u8);
        var release = new VersionInfo { Version = "v1" };
        // The MD5 is that of the junk itself, so the download passes and the trouble shows only
        // when the atlas is loaded.
        release.Add("CommonRes", new() { AssetBundles = { ["junk.ab"] = new() { Md5 = AssetUtils.FormatMD5(AssetUtils.CreateMD5(junk.ToArray())) } } });
        host.Files["/android/v1/junk.ab"] = junk.ToArray();
        host.Files[$"/android/{VersionManager.Instance.RemoteVersionFileName}"] = System.Text.Encoding.UTF8.GetBytes(release.ToJson());
        Restart();
        PlayUntil(() => Scene == SceneType.Login);
        ResourceServer.Client = new HttpClient(host);
        // One group of sound bundles is enough.
        var bundles = AssetConfigController.Instance;
        AssetConfigController.Instance = bundles with { Groups = [bundles.Groups.First(group => group.GroupName == "Area101")] };
        // The check opens after taps on both sides in turn, beginning on the left, ten on each.
        for (var tap = 0; tap < 20; tap++)
            Tap(tap % 2 == 0 ? "EnterAssetCheck/Left" : "EnterAssetCheck/Right");

        PlayUntil(() => Lines().Contains("!!!"));
        Shoot("AssetCheck");
        // Failures are the lines in this colour. Cutting at the angle brackets gives an empty
        // part, the opening tag and then the words, hence index 2.
        Assert.Equal(["null in bundle load : junk.ab", "fail!!!"],
            Lines().Split('\n').Where(line => line.Contains("#880000")).Select(line => line.Split('>', '<')[2]));
    }

    [Fact]
    public void A_bundle_from_before_an_update_is_fetched_anew_on_the_way_home()
    {
        var here = VersionManager.Instance.LoadVersionFileInDownloadPath()!;
        var bundles = here.ResGroups["Area101"].AssetBundles;
        var name = bundles.Keys.First(FilePathTools.IsFileExists);
        bundles[name] = new() { HashString = "old" };
        // Until here only the list in memory was changed. The next run reads this file, finds a
        // hash that differs from the release and so fetches the bundle.
        VersionManager.CreateFile(FilePathTools.persistentDataPath_Platform, "Version.txt", here.ToJson());
        var file = FilePathTools.GetBundleLoadPath(name);
        var newest = File.ReadAllBytes(file);
        // Deleting before writing makes a new file. If the name were a link, writing through it
        // would change the target too.
        File.Delete(file);
        File.WriteAllText(file, "old");

        Restart();
        PlayUntilHome();
        Assert.Equal(newest, File.ReadAllBytes(file));
    }

    /// <summary>
    /// Gives an empty text while the check isn't open, so PlayUntil can ask from the first frame
    /// on.
    /// </summary>
    static string Lines() => Stage.Root.GetInTree<AssetCheck>()?.Node.Get<Label>("Panel/List/Content/Text")?.Text ?? "";
}
