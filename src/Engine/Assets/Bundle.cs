using System.IO.Compression;

namespace Dwellory.Engine;

/// <summary>An open archive of assets. What was loaded from it stays usable when it is closed.</summary>
public sealed class Bundle : IDisposable
{
    readonly ZipArchive archive;

    Bundle(string file, ZipArchive archive) => (File, this.archive) = (file, archive);

    public string File { get; }

    public IEnumerable<string> Names => archive.Entries.Select(entry => entry.Name);

    /// <summary>Opens an archive. A missing or broken one gives null; a broken one says so in the log.</summary>
    public static Bundle? Open(string file)
    {
        if (!System.IO.File.Exists(file))
            return null;
        try
        {
            return new Bundle(file, new ZipArchive(new MemoryStream(System.IO.File.ReadAllBytes(file))));
        }
        catch (Exception error) when (error is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            Log.Once($"The bundle '{file}' can't be read: {error.Message}");
            return null;
        }
    }

    /// <summary>Loads an asset by its name in any letter case, without the ending of its kind; null when it is missing or broken.</summary>
    public T? Load<T>(string name) where T : class
    {
        name = name.ToLowerInvariant();
        foreach (var ending in AssetKinds.EndingsOf(typeof(T)))
            if (archive.GetEntry(name + ending) is { } entry)
                return Load<T>(name, entry);
        return null;
    }

    T? Load<T>(string name, ZipArchiveEntry entry) where T : class
    {
        try
        {
            var bytes = new byte[entry.Length];
            using var stream = entry.Open();
            stream.ReadExactly(bytes);
            return AssetKinds.Read<T>(name, bytes);
        }
        catch (Exception error) when (error is InvalidDataException or IOException)
        {
            Log.Once($"'{entry.Name}' in the bundle '{File}' can't be read: {error.Message}");
            return null;
        }
    }

    public void Dispose() => archive.Dispose();
}
