namespace Dwellory;

/// <summary>What the player's upgrades have made of the things of a kitchen.</summary>
static class KitchenLevels
{
    /// <summary>An item's level; one that was never opened counts as new.</summary>
    public static int OfItem(int mapId, int item) => Math.Max(0, UpgradeShopModel.Instance.GetUpgradeShopItemLevel(mapId, item));

    /// <summary>How many levels the dishes and the machines of a restaurant have in all.</summary>
    public static (int Foods, int Cookers) TotalsOf(MapConfigSet map)
    {
        var levels = ItemsOf(map).ToLookup(static row => row.Type == 0, row => OfItem(map.MapId, row.Id));
        return (levels[true].Sum(), levels[false].Sum());
    }

    /// <summary>The levels of the foods or places that the items improve.</summary>
    /// <param name="levelOfItem">For a kitchen whose upgrades are not the player's.</param>
    public static Dictionary<int, int> Of(MapConfigSet map, Func<UpgradeConfig, List<int>> things, Func<int, int>? levelOfItem = null)
    {
        var levels = new Dictionary<int, int>();
        foreach (var item in ItemsOf(map))
            foreach (var thing in things(item))
                levels[thing] = levelOfItem?.Invoke(item.Id) ?? OfItem(map.MapId, item.Id);
        return levels;
    }

    /// <summary>Of the rows of an item's levels, which name the same things, the first. One that comes after another item counts, too.</summary>
    static IEnumerable<UpgradeConfig> ItemsOf(MapConfigSet map) =>
        map.UpgradeConfigs.Where((row, i) => row.Id != map.UpgradeConfigs.ElementAtOrDefault(i - 1)?.Id);
}
