using System.Text;
using static TorvikSDK.Network.API.Protocol.BiEventCommon.Types;

namespace TorvikSDK;

/// <summary>
/// The server's copy of the save. Three versions tell how the copies stand: the local one, the acknowledged one (the server
/// is known to hold it) and the sent one (the server may hold it, the answer is missing).
/// </summary>
public sealed partial class StorageManager
{
    Action<bool>? conflictResolvedCallback;
    bool syncLock; // a profile request is under way
    ulong acknowledgedVersion, sentVersion;

    /// <summary>
    /// The server's copy, while it stands against a local save that has gone on, too. It waits here until the player has chosen;
    /// nothing is uploaded meanwhile.
    /// </summary>
    public Profile? Conflict { get; private set; }

    public bool InConflict => Conflict is not null;

    /// <summary>The server is being asked or told about the save.</summary>
    public bool IsSyncing => syncLock;

    /// <summary>Asks for an upload as soon as one is possible.</summary>
    public bool SyncForceRemote { get; set; }

    /// <summary>Seconds since the last upload.</summary>
    public float RemoteTickTime { get; set; }

    public float RemoteInterval
    {
        get;
        set => field = value > 0 ? value : field;
    } = 30;

    /// <summary>The highest version that the server is known to hold.</summary>
    public ulong RemoteVersionACK
    {
        get => acknowledgedVersion;
        set
        {
            acknowledgedVersion = value;
            DebugUtil.Log("[storage] changed remote_verion_ack to {0}", value);
            Stage.Store.Set(AckKey, Seal(value));
        }
    }

    /// <summary>The version of the last upload.</summary>
    public ulong RemoteVersionSYN
    {
        get => sentVersion;
        set
        {
            sentVersion = value;
            DebugUtil.Log("[storage] changed remote_verion_syn to {0}", value);
            Stage.Store.Set(SynKey, Seal(value));
        }
    }

    static IServerClient Server => IServerClient.Current;

    /// <summary>Somebody has played here, and not only just begun.</summary>
    bool HasProgress =>
        GetStorage<StorageCook>() is { HomeLevel: > 1 } or { HomeExp: > 0 } or { MaxPassedLevelId.Count: > 0 }
        || GetStorage<StorageCommon>() is { RevenueUSDCents: > 0 };

    /// <summary>
    /// Called after each login: asks whether the server's copy fits. Answers true when it does, when it had to be made and
    /// was, or once the player has chosen one of two.
    /// </summary>
    public void GetOrCreateProfile(Action<bool> callback)
    {
        if (!Server.HasLogin)
        {
            callback(false);
            return;
        }

        syncLock = true;
        Report(CommonGameEventType.ProfileGetStart);
        Server.Send<CGetProfile, SGetProfile>(new() { OldVersion = RemoteVersionACK }, OnReply, OnError);

        void OnReply(SGetProfile reply)
        {
            Report(CommonGameEventType.ProfileGetSucess);
            syncLock = false;
            callback(true);
            EventManager.Instance.Trigger<ProfileFetchedEvent>().Trigger();
        }

        void OnError(ErrorCode error, string message, SGetProfile? reply)
        {
            Report(CommonGameEventType.ProfileGetFailure, error.ToString(), message);
            syncLock = false;
            if (error == ErrorCode.ProfileNotExistsError)
                CreateProfile(callback);
            else if (error == ErrorCode.ProfileVersionConflictionError && reply?.Profile is { } profile)
                OnServerProfileConfict(profile, callback);
            else
                callback(false);
        }
    }

    public void CreateProfile(Action<bool> callback)
    {
        var profile = new Profile { Json = ToJson(), Version = LocalVersion };
        syncLock = true;
        RemoteVersionSYN = profile.Version;
        Report(CommonGameEventType.ProfileCreateStart);
        SendWhenWritten(() => Server.Send<CCreateProfile, SCreateProfile>(new() { Profile = profile }, OnReply, OnError));

        void OnReply(SCreateProfile reply)
        {
            Report(CommonGameEventType.ProfileCreateSuccess);
            syncLock = false;
            DebugUtil.Log("create profile success");
            if (IsLost)
                TellLoss();
            RemoteVersionACK = profile.Version;
            callback(true);
            EventManager.Instance.Trigger<ProfileCreatedEvent>().Trigger();
        }

        void OnError(ErrorCode error, string message, SCreateProfile? reply)
        {
            Report(CommonGameEventType.ProfileCreateFailure, error.ToString(), message);
            syncLock = false;
            DebugUtil.LogError("create profile failed errno = {0} errmsg = {1}", error, message);
            callback(false);
        }
    }

    /// <summary>Tells the player that their game is gone here, and that no copy has come in its place.</summary>
    public static void TellLoss() => EventManager.Instance.Trigger<ConfirmWindowEvent>()
        .Data(LocalizationManager.Instance.GetLocalizedString("&key.UI_profile_lost_desc")).Trigger();

    /// <summary>Sends the save to the server, unless a request is under way or nobody is logged in.</summary>
    public void UploadProfile()
    {
        if (!Server.HasLogin || syncLock)
            return;

        syncLock = true;
        // Until an answer has come, every upload bears the same version: whichever of them arrived, it is known as our own.
        if (RemoteVersionACK >= RemoteVersionSYN)
            RemoteVersionSYN = LocalVersion;
        var profile = new Profile { Json = ToJson(), Version = RemoteVersionSYN };
        DebugUtil.Log("start upload profile : version {0}, {1} characters", profile.Version, profile.Json.Length);
        SendWhenWritten(() => Server.Send<CUpdateProfile, SUpdateProfile>(
            new() { Profile = profile, OldVersion = RemoteVersionACK }, OnReply, OnError));

        void OnReply(SUpdateProfile reply)
        {
            var version = reply.Profile?.Version ?? 0;
            DebugUtil.Log("upload profile successs, version  = {0}", version);
            if (RemoteVersionACK < version)
                RemoteVersionACK = version;
            syncLock = false;
        }

        void OnError(ErrorCode error, string message, SUpdateProfile? reply)
        {
            DebugUtil.Log("upload profile error {0}   {1}", error, message);
            syncLock = false;
            if (error == ErrorCode.ProfileNotExistsError)
                CreateProfile(created => DebugUtil.Log("create profile when upload not exists result: {0}", created));
            else if (error == ErrorCode.ProfileVersionConflictionError && reply?.Profile is { } server)
                OnServerProfileConfict(server, null);
        }
    }

    /// <summary>
    /// The disk learns of an upload or a claim before the server does, so that a kill leaves nothing that only the server
    /// knows.
    /// </summary>
    public void SendWhenWritten(Action send)
    {
        SyncForce = false;
        SaveToLocal();
        Stage.Store.Flush(then: send);
    }

    /// <summary>The server holds another version than expected. Answers true once it's clear which copy counts.</summary>
    public void OnServerProfileConfict(Profile serverProfile, Action<bool>? callback)
    {
        DebugUtil.LogWarning(
            "profile conflict: remote_version={0} remote_version_ack={1} remote_version_local={2}, local_version={3} force={4}",
            serverProfile.Version, RemoteVersionACK, RemoteVersionSYN, LocalVersion, serverProfile.Force);
        conflictResolvedCallback = callback ?? conflictResolvedCallback;

        if (serverProfile.Force && ResolveProfileConfict(serverProfile, useServer: true))
            return;

        if (serverProfile.Version == RemoteVersionACK)
        {
            RemoteVersionSYN = serverProfile.Version;
            AnswerConflict();
        }
        else if (serverProfile.Version == RemoteVersionSYN)
        {
            // The last upload arrived; only its answer was lost.
            RemoteVersionACK = serverProfile.Version;
            AnswerConflict();
        }
        // A game that has only just begun is no choice beside the player's own.
        else if (HasProgress || !ResolveProfileConfict(serverProfile, useServer: true))
        {
            Conflict = serverProfile;
            EventManager.Instance.Trigger<ProfileConflictEvent>().Data(serverProfile).Trigger();
            Report(CommonGameEventType.ProfileConflict, $"{serverProfile.Version}", $"{RemoteVersionACK}", $"{RemoteVersionSYN}",
                $"{LocalVersion}", $"{serverProfile.Force}");
        }
    }

    /// <summary>
    /// Ends a conflict with the server's copy or the local one. False when the server's copy is unreadable: then nothing has
    /// changed and the conflict stays open.
    /// </summary>
    public bool ResolveProfileConfict(Profile serverProfile, bool useServer)
    {
        if (useServer && !Adopt(serverProfile))
            return false;
        if (!useServer)
        {
            acknowledgedVersion = sentVersion = serverProfile.Version; // stored below, together with the save
            LocalVersion = Math.Max(LocalVersion, serverProfile.Version + 1); // the next upload replaces the server's copy
        }

        SaveToLocal();
        EventManager.Instance.Trigger<ProfileResolvedEvent>().Data(useServer).Trigger();
        Report(CommonGameEventType.ProfileConflictResolved, $"{useServer}");
        Conflict = null;
        AnswerConflict();
        return true;
    }

    bool Adopt(Profile profile)
    {
        // Read into spare records first, so that a broken text costs nobody's progress.
        var text = Encoding.UTF8.GetBytes(profile.Json);
        try
        {
            SaveText.Read(text, storageMap.Fresh());
        }
        catch (InvalidDataException error)
        {
            Log.Error($"The server's copy of the save (version {profile.Version}) is unreadable; the local one stays. {error.Message}");
            return false;
        }

        var wasLost = IsLost;
        storageMap.Clear();
        Read(text);
        acknowledgedVersion = sentVersion = LocalVersion = profile.Version;
        refreshInterval = FirstRefresh; // it may come from another device
        var clear = GetStorage<StorageCommon>() is { PlayerId: 0 };
        EventManager.Instance.Trigger<ProfileReplacedEvent>().Data(clear, wasLost).Trigger();
        Report(CommonGameEventType.ProfileReplaced, $"{clear}");
        return true;
    }

    void AnswerConflict()
    {
        var callback = conflictResolvedCallback;
        conflictResolvedCallback = null;
        callback?.Invoke(true);
    }

    void UploadWhenDue(float seconds)
    {
        RemoteTickTime += seconds;
        var wanted = RemoteTickTime > RemoteInterval || SyncForceRemote;
        if (!wanted || syncLock || InConflict || RemoteVersionACK >= LocalVersion || !Server.HasNetwork || !Server.HasLogin)
            return;
        SyncForceRemote = false;
        RemoteTickTime = 0;
        UploadProfile();
    }

    static void Report(CommonGameEventType type, params string[] texts) => Server.SendCommonGameEvent(type, texts);
}
