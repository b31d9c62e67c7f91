namespace Dwellory;

/// <summary>An activity that is fed by spins, visits or steals, and greets the player once a day.</summary>
public interface ICollectionActivity : IActivity
{
    bool ShouldPopMainPage();
    void SaveLastPopTime();

    /// <summary>Opens the window of the day.</summary>
    void Greet();
}

/// <summary>One that has a record for each run.</summary>
public abstract class CollectionActivityModel<T>
    : ActivityEntityBaseModel<T>, ICollectionActivity where T : CollectionActivityModel<T>, new()
{
    /// <summary>When its window last opened by itself, by the player's clock.</summary>
    protected abstract long LastPopTime { get; set; }

    protected static UserDataMoudule Player => UserDataMoudule.Instance;
    protected static StorageCook Save => Player.StorageCook;

    public bool ShouldPopMainPage() => IsActivityOpened() && !IsToday(LastPopTime);

    public void SaveLastPopTime() => LastPopTime = CommonUtils.GetTimeStamp();

    public abstract void Greet();

    /// <summary>The records of the runs that are over.</summary>
    protected List<TRecord> EndedRuns<TRecord>(StorageDictionary<string, TRecord> records) where TRecord : StorageBase =>
        [.. records.Where(run => run.Key != StorageKey || !IsRunning).Select(static run => run.Value)];
}

/// <summary>An activity whose items come from visits and steals, and fill one step after the other.</summary>
public interface IStepCollection : ICollectionActivity
{
    /// <summary>Items that were collected, and that the bar under the wheel has not shown yet.</summary>
    int LastCollectItemAmount { get; set; }

    int GetCurrStepIdx();
    int GetItemCollectedAmount();
    int GetItemTargetAmount();
    int GetItemAmountFromType(SpinActivityTargetItemFromType fromType);

    static DIZE.ItemChangeReasonArgs ChestReason(int amount, int step) =>
        new(BiEventQZR.Types.ItemChangeReason.EventChest) { data1 = $"{amount}", data2 = $"{step}" };

    static int Pick(SpinActivityTargetItemFromType fromType, int steal, int blocked, int visit, int perfect) => fromType switch
    {
        SpinActivityTargetItemFromType.Steal => steal,
        SpinActivityTargetItemFromType.StealBlocked => blocked,
        SpinActivityTargetItemFromType.Visit => visit,
        SpinActivityTargetItemFromType.VisitPerfect => perfect,
        _ => 0,
    };
}
