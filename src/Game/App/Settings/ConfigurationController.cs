namespace TorvikSDK;

/// <summary>
/// The build's settings, from the built-in resource "Settings/ConfigurationController". The game only reads them.
/// Secrets never stand in that file: who starts the game hands them over.
/// </summary>
public sealed record ConfigurationController
{
    public const string ConfigurationControllerPath = "Settings/ConfigurationController";

    /// <summary>The settings. While their resource is missing, each use looks for it again and gets the defaults.</summary>
    public static ConfigurationController Instance
    {
        get => (Surroundings.Current.Configuration ??= BuiltInSettings.Read<ConfigurationController>(ConfigurationControllerPath))
            ?? new ConfigurationController();
        set => Surroundings.Current.Configuration = value;
    }

    public VersionStatus version { get; init; } = VersionStatus.DEBUG;

    /// <summary>The one route table to load; empty loads all.</summary>
    public string API_Config_Class_Name { get; init; } = "";

    public string API_Server_URL_Release { get; init; } = "";
    public string API_Server_Secret_Release { get; init; } = "";
    public int API_Server_Timeout_Release { get; init; } = 15;
    public string API_Server_URL_Beta { get; init; } = "";
    public string API_Server_Secret_Beta { get; init; } = "";
    public int API_Server_Timeout_Beta { get; init; } = 15;
    public bool Socket_IO_Enabled { get; init; }

    // These two end with "/": the platform's name follows directly.
    public string Res_Server_URL_Release { get; init; } = "";
    public string Res_Server_URL_Beta { get; init; } = "";

    /// <summary>The key of <see cref="AESUtils"/>: 16, 24 or 32 characters.</summary>
    public string _AesKey { get; init; } = "";

    /// <summary>The key of the plug-ins' configuration: 16 characters.</summary>
    public string PluginsConfigKey { get; init; } = "";

    // Key (32 bytes) and vector (16) of the save in Base64, for builds that share saves. Without them each installation makes its own.
    public string RijndaelKey { get; init; } = "";
    public string RijndaelIV { get; init; } = "";

    public bool kUserPermissionLoginToken { get; init; } = true;
    public bool kUserPermissionBasicInfo { get; init; } = true;
    public bool kUserPermissionPublish { get; init; }
    public bool kUserPermissionFriendList { get; init; } = true;

    // How the program is packed for the store.
    public bool DebugBuildAppBundle { get; init; }
    public bool ReleaseBuildAppBundle { get; init; }

    public string UPDATE_URL { get; init; } = "";
    public string LikePageURL { get; init; } = "";
    public string RatePageURL { get; init; } = "";

    /// <summary>The game's own page in the social network.</summary>
    public string SocialPageId { get; init; } = "dwellory";

    public string PrivacyPolicyURL { get; init; } = "";

    /// <summary>A part of the model name of computers that can't show the opening film; empty for none.</summary>
    public string EmulatorMarker { get; init; } = "";

    public string APIServerURL => IsRelease ? API_Server_URL_Release : API_Server_URL_Beta;
    public string APIServerSecret => IsRelease ? API_Server_Secret_Release : API_Server_Secret_Beta;

    /// <summary>Seconds that a request may take, unless its route allows more.</summary>
    public int APIServerTimeout => IsRelease ? API_Server_Timeout_Release : API_Server_Timeout_Beta;
    public string ResServerURL => IsRelease ? Res_Server_URL_Release : Res_Server_URL_Beta;
    public bool BuildAppBundle => IsRelease ? ReleaseBuildAppBundle : DebugBuildAppBundle;
    public string APIConfigClassName => API_Config_Class_Name;
    public bool SocketIOEnabled => Socket_IO_Enabled;

    /// <summary>The game plays on a server that it hasn't started itself.</summary>
    public bool IsElsewhere { get; init; }

    /// <summary>The address of a page on the game's server, such as "invite".</summary>
    public string PageOf(string name) => $"{APIServerURL}/landing_page/{Uri.EscapeDataString(name)}";

    bool IsRelease => version == VersionStatus.RELEASE;

    /// <summary>These settings for a game whose requests and files are all answered at one address.</summary>
    public ConfigurationController ServedBy(string address, string secret) => this with
    {
        API_Server_URL_Release = address,
        API_Server_URL_Beta = address,
        API_Server_Secret_Release = secret,
        API_Server_Secret_Beta = secret,
        Res_Server_URL_Release = address + "/",
        Res_Server_URL_Beta = address + "/",
        UPDATE_URL = address + "/landing_page/update",
        LikePageURL = address + "/landing_page/like",
        RatePageURL = address + "/landing_page/rate",
    };
}
