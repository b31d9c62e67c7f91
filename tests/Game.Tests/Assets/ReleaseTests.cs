using static Quenlo.AssetManager;

namespace Game.Tests.Assets;

public sealed class ReleaseTests : InstalledGame
{
    static readonly TestBundle oldCakes = new("CommonRes", "ui/cakes.ab", "old cakes");
    static readonly TestBundle newCakes = oldCakes with { Text = "new cakes" };
    static readonly TestBundle bread = new("CommonRes", "ui/bread.ab", "bread");

    readonly List<DownloadResultCode> answers = [];

    static void FirstStart()
    {
        Assert.True(Versions.IsNeedPatchVersionAfterOverLayInstall());
        if (Versions.IsFirstInstall())
            Versions.StartProtect();
        Play(Versions.PatchVersionAfterOverLayInstall);
    }

    [Fact]
    public void The_first_start_copies_what_was_installed_and_asks_no_server()
    {
        Install("first", oldCakes, bread);
        Assert.Equal("bread", TextOf("UI/Bread/Text"));
        FirstStart();
        Assert.True(FilePathTools.IsFileExists("ui/cakes.ab"));
        Assert.False(Versions.IsNeedPatchVersionAfterOverLayInstall());
        AssetManager.Instance.DownloadVersionFile(answers.Add);
        Assert.Equal([DownloadResultCode.InProtectMode], answers);
        Assert.Empty(host.Questions);
    }

    [Fact]
    public void A_group_fetches_what_is_new_and_a_load_then_gives_the_new_asset()
    {
        Install("first", oldCakes, bread);
        FirstStart();
        Assert.Equal("old cakes", TextOf("UI/Cakes/Text"));
        Restart();
        Publish("second", newCakes, bread);

        AssetManager.Instance.DownloadGroup("CommonRes", answers.Add);
        PlayUntil(() => AssetManager.Instance.GetGroupTask("CommonRes").Status == GroupTaskStatus.Downloading);
        AssetManager.Instance.DownloadGroupList(["CommonRes"], answers.Add);
        PlayUntil(() => answers.Count > 1);
        Assert.Equal([DownloadResultCode.Success, DownloadResultCode.Success], answers);
        Assert.DoesNotContain(host.Questions, question => question.Contains("bread"));
        Assert.Equal("new cakes", TextOf("UI/Cakes/Text"));

        Restart();
        Versions.LoadVersionFile(_ => answers.Clear());
        PlayUntil(() => answers.Count == 0);
        Assert.Empty(Versions.GetUpdateFilesDict("CommonRes"));
    }

    [Fact]
    public void A_failed_file_ends_its_group_once_and_the_next_try_goes_on()
    {
        TestLog.Expect("download group failed");
        Install("first");
        FirstStart();
        Restart();
        Publish("second", newCakes, bread);
        host.Files.Remove("/android/v1/ui/bread.ab", out var lost);

        AssetManager.Instance.DownloadGroup("CommonRes", answers.Add);
        PlayUntil(() => answers.Count > 0);
        host.Files["/android/v1/ui/bread.ab"] = lost!;
        AssetManager.Instance.DownloadGroup("CommonRes", answers.Add);
        PlayUntil(() => answers.Count > 1);
        Assert.Equal([DownloadResultCode.DownloadError, DownloadResultCode.Success], answers);
    }

    [Fact]
    public void An_update_of_the_program_keeps_the_downloads_that_it_can_use()
    {
        var wall = new TestBundle("Area102", "area/102.ab", "wall");
        var door = new TestBundle("Area102", "area/102b.ab", "door");
        Install("first", oldCakes);
        FirstStart();
        Publish("second", oldCakes, wall, door);
        Versions.EndProtect();
        AssetManager.Instance.DownloadGroup("Area102", answers.Add);
        PlayUntil(() => answers.Count > 0);

        Restart();
        Install("third", newCakes, wall, door with { Text = "red door" });
        File.Delete(Path.Combine(FilePathTools.streamingAssetsPath_Platform, wall.Name));
        AssetConfigController.Instance.Groups[0] = new() { Paths = [new() { Path = "ui/cakes", InInitialPacket = true }] };
        FirstStart();
        Assert.Equal("new cakes", TextOf("UI/Cakes/Text"));
        Assert.True(FilePathTools.IsFileExists(wall.Name));
        Assert.False(FilePathTools.IsFileExists(door.Name));
    }

    [Fact]
    public void Without_the_server_the_game_counts_as_up_to_date()
    {
        Install("first", oldCakes);
        FirstStart();
        Restart();
        host.IsAway = true;
        AssetManager.Instance.DownloadVersionFile(answers.Add);
        PlayUntil(() => answers.Count > 0);
        Assert.Equal([DownloadResultCode.VersionFileLoadFailed], answers);
        Assert.Empty(Versions.GetUpdateFilesDict("CommonRes"));
    }

    [Fact]
    public void A_first_start_on_a_full_disk_tells_the_player_once_and_plays_what_was_installed()
    {
        TestLog.Expect("No space left");
        if (!File.Exists("/dev/full"))
            Assert.Skip("This system has no disk that is always full.");
        Install("first", oldCakes);
        var told = 0;
        EventManager.Instance.Subscribe<ConfirmWindowEvent>(_ => told++);
        Directory.CreateDirectory(FilePathTools.GetBundleLoadPath("ui"));
        File.CreateSymbolicLink(FilePathTools.GetBundleLoadPath("Version.txt.new"), "/dev/full");
        File.CreateSymbolicLink(FilePathTools.GetBundleLoadPath("ui/cakes.ab.new"), "/dev/full");
        FirstStart();
        Assert.Equal(1, told);
        Assert.Equal("old cakes", TextOf("UI/Cakes/Text"));
        Assert.True(Versions.IsFirstInstall()); // the next start tries again
    }

    [Fact]
    public void Damaged_files_count_as_missing()
    {
        TestLog.Expect("can't be opened");
        TestLog.Expect("is damaged");
        Install("first", oldCakes);
        FirstStart();
        File.WriteAllText(FilePathTools.GetBundleLoadPath("ui/cakes.ab"), "no archive");
        File.WriteAllText(FilePathTools.GetBundleLoadPath("Version.txt"), "{ half a fi");
        Restart();
        Assert.Equal("old cakes", TextOf("UI/Cakes/Text")); // where it was installed
        FirstStart();
        Assert.Equal("old cakes", TextOf("UI/Cakes/Text"));
    }
}
