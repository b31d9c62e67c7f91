namespace Dwellory.Engine;

/// <summary>Assets that lie in a folder as single files. Paths have no ending: the kind that is asked for tells it.</summary>
public static class LooseFiles
{
    /// <summary>The asset, or null when there is none or its file is broken.</summary>
    public static T? Load<T>(string folder, string path) where T : class
    {
        var kind = AssetKinds.Of<T>();
        var whole = Path.Combine(folder, path);
        if (kind.Endings.Select(ending => whole + ending).FirstOrDefault(File.Exists) is not { } file)
            return null;
        try
        {
            return (T?)kind.Read(Path.GetFileName(path), File.ReadAllBytes(file));
        }
        catch (Exception error)
        {
            // Broken data fails in many ways.
            Log.Error($"The file '{file}' can't be read", error);
            return null;
        }
    }
}
