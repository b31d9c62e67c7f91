namespace Dwellory;

/// <summary>What the player is told when the data folder takes nothing more.</summary>
public sealed class FullDisk : Component
{
    bool isTold;

    /// <summary>Asks the player to make room, and returns when they want to try again. They may leave the game instead.</summary>
    public static Task AskForRoom() => Wait.Answer<bool>(retry => CommonUtils.OpenCommonConfirmWindow(new NoticeUIData
    {
        DescString = Text("&key.UI_storagefull_notice_text"),
        OKButtonText = Text("&key.UI_button_retry_text"),
        OKCallback = () => retry(true),
        HasCancelButton = true,
        CancelButtonText = Text("&key.UI_button_exit"),
        CancelCallback = Stage.Quit,
        HasCloseButton = false,
        IsLockSystemBack = true,
        NoTweenClose = true,
    }));

    /// <summary>Tells once that the save can't be written, and again only if it could be in between.</summary>
    protected override void OnUpdate(float seconds)
    {
        isTold &= Stage.Store.CannotWrite;
        if (isTold || !Stage.Store.CannotWrite || !IsGoodMoment)
            return;
        isTold = true;
        NoticeController.Tell("&key.UI_cannot_save_text", hasCloseButton: true);
    }

    // Customers don't wait for a notice to be read, and there is one window for all questions.
    static bool IsGoodMoment =>
        SceneFsm.mInstance.GetCurrSceneType() is SceneType.Login or SceneType.World or SceneType.UpgradeShop
        && UIManager.Instance.GetOpenWindow<NoticeController>() is null;

    static string Text(string key) => LocalizationManager.Instance.GetLocalizedString(key);
}
