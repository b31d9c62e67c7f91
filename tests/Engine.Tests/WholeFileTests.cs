/*
 * Checks that WholeFile can delete or replace a file that is read-only by origin while another
 * stream still has it open. A background task closes that stream after 300 ms, so the call under
 * test starts against a held file and has to outlast the hold.
 */
using Dwellory;

namespace Engine.Tests;

public sealed class WholeFileTests : IDisposable
{
    static readonly TimeSpan Scan = TimeSpan.FromMilliseconds(300);

    readonly string folder = Directory.CreateTempSubdirectory("files").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>On Linux neither is in the way; "tools/wine" tries it as Windows has it.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public async Task A_file_that_is_scanned_or_read_only_gives_way(bool isDeleted)
    {
        var (file, copy) = (Path.Combine(folder, "shipped.ab"), Path.Combine(folder, "bundle.ab"));
        File.WriteAllText(file, "old");
        // File.Copy hands this attribute on, so the callback below gives Make a read-only file.
        File.SetAttributes(file, FileAttributes.ReadOnly);
        WholeFile.Make(copy, next => File.Copy(file, next));
        // Where Windows rules apply, FileShare.Read refuses writing and deleting until this stream
        // is disposed.
        var scanner = new FileStream(copy, FileMode.Open, FileAccess.Read, FileShare.Read);
        var scan = Task.Run(() =>
        {
            Thread.Sleep(Scan);
            scanner.Dispose();
        }, TestContext.Current.CancellationToken);

        if (isDeleted)
            WholeFile.Delete(copy);
        else
            WholeFile.Write(copy, "new"u8.ToArray());

        Assert.Equal(isDeleted ? null : "new", File.Exists(copy) ? File.ReadAllText(copy) : null);
        await scan;
        // Windows won't delete a read-only file, so Dispose could not clear the folder otherwise.
        File.SetAttributes(file, FileAttributes.Normal);
    }
}
