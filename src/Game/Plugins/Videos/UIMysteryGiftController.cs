/*
 * Offers a gift for a video and tells the outcome through CurPhase. Closing without a reward sets
 * NotWatchAd; an earned one keeps Waiting until the player has taken the bonus, then OnTaken sets
 * WatchedAd.
 */
namespace Dwellory;

/// <summary>A gift for a video, offered on the return to the world. The world waits until its phase leaves "Waiting".</summary>
public sealed class UIMysteryGiftController : UIWindow
{
    public const string Path = "UIWorld/UIMysteryGift";

    const RewardedVideoPositionEnum Place = RewardedVideoPositionEnum.E_MystChestBeforeInsertAd;
    const int FirstLevel = 1000021;

    static readonly RewardedVideo video = new(Place);

    bool isEarned;

    public enum GiftPhase { Waiting, WatchedAd, NotWatchAd }

    public GiftPhase CurPhase { get; private set; }

    /// <summary>
    /// The level is tested first, so analytics hears no refusal for players below it.
    /// </summary>
    public static bool CanOpen() => UserDataMoudule.Instance.GetMaxPassedLevelId() >= FirstLevel && video.IsOffered();

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        this.Bind("Root/BottomGroup/PlayAdButton", OnClickAdBtn);
        this.Bind("Root/CloseButton", OnCloseClicked);
    }

    protected override void OnCloseWindow(bool destroy)
    {
        if (!isEarned)
            CurPhase = GiftPhase.NotWatchAd;
    }

    void OnClickAdBtn() => video.Play(OnVideoEnd);

    void OnVideoEnd(bool isEarned)
    {
        // Must be set before Close, because OnCloseWindow reads it.
        this.isEarned = isEarned;
        Close();
        // With no bonus to show, nobody calls OnTaken, so it is called here to end the waiting.
        if (isEarned && !AdShowModel.Instance.ClaimAdReward(Place, OnTaken, canOneMore: false))
            OnTaken();
    }

    void OnTaken() => CurPhase = GiftPhase.WatchedAd;

    void OnCloseClicked()
    {
        // Declining starts the cool-down too.
        AdLogicModel.Instance.RecalculateRewardedVideoCD(Place);
        Close();
    }
}
