namespace Dwellory;

/// <summary>While its screen shows, the back key asks whether to leave the game.</summary>
public sealed class QuitQuestion : Component
{
    static NoticeUIData? question;

    // Several screens may ask at once, and the end of a scene takes the question away unanswered.
    static bool IsAsking => question is not null && UIManager.Instance.GetUIWindow<NoticeController>() is { IsWindowOpened: true } notice && notice.Data == question;

    protected override void OnEnabled() => Device.Instance.AddBackButtonCallback(Ask);
    protected override void OnDisabled() => Device.Instance.RemoveBackButtonCallback(Ask);

    void Ask()
    {
        if (IsAsking || NoticeController.IsLockSystemBack || ChooseProgressController.IsOpenWindow)
            return;
        question = new NoticeUIData
        {
            DescString = LocalizationManager.Instance.GetLocalizedString("&key.UI_quit_game_tips_text"),
            OKButtonText = LocalizationManager.Instance.GetLocalizedString("&key.UI_button_yes"),
            OKCallback = Stage.Quit,
            HasCancelButton = true,
            CancelButtonText = LocalizationManager.Instance.GetLocalizedString("&key.UI_button_no"),
            HasCloseButton = false,
        };
        CommonUtils.OpenCommonConfirmWindow(question);
    }
}
