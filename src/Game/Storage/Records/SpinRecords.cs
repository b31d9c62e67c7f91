/*
 * Keeps spin counts, the last top player request and the spin mission target as parts of the save,
 * with changes counted through the setters or inside the dictionary.
 */
namespace TorvikSDK;

public sealed class StorageOfflineSpinData : StorageBase
{
    /// <summary>
    /// Get-only, because loading and clearing work inside this one dictionary.
    /// </summary>
    public StorageDictionary<int, int> SpinCount { get; } = new(syncForce: true);
}

public sealed class StorageCookTopPlayer : StorageBase
{
    public int TopPlayerId { get; set => Set(ref field, value); }
    public Countdown LastRequestTopPlayerTime { get; set => Set(ref field, value); }
}

public sealed class StorageCookSpinMissionTarget : StorageBase
{
    public int MissionTargetId { get; set => Set(ref field, value); }
    public int Count { get; set => Set(ref field, value); }
}
