/*
 * Shows the save of this device beside the one the server holds and carries out the player's
 * choice. Look asks StorageManager for the conflict afresh and passes on its profile, both to fill
 * the window and again after a button is pressed, so the choice acts on a current profile rather
 * than the one displayed. Taking the server's save resolves the conflict at once; keeping the
 * local one first replaces the server's data, then looks again, resolves and restarts.
 */
namespace Dwellory;

/// <summary>Two devices have gone on with the same game: the player says which one counts.</summary>
public sealed class ChooseProgressController : UIWindow
{
    public const string Path = "UICommon/ChooseProgress";

    Side local = null!, server = null!;
    /// <summary>
    /// Shared by both buttons: the first press locks them, and only an unreadable server save
    /// unlocks them again.
    /// </summary>
    bool isChosen;

    /// <summary>The choice is open; the back key does nothing meanwhile.</summary>
    public static bool IsOpenWindow
    {
        get => RunningGame.Current.IsChoosingProgress;
        set => RunningGame.Current.IsChoosingProgress = value;
    }

    /// <summary>
    /// Both stay null until the first Look has come back and SetData has run.
    /// </summary>
    public ChooseProgressData LocalData { get; private set; } = null!;
    public ChooseProgressData ServerData { get; private set; } = null!;

    protected override void PrivateAwake()
    {
        mClearExcept = true;
        isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
        // Progress2 is the local side and Progress1 the server's; swapping them would put each
        // save above the other one's button.
        local = new Side(this.Part("ChooseProgress/Progress2"));
        server = new Side(this.Part("ChooseProgress/Progress1"));
        this.Bind(local.Button, ChooseLocal);
        this.Bind(server.Button, ChooseServer);
        IsOpenWindow = true;
    }

    protected override void OnStarted()
    {
        DIZE.SendGameEvent(GameEventType.GameEventChooseProfilePop);
        Look(SetData);
    }

    protected override void OnCloseWindow(bool destroy) => IsOpenWindow = false;

    /// <summary>Shows the game of this device and the one that the server holds.</summary>
    public void SetData(Profile profile)
    {
        // An unreadable save does not stop the window: ChooseProgressData logs it and shows map 1,
        // level 1.
        LocalData = new ChooseProgressData(StorageManager.Instance.ToJson());
        ServerData = new ChooseProgressData(profile.Json);
        local.Show(LocalData);
        server.Show(ServerData);
    }

    /// <summary>The other computer may go on while the question stands: what counts is what the server holds by now.</summary>
    void Look(Action<Profile> then) => StorageManager.Instance.LookAtConflict(() =>
    {
        // The answer may come after the window has closed or the conflict has gone; the callback
        // is then not called.
        if (StorageManager.Instance.Conflict is { } profile && this.Alive())
            then(profile);
    });

    void ChooseServer() => Choose("Server", profile =>
    {
        if (StorageManager.Instance.ResolveProfileConfict(profile, useServer: true))
            End();
        else
            server.Button.Interactable = isChosen = false; // what the server holds is unreadable
    });

    /// <summary>
    /// The profile from the first Look is ignored, because the replacement makes it out of date;
    /// the inner Look gets the one to resolve with.
    /// </summary>
    void ChooseLocal() => Choose("Local", _ => GameNetConnection.Instance.RequestReplacePlayerData(() => Look(profile =>
    {
        StorageManager.Instance.ResolveProfileConfict(profile, useServer: false);
        End();
        NoticeController.TellAndRestart("&key.UI_profile_force_use_local_profile_desc");
    })));

    void Choose(string side, Action<Profile> resolve)
    {
        if (isChosen)
            return;
        // Set before the lookup, so a second press while the answer is on its way does nothing.
        isChosen = true;
        DIZE.SendGameEvent(GameEventType.GameEventChooseProfileSelect, side);
        Look(resolve);
    }

    void End()
    {
        isChosen = true;
        Close();
        GameGuideManager.Instance.OnGuideEnded();
    }

    /// <summary>One of the two games.</summary>
    sealed class Side(Node node)
    {
        readonly LocalizeTextLabel level = node.Part<LocalizeTextLabel>("Level");
        readonly LocalizeTextLabel time = node.Part<LocalizeTextLabel>("Time");
        readonly LocalizeTextLabel homeLevel = node.Part<LocalizeTextLabel>("HomeLevel/HomeLevel/LevelText");
        readonly LocalizeTextLabel homeExp = node.Part<LocalizeTextLabel>("HomeLevel/Textcontent/Text");

        public Button Button { get; } = node.Part<Button>("Button");

        public void Show(ChooseProgressData data)
        {
            var texts = LocalizationManager.Instance;
            var map = texts.GetLocalizedString(Config.Worlds.GetWorldMapConfig(data.MapIndex)?.NameKey);
            level.SetText($"{map} {texts.GetLocalizedString("&key.UI_common_text_LevelLabel")} {LevelIds.NameOf(data.Level)}");
            time.SetText(Utils.GetTimeStampDateString(data.Time, "yyyy-MM-dd HH:mm:ss"));
            homeLevel.SetText(data.HomeLevel);
            // Both numbers count within the level. If level 1 ends at 100 in total and level 2 at
            // 250, a level 2 player with 180 sees 80 / 150.
            homeExp.SetText($"{data.HomeExp} / {data.HomeNeedExp}");
        }
    }
}
