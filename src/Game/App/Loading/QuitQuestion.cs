namespace Dwellory;

/// <summary>While its screen shows, the back key asks whether to leave the game.</summary>
public sealed class QuitQuestion : Component
{
    bool isAsking;

    protected override void OnEnabled() => Device.Instance.AddBackButtonCallback(Ask);
    protected override void OnDisabled() => Device.Instance.RemoveBackButtonCallback(Ask);

    void Ask()
    {
        if (isAsking || NoticeController.IsLockSystemBack || ChooseProgressController.IsOpenWindow)
            return;
        isAsking = true;
        CommonUtils.OpenCommonConfirmWindow(new NoticeUIData
        {
            DescString = LocalizationManager.Instance.GetLocalizedString("&key.UI_quit_game_tips_text"),
            OKButtonText = LocalizationManager.Instance.GetLocalizedString("&key.UI_button_yes"),
            OKCallback = Stage.Quit,
            HasCancelButton = true,
            CancelButtonText = LocalizationManager.Instance.GetLocalizedString("&key.UI_button_no"),
            CancelCallback = () => isAsking = false,
            HasCloseButton = false,
        });
    }
}
