namespace Dwellory;

/// <summary>
/// What the player has made of the foods and machines of each restaurant. Improving them costs nothing: each step opens with
/// a level of the restaurant. An item is the player's as soon as anybody asks for it after that.
/// </summary>
public sealed partial class UpgradeShopModel : Manager<UpgradeShopModel>
{
    public enum ItemState
    {
        /// <summary>There is no such restaurant.</summary>
        ErrorState,
        Locked,
        UnableToUpgrade,
        EnableToUpgrade,
        FullLevel,
    }

    public enum ItemType { Food, Cooker, FoodAndCooker }

    const int NoItem = -1;

    static UserDataMoudule Player => UserDataMoudule.Instance;

    public ItemState GetItemState(int mapId, int itemId)
    {
        if (FindMap(mapId) is not { } map)
            return ItemState.ErrorState;
        var level = Player.GetUpgradeItemLevel(mapId, itemId);
        if (map.GetUpgradeConfig(itemId, level + 1) is not { } next)
            return ItemState.FullLevel;

        var reached = Player.GetMaxPassedLevelId(mapId) + 1;
        if (level < 0)
        {
            if (reached < next.UnlockLevelId)
                return ItemState.Locked;
            Player.SetUpgradeItemLevel(mapId, itemId, 0);
            if (map.GetUpgradeConfig(itemId, 1) is not { } first)
                return ItemState.FullLevel;
            next = first;
        }
        return reached >= next.UnlockLevelId ? ItemState.EnableToUpgrade : ItemState.UnableToUpgrade;
    }

    /// <summary>The level of an item; -1 for one that isn't the player's yet.</summary>
    public int GetUpgradeShopItemLevel(int mapId, int itemId)
    {
        GetItemState(mapId, itemId);
        return Player.GetUpgradeItemLevel(mapId, itemId);
    }

    public bool IsItemEnableToUpgrade(int mapId, int itemId) => GetItemState(mapId, itemId) == ItemState.EnableToUpgrade;

    /// <summary>Whether something in a kitchen can be improved now.</summary>
    public bool IsCanLevelUpOfAnyItem(int mapId) =>
        FindMap(mapId)?.UpgradeConfigs.Exists(row => IsItemEnableToUpgrade(mapId, row.Id)) ?? false;

    /// <summary>Improves an item by one level; false when that isn't possible yet.</summary>
    /// <param name="disEvent">Tells the kitchen's displays.</param>
    public bool LevelUpItem(int mapId, int itemId, bool disEvent)
    {
        if (!IsItemEnableToUpgrade(mapId, itemId))
            return false;
        Player.SetUpgradeItemLevel(mapId, itemId, Player.GetUpgradeItemLevel(mapId, itemId) + 1);
        if (disEvent)
            TellChange(mapId, itemId);
        return true;
    }

    /// <summary>For the developers: sets any level.</summary>
    public void SetItemLevel(int mapId, int itemId, int level)
    {
        Tell(mapId, GetRecommendUpgradeItemId(mapId));
        Player.SetUpgradeItemLevel(mapId, itemId, level);
        TellChange(mapId, itemId);
    }

    /// <summary>Tells the displays of an item and of the one that is now worth a look.</summary>
    public void TellChange(int mapId, int itemId)
    {
        Tell(mapId, itemId);
        Tell(mapId, GetRecommendUpgradeItemId(mapId));
    }

    /// <summary>The first item that can be improved, else the one whose next step opens first; -1 when there is none.</summary>
    public int GetRecommendUpgradeItemId(int mapId) =>
        (FindMap(mapId)?.UpgradeConfigs ?? [])
            .DistinctBy(static row => row.Id)
            .Select(row => (row.Id, row.ShowPriority, State: GetItemState(mapId, row.Id)))
            .Where(static item => item.State is ItemState.EnableToUpgrade or ItemState.UnableToUpgrade)
            .OrderBy(item => item.State == ItemState.EnableToUpgrade ? 0 : GetLevelIdOfUnlockOrLevelUp(mapId, item.Id))
            .ThenBy(static item => item.ShowPriority)
            .Select(static item => item.Id)
            .FirstOrDefault(NoItem);

    /// <summary>The level that opens an item's next step; -1 when there is none.</summary>
    public int GetLevelIdOfUnlockOrLevelUp(int mapId, int itemId) =>
        FindMap(mapId)?.GetUpgradeConfig(itemId, Player.GetUpgradeItemLevel(mapId, itemId) + 1)?.UnlockLevelId ?? -1;

    static void Tell(int mapId, int itemId) => EventDispatcher.Instance.DispatchEvent(new UpgradeShopItemStateChangedEvent(mapId, itemId));

    static MapConfigSet? FindMap(int mapId) => Config.Maps.MapConfigDict.GetValueOrDefault(mapId);
}
