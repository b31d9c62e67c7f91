namespace TorvikSDK;

/// <summary>The record of an activity whose window opens by itself once a day.</summary>
public interface IDailyPop
{
    /// <summary>By the player's clock.</summary>
    Countdown LastPopTime { get; set; }
}

/// <summary>The one record of all runs of an activity whose buildings come section by section.</summary>
public interface ISectionRecord : IDailyPop
{
    /// <summary>The section of each run, by the run's key.</summary>
    StorageDictionary<string, int> SectionData { get; }

    StorageList<int> GotBuildingList { get; }

    /// <summary>The sections of which the player has a building, by the run that brought the first one.</summary>
    StorageDictionary<string, int> FinishedSectionData { get; }
}

public sealed class StorageActivityCommon : StorageBase
{
    public StorageDictionary<string, int> ActivityPurchaseCountDict { get; } = new();
    public StorageDictionary<string, Countdown> ActivityLastPurchaseTimeDict { get; } = new();
}

public sealed class StorageActivityRestaurant : StorageBase, IDailyPop
{
    public Countdown LastPopTime { get; set => Set(ref field, value); }
    public StorageDictionary<int, StorageCookLevelRewardClaimState> LevelRewardClaimStateDic { get; } = new();
    public int MaxLevel { get; set => Set(ref field, value); }
    public int Currency { get; set => Set(ref field, value); }
}

/// <summary>Spin energy of a won level that the server has not confirmed yet.</summary>
public interface IPendingSpinEnergy
{
    int SpinEnergyCount { get; set; }
    int SpinADEnergyCount { get; set; }
}

public sealed class StorageActivityLevelSpinRewardInfo : StorageBase, IPendingSpinEnergy
{
    public int LevelId { get; set => Set(ref field, value); }
    public int SpinEnergyCount { get; set => Set(ref field, value); }
    public int SpinADEnergyCount { get; set => Set(ref field, value); }
    public string ActivityId { get; set => Set(ref field, value); } = "";
}

public sealed class StorageCookLevelRushActivity : StorageBase, IDailyPop
{
    public int LevelRushConfigId { get; set => Set(ref field, value); }
    public Countdown LevelRushActiveTime { get; set => Set(ref field, value); }
    public int CompleteLevels { get; set => Set(ref field, value); }
    public bool Claimed { get; set => Set(ref field, value); }
    public bool PopedFailed { get; set => Set(ref field, value); }
    public int Round { get; set => Set(ref field, value); }
    public Countdown LastPopTime { get; set => Set(ref field, value); }
}

public sealed class StorageCookPropsRushActivity : StorageBase, IDailyPop
{
    public int SectionId { get; set => Set(ref field, value); }
    public Countdown LastPopTime { get; set => Set(ref field, value); }
    public int PropId { get; set => Set(ref field, value); }
    public int PropAmount { get; set => Set(ref field, value); }
    public int DayNum { get; set => Set(ref field, value); }

    /// <summary>The run's other days, by their numbers.</summary>
    public StorageDictionary<int, StoragePropsRushDay> OtherDays { get; } = new();
}

public sealed class StoragePropsRushDay : StorageBase
{
    public int SectionId { get; set => Set(ref field, value); }
    public int PropId { get; set => Set(ref field, value); }
    public int PropAmount { get; set => Set(ref field, value); }
}

public sealed class StorageCookWinStreakActivity : StorageBase, IDailyPop
{
    public uint WinLevelContinuousAmount { get; set => Set(ref field, value); }
    public Countdown LastPopTime { get; set => Set(ref field, value); }
}

public sealed class StorageCookPiggyBankActivity : StorageBase
{
    public string NowDataId { get; set => Set(ref field, value); } = "";
    public bool IsOpenFirstOldMan { get; set => Set(ref field, value); }
    public StorageDictionary<string, bool> OpenState { get; } = new();
    public StorageDictionary<string, StorageCookPiggyBankOneData> AllPiggyBankData { get; } = new();
    public bool IsFinishAll { get; set => Set(ref field, value); }
}

public sealed class StorageCookPiggyBankOneData : StorageBase
{
    public bool CliamRewardData { get; set => Set(ref field, value); }
    public int DiamondData { get; set => Set(ref field, value); }
    public int LastDiamondData { get; set => Set(ref field, value); }
    public bool OldManOpenState { get; set => Set(ref field, value); }
    public long EndTimestamp { get; set => Set(ref field, value); } // older saves have no period
    public bool CallOldMan { get; set => Set(ref field, value); }
    public Countdown Period { get; set => Set(ref field, value); }
}

public sealed class StorageBeachPartyActivity : StorageBase, ISectionRecord
{
    public StorageDictionary<string, int> SectionData { get; } = new();
    public Countdown LastPopTime { get; set => Set(ref field, value); }
    public StorageList<int> GotBuildingList { get; } = new();
    public StorageDictionary<string, int> FinishedSectionData { get; } = new();

    /// <summary>Buildings that are earned but not claimed, each with the key of its run.</summary>
    public StorageDictionary<int, string> ReachedBuildings { get; } = new();
}
