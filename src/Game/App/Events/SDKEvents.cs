using System.Collections.Specialized;

namespace TorvikSDK;

/// <summary>A notice without any content.</summary>
public abstract class PlainEvent<T> : Subject<T> where T : PlainEvent<T>, new()
{
    [NotUsed] public T Data() => (T)this;
}

public sealed class AccountLoginOtherDeviceEvent : PlainEvent<AccountLoginOtherDeviceEvent>;
[NotUsed]
public sealed class AdjustIdUpdatedEvent : PlainEvent<AdjustIdUpdatedEvent>;
[NotUsed]
public sealed class AdsCloseEvent : PlainEvent<AdsCloseEvent>;
public sealed class AdsLoadFailEvent : PlainEvent<AdsLoadFailEvent>;
public sealed class AssetCheckClearEvent : PlainEvent<AssetCheckClearEvent>;
[NotUsed]
public sealed class ConnectResServerSuccessEvent : PlainEvent<ConnectResServerSuccessEvent>;
[NotUsed]
public sealed class DiskFullEvent : PlainEvent<DiskFullEvent>;
public sealed class IAPInitialized : PlainEvent<IAPInitialized>;
public sealed class LoginEvent : PlainEvent<LoginEvent>;
public sealed class ProfileCreatedEvent : PlainEvent<ProfileCreatedEvent>;
public sealed class ProfileFetchedEvent : PlainEvent<ProfileFetchedEvent>;
public sealed class ReauthFacebookAccessTokenComfirmEvent : PlainEvent<ReauthFacebookAccessTokenComfirmEvent>;
public sealed class ReauthFacebookAccessTokenFailureEvent : PlainEvent<ReauthFacebookAccessTokenFailureEvent>;
public sealed class ReauthFacebookAccessTokenPopEvent : PlainEvent<ReauthFacebookAccessTokenPopEvent>;
public sealed class ReauthFacebookAccessTokenSuccessEvent : PlainEvent<ReauthFacebookAccessTokenSuccessEvent>;
public sealed class ReauthFacebookDataAccessFailureEvent : PlainEvent<ReauthFacebookDataAccessFailureEvent>;
public sealed class ReauthFacebookDataAccessPopEvent : PlainEvent<ReauthFacebookDataAccessPopEvent>;
public sealed class ReauthFacebookDataAccessSuccessEvent : PlainEvent<ReauthFacebookDataAccessSuccessEvent>;
public sealed class SocketIOConnected : PlainEvent<SocketIOConnected>;
public sealed class SocketIODisconnected : PlainEvent<SocketIODisconnected>;
public sealed class SocketIOError : PlainEvent<SocketIOError>;

/// <summary>The check of the application's version has moved on.</summary>
public sealed class CheckUpdateEvent : Subject<CheckUpdateEvent>
{
    public enum CheckUpdateEventType
    {
        CHECK_UPDATE_EVENT_TYPE_START,
        CHECK_UPDATE_EVENT_TYPE_FINISH,
        CHECK_UPDATE_EVENT_TYPE_FAILURE,
    }

    public CheckUpdateEventType checkUpdateEventType { get; private set; }
    public AppUpdateResult updateResult { get; private set; }
    public string errno { get; private set; } = "";

    public CheckUpdateEvent Data(CheckUpdateEventType type, AppUpdateResult result, string error = "")
    {
        (checkUpdateEventType, updateResult, errno) = (type, result, error);
        return this;
    }
}

/// <summary>Asks the game to show a text in a confirm window.</summary>
public sealed class ConfirmWindowEvent : Subject<ConfirmWindowEvent>
{
    public string message { get; private set; } = "";

    /// <summary>Asked before it shows, if it has to wait; null for what stays true.</summary>
    public Func<bool>? holds { get; private set; }

    public ConfirmWindowEvent Data(string text, Func<bool>? holds = null)
    {
        (message, this.holds) = (text, holds);
        return this;
    }
}

[NotUsed]
public sealed class ConnectResServerFailEvent : Subject<ConnectResServerFailEvent>
{
    public string Error { get; private set; } = "";

    public ConnectResServerFailEvent Data(string error)
    {
        Error = error;
        return this;
    }
}

/// <summary>The game was opened by a link.</summary>
public sealed class DeepLinkEvent : Subject<DeepLinkEvent>
{
    public string? route { get; private set; }
    public string? title { get; private set; }
    public string? content { get; private set; }
    public NameValueCollection? rawData { get; private set; }

    public DeepLinkEvent Data(NameValueCollection? query)
    {
        if (query is not null)
            (route, title, content, rawData) = (query["route"], query["title"], query["content"], query);
        return this;
    }
}

/// <summary>A download has moved on: "finish", "failure", "DiskFullException" or "IOException".</summary>
public sealed class DownloadFileEvent : Subject<DownloadFileEvent>
{
    public string name { get; private set; } = "";
    public string stage { get; private set; } = "";
    public int bytesDownloaded { get; private set; }
    public string data { get; private set; } = "";

    public DownloadFileEvent Data(string name, string stage, int bytesDownloaded, string data = "")
    {
        (this.name, this.stage, this.bytesDownloaded, this.data) = (name, stage, bytesDownloaded, data);
        return this;
    }
}

public sealed class FirebaseInstanceIdReceived : Subject<FirebaseInstanceIdReceived>
{
    public string FirebaseInstanceId { get; private set; } = "";

    public FirebaseInstanceIdReceived Data(string id)
    {
        FirebaseInstanceId = id;
        return this;
    }
}

/// <summary>The save was last written by another version of the application.</summary>
public sealed class NativeVersionChanged : Subject<NativeVersionChanged>
{
    public string OldVersion { get; private set; } = "";
    public string NewVersion { get; private set; } = "";

    public NativeVersionChanged Data(string oldVersion, string newVersion)
    {
        (OldVersion, NewVersion) = (oldVersion, newVersion);
        return this;
    }
}

/// <summary>The server's profile and the local save have both gone on: the player must choose.</summary>
public sealed class ProfileConflictEvent : Subject<ProfileConflictEvent>
{
    public Profile? ServerProfile { get; private set; }

    public ProfileConflictEvent Data(Profile profile)
    {
        ServerProfile = profile;
        return this;
    }
}

/// <summary>The server's profile has taken the place of the local save.</summary>
public sealed class ProfileReplacedEvent : Subject<ProfileReplacedEvent>
{
    /// <summary>Whether the game must start anew at once, without asking.</summary>
    public bool clear { get; private set; }

    /// <summary>The local save could not be read: the player's game has come back.</summary>
    public bool wasLost { get; private set; }

    public ProfileReplacedEvent Data(bool clear, bool wasLost)
    {
        (this.clear, this.wasLost) = (clear, wasLost);
        return this;
    }
}

/// <summary>The player has chosen one of two profiles.</summary>
public sealed class ProfileResolvedEvent : Subject<ProfileResolvedEvent>
{
    /// <summary>Whether it was the server's.</summary>
    public bool server { get; private set; }

    public ProfileResolvedEvent Data(bool server)
    {
        this.server = server;
        return this;
    }
}
