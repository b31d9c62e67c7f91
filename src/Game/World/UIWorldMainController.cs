using System.Numerics;
using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

namespace Dwellory;

/// <summary>The main screen over the home: what the player has, and the ways out.</summary>
public sealed class UIWorldMainController : UIWindow
{
    public const string Path = "UIWorld/UIWorldMain";

    const string TopGroup = "UIWorldMainTopGroupStateMain/";

    LocalizeTextLabel energy = null!, coins = null!, diamonds = null!, nextLevel = null!;
    CountdownText energyTimer = null!;
    Node endless = null!;

    /// <summary>Where diamonds fly to.</summary>
    public Image? m_DiamondImage { get; private set; }

    static UserDataMoudule Player => UserDataMoudule.Instance;

    protected override void PrivateAwake()
    {
        CurrentUIType.IsLockMapMove = false;
        isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
        Node.GetOrAdd<QuitQuestion>();
        energy = this.Part<LocalizeTextLabel>(TopGroup + "LifeNum/BgImage/LifeImage/NumberText");
        energyTimer = new(this.Part<LocalizeTextLabel>(TopGroup + "LifeNum/BgImage/TimerText"));
        endless = this.Part(TopGroup + "LifeNum/BgImage/InfiniteImage");
        coins = this.Part<LocalizeTextLabel>(TopGroup + "HomeCoinNum/BgImage/NumberText");
        diamonds = this.Part<LocalizeTextLabel>(TopGroup + "DiamondNum/BgImage/NumberText");
        m_DiamondImage = this.Part<Image>(TopGroup + "DiamondNum/BgImage/DiamondImage");
        nextLevel = this.Part<LocalizeTextLabel>("MainGroup/NextLevelButton/NextLevelButton/Level/LevelText");
        this.Part<Button>(TopGroup + "LifeNum/BgImage/AddButton").OnClick(this, OnAddEnergyClicked);
        this.Part<Button>("RightGroup/MenuButton/ButtonBg").OnClick(this, OnBtnMenu);
        this.Part<Button>("MainGroup/NextLevelButton/NextLevelButton").OnClick(this, OnBtnNextLevel);
    }

    protected override void OnOpenWindow(object[] objs)
    {
        var world = GameMain.App.WorldMgr;
        if (!world.AutoOpenCookingStart)
            return;
        world.AutoOpenCookingStart = false;
        OpenLevel(world.StartMapId < 1 ? Player.GetMaxUnlockMapId() : world.StartMapId, -1);
        world.StartMapId = 0;
    }

    protected override void OnEnabled()
    {
        EventDispatcher.Instance.AddEventListener("CURRENCY_CHANGED", UpdateTopResource);
        UpdateTopResource(null);
        nextLevel.SetText(CommonUtils.GetLevelTitle(CommonUtils.ConvertLevelName(Player.GetNextLevelId(Player.GetMaxUnlockMapId()))));
    }

    protected override void OnDisabled() => EventDispatcher.Instance.RemoveEventListener("CURRENCY_CHANGED", UpdateTopResource);

    protected override void OnUpdate(float seconds) => RefreshEnergyTime();

    void UpdateTopResource(BaseEvent? _)
    {
        coins.SetText(Text(Player.BuildCoin));
        diamonds.SetText(Text(Player.Gem));
        energy.SetText(Text(EnergyModel.Instance.EnergyNumber()));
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

    static void OnAddEnergyClicked()
    {
        if (EnergyModel.Instance.IsEnergyFull())
            CommonUtils.OpenCommonConfirmWindow(new NoticeUIData
            {
                DescString = LocalizationManager.Instance.GetLocalizedString("&key.UI_energy_full_and_no_need_buy_text"),
                HasCloseButton = false,
            });
        else
            UIManager.Instance.OpenWindow(BuyEnergyController.Path);
    }

    void OnBtnMenu() => UIManager.Instance.OpenWindow("UICommon/CommonSet");

    void OnBtnNextLevel() => OpenStartUI(-1);

    /// <summary>The way into cooking.</summary>
    /// <param name="autoSelectBoostId">A helper to choose ahead; -1 for none.</param>
    public void OpenStartUI(int autoSelectBoostId) => OpenLevel(Player.GetMaxUnlockMapId(), autoSelectBoostId);

    static void OpenLevel(int mapId, int autoSelectBoostId)
    {
        GameMain.App.WorldMgr.OpenStartUIWithMapId(mapId, autoSelectBoostId);
        DIZE.SendGameEvent(GameEventType.GameEventLevelEntryPop, StartCollection.Instance.LevelId.ToString());
    }

    /// <summary>Flies a reward to its counter.</summary>
    public void AotoPlayFlyAddRewardAnimation(int rewardId, int count, Vector3 startPosition, Action cb) => cb();

    static string Text(int number) => number.ToString("N0");
}
