/*
 * Records what the game must know of its bundles, as JSON files. Write sorts the bundles into
 * groups by the release's rules, then writes the version file to two places and two settings files
 * beside the built-in one. ReadBundles reads that built-in copy back, so both directions depend on
 * the same records.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Dwellory.Content.Art;

namespace Dwellory.Content;

// The member names and their order are the format of the version file.

sealed record VersionInfo(string Version, Dictionary<string, VersionItemInfo> ResGroups, string UniqueID);

sealed record VersionItemInfo(Dictionary<string, BundleInfo> AssetBundles, string Version, bool UpdateWholeGroup);

sealed record BundleInfo(
    string AssetBundleName, string[] DependenciesBundleNames, string HashString, string Md5, uint Crc,
    int State, bool FromOutside, string? AssetBundleNameOutside)
{
    /// <summary>A bundle of our own: it holds all that its assets need.</summary>
    public static BundleInfo Of(string name, string hash, string md5, uint crc) => new(name, [], hash, md5, crc, 0, false, null);
}

/// <summary>
/// Writes what the game must know about its bundles before it opens one: the version file, the resource groups
/// and the table of atlases.
/// </summary>
sealed class ReleaseFiles(string bundleFolder, string builtInFolder)
{
    /// <summary>
    /// Without an earlier version file the result is empty. Names must be unique across all groups,
    /// or ToDictionary throws; Sort sees to that by giving a bundle to one rule only.
    /// </summary>
    public IReadOnlyDictionary<string, BundleInfo> ReadBundles()
    {
        var file = Path.Combine(builtInFolder, "versionfile", "Version.txt");
        return File.Exists(file)
            ? JsonSerializer.Deserialize<VersionInfo>(File.ReadAllBytes(file))!.ResGroups.Values
                .SelectMany(group => group.AssetBundles.Values).ToDictionary(bundle => bundle.AssetBundleName)
            : new Dictionary<string, BundleInfo>();
    }

    public void Write(Release release, IReadOnlyList<BundleInfo> bundles, IReadOnlyList<Asset> assets)
    {
        // A bundle that fits no rule would stand in no group, yet still count in the digest, so
        // the last rule has to fit everything. Two rules must not yield the same group name, since
        // it becomes a key below.
        var groups = release.Sort(bundles);
        var version = new VersionInfo(
            release.Version,
            groups.ToDictionary(
                group => group.Name,
                group => new VersionItemInfo(
                    group.Bundles.ToDictionary(bundle => bundle.AssetBundleName), release.Version, group.UpdatesWhole)),
            Digest(bundles));
        Write(Path.Combine(bundleFolder, $"Version.{release.VersionCode}.txt"), version);
        Write(Path.Combine(builtInFolder, "versionfile", "Version.txt"), version);

        // The names of these anonymous members become the JSON keys, also where they are taken
        // from a property, such as release.VersionCode. GroupIndex follows the order of the rules.
        // The cut of three characters drops ".ab": "ui/home.ab" becomes "ui/home".
        Write(Path.Combine(builtInFolder, "Settings", "AssetConfigController.json"), new
        {
            RootVersion = release.Version,
            release.VersionCode,
            UseAssetBundle = true,
            Groups = groups.Select((group, index) => new
            {
                GroupName = group.Name,
                release.Version,
                GroupIndex = index,
                Paths = group.Bundles.Select(bundle => new { Path = bundle.AssetBundleName[..^3], InInitialPacket = group.IsShipped }),
                UpdateWholeAB = group.UpdatesWhole,
            }),
        });
        // Assets with the same file name make one entry, which names both the Hd and the Sd path.
        Write(Path.Combine(builtInFolder, "Settings", "AtlasConfigController.json"), new
        {
            AtlasPathNodeList = assets.Where(asset => asset.Path.EndsWith(".atlas") && !asset.IsBuiltIn)
                .Select(asset => Path.GetFileNameWithoutExtension(asset.Path)).Distinct()
                .Select(atlas => new
                {
                    AtlasName = atlas,
                    HdPath = AtlasMaker.PathOf(atlas, AtlasMaker.Hd),
                    SdPath = AtlasMaker.PathOf(atlas, AtlasMaker.Sd),
                }),
        });
    }

    /// <summary>
    /// Only the HashString values count, joined in the order of the list: the same bundles in
    /// another order give another UniqueID.
    /// </summary>
    static string Digest(IEnumerable<BundleInfo> bundles) =>
        Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(string.Concat(bundles.Select(bundle => bundle.HashString)))));

    static void Write<T>(string file, T value) => WholeFile.Write(file, JsonSerializer.SerializeToUtf8Bytes(value), isPrivate: false);
}
