/*
 * Prepares the main screen and two of its notices: the first sample only builds up the home and
 * opens no window itself, while the others open theirs and hand over a config or a building
 * through SetData.
 */
using Dwellory.Tools;

namespace Game.Tests.Samples;

/// <summary>The main screen and its notices.</summary>
static class WorldSamples
{
    public static readonly WindowSample[] All =
    [
        new(UIWorldMainController.Path, static () => HomeMap.BuildUpTo(3100540)),
        new(NewRestaurantController.Path, static () =>
            UIManager.Instance.OpenWindow<NewRestaurantController>()!.SetData(Config.Worlds.GetWorldMapConfig(2)!, null)),
        new(UIWorldBuildShortNoticeController.Path, static () =>
            UIManager.Instance.OpenWindow<UIWorldBuildShortNoticeController>()!.SetData(
                UIWorldBuildShortNoticeController.NoticeType.HomeCoin, hasClose: true, null, null, HomeMap.Map.FindBuilding(31005303))),
    ];
}
