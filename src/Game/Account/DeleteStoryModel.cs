namespace Dwellory;

/// <summary>Tells players whose earlier save is gone that it is so, once for each login that says it.</summary>
public sealed class DeleteStoryModel : Manager<DeleteStoryModel>
{
    /// <summary>Opens the notice if there is reason to. The caller stops then and goes on in the callback.</summary>
    public bool OpenIfDue(Action? closeCallback)
    {
        if (AccountManager.Instance.LoginResult is not { HasLegacy: true })
            return false;
        OpenDeleteStorageWindow(closeCallback);
        return true;
    }

    [NotUsed] public bool GetIsDeleteTestStory(Action? closeCallback) => OpenIfDue(closeCallback);

    public void OpenDeleteStorageWindow(Action? closeCallback)
    {
        WaitingManager.Instance.CloseWindow();
        UIManager.Instance.OpenWindow<DeleteStoryController>()?.SetData(closeCallback);
    }
}
