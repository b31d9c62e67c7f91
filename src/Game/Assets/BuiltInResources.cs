namespace TorvikSDK;

/// <summary>What is installed with the program and can be read before any bundle. Paths have no ending.</summary>
public static class BuiltInResources
{
    /// <summary>The asset, or null when there is none or its file is broken.</summary>
    public static T? Load<T>(string path) where T : class
    {
        var kind = AssetKinds.Of<T>();
        if (Find(path, kind.Endings) is not { } file)
            return null;
        try
        {
            return (T?)kind.Read(Path.GetFileName(path), File.ReadAllBytes(file));
        }
        catch (Exception error) when (error is IOException or InvalidDataException or FormatException)
        {
            Log.Error($"The built-in resource '{path}' can't be read", error);
            return null;
        }
    }

    static string? Find(string path, string[] endings)
    {
        var whole = Path.Combine(FilePathTools.BuiltInPath, path);
        return endings.Select(ending => whole + ending).FirstOrDefault(File.Exists);
    }
}
