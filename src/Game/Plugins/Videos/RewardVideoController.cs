/*
 * Runs a pop-up that offers a video or, as an invitation, asks the player to invite somebody.
 * OfferAfterStore checks the rules, opens the window and calls SetData, which picks the texts and
 * picture for the type. The main button then either starts the video through AdShowModel, which
 * also grants the reward, or passes the invitation to InvitationReturn.
 */
namespace Dwellory;

/// <summary>Offers a video when the store closes. Set to <see cref="StoreType.Invite"/> it asks for an invitation instead.</summary>
public sealed class RewardVideoController : UIWindow
{
    public const string Path = "UICommon/RewardVideo";

    const RewardedVideoPositionEnum Place = RewardedVideoPositionEnum.E_CloseStore;

    static readonly RewardedVideo video = new(Place);

    InvitationReturn invitation = null!;

    public enum StoreType { AD, Invite }

    [NotUsed] public RewardedVideoPositionEnum VideoPosition { get; set; } = Place;
    public StoreType PanelType { get; private set; }

    /// <summary>Opens the window if the rules allow a video after the store.</summary>
    public static void OfferAfterStore()
    {
        // IsOffered reports a refusal to analytics, so ask once for each offer and not repeatedly.
        if (video.IsOffered())
            UIManager.Instance.OpenWindow<RewardVideoController>()?.SetData(StoreType.AD);
    }

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        isPlayDefaultOpenAudio = false;
        AudioManager.PlaySound("sfx_button_l");
        invitation = new InvitationReturn(this);
        this.Bind("RewardVideo/sureButton", OnButtonSureClick);
        this.Bind("RewardVideo/close", Close);
    }

    /// <summary>
    /// Subscribed only while enabled; a handler left on Stage.Paused would still be called for a
    /// hidden window.
    /// </summary>
    protected override void OnEnabled() => Stage.Paused += OnPaused;
    protected override void OnDisabled() => Stage.Paused -= OnPaused;

    /// <summary>
    /// Call it right after opening: PrivateAwake binds the buttons but writes no text or picture.
    /// </summary>
    public void SetData(StoreType type)
    {
        PanelType = type;
        var isVideo = PanelType == StoreType.AD;
        this.Part<Image>("RewardVideo/MidImage/coin").Sprite =
            ResourcesManager.Instance.GetSpriteVariant("UICommon", isVideo ? "icon_video_pt_1" : "icon_video_pt_2");
        Write("Title/Text", isVideo ? "&key.UI_video_offer_title" : "&key.UI_video_invite_title");
        Write("MidImage/Text1", isVideo ? "&key.UI_rewardvideo_popup_desc1_text" : "&key.UI_rewardVideo_invite_popup_text");
        Write("sureButton/Row/Text", isVideo ? "&key.UI_button_watch" : "&key.UI_video_invite_button");
        this.Part("RewardVideo/sureButton/Row/Icon").Active = isVideo;
        if (isVideo)
            video.TellShown();

        void Write(string path, string key) => this.Part<LocalizeTextLabel>("RewardVideo/" + path).SetTerm(key);
    }

    void OnButtonSureClick()
    {
        video.TellTapped();
        if (PanelType == StoreType.AD)
        {
            // The window can close at once, since the reward is claimed in AdShowModel's own
            // callback.
            AdShowModel.Instance.TryShowRewardedVideo(Place);
            Close();
            return;
        }
        invitation.HandOver(ShareModel.Instance.MessagerInvite);
    }

    /// <summary>
    /// Closes on either value of the event.
    /// </summary>
    void OnPaused(bool isPaused) => Close();
}
