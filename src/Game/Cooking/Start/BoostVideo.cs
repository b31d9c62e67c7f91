namespace Dwellory;

/// <summary>The video that brings a boost along, for a first try at a level or another one.</summary>
static class BoostVideo
{
    static readonly int firstLevel = LevelIds.Of(1, 21);
    static readonly RewardedVideo video = new(RewardedVideoPositionEnum.E_PlayOrRetryGame);

    public static bool IsOffered(int levelId) => levelId >= firstLevel && video.IsOffered();

    /// <summary>Plays it and always answers whether it has earned a boost; at once when there is no video.</summary>
    public static void Play(Action<bool> ended)
    {
        if (!video.Play(ended))
            ended(false);
    }

    public static void TellEarned(BoostTypeEnum boost) => video.TellEarned(boost);
}
