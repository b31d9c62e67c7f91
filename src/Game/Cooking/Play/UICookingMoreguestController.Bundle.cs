/*
 * Shows a second way out beside the offer: a shop bundle, revealed or hidden by animator states.
 * CheckShowFailBundle runs last in Init, because it looks the bundle up by BoostType, and keeps
 * the result in a field that ShowGoods and the buy button read. A tap on the button only starts
 * the purchase; GetFailBundleCallback plays the closing state once it has gone through.
 */
namespace Dwellory;

/// <summary>Beside the offer there may be a bundle that holds the same boost.</summary>
public sealed partial class UICookingMoreguestController
{
    const string Bundle = "Moreguest/FailurePackage/Root/";
    const int MostGoods = 3;

    MoreguestBundleConfig? bundle;

    void InitFailBundleNode() => this.Bind(Bundle + "GetBuy", OnBtnBuyFailBundle);

    void CheckShowFailBundle()
    {
        bundle = MoreguestBundleModel.Instance.GetConfig(BoostType);
        // A config alone is not enough: the bundle must also be open for this boost and level
        // result, or the plain layout plays.
        if (bundle is null || !MoreguestBundleModel.Instance.GetOpenState(BoostType, level.LevelResult))
        {
            Play("Moreguest_normal");
            return;
        }
        Play("Moreguest_popup");
        this.Part<Label>(Bundle + "GetBuy/PriceText").Text = MoreguestBundleModel.Instance.GetPrice(BoostType);
        this.Part<Image>(Bundle + "Picture").Sprite =
            StoreUIModel.GetPicture(Config.Common.GetShopConfig(bundle.ShopItemId)?.Image ?? "");
        for (var i = 0; i < MostGoods; i++)
            ShowGoods(this.Part($"{Bundle}CommoditiesGroup/CommodityCell{i + 1}"), i);
    }

    void ShowGoods(Node cell, int index)
    {
        // Ids and amounts are parallel lists, so the shorter one sets the limit: with 3 ids and 2
        // amounts, cells 1 and 2 show and cell 3 is hidden before its index is read.
        cell.Active = index < Math.Min(bundle!.RewardItemList.Count, bundle.RewardItemCountList.Count);
        if (!cell.Active)
            return;
        var (id, amount) = (bundle.RewardItemList[index], bundle.RewardItemCountList[index]);
        cell.Part<Image>("IconImage").Sprite = Icons.OfResource(id);
        cell.Part<LocalizeTextLabel>("QuantityText").SetText(RewardView.AmountText(new Proceeds(id, amount), AmountStyle.Plain));
    }

    void OnBtnBuyFailBundle()
    {
        AudioManager.PlaySound("sfx_button_s");
        if (OfferWindow.NeedNetwork())
            StoreUIModel.Instance.Purchase(bundle!.ShopItemId, MoreguestBundleBI.ClickBuyMonetization());
    }

    /// <summary>The bundle was bought, and its goods are the player's.</summary>
    public void GetFailBundleCallback() => Play("Moreguest_return");

    void Play(string state) => Node.Get<Animator>()?.Play(state);
}
