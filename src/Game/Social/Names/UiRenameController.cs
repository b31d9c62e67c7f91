/*
 * Lets the player type a home name, saves it in StorageCommon and reports RENAME_FINISHED to the
 * story. While the window is shown, Occupy holds the story's counter, and closing or recycling
 * gives it back. The continue button and the Enter key lead to OnBtnContinue, which ends in
 * OnBtnClose, so naming and declining leave the same way.
 */
namespace Dwellory;

/// <summary>Asks for the name of the player's home.</summary>
public sealed class UiRenameController : UIWindow
{
    public const string Path = "UICommon/UiRename";

    const string Input = "UiRename/MiddleGroup/InputField";

    InputField input = null!;
    /// <summary>
    /// Whether this window holds the story counter now; Occupy alone changes it.
    /// </summary>
    bool occupiesStory;

    static StorageCommon Account => StorageManager.Instance.GetStorage<StorageCommon>();

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.ReverseChange;
        input = this.Part<InputField>(Input);
        this.Bind("UiRename/TitleGroup/CloseButton", OnBtnClose);
        this.Bind("UiRename/MiddleGroup/ContinueButton", OnBtnContinue);
    }

    protected override void OnOpenWindow(object[] objs)
    {
        // Who mends a letter needn't type the rest again.
        input.Text = Account.FacebookName;
        if (input.Text != "")
            input.Focus();
        var placeholder = this.Part<Label>(Input + "/Placeholder");
        if (!string.IsNullOrEmpty(Account.FacebookName))
            placeholder.SetName(Account.FacebookName);
        GameMain.App.WorldGuideBIMgr.SendBIOnce(GameEventType.GameEventNamePlateShow);
        Occupy(true);
    }

    protected override void OnReloadWindow() => Occupy(true);
    protected override void OnCloseWindow(bool destroy) => Occupy(false);
    protected override void OnRecycle() => Occupy(false);

    // Another window may hide this one and bring it back: the counter is held once.
    void Occupy(bool occupies)
    {
        // Closing and then recycling calls this with false twice; the second call must not lower
        // the counter again, as other holders may share it.
        if (occupiesStory == occupies)
            return;
        occupiesStory = occupies;
        EventDispatcher.Instance.DispatchEvent(new TaskButtonGuideEvent(!occupies));
        if (occupies)
            GameMain.App.StoryMgr.AddStoryOccupy();
        else
            GameMain.App.StoryMgr.SubStoryOccupy();
    }

    // On a desktop nobody expects to click the line before typing.
    protected override void OnEnabled()
    {
        Pointer.Typed += BeginTyping;
        Pointer.KeyPressed += ConfirmByKey;
    }

    protected override void OnDisabled()
    {
        Pointer.Typed -= BeginTyping;
        Pointer.KeyPressed -= ConfirmByKey;
    }

    void ConfirmByKey(Key key)
    {
        // Enter on an empty line does nothing, whereas the button closes the window and keeps the
        // old name.
        if (key == Key.Enter && input.IsInReach && input.Text != "")
            OnBtnContinue();
    }

    void BeginTyping(string typed)
    {
        // Letters meant for a field that has the focus already must not be typed twice.
        if (InputField.Focused is not null || !input.IsInReach)
            return;
        input.Focus();
        // The text that woke the field is passed on, or the first letter would be lost.
        input.Type(typed);
    }

    void OnBtnContinue()
    {
        if (input.Text != "")
        {
            Account.FacebookName = input.Text;
            GameMain.App.WorldGuideBIMgr.SendBIOnce(GameEventType.GameEventNamePlateDone);
        }
        OnBtnClose();
    }

    void OnBtnClose()
    {
        // Sent after declining too, so that a story step waiting for it can go on.
        EventDispatcher.Instance.DispatchEvent(new StoryCommonTriggerEvent(StoryTriggerType.RENAME_FINISHED));
        Close();
    }
}
