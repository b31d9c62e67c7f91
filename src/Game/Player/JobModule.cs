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

    static long Now => (long)IServerClient.Current.GetServerTime();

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
        data.StartTime = new(Now, (long)remainingTime);
        data.EndTime = (ulong)Now + remainingTime;

        var job = _jobDict.GetValueOrDefault(jobType) ?? CreateJob(data);
        job.RemainingTime = remainingTime == 0 ? 0 : Math.Max(1, remainingTime / 1000);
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
            if (!job.IsRuning())
                continue;
            job.Refresh();
            if (!job.IsRuning())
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

    Job CreateJob(StorageJob data)
    {
        var job = new Job(data);
        job.Refresh();
        return _jobDict[job.JobType] = job;
    }

    void RefillCandyMaker()
    {
        var candyMaker = GameMain.App.ModuleMgr.FindModule<CandyMakerModule>();
        if (GetJob(JobType.Candy) is not { } job)
            candyMaker.GenerateJob();
        else if (!job.IsRuning())
            candyMaker.CheckGenerateJob();
    }

    /// <summary>A countdown of the running game.</summary>
    public sealed class Job(StorageJob data)
    {
        public JobType JobType { get; } = (JobType)data.JobType;
        public StorageJob Data { get; } = data;

        /// <summary>In whole seconds, as it was at the last refresh; 0 when it doesn't run.</summary>
        public ulong RemainingTime { get; internal set; }

        public bool IsRuning() => RemainingTime != 0;

        /// <summary>The clock has passed its end, whether or not a refresh has seen that.</summary>
        public bool HasEnded => Countdown.Left(Now) == 0;

        Countdown Countdown => Data.StartTime.Length > 0
            ? Data.StartTime
            : Data.StartTime with { Length = (long)Data.EndTime - Data.StartTime.Start }; // an older save

        public void Refresh() => RemainingTime = (ulong)Countdown.Left(Now) / 1000;
    }
}
