namespace Nuvlet;

/// <summary>What the <see cref="FirebasePlugin"/> needs of its services. Answers and notices may come on any thread.</summary>
public interface IAnalyticsService
{
    event Action<string>? TokenReceived;

    /// <summary>Tells the sender of a push message.</summary>
    event Action<string>? MessageReceived;

    event Action<Uri>? DynamicLinkReceived;

    IRemoteValues RemoteValues { get; }

    void CheckDependencies(Action<DependencyStatus> answer);
    void LogEvent(string name, string parameter, string value);
    void LogException(Exception exception);

    /// <summary>For analytics and crash reports alike.</summary>
    void SetUserId(string id);
}

public enum DependencyStatus { Available, Unavailable }

/// <summary>Stands in for those services: all goes to the log.</summary>
public sealed class LocalAnalytics : Manager<LocalAnalytics>, IAnalyticsService, IRemoteValues
{
    Dictionary<string, string> active = [];

    public event Action<string>? TokenReceived;
    public event Action<string>? MessageReceived;
    public event Action<Uri>? DynamicLinkReceived;

    /// <summary>What the check of the dependencies will find.</summary>
    public DependencyStatus Status { get; set; }

    /// <summary>The remote values, which count from the next activation on. The game publishes none.</summary>
    public Dictionary<string, string> Published { get; } = [];

    /// <summary>Makes the next fetch of remote values fail.</summary>
    public bool FailsNextFetch { get; set; }

    public IRemoteValues RemoteValues => this;
    public bool IsInitialized => true;

    public void CheckDependencies(Action<DependencyStatus> answer) => Run(async () =>
    {
        await Wait.Frame;
        answer(Status);
        // The server takes a push token only from a player who is logged in.
        await Wait.Until(() => TokenReceived is not null && GameMain.InitFinished && AccountManager.Instance.HasLogin);
        TokenReceived?.Invoke(LocalIds.Kept("PushToken"));
    });

    // An event's value is free text of the feature that sent it, and stays out of the log.
    public void LogEvent(string name, string parameter, string value) => DebugUtil.Log("Analytics: {0}", name);
    public void LogException(Exception exception) => DebugUtil.Log("Crash report: {0}", exception.GetType().Name);
    public void SetUserId(string id) => DebugUtil.Log("Analytics: the player is {0}", id);

    [NotUsed] public void ReceiveMessage(string sender) => MessageReceived?.Invoke(sender);
    [NotUsed] public void ReceiveLink(Uri link) => DynamicLinkReceived?.Invoke(link);

    public string GetString(string key) => active.GetValueOrDefault(key, "");
    public bool GetBool(string key) => bool.TryParse(GetString(key), out var isSet) && isSet;
    public void Activate() => active = new(Published);

    public Task<RemoteFetch> Fetch(TimeSpan cacheTime)
    {
        (var fails, FailsNextFetch) = (FailsNextFetch, false);
        return Task.FromResult<RemoteFetch>(fails ? new RemoteFetch.Failed(null) : new RemoteFetch.Done(Time.UtcNow));
    }
}
