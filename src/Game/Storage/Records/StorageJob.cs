namespace TorvikSDK;

public sealed class StorageJob : StorageBase
{
    public int JobType { get; set => Set(ref field, value); }
    public ulong StartTime { get; set => Set(ref field, value); }
    public ulong EndTime { get; set => Set(ref field, value); }
    public ulong RemainingTime { get; set => Set(ref field, value); }
}
