using System.Numerics;

namespace Dwellory.Tools;

/// <summary>
/// What a sensible player does: follow the hand and the tasks, take what is free, buy nothing. In a window without a row
/// here that means the green button, or else the way out.
/// </summary>
sealed partial class Habits
{
    const int TriesOfGreen = 12;

    // When this shows, do that. False means: wait.
    static readonly Dictionary<Type, Func<Habits, Node, bool>> rows = new()
    {
        [typeof(UIWorldMainController)] = static (player, _) => player.BeAtHome(),
        [typeof(UICookingMainController)] = static (player, _) => player.Cook(),
        [typeof(CookingLevelStartUIController)] = static (player, window) => player.StartLevel(window),
        [typeof(UpgradeCookerController)] = static (_, window) => Upgrade(window) || Leave(window),
        [typeof(UISpinController)] = static (player, window) => player.Spin(window),
        [typeof(UITaskController)] = static (player, window) => player.ReadTasks(window),
        [typeof(UiRenameController)] = static (_, window) => Rename(window),
        [typeof(UIVisitFriendController)] = static (_, _) => Finger.Tap(WheelRun.NextTap()),
        [typeof(UIStealController)] = static (_, _) => Finger.Tap(WheelRun.NextTap()),
        [typeof(StoreUIController)] = static (_, window) => TakeFreeDeal(window) || Leave(window),
        [typeof(BuyEnergyController)] = static (_, window) => Leave(window),
        [typeof(GiveUpWarning)] = static (_, window) => Leave(window),
        [typeof(CommonSetController)] = static (_, window) => Leave(window),
        [typeof(UICookingExitController)] = static (_, window) => Leave(window),
    };

    UIWindow? lastWindow;
    int tapsInWindow;

    /// <summary>There is nothing to build, spin or cook: only time helps.</summary>
    public bool IsOutOfWork { get; private set; }

    /// <summary>The topmost window that can be touched.</summary>
    public static UIWindow? TopWindow => OpenWindows.Where(static window => window.Node.GetInTree<TouchArea>() is not null && window is not TipBubble)
        .MaxBy(static window => window.Node.Get<Canvas>()?.Order);

    public static IEnumerable<UIWindow> OpenWindows => UIManager.Instance.AllUIWindows.Values.Where(static window => window.Alive() && window.IsWindowOpened);

    static UserDataMoudule Player => UserDataMoudule.Instance;

    /// <summary>Looks at the screen and does one thing, if there is one.</summary>
    public bool Act()
    {
        IsOutOfWork = false;
        if (SceneFsm.mInstance.GetCurrSceneType() is SceneType.Launch or SceneType.Login && Finger.Tap("AgreeButton", "PlayButton"))
            return true;
        if (Sheet.Shown is { } sheet)
            return Leave(sheet.Node);
        if (Tutorial.IsBusy && Tutorial.NextTap is not null)
            return Finger.Tap(Tutorial.NextTap, Tutorial.WantsDoubleTap ? 2 : 1);
        if (TopWindow is not { } window || UIRoot.Instance.IsShowingCookingLoading())
            return false;
        if (window != lastWindow)
            (lastWindow, tapsInWindow) = (window, 0);
        if (Tutorial.IsBusy && window is UIWorldMainController or UICookingMainController)
            return false;
        var hasActed = RowOf(window) is { } row ? row(this, window.Node) : tapsInWindow < TriesOfGreen && GoOn(window.Node) || Leave(window.Node);
        tapsInWindow += hasActed ? 1 : 0;
        return hasActed;
    }

    static Func<Habits, Node, bool>? RowOf(UIWindow window)
    {
        for (var type = window.GetType(); type is not null; type = type.BaseType)
            if (rows.TryGetValue(type, out var row))
                return row;
        return null;
    }

    static bool GoOn(Node window) => Finger.TapButton(window, static button => button.Node.Get<Panel>()?.Style.EndsWith("green") == true);

    static bool Leave(Node window) =>
        Finger.TapButton(window, static button => IsNamed(button, "close", "cloes", "return", "back"))
        || Finger.TapButton(window, static button => button.Node.Get<Panel>()?.Style == "cream");

    static bool IsNamed(Button button, params string[] words) => Array.Exists(words, word => button.Node.Name.Contains(word, StringComparison.OrdinalIgnoreCase));

    static bool TakeFreeDeal(Node store) =>
        Finger.TapButton(store, static button => button.Node.Find("StateGroup/FreeState") is { ActiveInTree: true });

    static bool Rename(Node window)
    {
        if (window.GetInTree<InputField>() is { Text: not "Sunny Side" } field && Finger.Tap(field.Node))
        {
            for (var left = field.Text.Length; left > 0; left--)
                Finger.Send(new InputEvent(InputKind.Key, Key: Key.Backspace));
            return Finger.Send(new InputEvent(InputKind.Text, Text: "Sunny Side"));
        }
        return GoOn(window);
    }

    // ---- the wheel

    bool Spin(Node window)
    {
        var wheel = SpinModule.Instance;
        if (wheel.m_IsAutoSpinState && !wheel.CanSpin() || UISpinController.Shown!.IsSpinning)
            return false;
        if (wheel.IsOfflineMode)
            return wheel.CanSpin() && Finger.Tap("SpinGroup/SpinButton") || Leave(window);
        // Now and then one tries a dry wheel all the same.
        if (wheel.CanSpin() || IsDue("dry wheel", 6 * Hour))
            return Finger.Tap("SpinGroup/SpinButton");
        // A smaller bet may still be paid.
        return wheel.SpinBet > 1 && Player.SpinEnergy >= wheel.SpinEnergyCost ? Finger.Tap("BetButton") : Leave(window);
    }

    // ---- cooking

    /// <summary>Makes the auto-player's next choice as a real click.</summary>
    bool Cook()
    {
        hasCooked = true;
        if (GameGuideManager.Instance.LevelCollection is not { SceneFsmGame: { IsPause: false, Robot: { } robot } } level
            || robot.Choose() is not { } choice)
            return false;
        var area = level.DeskCtr.GetResponseArea(choice.Component) ?? choice.Component.Node;
        return Finger.Tap(area.LocalToScreen(area.Rect?.Area.Center ?? Vector2.Zero), choice is RobotThrowAction ? 2 : 1);
    }

    bool StartLevel(Node window)
    {
        if (EnergyModel.Instance.IsEnergyEmpty())
            return Leave(window);
        if (window.FindDeep("CurrentUnLockState") is { ActiveInTree: true } && IsDue("upgrades", 60) && Finger.Tap("UpgradeButton"))
            return true;
        return Finger.Tap("ButtonGroup/PlayButton");
    }

    static bool Upgrade(Node shop) => shop.GetAllInTree<UpgradeCookerItemController>(hidden: false).Exists(static item =>
        UpgradeShopModel.Instance.GetItemState(item.MapId, item.ItemId) == UpgradeShopModel.ItemState.EnableToUpgrade && Finger.Tap(item.Node));
}
