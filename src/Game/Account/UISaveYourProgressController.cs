/*
 * Serves two callers through one window: after opening it, the caller runs InitFromLogin or
 * InitInGame, which sets isInGame, the labels and the close event. Each tap then reads isInGame to
 * choose its handler. From the login screen a sign-in ends in EndLogin, which closes the window
 * and hands the result to the stored callbacks. From the settings there are no callbacks, so those
 * handlers hide the waiting circle and show failures themselves, or leave the work to another
 * window.
 */
namespace Dwellory;

/// <summary>
/// Ties the game to an account elsewhere, so that it can be gone on with on another device. The login screen signs in with
/// it; from the settings it connects and disconnects.
/// </summary>
public sealed class UISaveYourProgressController : UIWindow
{
    public const string Path = "UILogin/UISaveYourProgress";

    const float LongestWait = 30; // seconds
    const string FromLogin = "login", FromSettings = "setting";

    Button apple = null!, facebook = null!;
    /// <summary>
    /// Read at the tap and not when the buttons are bound, since PrivateAwake binds them without
    /// knowing which Init the caller will choose.
    /// </summary>
    bool isInGame;
    LocalizeTextLabel appleText = null!, facebookText = null!;
    /// <summary>
    /// Both Init methods set it, so that OnCloseClick can report the right screen without asking
    /// for the mode.
    /// </summary>
    GameEventType closeEvent;
    /// <summary>
    /// Only InitFromLogin fills these two, and only EndLogin calls them; the handlers for the
    /// settings do not look at them.
    /// </summary>
    Action? onLoginSuccess;
    Action<string>? onLoginFail;

    static AccountManager Account => AccountManager.Instance;

    protected override void PrivateAwake()
    {
        // The cast gives the conditional expression a delegate type; the chosen method is then
        // called at once.
        apple = this.Bind("Root/ButtonGroup/AppleButton", () => (isInGame ? OnAppleClick_InGame : (Action)OnAppleLoginClick)());
        facebook = this.Bind("Root/ButtonGroup/FBButton", () => (isInGame ? OnFacebookClick_InGame : (Action)OnFacebookLoginClick)());
        appleText = this.Part<LocalizeTextLabel>("Root/ButtonGroup/AppleButton/Image/BurronText_Black");
        facebookText = this.Part<LocalizeTextLabel>("Root/ButtonGroup/FBButton/Image/BurronText_Blue");
        this.Bind("Root/TitleGroup/close", OnCloseClick);
    }

    /// <summary>The callbacks tell how the sign-in went; a failure names the text to show.</summary>
    public void InitFromLogin(Action successCallback, Action<string> failCallback)
    {
        (onLoginSuccess, onLoginFail) = (successCallback, failCallback);
        // The login screen offers a sign-in whatever is bound already, so neither label reads as
        // connected.
        ShowTexts(isFacebookConnected: false, isAppleConnected: false);
        isInGame = false;
        DIZE.SendGameEvent(GameEventType.GameEventLoginSaveProgress);
        closeEvent = GameEventType.GameEventLoginSaveProgressClose;
    }

    public void InitInGame()
    {
        ShowTexts(Account.HasBindFacebook(), Account.HasBindApple());
        (facebook.Interactable, apple.Interactable) = (!Account.HasBindFacebook(), !Account.HasBindApple());
        isInGame = true;
        DIZE.SendGameEvent(GameEventType.GameEventSettingSaveProgress);
        closeEvent = GameEventType.GameEventSettingSaveProgressClose;
    }

    /// <summary>
    /// Also decides whether the Apple button is there at all: it is hidden where the platform has
    /// no support for that login.
    /// </summary>
    void ShowTexts(bool isFacebookConnected, bool isAppleConnected)
    {
        apple.Node.Active = AppleLoginManager.Instance.IsCurrentPlatformSupported();
        facebookText.SetText(Text(isFacebookConnected ? "&key.UI_button_connected" : "&key.UI_login_fb_login"));
        appleText.SetText(Text(isAppleConnected ? "&key.UI_button_connected" : "&key.UI_login_apple_signin"));
    }

    /// <summary>
    /// Runs for the close button and also after a sign-in that has ended, so the close event is
    /// sent in those cases too, ahead of the finish or failure event.
    /// </summary>
    void OnCloseClick()
    {
        Close();
        DIZE.SendGameEvent(closeEvent);
    }

    // ---- from the login screen, which hides the waiting circle

    void OnFacebookLoginClick()
    {
        WaitingManager.Instance.OpenWindow(LongestWait, 0);
        DIZE.SendGameEvent(GameEventType.GameEventLoginFacebookStart, FromLogin);
        // When bound or refused, the circle stays up for the login screen: its success callback
        // hides it once the initial data has arrived, its failure callback at once. Only the last
        // argument, for a sign-in that is broken off, hides it here, and this window stays open
        // for another choice.
        Account.BindFacebook(
            isBound => EndLogin(isBound, GameEventType.GameEventLoginFacebookFinish, GameEventType.GameEventLoginFacebookFailure,
                "&key.UI_bind_fb_fail_authen_error_text"),
            WaitingManager.Instance.CloseWindow);
    }

    void OnAppleLoginClick()
    {
        WaitingManager.Instance.OpenWindow(LongestWait, 0);
        DIZE.SendGameEvent(GameEventType.GameEventLoginAppleStart, FromLogin);
        Account.BindApple(
            isBound => EndLogin(isBound, GameEventType.GameEventLoginAppleFinish, GameEventType.GameEventLoginAppleFailure,
                "&key.UI_Apple_accesstoken_ru_pwchange_text"),
            () =>
            {
                // No callback of the login screen runs on this path, so the circle must be hidden
                // here.
                WaitingManager.Instance.CloseWindow();
                DIZE.SendGameEvent(GameEventType.GameEventLoginAppleFailure, FromLogin);
            });
    }

    /// <summary>
    /// Closes the window before calling back, because the callbacks may open windows of their own:
    /// a question about an old save, or the notice with failureText. That text is still a key here,
    /// not a translated string.
    /// </summary>
    void EndLogin(bool isBound, GameEventType finish, GameEventType failure, string failureText)
    {
        OnCloseClick();
        DIZE.SendGameEvent(isBound ? finish : failure, FromLogin);
        if (isBound)
            onLoginSuccess?.Invoke();
        else
            onLoginFail?.Invoke(failureText);
    }

    // ---- from the settings

    void OnFacebookClick_InGame()
    {
        if (Account.HasBindFacebook())
        {
            AskToDisconnect("&key.UI_login_fb_logout_confirm_msg", Account.LogoutWithFacebook, "Facebook logout success !",
                "&key.UI_login_fb_logout_failed_msg", OnCloseClick);
            return;
        }
        // The other window takes over the whole Facebook sign-in, so this one closes first and
        // shows no circle.
        OnCloseClick();
        FBLoginFirstController.Open("settings");
    }

    void OnAppleClick_InGame()
    {
        if (Account.HasBindApple())
        {
            AskToDisconnect("&key.UI_login_apple_logout_confirm_msg", Account.LogoutWithApple, "Apple logout success !",
                "&key.UI_login_apple_logout_failed_msg", OnCloseClick);
            return;
        }
        WaitingManager.Instance.OpenWindow(LongestWait, 0);
        DIZE.SendGameEvent(GameEventType.GameEventLoginAppleStart, FromSettings);
        Account.BindApple(
            isBound =>
            {
                // Comes first for both results; unlike at the login, nobody else would hide the
                // circle.
                WaitingManager.Instance.CloseWindow();
                // A refusal leaves the window open under the notice, so the player can try again.
                if (isBound)
                    OnCloseClick();
                DIZE.SendGameEvent(
                    isBound ? GameEventType.GameEventLoginAppleFinish : GameEventType.GameEventLoginAppleFailure, FromSettings);
                if (!isBound)
                    NoticeController.Tell("&key.UI_bind_Apple_fail_authen_error_text", hasCloseButton: true);
            },
            () =>
            {
                // A broken-off sign-in is logged as a failure, but the player gets no notice.
                WaitingManager.Instance.CloseWindow();
                DIZE.SendGameEvent(GameEventType.GameEventLoginAppleFailure, FromSettings);
            });
    }

    /// <param name="logout">Disconnects and tells whether it could.</param>
    /// <param name="success">For the log; <paramref name="question"/> and <paramref name="failure"/> are keys of texts.</param>
    internal static void AskToDisconnect(string question, Action<Action<bool>> logout, string success, string failure,
        Action? ended = null) => Questions.Tell(new NoticeUIData
        {
            DescString = Text(question),
            HasCloseButton = false,
            HasCancelButton = true,
            NoTweenClose = true,
            OKCallback = () =>
            {
                // Starts only after the player has confirmed; until then nothing is disconnected.
                WaitingManager.Instance.OpenWindow(LongestWait, 0);
                logout(isOut =>
                {
                    WaitingManager.Instance.CloseWindow();
                    if (isOut)
                    {
                        // Runs on success only. This window passes OnCloseClick; a caller with
                        // nothing to close leaves it null.
                        ended?.Invoke();
                        DebugUtil.Log(success);
                    }
                    else
                        NoticeController.Tell(failure);
                });
            },
        });

    static string Text(string key) => LocalizationManager.Instance.GetLocalizedString(key);
}
