namespace Dwellory;

/// <summary>
/// Countdowns that go on while the game is closed and follow the player to other devices. They run by the server's clock.
/// </summary>
public sealed class JobModule : ModuleBase
{
    const ulong BagSyncPeriod = TimeSpan.MillisecondsPerMinute;

    readonly Dictionary<JobType, Job> _jobDict = [];
    StorageCook _storageCook = null!;
    float m_PassedTime;

    /// <summary>The module of the running game. It stands once the save is read and the modules are made.</summary>
    public static JobModule Instance =>
        RunningGame.Current.Jobs ?? throw new InvalidOperationException("A countdown is asked for before the modules were made.");

    public override void OnEnable()
    {
        RunningGame.Current.Jobs = this;
        _storageCook = StorageManager.Instance.GetStorage<StorageCook>();
        _jobDict.Clear();
        m_PassedTime = 0;
    }

    /// <summary>Brings the saved countdowns to life after the login.</summary>
    public void InitAllJob()
    {
        _storageCook = StorageManager.Instance.GetStorage<StorageCook>();
        _jobDict.Clear();
        StoreUIModel.Instance.CheckGenerateDailySale();
        RefillCandyMaker();
        StartSyncBagData();
        RefreshAllJob();
    }

    /// <summary>Starts a countdown, or starts it anew.</summary>
    /// <param name="remainingTime">In milliseconds; 0 leaves a countdown that doesn't run.</param>
    public void UpdateJob(JobType jobType, ulong remainingTime)
    {
        if (!_storageCook.JobData.TryGetValue((int)jobType, out var data))
            _storageCook.JobData.Add((int)jobType, data = new StorageJob { JobType = (int)jobType });
        var now = NowFor(jobType);
        data.EndTime = (ulong)now + remainingTime;
        data.StartTime = EndsByDate(jobType)
            ? Countdown.Until(now, (long)data.EndTime)
            : new(now, (long)remainingTime) { Uptime = Time.Uptime };

        var job = _jobDict.GetValueOrDefault(jobType) ?? CreateJob(data);
        job.IsAwaited = job.IsRuning();
        DebugUtil.Log("UpdateJob[{0}]: {1}, {2}, StartTime[{3}], EndTime[{4}]", jobType, remainingTime, job.RemainingTime,
            data.StartTime.Start, data.EndTime);
    }

    /// <summary>The countdown of a kind; null when there never was one. One that has ended has no time left.</summary>
    public Job? GetJob(JobType jobType)
    {
        if (_jobDict.TryGetValue(jobType, out var job))
            return job;
        return _storageCook.JobData.TryGetValue((int)jobType, out var data) ? CreateJob(data) : null;
    }

    /// <summary>Forgets a countdown.</summary>
    public void StopJob(JobType jobType)
    {
        if (_storageCook.JobData.ContainsKey((int)jobType))
            _storageCook.JobData.Remove((int)jobType);
        _jobDict.Remove(jobType);
    }

    public void StartSyncBagData() => UpdateJob(JobType.SyncBagData, BagSyncPeriod);

    public override void Update(float elapsed)
    {
        m_PassedTime += elapsed;
        if (m_PassedTime < 1)
            return;
        m_PassedTime = 0;
        RefreshAllJob();
    }

    public void RefreshAllJob()
    {
        foreach (var job in _jobDict.Values.ToArray())
        {
            job.Data.StartTime = job.Data.StartTime.Follow(NowFor(job.JobType), Time.Uptime);
            var hasEnded = job.IsAwaited && !job.IsRuning();
            job.IsAwaited = job.IsRuning();
            if (hasEnded)
                Complete(job);
        }
        EventDispatcher.Instance.DispatchEvent(new JobUpdateEvent());
    }

    void Complete(Job job)
    {
        if (job.JobType == JobType.SyncBagData)
        {
            GameNetConnection.Instance.RequestSyncBagData(isForce: false);
            StartSyncBagData();
            return;
        }
        DebugUtil.Log("JobComplete: {0}", (int)job.JobType);
        EventDispatcher.Instance.DispatchEvent(new JobCompleteEvent(job));
    }

    /// <summary>The day's offers, promotions and the party's buffs. All others last for so long.</summary>
    static bool EndsByDate(JobType type) => type is JobType.DailySale or JobType.DailySalePurchase or JobType.Day7Bonus
        or >= JobType.StoreActivity_HANDSEL_MULTIPLES and <= JobType.Buff_BeachParty_Triple;

    /// <summary>No date comes while the server's time stands still; what lasts for so long goes on.</summary>
    static long NowFor(JobType type) =>
        EndsByDate(type) ? (long)IServerClient.Current.GetServerTime() : IServerClient.Current.GetSteadyTime();

    Job CreateJob(StorageJob data) => _jobDict[(JobType)data.JobType] = new Job(data);

    void RefillCandyMaker()
    {
        var candyMaker = GameMain.App.ModuleMgr.FindModule<CandyMakerModule>();
        if (GetJob(JobType.Candy) is not { } job)
            candyMaker.GenerateJob();
        else if (!job.IsRuning())
            candyMaker.CheckGenerateJob();
    }

    /// <summary>A countdown of the running game. It goes by the clock alone: one that was wrong for a moment has ended nothing.</summary>
    public sealed class Job
    {
        internal Job(StorageJob data)
        {
            Data = data;
            IsAwaited = IsRuning();
        }

        public JobType JobType => (JobType)Data.JobType;
        public StorageJob Data { get; }

        /// <summary>In whole seconds, the last one to its end; 0 when it doesn't run.</summary>
        public ulong RemainingTime => Countdown.Left(NowFor(JobType)) is > 0 and var left ? (ulong)Math.Max(1, left / 1000) : 0;

        public bool IsRuning() => RemainingTime != 0;

        /// <summary>The time left is that of now anyway.</summary>
        [NotUsed]
        public void Refresh() { }

        /// <summary>It ran when somebody looked last, and its end is still to be told.</summary>
        internal bool IsAwaited { get; set; }

        Countdown Countdown => Data.StartTime.Length > 0
            ? Data.StartTime
            : Data.StartTime with { Length = (long)Data.EndTime - Data.StartTime.Start }; // an older save
    }
}
