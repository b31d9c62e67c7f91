/*
 * Gives each gift of SalePackModel a window and an entry button. The abstract bases take the
 * gift's type and ask the model for offers, running state and countdown, so a concrete class adds
 * only its path or template, its report type or its way of opening. Buying goes straight to the
 * store.
 */
namespace Dwellory;

/// <summary>The window of a sale pack.</summary>
public abstract class SalePackWindow(SalePackModel.ActivityType type, OpsEventType report) : OfferWindow
{
    protected override IEnumerable<Offer> Offers => SalePackModel.Instance.OffersOf(type);
    protected override bool IsDue => SalePackModel.Instance.IsRunning(type);
    protected override string TimeLeft => SalePackModel.Instance.GetLeftTimeString(type);

    /// <summary>
    /// SalePackModel passes true when it opens the window itself; the entry buttons pass false
    /// after a click.
    /// </summary>
    public void SendBI(bool isAuto) => DIZE.SendEvent(new OpsEvent { EventType = report, Data2 = "lobby", IsAuto = isAuto });

    protected override void Buy(Offer offer)
    {
        // The goods on the card go along with the product id. The window closes once the call
        // returns, without looking at the outcome.
        Store.Purchase(offer.ShopItemId, Store.biExtraData, offer.Goods);
        Close();
    }
}

/// <summary>The entry button of a sale pack.</summary>
public abstract class SalePackEntry(SalePackModel.ActivityType type) : EntryButton
{
    /// <summary>
    /// Due while the gift's job has seconds left; the model stops that job on purchase.
    /// </summary>
    protected override bool IsDue => SalePackModel.Instance.IsRunning(type);
    protected override string Caption => SalePackModel.Instance.GetLeftTimeString(type);
}

public sealed class UISpinSpecialGiftMianController()
    : SalePackWindow(SalePackModel.ActivityType.SpinSpecialGift, OpsEventType.SpinStarterPack)
{
    public const string Path = "UISpinSpecialGift/UISpinSpecialGiftMian";
}

public sealed class UISpinSpecialGiftEntry() : SalePackEntry(SalePackModel.ActivityType.SpinSpecialGift)
{
    public const string Template = "UI/UISpinSpecialGift/UISpinSpecialGiftButton";

    protected override void OnClicked() => SpinOffers.Open<UISpinSpecialGiftMianController>()?.SendBI(isAuto: false);
}

public sealed class UIFriendTreeSpecialGiftController()
    : SalePackWindow(SalePackModel.ActivityType.FriendTreeSpecialGift, OpsEventType.AppleStarterPack)
{
    public const string Path = "UIFriendTreeSpecialGift/UIFriendTreeSpecialGift";
}

public sealed class UIFriendTreeSpecialGiftEntry() : SalePackEntry(SalePackModel.ActivityType.FriendTreeSpecialGift)
{
    public const string Template = "UI/UIFriendTreeSpecialGift/UIFriendTreeSpecialGiftButton";

    [NotUsed] public void refresh() => Refresh();

    protected override void OnClicked() => UIManager.Instance.OpenWindow<UIFriendTreeSpecialGiftController>()?.SendBI(isAuto: false);
}
