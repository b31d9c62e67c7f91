namespace Dwellory;

/// <summary>Something has happened in a cooking level.</summary>
/// <param name="type">What it was.</param>
/// <param name="paramId">A level, a place, a food or a kind of failure, by the type.</param>
public sealed class GuideGameEvent(GGEventTypeEnum type, int paramId) : BaseEvent("GUIDE_GAME_EVENT")
{
    public GGEventTypeEnum GuideEventType { get; } = type;
    public int ParamId { get; } = paramId;

    public int DropFoodId { get; init; }
    public int DropAreaId { get; init; }
    public int BurnFoodId { get; init; }
    public int BurnAreaId { get; init; }
    public Customer? LeaveCustomer { get; init; }

    /// <summary>What the sender does when the lessons are done with the event.</summary>
    public Action? EndAction { get; init; }
}
