namespace Dwellory;

/// <summary>A guided wheel is over. Stories wait for it.</summary>
public sealed class ExitSpinEvent(int exitSpinId) : BaseEvent("EXIT_SPIN")
{
    public int ExitSpinId { get; } = exitSpinId;
}

/// <summary>A flying shield has arrived, or one too many broke.</summary>
public sealed class UpdateShieldEvent(bool isAdded, bool isOverflow) : BaseEvent("UPDATE_DEFENSE")
{
    public bool IsAdded { get; } = isAdded;
    public bool IsOverflow { get; } = isOverflow;
}

/// <summary>The next visit leads to another player.</summary>
public sealed class UpdateTopPlayerEvent() : BaseEvent("UPDATE_TOP_PLAYER");

/// <summary>A steal is over, or could not be made.</summary>
public sealed class StealEvent(bool isError, bool isDefended, int friendCoin) : BaseEvent("STEAL_BACK")
{
    public bool IsError { get; } = isError;
    public bool IsDefended { get; } = isDefended;
    [NotUsed] public int ComfortFriendCoin { get; } = friendCoin;
}

public enum SpinActivityTargetItemFromType { Steal, StealBlocked, Visit, VisitPerfect }

/// <summary>
/// The player has claimed the result of a steal or a visit. Collection activities count it, unless its <see cref="Claim"/> has.
/// </summary>
public sealed class SpinActvityGetTargetItem(SpinActivityTargetItemFromType fromType, ItemChangeReason biReason, string biStr)
    : BaseEvent("SPIN_ACTIVITY_GET_TARGET_ITEM")
{
    public SpinActivityTargetItemFromType m_FromType { get; } = fromType;
    public ItemChangeReason m_BiReason { get; } = biReason;
    public string m_BiStr { get; } = biStr;
    public bool IsBooked { get; init; }
}
