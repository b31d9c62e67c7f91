namespace Dwellory;

/// <summary>What the player is told when the data folder takes nothing more.</summary>
public sealed class FullDisk : Component
{
    bool isTold;

    /// <summary>Asks the player to make room and to try again; false when they leave the game instead.</summary>
    public static async Task<bool> AskForRoom() => await Questions.Ask(new NoticeUIData
    {
        DescString = Text("&key.UI_storagefull_notice_text"),
        OKButtonText = Text("&key.UI_button_retry_text"),
        HasCancelButton = true,
        CancelButtonText = Text("&key.UI_button_exit"),
        HasCloseButton = false,
        IsLockSystemBack = true,
        NoTweenClose = true,
    }) != Answer.Cancel;

    /// <summary>Tells once that the save can't be written, and again only if it could be in between.</summary>
    protected override void OnUpdate(float seconds)
    {
        isTold &= Stage.Store.CannotWrite;
        if (isTold || !Stage.Store.CannotWrite)
            return;
        isTold = true;
        NoticeController.Tell("&key.UI_cannot_save_text", hasCloseButton: true);
    }

    static string Text(string key) => LocalizationManager.Instance.GetLocalizedString(key);
}
