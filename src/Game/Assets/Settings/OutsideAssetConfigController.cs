namespace TorvikSDK;

/// <summary>A second resource server that serves some of the bundles. Without these settings there is none.</summary>
public sealed record OutsideAssetConfigController
{
    public static OutsideAssetConfigController? Instance
    {
        get => Surroundings.Current.OutsideBundles ??=
            BuiltInSettings.Read<OutsideAssetConfigController>("Settings/OutsideAssetConfigController");
        set => Surroundings.Current.OutsideBundles = value;
    }

    // Both end with "/": the platform's name follows directly.
    public string Res_Server_URL_Release { get; init; } = "";
    public string Res_Server_URL_Beta { get; init; } = "";
    public string RootVersion { get; init; } = "v1_0_0";
    public string VersionCode { get; init; } = "1";
    public string VersionFileName => $"Version.{VersionCode}.txt";
    public string RootVersionValue => RootVersion;

    public string GetAssetBundleDownloadPath(bool forceBeta) =>
        (ConfigurationController.Instance.version == VersionStatus.RELEASE && !forceBeta ? Res_Server_URL_Release : Res_Server_URL_Beta)
        + FilePathTools.targetName;
}
