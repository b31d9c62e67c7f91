/*
 * Opens two notices about areas of the home map, which must hold areas 101 and 102 when the
 * samples are shown.
 */
using Dwellory.Tools;

namespace Game.Tests.Samples;

static class MapSamples
{
    public static readonly WindowSample[] All =
    [
        new(NoticeDownloadAreaController.Path, static () => HomeMap.Map.FindArea(102)!.PopupDownloadResource(null, null, hasCloseButton: true)),
        new(NoticeOldAreaFinishedController.Path, static () =>
            UIManager.Instance.OpenWindow<NoticeOldAreaFinishedController>()!.SetData(HomeMap.Map.FindArea(101)!.Config, null)),
    ];
}
