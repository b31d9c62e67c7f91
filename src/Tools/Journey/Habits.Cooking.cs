using System.Numerics;

namespace Dwellory.Tools;

// Kitchens and their shops.
sealed partial class Habits
{
    static Rows CookingRows => new()
    {
        [typeof(UICookingMainController)] = static (player, _) => player.Cook(),
        [typeof(CookingLevelStartUIController)] = static (player, window) => player.StartLevel(window),
        [typeof(UpgradeCookerController)] = static (_, window) => Upgrade(window) || Leave(window),
        [typeof(GiveUpWarning)] = static (_, window) => Leave(window),
        [typeof(UICookingExitController)] = static (_, window) => Leave(window),
    };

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
