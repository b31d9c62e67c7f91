namespace Dwellory;

/// <summary>The player has used a helper.</summary>
public sealed class UseItemEvent(int itemId) : BaseEvent("USE_ITEM")
{
    public int ItemId { get; } = itemId;
}
