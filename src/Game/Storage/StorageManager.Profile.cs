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
    Copy acknowledged = new(), sent = new();

    /// <summary>
    /// A state of the save as the server keeps it. Two computers may count to the same version, so each copy has a name. Those of older
    /// programs have none.
    /// </summary>
    sealed record Copy(ulong Version = 0, string Name = "")
    {
        public bool Is(Profile profile) =>
            profile.Version == Version && (profile.DwelloryName == Name || profile.DwelloryName == "" || Name == "");
    }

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
        get => acknowledged.Version;
        set => Acknowledge(new(value, ""));
    }

    /// <summary>The version of the last upload.</summary>
    public ulong RemoteVersionSYN
    {
        get => sent.Version;
        set
        {
            sent = new(value, Guid.NewGuid().ToString("N"));
            DebugUtil.Log("[storage] changed remote_verion_syn to {0}", value);
            Stage.Store.Set((SynKey, Seal(value)), (SynNameKey, sent.Name));
        }
    }

    void Acknowledge(Copy copy)
    {
        acknowledged = copy;
        DebugUtil.Log("[storage] changed remote_verion_ack to {0}", copy.Version);
        Stage.Store.Set((AckKey, Seal(copy.Version)), (AckNameKey, copy.Name));
    }

    static IServerClient Server => IServerClient.Current;

    /// <summary>The player is past the login. The save isn't exchanged under their hands: it waits until they are free.</summary>
    static bool IsPlayed => SceneFsm.mInstance.Alive() && SceneFsm.mInstance.GetCurrSceneType() > SceneType.Login;

    /// <summary>Somebody has played here, and not only just begun. Who has not is asked nothing: the server's game goes on.</summary>
    public bool HasProgress =>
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
        Server.Send<CGetProfile, SGetProfile>(new() { OldVersion = acknowledged.Version, DwelloryOldName = acknowledged.Name }, OnReply, OnError);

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
        syncLock = true;
        RemoteVersionSYN = LocalVersion;
        var profile = NewCopy();
        Report(CommonGameEventType.ProfileCreateStart);
        SendWhenWritten(() => Server.Send<CCreateProfile, SCreateProfile>(new() { Profile = profile }, OnReply, OnError));

        void OnReply(SCreateProfile reply)
        {
            Report(CommonGameEventType.ProfileCreateSuccess);
            syncLock = false;
            DebugUtil.Log("create profile success");
            if (IsLost)
                TellLoss();
            Acknowledge(sent);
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
        var profile = NewCopy();
        DebugUtil.Log("start upload profile : version {0}, {1} characters", profile.Version, profile.Json.Length);
        SendWhenWritten(() => Server.Send<CUpdateProfile, SUpdateProfile>(
            new() { Profile = profile, OldVersion = acknowledged.Version, DwelloryOldName = acknowledged.Name }, OnReply, OnError));

        void OnReply(SUpdateProfile reply)
        {
            var version = reply.Profile?.Version ?? 0;
            DebugUtil.Log("upload profile successs, version  = {0}", version);
            if (RemoteVersionACK < version)
                Acknowledge(sent with { Version = version });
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

    Profile NewCopy() => new() { Json = ToJson(), Version = sent.Version, DwelloryName = sent.Name };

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

        if (acknowledged.Is(serverProfile))
        {
            sent = acknowledged;
            AnswerConflict();
        }
        else if (sent.Is(serverProfile))
        {
            // The last upload arrived; only its answer was lost.
            Acknowledge(sent);
            AnswerConflict();
        }
        else if (HasProgress || IsPlayed || !ResolveProfileConfict(serverProfile, useServer: true))
        {
            Conflict = serverProfile;
            EventManager.Instance.Trigger<ProfileConflictEvent>().Data(serverProfile).Trigger();
            Report(CommonGameEventType.ProfileConflict, $"{serverProfile.Version}", $"{RemoteVersionACK}", $"{RemoteVersionSYN}",
                $"{LocalVersion}", $"{serverProfile.Force}");
        }
    }

    /// <summary>Asks what the server holds by now: the other computer may have gone on since the question arose.</summary>
    public void LookAtConflict(Action then)
    {
        if (syncLock || !InConflict)
        {
            then();
            return;
        }
        syncLock = true;
        Server.Send<CGetProfile, SGetProfile>(
            new() { OldVersion = acknowledged.Version, DwelloryOldName = acknowledged.Name },
            _ => End(null), (_, _, reply) => End(reply?.Profile));

        void End(Profile? held)
        {
            syncLock = false;
            if (InConflict)
                Conflict = held ?? Conflict;
            then();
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
            acknowledged = sent = new(serverProfile.Version, serverProfile.DwelloryName); // stored below, together with the save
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
        acknowledged = sent = new(LocalVersion = profile.Version, profile.DwelloryName);
        if (HasProgress)
            Stage.Store.Set(RunOnceKey, "True"); // no newcomer's start runs over it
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
