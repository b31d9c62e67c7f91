namespace Dwellory;

/// <summary>The video that brings a helper along, for a first try at a level or another one.</summary>
static class HelperVideo
{
    const int LastLevelWithoutVideo = 1000020;

    public static bool IsOffered(int levelId) =>
        levelId > LastLevelWithoutVideo && AdLogicManager.Instance.ShouldShowRV(RewardedVideoPositionEnum.E_PlayOrRetryGame, withBI: true);
}
