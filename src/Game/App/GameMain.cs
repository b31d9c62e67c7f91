namespace Dwellory;

/// <summary>
/// The game's entry. It sets up what must stand before the first screen, hears when the window is hidden or closed, and
/// holds the <see cref="GameApp"/>, which the launch screen makes.
/// </summary>
public sealed class GameMain : Component
{
    static GameMain? m_OnlyInstance;

    /// <summary>The running game with its managers. There is none until the launch screen has made it.</summary>
    public static GameApp App
    {
        get => RunningGame.Current.App;
        set => RunningGame.Current.App = value;
    }

    /// <summary>The launch is over and the login screen has come.</summary>
    public static bool InitFinished
    {
        get => RunningGame.Current.IsLaunched;
        set => RunningGame.Current.IsLaunched = value;
    }

    /// <summary>How the device is held, as <see cref="TorvikNativeBridge.GetScreenOrientation"/> tells it.</summary>
    public int DeviceOrientation { get; set; }

    /// <summary>Puts the game on the stage. The stage's store and clock are ready by then.</summary>
    /// <param name="launch">What happens on the launch screen in place of the launch.</param>
    public static GameMain Start(Func<Task>? launch = null)
    {
        if (!m_OnlyInstance.Alive())
            Surroundings.Current.Game = new(launch);
        return Stage.Root.AddChild("GameMain").Add<GameMain>();
    }

    protected override void OnCreated()
    {
        if (m_OnlyInstance.Alive())
        {
            Node.Destroy();
            return;
        }
        m_OnlyInstance = this;
        OnLoad();
    }

    void OnLoad()
    {
        Stage.Assets = new GameAssets();
        (TableLog.Error, TableLog.Debug) = (Log.Error, static text => DebugUtil.LogError(text));
        Config.Locales.TextsRead += GameTextUtils.PickupLocale;
        Config.Locales.IsSo = Situations.IsSo;
        Looks.Load(FilePathTools.BuiltInPath);
        Texts.Resolve = LocalizationManager.Instance.GetLocalizedString;
        InputField.Refused = static () =>
            TipTextNoticeController.Show(LocalizationManager.Instance.GetLocalizedString("&key.UI_letter_refused"), timeOut: 2);
        Button.PlaySound = static name => AudioManager.PlaySound(name switch
        {
            "click" => "sfx_button_s",
            "refused" => "sfx_button_off",
            _ => name,
        });
        Stage.LowMemory += OnLowMemory;
        Stage.Paused += OnPaused;
        Stage.Quitting += OnQuitting;
        Node.AddChild("ObjectPoolRoot");
        Node.Add<DIZE>();
        Node.Add<SituationWatch>();
        QualityManager.MatchQuality();
        // Services need the player's folder. Without it the game only tells what is in its way.
        if (RunningGame.Current.Launch is null)
            SDK.GetInstance().Initialize(QualityManager.IsSDTexture);
        IServerClient.Current = APIManager.Instance;
        Node.Add<SDKEventsHandler>();
        GameRoot.Create();
        SceneFsm.mInstance.InitState();
    }

    protected override void OnStarted()
    {
        if (DeviceHelper.HasNotch)
            Run(WatchOrientation);
        Run(ReportLaunch);
    }

    protected override void OnUpdate(float seconds) => App?.Update(seconds);

    async Task WatchOrientation()
    {
        while (true)
        {
            if (TorvikNativeBridge.GetScreenOrientation() is var orientation && orientation != DeviceOrientation)
            {
                DeviceOrientation = orientation;
                EventDispatcher.Instance.DispatchEvent(new ScreenOrientationChangedEvent());
            }
            await Wait.Frame;
        }
    }

    // The first frames are the busiest.
    static async Task ReportLaunch()
    {
        for (var i = 0; i < 8; i++)
            await Wait.EndOfFrame;
        DIZE.SendGameEvent(GameEventType.GameEventLaunchApp);
    }

    static void OnPaused(bool paused)
    {
        if (paused)
        {
            AdLogicManager.Instance.RecordBackgroundTime();
            NotificationManager.Instance.PushLocalNotifications();
            Stage.Store.Flush();
            return;
        }
        // Under a sheet the player is not back in the game yet.
        if (SceneFsm.mInstance.GetCurrSceneType() is >= SceneType.CG and not SceneType.Game && Sheet.Shown is null)
            AdLogicManager.Instance.TryShowInterstitial(InterstitialEnumeration.E_Background);
        UIRoot.Instance.RemoveTouchBlock();
        NotificationManager.Instance.ClearNotifications();
    }

    // Whatever becomes of the reminders, others still have to save.
    static void OnQuitting() => Guard.Call(NotificationManager.Instance.PushLocalNotifications);

    static void OnLowMemory() => ResourcesManager.Instance.UnLoadAllCache();
}
