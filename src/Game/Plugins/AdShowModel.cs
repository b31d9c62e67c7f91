namespace Quenlo;

/// <summary>Shows videos and hands out their rewards.</summary>
public sealed class AdShowModel : Manager<AdShowModel>
{
    public void TryShowRewardedVideo(RewardedVideoPositionEnum videoPos) { }
}

/// <summary>What is known of the videos that the player has watched.</summary>
public sealed class AdLogicModel : Manager<AdLogicModel>
{
    /// <summary>The row of a video's place for the player's group.</summary>
    public AdRewardConfig? GetAdRewardConfig(int placement) => Config.Ads.RewardConfig.Find(row => row.id == placement + 1);

    /// <summary>The next video at a place needs no waiting.</summary>
    public void ResetRewardedVideoCD(RewardedVideoPositionEnum pos) { }
}
