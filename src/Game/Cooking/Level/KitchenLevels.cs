namespace Dwellory;

/// <summary>What the player's upgrades have made of the things of a kitchen.</summary>
static class KitchenLevels
{
    /// <summary>An item's level; one that was never opened counts as new.</summary>
    public static int OfItem(int mapId, int item) => Math.Max(0, UpgradeShopModel.Instance.GetUpgradeShopItemLevel(mapId, item));

    /// <summary>How many levels the dishes and the machines of a restaurant have in all.</summary>
    public static (int Foods, int Cookers) TotalsOf(MapConfigSet map)
    {
        var levels = map.UpgradeConfigs.DistinctBy(static row => row.Id)
            .ToLookup(static row => row.Type == 0, row => OfItem(map.MapId, row.Id));
        return (levels[true].Sum(), levels[false].Sum());
    }

    /// <summary>The levels of the foods or places that the items improve.</summary>
    /// <param name="levelOfItem">For a kitchen whose upgrades are not the player's.</param>
    public static Dictionary<int, int> Of(MapConfigSet map, Func<UpgradeConfig, List<int>> things, Func<int, int>? levelOfItem = null)
    {
        var levels = new Dictionary<int, int>();
        // An item has a row for each of its levels; all name the same things.
        foreach (var item in map.UpgradeConfigs.DistinctBy(static row => row.Id))
            foreach (var thing in things(item))
                levels[thing] = levelOfItem?.Invoke(item.Id) ?? OfItem(map.MapId, item.Id);
        return levels;
    }
}
