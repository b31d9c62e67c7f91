namespace TorvikSDK;

public sealed class StorageCookRateUs : StorageBase
{
    public bool Finished { get; set => Set(ref field, value); }
    public long LastPopUpTime { get; set => Set(ref field, value); }
    public int PopTimesiOS { get; set => Set(ref field, value); }
    public long LastPopiOSTime { get; set => Set(ref field, value); }
}

public sealed class StorageCookLikeUs : StorageBase
{
    public bool IsLiked { get; set => Set(ref field, value); }
    public long Dt { get; set => Set(ref field, value); }
}

public sealed class StorageCookPromotion : StorageBase
{
    public int WatchCount { get; set => Set(ref field, value); }
    public long LastEnergyWatchTime { get; set => Set(ref field, value); }
    public long LastWatchTime { get; set => Set(ref field, value); }
}
