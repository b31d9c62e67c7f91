namespace Dwellory;

[NotUsed]
public static class CommonResUtils
{
    /// <summary>Makes sure that a folder holds a file: an empty one would yield no bundle.</summary>
    public static void AddPlaceholderFile(string path)
    {
        var file = Path.Combine(Directory.CreateDirectory(path).FullName, "placeholder.txt");
        if (!File.Exists(file))
            File.WriteAllLines(file, ["this is a placeholder_file for buildAssetBundles"]);
    }

    // Each restaurant has bundles of its own, here as on the server.
    public static int GetRemoteResMapId(int id) => id;
    public static int GetLocalResMapId(int id) => id;
}
