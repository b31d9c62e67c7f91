namespace Dwellory.Tools;

// The store, offers and videos.
sealed partial class Habits
{
    static Rows StoreRows => new()
    {
        [typeof(StoreUIController)] = static (_, window) => TakeFreeDeal(window) || Leave(window),
        [typeof(BuyEnergyController)] = static (_, window) => Leave(window),
    };

    bool StoreErrands() =>
        Map.FindBuildingPoint(Config.Common.GlobalConfig.ShopUnlockCondition) is { HasBuilding: true } && IsDue("store", 20 * Hour) && Finger.Tap("StoreButton");

    static bool TakeFreeDeal(Node store) =>
        Finger.TapButton(store, static button => button.Node.Find("StateGroup/FreeState") is { ActiveInTree: true });
}
