using System.Text.Json;

namespace TorvikSDK;

// The names of the members and their order are the format of the version file.

/// <summary>All bundles of a release in their groups, with what tells whether a copy is current and whole.</summary>
public sealed partial class VersionInfo
{
    /// <summary>The release's folder on the resource server, such as "v1_0_0".</summary>
    public string? Version { get; set; }

    public Dictionary<string, VersionItemInfo> ResGroups { get; set; } = [];

    /// <summary>Differs between two builds of the content.</summary>
    public string? UniqueID { get; set; }

    /// <summary>Reads a version file; null when the text is none, or names files that are not the game's.</summary>
    public static VersionInfo? Parse(string? text)
    {
        if (string.IsNullOrWhiteSpace(text))
            return null;
        try
        {
            var version = JsonSerializer.Deserialize<VersionInfo>(text);
            if (version?.ResGroups.Values.SelectMany(group => group.AssetBundles.Keys)
                .FirstOrDefault(name => !FilePathTools.IsBundleName(name)) is not { } stray)
                return version;
            Log.Error($"A version file names '{stray}', which is no bundle. It counts as missing.");
            return null;
        }
        catch (Exception error)
        {
            // Broken data fails in many ways.
            Log.Error("A version file is damaged and counts as missing", error);
            return null;
        }
    }

    public string ToJson() => JsonSerializer.Serialize(this);

    /// <summary>A bundle of a group.</summary>
    public AssetBundleInfo? Find(string group, string bundle) => ResGroups.GetValueOrDefault(group)?.AssetBundles.GetValueOrDefault(bundle);

    /// <summary>A bundle of any group; the first one that has it counts.</summary>
    public AssetBundleInfo? Find(string bundle)
    {
        foreach (var group in ResGroups.Values)
            if (group.AssetBundles.TryGetValue(bundle, out var found))
                return found;
        return null;
    }
}

/// <summary>A group of bundles.</summary>
public sealed class VersionItemInfo
{
    public Dictionary<string, AssetBundleInfo> AssetBundles { get; set; } = [];
    public string? Version { get; set; }

    /// <summary>The group is fetched as a whole; of the others only the bundle that somebody names.</summary>
    public bool UpdateWholeGroup { get; set; }

    /// <summary>Adds a bundle, unless there is one of that name.</summary>
    [NotUsed]
    public void Add(string key, AssetBundleInfo info)
    {
        if (!AssetBundles.TryAdd(key, info))
            DebugUtil.Log("Two bundles have the name " + key);
    }

    [NotUsed] public void Refresh(string key, AssetBundleInfo info) => AssetBundles[key] = info;

    /// <summary>Replaces all bundles.</summary>
    [NotUsed] public void Refresh(IReadOnlyDictionary<string, AssetBundleInfo> remoteDict) => AssetBundles = remoteDict.ToDictionary();
}

/// <summary>A bundle of a release.</summary>
public sealed record AssetBundleInfo
{
    /// <summary>The path under the download root and under the release's folder on the server.</summary>
    public string? AssetBundleName { get; init; }

    public string[]? DependenciesBundleNames { get; init; }

    /// <summary>Changes with the content: a copy with the same text is current.</summary>
    public string? HashString { get; init; }

    /// <summary>MD5 of the file in lower-case digits: a download counts only when it fits.</summary>
    public string? Md5 { get; init; }

    public uint Crc { get; init; }
    public AssetState State { get; init; }

    /// <summary>The bundle comes from the second resource server, under the name that follows.</summary>
    public bool FromOutside { get; init; }
    public string? AssetBundleNameOutside { get; init; }

    public bool HasSameContent(AssetBundleInfo? other) => other is not null && HashString?.Trim() == other.HashString?.Trim();
}

public enum AssetState { NotExist, ExistInDownLoad }
