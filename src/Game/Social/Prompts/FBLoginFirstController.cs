/*
 * Offers to bind a Facebook account and reports each step. Open shows the window and hands the
 * location to SendBI, which keeps it for the later bind event. The bind itself is done by
 * AccountManager, whose answer comes back in OnBound: success closes the window, failure leaves it
 * open for another try.
 */
namespace Dwellory;

/// <summary>Offers to connect with the neighbours, where something needs friends.</summary>
public sealed class FBLoginFirstController : UIWindow
{
    public const string Path = "UICommon/FBLoginFirst";

    const string Place = "setting";

    /// <summary>
    /// Stays empty when the window was opened without SendBI, as FBModel.PopFBLoginFirst does.
    /// </summary>
    string bindLocation = "";

    /// <summary>Opens the offer and reports from where.</summary>
    public static void Open(string location) => UIManager.Instance.OpenWindow<FBLoginFirstController>()?.SendBI(location);

    public void SendBI(string location)
    {
        bindLocation = location;
        DIZE.SendGameEvent(GameEventType.GameEventBindFacebookPop, location);
    }

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        this.Bind("FBLoginFirst/LaterButton", OnButtonLaterButton1Click);
        this.Bind("FBLoginFirst/FirstButton", OnButtonFirstButton1Click);
    }

    /// <summary>
    /// However the window is closed, the first offer then counts as answered.
    /// </summary>
    protected override void OnCloseWindow(bool destroy) => FBModel.Instance.IsFirstBindPop = false;

    void OnButtonLaterButton1Click()
    {
        DIZE.SendGameEvent(GameEventType.GameEventBindFacebookLater);
        Close();
    }

    void OnButtonFirstButton1Click()
    {
        WaitingManager.Instance.OpenWindow(30, 0);
        DIZE.SendGameEvent(GameEventType.GameEventLoginFacebookStart, Place);
        DIZE.SendGameEvent(GameEventType.GameEventBindFacebookBind, bindLocation);
        AdLogicManager.Instance.SkipsNextInterstitial = true;
        // Both callbacks take the waiting window away: OnBound does so as its first step, the
        // other does nothing else.
        AccountManager.Instance.BindFacebook(OnBound, WaitingManager.Instance.CloseWindow);
    }

    void OnBound(bool success)
    {
        WaitingManager.Instance.CloseWindow();
        // Cleared here too, since a failed bind doesn't close the window.
        FBModel.Instance.IsFirstBindPop = false;
        if (!success)
        {
            DIZE.SendGameEvent(GameEventType.GameEventLoginFacebookFailure, Place);
            DIZE.SendGameEvent(GameEventType.GameEventBindFacebookFail, AccountManager.Instance.LastErrorMessage, status: "False");
            NoticeController.Tell("&key.UI_bind_fb_fail_authen_error_text");
            return;
        }
        Close();
        // The offer is closed before DeleteStoryModel may open something of its own.
        DeleteStoryModel.Instance.OpenIfDue(null);
        DIZE.SendGameEvent(GameEventType.GameEventLoginFacebookFinish, Place);
    }
}
