namespace TorvikSDK;

/// <summary>Settings for developers, from the built-in resource "Settings/DebugConfigController".</summary>
[NotUsed]
public sealed record DebugConfigController
{
    public const string DebugConfigControllerPath = "Settings/DebugConfigController";

    static DebugConfigController? _instance;

    /// <summary>None while the resource is missing; each use then looks for it again.</summary>
    public static DebugConfigController? Instance =>
        _instance ??= BuiltInSettings.Read<DebugConfigController>(DebugConfigControllerPath);

    public int _maxEnergy { get; init; } = 5;
}
