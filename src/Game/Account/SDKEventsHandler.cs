/*
 * Subscribes to its events once, in OnCreated, and then reacts: many are only passed on as game
 * events, others open a notice whose callback may restart the game or open a page. The choice
 * between two saves is polled in OnUpdate instead, because a conflict can arise before any window
 * may be shown. Download events share the set withoutRoom: a full disk puts a name in, a finished
 * download takes it out.
 */
namespace Dwellory;

/// <summary>
/// Hears what accounts, save, version check and downloads tell, and turns it into questions to the player, restarts and
/// reports for the developers. It stands before the launch begins and stays.
/// </summary>
public sealed class SDKEventsHandler : Component
{
    // The downloads that found the disk full, and have not come since.
    readonly HashSet<string> withoutRoom = [];

    protected override void OnCreated()
    {
        Node.GetOrAdd<FullDisk>();
        this.Listen<AccountLoginOtherDeviceEvent>(_ => OnLoginOtherDevice());
        this.Listen<ProfileReplacedEvent>(OnProfileReplaced);
        Report<ProfileFetchedEvent>(GameEventType.GameEventGetProfileFinish);
        Report<ProfileCreatedEvent>(GameEventType.GameEventCreateProfileSuccess);
        this.Listen<ProfileResolvedEvent>(choice => DIZE.SendGameEvent(GameEventType.GameEventResolveProfile, choice.server.ToString()));
        this.Listen<CheckUpdateEvent>(OnCheckUpdate);
        this.Listen<DownloadFileEvent>(OnDownload);
        this.Listen<DeepLinkEvent>(DeepLinkModel.Instance.OnWorking);
        this.Listen<FirebaseInstanceIdReceived>(message => GameNetConnection.Instance.BindFirebase(message.FirebaseInstanceId));
        Report<ReauthFacebookDataAccessPopEvent>(GameEventType.GameEventReauthFacebookDataAccessPop);
        Report<ReauthFacebookDataAccessSuccessEvent>(GameEventType.GameEventReauthFacebookDataAccessSuccess);
        Report<ReauthFacebookDataAccessFailureEvent>(GameEventType.GameEventReauthFacebookDataAccessFailure);
        this.Listen<ReauthFacebookAccessTokenComfirmEvent>(_ => AskToSignInAgain());
        Report<ReauthFacebookAccessTokenPopEvent>(GameEventType.GameEventReauthFacebookAccessTokenPop);
        Report<ReauthFacebookAccessTokenSuccessEvent>(GameEventType.GameEventReauthFacebookAccessTokenSuccess);
        Report<ReauthFacebookAccessTokenFailureEvent>(GameEventType.GameEventReauthFacebookAccessTokenFailure);
        this.Listen<AssetCheckClearEvent>(_ => UIRoot.Instance.Node.DestroyNow()); // a launch that has just begun must not begin
        this.Listen<ConfirmWindowEvent>(message => Questions.Tell(new NoticeUIData { DescString = message.message, Holds = message.holds }));
    }

    /// <summary>
    /// Passes on only that T happened and drops its content; events whose content matters get their
    /// own listener in OnCreated.
    /// </summary>
    void Report<T>(GameEventType type) where T : Subject<T>, new() => this.Listen<T>(_ => DIZE.SendGameEvent(type));

    // ---- save and account

    /// <summary>
    /// Asks which of two games goes on, as soon as there is somebody to ask: at the login at the earliest, but not on the way home,
    /// which would lie over the question.
    /// </summary>
    protected override void OnUpdate(float seconds)
    {
        // This runs again while the conflict is pending, so the checks for the two open windows
        // keep the question from being opened twice.
        var save = StorageManager.Instance;
        if (save.Conflict is not { } copy || SceneFsm.mInstance.GetCurrSceneType() < SceneType.Login
            || !UIRoot.Instance.IsFree || UIManager.Instance.GetOpenWindow<UILoginController>() is { IsGoingHome: true }
            || UIManager.Instance.GetOpenWindow<ChooseProgressController>() is not null
            || UIManager.Instance.GetOpenWindow<ConvertProfileController>() is not null)
            return;
        // Without progress there is nothing to choose between, so the server's save is taken
        // silently; only if that returns false does the question open.
        if (!save.HasProgress && save.ResolveProfileConfict(copy, useServer: true))
            return;
        WaitingManager.Instance.CloseWindow();
        UIManager.Instance.OpenWindow<ChooseProgressController>()?.SetData(copy);
    }

    /// <summary>
    /// The flag goes up before the notice opens and comes down in its callback. OnUpdate doesn't
    /// read it, but asks UIManager for the window itself.
    /// </summary>
    static void OnLoginOtherDevice()
    {
        ChooseProgressController.IsOpenWindow = true;
        NoticeController.TellAndRestart(
            "&key.UI_errmsg_duplicate_login_native", static () => ChooseProgressController.IsOpenWindow = false);
    }

    static void OnProfileReplaced(ProfileReplacedEvent replaced)
    {
        GameGuideManager.Instance.OnGuideEnded();
        DIZE.SendGameEvent(GameEventType.GameEventChooseProfileForce);
        var text = replaced.wasLost ? "&key.UI_profile_restored_desc" : "&key.UI_profile_force_use_server_profile_desc";
        // From the world on, a cleared save restarts the game without a word; otherwise the player
        // is told first. Before that nothing restarts, and only a lost save is mentioned. The last
        // else belongs to the outer if, as the inner one has its own.
        if (SceneFsm.mInstance.GetCurrSceneType() >= SceneType.World)
            if (replaced.clear)
                GameMain.App.Restart();
            else
                NoticeController.TellAndRestart(text);
        else if (replaced.wasLost)
            NoticeController.Tell(text);
    }

    static void AskToSignInAgain() => NoticeController.Tell("&key.UI_fb_accesstoken_ru_pwchange_text", static () =>
    {
        Stage.Store.Set(AccountManager.ReauthKey, 1);
        GameMain.App.Restart();
    });

    // ---- versions and downloads

    static void OnCheckUpdate(CheckUpdateEvent check)
    {
        if (check.checkUpdateEventType != CheckUpdateEvent.CheckUpdateEventType.CHECK_UPDATE_EVENT_TYPE_FINISH)
            return;
        DIZE.SendGameEvent(GameEventType.GameEventCheckUpdateFinish, check.updateResult.ToString());
        if (check.updateResult == AppUpdateResult.Newest)
            return;
        // Only a suggested update gets a close button. Any other result that comes this far has
        // none, and OK is set not to close the notice.
        Questions.Tell(new NoticeUIData
        {
            DescString = LocalizationManager.Instance.GetLocalizedString("&key.UI_update_app_desc_text"),
            HasCloseButton = check.updateResult == AppUpdateResult.Suggested,
            IsOkNotClose = true,
            NoTweenClose = true,
            OKCallback = () =>
            {
                Machine.OpenPage(ConfigurationController.Instance.UPDATE_URL);
                DIZE.SendGameEvent(GameEventType.GameEventCheckUpdateOpenStore);
            },
        });
    }

    void OnDownload(DownloadFileEvent download)
    {
        switch (download.stage)
        {
            case "finish":
                withoutRoom.Remove(download.name);
                DIZE.SendGameEvent(
                    GameEventType.GameEventDownloadFinish, download.name, download.bytesDownloaded.ToString(), download.data);
                // Calls under one name are gathered, so a burst of finished files leads to one
                // look at the resources, not one each.
                DelayAction.Debounce("DownloadFinish", 1000, LookForNewResources);
                break;
            case "DiskFullException":
                // A set counts a file once, however often it fails. If a and b find the disk full,
                // the notice's condition stays true after a finishes and turns false when b does.
                withoutRoom.Add(download.name);
                NoticeController.Tell("&key.UI_storagefull_notice_text", hasCloseButton: true, holds: () => withoutRoom.Count > 0);
                break;
        }
    }

    static void LookForNewResources()
    {
        // Both models check their resources before the event goes out, so its listeners run after
        // those checks.
        ActivityModel.Instance.CheckActivityResState();
        SaleModel.Instance.CheckActivityResState();
        EventDispatcher.Instance.DispatchEvent(new DownloadFinishEvent());
    }
}
