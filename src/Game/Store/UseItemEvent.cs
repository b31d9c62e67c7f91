namespace Dwellory;

/// <summary>The player has used a boost.</summary>
public sealed class UseItemEvent(int itemId) : BaseEvent("USE_ITEM")
{
    public int ItemId { get; } = itemId;
}
