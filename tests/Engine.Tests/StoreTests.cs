/*
 * Tests the key-value store, the whole-file helpers under WholeFile and the stored identity of the
 * machine against real files in a temporary folder. Saves happen in the background, so a test
 * either disposes the store before it opens the file again or polls the disk for up to two
 * minutes. Failures are provoked from outside: a folder in the way, a file cut short, a second
 * handle, and a writer process killed in the middle of its work.
 */
using System.Diagnostics;
using Dwellory;
using Dwellory.Engine;

namespace Engine.Tests;

public sealed class StoreTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("store").FullName;

    /// <summary>
    /// Within this class the name hides System.IO.File, which is why that one is written out in
    /// full.
    /// </summary>
    string File => Path.Combine(folder, "store.json");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Values_outlive_the_program()
    {
        using (var store = new KeyValueStore(File))
        {
            store.Set("name", "Zoë \"the cook\" 🍳\n");
            store.Set("coins", -12);
            store.Set("gone", 1);
            store.Delete("gone");
        }
        using var next = new KeyValueStore(File);
        Assert.Equal(("Zoë \"the cook\" 🍳\n", -12, false), (next.GetString("name"), next.GetInt("coins"), next.Has("gone")));
        next.DeleteAll();
        Assert.Equal((7, "none"), (next.GetInt("coins", 7), next.GetString("name", "none")));
        // The player's login is among them.
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, System.IO.File.GetUnixFileMode(File));
    }

    [Fact]
    public void An_installation_keeps_its_identity_to_itself()
    {
        // DataFolder is static and outlives this test, so its former value is put back below.
        var usual = Machine.DataFolder;
        Machine.DataFolder = folder;
        var id = Machine.Id;
        Machine.DataFolder = folder;
        Assert.Equal(id, Machine.Id);
        Machine.DataFolder = usual;
        // Whoever has it can log in as this player.
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, System.IO.File.GetUnixFileMode(Path.Combine(folder, "device")));
    }

    [Fact]
    public void Changes_reach_the_disk_by_themselves()
    {
        using var store = new KeyValueStore(File);
        store.Set("coins", 1);
        // Neither Flush nor Dispose has been called yet, so only the store's own timing can bring
        // the file about.
        Assert.True(SpinWait.SpinUntil(() => System.IO.File.Exists(File), TimeSpan.FromMinutes(2)));
        store.Set("coins", 2);
        store.Flush();
        // The test polls after Flush as well, and does not count on the new value being on disk
        // when the call returns.
        Assert.True(SpinWait.SpinUntil(() => WholeFile.Read(File).Contains((byte)'2'), TimeSpan.FromMinutes(2)));
    }

    [Fact]
    public void What_changes_while_the_store_writes_is_written_at_its_end()
    {
        using (var store = new KeyValueStore(File))
        {
            store.Set("much", new string('a', 30_000_000)); // so that writing takes a while
            store.Flush();
            // The file ending in .new shows that a write is under way. The change below comes
            // after its start and has to be saved when the store is disposed.
            Assert.True(SpinWait.SpinUntil(() => System.IO.File.Exists(File + ".new"), TimeSpan.FromMinutes(2)));
            store.Set("coins", 1);
        }
        using var next = new KeyValueStore(File);
        Assert.Equal(1, next.GetInt("coins"));
    }

    [Fact]
    public void A_save_that_failed_is_tried_again_though_nothing_else_changes()
    {
        // A folder of this name keeps the store from creating its .new file, so the save fails.
        var inTheWay = Directory.CreateDirectory(File + ".new");
        using var store = new KeyValueStore(File) { AfterFailure = TimeSpan.FromMilliseconds(20) };
        store.Set("coins", 1);
        store.Flush();
        // The failure must be seen before the obstacle goes. After that nothing is set or flushed,
        // so the file can come only from a repeated attempt.
        Assert.True(SpinWait.SpinUntil(() => store.CannotWrite, TimeSpan.FromMinutes(2)));
        inTheWay.Delete();
        Assert.True(SpinWait.SpinUntil(() => System.IO.File.Exists(File), TimeSpan.FromMinutes(2)));
    }

    [Fact]
    public void A_damaged_file_is_set_aside_and_the_game_starts()
    {
        TestLog.Expect("are damaged");
        // The JSON breaks off inside a string. The store has to start empty, log one line that
        // names the file, and keep these bytes under .damaged.
        System.IO.File.WriteAllText(File, "{\"coins\":\"1");
        using (var store = new KeyValueStore(File))
            Assert.Equal(0, store.GetInt("coins"));
        Assert.Contains(File, Assert.Single(TestLog.Lines));
        Assert.Equal("{\"coins\":\"1", System.IO.File.ReadAllText(File + ".damaged"));
    }

    [Fact]
    public async Task A_file_that_somebody_reads_can_be_deleted_and_replaced()
    {
        WholeFile.Write(File, "first"u8.ToArray());
        // The reader takes in nothing until ReadToEnd, by which time its file has been deleted and
        // replaced. It must still get the old content.
        using var reader = new StreamReader(WholeFile.Open(File));
        WholeFile.Delete(File);
        Assert.False(System.IO.File.Exists(File));
        WholeFile.Write(File, "second"u8.ToArray());
        Assert.Equal("first", reader.ReadToEnd());

        // On Windows a virus scanner holds a file for moments.
        var scanner = new FileStream(File, FileMode.Open, FileAccess.Read, FileShare.Read);
        // The handle is let go after 200 milliseconds, while the write below may already be
        // trying.
        var scan = Task.Delay(200, TestContext.Current.CancellationToken).ContinueWith(_ => scanner.Dispose(), TaskScheduler.Default);
        WholeFile.Write(File, "third"u8.ToArray());
        Assert.Equal("third"u8, WholeFile.Read(File));
        await scan;
    }

    [Fact]
    public async Task A_kill_at_any_moment_leaves_the_last_finished_save_or_a_newer_one()
    {
        // The seed makes the delays, 0 to 119 milliseconds, the same in each run. They are drawn
        // beforehand because Random is not made for use by several threads at once.
        var random = new Random(1);
        var delays = Enumerable.Range(0, 100).Select(_ => random.Next(120)).ToArray();
        await Parallel.ForAsync(0, delays.Length, new ParallelOptions { MaxDegreeOfParallelism = 8 }, async (i, _) =>
        {
            var file = Path.Combine(folder, $"store{i}.json");
            var finished = await WriteUntilKilled(file, delays[i]);
            using var store = new KeyValueStore(file);
            // The writer can be killed after a save is complete but before it has told so: if 7
            // was the last number told, the file may hold 7 or 8.
            Assert.InRange(store.GetInt("count"), finished, finished + 1);
        });
        Assert.Empty(Directory.GetFiles(folder, "*.damaged"));
    }

    /// <summary>Returns the last save that the writer had told as finished.</summary>
    static async Task<int> WriteUntilKilled(string file, int milliseconds)
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Dwellory.StoreWriter.dll");
        using var writer = Process.Start(new ProcessStartInfo("dotnet", [program, file]) { RedirectStandardOutput = true })!;
        // The first line proves one finished save, so the delay does not include the time the
        // process takes to start.
        var finished = await writer.StandardOutput.ReadLineAsync();
        await Task.Delay(milliseconds);
        writer.Kill();
        // Lines told before the kill may still wait in the pipe, and they count. Null marks its
        // end.
        while (await writer.StandardOutput.ReadLineAsync() is { } line)
            finished = line;
        await writer.WaitForExitAsync();
        return int.Parse(finished!);
    }
}
