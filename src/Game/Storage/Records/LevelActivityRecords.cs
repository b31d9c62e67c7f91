namespace TorvikSDK;

public sealed class StorageActivityCommon : StorageBase
{
    public StorageDictionary<string, int> ActivityPurchaseCountDict { get; } = new();
    public StorageDictionary<string, long> ActivityLastPurchaseTimeDict { get; } = new();
}

public sealed class StorageActivityRestaurant : StorageBase
{
    public long LastPopTime { get; set => Set(ref field, value); }
    public StorageDictionary<int, StorageCookLevelRewardClaimState> LevelRewardClaimStateDic { get; } = new();
    public int MaxLevel { get; set => Set(ref field, value); }
    public int Currency { get; set => Set(ref field, value); }
}

public sealed class StorageActivityLevelSpinRewardInfo : StorageBase
{
    public int LevelId { get; set => Set(ref field, value); }
    public int SpinEnergyCount { get; set => Set(ref field, value); }
    public int SpinADEnergyCount { get; set => Set(ref field, value); }
    public string ActivityId { get; set => Set(ref field, value); } = "";
}

public sealed class StorageCookLevelRushActivity : StorageBase
{
    public int LevelRushConfigId { get; set => Set(ref field, value); }
    public ulong LevelRushActiveTime { get; set => Set(ref field, value); }
    public int CompleteLevels { get; set => Set(ref field, value); }
    public bool Claimed { get; set => Set(ref field, value); }
    public bool PopedFailed { get; set => Set(ref field, value); }
    public int Round { get; set => Set(ref field, value); }
    public long LastPopTime { get; set => Set(ref field, value); }
}

public sealed class StorageCookPropsRushActivity : StorageBase
{
    public int SectionId { get; set => Set(ref field, value); }
    public long LastPopTime { get; set => Set(ref field, value); }
    public int PropId { get; set => Set(ref field, value); }
    public int PropAmount { get; set => Set(ref field, value); }
    public int DayNum { get; set => Set(ref field, value); }
}

public sealed class StorageCookWinStreakActivity : StorageBase
{
    public uint WinLevelContinuousAmount { get; set => Set(ref field, value); }
    public long LastPopTime { get; set => Set(ref field, value); }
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
    public long EndTimestamp { get; set => Set(ref field, value); }
    public bool CallOldMan { get; set => Set(ref field, value); }
}

public sealed class StorageBeachPartyActivity : StorageBase
{
    public StorageDictionary<string, int> SectionData { get; } = new();
    public long LastPopTime { get; set => Set(ref field, value); }
    public StorageList<int> GotBuildingList { get; } = new();
    public StorageDictionary<string, int> FinishedSectionData { get; } = new();
}
