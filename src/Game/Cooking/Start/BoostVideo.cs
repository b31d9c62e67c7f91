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

    /// <summary>The boost is due until its level begins: whoever doesn't get there has it at the next homecoming.</summary>
    public static void Earn(BoostTypeEnum boost) => Dues.Add(DueOf(boost));

    /// <summary>A level begins with the boost.</summary>
    public static void TakeAlong(BoostTypeEnum boost) => Dues.Remove(DueOf(boost));

    static RewardDue DueOf(BoostTypeEnum boost) => new([new((int)boost, 1)], ItemChangeReason.Ads, "level");
}
