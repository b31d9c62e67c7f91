namespace Dwellory;

/// <summary>What the windows of the kitchen shop show of a thing at a level.</summary>
static class UpgradeSigns
{
    /// <summary>The tables of a restaurant. One that there isn't is told and stays null.</summary>
    public static MapConfigSet? FindMap(int mapId)
    {
        if (Config.Maps.MapConfigDict.TryGetValue(mapId, out var map))
            return map;
        DebugUtil.LogError("Map id {0} config not found !", mapId);
        return null;
    }

    public static Sprite? PictureOf(int mapId, int itemId, int level) =>
        Config.Maps.MapConfigDict.GetValueOrDefault(mapId)?.GetUpgradeConfig(itemId, level) is { } row
            ? ResourcesManager.Instance.GetSpriteVariant($"Map{mapId}Atlas", row.Image)
            : null;

    /// <summary>Price, cooking time and places. A thing that doesn't have one of them has none there.</summary>
    public static (int? Price, int? Time, int? Slots) FiguresOf(int mapId, UpgradeConfig row, int level)
    {
        var model = UpgradeShopModel.Instance;
        switch ((UpgradeShopModel.ItemType)row.Type)
        {
            case UpgradeShopModel.ItemType.Food:
                return (model.GetPriceOfFood(mapId, row.Id, level), null, null);
            case UpgradeShopModel.ItemType.Cooker:
                var cooker = model.GetCookingTimeAndSlotNumber(mapId, row.Id, level);
                return (null, cooker.Item1 < 0 ? null : cooker.Item1, cooker.Item2);
            case UpgradeShopModel.ItemType.FoodAndCooker:
                var both = model.GetFoodPriceAndCookingTimeAndSlotNumber(mapId, row.Id, level);
                return (both.Item1, both.Item2 < 0 ? null : both.Item2, both.Item3);
            default:
                return default;
        }
    }

    /// <summary>Writes a figure, or hides its place when there is none.</summary>
    public static void Show(Node place, string label, int? figure)
    {
        place.Active = figure is not null;
        place.Part<LocalizeTextLabel>(label).SetText(figure?.ToString());
    }
}
