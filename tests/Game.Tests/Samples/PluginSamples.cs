using Dwellory.Tools;

namespace Game.Tests.Samples;

/// <summary>Windows that offer a video, and the poster.</summary>
static class PluginSamples
{
    public static readonly WindowSample[] All =
    [
        UIMysteryGiftController.Path,
        // The game opens it for a video; this is its other face.
        new(RewardVideoController.Path, static () => UIManager.Instance.OpenWindow<RewardVideoController>()!.SetData(RewardVideoController.StoreType.Invite)),
        new(PromoController.Path, static () =>
        {
            UserDataMoudule.Instance.PassLevel(1, LevelIds.Of(1, 30));
            GameRun.PlayUntil(static () => PromotionManager.Instance.TryPopPromotion(ignoreCD: true));
        }),
    ];
}
