using System.Runtime.CompilerServices;

namespace TorvikSDK;

/// <summary>Merges groups, and looks up single facts; what is not there is logged and gives an empty text.</summary>
public sealed partial class VersionInfo
{
    /// <summary>Adds a group, unless there is one of that name.</summary>
    [NotUsed]
    public void Add(string key, VersionItemInfo value)
    {
        if (!ResGroups.TryAdd(key, value))
            DebugUtil.Log("Two groups have the name " + key);
    }

    /// <summary>Adds a group, or sets its bundles into the one of that name; that one's other bundles stay.</summary>
    [NotUsed]
    public void Refresh(string key, VersionItemInfo value)
    {
        if (ResGroups.TryAdd(key, value))
            return;
        foreach (var (name, info) in value.AssetBundles.ToList())
            ResGroups[key].Refresh(name, info);
    }

    [NotUsed] public VersionItemInfo? GetVersionItemInfo(string key) => ResGroups.GetValueOrDefault(key);

    [NotUsed] public List<string> GetAssetBundlesByKey(string key) => GetVersionItemInfo(key)?.AssetBundles.Keys.ToList() ?? [];

    [NotUsed] public string GetAssetBundleByKeyAndName(string key, string? name) => Find(key, name ?? "")?.AssetBundleName ?? "";

    [NotUsed] public string GetAssetBundleHash(string key, string? name) => FindInGroup(key, name)?.HashString ?? "";

    [NotUsed] public string GetAssetBundleMd5(string key, string? name) => FindInGroup(key, name)?.Md5 ?? "";

    [NotUsed] public bool GetAssetBundleFromOutside(string? name) => FindAnywhere(name)?.FromOutside ?? false;

    [NotUsed] public string GetAssetBundleNameOutside(string? name) => FindAnywhere(name)?.AssetBundleNameOutside ?? "";

    AssetBundleInfo? FindInGroup(string key, string? name, [CallerMemberName] string asker = "")
    {
        var info = Find(key, name ?? "");
        if (info is null)
            DebugUtil.Log($"{asker} {(string.IsNullOrEmpty(name) || !ResGroups.ContainsKey(key) ? "error" : "error2")}:{key}->{name}");
        return info;
    }

    AssetBundleInfo? FindAnywhere(string? name, [CallerMemberName] string asker = "")
    {
        var info = Find(name ?? "");
        if (info is null)
            DebugUtil.Log($"can not find : {name} in {asker}");
        return info;
    }
}
