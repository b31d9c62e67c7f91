using static Dwellory.Tables.ConstDefine;

namespace Dwellory;

/// <summary>The wheel's window: opening and closing, the bet, the counters and the top player.</summary>
public sealed partial class UISpinController : UIWindow
{
    public const string Path = "Spin/UISpin";

    const string BetButton = "SpinMain/MainGroup/BetGroup/BetButton";

    readonly CloseLock closeLock = new();
    WheelComponent wheel = null!;
    UISpinButton spinButton = null!;
    UISpinEnergyBar energyBar = null!;
    ShieldGroupController shields = null!;
    ResourceCounter coins = null!, diamonds = null!;
    Button backButton = null!, betButton = null!;

    /// <summary>The window while it shows.</summary>
    public static UISpinController? Shown => UIManager.Instance.GetOpenWindow<UISpinController>();

    /// <summary>A spin runs: from the start of the wheel until its prize shows, or until its visit or steal sets out.</summary>
    public bool IsSpinning { get; private set; }

    /// <summary>False while a prize is on its way.</summary>
    public bool CanCloseSpin => closeLock.IsFree;

    /// <summary>Where prizes show and set out from.</summary>
    public Node EffectStart => this.Part("SpinMain/EffectStart");

    static SpinModule Module => SpinModule.Instance;
    static SpinManager Manager => GameMain.App.SpinMgr;

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.HideOther;
        wheel = this.Part<WheelComponent>("SpinMain/MainGroup/MainBodyGroup");
        this.Part<WheelLights>("SpinMain/MainGroup/WheelFront").Watch(wheel);
        spinButton = this.Part<UISpinButton>("SpinMain/MainGroup/SpinGroup/SpinButton");
        energyBar = this.Part<UISpinEnergyBar>("SpinMain/MainGroup/ScheduleSlider");
        shields = this.Part<ShieldGroupController>("SpinMain/ShieldGroup");
        coins = this.Part<ResourceCounter>("SpinMain/HomeCoinNum/BgImage");
        diamonds = this.Part<ResourceCounter>("SpinMain/DiamondNum/BgImage");
        this.Part<PrizeLight>(DiamondNumber + "/PrizeLight");
        backButton = this.Bind("ReturnGroup/ReturnButton", OnBtnClose);
        backButton.OnRefused(this, () => Say("&key.UI_spin_stop_first"));
        betButton = this.Bind(BetButton, OnBtnBet);
        this.AllowGuide(OnGuideSpinOnce);
        this.AllowGuide(OnBtnBetGuide);
        this.Follow(ShowActivities);
        this.Follow(() => UpdateStatus(null));
        this.ListenWhileShown<UpdateTopPlayerEvent>(_ => UpdateTopPlayer());
        this.ListenWhileShown<UpdateShieldEvent>(UpdateDefense);
        this.ListenWhileShown<ScreenOrientationChangedEvent>(_ => AvoidNotch());
    }

    protected override void OnOpenWindow(object[] objs)
    {
        foreach (var number in (string[])[EnergyNumber, DiamondNumber])
            this.Part(number).Active = false;
        backButton.Node.Active = !Module.IsGuided;
        betButton.Interactable = !Module.IsGuided;
        wheel.Init();
        spinButton.SetData(this);
        energyBar.InitEnergyBar();
        shields.InitNormalState();
        ShowBet($"Bet_x{Module.SpinBet}_normal");
        InitActivity();
        AvoidNotch();
        UpdateTopPlayer();
        if (Module.TopPlayerInfo is null)
            Manager.RequestTopPlayerInfo();
        Manager.PlayBgMusic();
        Run(HideMap);

        // The tap that has opened the window must not reach it.
        UIRoot.Instance.AddTouchBlock(this);
        Tween.Later(0.1f, UIRoot.Instance.RemoveTouchBlock, ignoreTimeScale: true);

        if (Module is { OwesTrip: true, IsTripPutOff: false })
            Run(MakeOwedTrip);
        else
            CheckSpinGuide();
    }

    /// <summary>Once the window has faded in, nothing of the map shows: it needn't be drawn until the window goes.</summary>
    static async Task HideMap()
    {
        var camera = SceneRoot.Instance.mSceneCamera;
        try
        {
            await Wait.RealSeconds(0.3f);
            camera.Enabled = false;
            await Wait.Until(static () => false);
        }
        finally
        {
            camera.Enabled = true;
        }
    }

    protected override void OnReloadWindow() => OnOpenWindow([]);

    protected override void OnCloseWindow(bool destroy)
    {
        EndFlows();
        // Auto-spin goes on after a visit or a steal, and after nothing else.
        if (!isSettingOut)
            StopSpinWheel();
        Module.Clear();
        Module.IsTripPutOff = false;
        DestroyActivityButtons();
        GameMain.App.WorldMgr.PlayBgMusic();
        if (Guides is { IsRunning: true, CurrentGuideId: SpinButtonGuideId })
            Guides.OnGuideEnded();
        if (Module.IsGuided && Module.IsCurrSpinGuideOver())
            Module.LeaveGuided();
    }

    /// <summary>
    /// Keeps the window, shown or hidden, from closing until what comes back is called, or until the seconds are over.
    /// </summary>
    public static Action KeepOpen(float longest) =>
        UIManager.Instance.GetUIWindow<UISpinController>()?.closeLock.Hold(longest) ?? (static () => { });

    /// <summary>Auto-spin has to be stopped first.</summary>
    public bool CanGoBack { set => backButton.Interactable = value; }

    public void OnBtnClose()
    {
        if (IsSpinning || !CanCloseSpin || Module.m_IsAutoSpinState || Module.IsGuided && !Module.IsCurrSpinGuideOver())
            backButton.Node.Shake();
        else if (TakesTaps)
            Close();
    }

    public void OnBtnBet()
    {
        if (Module.GetMaxBetNum() == 1)
        {
            TellAtBet("&key.UI_spin_bet_locked");
            return;
        }
        if (IsSpinning || Module.IsGuided)
        {
            betButton.Node.Shake();
            return;
        }
        var before = Module.SpinBet;
        Module.SpinBet = before < Module.GetMaxBetNum() ? before + 1 : 1;
        ShowBet($"Bet_x{before}_x{Module.SpinBet}");
        wheel.RefreshSpinItemList();
    }

    /// <summary>Says something about the bet over the wheel, and draws the eye to the bet's button.</summary>
    public void TellAtBet(string text)
    {
        betButton.Node.Shake();
        Say(text);
    }

    void Say(string text)
    {
        const float Seconds = 2.5f;
        TipTextNoticeController.Show(LocalizationManager.Instance.GetLocalizedString(text), Seconds, wheel.Node.Position.X);
    }

    public void OnBtnBetGuide(int bet) => OnBtnBet();

    void ShowBet(string clip)
    {
        this.Part<Label>(BetButton + "/BetMultipleText").Text = $"x{Module.SpinBet}";
        this.Part<Animator>(BetButton).Trigger(clip);
    }

    /// <summary>Counts to what the player has, whatever the event tells.</summary>
    public void UpdateStatus(BaseEvent? evt)
    {
        // A spin's prize is stored while the wheel still turns: the counters must not give it away.
        if (!IsSpinning)
            CountUp();
    }

    void CountUp()
    {
        var effects = EffectManager.Instance;
        coins.CountTo(effects.Landed(RESOURCE_BUILDING_COIN_ID), delay: 0, seconds: 2, "HomeCoinNum_Change");
        diamonds.CountTo(effects.Landed(RESOURCE_GEM_ID), delay: 1, seconds: 1.2f, "DiamondNum_Change");
    }

    public void UpdateDefense(UpdateShieldEvent change) => shields.LocalShieldChange(change.IsAdded, change.IsOverflow);

    public void UpdateTopPlayer()
    {
        var card = this.Part("SpinMain/TopGroup");
        card.Part("HeadGroup").Active = card.Part("InformationGroup").Active = Module.TopPlayerInfo is not null;
        PlayerCard.ShowTopPlayer(card);
    }

    /// <summary>Moves the columns of events and offers, which both stand on the left, away from a phone's notch.</summary>
    void AvoidNotch()
    {
        if (!DeviceHelper.HasNotch)
            return;
        const int LandscapeRight = 4, Notch = 100;
        var isRight = TorvikNativeBridge.GetScreenOrientation() == LandscapeRight;
        this.Part("SpinMain/LeftGroup").Pose = this.Part("SpinMain/RightGroup").Pose =
            Pose.Rest with { Shift = new(isRight ? 0 : Notch, 0) };
    }
}
