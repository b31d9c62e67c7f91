/*
 * Connects the general offer window and entry button to one bundle model, reached through its
 * manager's single instance. Both take their opening state and remaining time from that model, so
 * a subclass mostly adds a path and its own pictures.
 */
namespace Dwellory;

/// <summary>The window of an activity bundle.</summary>
public abstract class BundleWindow<TModel>(MonetizationIAPEventPlacement placement = MonetizationIAPEventPlacement.PlacementSale)
    : OfferWindow where TModel : Manager<TModel>, IActivityBundle, new()
{
    protected static TModel Model => Manager<TModel>.Instance;

    protected override IEnumerable<Offer> Offers => Model.Offers;
    protected override bool IsDue => Model.IsActivityOpened();
    protected override string TimeLeft => Model.GetActivityLeftTimeString();

    /// <summary>
    /// The activity's id is read at the moment of buying, which ties the purchase to the run that
    /// is on then.
    /// </summary>
    protected override void Buy(Offer offer) => Purchase(offer, placement, Model.ActivityId);

    protected static void ReportOpening(OpsEventType type, bool isAuto) =>
        DIZE.SendEvent(new OpsEvent { EventType = type, Data2 = "lobby", IsAuto = isAuto });
}

/// <summary>The entry button of an activity bundle.</summary>
public abstract class BundleEntry<TModel> : EntryButton where TModel : Manager<TModel>, IActivityBundle, new()
{
    protected static TModel Model => Manager<TModel>.Instance;

    protected override bool IsDue => Model.IsActivityOpened();
    protected override string Caption => Model.GetActivityLeftTimeString();
}
