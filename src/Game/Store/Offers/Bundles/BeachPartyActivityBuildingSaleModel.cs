/*
 * Sells beach party huts and a shell buff through the common activity bundle. The model adds both
 * to the goods of a row, and the base carries them into the offers that the window draws. When a
 * purchase arrives, the model grants them from the goods and not from the row, so a late delivery
 * keeps the terms of its own run. The entry button only opens the window.
 */
namespace Dwellory;

/// <summary>Sells the last hut of the beach party's section, and a buff that multiplies the shells for the rest of the run.</summary>
public sealed class BeachPartyActivityBuildingSaleModel()
    : ActivityBundleModel<BeachPartyActivityBuildingSaleModel, BeachPartyActivityBuildingSaleConfig>(new(
        UIBeachPartyActivityBuildingSaleController.Path, BundleCap.Run, IsBound: true,
        JobType.ActivityPopCD_BeachPartyBuildingSale, ClosesWhenBought: true))
{
    protected override OfferConfigManager<BeachPartyActivityBuildingSaleConfig> Table => LiveConfig.BeachPartyBuildingSale;

    /// <summary>
    /// The huts are checked first because PopUp starts the day's pause when it opens the window; a
    /// player who has every hut doesn't use it up.
    /// </summary>
    public bool OpenActivityWindowWithCheck() => !BeachPartyActivityModel.Instance.IsEveryHutEarned && PopUp() is not null;

    public override void OnGetPurchaseReward(ShopConfig product, string transactionId, PurchaseGoods goods)
    {
        foreach (var building in goods.Buildings)
        {
            // The goods name the run in which they were bought. When that is no longer the current
            // one, the hut is counted for the old run explicitly.
            if (goods.Offer != ActivityId)
                BeachPartyActivityModel.Instance.CountForRun(goods.Offer, building);
            GameMain.App.DecorationMgr.RewardBuilding(building, autoBuild: true);
        }
        // The buff is a position counted from one: 1 takes the first of ShellBuff.All, while 0
        // asks for index -1, where there is no element. It lasts as long as the run had left when
        // the goods were made up: with two hours left then, 7200000 milliseconds, even if delivery
        // takes an hour. Without such a length the present time left is used.
        if (ShellBuff.All.ElementAtOrDefault(goods.Buff - 1) is { } buff)
            BuffModel.Instance.AddBuff(buff.Type, goods.Began.Length > 0 ? (ulong)goods.Began.Length : GetActivityLeftTime());
        EventDispatcher.Instance.DispatchEvent(new BeachPartyBuildingSaleRefreshEvent());
        // Counts the purchase and closes the window, after the huts and the buff have been handed
        // out.
        base.OnGetPurchaseReward(product, transactionId, goods);
    }

    /// <summary>Starts a buff for the rest of the run, if one is on.</summary>
    public void StartBuff(BuffModel.BuffType buff)
    {
        if (IsRunning)
            BuffModel.Instance.AddBuff(buff, GetActivityLeftTime());
    }

    protected override PurchaseGoods GoodsOf(BeachPartyActivityBuildingSaleConfig row) =>
        base.GoodsOf(row) with { Buildings = row.RewardBuildingList, Buff = row.BuffRewardFactor };

    protected override Offer OfferOf(BeachPartyActivityBuildingSaleConfig row) => base.OfferOf(row) with
    {
        Picture = row.RewardBuildingList.Count == 0 ? null : ResourcesManager.Instance.GetSpriteVariant(
            "UIBeachPartyActivityBuildingSaleAtlas", "HolidaySale_Commodity_Icon_Building_" + row.BindActivitySection),
    };
}

public sealed class BeachPartyBuildingSaleRefreshEvent() : BaseEvent("BEACH_PARTY_ACTIVITY_BUILDING_SALE_REFRESH");

public sealed class UIBeachPartyActivityBuildingSaleController : BundleWindow<BeachPartyActivityBuildingSaleModel>
{
    public const string Path = "UIBeachPartyActivityBuildingSale/UIBeachPartyActivityBuildingSale";

    protected override void ShowCards()
    {
        base.ShowCards();
        // The picture comes from the first offer that still holds a building. Without one, the hut
        // is hidden and its sprite cleared.
        var hut = Offers.FirstOrDefault(offer => offer.Goods.Buildings.Count > 0)?.Picture;
        this.Part("Root/Picture/Hut").Active = hut is not null;
        this.Part("Root/Picture/Note").Active = Offers.Any(static offer => offer.Goods.Buff > 0);
        this.Part<Image>("Root/Picture/Hut").Sprite = hut;
    }

    /// <summary>
    /// The callback closes the party's main window as well as this one, so that neither covers the
    /// building.
    /// </summary>
    protected override void Preview(int buildingId) => BuildingPreview.Open(buildingId, EActivityType.OPS_EVENT_TYPE_BUFF_BUNDLE, () =>
    {
        Close();
        UIManager.Instance.CloseWindow(UIBeachPartyActivityMainUIController.Path, destroy: true);
    });
}

public sealed class UIBeachPartyActivityBuildingSaleEntryController : BundleEntry<BeachPartyActivityBuildingSaleModel>
{
    public const string Template = "UI/UIBeachPartyActivityBuildingSale/HolidaySaleButton";

    protected override void OnClicked() => UIManager.Instance.OpenWindow<UIBeachPartyActivityBuildingSaleController>();
}
