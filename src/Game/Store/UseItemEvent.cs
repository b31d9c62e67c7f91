namespace Dwellory;

/// <summary>The player has used a boost.</summary>
public sealed class UseItemEvent(int boostId) : BaseEvent("USE_ITEM")
{
    [NotUsed] public int itemType { get; } = boostId;
}
