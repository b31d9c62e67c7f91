namespace Dwellory;

/// <summary>Tells a player of the earlier home map that it has changed, and carries their game over.</summary>
public sealed class ConvertProfileController : UIWindow
{
    public const string Path = "UICommon/ConvertProfile";

    /// <summary>Runs when the window closes.</summary>
    public Action? CloseCallback { get; private set; }

    protected override void PrivateAwake()
    {
        this.Bind("Floor/Image/Mail_content/Content/Scroll View/Button", OnClickContinue);
    }

    protected override void OnOpenWindow(object[] objs) => DIZE.SendGameEvent(GameEventType.GameEventConvertCompensationPop);

    public void SetData(Action? closeCallback) => CloseCallback = closeCallback;

    void OnClickContinue()
    {
        DIZE.SendGameEvent(GameEventType.GameEventConvertCompensationContinue);
        ConvertProfileManager.Instance.StartConvertProfile(() =>
        {
            CloseCallback?.Invoke();
            Close();
        });
    }
}
