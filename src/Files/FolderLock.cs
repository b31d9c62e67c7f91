namespace Dwellory;

/// <summary>
/// Keeps a second program out of a data folder, as long as the first one lives. Game and server each lock their own. Only the
/// owner can open the lock: another user of the computer could hold it.
/// </summary>
public static class FolderLock
{
    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>How Linux, macOS and Windows say that somebody else holds a file.</summary>
    static readonly int[] Taken = [11, 35, unchecked((int)0x80070020)];

    /// <param name="whenTaken">What to say when another program has the folder.</param>
    /// <exception cref="FolderException">Another program has the folder.</exception>
    /// <exception cref="IOException">The folder can't be written. So says an <see cref="UnauthorizedAccessException"/>, too.</exception>
    public static IDisposable Take(string folder, string file, string whenTaken)
    {
        var options = new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, Share = FileShare.None };
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else
        {
            Directory.CreateDirectory(folder, OwnerOnly | UnixFileMode.UserExecute);
            options.UnixCreateMode = OwnerOnly;
        }
        try
        {
            var held = WholeFile.Wait(() => new FileStream(Path.Combine(folder, file), options));
            CloseToOthers(held);
            return held;
        }
        catch (IOException error) when (Taken.Contains(error.HResult))
        {
            throw new FolderException(whenTaken);
        }
    }

    // Earlier versions left the file open to all. A disk that knows no owners leaves it so.
    static void CloseToOthers(FileStream held)
    {
        if (OperatingSystem.IsWindows() || File.GetUnixFileMode(held.SafeFileHandle) == OwnerOnly)
            return;
        try
        {
            File.SetUnixFileMode(held.SafeFileHandle, OwnerOnly);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
        }
    }
}

/// <summary>Another program uses a data folder.</summary>
public sealed class FolderException(string message) : InvalidOperationException(message);
