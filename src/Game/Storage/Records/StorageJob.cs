namespace TorvikSDK;

public sealed class StorageJob : StorageBase
{
    public int JobType { get; set => Set(ref field, value); }
    public Countdown StartTime { get; set => Set(ref field, value); }
    public ulong EndTime { get; set => Set(ref field, value); } // tells how long an older save's job lasts
    public ulong RemainingTime { get; set => Set(ref field, value); }
}
