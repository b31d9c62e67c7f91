/*
 * Keeps the progress of tasks, the daily task, the seven-day bonus and the level pass guide. The
 * daily task is a nested record that is emptied and refilled in place, so a reference to it stays
 * good. Its values are set one by one, and each real change raises LocalVersion.
 */
namespace TorvikSDK;

public sealed class StorageTaskModel : StorageBase
{
    public int FinishTaskLineNum { get; set => Set(ref field, value); }
    public StorageDictionary<int, int> TaskDict { get; } = new();
    public StorageDailyTask DailyTask { get; } = new();
}

public sealed class StorageDailyTask : StorageBase
{
    public int Id { get; set => Set(ref field, value); }
    public int Process { get; set => Set(ref field, value); }
    /// <summary>
    /// This spelling is the stored key, isClamedNowTaskRedard; correcting it would make saved
    /// claims read as false.
    /// </summary>
    public bool IsClamedNowTaskRedard { get; set => Set(ref field, value); }
    public bool IsPlayNowTaskAnim { get; set => Set(ref field, value); }
    public bool IsOpenTips { get; set => Set(ref field, value); }
    public int TodayCompeleteCount { get; set => Set(ref field, value); }
    public Countdown LastCreateDailyTaskTime { get; set => Set(ref field, value); }
    public bool IsClamedFinalRedard { get; set => Set(ref field, value); }
    public bool IsFinishOneTask { get; set => Set(ref field, value); }
}

public sealed class StorageDay7Bonus : StorageBase
{
    /// <summary>
    /// Id, reward index and claim flag are independent fields, so moving on to another day means
    /// setting each that changes.
    /// </summary>
    public int CurrentId { get; set => Set(ref field, value); }
    public int CurrentRewardIndex { get; set => Set(ref field, value); }
    public bool IsClaim { get; set => Set(ref field, value); }

    /// <summary>What the claimed days of the run have paid, as a reward text.</summary>
    public StorageDictionary<int, string> Paid { get; } = new();
}

public sealed class StorageLevelPassGuide : StorageBase
{
    public int OpenCount { get; set => Set(ref field, value); }
    public StorageDictionary<int, int> RewardStateDict { get; } = new();
}
