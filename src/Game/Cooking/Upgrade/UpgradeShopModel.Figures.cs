/*
 * Reads the price, cooking time and number of places of an item at a level from the restaurant's
 * tables. Each public method gets its row through Find, which also checks that the item has the
 * type the method is for, and takes the figures from PriceOf, TimeOf and SlotsOf. When Find has no
 * match, each figure is -1.
 */
namespace Dwellory;

/// <summary>What an item is worth at a level. A figure that an item doesn't have is -1.</summary>
public sealed partial class UpgradeShopModel
{
    public int GetPriceOfFood(int mapId, int itemId, int itemLevel) =>
        Find(mapId, itemId, itemLevel, ItemType.Food) is var (map, row) ? PriceOf(map, row) : -1;

    public TorvikTuple<int, int> GetCookingTimeAndSlotNumber(int mapId, int itemId, int itemLevel) =>
        Find(mapId, itemId, itemLevel, ItemType.Cooker) is var (map, row) ? new(TimeOf(map, row), SlotsOf(map, row)) : new(-1, -1);

    public TorvikTuple<int, int, int> GetFoodPriceAndCookingTimeAndSlotNumber(int mapId, int itemId, int itemLevel) =>
        Find(mapId, itemId, itemLevel, ItemType.FoodAndCooker) is var (map, row)
            ? new(PriceOf(map, row), TimeOf(map, row), SlotsOf(map, row))
            : new(-1, -1, -1);

    static (MapConfigSet Map, UpgradeConfig Row)? Find(int mapId, int itemId, int itemLevel, ItemType type) =>
        FindMap(mapId) is { } map && map.GetUpgradeConfig(itemId, itemLevel) is { } row && row.Type == (int)type ? (map, row) : null;

    static int PriceOf(MapConfigSet map, UpgradeConfig row) =>
        row.FoodIds is [var food, ..] ? At(map.GetFoodConfigByFoodId(food)?.Price, row.Level) : -1;

    /// <summary>
    /// The last area that has a time decides: areas giving 8, 6 and -1 result in 6.
    /// </summary>
    static int TimeOf(MapConfigSet map, UpgradeConfig row) =>
        row.AreaIds.Select(area => At(map.GetAreaConfig(area)?.PhaseTime1, row.Level)).LastOrDefault(static time => time >= 0, -1);

    /// <summary>
    /// Counts the areas opened up to this level: with opening levels 0, 1 and 2, a row of level 1
    /// has 2 places.
    /// </summary>
    static int SlotsOf(MapConfigSet map, UpgradeConfig row) =>
        row.AreaIds.Count(area => map.GetUnlockRegionConfigByAreaId(area) is { } slot && slot.Level <= row.Level);

    /// <summary>
    /// A missing list makes the comparison false, so it gives -1 just like a level outside the
    /// list.
    /// </summary>
    static int At(List<int>? figures, int level) => level >= 0 && level < figures?.Count ? figures[level] : -1;
}
