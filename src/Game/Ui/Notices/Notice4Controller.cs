namespace Dwellory;

/// <summary>Hands over what a video has earned, and may offer another one.</summary>
public sealed class Notice4Controller : UIWindow
{
    const float WaitTime = 2; // seconds

    Node panel = null!;
    Node buttonGroup = null!;
    Image icon = null!;
    LocalizeTextLabel title = null!;
    LocalizeTextLabel number = null!;
    Action? okCallback;
    int resourceId;
    int itemNum;

    public Button OKButton1 { get; private set; } = null!;
    public Button OKButton2 { get; private set; } = null!;
    public Button OneMoreButton { get; private set; } = null!;

    protected override void PrivateAwake()
    {
        panel = this.Part("Notice4");
        title = this.Part<LocalizeTextLabel>("Notice4/Title");
        icon = this.Part<Image>("Notice4/coin");
        number = this.Part<LocalizeTextLabel>("Notice4/Number");
        buttonGroup = this.Part("Notice4/ButtonGroup");
        OKButton1 = this.Part<Button>("Notice4/ButtonGroup/OkButton");
        OneMoreButton = this.Part<Button>("Notice4/ButtonGroup/OneMoreButton");
        OKButton2 = this.Part<Button>("Notice4/OkButton");
        OKButton1.SetClick(this, OnClickOKButton);
        OKButton2.SetClick(this, OnClickOKButton);
        OneMoreButton.SetClick(this, OnClickOKOneMoreButton);
        foreach (var button in (Button[])[OKButton1, OKButton2, OneMoreButton])
            button.Enabled = true;
    }

    protected override void OnOpenWindow(object[] objs) => CommonUtils.TweenOpen(panel);

    /// <param name="isFromMainUiButton">The video was started on the main screen, which may offer the next one.</param>
    public void SetData(Sprite? iconSprite, int itemNum, string titleString, Action? okCallback, int resourceId, bool isFromMainUiButton, bool canClickOneMore)
    {
        (this.itemNum, this.resourceId, this.okCallback) = (itemNum, resourceId, okCallback ?? this.okCallback);
        if (isFromMainUiButton)
            AdLogicModel.Instance.ResetRewardedVideoCD(RewardedVideoPositionEnum.E_MainScene);
        title.SetText(titleString);
        number.SetText(resourceId == ConstDefine.RESOURCE_INFINITY_ENERGY_ID
            ? GameMain.App.ClientHelper.ParsenfinityEnergyText(itemNum)
            : "X" + itemNum);
        if (iconSprite is not null)
            icon.Sprite = iconSprite;
        OneMoreButton.Node.Active = canClickOneMore;
        buttonGroup.Active = isFromMainUiButton && AdLogicManager.Instance.ShouldShowRV(RewardedVideoPositionEnum.E_MainScene, withBI: true);
        OKButton2.Node.Active = !buttonGroup.Active;
    }

    void OnClickOKButton()
    {
        OKButton1.Enabled = OKButton2.Enabled = false;
        if (resourceId != 0 && UIManager.Instance.GetOpenWindow<UIWorldMainController>() is { } main)
            main.AotoPlayFlyAddRewardAnimation(resourceId, itemNum, icon.Node.WorldPosition, static () => { });
        okCallback?.Invoke();
        CommonUtils.TweenClose(panel, () => CloseWindowWithinUIMgr(true));
    }

    void OnClickOKOneMoreButton()
    {
        OneMoreButton.Enabled = false;
        WaitingManager.Instance.OpenWindow(WaitTime, WaitTime);
        // The next video outlives this window.
        UIRoot.Instance.Run(OpenNextAD);
        OnClickOKButton();
    }

    static async Task OpenNextAD()
    {
        await Wait.Seconds(WaitTime);
        AdShowModel.Instance.TryShowRewardedVideo(RewardedVideoPositionEnum.E_MainScene);
    }
}
