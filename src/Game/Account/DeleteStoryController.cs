namespace Dwellory;

/// <summary>The notice of <see cref="DeleteStoryModel"/>: one button, which goes on.</summary>
public sealed class DeleteStoryController : UIWindow
{
    public const string Path = "UICommon/DeleteStory";

    Node floor = null!;

    /// <summary>Runs when the player goes on.</summary>
    public Action? CloseCallback { get; private set; }

    protected override void PrivateAwake()
    {
        floor = this.Part("Floor");
        this.Bind("Floor/Image/Mail_content/Content/Scroll View/Button", OnButtonClick);
    }

    protected override void OnOpenWindow(object[] objs) => DIZE.SendGameEvent(GameEventType.GameEventLoginCompensationPop);

    public void SetData(Action? closeCallback) => CloseCallback = closeCallback;

    /// <summary>Pops the notice open once more, with the next picture.</summary>
    [NotUsed]
    public async Task RecoveryElasticity()
    {
        await Wait.EndOfFrame;
        await floor.PopOpen();
    }

    void OnButtonClick()
    {
        DIZE.SendGameEvent(GameEventType.GameEventLoginCompensationContinue);
        if (AccountManager.Instance.LoginResult is { } login)
            login.HasLegacy = false;
        CloseCallback?.Invoke();
        Close();
    }
}
