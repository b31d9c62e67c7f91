namespace Dwellory;

/// <summary>Tells of a boost that a level brings.</summary>
public sealed class Notice3Controller : UIWindow
{
    Node panel = null!;

    public Button ButtonButton { get; private set; } = null!;
    public LocalizeTextLabel LevelText { get; private set; } = null!;

    protected override void PrivateAwake()
    {
        panel = this.Part("Notice3");
        LevelText = this.Part<LocalizeTextLabel>("Notice3/Text1");
        ButtonButton = this.Part<Button>("Notice3/Button");
        ButtonButton.OnClick(this, OnButtonButtonClick);
    }

    protected override void OnOpenWindow(object[] objs)
    {
        CommonUtils.TweenOpen(panel);
        LevelText.SetText(LocalizationManager.Instance.GetLocalizedString("&key.UI_common_text_LevelLabel") + " 9999");
    }

    void OnButtonButtonClick() => CommonUtils.TweenClose(panel, () => CloseWindowWithinUIMgr(true));
}
