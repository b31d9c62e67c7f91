namespace Dwellory;

/// <summary>What the save tells the piggy banks. An event is known by the key under which it keeps its records.</summary>
public sealed class PiggyBankPlayer(Func<string> storageKey, Func<string> currentBank) : IPiggyBankPlayer
{
    static StorageCommon Common => StorageManager.Instance.GetStorage<StorageCommon>()!;
    static StorageCook Cook => StorageManager.Instance.GetStorage<StorageCook>()!;

    public PaymentHistory Payments => new(
        Common.RevenueUSDCents,
        (double)DeviceHelper.CurrentTimeMillis() - Common.LastRevenueTime,
        Common.RevenueCount == 0 ? 0 : (double)Common.RevenueUSDCents / Common.RevenueCount);

    public string CurrentBank => currentBank();

    public int? UserGroup
    {
        get => Cook.ActivityPiggyBankUserGroup.TryGetValue(storageKey(), out var group) ? group : null;
        set => Cook.ActivityPiggyBankUserGroup[storageKey()] = value ?? 0;
    }
}
