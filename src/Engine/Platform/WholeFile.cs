namespace Dwellory.Engine;

/// <summary>Replaces files so that, whenever the program is killed, the old or the new one stands there whole.</summary>
public static class WholeFile
{
    /// <param name="isPrivate">Only the owner can read it.</param>
    public static void Write(string file, ReadOnlySpan<byte> content, bool isPrivate = true)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        var next = file + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (isPrivate && !OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var stream = new FileStream(next, options))
        {
            stream.Write(content);
            stream.Flush(flushToDisk: true);
        }
        File.Move(next, file, overwrite: true);
    }

    /// <summary>Deletes a file if the disk allows it.</summary>
    public static void TryDelete(string file)
    {
        try
        {
            File.Delete(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // It only takes room.
        }
    }
}
