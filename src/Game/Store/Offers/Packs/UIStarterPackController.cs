/*
 * Shows the starter pack as a window and as an entry button, both of which read their state from
 * StarterPackModel. Buying goes through the model, which checks the pack once more. The button
 * also wakes the sales that wait for the pack when it disappears.
 */
namespace Dwellory;

public sealed class UIStarterPackController : OfferWindow
{
    public const string Path = "UIStarterPack/UIStarterPack";

    static StarterPackModel Pack => StarterPackModel.Instance;

    protected override IEnumerable<Offer> Offers => Pack.config is not { } row ? [] :
    [
        new(row.ShopItemId, Pack.Goods)
        {
            PriceText = Pack.GetCurrentPrice(),
            OldPriceText = Pack.OriginalPriceString(),
            Discount = row.Discount,
        },
    ];

    protected override bool IsDue => Pack.CheckIfCanOpen(isAuto: false);
    protected override string TimeLeft => Pack.GetLeftTimeString();

    /// <summary>
    /// Replaces any callback set before; null removes it.
    /// </summary>
    public void SetCloseCallback(Action? action) => CloseCallback = action;

    protected override void ReportClick(Offer offer) => DIZE.SendGameEvent(GameEventType.GameEventStarterpackClickbuy, Pack.Product_Id);

    /// <summary>
    /// The last field is the time left in whole seconds, so 90,500 ms is sent as "90".
    /// </summary>
    protected override void Buy(Offer offer) => Pack.Purchase(new()
    {
        placement = MonetizationIAPEventPlacement.PlacementStarterPack,
        data1 = PlayerLevel,
        data2 = $"{Pack.GetLeftTime() / 1000}",
    });
}

public sealed class StarterPackButtonController : EntryButton
{
    public const string Template = "UI/UIStarterPack/UIStarterPackButton";

    static StarterPackModel Pack => StarterPackModel.Instance;

    protected override bool IsDue => Pack.CheckIfCanOpen(isAuto: false);
    protected override string Caption => Pack.GetLeftTimeString();

    public override void Refresh()
    {
        // Read before base.Refresh, which may hide the node. Only the change from shown to hidden
        // sends the event, so refreshing a hidden button stays silent.
        var wasShown = Node.Active;
        base.Refresh();
        this.Part<LocalizeTextLabel>("Root/Flag/Text").SetText(Pack.config?.Discount);
        // The sales that have waited for the pack may show now.
        if (wasShown && !Node.Active)
            EventDispatcher.Instance.DispatchEvent(new SaleUpdateEvent());
    }

    protected override void OnClicked() => Pack.OpenWindowWithCheck(isAuto: false);
}
