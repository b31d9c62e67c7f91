/*
 * Runs the life of the main screen and keeps its resource counters and energy timer up to date.
 * PrivateAwake binds the parts once, OnEnabled and OnOpenWindow start what is due when the screen
 * appears, and OnCloseWindow and OnRecycle clear up after it. The counters are refreshed through
 * UpdateTopResource, while the energy timer is read anew on each update. The other parts of the
 * class rely on the icons bound here as targets for their flights.
 */
using System.Numerics;
using static Dwellory.Tables.ConstDefine;

namespace Dwellory;

/// <summary>The main screen over the home: what the player has, and the ways out. This file: its life and its counters.</summary>
public sealed partial class UIWorldMainController : UIWindow
{
    public const string Path = "UIWorld/UIWorldMain";

    const string TopGroup = "UIWorldMainTopGroupStateMain/";

    /// <summary>
    /// Filled by BindCounter under the resource id; UpdateTopResource goes through all of it, so a
    /// new counter needs only to be bound.
    /// </summary>
    readonly Dictionary<int, ResourceCounter> counters = [];
    ShieldGroupController shields = null!;
    LocalizeTextLabel energy = null!;
    CountdownText energyTimer = null!;
    /// <summary>
    /// The two coin roots are the icons, not the counters: flights end on them, and Land looks for
    /// the animator from there upwards.
    /// </summary>
    Node endless = null!, coinRoot = null!, friendCoinRoot = null!;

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
        // The Bind calls fill fields that start as null. OnUpdate, SwitchMode and OnCloseWindow
        // use these without a check, so the calls belong here, ahead of all three.
        BindCounters();
        BindHomeLevel();
        BindActions();
        BindEntryLists();
        BindTasks();
        BindModes();
        BindChoice();
        if (DeviceHelper.HasNotch)
            this.ListenWhileShown<ScreenOrientationChangedEvent>(_ => AvoidNotch());
        GameNetConnection.Instance.RefreshContactUsRedPoint();
    }

    protected override void OnEnabled()
    {
        ActivityModel.Instance.RequestActivityInfosFromServer();
        SaleModel.Instance.RequestActivityInfosFromServer();
        // Also announces the last level's result, at once if no spin energy was won. It sets the
        // reward and the level id back to 0, so the next showing repeats neither.
        FlyLastLevelSpineEnergy();
        GameMain.App.DailyTaskManager.CheckOpenFinishTips();
        // The listener from PrivateAwake hears a turn of the device only while the screen shows;
        // this catches up on one made in between.
        if (DeviceHelper.HasNotch)
            AvoidNotch();
    }

    protected override void OnOpenWindow(object[] objs)
    {
        GameMain.App.MainTaskManager.ResumeParkedBuild();
        // Not in OnEnabled: a window opened there would lie below this one.
        OpenLevelAfterUpgrade();
        if (World.AutoLevel)
            Run(AutoPlayLevel);
    }

    protected override void OnReloadWindow()
    {
        World.SwitchBuildUIMode(BuildUIMode.Normal);
        GameMain.App.MainTaskManager.ResumeParkedBuild();
    }

    protected override void OnCloseWindow(bool destroy)
    {
        // Resets inNoticeTask as well. Were it left true, OnStartMainTask would only queue new
        // tasks after reopening, and no notice would begin.
        DropTaskNotices();
        ClearEntryLists();
    }

    protected override void OnRecycle()
    {
        RecycleItems();
        SceneObjectPoolManager.Return(levelUpNotice?.Node);
    }

    /// <summary>
    /// The remaining time comes from the model, so nothing is added up from the seconds.
    /// </summary>
    protected override void OnUpdate(float seconds) => RefreshEnergyTime();

    void BindCounters()
    {
        energy = this.Part<LocalizeTextLabel>(TopGroup + "LifeNum/BgImage/LifeImage/NumberText");
        energyTimer = new(this.Part<LocalizeTextLabel>(TopGroup + "LifeNum/BgImage/TimerText"));
        endless = this.Part(TopGroup + "LifeNum/BgImage/InfiniteImage");
        coinRoot = BindCounter(RESOURCE_BUILDING_COIN_ID, "HomeCoinNum", "HomeCoinImage").Node;
        // This icon is called DiamondImage as well; only the group name in the path tells it from
        // the one for diamonds.
        friendCoinRoot = BindCounter(RESOURCE_FRIEND_COIN_ID, "FriendshipNum", "DiamondImage").Node;
        DiamondImage = BindCounter(RESOURCE_GEM_ID, "DiamondNum", "DiamondImage");
        UICandyMakerBarController = Node.GetOrAdd<UICandyMakerBarController>();
        shields = this.Part<ShieldGroupController>(TopGroup + "ShieldGroup");
        // Comes last because UpdateTopResource uses the counters, the shields and the energy
        // label.
        this.Follow(() => UpdateTopResource(null));

        Image BindCounter(int resourceId, string name, string icon)
        {
            counters[resourceId] = this.Part<ResourceCounter>($"{TopGroup}{name}/BgImage");
            return this.Part<Image>($"{TopGroup}{name}/BgImage/{icon}");
        }
    }

    /// <summary>Shows what the player has. A counter that shows it already stands still, whatever the event tells.</summary>
    public void UpdateTopResource(BaseEvent? evt)
    {
        // Takes the landed amount from Effects, not the saved one from Player: a reward is in the
        // save while it still flies, and would otherwise show before it arrives.
        foreach (var (resourceId, counter) in counters)
            counter.CountTo(Effects.Landed(resourceId));
        shields.InitNormalState();
        energy.SetText(EnergyModel.Instance.EnergyNumber());
    }

    [NotUsed] public void UpdateDefense(BaseEvent? evt) => shields.InitNormalState();

    void RefreshEnergyTime()
    {
        var model = EnergyModel.Instance;
        // Unlimited energy goes before full energy: with both, the endless sign replaces the
        // number and the timer counts down the unlimited time.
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
        // Any other orientation counts as notch on the left: padding 100 there, and the right side
        // at rest. With the notch on the right, the right group moves by -50 and its menu button
        // by +50, so the button stays in its corner.
        var isRight = orientation == TorvikNativeBridge.LandscapeRight;
        this.Part<Column>("LeftGroup").Padding = new Insets(isRight ? 0 : 100, 0, 0, 0);
        this.Part("LeftGroup").LayoutNow();
        this.Part("RightGroup").WithRect().AnchoredPosition = new Vector2(isRight ? -50 : 0, 0);
        // The corner has no notch, and beside it the shields leave no room.
        this.Part("RightGroup/MenuButton").Pose = Pose.Rest with { Shift = new Vector2(isRight ? 50 : 0, 0) };
    }
}
