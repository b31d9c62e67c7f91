/*
 * Follows bundles from the installed build and the resource server to the download folder, through
 * first starts, new releases, program updates and damaged files. A typical test calls Install,
 * FirstStart, Restart and Publish, starts a download and lets PlayUntil run frames until a result
 * code lands in answers. A first install enters protect mode, in which downloads are refused, so
 * Restart or EndProtect comes before a download that should go through.
 */
using static Quenlo.AssetManager;

namespace Game.Tests.Assets;

public sealed class ReleaseTests : InstalledGame
{
    static readonly TestBundle oldCakes = new("CommonRes", "ui/cakes.ab", "old cakes");
    /// <summary>
    /// Keeps the group and name of the old bundle; only the text differs, and with it the hash and
    /// MD5 by which the two releases are told apart.
    /// </summary>
    static readonly TestBundle newCakes = oldCakes with { Text = "new cakes" };
    static readonly TestBundle bread = new("CommonRes", "ui/bread.ab", "bread");

    readonly List<DownloadResultCode> answers = [];

    /// <summary>
    /// Plays the start at which installed bundles are copied to the download folder. It fails if
    /// there is nothing to patch, so a second call also proves that copying has become necessary
    /// again. Protect mode has to be on before the copying begins, and only on a first install.
    /// </summary>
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
        // Nothing has been copied yet, so this is read from where the game was installed.
        Assert.Equal("bread", TextOf("UI/Bread/Text"));
        FirstStart();
        Assert.True(FilePathTools.IsFileExists("ui/cakes.ab"));
        Assert.False(Versions.IsNeedPatchVersionAfterOverLayInstall());
        AssetManager.Instance.DownloadVersionFile(answers.Add);
        // The refusal comes within the call itself, so no frames have to pass first.
        Assert.Equal([DownloadResultCode.InProtectMode], answers);
        Assert.Empty(host.Questions);
    }

    [Fact]
    public void A_group_fetches_what_is_new_and_a_load_then_gives_the_new_asset()
    {
        Install("first", oldCakes, bread);
        FirstStart();
        Assert.Equal("old cakes", TextOf("UI/Cakes/Text"));
        // Ends the protect mode that FirstStart began; the download below would otherwise be
        // refused.
        Restart();
        Publish("second", newCakes, bread);

        AssetManager.Instance.DownloadGroup("CommonRes", answers.Add);
        // Waits until the group is on its way, so that the second request meets a running
        // download. Both callers must still get their own Success.
        PlayUntil(() => AssetManager.Instance.GetGroupTask("CommonRes").Status == GroupTaskStatus.Downloading);
        AssetManager.Instance.DownloadGroupList(["CommonRes"], answers.Add);
        PlayUntil(() => answers.Count > 1);
        Assert.Equal([DownloadResultCode.Success, DownloadResultCode.Success], answers);
        Assert.DoesNotContain(host.Questions, question => question.Contains("bread"));
        Assert.Equal("new cakes", TextOf("UI/Cakes/Text"));

        Restart();
        // Emptying the list, which holds two answers by now, serves as the signal that the version
        // file has been loaded.
        Versions.LoadVersionFile(_ => answers.Clear());
        PlayUntil(() => answers.Count == 0);
        Assert.Empty(Versions.GetUpdateFilesDict("CommonRes"));
    }

    [Fact]
    public void What_another_server_has_sent_is_not_read_at_home()
    {
        Install("first", oldCakes);
        FirstStart();
        var home = ConfigurationController.Instance;
        ConfigurationController.Instance = home with { IsElsewhere = true };
        Restart();
        // The other server has a download folder of its own, so the installed bundles have to be
        // copied once more.
        FirstStart();
        Restart();
        Publish("second", oldCakes with { Text = "" });
        AssetManager.Instance.DownloadGroup("CommonRes", answers.Add);
        PlayUntil(() => answers.Count > 0);
        Assert.Equal("", TextOf("UI/Cakes/Text"));

        ConfigurationController.Instance = home;
        Restart();
        Assert.Equal("old cakes", TextOf("UI/Cakes/Text"));
    }

    [Fact]
    public void Several_groups_are_not_ready_before_the_last_of_them()
    {
        TestLog.Expect("download group failed");
        // The request for bread.ab never gets an answer, so frames must not wait for the other
        // threads.
        Restart(waitsForAnswers: false);
        var tables = bread with { Group = "ConfigRes" };
        Install("first", oldCakes, tables);
        Publish("second", newCakes, tables with { Text = "new bread" });
        Versions.LoadVersionFile(_ => { });
        PlayUntil(static () => Versions.GetResRootVersion() == "v1");
        host.Stuck = "/android/v1/ui/bread.ab";

        AssetManager.Instance.DownloadGroupList(["CommonRes", "ConfigRes"], answers.Add);
        PlayUntil(static () => AssetManager.Instance.GetGroupTask("CommonRes").Status == GroupTaskStatus.Finished);
        // CommonRes is finished but ConfigRes still hangs on bread.ab, so the caller must not have
        // heard anything yet. The abort then gives one answer for both groups.
        Assert.Empty(answers);
        DownloadManager.Instance.AbortAllDownloadTask();
        PlayUntil(() => answers.Count > 0);
        Assert.Equal([DownloadResultCode.DownloadError], answers);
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
        // The whole list is compared, so a second answer for the one failed file would show up
        // here.
        Assert.Equal([DownloadResultCode.DownloadError, DownloadResultCode.Success], answers);
    }

    [Fact]
    public void A_late_abort_of_the_last_run_does_not_fail_the_next()
    {
        TestLog.Expect("download group failed");
        Restart(waitsForAnswers: false);
        Install("first");
        Publish("second", newCakes, bread);
        host.Files.Remove("/android/v1/ui/bread.ab", out var lost);
        host.Stuck = "/android/v1/ui/cakes.ab";

        // The missing bread.ab fails the first run while cakes.ab is still stuck. The next run
        // starts inside that callback, before the abort of cakes.ab has come through, and the late
        // abort must not be counted against it.
        AssetManager.Instance.DownloadGroup("CommonRes", _ =>
        {
            (host.Files["/android/v1/ui/bread.ab"], host.Stuck) = (lost!, null);
            AssetManager.Instance.DownloadGroup("CommonRes", answers.Add);
        });
        PlayUntil(() => answers.Count > 0);
        Assert.Equal([DownloadResultCode.Success], answers);
    }

    [Fact]
    public void Bundles_are_copied_and_a_missing_one_is_told()
    {
        Install("first", oldCakes, bread);
        var told = new List<string>();
        var former = Directory.CreateDirectory($"{FilePathTools.persistentDataPath_Platform}/former/folder");
        foreach (var names in (string[][])[[], ["ui/cakes", "ui/bread"], ["ui/cakes", "ui/nothing"]])
        {
            var count = told.Count;
            DownloadManager.Instance.CopyBundleToDownloadFolder(FilePathTools.streamingAssetsPath_Platform, FilePathTools.persistentDataPath_Platform,
                names, () => told.Add("done"), _ => told.Add("error"), clearDir: true);
            PlayUntil(() => told.Count > count);
        }
        Assert.Equal(["done", "done", "error"], told);
        // Each call clears the target folder first. The third copies cakes before it fails on the
        // missing bundle, and the bread of the second call is gone.
        Assert.Equal((true, false), (FilePathTools.IsFileExists("ui/cakes.ab"), FilePathTools.IsFileExists("ui/bread.ab")));
        Assert.False(Directory.Exists(former.FullName));
    }

    [Fact]
    public void Groups_are_merged_and_the_first_that_has_a_bundle_answers()
    {
        var version = new VersionInfo();
        version.Add("A", new() { AssetBundles = { ["x.ab"] = new() { Md5 = "old", FromOutside = true }, ["y.ab"] = new() } });
        version.Add("A", new());
        // Add with an empty group took nothing away from A. Refresh replaces x.ab in A below and
        // leaves y.ab there, and A answers for y.ab before B, whose entry has FromOutside set.
        version.Refresh("B", new() { AssetBundles = { ["y.ab"] = new() { FromOutside = true } } });
        version.Refresh("A", new() { AssetBundles = { ["x.ab"] = new() { Md5 = "new" } } });

        Assert.Equal(["x.ab", "y.ab"], version.GetAssetBundlesByKey("A"));
        Assert.Equal(("new", "", ""), (version.GetAssetBundleMd5("A", "x.ab"), version.GetAssetBundleMd5("B", "x.ab"), version.GetAssetBundleHash("C", null)));
        Assert.False(version.GetAssetBundleFromOutside("y.ab"));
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
        // Leaves the wall only as a download. It matches the third build and must survive, while
        // the downloaded door differs from the new "red door" and must go.
        File.Delete(Path.Combine(FilePathTools.streamingAssetsPath_Platform, wall.Name));
        AssetConfigController.Instance.Groups[0] = new() { Paths = [new() { Path = "ui/cakes", InInitialPacket = true }] };
        Assert.Equal("new cakes", TextOf("UI/Cakes/Text")); // the launch screen loads before anything is copied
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
        // The installed version has nothing to be compared with, so no file counts as outdated.
        Assert.Empty(Versions.GetUpdateFilesDict("CommonRes"));
    }

    [Fact]
    public void Who_starts_without_a_connection_gets_the_new_release_once_there_is_one()
    {
        Install("first", oldCakes);
        FirstStart();
        Restart();
        Publish("second", newCakes);
        var server = new Storage.ProfileServer { HasNetwork = false };
        IServerClient.Current = server;
        Versions.StartOfflineMode();
        for (var seconds = 0; seconds < 60; seconds++)
            Stage.Step(1);
        AssetManager.Instance.DownloadVersionFile(answers.Add);
        // Offline mode still holds after sixty seconds, and the refusal comes at once without a
        // request to the server.
        Assert.Equal([DownloadResultCode.InOfflineMode], answers);
        Assert.Empty(host.Questions);

        server.HasNetwork = true;
        Stage.Step(1);
        Stage.Step(1);
        AssetManager.Instance.DownloadGroup("CommonRes", answers.Add);
        PlayUntil(() => answers.Count > 1);
        Assert.Equal(DownloadResultCode.Success, answers[1]);
        Assert.Equal("new cakes", TextOf("UI/Cakes/Text"));
    }

    [Fact]
    public void A_disk_that_damages_whatever_it_gets_is_given_one_more_copy()
    {
        TestLog.Expect("is damaged");
        var copies = 0;
        // Copies properly and then spoils the result, so the source stays whole and only the
        // copies are bad.
        DownloadManager.CopyFile = (from, to) =>
        {
            FilePathTools.CopyFile(from, to);
            Damage(to);
            copies++;
        };
        Install("first", oldCakes);
        FirstStart();
        Assert.Equal([null, null], [TextOf("UI/Cakes/Text"), TextOf("UI/Cakes/Text")]);
        // One copy belongs to the first start and one to the repair; the second load must not try
        // a third time.
        Assert.Equal(2, copies);
    }

    [Fact]
    public void A_damaged_program_folder_is_told()
    {
        TestLog.Expect("is damaged");
        var notices = 0;
        EventManager.Instance.Subscribe<ConfirmWindowEvent>(_ => notices++);
        Install("first", oldCakes);
        Damage($"{FilePathTools.streamingAssetsPath_Platform}/ui/cakes.ab");
        FirstStart();
        // The tuple is filled from left to right, so the load runs before notices is read and its
        // notice is counted.
        Assert.Equal((null, 1), (TextOf("UI/Cakes/Text"), notices));
    }

    /// <summary>
    /// Flips the lowest bit of the first letter of "cakes", so "old cakes" becomes "old bakes".
    /// This works because bundles are packed without compression and hold the text as it is. The
    /// length stays the same, so only a look at the content can find the damage. A file without the
    /// word makes the index -1 and throws.
    /// </summary>
    static void Damage(string file)
    {
        var data = File.ReadAllBytes(file);
        data[data.AsSpan().IndexOf("cakes"u8)] ^= 1;
        File.WriteAllBytes(file, data);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_bundle_that_was_damaged_in_the_middle_is_replaced_by_the_installed_or_the_published_one(bool inBackground)
    {
        TestLog.Expect("is damaged");
        Install("first", oldCakes);
        FirstStart();
        // Asked for after FirstStart, so it is the path of the copy and not of the installed file.
        // The later download lands there too, which is why it can be damaged again below.
        var copy = FilePathTools.GetBundleLoadPath("ui/cakes.ab");
        Damage(copy);
        Assert.Equal("old cakes", Load());
        Restart();
        Assert.Equal("old cakes", Load());

        Publish("second", newCakes);
        AssetManager.Instance.DownloadGroup("CommonRes", answers.Add);
        PlayUntil(() => answers.Count > 0);
        Damage(copy);
        Restart();
        Assert.Equal("old cakes", Load()); // until the newer one has come
        PlayUntil(() => FilePathTools.IsFileExists("ui/cakes.ab"));
        Restart();
        Assert.Equal("new cakes", Load());

        string? Load()
        {
            if (!inBackground)
                return TextOf("UI/Cakes/Text");
            // A new list for each call, so that an earlier answer can't end the wait.
            List<string?> loaded = [];
            ResourcesManager.Instance.LoadResourceAsync<string>("UI/Cakes/Text", loaded.Add);
            PlayUntil(() => loaded.Count > 0);
            return loaded[0];
        }
    }

    /// <summary>
    /// The first text is no valid JSON. The second can be parsed but has null where the groups
    /// belong, so catching parse errors alone isn't enough.
    /// </summary>
    [Theory]
    [InlineData("{ half a fi")]
    [InlineData("""{ "ResGroups": null }""")]
    public void Damaged_files_count_as_missing(string versions)
    {
        TestLog.Expect("can't be opened");
        TestLog.Expect("is damaged");
        Install("first", oldCakes);
        FirstStart();
        foreach (var (file, text) in (ReadOnlySpan<(string, string)>)[("ui/cakes.ab", "no archive"), ("Version.txt", versions)])
        {
            File.Delete(FilePathTools.GetBundleLoadPath(file)); // somebody may still be reading the old one
            File.WriteAllText(FilePathTools.GetBundleLoadPath(file), text);
        }
        Restart();
        Assert.Equal("old cakes", TextOf("UI/Cakes/Text")); // where it was installed
        // Passes only if patching is needed again, which shows that the damaged Version.txt counts
        // as none.
        FirstStart();
        Assert.Equal("old cakes", TextOf("UI/Cakes/Text"));
    }
}
