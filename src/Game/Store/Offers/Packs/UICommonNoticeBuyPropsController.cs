/*
 * Shows and sells a single spin energy product that the caller provides. SetData must come before
 * the cards are drawn, because without a product there is no offer.
 */
namespace Dwellory;

/// <summary>One pack of spin energy, for a wheel that has run dry.</summary>
public sealed class UICommonNoticeBuyPropsController : OfferWindow
{
    public const string Path = "UICommon/UICommonNoticeBuyProps";

    ShopConfig? m_ShopConfig;

    protected override IEnumerable<Offer> Offers =>
        m_ShopConfig is null ? [] : [Offer.OfSpinEnergy(m_ShopConfig) with { Picture = Offer.SpinEnergyPicture }];

    public void SetData(ShopConfig config, Action? callback)
    {
        m_ShopConfig = config;
        // Added to the callbacks already there, not put in their place.
        CloseCallback += callback;
    }

    protected override void ShowCards()
    {
        base.ShowCards();
        // The group shows only while GetNoADSState is false.
        this.Part("Root/Picture/RemoveAdsGroup").Active = !Store.GetNoADSState();
    }

    public void CloseUI() => Close();

    protected override void Buy(Offer offer)
    {
        Store.Purchase(
            offer.ShopItemId, new() { placement = MonetizationIAPEventPlacement.PlacementSpinNotEnough, data1 = PlayerLevel });
        CloseUI();
        UISpinController.Shown?.Close();
    }
}
