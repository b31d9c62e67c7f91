/*
 * Binds the buttons of the main screen and decides on a tap whether the player may pass. A Gate
 * looks up a building point named by the global configuration and lets the player through when its
 * building is unlocked, or else shows a notice; ShowWays draws the same state as locks. The wheel
 * has a longer path: the guide's permission, the network, the rules, the list of reels, and then
 * its window. Taps on cooking, the guide and the automatic start after an upgrade meet in
 * OpenLevel. BindActions must run before anything that touches the two stored buttons.
 */
namespace Dwellory;

/// <summary>The ways out of the main screen. Each opens with a building, and until then says so.</summary>
public sealed partial class UIWorldMainController
{
    const string NotYet = "&key.UI_guide_game_spinoff";

    /// <param name="Point">The building point that opens a feature.</param>
    /// <param name="Refusal">The key of what the player reads before that.</param>
    sealed record Gate(Func<GlobalConfig, int> Point, string Refusal, bool HasCloseButton = false)
    {
        /// <summary>
        /// Worked out at each reading, so a gate opens without being told. A point that the map
        /// cannot find keeps it shut.
        /// </summary>
        public bool IsOpen => Map.FindBuildingPoint(Point(Config.Common.GlobalConfig)) is { HasAndUnlockedBuilding: true };

        /// <summary>Whether the player may pass. If not, they are told.</summary>
        public bool Admits()
        {
            // Shows a notice when the gate is shut, so it belongs in the handling of taps; drawing
            // code reads IsOpen.
            if (!IsOpen)
                Refuse();
            return IsOpen;
        }

        public void Refuse() => NoticeController.TellLocked(Refusal, Point(Config.Common.GlobalConfig), HasCloseButton);
    }

    /// <summary>
    /// The points are given as functions, so the configuration is read when a gate is asked and not
    /// when these static fields are set up.
    /// </summary>
    static readonly Gate cookingGate = new(static global => global.CookingUnlockCondition, NotYet, HasCloseButton: true);
    static readonly Gate storeGate = new(static global => global.ShopUnlockCondition, "&key.UI_store_lock");
    static readonly Gate menuGate = new(static global => global.SystemUnlockCondition, NotYet);
    static readonly Gate wheelGate = new(static global => global.SpinUnlockCondition, NotYet);

    Button spinButton = null!, nextLevelButton = null!;

    static SpinModule Wheel => SpinModule.Instance;

    void BindActions()
    {
        spinButton = this.Bind("MainGroup/SpinButton/ButtonBg", OnBtnSpin);
        nextLevelButton = this.Bind("MainGroup/NextLevelButton/NextLevelButton", OnBtnNextLevel);
        // ShowWays makes this button not interactable while cooking is locked. The refused tap
        // goes to the same handler, so that the gate can say why.
        nextLevelButton.OnRefused(this, OnBtnNextLevel);
        this.Bind(TopGroup + "LifeNum/BgImage/AddButton", OnAddEnergyClicked);
        this.Bind(TopGroup + "DiamondNum/BgImage/AddButton", OnDiamondAdd);
        BindBadge(this.Bind("RightGroup/StoreButton", OnStoreClicked), "dailyDeal", storeGate);
        BindBadge(this.Bind("RightGroup/MenuButton/ButtonBg", OnBtnMenu), "menu", menuGate);
        // Shown when the version is not a release and debugging has not been closed; either one
        // alone hides it.
        this.Bind(TopGroup + "GMButton/ButtonBg", OnBtnGM).Node.Parent!.Active =
            ConfigurationController.Instance.version != VersionStatus.RELEASE && !UIRoot.Instance.CloseDebug;
        this.Follow(ShowWays);
        this.AllowGuide(OnBtnSpin);
        this.AllowGuide(OnBtnNextLevel);
        this.AllowGuide(OnOpenLevelForGuide);

        void BindBadge(Button button, string key, Gate gate)
        {
            var badge = button.Part<RedPointController>("RedPoint");
            // The badge gets the gate as a function and so follows it when it opens.
            badge.SetData(key, button.Part<Label>("RedPoint/Text"), () => gate.IsOpen);
            this.Follow(badge.Show);
        }
    }

    /// <summary>Shows which ways are open now.</summary>
    void ShowWays()
    {
        RefreshSpinButtonState();
        nextLevelButton.Interactable = cookingGate.IsOpen;
        nextLevelButton.Part("Lock").Active = !cookingGate.IsOpen;
        this.Part("RightGroup/StoreButton/Lock").Active = !storeGate.IsOpen;
        // The same restaurant that OpenStartUI uses, the newest one unlocked.
        var level = LevelIds.NameOf(Player.GetNextLevelId(Player.GetMaxUnlockMapId()));
        nextLevelButton.Part<LocalizeTextLabel>("Level/LevelText").SetText(LevelSigns.TitleOf(level));
    }

    // ---- the wheel

    public void RefreshSpinButtonState()
    {
        // This asks for HasBuilding, while wheelGate asks for HasAndUnlockedBuilding; the two
        // tests are not interchangeable.
        var isOpen = Map.FindBuildingPoint(Config.Common.GlobalConfig.SpinUnlockCondition) is { HasBuilding: true };
        var (wheel, clip) = (spinButton.Part<Animator>("SpinImage"), !isOpen ? "Spin_Stop" : Wheel.IsSpinEnergyFull() ? "Spin_Full" : "Spin_normal");
        // Triggered only on a change, so that repeated refreshes do not start the running clip
        // again.
        if (wheel.Current != clip)
            wheel.Trigger(clip);
        // A guided wheel that is due takes the lock away although the wheel stands still, because
        // a tap then opens it through OfflineSpin.
        spinButton.Part("Lock").Active = !isOpen && Wheel.DueGuidedWheel <= 0;
    }

    public void OpenSpin() => OnBtnSpin();

    /// <summary>
    /// Until the guide permits the normal wheel, only a guided one that is due can open, and that
    /// needs no server. Afterwards a network is required, and the rules are fetched first if the
    /// list of building points is still null; AskForReels receives the outcome of that request.
    /// </summary>
    public void OnBtnSpin()
    {
        if (!GameMain.App.WorldGuideMgr.CanEnterNormalSpin())
        {
            if (!OfflineSpin())
                wheelGate.Refuse();
        }
        else if (!IServerClient.Current.HasNetwork)
            NoticeController.TellNoNetwork();
        else if (Wheel.PrepareCheckBuildingPointIdList is not null)
            AskForReels(knowsRules: true);
        else
            GameNetConnection.Instance.RequestInitData(AskForReels, waitLoading: false);
    }

    /// <summary>Opens the guided wheel that is due; false when there is none.</summary>
    public static bool OfflineSpin()
    {
        // With 2 due, index becomes 2 and the wheel opens; with 0 or less the caller is told that
        // nothing opened.
        if (Wheel.DueGuidedWheel is not (> 0 and var index))
            return false;
        Wheel.EnterGuided(index);
        UIManager.Instance.OpenWindow<UISpinController>();
        return true;
    }

    /// <summary>
    /// False means that the request for the rules failed, which the player reads as a missing
    /// network.
    /// </summary>
    void AskForReels(bool knowsRules)
    {
        if (!knowsRules)
        {
            NoticeController.TellNoNetwork();
            return;
        }
        GameNetConnection.Instance.RequestSyncBagData(isForce: true); // the server may have lost its record since the start
        GameNetConnection.Instance.RequestSpinList(ResponseSpinList, waitLoading: true);
    }

    void ResponseSpinList(bool success)
    {
        // The answer may come after the window has closed, and then it must neither open the wheel
        // nor show a notice.
        if (!IsWindowOpened)
            return;
        if (!success)
            NoticeController.TellNoNetwork(hasCloseButton: true);
        else if (Wheel.GetSpinArray() is null)
            wheelGate.Refuse();
        else
            UIManager.Instance.OpenWindow<UISpinController>();
    }

    // ---- cooking

    public void OnBtnNextLevel()
    {
        DebugUtil.Log($"OnBtnNextLevel:{Time.Now} -- {Effects.IsFlyingSpinEnergy}");
        // The last level's result is announced when its spin energy has landed.
        if (!Effects.IsFlyingSpinEnergy)
            OpenStartUI(-1);
    }

    /// <summary>Opens the start window of the newest restaurant's next level.</summary>
    /// <param name="autoSelectBoostId">A boost to choose ahead; -1 for none.</param>
    public void OpenStartUI(int autoSelectBoostId)
    {
        if (cookingGate.Admits())
            OpenLevel(Player.GetMaxUnlockMapId(), autoSelectBoostId);
    }

    public void OnOpenLevelForGuide(int mapId)
    {
        // With restaurant 3 as the newest, 1 to 3 are accepted and 0 or 4 are ignored without a
        // notice. The cooking gate is not asked here.
        if (mapId < 1 || mapId > Player.GetMaxUnlockMapId())
            return;
        OpenLevel(mapId, -1);
        if (StartCollection.Instance.LevelId == LevelIds.First)
            GameMain.App.WorldGuideBIMgr.SendBIOnce(GameEventType.GameEventFteTapCookingIcon);
    }

    void OpenLevelAfterUpgrade()
    {
        if (!World.AutoOpenCookingStart)
            return;
        // Cleared before anything opens, so one upgrade starts at most one level. A StartMapId
        // below 1 means the newest restaurant and takes the button's way with its checks; 2 opens
        // restaurant 2 directly. The id then returns to 0 for the next time.
        World.AutoOpenCookingStart = false;
        if (World.StartMapId < 1)
            OnBtnNextLevel();
        else
            OpenLevel(World.StartMapId, -1);
        World.StartMapId = 0;
    }

    async Task AutoPlayLevel()
    {
        await Wait.Seconds(2);
        OpenStartUI(-1);
    }

    static void OpenLevel(int mapId, int autoSelectBoostId)
    {
        World.OpenStartUIWithMapId(mapId, autoSelectBoostId);
        // The level id is read after the start window has been asked for, so keep this order.
        DIZE.SendGameEvent(GameEventType.GameEventLevelEntryPop, StartCollection.Instance.LevelId.ToString());
    }

    // ---- counters and corner

    static void OnAddEnergyClicked()
    {
        if (EnergyModel.Instance.IsEnergyFull())
            NoticeController.Tell("&key.UI_energy_full_and_no_need_buy_text");
        else
            UIManager.Instance.OpenWindow<BuyEnergyController>();
    }

    static void OnDiamondAdd() => EnterStore(
        "hud", new()
        {
            placement = MonetizationIAPEventPlacement.PlacementLobbyDiamondIndicator,
            data1 = $"{Player.GetMaxUnlockLevelId()}"
        });

    static void OnStoreClicked() => EnterStore("lobby", new() { placement = MonetizationIAPEventPlacement.PlacementLobbyShop });

    static void EnterStore(string from, StoreUIModel.BIIAPExtra context)
    {
        // A store that does not open returns null, and then nothing is reported.
        if (storeGate.Admits())
            StoreUIController.Open(context)?.SendBI(from);
    }

    static void OnBtnMenu()
    {
        if (menuGate.Admits())
            UIManager.Instance.OpenWindow<CommonSetController>();
    }

    static void OnBtnGM() => UIManager.Instance.OpenWindow<DebugUiController>();
}
