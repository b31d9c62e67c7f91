/*
 * Draws three kinds of store cell, each filled through Init from one table row. The boost cell and
 * the diamond cell bind their button on creation and keep the row, so that a later tap knows what
 * to buy. A boost is paid for in diamonds on the spot and its count is drawn again, while a
 * diamond pack is handed to the store model as a purchase.
 */
namespace Dwellory;

// Plain cells for a layout that lists single goods. The store window has none of them.

/// <summary>A pack of boosts for diamonds.</summary>
[NotUsed]
public sealed class StoreUIBoostCellController : Component
{
    public const string Template = "UI/UIStore/StoreUIBoostCell";

    BoostConfig? config;

    static StoreUIModel Store => StoreUIModel.Instance;

    protected override void OnCreated() => this.Bind("Button", OnBuyClicked);

    public void Init(BoostConfig config)
    {
        this.config = config;
        this.Part<Image>("icon/icon").Sprite = Icons.OfResource(config.Id);
        this.Part<LocalizeTextLabel>("Number").SetTerm(config.Name);
        this.Part<LocalizeTextLabel>("Button/Label").SetText(config.CostDiamond);
        Refresh();
    }

    /// <summary>
    /// Before Init there is no row, and the count is then asked for id 0.
    /// </summary>
    public void Refresh()
    {
        this.Part<LocalizeTextLabel>("YouHave_Number/Number2").SetText(Store.BoostCount(config?.Id ?? 0));
        (this.Part("Button").Active, this.Part("ButtonFree").Active, this.Part("ButtonUnlock").Active) = (true, false, false);
    }

    public void OnBuyClicked()
    {
        var reason = new DIZE.ItemChangeReasonArgs(ItemChangeReason.BuyBoost);
        // CostDiamond takes its payment as part of this test, so the boosts are added only after
        // it has answered true. Without a row it is not even called.
        if (config is null || !UserDataMoudule.Instance.CostDiamond(config.CostDiamond, Store.biExtraData, reason))
            return;
        Store.AddBoost(config.Id, config.BuyCount, reason, disEvent: true);
        Refresh();
    }
}

/// <summary>The name of a bundle. It sells nothing.</summary>
[NotUsed]
public sealed class StoreUIBundleCellController : Component
{
    public const string Template = "UI/UIStore/StoreUIBundleCell";

    public void Init(BundleConfig config) => this.Part<LocalizeTextLabel>("Name").SetTerm(config.Name);
}

/// <summary>A pack of diamonds with its bonus in percent.</summary>
[NotUsed]
public sealed class StoreUIDiamondCellController : Component
{
    public const string Template = "UI/UIStore/StoreUIDiamondCell";

    ShopConfig? config;

    protected override void OnCreated() => this.Bind("Button", OnBuyClicked);

    public void Init(ShopConfig config)
    {
        this.config = config;
        this.Part<LocalizeTextLabel>("Button/Text").SetText(StoreUIModel.Dollars(config.Price));
        this.Part<LocalizeTextLabel>("Number").SetText(config.Amount);
        // A discount of 20 reads "+20% More". Zero or less writes an empty text, which also clears
        // what an earlier Init left.
        this.Part<LocalizeTextLabel>("MoreText")
            .SetText(config.Discount > 0 ? FormattableString.Invariant($"+{config.Discount}% More") : "");
        // Without a picture the icon keeps the sprite it has.
        if (StoreUIModel.GetPicture(config.Image) is { } picture)
            this.Part<Image>("icon").Sprite = picture;
    }

    public void OnBuyClicked() => StoreUIModel.Instance.Purchase(config?.Id ?? 0, StoreUIModel.Instance.biExtraData);
}
