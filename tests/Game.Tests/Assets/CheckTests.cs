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
        release.Add("CommonRes", new() { AssetBundles = { ["junk.ab"] = new() { Md5 = AssetUtils.FormatMD5(AssetUtils.CreateMD5(junk.ToArray())) } } });
        host.Files["/android/v1/junk.ab"] = junk.ToArray();
        host.Files[$"/android/{VersionManager.Instance.RemoteVersionFileName}"] = System.Text.Encoding.UTF8.GetBytes(release.ToJson());
        Restart();
        PlayUntil(() => Scene == SceneType.Login);
        ResourceServer.Client = new HttpClient(host);
        // One group of sound bundles is enough.
        var bundles = AssetConfigController.Instance;
        AssetConfigController.Instance = bundles with { Groups = [bundles.Groups.First(group => group.GroupName == "Area101")] };
        for (var tap = 0; tap < 20; tap++)
            Tap(tap % 2 == 0 ? "EnterAssetCheck/Left" : "EnterAssetCheck/Right");

        PlayUntil(() => Lines().Contains("!!!"));
        Shoot("AssetCheck");
        Assert.Equal(["null in bundle load : junk.ab", "fail!!!"],
            Lines().Split('\n').Where(line => line.Contains("#880000")).Select(line => line.Split('>', '<')[2]));
    }

    static string Lines() => Stage.Root.GetInTree<AssetCheck>()?.Node.Get<Label>("Panel/List/Content/Text")?.Text ?? "";
}
