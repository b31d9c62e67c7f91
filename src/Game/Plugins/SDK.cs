using System.Globalization;
using static TorvikSDK.Network.API.Protocol.BiEventCommon.Types;

namespace Nuvlet;

/// <summary>
/// The registry of all outside services. A service that this build doesn't have, or that failed to start, is null: whoever
/// uses one asks first.
/// </summary>
public sealed class SDK : Manager<SDK>
{
    bool m_Initialized;

    /// <summary>Tells the results of the social network's login.</summary>
    public UserLoginDispatcher loginDispatcher { get; } = new();
    public IUserLogin? loginService { get; set; }

    public UserLoginDispatcher AppleLoginDispatcher { get; } = new();
    public IUserLogin? AppleLoginService { get; set; }

    public AdsEventDispatcher m_AdsDispather { get; } = new();
    public AdsManager? m_AdsManager { get; set; }

    public GroupLogProvider logService { get; } = new();
    public IAPManager iapManager => IAPManager.Instance;

    /// <summary>The attribution service; it is the <see cref="dataProvider"/> too, once it has started.</summary>
    public AdjustPlugin? adjustPlugin { get; set; }
    public IDataStatProvider? dataProvider { get; set; }

    /// <summary>The analytics service; it is <see cref="firebase"/> too, once it has started.</summary>
    public FirebasePlugin? firebasePlugin { get; set; }
    public IDataStatProvider? firebase { get; set; }

    public static SDK GetInstance() => Instance;

    /// <summary>Reads which services this build has, and starts them, once.</summary>
    public void Initialize(bool isLowPowerDevice)
    {
        if (m_Initialized)
            return;
        m_Initialized = true;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        InitializeAllServices(isLowPowerDevice);
    }

    /// <summary>A step that fails keeps no other from running.</summary>
    public void InitializeAllServices(bool isLowPowerDevice)
    {
        // A step with a plug-in's name runs only if the configuration has that entry.
        (string Name, string? Plugin, Action Start)[] steps =
        [
            ("The configuration", null, LoadConfig),
            ("Deep links", null, static () => DeepLinkPlugin.Instance.Init()),
            ("Analytics", Constants.FireBase, StartAnalytics),
            ("The social sign-in", Constants.FaceBook, StartSocialSignIn),
            ("The system's sign-in", Constants.Apple, StartSystemSignIn),
            ("Attribution", Constants.Adjust, StartAttribution),
            ("Ads", null, () => (m_AdsManager = AdsManager.Instance).Initialize(isLowPowerDevice)),
            ("Purchases", null, () => _ = iapManager),
            ("The user agent", null, NameUserAgent),
        ];
        foreach (var (name, plugin, start) in steps)
            try
            {
                if (plugin is null || PluginsInfoManager.Instance.UsePlugin(plugin))
                    start();
            }
            catch (Exception error)
            {
                Log.Error($"{name} failed to start", error);
            }
    }

    public void LoadConfig() => _ = PluginsInfoManager.Instance;
    [NotUsed] public bool GetiOSAddSignInWithAppleState() => AppleLoginService is not null;

    /// <summary>Lets a service release what it holds.</summary>
    [NotUsed]
    public void DisposePlugin(string pluginId)
    {
        loginService?.DisposePlugin(pluginId);
        m_AdsManager?.Clear();
        logService.DisposePlugin(pluginId);
        FormatDebug("Nuvlet.DisposePlugin ----> {0} is disposed!", pluginId);
    }

    /// <summary>The services live as long as the program.</summary>
    [NotUsed] public void Clear() { }

    public static void FormatDebug(string format, params object?[] args) => DebugUtil.Log(Frame("log", format), args);
    public static void FormatWarning(string format, params object?[] args) => DebugUtil.LogWarning(Frame("warning", format), args);
    [NotUsed] public static void FormatError(string format, params object?[] args) => DebugUtil.LogError(Frame("error", format), args);

    /// <summary>Reports an exception that a plug-in's own part has logged.</summary>
    [NotUsed]
    public void LogMessageReceived(string message, string stackTrace, string type)
    {
        if (type == nameof(Exception))
            BIManager.Instance.SendErrorEvent(new ErrorEvent { Errmsg = message, LogType = type, Stacks = { stackTrace.Split('\n') } });
    }

    // A line of a plug-in is easy to find among all others.
    static string Frame(string kind, string text)
    {
        var lines = $"{new string('*', 49)}\n{new string('*', 49)}\n";
        return $"{lines}      [Nuvlet {kind}]      {text}\n{lines}";
    }

    static void NameUserAgent()
    {
        var headers = ResourceServer.Client.DefaultRequestHeaders;
        if (!headers.NonValidated.Contains("User-Agent"))
            headers.TryAddWithoutValidation("User-Agent", DeviceHelper.GetUserAgent());
    }

    void StartAnalytics()
    {
        firebasePlugin = new FirebasePlugin(LocalAnalytics.Instance);
        firebasePlugin.Initialize();
        firebase = firebasePlugin;
    }

    void StartSocialSignIn()
    {
        var plugin = new FacebookSDKPlugin(NeighboursNetwork.Instance);
        plugin.Initialize();
        loginService = plugin;
        FacebookManager.Instance.Network = NeighboursNetwork.Instance;
    }

    void StartSystemSignIn()
    {
        var plugin = new AppleSignInPlugin(LocalSystemSignIn.Instance);
        plugin.Initialize();
        AppleLoginService = plugin;
    }

    void StartAttribution()
    {
        adjustPlugin = new AdjustPlugin();
        adjustPlugin.Initialize();
        dataProvider = adjustPlugin;
        StorageManager.Instance.Attribution = adjustPlugin;
    }
}
