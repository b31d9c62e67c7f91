namespace Dwellory;

/// <summary>An activity that is fed by spins, visits or steals, and greets the player once a day.</summary>
public interface ICollectionActivity : IActivity
{
    /// <summary>How far the player has come, as reports tell it; null for an activity that reports no such thing.</summary>
    int? ReportedStep { get; }

    /// <summary>The path of the window with which it would greet now.</summary>
    string GreetingWindow { get; }

    /// <summary>Adds to what a run has collected, also when that run is over or the server has not announced it yet.</summary>
    /// <param name="detail">For the report.</param>
    void Book(string run, int amount, ItemChangeReason reason, string detail);

    bool ShouldPopMainPage();
    void SaveLastPopTime();
}

/// <summary>One that has a record for each run.</summary>
public abstract class CollectionActivityModel<T>
    : ActivityEntityBaseModel<T>, ICollectionActivity where T : CollectionActivityModel<T>, new()
{
    public abstract int? ReportedStep { get; }
    public abstract string GreetingWindow { get; }

    public abstract void Book(string run, int amount, ItemChangeReason reason, string detail);

    /// <summary>When its window last opened by itself, by the player's clock.</summary>
    protected abstract Countdown LastPopTime { get; set; }

    protected static UserDataMoudule Player => UserDataMoudule.Instance;
    protected static StorageCook Save => Player.StorageCook;

    public bool ShouldPopMainPage() => IsActivityOpened() && !LastPopTime.IsToday(Time.UtcMilliseconds);

    public void SaveLastPopTime() => LastPopTime = Countdown.OfDay(Time.UtcMilliseconds);

    /// <summary>The records of the runs that are over.</summary>
    protected List<TRecord> EndedRuns<TRecord>(StorageDictionary<string, TRecord> records) where TRecord : StorageBase =>
        [.. records.Where(run => run.Key != StorageKey || !IsRunning).Select(static run => run.Value)];
}
