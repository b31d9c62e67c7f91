/*
 * Holds the player's identity, revenue totals, device details and marketing source as one record
 * of the save. Setters ignore an equal value; a different one raises LocalVersion, and those that
 * use SetNow also have the save written on the next frame. That group covers the ids of player,
 * device and Facebook, the email, the revenue fields and AdjustId. Texts start empty, which is
 * also what Clear leaves behind.
 */
namespace TorvikSDK;

public sealed class StorageCommon : StorageBase
{
    public ulong PlayerId { get; set => SetNow(ref field, value); }
    public string DeviceId { get; set => SetNow(ref field, value); } = "";
    public string Email { get; set => SetNow(ref field, value); } = "";
    public string FacebookId { get; set => SetNow(ref field, value); } = "";
    public string FacebookName { get; set => Set(ref field, value); } = "";
    public string FacebookEmail { get; set => Set(ref field, value); } = "";
    public string Name { get; set => Set(ref field, value); } = "";
    /// <summary>
    /// The revenue fields are separate changes: setting all three to new values raises LocalVersion
    /// by three, but they share one SyncForce flag, so a single write on the next frame can carry
    /// them together.
    /// </summary>
    public uint RevenueCount { get; set => SetNow(ref field, value); }
    /// <summary>
    /// Whole cents, so 4.99 dollars stand as 499 and sums gather no rounding error.
    /// </summary>
    public ulong RevenueUSDCents { get; set => SetNow(ref field, value); }
    public Countdown LastRevenueTime { get; set => SetNow(ref field, value); }
    public Countdown InstalledAt { get; set => Set(ref field, value); }
    /// <summary>
    /// A plain number and no Countdown, so ForEachTime passes it by.
    /// </summary>
    public ulong UpdatedAt { get; set => Set(ref field, value); }
    public string AdjustId { get; set => SetNow(ref field, value); } = "";
    public string Adid { get; set => Set(ref field, value); } = "";
    public string Idfa { get; set => Set(ref field, value); } = "";
    public string Idfv { get; set => Set(ref field, value); } = "";
    public string Gaid { get; set => Set(ref field, value); } = "";
    public int Platform { get; set => Set(ref field, value); }
    public string Locale { get; set => Set(ref field, value); } = "";
    public string OrigLocale { get; set => Set(ref field, value); } = "";
    public string Country { get; set => Set(ref field, value); } = "";
    public string Region { get; set => Set(ref field, value); } = "";
    public string TimeZone { get; set => Set(ref field, value); } = "";
    public string ResVersion { get; set => Set(ref field, value); } = "";
    /// <summary>
    /// The spelling is part of the save format. Under another name the stored naviveVersion would
    /// match no property, be skipped on reading, and leave this text empty.
    /// </summary>
    public string NaviveVersion { get; set => Set(ref field, value); } = "";
    public string DeviceModel { get; set => Set(ref field, value); } = "";
    public string DeviceType { get; set => Set(ref field, value); } = "";
    public string DeviceMemory { get; set => Set(ref field, value); } = "";
    public string InviteCode { get; set => Set(ref field, value); } = "";
    public StorageDictionary<string, string> Abtests { get; } = new();
    public string FirebaseInstanceId { get; set => Set(ref field, value); } = "";
    public string AppleAccountId { get; set => Set(ref field, value); } = "";
    public int AdsPredictUserGroup { get; set => Set(ref field, value); }
    public StorageMarketing Marketing { get; } = new();
}

/// <summary>
/// Stands as a nested object under the key marketing. Its setters report to StorageManager
/// themselves, so a change here counts without the parent record taking part.
/// </summary>
public sealed class StorageMarketing : StorageBase
{
    public string Tracker { get; set => Set(ref field, value); } = "";
    public string Network { get; set => Set(ref field, value); } = "";
    public string Campaign { get; set => Set(ref field, value); } = "";
    public string AdGroup { get; set => Set(ref field, value); } = "";
    public string Creative { get; set => Set(ref field, value); } = "";
    public string ClickLabel { get; set => Set(ref field, value); } = "";
}
