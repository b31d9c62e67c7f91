namespace Dwellory;

/// <summary>What the player is asked when resources could not be fetched.</summary>
static class DownloadQuestion
{
    public static void Ask(Action retry, Action goOnWithout) => CommonUtils.OpenCommonConfirmWindow(new NoticeUIData
    {
        DescString = LocalizationManager.Instance.GetLocalizedString("&key.UI_download_resources_error"),
        OKButtonText = LocalizationManager.Instance.GetLocalizedString("&key.UI_button_retry_text"),
        OKCallback = retry,
        HasCancelButton = true,
        CancelButtonText = LocalizationManager.Instance.GetLocalizedString("&key.UI_button_ok"),
        CancelCallback = goOnWithout,
        HasCloseButton = false,
        NoTweenClose = true,
    });
}
