using System.IO.Compression;

namespace Dwellory.Tables;

/// <summary>Where tables get their text from: the game's assets, or the built content folder.</summary>
public interface ITableTexts
{
    /// <summary>
    /// The text at a resource path such as "Configs/CommonConfig/game", or null when there is none.
    /// Paths that start with "Export/" are built into the application and exist before any download.
    /// </summary>
    string? Read(string path);

    /// <summary>The text that the makers have sent in place of a shipped one ("task", "decoration"), or null.</summary>
    string? Replacement(string key, string shipped) => null;
}

/// <summary>The tables in the bundles of a built content folder: for the server, tools and tests.</summary>
public sealed class BundleTexts(string folder) : ITableTexts
{
    public string? Read(string path)
    {
        var name = path.ToLowerInvariant();
        var bundle = Path.Combine(folder, Path.GetDirectoryName(name) + ".ab");
        if (!File.Exists(bundle))
            return null;

        using var archive = ZipFile.OpenRead(bundle);
        if (archive.GetEntry(Path.GetFileName(name) + ".json") is not { } entry)
            return null;

        using var reader = new StreamReader(entry.Open());
        return reader.ReadToEnd();
    }
}
