using static TorvikSDK.Network.API.Protocol.BiEventCommon.Types;

namespace Nuvlet;

/// <summary>The provider over the family of services for analytics, crash reports, push messages, links and remote values.</summary>
public sealed class FirebasePlugin(IAnalyticsService service) : IDataStatProvider
{
    readonly CoveredGame cover = new();

    public PluginDefine? m_MyDefine { get; private set; } = new();

    public override void Initialize()
    {
        FirebaseState.Instance.Initialized = false;
        Stage.Root.AddChild("CrashlyticsInitializer").Add(new CrashlyticsInit(service));
    }

    /// <summary>What happens before the services are ready is lost.</summary>
    public override void TrackEvent(string eventId, long secondsInUTC, string info)
    {
        if (FirebaseState.Instance.Initialized)
            service.LogEvent(eventId, "param", info);
    }

    public void LogException(Exception exception)
    {
        if (FirebaseState.Instance.Initialized)
            service.LogException(exception);
    }

    public override string GetTrackeeID() => "firebase";
    public override string GetTrackerUrl(string name) => "";
    public override void DisposePlugin(string pluginName) => m_MyDefine = null;
    [NotUsed] public void OnHideGame(bool isGameShown) => cover.Set(isGameShown);
}

public sealed class FirebaseState
{
    public static FirebaseState Instance => RunningGame.Current.Firebase;

    /// <summary>The services have found all that they depend on.</summary>
    public bool Initialized { get; set; }
}

/// <summary>Waits for the services, then listens to their notices and tells them who plays.</summary>
public sealed class CrashlyticsInit(IAnalyticsService service) : Component
{
    bool userIdSet;

    static StorageCommon? Account => StorageManager.Instance.Inited ? StorageManager.Instance.GetStorage<StorageCommon>() : null;

    protected override void OnStarted() => service.CheckDependencies(status => Stage.Post(() => OnChecked(status)));

    protected override void OnUpdate(float seconds)
    {
        if (userIdSet || !FirebaseState.Instance.Initialized || Account is not { PlayerId: not 0 and var playerId })
            return;
        service.SetUserId(playerId.ToString());
        userIdSet = true;
    }

    void OnChecked(DependencyStatus status)
    {
        if (status != DependencyStatus.Available)
        {
            DebugUtil.LogError("Could not resolve all Firebase dependencies: {0}", status);
            return;
        }
        service.TokenReceived += static token => Stage.Post(() => OnTokenReceived(token));
        service.MessageReceived += static sender => Stage.Post(() => OnMessageReceived(sender));
        service.DynamicLinkReceived += static link => Stage.Post(() => OnDynamicLink(link));
        FirebaseState.Instance.Initialized = true;
        ChangeableConfig.Instance.Remote = service.RemoteValues;
        Run(() => ChangeableConfig.Instance.FetchDataAsync(fetchImmediately: false));
    }

    // Whoever has the token can send the player messages: only the server hears it, neither log nor analytics.
    static void OnTokenReceived(string token)
    {
        DebugUtil.Log("Firebase Received Registration Token: ");
        EventManager.Instance.Trigger<FirebaseInstanceIdReceived>().Data(token).Trigger();
        BIManager.Instance.SendCommonGameEvent(CommonGameEventType.FirebaseIdUpdated);
        Account?.FirebaseInstanceId = token;
    }

    static void OnMessageReceived(string sender) => DebugUtil.Log("Firebase Received a new message from: " + sender);

    // The query may hold a coupon.
    static void OnDynamicLink(Uri link)
    {
        DebugUtil.Log("Received dynamic link Host {0}", link.Host);
        DebugUtil.Log("Received dynamic link HostType {0}", link.HostNameType);
        EventManager.Instance.Trigger<DeepLinkEvent>().Data(Utils.ParseQueryString(link.Query)).Trigger();
    }
}
