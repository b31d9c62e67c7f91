using System.Numerics;
using static Dwellory.Tables.ConstDefine;

namespace Dwellory;

/// <summary>The main screen over the home: what the player has, and the ways out. This file: its life and its counters.</summary>
public sealed partial class UIWorldMainController : UIWindow
{
    public const string Path = "UIWorld/UIWorldMain";

    const string TopGroup = "UIWorldMainTopGroupStateMain/";

    readonly Dictionary<int, LocalizeTextLabel> counters = [];
    LocalizeTextLabel energy = null!;
    CountdownText energyTimer = null!;
    Node endless = null!, coinRoot = null!, friendCoinRoot = null!;
    ShieldGroupController shields = null!;

    /// <summary>Where diamonds fly to.</summary>
    public Image DiamondImage { get; private set; } = null!;

    public UICandyMakerBarController UICandyMakerBarController { get; private set; } = null!;

    static UserDataMoudule Player => UserDataMoudule.Instance;
    static WorldManager World => GameMain.App.WorldMgr;
    static DecorationManager Map => GameMain.App.DecorationMgr;

    protected override void PrivateAwake()
    {
        CurrentUIType.IsLockMapMove = false;
        isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
        BindCounters();
        BindHomeLevel();
        BindActions();
        BindEntryLists();
        BindTasks();
        BindModes();
        BindChoice();
        if (DeviceHelper.IsFullScreenIOS())
            this.ListenWhileShown<ScreenOrientationChangedEvent>(_ => AvoidNotch());
        GameNetConnection.Instance.RefreshContactUsRedPoint();
    }

    protected override void OnEnabled()
    {
        ActivityModel.Instance.RequestActivityInfosFromServer();
        SaleModel.Instance.RequestActivityInfosFromServer();
        UpdateTopResource(null);
        FlyLastLevelSpineEnergy();
        GameMain.App.DailyTaskManager.CheckOpenFinishTips();
        if (DeviceHelper.IsFullScreenIOS())
            AvoidNotch();
    }

    protected override void OnOpenWindow(object[] objs)
    {
        RefreshButtons();
        GameMain.App.ModuleMgr.FindModule<ServerPushModule>().NotifyRedPointCenter();
        GameMain.App.MainTaskManager.ResumeParkedBuild();
        // Not in OnEnabled: a window opened there would lie below this one.
        OpenLevelAfterUpgrade();
        if (World.AutoLevel)
            Run(AutoPlayLevel);
    }

    protected override void OnReloadWindow()
    {
        RefreshButtons();
        World.SwitchBuildUIMode(BuildUIMode.Normal);
        GameMain.App.MainTaskManager.ResumeParkedBuild();
    }

    protected override void OnCloseWindow(bool destroy)
    {
        DropTaskNotices();
        ClearEntryLists();
    }

    protected override void OnRecycle()
    {
        RecycleItems();
        SceneObjectPoolManager.Return(levelUpNotice?.Node);
    }

    protected override void OnUpdate(float seconds) => RefreshEnergyTime();

    void BindCounters()
    {
        energy = this.Part<LocalizeTextLabel>(TopGroup + "LifeNum/BgImage/LifeImage/NumberText");
        energyTimer = new(this.Part<LocalizeTextLabel>(TopGroup + "LifeNum/BgImage/TimerText"));
        endless = this.Part(TopGroup + "LifeNum/BgImage/InfiniteImage");
        coinRoot = BindCounter(RESOURCE_BUILDING_COIN_ID, "HomeCoinNum", "HomeCoinImage").Node;
        friendCoinRoot = BindCounter(RESOURCE_FRIEND_COIN_ID, "FriendshipNum", "DiamondImage").Node;
        DiamondImage = BindCounter(RESOURCE_GEM_ID, "DiamondNum", "DiamondImage");
        shields = this.Part<ShieldGroupController>(TopGroup + "ShieldGroup");
        UICandyMakerBarController = Node.GetOrAdd<UICandyMakerBarController>();
        this.ListenWhileShown<CurrencyChangeEvent>(change => UpdateTopResource(change.CurrencyId));
        this.ListenWhileShown<UpdateShieldEvent>(_ => shields.InitNormalState());

        Image BindCounter(int resourceId, string name, string icon)
        {
            counters[resourceId] = this.Part<LocalizeTextLabel>($"{TopGroup}{name}/BgImage/NumberText");
            return this.Part<Image>($"{TopGroup}{name}/BgImage/{icon}");
        }
    }

    /// <summary>Only the changed counter follows the save: the others may wait for a reward that is still in the air.</summary>
    /// <param name="changed">The id of a resource; null for all.</param>
    void UpdateTopResource(int? changed)
    {
        foreach (var (resourceId, counter) in counters)
            if (changed is null || changed == resourceId)
                counter.SetText(Player.GetResourceAmount(resourceId).ToString("N0"));
        if (changed is null)
        {
            ShowHomeLevel();
            shields.InitNormalState();
        }
        if (changed is null or RESOURCE_CANDY_ID)
            UICandyMakerBarController.ReloadFromData();
        if (changed is RESOURCE_SPIN_ENERGY_ID)
            RefreshSpinButtonState();
        energy.SetText(EnergyModel.Instance.EnergyNumber());
        RefreshEnergyTime();
    }

    void RefreshEnergyTime()
    {
        var model = EnergyModel.Instance;
        endless.Active = model.IsEnergyUnlimited();
        energy.Node.Active = !endless.Active;
        if (endless.Active)
            energyTimer.Show(model.EnergyUnlimitedLeftTime());
        else if (model.IsEnergyFull())
            energyTimer.End("&key.UI_store_energy_full_text");
        else
            energyTimer.Show(model.LeftAutoAddEnergyTime());
    }

    /// <summary>Moves the side on which a full-screen device has its notch away from the edge.</summary>
    void AvoidNotch()
    {
        var orientation = TorvikNativeBridge.GetScreenOrientation();
        DebugUtil.Log("OnScreenOrientationChanged : " + orientation);
        var isRight = orientation == TorvikNativeBridge.LandscapeRight;
        this.Part<Column>("LeftGroup").Padding = new Insets(isRight ? 0 : 100, 0, 0, 0);
        this.Part("LeftGroup").LayoutNow();
        this.Part("RightGroup").WithRect().AnchoredPosition = new Vector2(isRight ? -50 : 0, 0);
        // The corner has no notch, and beside it the shields leave no room.
        this.Part("RightGroup/MenuButton").Pose = Pose.Rest with { Shift = new Vector2(isRight ? 50 : 0, 0) };
    }
}
