/*
 * Lists the debug windows; the one for cookers is filled with the first upgrade of map 1, which
 * must exist.
 */
namespace Game.Tests.Samples;

static class DebugSamples
{
    public static readonly WindowSample[] All =
    [
        DebugUiController.Path,
        GameDebugUIController.Path,
        new(MapCookerUpgradeDebugController.Path, static () => UIManager.Instance.OpenWindow<MapCookerUpgradeDebugController>()!
            .SetUpgradeItemData(1, Config.Maps.MapConfigDict[1].UpgradeConfigs[0].Id)),
    ];
}
