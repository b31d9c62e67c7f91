using System.IO.Compression;

namespace Dwellory.Engine;

/// <summary>An open bundle: the assets of one folder in a zip file. It may be read from any thread.</summary>
public sealed class AssetBundle : IDisposable
{
    readonly ZipArchive archive;
    readonly Dictionary<string, ZipArchiveEntry> entries;

    AssetBundle(ZipArchive archive)
    {
        this.archive = archive;
        entries = archive.Entries.ToDictionary(entry => entry.FullName);
    }

    /// <summary>File names of all assets, with the endings of their kinds.</summary>
    public IEnumerable<string> Names => entries.Keys;

    /// <summary>Opens a bundle; null when the file is missing or no bundle.</summary>
    public static AssetBundle? Open(string file)
    {
        if (!File.Exists(file))
            return null;
        try
        {
            return new AssetBundle(ZipFile.OpenRead(file));
        }
        catch (Exception error)
        {
            Log.Error($"The bundle '{file}' can't be opened", error);
            return null;
        }
    }

    /// <summary>The asset of a lower-case name, or null when the bundle has none of that kind or its data is broken.</summary>
    public T? Load<T>(string name) where T : class
    {
        var kind = AssetKinds.Of<T>();
        try
        {
            return Read(name, kind.Endings) is { } data ? (T?)kind.Read(name, data) : null;
        }
        catch (Exception error)
        {
            // Broken data fails in many ways.
            Log.Error($"The asset '{name}' can't be read", error);
            return null;
        }
    }

    public void Dispose()
    {
        lock (archive)
            archive.Dispose();
    }

    byte[]? Read(string name, string[] endings)
    {
        var entry = endings.Select(ending => entries.GetValueOrDefault(name + ending)).FirstOrDefault(found => found is not null);
        if (entry is null)
            return null;
        var data = new byte[entry.Length];
        lock (archive)
        {
            using var stream = entry.Open();
            stream.ReadExactly(data);
        }
        return data;
    }
}
