/*
 * Sells up to two spin energy products, both named by the first row of the NewYearBundle table.
 * ReadConfiguration keeps that row in m_CurrConfig, and the ids, the offers and the opening check
 * all read it from there. The entry button opens the window through SpinOffers, and the window
 * reports its steps through the model and takes the wheel down with it after a purchase click.
 */
namespace Dwellory;

/// <summary>Offers two packs of spin energy beside the wheel. They are ordinary products: the store grants them.</summary>
public sealed class NewYearBundleModel : ActivityEntityBaseModel<NewYearBundleModel>, IActivityBundle
{
    public NewYearBundleConfig? m_CurrConfig { get; private set; }

    /// <summary>
    /// An id for which GetShopConfig gives null drops out at OfType, so there may be two, one or no
    /// offers.
    /// </summary>
    public IEnumerable<Offer> Offers =>
        new[] { GetBundle1Id(), GetBundle2Id() }.Select(Config.Common.GetShopConfig).OfType<ShopConfig>()
            .Select(pack => Offer.OfSpinEnergy(pack) with { PriceText = GetBundlePrice(pack.Id), Discount = Offer.Percent(pack.Discount) });

    protected override OpsEventType ReportedAs => OpsEventType.Sale;

    protected override void ReadConfiguration(string configJson)
    {
        // The table is read before the row is picked from it; in the other order m_CurrConfig
        // would hold a row from before this reading.
        ReadConfigs(LiveConfig.NewYearBundle, configJson);
        GetChristmasCollectConfig();
    }

    public void GetChristmasCollectConfig() => m_CurrConfig = LiveConfig.NewYearBundle.NewYearBundleConfigs.FirstOrDefault();

    /// <summary>
    /// Without a row the activity is closed. It also stays closed while the job of the spin gift
    /// has time left, so the two spin energy offers don't run together.
    /// </summary>
    public override bool IsActivityOpened() =>
        base.IsActivityOpened() && m_CurrConfig is { } row
        && !SalePackModel.Instance.IsRunning(SalePackModel.ActivityType.SpinSpecialGift)
        && ActivityModel.Instance.CheckOpenType(row.OpenType, row.OpenTypeParam, nameof(NewYearBundleModel));

    public int GetBundle1Id() => m_CurrConfig?.Bundle1 ?? 0;
    public int GetBundle2Id() => m_CurrConfig?.Bundle2 ?? 0;

    public string GetBundlePrice(int shopItemId) => StoreUIModel.Instance.GetPriceText(shopItemId);
}

public sealed class UINewYearBuyEnergyController() : BundleWindow<NewYearBundleModel>(MonetizationIAPEventPlacement.PlacementSpinSale)
{
    public const string Path = "UINewYearBuyEnergy/UINewYearBuyEnergy";

    protected override void OnOpenWindow(object[] objs)
    {
        Model.SendBI(OpsEventAction.PopMain, "spin");
        base.OnOpenWindow(objs);
    }

    [NotUsed] public void RefreshBundleInfo() => ShowCards();
    [NotUsed] public void UpdateTimer() => RefreshTime();
    [NotUsed] public void EnergyRefillJobUpdate(BaseEvent? evt) => RefreshSpinRefillTime();
    [NotUsed] public void EnergyRefillJobComplete(BaseEvent? evt) => RefreshSpinRefillTime();

    protected override void ReportClick(Offer offer) => Model.SendBI(OpsEventAction.Purchase, "spin", $"{offer.ShopItemId}");

    protected override void Buy(Offer offer)
    {
        base.Buy(offer);
        Close();
        UISpinController.Shown?.Close();
    }
}

public sealed class NewYearBuyButtonController : BundleEntry<NewYearBundleModel>
{
    public const string Template = "UI/UINewYearBuyEnergy/BuyEnergyButton";

    protected override void OnStarted()
    {
        // The flag advertises the second pack. A missing product counts as 0, and the flag is
        // hidden when Percent returns empty text.
        var discount = Offer.Percent(Config.Common.GetShopConfig(Model.GetBundle2Id())?.Discount ?? 0);
        this.Part("Root/Flag").Active = discount != "";
        this.Part<LocalizeTextLabel>("Root/Flag/Text").SetText(
            LocalizationManager.Instance.GetLocalizedStringWithFormat("&key.UI_spinpack_off_txt", discount));
        base.OnStarted();
    }

    protected override void OnClicked()
    {
        if (IsDue)
            SpinOffers.Open<UINewYearBuyEnergyController>();
    }
}
