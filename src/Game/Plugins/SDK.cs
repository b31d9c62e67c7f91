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
    public IAPManager iapManager { get; private set; } = null!;

    /// <summary>The service that knows which advertisement brought a player.</summary>
    public IDataStatProvider? dataProvider { get; set; }

    /// <summary>The service that counts what players do.</summary>
    public IDataStatProvider? firebase { get; set; }

    public static SDK GetInstance() => instance;

    /// <summary>Starts the services, once.</summary>
    public void Initialize(bool isLowPowerDevice)
    {
        if (isInitialized)
            return;
        isInitialized = true;
        iapManager = new IAPManager();
    }

    /// <summary>Lets a service release what it holds.</summary>
    public void DisposePlugin(string pluginId)
    {
        loginService?.DisposePlugin(pluginId);
        logService.DisposePlugin(pluginId);
    }
}
