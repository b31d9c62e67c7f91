namespace Dwellory;

/// <summary>
/// What a run of the game finds around it and may set: folders, network, screen, log. The features read it under their own
/// names. A test or tool puts a new one in its place, and nothing is left of the run before.
/// </summary>
public sealed class Surroundings
{
    public static Surroundings Current
    {
        get;
        set => (field, Machine.Settings, TableLog.Error) = (value, new MachineSettings(), Log.Error);
    } = new();

    /// <summary>Each start of the game puts a new one here.</summary>
    internal RunningGame Game { get; set; } = new();

    internal string ContentFolder { get; set; } = Path.Combine(AppContext.BaseDirectory, "content");
    internal Action<string, string> CopyFile { get; set; } = FilePathTools.CopyFile;

    internal HttpClient ResourceClient { get; set; } = ResourceServer.UsualClient;
    internal IServerClient GameServer { get; set; } = new IServerClient.Offline();
    internal IServerNextDoor? NextDoor { get; set; }
    internal DeviceHelper.NetworkStatus Connection { get; set; } = DeviceHelper.NetworkStatus.Wifi;

    internal float ScreenRate { get; set; } = Screen.Width / Screen.Height;
    internal bool HasNotch { get; set; }
    internal int Orientation { get; set; } = TorvikNativeBridge.LandscapeLeft;
    internal INotificationService? Notifications { get; set; }

    internal Action<string>? DebugSink { get; set; }
    internal bool IsLogEnabled { get; set; } = true;
    internal bool IsTutorialSkipped { get; set; }

    // Read from the content when they are first asked for.
    internal ConfigurationController? Configuration { get; set; }
    internal AssetConfigController? Bundles { get; set; }
    internal AtlasConfigController? Atlases { get; set; }

    internal string? AdvertisingId { get; set; }
    internal OutsideAssetConfigController? OutsideBundles { get; set; }
    internal (string Code, string Symbol, bool IsKnown) Currency { get; set; } = ("USD", "US$", false);
}
