/*
 * Shows the player's coins, friend coins, diamonds and energy over the home, and keeps them in
 * step with the save. PrivateAwake binds the labels once, and the refresh methods rely on those
 * bindings. While the window is enabled, CURRENCY_CHANGED leads to UpdateTopResource, which
 * rewrites what the event concerns. The energy timer is also polled on each update, since time
 * alone changes it.
 */
using static Dwellory.Tables.ConstDefine;

namespace Dwellory;

/// <summary>The main screen over the home: what the player has, and the ways out. This file: its life and its counters.</summary>
public sealed partial class UIWorldMainController : UIWindow
{
    public const string Path = "UIWorld/UIWorldMain";

    const string TopGroup = "UIWorldMainTopGroupStateMain/";

    /// <summary>
    /// Keyed by resource id. BindCounters fills it and UpdateTopResource walks it, so a further
    /// plain counter needs only another BindCounter call.
    /// </summary>
    readonly Dictionary<int, LocalizeTextLabel> counters = [];
    LocalizeTextLabel energy = null!;
    CountdownText energyTimer = null!;
    Node endless = null!, coinRoot = null!, friendCoinRoot = null!;

    /// <summary>Where diamonds fly to.</summary>
    public Image DiamondImage { get; private set; } = null!;

    public UICandyMakerBarController UICandyMakerBarController { get; private set; } = null!;

    static UserDataMoudule Player => UserDataMoudule.Instance;
    static WorldManager World => GameMain.App.WorldMgr;

    protected override void PrivateAwake()
    {
        CurrentUIType.IsLockMapMove = false;
        isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
        Node.GetOrAdd<QuitQuestion>();
        BindCounters();
        BindHomeLevel();
        BindActions();
        BindModes();
    }

    protected override void OnEnabled()
    {
        EventDispatcher.Instance.AddEventListener("CURRENCY_CHANGED", UpdateTopResource);
        // Null means a full refresh, which catches up on changes made while nothing was listening.
        UpdateTopResource(null);
        FlyLastLevelSpineEnergy();
    }

    /// <summary>
    /// Must name the same event and method as OnEnabled, or the listener stays registered.
    /// </summary>
    protected override void OnDisabled() => EventDispatcher.Instance.RemoveEventListener("CURRENCY_CHANGED", UpdateTopResource);

    protected override void OnOpenWindow(object[] objs)
    {
        RefreshButtons();
        OpenLevelAfterUpgrade();
    }

    protected override void OnUpdate(float seconds) => RefreshEnergyTime();

    void BindCounters()
    {
        energy = this.Part<LocalizeTextLabel>(TopGroup + "LifeNum/BgImage/LifeImage/NumberText");
        energyTimer = new(this.Part<LocalizeTextLabel>(TopGroup + "LifeNum/BgImage/TimerText"));
        endless = this.Part(TopGroup + "LifeNum/BgImage/InfiniteImage");
        coinRoot = BindCounter(RESOURCE_BUILDING_COIN_ID, "HomeCoinNum", "HomeCoinImage").Node;
        // This icon shares its node name with the diamond one but lies under FriendshipNum, so the
        // two paths differ.
        friendCoinRoot = BindCounter(RESOURCE_FRIEND_COIN_ID, "FriendshipNum", "DiamondImage").Node;
        DiamondImage = BindCounter(RESOURCE_GEM_ID, "DiamondNum", "DiamondImage");
        UICandyMakerBarController = Node.GetOrAdd<UICandyMakerBarController>();

        Image BindCounter(int resourceId, string name, string icon)
        {
            counters[resourceId] = this.Part<LocalizeTextLabel>($"{TopGroup}{name}/BgImage/NumberText");
            return this.Part<Image>($"{TopGroup}{name}/BgImage/{icon}");
        }
    }

    /// <summary>Only the counter that an event names follows the save: the others may wait for a reward that is still in the air.</summary>
    void UpdateTopResource(BaseEvent? change)
    {
        // Null also for an event of another type, which therefore refreshes everything. With
        // RESOURCE_GEM_ID, only the diamond label is rewritten, home level and candy bar are
        // skipped, and energy is still refreshed.
        var changed = (change as CurrencyChangeEvent)?.CurrencyId;
        foreach (var (resourceId, counter) in counters)
            if (changed is null || changed == resourceId)
                counter.SetText(Player.GetResourceAmount(resourceId).ToString("N0"));
        if (changed is null)
            ShowHomeLevel();
        if (changed is null or RESOURCE_CANDY_ID)
            UICandyMakerBarController.ReloadFromData();
        energy.SetText(EnergyModel.Instance.EnergyNumber());
        RefreshEnergyTime();
    }

    void RefreshEnergyTime()
    {
        var model = EnergyModel.Instance;
        // Unlimited energy is asked first, so its remaining time wins even when the energy is full
        // as well. The infinity image and the number are never active together.
        endless.Active = model.IsEnergyUnlimited();
        energy.Node.Active = !endless.Active;
        if (endless.Active)
            energyTimer.Show(model.EnergyUnlimitedLeftTime());
        else if (model.IsEnergyFull())
            energyTimer.End("&key.UI_store_energy_full_text");
        else
            energyTimer.Show(model.LeftAutoAddEnergyTime());
    }
}
