/*
 * Resets what the store remembers of purchases, redraws its daily offers and opens the double
 * flower window. Each command calls the model singleton that owns the data, and this class keeps
 * no state.
 */
namespace Dwellory;

/// <summary>Cheats for the store and its offers.</summary>
static class StoreCommands
{
    public static Comand ClearSalePurchases => new("Forget bought sales", Needs.World, Closes: false, _ =>
    {
        SaleModel.Instance.Debug_ClearBuyNums();
        // Sent after the counts are cleared, so that listeners which read them again find the new
        // state.
        EventDispatcher.Instance.DispatchEvent(new SaleUpdateEvent());
    });

    public static Comand RedrawDailyDeals => new("Redraw the daily deals", Needs.World, Closes: false,
        _ => StoreUIModel.Instance.GenerateDailySale());

    public static Comand RedrawDailySale => new("Redraw the daily sale", Needs.World, Closes: false,
        _ => StoreUIModel.Instance.GenerateDailyPurchaseSale());

    public static Comand OpenDoubleFlower => new("Double flower: open", Needs.World, Closes: true, _ =>
    {
        // The activity must be open before its window is asked for.
        CommandInput.Require(DoubleFlowerActivityModel.Instance.IsActivityOpened());
        UIManager.Instance.OpenWindow<UIDoubleFlowerActivityController>();
    });

    public static Comand ClearDoubleFlower => new("Double flower: forget purchases", Needs.World, Closes: true,
        _ => DoubleFlowerActivityModel.Instance.DebugClearProductPurchaseCount());
}
