/*
 * Keeps what the save remembers about prompts and watched videos: flags, counts and times. The
 * setters pass through Set, so assigning an equal value changes nothing, while a different one
 * raises the save's LocalVersion without forcing a write.
 */
namespace TorvikSDK;

public sealed class StorageCookRateUs : StorageBase
{
    public bool Finished { get; set => Set(ref field, value); }
    public Countdown LastPopUpTime { get; set => Set(ref field, value); }
    /// <summary>
    /// Only the first letter is lowered for the JSON, so the key is popTimesiOS.
    /// </summary>
    public int PopTimesiOS { get; set => Set(ref field, value); }
    public Countdown LastPopiOSTime { get; set => Set(ref field, value); }
}

public sealed class StorageCookLikeUs : StorageBase
{
    public bool IsLiked { get; set => Set(ref field, value); }
    public Countdown Dt { get; set => Set(ref field, value); }
}

public sealed class StorageCookPromotion : StorageBase
{
    public int WatchCount { get; set => Set(ref field, value); }
    public Countdown LastEnergyWatchTime { get; set => Set(ref field, value); }
    public Countdown LastWatchTime { get; set => Set(ref field, value); }
}
