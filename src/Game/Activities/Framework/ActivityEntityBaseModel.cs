namespace Dwellory;

/// <summary>What the registry and the shared widgets know of any activity or activity bundle.</summary>
public interface IActivity
{
    string ActivityId { get; }
    [NotUsed] EActivityType ActivityType { get; }
    Node Node { get; }

    void InitFromServerData(
        string activityId, string activityType, ulong startTime, ulong endTime, ulong rewardEndTime, bool manualEnd,
        string configJson, string? activitySubType);

    /// <summary>Closes the activity until the server announces it anew.</summary>
    void Shut();

    /// <summary>The player has all that it can ever bring.</summary>
    bool HasNothingLeft => false;

    bool IsActivityOpened();
    bool IsActivityInReward();
    ulong GetActivityLeftTime();
    [NotUsed] ulong GetActivityRewardLeftTime();
    string GetActivityLeftTimeString();

    /// <summary>Reports what the player has done, with the activity's id and type filled in.</summary>
    void SendBI(OpsEventAction action, string data1 = "", string data2 = "", bool isAuto = false);
}

/// <summary>
/// One kind of activity, with what the server has announced of its current run. Times are the server's milliseconds.
/// The two tests are asked all the time, by many: they only answer.
/// </summary>
public abstract class ActivityEntityBaseModel<T> : Manager<T>, IActivity where T : ActivityEntityBaseModel<T>, new()
{
    bool initedFromServer;

    public string ActivityId { get; private set; } = "";
    public EActivityType ActivityType { get; private set; }
    public ulong StartTime { get; private set; }
    public ulong EndTime { get; private set; }
    public ulong RewardEndTime { get; private set; }
    public bool ManualEnd { get; private set; }
    public string SubActivityType { get; private set; } = "";

    /// <summary>The key of this run's record in the save; a new run starts with a new one.</summary>
    public string StorageKey => "Activity_" + ActivityId;

    protected static ulong Now => APIManager.Instance.GetServerTime();

    /// <summary>The announced run has begun and is not over, whether or not it is open to this player.</summary>
    protected bool IsRunning => StartTime < Now && Now < EndTime && !ManualEnd;

    /// <summary>What the analytics call this kind of activity. Their numbers are not those of <see cref="EActivityType"/>.</summary>
    protected virtual OpsEventType ReportedAs => OpsEventType.GameFeature;

    /// <summary>The round that reports carry.</summary>
    protected virtual int ReportedRound => 0;

    /// <summary>A time of this run has begun. What a wrong clock began before the run itself counts for nothing.</summary>
    protected bool HasBegun(Countdown time) => time.HasBegun && time.BeganAt((long)Now) >= (long)StartTime;

    static StorageActivityCommon Purchases => StorageManager.Instance.GetStorage<StorageCook>().ActivityCommon;

    /// <summary>Takes the server's record of a run.</summary>
    public void InitFromServerData(
        string activityId, string activityType, ulong startTime, ulong endTime, ulong rewardEndTime, bool manualEnd,
        string configJson, string? activitySubType)
    {
        ActivityId = activityId;
        if (ActivityModel.ParseType(activityType) is { } type)
            ActivityType = type;
        else
            DebugUtil.LogError(
                "InitFromServerData parse activity type error, activityId : {0}, activityType : {1}", activityId, activityType);
        (StartTime, EndTime, RewardEndTime, ManualEnd) = (startTime, endTime, rewardEndTime, manualEnd);
        SubActivityType = activitySubType ?? "";
        initedFromServer = true;
        ReadConfiguration(configJson);
    }

    public void Shut() => initedFromServer = false;

    public virtual bool IsActivityOpened() => IsBetween(StartTime, EndTime);
    public virtual bool IsActivityInReward() => IsBetween(EndTime, RewardEndTime);

    public ulong GetActivityLeftTime() => LeftUntil(EndTime);
    public ulong GetActivityRewardLeftTime() => LeftUntil(RewardEndTime);
    public string GetActivityLeftTimeString() => CountdownText.Of((long)GetActivityLeftTime());
    [NotUsed] public string GetActivityRewardLeftTimeString() => CountdownText.Of((long)GetActivityRewardLeftTime());

    /// <summary>The day of the run, counted from 0, at a time; now for 0.</summary>
    public int GetDayNum(long timeStamp) =>
        (int)(((timeStamp > 0 ? timeStamp : (long)Now) - (long)StartTime) / TimeSpan.MillisecondsPerDay);

    public virtual void SendBI(OpsEventAction action, string data1 = "", string data2 = "", bool isAuto = false) =>
        DIZE.SendEvent(new OpsEvent
        {
            EventId = ActivityId,
            EventType = ReportedAs,
            EventAction = action,
            IsAuto = isAuto,
            Round = (uint)ReportedRound,
            Data1 = data1,
            Data2 = data2,
        });

    public string ConvertActivityProductKey(string id) => KeyIn(ActivityId, id);

    public int GetActivityProductPurchaseCount(string id) => CountIn(ActivityId, id);

    public void AddActivityProductPurchaseCount(string id) => AddCountIn(ActivityId, id);

    /// <summary>How often a product was bought in some run.</summary>
    protected static int CountIn(string run, string id) => Purchases.ActivityPurchaseCountDict.GetValueOrDefault(KeyIn(run, id));

    protected static void AddCountIn(string run, string id)
    {
        Purchases.ActivityPurchaseCountDict[KeyIn(run, id)] = CountIn(run, id) + 1;
        Purchases.ActivityLastPurchaseTimeDict[KeyIn(run, id)] = Countdown.OfDay(Time.UtcMilliseconds);
    }

    public void ClearActivityProductPurchaseCount(string id)
    {
        if (Purchases.ActivityPurchaseCountDict.ContainsKey(ConvertActivityProductKey(id)))
            Purchases.ActivityPurchaseCountDict[ConvertActivityProductKey(id)] = 0;
    }

    public bool LastPurchaseIsToday(string id) =>
        Purchases.ActivityLastPurchaseTimeDict.GetValueOrDefault(ConvertActivityProductKey(id)).IsToday(Time.UtcMilliseconds);

    public int GetActivityProductPurchaseCount(int id) => GetActivityProductPurchaseCount($"{id}");
    public void AddActivityProductPurchaseCount(int id) => AddActivityProductPurchaseCount($"{id}");
    public void ClearActivityProductPurchaseCount(int id) => ClearActivityProductPurchaseCount($"{id}");
    public bool LastPurchaseIsToday(int id) => LastPurchaseIsToday($"{id}");

    /// <summary>Sets the model up for the run that was just announced. What it throws closes the activity.</summary>
    protected abstract void ReadConfiguration(string configJson);

    /// <summary>This run's record, made on first use. Before any run there is only a loose one, which is never stored.</summary>
    protected TRecord RecordIn<TRecord>(StorageDictionary<string, TRecord> records) where TRecord : StorageBase, new()
    {
        if (ActivityId == "")
            return new TRecord();
        return records.TryGetValue(StorageKey, out var record) ? record : records[StorageKey] = new TRecord();
    }

    /// <summary>Fills the activity's tables, for as long as the model lives. A text that can't be read closes the activity.</summary>
    protected void ReadConfigs<TRow>(ServerConfig<TRow> tables, string configJson)
    {
        WhenGone(tables.Clear);
        if (!tables.InitConfigs(configJson))
            throw new InvalidDataException("Its configuration can't be read.");
    }

    /// <summary>True once a day: the caller then opens its window.</summary>
    protected static bool PopsToday(IDailyPop record)
    {
        if (record.LastPopTime.IsToday(Time.UtcMilliseconds))
            return false;
        record.LastPopTime = Countdown.OfDay(Time.UtcMilliseconds);
        return true;
    }

    static string KeyIn(string run, string id) => $"{run}@{id}";

    bool IsBetween(ulong from, ulong to) =>
        initedFromServer && !ManualEnd && from < Now && Now < to && ActivityModel.Instance.IsActivityResourcesDownloaded(ActivityId);

    static ulong LeftUntil(ulong time) => (ulong)Math.Max(0, (long)time - (long)Now);
}
