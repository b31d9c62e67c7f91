namespace Dwellory.Server;

/// <summary>Replaces files so that a crash at any moment leaves the old or the new one whole. Only the owner can read them.</summary>
static class SafeFile
{
    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    public static void Write(string path, ReadOnlySpan<byte> data)
    {
        var fresh = path + ".new";
        File.Delete(fresh);
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, BufferSize = 0 };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = OwnerOnly;
        using (var file = new FileStream(fresh, options))
        {
            file.Write(data);
            file.Flush(flushToDisk: true);
        }
        File.Move(fresh, path, overwrite: true);
    }

    /// <summary>What a file holds, or null when there is none. A damaged one is put aside, so that it stops nobody.</summary>
    public static T? Read<T>(string path, Func<byte[], T> parse) where T : class
    {
        if (!File.Exists(path))
            return null;
        try
        {
            return parse(File.ReadAllBytes(path));
        }
        catch (Exception error) when (error is System.Text.Json.JsonException or Google.Protobuf.InvalidProtocolBufferException)
        {
            Console.Error.WriteLine($"{path} is damaged and goes on as {path}.damaged: {error.Message}");
            File.Move(path, path + ".damaged", overwrite: true);
            return null;
        }
    }
}
