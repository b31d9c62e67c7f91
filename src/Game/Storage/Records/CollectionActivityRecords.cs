/*
 * Keeps the player's progress in several collecting events, one record per event, with
 * StorageSpringRun as a part of the spring one. Single values are written through StorageBase's
 * Set, which gets the backing field by reference; lists and dictionaries have no setter, so they
 * are changed in place and not replaced. Of these records only the spring one implements
 * ISectionRecord, and through it IDailyPop. The others have a LastPopTime too, but code that takes
 * an IDailyPop does not accept them.
 */
namespace TorvikSDK;

public sealed class StorageCookLanternFestivalActivity : StorageBase
{
    public int ClaimedRewardCount { get; set => Set(ref field, value); }
    public int CurrItemCount { get; set => Set(ref field, value); }
    public Countdown LastPopTime { get; set => Set(ref field, value); }
    public Countdown ExtraRewardBorthTime { get; set => Set(ref field, value); } // when the step began
    public bool IsExtraEarned { get; set => Set(ref field, value); }
}

public sealed class StorageSpringChallengeActivity : StorageBase, ISectionRecord
{
    /// <summary>
    /// Kept by run key, so it holds all runs at once and needs no exchange when RunKey changes,
    /// unlike the counters below.
    /// </summary>
    public StorageDictionary<string, int> SectionData { get; } = new();
    public int OpenedChestCount { get; set => Set(ref field, value); }
    public int CurrItemCount { get; set => Set(ref field, value); }
    public Countdown LastPopTime { get; set => Set(ref field, value); }
    public StorageList<int> GotBuildingList { get; } = new();
    public StorageDictionary<string, int> FinishedSectionData { get; } = new();
    public float CurrProbability { get; set => Set(ref field, value); }

    /// <summary>The run whose flowers and chests stand above, and those of the other runs.</summary>
    public string RunKey { get; set => Set(ref field, value); } = "";
    public StorageDictionary<string, StorageSpringRun> OtherRuns { get; } = new();
}

/// <summary>
/// Repeats the three values that the spring record holds directly for the run in RunKey. A change
/// of run has to exchange all three together with the key, or one run's counts would pass for
/// another's. A further value that differs by run needs a property in both classes.
/// </summary>
public sealed class StorageSpringRun : StorageBase
{
    public int OpenedChestCount { get; set => Set(ref field, value); }
    public int CurrItemCount { get; set => Set(ref field, value); }
    public float CurrProbability { get; set => Set(ref field, value); }
}

public sealed class StorageEasterChallengeActivity : StorageBase
{
    public int OpenedGiftBoxCount { get; set => Set(ref field, value); }
    public bool IsGotFreeEgg { get; set => Set(ref field, value); }
    public int EggCount { get; set => Set(ref field, value); }
    public Countdown LastPopTime { get; set => Set(ref field, value); }
    public StorageList<int> GotBuildingList { get; } = new();
    public bool IsPlayedFinishStory { get; set => Set(ref field, value); }

    /// <summary>The day on which the run was first found to be over.</summary>
    public Countdown EndSeen { get; set => Set(ref field, value); }
}

public sealed class StorageGreenbackTreasureActivity : StorageBase
{
    public Countdown LastFreeOpenTime { get; set => Set(ref field, value); }
    public Countdown LastPopTime { get; set => Set(ref field, value); }
    public int OpenChestTimes { get; set => Set(ref field, value); }
    public StorageList<int> ClaimedProgressRewards { get; } = new();
    public Countdown RunBegins { get; set => Set(ref field, value); }
}

public sealed class StorageCookChristmasCollectActivity : StorageBase
{
    public int OpenedChestCount { get; set => Set(ref field, value); }
    public int CurrItemCount { get; set => Set(ref field, value); }
    public Countdown LastPopTime { get; set => Set(ref field, value); }
}
