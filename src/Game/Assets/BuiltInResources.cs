namespace TorvikSDK;

/// <summary>What is installed with the program and can be read before any bundle. Paths have no ending.</summary>
public static class BuiltInResources
{
    public static string? ReadText(string path) => Find(path) is { } file ? File.ReadAllText(file) : null;

    public static byte[]? ReadBytes(string path) => Find(path) is { } file ? File.ReadAllBytes(file) : null;

    static string? Find(string path)
    {
        var whole = Path.Combine(FilePathTools.BuiltInPath, path);
        var folder = Path.GetDirectoryName(whole)!;
        return Directory.Exists(folder) ? Directory.EnumerateFiles(folder, Path.GetFileName(whole) + ".*").Order(StringComparer.Ordinal).FirstOrDefault() : null;
    }
}
