namespace Dwellory;

/// <summary>
/// The player's first screen: play, or sign in first. After the login, and without one too, the same screen loads what the
/// home needs and goes there.
/// </summary>
public sealed partial class UILoginController : UIWindow
{
    public const string Path = "UILogin/UILogin";

    const float LongestLogin = 30; // seconds
    const string SignInFailed = "&key.UI_bind_fb_fail_authen_error_text";

    Button play = null!;
    Node facebook = null!;
    Node buttons = null!;
    bool isSocketStarted;

    static AccountManager Account => AccountManager.Instance;

    /// <summary>The login has ended, with the server or without it.</summary>
    public bool IsGoingHome { get; private set; }

    protected override void PrivateAwake()
    {
        isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
        Node.GetOrAdd<QuitQuestion>();
        buttons = this.Part("ButtonGroup");
        play = this.Bind("ButtonGroup/PlayButton", OnClickPlayButton);
        var social = this.Bind("ButtonGroup/FacebookButton", OnClickFacebookButton);
        facebook = social.Node;
        var saveProgress = this.Bind("ButtonGroup/SaveProgressButton", OnClickSaveProgressButton);
        saveProgress.Node.Active = false;
        this.Part("EnterAssetCheck").GetOrAdd<EnterAssetCheck>();
        var debug = this.Bind("EnterAssetCheck/GMButton", () => UIManager.Instance.OpenWindow<DebugUiController>());
        debug.Node.Active = ConfigurationController.Instance.version != VersionStatus.RELEASE && !UIRoot.Instance.CloseDebug;
        this.ListenWhileShown<LoginStateChangedEvent>(OnLoginStateChanged);
        FindLoadingParts();
        if (DeviceHelper.IsTablet)
            buttons.SetScale(0.85f);
    }

    protected override void OnStarted()
    {
        GameMain.App.InitStorage();
        DIZE.SendGameEvent(GameEventType.GameEventEnterLoginScreen);
        Quenlo.AudioManager.StopAllMusic();
    }

    protected override void OnOpenWindow(object[] objs)
    {
        OnLoginStateChanged(null);
        ShowButtons(true);
        play.Enabled = true;
        IsGoingHome = false;
        // A question about two games that stood at home would lie under this screen: it is asked again, on top.
        UIManager.Instance.GetOpenWindow<ChooseProgressController>()?.Close();
        Greet();
    }

    /// <summary>Offers the social network to those who are not connected yet, where there is one.</summary>
    public void OnLoginStateChanged(BaseEvent? _) => facebook.Active = SDK.GetInstance().loginService is not null && !Account.HasBindFacebook();

    /// <summary>Tansy is glad to see the player.</summary>
    void Greet()
    {
        var tansy = this.Part<Figure>("Appear");
        tansy.Play("happy", loop: false);
        tansy.PlayNext("happy", loop: false);
        tansy.PlayNext("happy", loop: false);
        tansy.PlayNext("stand");
    }

    // ---- buttons

    void OnClickPlayButton()
    {
        play.Enabled = false;
        WaitingManager.Instance.OpenWindow(LongestLogin, 0.5f);
        DIZE.SendGameEvent(GameEventType.GameEventLoginTapPlay);
        WhenAccountRests(() => Account.Login(OnAnswer, OfferButtons));

        void OnAnswer(bool hasLogin)
        {
            StartSocket();
            if (hasLogin)
                OnLoginSuccess();
            else
                OnGuessLoginFail();
        }
    }

    void OnClickFacebookButton()
    {
        WaitingManager.Instance.OpenWindow(LongestLogin, 0);
        DIZE.SendGameEvent(GameEventType.GameEventLoginTapFacebook);
        WhenAccountRests(() => Account.BindFacebook(
            isBound =>
            {
                if (isBound)
                    OnLoginSuccess();
                else
                    OnPlatformLoginFail(SignInFailed);
            },
            OfferButtons));
    }

    /// <summary>The launch may have begun to renew an old login.</summary>
    void WhenAccountRests(Action login) => Run(async () =>
    {
        var latest = Time.RealNow + LongestLogin;
        await Wait.Until(() => !Account.IsBusy || Time.RealNow > latest);
        login();
    });

    /// <summary>Whoever breaks off a sign-in, or is refused, can choose again.</summary>
    void OfferButtons()
    {
        WaitingManager.Instance.CloseWindow();
        play.Enabled = true;
    }

    void OnClickSaveProgressButton() =>
        UIManager.Instance.OpenWindow<UISaveYourProgressController>()?.InitFromLogin(OnLoginSuccess, OnPlatformLoginFail);

    // ---- after the login

    void OnLoginSuccess()
    {
        StartSocket();
        if (AsksAboutOldSave())
            return;
        IsGoingHome = true;
        DIZE.SendGameEvent(GameEventType.GameEventConnectSeverSuccess);
        SDK.GetInstance().dataProvider?.TrackEvent("social_login", 0, "{}");
        SDK.GetInstance().firebase?.TrackEvent("social_login", 0, "{}");
        facebook.Active = false;
        GameNetConnection.Instance.RequestInitData(
            _ =>
            {
                WaitingManager.Instance.CloseWindow();
                LoadGameResource();
            },
            waitLoading: false);
        GameNetConnection.Instance.RequestHomeNewsBackground();
        ActivityModel.Instance.RequestActivityInfosFromServer();
        SaleModel.Instance.RequestActivityInfosFromServer();
    }

    /// <summary>The game goes on without a server.</summary>
    void OnGuessLoginFail()
    {
        if (DeleteStoryModel.Instance.OpenIfDue(OnClickPlayButton))
            return;
        if (ConvertProfileManager.Instance.OpenIfDue(OnClickPlayButton))
        {
            play.Enabled = true;
            return;
        }
        IsGoingHome = true;
        if (StorageManager.Instance.IsLost)
            StorageManager.TellLoss();
        GameNetConnection.Instance.FakeInitData();
        DIZE.SendGameEvent(GameEventType.GameEventConnectSeverFail);
        LoadGameResource();
        WaitingManager.Instance.CloseWindow();
    }

    void OnPlatformLoginFail(string errorInfo)
    {
        OfferButtons();
        if (AsksAboutOldSave())
            return;
        DIZE.SendGameEvent(GameEventType.GameEventLoginFacebookFailed, Account.LastErrorMessage);
        NoticeController.Tell(errorInfo, hasCloseButton: true);
    }

    /// <summary>True when a window has opened about a save that is gone or must be converted; its button goes on.</summary>
    bool AsksAboutOldSave() => DeleteStoryModel.Instance.OpenIfDue(OnClickFacebookButton)
        || ConvertProfileManager.Instance.OpenIfDue(OnClickPlayButton);

    void StartSocket()
    {
        if (isSocketStarted)
            return;
        isSocketStarted = true;
        GameMain.App.InitSocket();
    }
}

public sealed class LoginStateChangedEvent() : BaseEvent("LOGIN_STATE_CHANGED");
