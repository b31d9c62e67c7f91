using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

namespace Dwellory;

/// <summary>What the buttons do.</summary>
public sealed partial class UIWorldMainController
{
    Button spinButton = null!, nextLevelButton = null!;

    void BindActions()
    {
        spinButton = this.Part<Button>("MainGroup/SpinButton/ButtonBg");
        nextLevelButton = this.Part<Button>("MainGroup/NextLevelButton/NextLevelButton");
        this.Bind(spinButton, OnBtnSpin);
        this.Bind(nextLevelButton, OnBtnNextLevel);
        this.Bind(TopGroup + "LifeNum/BgImage/AddButton", OnAddEnergyClicked);
        this.Bind("RightGroup/MenuButton/ButtonBg", () => UIManager.Instance.OpenWindow("UICommon/CommonSet"));
        this.Bind(TopGroup + "DiamondNum/BgImage/AddButton", () => StoreUIController.Open(null));
        this.Bind("RightGroup/StoreButton", () => StoreUIController.Open(null));
        this.Bind("MainGroup/TaskButton/ButtonBg", () => { });
        this.AllowGuide(OnBtnSpin);
        this.AllowGuide(OnBtnNextLevel);
    }

    void RefreshButtons() => nextLevelButton.Part<LocalizeTextLabel>("Level/LevelText")
        .SetText(CommonUtils.GetLevelTitle(CommonUtils.ConvertLevelName(Player.GetNextLevelId(Player.GetMaxUnlockMapId()))));

    public void OpenSpin() => OnBtnSpin();

    public void OnBtnSpin() => GameNetConnection.Instance.RequestSpinList(_ => UIManager.Instance.OpenWindow("Spin/UISpin"), true);

    public void OnBtnNextLevel() => OpenStartUI(-1);

    /// <summary>The way into cooking.</summary>
    /// <param name="autoSelectBoostId">A boost to choose ahead; -1 for none.</param>
    public void OpenStartUI(int autoSelectBoostId) => OpenLevel(Player.GetMaxUnlockMapId(), autoSelectBoostId);

    static void OpenLevelAfterUpgrade()
    {
        if (!World.AutoOpenCookingStart)
            return;
        World.AutoOpenCookingStart = false;
        OpenLevel(World.StartMapId < 1 ? Player.GetMaxUnlockMapId() : World.StartMapId, -1);
        World.StartMapId = 0;
    }

    static void OpenLevel(int mapId, int autoSelectBoostId)
    {
        World.OpenStartUIWithMapId(mapId, autoSelectBoostId);
        DIZE.SendGameEvent(GameEventType.GameEventLevelEntryPop, StartCollection.Instance.LevelId.ToString());
    }

    static void OnAddEnergyClicked()
    {
        if (EnergyModel.Instance.IsEnergyFull())
            NoticeController.Tell("&key.UI_energy_full_and_no_need_buy_text");
        else
            UIManager.Instance.OpenWindow(BuyEnergyController.Path);
    }
}
