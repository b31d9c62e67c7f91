namespace Dwellory;

/// <summary>The button beside the wheel that offers spin energy for a video, whenever there is one.</summary>
public sealed class WatchMainSceneRewardButtonController : Component
{
    const RewardedVideoPositionEnum Place = RewardedVideoPositionEnum.E_MainScene;
    const float AD_REFRESH_CD = 5; // seconds

    static readonly RewardedVideo video = new(Place);

    float AdRefresh = -1;

    public Node RewardVideoObj { get; private set; } = null!;

    protected override void OnCreated()
    {
        RewardVideoObj = this.Bind("VideoButton", OnClickRewardVideoBtn).Node;
        SetRewardVideoButtonActive();
    }

    // Its window comes back from a pool, with what it showed last.
    protected override void OnEnabled() => AdRefresh = -1;

    protected override void OnUpdate(float seconds)
    {
        if ((AdRefresh -= seconds) >= 0)
            return;
        AdRefresh = AD_REFRESH_CD;
        SetRewardVideoButtonActive();
    }

    void SetRewardVideoButtonActive()
    {
        var isOffered = video.IsOffered();
        if (isOffered && !RewardVideoObj.Active)
            video.TellShown();
        RewardVideoObj.Active = isOffered;
    }

    void OnClickRewardVideoBtn()
    {
        video.TellTapped();
        RewardVideoObj.Active = false;
        AdShowModel.Instance.TryShowRewardedVideo(Place);
    }
}
