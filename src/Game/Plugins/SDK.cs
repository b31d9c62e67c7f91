using static TorvikSDK.Network.API.Protocol.BiEventCommon.Types;

namespace Nuvlet;

/// <summary>
/// The door to all outside services. A service that this build doesn't have, or that failed to start, is null: whoever
/// uses one asks first.
/// </summary>
public sealed class SDK
{
    static readonly SDK instance = new();

    bool isInitialized;

    /// <summary>Tells the results of the social network's login.</summary>
    public UserLoginDispatcher loginDispatcher { get; } = new();
    public IUserLogin? loginService { get; set; }

    public UserLoginDispatcher AppleLoginDispatcher { get; } = new();
    public IUserLogin? AppleLoginService { get; set; }

    public GroupLogProvider logService { get; } = new();
    public IAPManager iapManager => IAPManager.Instance;

    /// <summary>The service that knows which advertisement brought a player.</summary>
    public IDataStatProvider? dataProvider { get; set; }

    /// <summary>The service that counts what players do.</summary>
    public IDataStatProvider? firebase { get; set; }

    public static SDK GetInstance() => instance;

    /// <summary>Reads which services this build has, and starts them, once.</summary>
    public void Initialize(bool isLowPowerDevice)
    {
        if (isInitialized)
            return;
        isInitialized = true;
        LoadConfig();
    }

    public void LoadConfig() => _ = PluginsInfoManager.Instance;
    public bool GetiOSAddSignInWithAppleState() => false;

    /// <summary>Lets a service release what it holds.</summary>
    public void DisposePlugin(string pluginId)
    {
        loginService?.DisposePlugin(pluginId);
        logService.DisposePlugin(pluginId);
        FormatDebug("Nuvlet.DisposePlugin ----> {0} is disposed!", pluginId);
    }

    public static void FormatDebug(string format, params object?[] args) => DebugUtil.Log(Frame("log", format), args);
    public static void FormatWarning(string format, params object?[] args) => DebugUtil.LogWarning(Frame("warning", format), args);
    public static void FormatError(string format, params object?[] args) => DebugUtil.LogError(Frame("error", format), args);

    // A line of a plug-in is easy to find among all others.
    static string Frame(string kind, string text)
    {
        var lines = $"{new string('*', 49)}\n{new string('*', 49)}\n";
        return $"{lines}      [Nuvlet {kind}]      {text}\n{lines}";
    }

    /// <summary>Reports an exception that a plug-in's own part has logged.</summary>
    public void LogMessageReceived(string message, string stackTrace, string type)
    {
        if (type == nameof(Exception))
            BIManager.Instance.SendErrorEvent(new ErrorEvent { Errmsg = message, LogType = type, Stacks = { stackTrace.Split('\n') } });
    }
}
