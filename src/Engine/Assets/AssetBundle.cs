using System.Collections.Concurrent;
using System.IO.Compression;
using System.IO.Hashing;

namespace Dwellory.Engine;

/// <summary>An open bundle: the assets of one folder in a zip file. It may be read from any thread.</summary>
public sealed class AssetBundle : IDisposable
{
    /// <summary>The atlases that are still in memory, by their files' checksums: reading one again would take a frame or more.</summary>
    static readonly ConcurrentDictionary<(string Name, uint Crc, long Length), WeakReference<SpriteAtlas>> atlases = [];

    static readonly ConcurrentBag<SpriteAtlas> kept = [];

    readonly ZipArchive archive;
    readonly Dictionary<string, ZipArchiveEntry> entries;

    /// <summary>Who still needs the file: the bundle itself until it is closed, and each load on another thread.</summary>
    int users = 1;

    AssetBundle(string name, ZipArchive archive)
    {
        (Name, this.archive) = (name, archive);
        entries = archive.Entries.ToDictionary(entry => entry.FullName);
    }

    /// <summary>No atlas is read twice, whatever memory that takes: for a process that starts the game again and again.</summary>
    public static bool KeepsAtlases { get; set; }

    /// <summary>The name of its file.</summary>
    public string Name { get; }

    public bool IsClosed { get; private set; }

    /// <summary>An asset did not fit its checksum: the file was damaged after it had been built.</summary>
    public bool IsDamaged { get; private set; }

    /// <summary>File names of all assets, with the endings of their kinds.</summary>
    public IEnumerable<string> Names => entries.Keys;

    /// <summary>Opens a bundle; null when the file is missing or no bundle.</summary>
    public static AssetBundle? Open(string file)
    {
        if (!File.Exists(file))
            return null;
        FileStream? stream = null;
        try
        {
            stream = WholeFile.Open(file);
            return new AssetBundle(Path.GetFileName(file), new ZipArchive(stream));
        }
        catch (Exception error)
        {
            stream?.Dispose();
            Log.Error($"The bundle '{file}' can't be opened", error);
            return null;
        }
    }

    /// <summary>The asset of a lower-case name, or null when the bundle has none of that kind or its data is broken.</summary>
    public T? Load<T>(string name) where T : class => (T?)Share(name, AssetKinds.Of<T>());

    /// <summary>Loads an asset on another thread, even if the bundle is closed meanwhile.</summary>
    public Task<T?> LoadAsync<T>(string name) where T : class
    {
        var kind = AssetKinds.Of<T>();
        Interlocked.Increment(ref users);
        return Task.Run(() =>
        {
            var asset = Share(name, kind);
            Leave();
            return (T?)asset;
        });
    }

    /// <summary>The asset of one of <see cref="Names"/>, as the kind that its ending tells. It is always read anew.</summary>
    public object? LoadFile(string file)
    {
        var (kind, ending) = AssetKinds.OfFile(file);
        return Load(file[..^ending.Length], kind);
    }

    object? Share(string name, AssetKinds.Kind kind)
    {
        if (kind != AssetKinds.Of<SpriteAtlas>() || Find(name, kind.Endings) is not { } entry)
            return Load(name, kind);
        var key = (name, entry.Crc32, entry.Length);
        if (atlases.TryGetValue(key, out var known) && known.TryGetTarget(out var atlas))
            return atlas;
        if ((atlas = (SpriteAtlas?)Load(name, kind)) is null)
            return null;
        atlases[key] = new(atlas);
        if (KeepsAtlases)
            kept.Add(atlas);
        return atlas;
    }

    object? Load(string name, AssetKinds.Kind kind)
    {
        try
        {
            return Read(name, kind.Endings) is { } data ? kind.Read(name, data) : null;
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
        if (IsClosed)
            return;
        IsClosed = true;
        Leave();
    }

    void Leave()
    {
        if (Interlocked.Decrement(ref users) == 0)
            archive.Dispose();
    }

    ZipArchiveEntry? Find(string name, string[] endings) =>
        endings.Select(ending => entries.GetValueOrDefault(name + ending)).FirstOrDefault(found => found is not null);

    byte[]? Read(string name, string[] endings)
    {
        if (Find(name, endings) is not { } entry)
            return null;
        var data = GC.AllocateUninitializedArray<byte>((int)entry.Length);
        var isWhole = false;
        try
        {
            lock (archive)
            {
                using var stream = entry.Open();
                stream.ReadExactly(data);
            }
            isWhole = Crc32.HashToUInt32(data) == entry.Crc32; // the archive itself doesn't look
        }
        finally
        {
            IsDamaged |= !isWhole;
        }
        return isWhole ? data : throw new InvalidDataException($"The bundle '{Name}' is damaged.");
    }
}
