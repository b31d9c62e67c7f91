/*
 * Answers the piggy banks from the save and the current event, looked up anew on each read.
 */
namespace Dwellory;

/// <summary>What the save tells the piggy banks.</summary>
public sealed class PiggyBankPlayer : IPiggyBankPlayer
{
    static StorageCommon Common => StorageManager.Instance.GetStorage<StorageCommon>();
    static StorageDictionary<string, int> Groups => StorageManager.Instance.GetStorage<StorageCook>().ActivityPiggyBankUserGroup;
    static PiggyBankActivityModel Event => PiggyBankActivityModel.Instance;

    /// <summary>
    /// The average is 0 without purchases, which avoids dividing by zero; 1500 cents in 3 purchases
    /// give 500.
    /// </summary>
    public PaymentHistory Payments => new(
        Common.RevenueUSDCents,
        Common.LastRevenueTime.Since(Time.UtcMilliseconds),
        Common.RevenueCount == 0 ? 0 : (double)Common.RevenueUSDCents / Common.RevenueCount);

    public string CurrentBank => Event.GetNowConfigId();

    public int? UserGroup
    {
        get => Groups.TryGetValue(Event.StorageKey, out var group) ? group : null;
        // Null is stored as 0 and reads back as 0.
        set => Groups[Event.StorageKey] = value ?? 0;
    }
}
