/*
 * Draws cards that sell several goods at one price, and starts their purchase through the store
 * model. The base class binds the price button and fills the item cells; a subclass names the
 * cells in filling order, draws its title or prices and says what a tap buys. SetData has to come
 * first on both cards, since drawing and buying read the row it keeps.
 */
namespace Dwellory;

/// <summary>A card of several goods for one price.</summary>
public abstract class StoreGoodsCard : Component
{
    protected const string PriceButton = "BgImage/PriceButtonGroup/PriceButton";
    protected const string FirstRow = "CommodityFirstRowGroup/BundleCommodityCell";
    protected const string SecondRow = "CommoditySecondRowGroup/BundleCommodityCell";

    const string Items = "BgImage/CommodityGroup/BgImage";
    const float MostAtFullSize = 3;

    /// <summary>The item cells, in the order in which they are filled.</summary>
    protected abstract string[] CellPaths { get; }

    protected static StoreUIModel Store => StoreUIModel.Instance;

    /// <summary>
    /// Built on first use and then kept, so CellPaths is read once. The path's beginning picks the
    /// cell type, because the icon sits at a different place in cells of the first and of the
    /// second row.
    /// </summary>
    List<RewardView> Cells => field ??=
    [
        .. CellPaths.Select(path => path.StartsWith(FirstRow, StringComparison.Ordinal)
            ? this.Part<FirstRowCell>($"{Items}/{path}")
            : (RewardView)this.Part<SecondRowCell>($"{Items}/{path}")),
    ];

    public abstract void OnBuyClicked();

    protected override void OnCreated() => this.Bind(PriceButton, OnBuyClicked);

    protected void ShowItems(List<Proceeds> lines)
    {
        // Cells beyond the last line are hidden, and lines beyond the last cell are not drawn. A
        // cell that already shows its line is left as it is.
        for (var i = 0; i < Cells.Count; i++)
        {
            Cells[i].Node.Active = i < lines.Count;
            if (i < lines.Count && Cells[i].Proceed != lines[i])
                Cells[i].Show(lines[i]);
        }
        // Up to three lines keep full size, then the group shrinks: 4 lines give 3/4 = 0.75 and 6
        // give 0.5. A card needs at least three cells, because Math.Clamp throws if its upper
        // bound is below the lower one.
        this.Part(Items).SetScale(MostAtFullSize / Math.Clamp(lines.Count, MostAtFullSize, Cells.Count));
    }

    sealed class FirstRowCell() : RewardView("Icon/IconImage", "QuantityText", AmountStyle.Times);

    sealed class SecondRowCell() : RewardView("IconImage", "QuantityText", AmountStyle.Times);
}

/// <summary>One bundle of the shop table.</summary>
public sealed class StoreUIBundleController : StoreGoodsCard
{
    public const string Template = "UI/UIStore/StoreUIBundlesGroup";

    const int Best = 1, Most = 2;

    ShopConfig config = null!;
    BundleConfig bundleConfig = null!;

    protected override string[] CellPaths => [FirstRow + 1, FirstRow + 2, SecondRow + 1, SecondRow + 2, SecondRow + 3, SecondRow + 4];

    public void SetData(ShopConfig config, BundleConfig bundleConfig)
    {
        (this.config, this.bundleConfig) = (config, bundleConfig);
        RefreshData();
    }

    /// <summary>
    /// Draws from the kept rows again, so that a changed price text or ad state shows without a new
    /// SetData.
    /// </summary>
    public void RefreshData()
    {
        this.Part<LocalizeTextLabel>("BgImage/TitleAndStateGroup/TitleGroup/TitleText").SetTerm(config.Name);
        this.Part<Image>("BgImage/ShowGroup/Image").Sprite = StoreUIModel.GetPicture(bundleConfig.Icon);
        this.Part("BgImage/StateFlagGroup/MostState").Active = config.Best_Deal == Most;
        this.Part("BgImage/StateFlagGroup/BestState").Active = config.Best_Deal == Best;
        this.Part("BgImage/RemoveAdsGroup").Active = Store.RemovesAds(config);
        this.Part<LocalizeTextLabel>(PriceButton + "/PriceText").SetText(Store.GetPriceText(config));
        ShowItems(FixedBundles.LinesOf(bundleConfig));
    }

    public override void OnBuyClicked() => Store.Purchase(config.Id, Store.biExtraData);
}

/// <summary>The daily sale: one item of each of the day's entries, for money.</summary>
public sealed class StoreUIDailySaleController : StoreGoodsCard
{
    public const string Template = "UI/UIStore/StoreUIDailyPurchaseGroup";

    StoreDailySaleConfig config = null!;

    /// <summary>
    /// Unlike the bundle's order, this one moves to the second row after one item. Four items thus
    /// stand two and two, where a bundle would fill its first row and then begin the second.
    /// </summary>
    protected override string[] CellPaths => [FirstRow + 1, SecondRow + 1, SecondRow + 2, FirstRow + 2, SecondRow + 3, SecondRow + 4];

    public void SetData(StoreDailySaleConfig config, List<ShopDailySaleConfig> rows)
    {
        this.config = config;
        ShowItems(StoreDailySaleModel.LinesOf(rows));
        this.Part<LocalizeTextLabel>(PriceButton + "/DiscountText").SetText(Store.GetPriceText(config.ShopItemId, config.Price));
        // The former price shows only if it is really higher than the present one.
        this.Part(PriceButton + "/PriceTextGroup").Active = config.OriginalPrice > config.Price;
        this.Part<LocalizeTextLabel>(PriceButton + "/PriceTextGroup/PriceText").SetText(StoreUIModel.Dollars(config.OriginalPrice));
    }

    public override void OnBuyClicked() => Store.Purchase(config.ShopItemId, Store.biExtraData);

    [NotUsed] public void OnInfoClicked() => StoreUIDailyDealController.Explain(Node);
}
