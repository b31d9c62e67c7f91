namespace Dwellory;

/// <summary>What the player is asked when the game can't start.</summary>
public static class StartTrouble
{
    /// <summary>Says what is in the way. True when the player wants to try again, false when they leave the game instead.</summary>
    public static async Task<bool> Ask(Exception trouble) => await Questions.Ask(new NoticeUIData
    {
        DescString = Describe(trouble),
        OKButtonText = Text("&key.UI_button_retry_text"),
        HasCancelButton = true,
        CancelButtonText = Text("&key.UI_button_exit"),
        HasCloseButton = false,
        IsLockSystemBack = true,
        NoTweenClose = true,
    }) != Answer.Cancel;

    static string Describe(Exception trouble) =>
        trouble is FolderException ? Text("&key.UI_running_already_text")
        : Utils.IsDiskFull(trouble) ? Text("&key.UI_storagefull_notice_text")
        : $"{Text("&key.UI_folder_closed_text")} {trouble.Message}";

    static string Text(string key) => LocalizationManager.Instance.GetLocalizedString(key);
}
