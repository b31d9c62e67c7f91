namespace Nuvlet;

/// <summary>An outside service. The game knows services only by what they do, never by their developers.</summary>
public abstract class IServiceProvider
{
    public PluginDefine m_PluginDefine { get; protected set; } = new();

    /// <summary>Releases what the service holds for a plug-in.</summary>
    [NotUsed] public abstract void DisposePlugin(string pluginName);
}

/// <summary>A service that counts what players do.</summary>
public abstract class IDataStatProvider : IServiceProvider
{
    public abstract void Initialize();

    /// <param name="info">Details as a JSON object.</param>
    public abstract void TrackEvent(string eventId, long secondsInUTC, string info);

    /// <summary>The service's name for this installation.</summary>
    public abstract string GetTrackeeID();

    [NotUsed] public abstract string GetTrackerUrl(string name);
}

/// <summary>A service by which players log in. Its answers come through a <see cref="UserLoginDispatcher"/>.</summary>
public abstract class IUserLogin : IServiceProvider
{
    public abstract UserInfo? GetUserInfo();

    /// <summary>One of the login states of <see cref="Constants"/>.</summary>
    [NotUsed] public abstract int GetUserLoginStatus();

    public abstract void Login(int[] allPermission);
    public abstract void ReauthToken(int[] allPermission);
    public abstract bool CheckLoggedIn();
    [NotUsed] public abstract void RefreshUserInfo();
    [NotUsed] public abstract void ChangePermission(int[] allPermission);
    public abstract void Logout();
    public abstract void LogAdEvent(AD_Type ad_Type, AD_Event_Type event_Type);
}

/// <summary>A service that takes logs and reports of crashes.</summary>
public abstract class ILogProvider : IServiceProvider
{
    [NotUsed] public abstract void SendLog(string logFilePath);
    public abstract void SendErrorReport(PARAMErrorReport report);
}
