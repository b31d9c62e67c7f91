using System.Security.Cryptography;
using System.Text;

namespace TorvikSDK;

/// <summary>
/// Owns the player's save. It is written here at most once a second while it changes, and at once when a change asks for it;
/// the server's copy follows (see the other half of this class).
/// </summary>
public sealed partial class StorageManager : Manager<StorageManager>
{
    const string DataKey = "StorageData", LocalKey = "StorageVersion", AckKey = "RemoteStorageVersion", SynKey = "RemoteVersionLocal";
    const string AckNameKey = "RemoteStorageName", SynNameKey = "RemoteNameLocal";
    const string RunOnceKey = "RunOnce";
    const string UnreadableKey = "StorageDataUnreadable";

    StorageMap storageMap = new([]);
    ulong lastSavedLocalVersion;
    long clock;

    /// <summary>The save is registered and read; before that there are no records.</summary>
    public bool Inited { get; private set; }

    /// <summary>Grows by one with each change of the save.</summary>
    public ulong LocalVersion
    {
        get;
        set
        {
            field = value;
            News.Tell();
        }
    }

    /// <summary>Asks for a write on the next frame.</summary>
    public bool SyncForce { get; set; }

    /// <summary>Seconds since the last write.</summary>
    public float LocalTickTime { get; set; }

    public float LocalInterval
    {
        get;
        set => field = value > 0 ? value : field;
    } = 1;

    /// <summary>
    /// The player's save on this computer could not be read, and the server's copy has not taken its place yet. What stands here
    /// was begun anew.
    /// </summary>
    public bool IsLost => RemoteVersionACK == 0 && Stage.Store.Has(UnreadableKey);

    bool HasUnsavedChanges => Inited && lastSavedLocalVersion < LocalVersion;

    public override void InitImmediately()
    {
        Stage.Quitting += SaveBeforeLeaving;
        Stage.Paused += paused =>
        {
            if (paused)
                SaveBeforeLeaving();
        };
    }

    /// <summary>Registers the roots of the save under their class names and fills them from the disk. Works once.</summary>
    public void Init(IEnumerable<StorageBase> roots)
    {
        if (Inited)
            return;
        storageMap = new(roots);
        Inited = true;
        ReadFromLocal();
        UpdateStorageCommon();
    }

    /// <summary>A root of the save. There is none before <see cref="Init"/>.</summary>
    public T GetStorage<T>() where T : StorageBase => storageMap.Get<T>()!;

    /// <summary>Runs the callback at the first start of an installation only; tells whether it ran.</summary>
    public bool RunOnce(Action callback)
    {
        if (Stage.Store.Has(RunOnceKey))
            return false;
        callback();
        Stage.Store.Set(RunOnceKey, "True");
        return true;
    }

    /// <summary>The save as the server keeps it.</summary>
    public string ToJson() => Encoding.UTF8.GetString(SaveText.Write(storageMap, withNulls: true));

    public void FromJson(string text) => Read(Encoding.UTF8.GetBytes(text));

    public void Clear() => storageMap.Clear();

    /// <summary>Starts over with an empty save, here and on the server.</summary>
    public void ClearAll()
    {
        Stage.Store.DeleteAll();
        Clear();
        OnServerProfileConfict(new Profile { Json = ToJson(), Version = 0, Force = true }, null);
    }

    public void ReadFromLocal()
    {
        if (Stage.Store.WasDamaged)
            Stage.Store.Set(UnreadableKey, "");
        var isRead = ReadData();
        if (!isRead)
            Stage.Store.Delete(RunOnceKey);

        // Versions count only together with the save that they belong to. Without it the server's copy has to look newer, or
        // the empty save would soon replace it there.
        (LocalVersion, acknowledged, sent) = isRead ? ReadVersions() : (0, new(), new());
        lastSavedLocalVersion = LocalVersion;
    }

    public void SaveToLocal()
    {
        if (GetStorage<StorageCommon>() is { } common)
        {
            var version = LocalVersion;
            common.UpdatedAt = (ulong)Time.UtcMilliseconds;
            LocalVersion = version; // when it was written is no news in itself
        }

        var text = SaveText.Write(storageMap, withNulls: false);
        Stage.Store.Set(
            (DataKey, Convert.ToBase64String(RijndaelManager.Instance.Encrypt(text))),
            (LocalKey, Seal(LocalVersion)),
            (AckKey, Seal(acknowledged.Version)), (AckNameKey, acknowledged.Name), (SynKey, Seal(sent.Version)), (SynNameKey, sent.Name));
        lastSavedLocalVersion = LocalVersion;
    }

    protected override void OnUpdate(float seconds)
    {
        if (!Inited)
            return;

        if (Time.UtcMilliseconds < clock)
            LookAtClock(last: clock);
        clock = Time.UtcMilliseconds;

        // Real time: a paused level stops the game's clock, not the player's progress.
        LocalTickTime += Time.RealDelta;
        if (SyncForce || LocalTickTime > LocalInterval && HasUnsavedChanges)
        {
            var isForced = SyncForce;
            (LocalTickTime, SyncForce) = (0, false);
            SaveToLocal();
            if (isForced)
                Stage.Store.Flush();
        }
        UploadWhenDue(Time.RealDelta);
        RefreshDeviceRecord(Time.RealDelta);
    }

    internal void OnStorageChanged(bool syncForce, bool syncForceRemote)
    {
        LocalVersion++;
        SyncForce |= syncForce;
        SyncForceRemote |= syncForceRemote;
    }

    void Read(ReadOnlySpan<byte> text)
    {
        SaveText.Read(text, storageMap);
        LookAtClock(last: (long)(GetStorage<StorageCommon>()?.UpdatedAt ?? 0));
    }

    /// <summary>Shows the clock to all countdowns of the save: it may have been ahead when they began.</summary>
    void LookAtClock(long last) => ((ISaved)storageMap).ForEachTime(time =>
    {
        var seen = time.Look(Time.UtcMilliseconds, last);
        SyncForce |= seen != time; // the disk must know it before the next start
        return seen;
    });

    bool ReadData()
    {
        var stored = Stage.Store.GetString(DataKey);
        if (stored == "")
        {
            DebugUtil.Log("No local storage data can read! ");
            return false;
        }

        try
        {
            var text = RijndaelManager.Instance.Decrypt(Convert.FromBase64String(stored));
            Read(text);
            DebugUtil.Log(" read storage json from local : {0} bytes", text.Length);
            return true;
        }
        catch (Exception error) when (IsDamage(error))
        {
            Log.Error($"The save is unreadable. It is kept as \"{UnreadableKey}\", and the server's copy goes on. {error.Message}");
            Stage.Store.Set(UnreadableKey, stored);
            Clear();
            return false;
        }
    }

    static (ulong Local, Copy Acknowledged, Copy Sent) ReadVersions()
    {
        try
        {
            return (ReadVersion(LocalKey, "local version"),
                new(ReadVersion(AckKey, "remote version"), Stage.Store.GetString(AckNameKey)),
                new(ReadVersion(SynKey, "last upload version"), Stage.Store.GetString(SynNameKey)));
        }
        catch (Exception error) when (IsDamage(error))
        {
            Log.Error("The save's versions are unreadable. The player will be asked whether this save or the server's copy counts.", error);
            return (0, new(), new());
        }
    }

    static bool IsDamage(Exception error) =>
        error is FormatException or OverflowException or ArgumentException or CryptographicException or InvalidDataException;

    static ulong ReadVersion(string key, string name)
    {
        var version = ulong.Parse(Utils.ReadFromLocal(key, "0"));
        DebugUtil.Log(" read {0} : {1}", name, version);
        return version;
    }

    static string Seal(ulong version) =>
        Convert.ToBase64String(RijndaelManager.Instance.EncryptStringToBytes(version.ToString()));

    void SaveBeforeLeaving()
    {
        if (HasUnsavedChanges)
            SaveToLocal();
        Stage.Store.Flush();
    }
}
