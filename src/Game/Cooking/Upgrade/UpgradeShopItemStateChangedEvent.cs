namespace Dwellory;

/// <summary>The display of an item in the kitchen shop is out of date.</summary>
public sealed class UpgradeShopItemStateChangedEvent(int mapId, int itemId) : BaseEvent("UPGRADE_SHOP_ITEM_STATE_CHANGED")
{
    public int MapId { get; } = mapId;
    public int ItemId { get; } = itemId;
}
