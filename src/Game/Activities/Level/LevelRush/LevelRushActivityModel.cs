namespace Dwellory;

/// <summary>So many won levels in so much time, in cycles: the next one begins after the first three o'clock at night.</summary>
public sealed class LevelRushActivityModel : ActivityEntityBaseModel<LevelRushActivityModel>
{
    const long Day = TimeSpan.MillisecondsPerDay;
    const int ResetHour = 3;

    float m_Tick;
    string m_ProgressStr = "";

    /// <summary>From where an activity's window was opened.</summary>
    public enum MainUIEntryMode { Non, MainStartUI, ActivityStartUI, GameOverUI }

    /// <summary>The rewards by tier.</summary>
    public Dictionary<int, List<Proceeds>> Proceeds { get; private set; } = [];

    protected override OpsEventType ReportedAs => OpsEventType.LevelRush;
    protected override int ReportedRound => Cycle.Round;

    static StorageDictionary<string, StorageCookLevelRushActivity> Records => UserDataMoudule.Instance.StorageCook.LevelRushActivity;

    StorageCookLevelRushActivity Cycle => GetStorageActivityData();
    long CycleLength => (GetActiveLevelRushConfig()?.TimeLimit ?? 0) * 1000L;
    long CycleAge => Cycle.LevelRushActiveTime.Since((long)Now);

    protected override void ReadConfiguration(string configJson)
    {
        ReadConfigs(LiveConfig.LevelRush, configJson);
        Proceeds = GetActiveLevelRushConfig() is not { } row ? []
            : row.ParseTiers()?.Index().ToDictionary()
                ?? throw new InvalidDataException("Its rewards and their amounts don't go together.");
    }

    /// <summary>A cycle runs and is not paid yet. The rush rests during the level pass.</summary>
    public override bool IsActivityOpened() =>
        (base.IsActivityOpened() || base.IsActivityInReward()) && !LevelPassGuideModel.Instance.IsRunning && AdmitsPlayer()
        && !Cycle.Claimed && CycleAge <= CycleLength;

    public LevelRushConfig? GetActiveLevelRushConfig() => LiveConfig.LevelRush.GetDefaultLevelRushConfig();

    public StorageCookLevelRushActivity GetStorageActivityData()
    {
        var record = RecordIn(Records);
        if (!IsOwed(record))
            Periods.Follow(StorageKey, record, record.LevelRushActiveTime);
        return record;
    }

    public int GetCompletedLevels() => Cycle.CompleteLevels;

    public long GetLevelRushLeftTime() => Math.Max(0, CycleLength - CycleAge);

    /// <summary>The same, but a cycle that has begun late ends with the run.</summary>
    public long TimeToWin => Math.Min(GetLevelRushLeftTime(), (long)Math.Max(GetActivityLeftTime(), GetActivityRewardLeftTime()));

    public string GetLevelRushLeftTimeString() => CountdownText.Of(TimeToWin);

    public float GetTargetProgress()
    {
        (var progress, m_ProgressStr) = LevelCount.Of(Cycle.CompleteLevels, GetActiveLevelRushConfig()?.LevelTarget ?? 0);
        return progress;
    }

    public string GetTargetProgressString() => m_ProgressStr;

    /// <summary>The reward of the running cycle. The first cycle pays the second tier.</summary>
    public List<Proceeds>? GetProceeds() => TierOf(Cycle);

    public void CompleteLevel()
    {
        if (!IsActivityOpened())
            return;
        Cycle.CompleteLevels++;
        SendBI(OpsEventAction.LevelRushProgress, $"{Cycle.CompleteLevels}", $"{GetLevelRushLeftTime()}");
    }

    /// <summary>Pays a cycle that is reached, however long ago: the server may name the next run by now.</summary>
    public bool CheckClaimReward(Action? closedRewardAction)
    {
        if (Records.FirstOrDefault(run => IsOwed(run.Value)) is not (var key, { } cycle) || TierOf(cycle) is not { } tier)
            return false;
        cycle.Claimed = true;
        var reason = new DIZE.ItemChangeReasonArgs(ItemChangeReason.EventChest) { data1 = key["Activity_".Length..] };
        UserDataMoudule.Instance.Grant(tier, reason, dispatchEvent: true);
        UIManager.Instance.OpenWindow<LevelRushGetRewardController>()?.ShowRewards(tier, closedRewardAction);
        return true;
    }

    public bool TryPopNotice()
    {
        if (!IsActivityOpened() || !PopsToday(Cycle))
            return false;
        OpenMainUI(isAuto: true);
        return true;
    }

    public LevelRushMainUIController? OpenMainUI(bool isAuto)
    {
        SendBI(OpsEventAction.PopMain, isAuto: isAuto);
        return UIManager.Instance.OpenWindow<LevelRushMainUIController>();
    }

    public void ResetActivityProgress() => (Cycle.LevelRushActiveTime, Cycle.CompleteLevels, Cycle.Claimed) = (default, 0, false);

    /// <summary>Begins a cycle, reports one that has failed, or clears one that is over.</summary>
    public void UpdateActivityState()
    {
        if (!base.IsActivityOpened() || !AdmitsPlayer() || IsOwed(Cycle))
            return;
        if (!HasBegun(Cycle.LevelRushActiveTime))
        {
            if (!Cycle.LevelRushActiveTime.HasBegun) // one that a wrong clock began is counted already
                Cycle.Round++;
            ResetActivityProgress();
            Cycle.LevelRushActiveTime = new((long)Now, CycleLength);
            EventDispatcher.Instance.DispatchEvent(new ActivityUpdateEvent());
            return;
        }
        var hasFailed = !Cycle.Claimed && GetLevelRushLeftTime() == 0;
        if (hasFailed && !Cycle.PopedFailed)
        {
            Cycle.PopedFailed = true;
            SendBI(OpsEventAction.LevelRushFailure, $"{Cycle.CompleteLevels}");
        }
        if ((hasFailed || Cycle.Claimed) && GetNextResetTimeStamp() < (long)Now)
        {
            Periods.End(StorageKey, Cycle, Cycle.LevelRushActiveTime);
            ResetActivityProgress();
        }
    }

    /// <summary>The first three o'clock of the player's time zone since the cycle began; today's without a cycle.</summary>
    public long GetNextResetTimeStamp()
    {
        var offset = TimeZoneInfo.Local.GetUtcOffset(Time.UtcNow);
        var today = (long)((Time.UtcNow + offset).Date.AddHours(ResetHour) - offset - DateTime.UnixEpoch).TotalMilliseconds;
        if (!Cycle.LevelRushActiveTime.HasBegun)
            return today;
        var start = Cycle.LevelRushActiveTime.BeganAt((long)Now);
        return start + ((today - start) % Day + Day) % Day;
    }

    protected override void OnUpdate(float seconds)
    {
        if ((m_Tick += seconds) <= 1 || !SceneFsm.IsAtHome)
            return;
        m_Tick = 0;
        UpdateActivityState();
    }

    bool AdmitsPlayer() =>
        GetActiveLevelRushConfig() is { } row && ActivityModel.Instance.CheckOpenType(row.OpenType, row.OpenTypeParam, "LevelRush");

    bool IsOwed(StorageCookLevelRushActivity cycle) =>
        cycle is { Claimed: false, LevelRushActiveTime.HasBegun: true } && cycle.CompleteLevels >= GetActiveLevelRushConfig()?.LevelTarget;

    List<Proceeds>? TierOf(StorageCookLevelRushActivity cycle) => Proceeds.Count == 0 ? null : Proceeds[cycle.Round % Proceeds.Count];
}
