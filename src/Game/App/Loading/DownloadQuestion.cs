namespace Dwellory;

/// <summary>What the player is asked when resources could not be fetched.</summary>
static class DownloadQuestion
{
    /// <summary>True when the player wants to try again, false when they go on without.</summary>
    public static async Task<bool> Ask(Component? owner = null) => await Questions.Ask(new NoticeUIData
    {
        DescString = LocalizationManager.Instance.GetLocalizedString("&key.UI_download_resources_error"),
        OKButtonText = LocalizationManager.Instance.GetLocalizedString("&key.UI_button_retry_text"),
        HasCancelButton = true,
        CancelButtonText = LocalizationManager.Instance.GetLocalizedString("&key.UI_button_ok"),
        HasCloseButton = false,
        NoTweenClose = true,
    }, owner) == Answer.OK;
}
