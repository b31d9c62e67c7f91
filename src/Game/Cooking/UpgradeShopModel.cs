namespace Dwellory;

/// <summary>What the player has made of the machines and dishes of each restaurant.</summary>
public sealed class UpgradeShopModel : Manager<UpgradeShopModel>
{
    /// <summary>An item's level; -1 for one that the player doesn't have.</summary>
    public int GetUpgradeShopItemLevel(int mapId, int itemId) => UserDataMoudule.Instance.GetUpgradeItemLevel(mapId, itemId);

    /// <summary>Whether something in a kitchen can be improved now.</summary>
    public bool IsCanLevelUpOfAnyItem(int mapId) => false;
}
