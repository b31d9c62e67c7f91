namespace TorvikSDK;

/// <summary>Which bundles there are, in which groups they are fetched and which of them are installed with the program.</summary>
public sealed record AssetConfigController
{
    public static AssetConfigController Instance
    {
        get => (Surroundings.Current.Bundles ??= BuiltInSettings.Read<AssetConfigController>("Settings/AssetConfigController"))
            ?? new AssetConfigController();
        set => Surroundings.Current.Bundles = value;
    }

    /// <summary>The folder of this release on the resource server.</summary>
    public string RootVersion { get; init; } = "v1_0_0";

    /// <summary>A number as text. It names the release's version file and tells the server how old the program is.</summary>
    public string VersionCode { get; init; } = "1";

    /// <summary>Assets come out of bundles.</summary>
    public bool UseAssetBundle { get; init; } = true;

    public bool CopyBundleToDownloadPath { get; init; }

    public BundleGroup[] Groups { get; init; } = [];

    [NotUsed] public bool LocalMode() => CopyBundleToDownloadPath;
    [NotUsed] public bool BundleMode() => !CopyBundleToDownloadPath || UseAssetBundle;

    /// <summary>True when no bundle stands in two places.</summary>
    [NotUsed]
    public bool IsPathsNoRepetition() =>
        Groups.SelectMany(group => group.Paths).GroupBy(bundle => bundle.Path).All(same => same.Count() == 1);
}

/// <summary>Bundles that are fetched and counted together.</summary>
public sealed record BundleGroup
{
    public string GroupName { get; init; } = "";
    public string Version { get; init; } = "";
    public int GroupIndex { get; init; }
    public BundleState[] Paths { get; init; } = [];
    public bool UpdateWholeAB { get; init; }

    /// <summary>The bundles that are installed with the program, without ".ab".</summary>
    /// <param name="inside">True for those of the release's own server, false for those of the second one.</param>
    public IEnumerable<string> GetInInitialPacketPaths(bool inside) =>
        Paths.Where(bundle => bundle.InInitialPacket && bundle.FromOutside != inside).Select(bundle => bundle.Path.ToLowerInvariant());

    /// <summary>All bundles of one of the two servers, as the settings write them.</summary>
    [NotUsed]
    public IEnumerable<string> GetBundlePaths(bool inside) =>
        Paths.Where(bundle => bundle.FromOutside != inside).Select(bundle => bundle.Path);

    public bool IsInInitialPacket(string bundleName) =>
        Paths.FirstOrDefault(bundle => bundle.Path.ToLowerInvariant() + ".ab" == bundleName) is { InInitialPacket: true };

    [NotUsed] public IEnumerable<BundleState> GetOutsideBundles() => Paths.Where(bundle => bundle.FromOutside);
    [NotUsed]
    public IEnumerable<BundleState> GetInInitialPacketOutsideBundles() => GetOutsideBundles().Where(bundle => bundle.InInitialPacket);

    /// <summary>A bundle by the name that it has on the second server.</summary>
    [NotUsed]
    public BundleState? GetBundleByPathOutside(string bundleName) =>
        Paths.FirstOrDefault(bundle => bundle.PathOutside.ToLowerInvariant() + ".ab" == bundleName);
}

public sealed record BundleState
{
    /// <summary>The folder whose assets the bundle holds.</summary>
    public string Path { get; init; } = "";

    public bool InInitialPacket { get; init; }

    /// <summary>The bundle comes from the second resource server, under the name that follows.</summary>
    public bool FromOutside { get; init; }
    public string PathOutside { get; init; } = "";
}
