/*
 * Runs the settings window: its buttons flip the two audio switches or lead on to other windows.
 * PrivateAwake finds the parts of the template, binds the buttons and connects the red points;
 * OnOpenWindow then fills in what can differ from one opening to the next, such as the account,
 * the version and the news count. The switches have no copy here: handlers write to
 * CommonSetModel, and ShowSwitches reads it back. Handlers that lead to another window differ in
 * whether they close this one first.
 */
namespace Dwellory;

/// <summary>The settings: music and sounds, and the ways to name, news, letters, friends and help.</summary>
public sealed class CommonSetController : UIWindow
{
    public const string Path = "UICommon/CommonSet";

    Node musicOff = null!;
    Node soundOff = null!;
    Node connected = null!;
    Button facebook = null!;
    LocalizeTextLabel newsCount = null!;
    LocalizeTextLabel version = null!;
    LocalizeTextLabel userId = null!;

    static CommonSetModel Model => CommonSetModel.Instance;

    /// <summary>
    /// The parts are looked up by their path in the template, so renaming a node there means
    /// changing it here. newsCount has to be found before it is handed to its red point, and both
    /// switch nodes before ShowSwitches.
    /// </summary>
    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.ReverseChange;
        CurrentUIType.UIForms_Type = UIFormType.PopUp;

        musicOff = this.Part("CommonSet/ButtonObject/ButtonMusic/sp2");
        soundOff = this.Part("CommonSet/ButtonObject/ButtonSound/sp2");
        connected = this.Part("CommonSet/FBButton/Image/checked");
        newsCount = this.Part<LocalizeTextLabel>("CommonSet/HomeNewsButton/Image/Reminder/QuantityText");
        version = this.Part<LocalizeTextLabel>("CommonSet/Text/Version");
        userId = this.Part<LocalizeTextLabel>("CommonSet/Text/UserID");

        this.Bind("CommonSet/bt/CloseButton", () => CloseWindowWithinUIMgr(false));
        this.Bind("CommonSet/ButtonObject/ButtonMusic", OnMusicClicked);
        this.Bind("CommonSet/ButtonObject/ButtonSound", OnSoundClicked);
        this.Bind("CommonSet/ButtonObject/ButtonRename", static () => UIManager.Instance.OpenWindow(UiRenameController.Path));
        this.Bind("CommonSet/ButtonObject/ButtonMultilingual", static () => { }); // one language so far: the template hides it
        this.Bind("CommonSet/ButtonObject/ButtonDailyBonus", OnDay7BonusClicked);
        facebook = this.Bind("CommonSet/FBButton", OnFacebookClicked);
        // Bound but hidden at once, so OnBtnSaveProgress can't be reached by a tap unless
        // something activates the node.
        this.Bind("CommonSet/SaveProgressButton", OnBtnSaveProgress).Node.Active = false;
        this.Bind("CommonSet/HomeNewsButton", OnBtnHomeNews);
        this.Bind("CommonSet/ContactButton", OnContactUsClicked);
        this.Bind("CommonSet/MailButton", OnMailClicked);

        this.Part<RedPointController>("CommonSet/HomeNewsButton/Image/Reminder").SetData("menu.homenews", newsCount);
        this.Part<RedPointController>("CommonSet/ContactButton/Image/Reminder").SetData("menu.contact_us");
        this.Part<RedPointController>("CommonSet/MailButton/RedPoint").SetData("menu.mailbox");
        ShowSwitches();
    }

    protected override void OnOpenWindow(object[] objs)
    {
        // Without a stored record the id falls back to 0, and the label still gets a text.
        var player = StorageManager.Instance.GetStorage<StorageCommon>()?.PlayerId ?? 0;
        userId.SetText(LocalizationManager.Instance.GetLocalizedString("&key.UI_setting_user_id") + " " + Utils.PlayerIdToString(player));
        version.SetText(VersionManager.Instance.GetResDesplayVersion());
        var isBound = AccountManager.Instance.HasBindFacebook();
        facebook.Enabled = !isBound;
        connected.Active = isBound;
        this.Part<Label>("CommonSet/FBButton/Text").Key = isBound ? "&key.UI_button_connected" : "&key.UI_setting_neighbours";
        // Passed as a string, the count skips Utils.FormatNumber, which the int overload of
        // SetText would apply.
        newsCount.SetText(GameMain.App.ModuleMgr.FindModule<ServerPushModule>().GetNewNoticesCount().ToString());
        DIZE.SendGameEvent(GameEventType.GameEventSettingsOpen);
    }

    /// <summary>
    /// The flags mean "closed", so a node shows while its sound is off: MusicClose true makes
    /// musicOff visible.
    /// </summary>
    void ShowSwitches()
    {
        musicOff.Active = Model.MusicClose;
        soundOff.Active = Model.SoundClose;
    }

    void OnMusicClicked()
    {
        // The model's setter changes the save and AudioManager together, so nothing else has to be
        // told.
        Model.MusicClose = !Model.MusicClose;
        ShowSwitches();
    }

    void OnSoundClicked()
    {
        Model.SoundClose = !Model.SoundClose;
        // The button's own click came while sounds were off.
        if (!Model.SoundClose)
            AudioManager.PlaySound("sfx_button_s");
        ShowSwitches();
    }

    void OnDay7BonusClicked()
    {
        GameMain.App.WorldGuideBIMgr.SendBIOnce(GameEventType.GameEventDaiyBonusTap);
        Day7BonusModel.Instance.OpenDay7BonusWithCheck(showFailMessage: true, checkClaim: false);
        Close();
    }

    /// <summary>
    /// A bound account gets the question about logging out, and this window stays open; an unbound
    /// one closes it and goes to the login.
    /// </summary>
    void OnFacebookClicked()
    {
        // The account may have been bound while the window was open.
        if (AccountManager.Instance.HasBindFacebook())
        {
            UISaveYourProgressController.AskToDisconnect(
                "&key.UI_facebook_logout_confirm_msg", AccountManager.Instance.LogoutWithFacebook, "Facebook logout success !",
                "&key.UI_facebook_logout_failed_msg");
            return;
        }
        Close();
        FBLoginFirstController.Open("settings");
    }

    void OnBtnSaveProgress() => UIManager.Instance.OpenWindow<UISaveYourProgressController>()?.InitInGame();

    /// <summary>
    /// The news list opens only from the request's callback, and the settings stay open beneath it.
    /// </summary>
    void OnBtnHomeNews() =>
        GameNetConnection.Instance.RequestHomeNews(static () => UIManager.Instance.OpenWindow<UIHomeNewsListController>());

    void OnContactUsClicked()
    {
        Close();
        UIManager.Instance.OpenWindow<ContactUsController>()?.SetData("setting");
    }

    void OnMailClicked()
    {
        Close();
        UIManager.Instance.OpenWindow<FBMailBoxController>();
    }
}
