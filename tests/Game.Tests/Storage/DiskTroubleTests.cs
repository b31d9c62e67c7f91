/*
 * Runs the game on files that are cut short, a device that is full and names that can't be
 * written, and checks that the player is told and keeps the progress. The tests damage or block
 * files in the test's folder, start the game and follow its notices with taps until home. Where
 * the local save is gone, the server's copy has to be uploaded first, since the progress returns
 * from there. The last two tests need no running game and try the folder lock and the log writer
 * alone.
 */
using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Storage;

/// <summary>The whole game on a disk that fails it.</summary>
public sealed class DiskTroubleTests : HomeGame
{
    static NoticeController? Notice => Windows.GetOpenWindow<NoticeController>();

    /// <summary>
    /// Counts only nodes whose parents are active too, and passes over nodes without a label.
    /// </summary>
    static bool Shows(string text) => Stage.Root.FindDeep(node => node.ActiveInTree && node.Get<Label>()?.Text.Contains(text) == true) is not null;

    [Theory]
    [InlineData("save.key", "The key of the save is damaged", "The save is unreadable")]
    [InlineData("store.json", "The saved values in")]
    public void With_a_damaged_file_the_save_comes_from_the_server(string name, params string[] errors)
    {
        Array.ForEach(errors, TestLog.Expect);
        StorageManager.Instance.GetStorage<StorageCook>().HomeLevel = 7;
        // The server needs this copy before the file is cut, as level 7 can come back only from
        // there.
        StorageManager.Instance.UploadProfile();
        Play(10);
        // The store is closed before the damage is done, so the file is complete and no later
        // write of this store covers the damage.
        using (var written = new KeyValueStore(Path.Combine(Folder, "store.json")))
            written.Set("StorageData", Stage.Store.GetString("StorageData"));
        var file = Path.Combine(Folder, name);
        // Keeps the first 47 bytes; a shorter file would throw here.
        var damaged = File.ReadAllBytes(file)[..47];
        File.WriteAllBytes(file, damaged);
        using var store = new KeyValueStore(Path.Combine(Folder, "store.json"));
        Start(store);

        PlayUntil(static () =>
        {
            // Clicked again on each pass of the wait, because the buttons need not be there at the
            // same time.
            GameRun.Click("AgreeButton", "PlayButton");
            return Shows("We've brought back");
        });
        Shoot("SaveBroughtBack");
        Tap("RetryButton");
        PlayUntilHome();
        Assert.Equal(7, StorageManager.Instance.GetStorage<StorageCook>().HomeLevel);
        // The cut file is kept under another name, byte for byte.
        Assert.Equal(damaged, File.ReadAllBytes(file + ".damaged"));
    }

    [Fact]
    public void With_a_damaged_save_and_no_server_the_loss_is_told_and_the_game_is_back_with_the_server()
    {
        TestLog.Expect("The save is unreadable");
        StorageManager.Instance.GetStorage<StorageCook>().HomeLevel = 7;
        StorageManager.Instance.UploadProfile();
        Play(10);
        Stage.Store.Set("StorageData", "damaged");
        // Cut off before the restart, so the game first has to begin without any copy of the save.
        Server.Fault = static _ => WireFault.RequestLost;
        Restart();
        PlayUntilHome();
        PlayUntil(static () => Shows("You'll start a new one"));
        Tap("RetryButton");

        Server.Fault = static _ => WireFault.None;
        PlayUntil(static () => Shows("We've brought back"));
        Tap("RetryButton");
        // The game goes back to the login before it goes on with the server's save.
        PlayUntil(static () => Scene == SceneType.Login);
        PlayUntilHome();
        Assert.Equal(7, StorageManager.Instance.GetStorage<StorageCook>().HomeLevel);
    }

    [Fact]
    public void A_full_disk_is_told_once_and_a_start_on_it_can_be_tried_again()
    {
        using var disk = new AlwaysFull();
        TestLog.Expect("Not all installed bundles could be copied");
        using var store = new KeyValueStore(Path.Combine(Folder, "store.json"));
        var next = Path.Combine(Folder, "store.json.new");
        var bundle = FilePathTools.GetBundleLoadPath(VersionManager.InstalledBundles()[0]);
        // The copy is written under this ending first, so the link sends the bytes of one bundle
        // to the full device while the folder itself stays writable.
        File.CreateSymbolicLink(bundle + ".new", AlwaysFull.File);
        File.Delete(Path.Combine(Folder, "device")); // a new player: the server knows the save of the first
        Start(store);
        DownloadManager.CopyFile = FilePathTools.CopyFile;
        PlayUntil(() => Notice is not null);
        Assert.True(Shows("Leave"));
        Assert.DoesNotContain(VersionManager.InstalledBundles(), FilePathTools.IsFileExists); // others need the room
        Shoot("FullDiskAtStart");
        Tap("RetryButton"); // the failed copy took the link away
        PlayUntilHome();
        Assert.True(File.Exists(bundle));

        Fill();
        PlayUntil(() => Shows("can't be saved"));
        Shoot("FullDiskInPlay");
        // Answering the notice must not bring it again, though the store still can't write.
        Tap("RetryButton");
        PlaySeconds(3);
        Assert.Equal((true, false), (store.CannotWrite, Shows("can't be saved")));

        MakeRoom();
        // The value that was set while the store was blocked is written afterwards and not
        // dropped.
        Assert.Contains("cake", File.ReadAllText(Path.Combine(Folder, "store.json")));

        // What nobody could be told while it was so isn't told afterwards.
        UIRoot.Instance.ShowCookingLoading(new CurtainsLoadingParm { m_NextSceneType = SceneType.World, m_IsNextSceneResPreloaded = true }, null, null);
        Fill();
        MakeRoom();
        PlayUntil(static () => UIRoot.Instance.IsFree);
        PlaySeconds(2);
        Assert.Null(Notice);

        // What stands at the place of the next save keeps it off as long as it is there.
        void Fill()
        {
            // Waits until a save in progress has finished with its temporary file. The directory
            // then takes that name, so no file can be created there, and the flush makes the store
            // try at once.
            Assert.True(SpinWait.SpinUntil(() => !File.Exists(next), RealTime.Patience));
            Directory.CreateDirectory(next);
            store.Set("cake", "1");
            store.Flush(then: () => { });
            Play(2);
            Assert.True(store.CannotWrite);
        }

        void MakeRoom()
        {
            Directory.Delete(next);
            // Another flush is needed, because a write that succeeds is what ends CannotWrite.
            store.Flush(then: () => { });
            Play(2);
            Assert.False(store.CannotWrite);
        }
    }

    [Fact]
    public void A_forced_save_is_on_its_way_to_the_disk_in_the_same_frame()
    {
        var file = Path.Combine(Folder, "store.json");
        // Left to itself, this store would wait for an hour.
        using var store = new KeyValueStore(file) { AfterChange = TimeSpan.FromHours(1) };
        Stage.Store = store;

        StorageManager.Instance.SyncForce = true;
        Play(1);

        // Waits in real time without playing another frame, so the save must have been set off in
        // the one above.
        Assert.True(SpinWait.SpinUntil(() => File.Exists(file), RealTime.Patience));
    }

    [Fact]
    public void A_folder_is_locked_for_one_program_and_only_its_owner_can_do_that()
    {
        var data = Path.Combine(Folder, "data");
        using (var first = FolderLock.Take(data, "game.lock", "taken"))
            Assert.Equal("taken", Assert.Throws<FolderException>(() => FolderLock.Take(data, "game.lock", "taken")).Message);
        // The lock file is still there after its release, and no folder can be made below a file.
        // ThrowsAny also takes exceptions derived from IOException.
        Assert.ThrowsAny<IOException>(() => FolderLock.Take(Path.Combine(data, "game.lock", "data"), "game.lock", "taken"));
        // The rest is about Unix file modes, which Windows doesn't have.
        if (OperatingSystem.IsWindows())
            return;
        const UnixFileMode owner = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        Assert.Equal((owner | UnixFileMode.UserExecute, owner), (File.GetUnixFileMode(data), File.GetUnixFileMode(data + "/game.lock")));
        File.SetUnixFileMode(data + "/game.lock", owner | UnixFileMode.OtherRead); // as earlier versions left it
        // Taking the lock again has to narrow the mode of a file that others could read.
        FolderLock.Take(data, "game.lock", "taken").Dispose();
        Assert.Equal(owner, File.GetUnixFileMode(data + "/game.lock"));
    }

    [Fact]
    public void Logging_to_a_full_disk_ends_nothing()
    {
        using var disk = new AlwaysFull();
        // No buffer, and a flush after each write, so the full disk is felt within WriteLine
        // itself.
        using var writer = new StreamWriter(new FileStream(AlwaysFull.File, FileMode.Open, FileAccess.Write, FileShare.None, 0)) { AutoFlush = true };
        var usual = Console.Error;
        Console.SetError(writer);
        // Shows that the writer does fail without the guard; otherwise the line after Guard would
        // prove nothing.
        Assert.Throws<IOException>(() => Console.Error.WriteLine("lost"));
        LogWriter.Guard();
        Console.Error.WriteLine("lost");
        Console.SetError(usual);
    }
}
