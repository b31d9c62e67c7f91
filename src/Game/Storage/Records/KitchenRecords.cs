/*
 * Holds separate kitchen records: shop upgrades, failed levels, spin energy from levels, and the
 * timeline's states and level data. Changes to single values pass through StorageBase's Set, while
 * the dictionaries are created with their record and filled in place.
 */
namespace TorvikSDK;

public sealed class StorageCookUpgradeShop : StorageBase
{
    public StorageDictionary<int, StorageCookUpgradeShopItem> Items { get; } = new();
}

public sealed class StorageCookUpgradeShopItem : StorageBase
{
    public int Level { get; set => Set(ref field, value); }
    public bool PlayedAnimationOfUnlock { get; set => Set(ref field, value); }
}

/// <summary>
/// Has room for one level only, so the count and the notice flag belong to the LevelId beside them
/// and must change with it.
/// </summary>
public sealed class StorageFailedLevelInfo : StorageBase
{
    public int LevelId { get; set => Set(ref field, value); }
    public int FailedNumber { get; set => Set(ref field, value); }
    public bool PopedNotice { get; set => Set(ref field, value); }
}

/// <summary>
/// Shares IPendingSpinEnergy with StorageActivityLevelSpinRewardInfo, so the same code can handle
/// both.
/// </summary>
public sealed class StorageLevelSpinRewardInfo : StorageBase, IPendingSpinEnergy
{
    public int LevelId { get; set => Set(ref field, value); }
    public int SpinEnergyCount { get; set => Set(ref field, value); }
    public int SpinADEnergyCount { get; set => Set(ref field, value); }
}

/// <summary>
/// Also the entry type of StorageActivityRestaurant's LevelRewardClaimStateDic, so a change here
/// alters that record too.
/// </summary>
public sealed class StorageCookLevelRewardClaimState : StorageBase
{
    public int SpinEnergyAmount { get; set => Set(ref field, value); }
    public bool Claimed { get; set => Set(ref field, value); }
}

public sealed class StorageTimeline : StorageBase
{
    /// <summary>
    /// Entries of both dictionaries carry a LevelId that is not derived from the key; whoever adds
    /// one sets it.
    /// </summary>
    public StorageDictionary<int, StorageTimelineState> States { get; } = new();
    public StorageDictionary<int, StorageTimelineLevelData> LevelDatas { get; } = new();
}

public sealed class StorageTimelineState : StorageBase
{
    public int PlayerTier { get; set => Set(ref field, value); }
    public int LevelId { get; set => Set(ref field, value); }
    public int FailCount { get; set => Set(ref field, value); }
}

public sealed class StorageTimelineLevelData : StorageBase
{
    public int LevelId { get; set => Set(ref field, value); }
    public int LevelPassType { get; set => Set(ref field, value); }
    public int LevelFailType { get; set => Set(ref field, value); }
    public int LevelPassValue { get; set => Set(ref field, value); }
    public int Timeout { get; set => Set(ref field, value); }
    public int CustomerCount { get; set => Set(ref field, value); }
    public int FoodCount { get; set => Set(ref field, value); }
    public float Spawn { get; set => Set(ref field, value); }
    public int Patience { get; set => Set(ref field, value); }
    /// <summary>
    /// The initializer fills the backing field without calling Set, so a new record starts with a
    /// text that is not null.
    /// </summary>
    public string Timeline { get; set => Set(ref field, value); } = "";
}
