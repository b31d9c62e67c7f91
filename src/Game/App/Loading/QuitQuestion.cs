namespace Dwellory;

/// <summary>While its screen shows, the back key asks whether to leave the game.</summary>
public sealed class QuitQuestion : Component
{
    protected override void OnEnabled() => Device.Instance.AddBackButtonCallback(Ask);
    protected override void OnDisabled() => Device.Instance.RemoveBackButtonCallback(Ask);

    public static void Ask()
    {
        // There is one window for all questions: this one must not take the place of another that waits for its answer.
        if (UIManager.Instance.GetOpenWindow<NoticeController>() is not null || ChooseProgressController.IsOpenWindow
            || UIRoot.Instance.Node.GetInTree<PrivacyPolicyController>() is not null)
            return;
        Questions.Tell(new NoticeUIData
        {
            DescString = LocalizationManager.Instance.GetLocalizedString("&key.UI_quit_game_tips_text"),
            OKButtonText = LocalizationManager.Instance.GetLocalizedString("&key.UI_button_yes"),
            OKCallback = Stage.Quit,
            HasCancelButton = true,
            CancelButtonText = LocalizationManager.Instance.GetLocalizedString("&key.UI_button_no"),
            HasCloseButton = false,
        });
    }
}
