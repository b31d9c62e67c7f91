using System.IO.Compression;
using System.IO.Hashing;
using System.Security.Cryptography;
using System.Text;

namespace Dwellory.Content;

/// <summary>Packs the assets of each folder into one archive. The same assets always give the same bytes.</summary>
sealed class BundlePacker(string folder)
{
    // A zip file knows no earlier day.
    static readonly DateTimeOffset NoTime = new(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);

    // Already as small as they get: unpacking them twice would only cost time at the start.
    static readonly HashSet<string> StoredAsTheyAre = [".atlas", ".png", ".webp", ".jpg", ".ogg"];

    /// <summary>
    /// Brings the folder up to date. Bundles in <paramref name="earlier"/> that still hold the same assets stay untouched.
    /// </summary>
    public IReadOnlyList<BundleInfo> Pack(IEnumerable<Asset> assets, IReadOnlyDictionary<string, BundleInfo> earlier)
    {
        var bundles = assets.GroupBy(asset => asset.Bundle)
            .OrderBy(bundle => bundle.Key, StringComparer.Ordinal)
            .AsParallel().AsOrdered()
            .Select(bundle => Pack(bundle.Key, [.. bundle.OrderBy(asset => asset.EntryName, StringComparer.Ordinal)], earlier))
            .ToList();
        foreach (var gone in earlier.Keys.Except(bundles.Select(bundle => bundle.AssetBundleName)))
            File.Delete(Path.Combine(folder, gone));
        return bundles;
    }

    BundleInfo Pack(string name, IReadOnlyList<Asset> assets, IReadOnlyDictionary<string, BundleInfo> earlier)
    {
        var file = Path.Combine(folder, name);
        var hash = Digest(assets);
        if (earlier.TryGetValue(name, out var kept) && kept.HashString == hash && File.Exists(file))
            return kept;

        using var bytes = new MemoryStream();
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var asset in assets)
                AddEntry(archive, asset);
        var packed = bytes.ToArray();
        WholeFile.Write(file, packed, isPrivate: false);
        return BundleInfo.Of(name, hash, Convert.ToHexStringLower(MD5.HashData(packed)), Crc32.HashToUInt32(packed));
    }

    static void AddEntry(ZipArchive archive, Asset asset)
    {
        var level = StoredAsTheyAre.Contains(Path.GetExtension(asset.EntryName))
            ? CompressionLevel.NoCompression
            : CompressionLevel.Optimal;
        var entry = archive.CreateEntry(asset.EntryName, level);
        entry.LastWriteTime = NoTime;
        using var stream = entry.Open();
        stream.Write(File.ReadAllBytes(asset.File));
    }

    static string Digest(IEnumerable<Asset> assets)
    {
        var list = string.Join('\n', assets.Select(asset => $"{asset.EntryName} {asset.Hash}"));
        return Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(list)));
    }
}
