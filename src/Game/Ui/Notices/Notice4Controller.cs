/*
 * Shows a video's reward in one of two layouts: a group with OK and "one more", or a single OK
 * button. SetData fills the window and picks the layout, and if the main screen can't offer
 * another video yet, a task waits and picks again. Either OK button, and "one more" too, ends in
 * OnClickOKButton, which starts the reward's flight and closes the window.
 */
namespace Dwellory;

/// <summary>Hands over what a video has earned, and may offer another one.</summary>
public sealed class Notice4Controller : UIWindow
{
    public const string Path = "UICommon/Notice4";

    const float WaitTime = 2; // seconds

    Node buttonGroup = null!;
    Image icon = null!;
    LocalizeTextLabel title = null!;
    LocalizeTextLabel number = null!;
    int resourceId;
    int itemNum;

    public Button OKButton1 { get; private set; } = null!;
    public Button OKButton2 { get; private set; } = null!;
    public Button OneMoreButton { get; private set; } = null!;

    protected override void PrivateAwake()
    {
        title = this.Part<LocalizeTextLabel>("Notice4/Title");
        icon = this.Part<Image>("Notice4/coin");
        number = this.Part<LocalizeTextLabel>("Notice4/Number");
        buttonGroup = this.Part("Notice4/ButtonGroup");
        OKButton1 = this.Bind("Notice4/ButtonGroup/OkButton", OnClickOKButton);
        OneMoreButton = this.Bind("Notice4/ButtonGroup/OneMoreButton", OnClickOKOneMoreButton);
        OKButton2 = this.Bind("Notice4/OkButton", OnClickOKButton);
    }

    /// <param name="isFromMainUiButton">The video was started on the main screen, which may offer the next one.</param>
    public void SetData(Sprite? iconSprite, int itemNum, string titleString, Action? okCallback, int resourceId,
        bool isFromMainUiButton, bool canClickOneMore)
    {
        (this.itemNum, this.resourceId) = (itemNum, resourceId);
        // The buttons don't call this themselves; it hangs on the closing of the window.
        WhenClosed(okCallback);
        // Comes before ShouldShowRV is asked below, so that the answer is given with the cooldown
        // already reset.
        if (isFromMainUiButton)
            AdLogicModel.Instance.ResetRewardedVideoCD(RewardedVideoPositionEnum.E_MainScene);
        title.SetText(titleString);
        number.SetText(RewardView.AmountText(new Proceeds(resourceId, itemNum), AmountStyle.LargeTimes));
        if (iconSprite is not null)
            icon.Sprite = iconSprite;
        OneMoreButton.Node.Active = canClickOneMore;
        // For a video from elsewhere the check is skipped and the single OK button shows.
        ShowButtons(isFromMainUiButton && AdLogicManager.Instance.ShouldShowRV(RewardedVideoPositionEnum.E_MainScene, withBI: true));
        if (isFromMainUiButton && !buttonGroup.Active)
            Run(OfferOnceLoaded);
    }

    /// <summary>
    /// Keeps exactly one of the two layouts active.
    /// </summary>
    void ShowButtons(bool offersMore) => (buttonGroup.Active, OKButton2.Node.Active) = (offersMore, !offersMore);

    // The next video only begins to load when the last one is over.
    async Task OfferOnceLoaded()
    {
        // Also waits until the pointer is up, so the buttons don't change places under a finger.
        await Wait.Until(static () => AdLogicManager.Instance.IsRewardVideoReady(RewardedVideoPositionEnum.E_MainScene) && !Pointer.IsDown);
        // Being loaded isn't enough: the rules are asked again, and a refusal leaves the single OK
        // button.
        ShowButtons(AdLogicManager.Instance.ShouldShowRV(RewardedVideoPositionEnum.E_MainScene, withBI: true));
    }

    void OnClickOKButton()
    {
        // Without a resource or an open main window there is no flight, just the closing. The
        // flight is started first because it sets out from this window's icon.
        if (resourceId != 0 && UIManager.Instance.GetOpenWindow<UIWorldMainController>() is { } main)
            main.AotoPlayFlyAddRewardAnimation(resourceId, itemNum, icon.Node.WorldPosition, static () => { });
        Close();
    }

    void OnClickOKOneMoreButton()
    {
        // The waiting window gets the same 2 s that OpenNextAD lets pass before it asks for the
        // video.
        WaitingManager.Instance.OpenWindow(WaitTime, WaitTime);
        // The next video outlives this window.
        UIRoot.Instance.Run(OpenNextAD);
        // Going on to the next video still hands over this reward in the usual way.
        OnClickOKButton();
    }

    static async Task OpenNextAD()
    {
        await Wait.Seconds(WaitTime);
        AdShowModel.Instance.TryShowRewardedVideo(RewardedVideoPositionEnum.E_MainScene);
    }
}
