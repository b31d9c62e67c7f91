namespace Dwellory.Server;

static class SafeFile
{
    /// <summary>What a file holds, or null when there is none. A damaged one is put aside, so that it stops nobody.</summary>
    public static T? Read<T>(string path, Func<byte[], T> parse) where T : class
    {
        if (!File.Exists(path))
            return null;
        try
        {
            return parse(WholeFile.Read(path));
        }
        catch (Exception error) when (error is System.Text.Json.JsonException or Google.Protobuf.InvalidProtocolBufferException)
        {
            Console.Error.WriteLine($"{path} is damaged and goes on as {WholeFile.PutAside(path)}: {error.Message}");
            return null;
        }
    }
}
