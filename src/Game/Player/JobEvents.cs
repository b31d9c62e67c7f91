namespace Dwellory;

/// <summary>A second has passed: countdowns show what is left.</summary>
public sealed class JobUpdateEvent() : BaseEvent("JOB_UPDATE");

/// <summary>A countdown has ended while the game ran.</summary>
public sealed class JobCompleteEvent(JobModule.Job job) : BaseEvent("JOB_COMPLETE")
{
    public JobModule.Job Job { get; } = job;
}
