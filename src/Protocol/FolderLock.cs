namespace Dwellory;

/// <summary>Keeps a second program out of a data folder, as long as the first one lives. Game and server each lock their own.</summary>
public static class FolderLock
{
    /// <summary>How Linux, macOS and Windows say that somebody else holds a file.</summary>
    static readonly int[] Taken = [11, 35, unchecked((int)0x80070020)];

    /// <param name="whenTaken">What to say when another program has the folder.</param>
    /// <exception cref="FolderException">The folder is taken, or can't be written.</exception>
    public static IDisposable Take(string folder, string file, string whenTaken)
    {
        try
        {
            Directory.CreateDirectory(folder);
            return new FileStream(Path.Combine(folder, file), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new FolderException(Taken.Contains(error.HResult) ? whenTaken : $"The folder {folder} can't be written: {error.Message}");
        }
    }
}

public sealed class FolderException(string message) : InvalidOperationException(message);
