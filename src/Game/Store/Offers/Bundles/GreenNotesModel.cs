/*
 * Sells currency packs without a limit, some with a bonus that depends on the player's state. The
 * bonus is worked out anew whenever goods or offers are made, so the window's cards and the
 * purchased goods follow the same rule.
 */
namespace Dwellory;

/// <summary>Sells the treasure box's currency. A pack holds a bonus once a day, or until a building is the player's.</summary>
public sealed class GreenNotesModel()
    : ActivityBundleModel<GreenNotesModel, GreenNotesConfig>(new(UIGreenNotesSaleController.Path, BundleCap.None))
{
    protected override OfferConfigManager<GreenNotesConfig> Table => LiveConfig.GreenNotes;

    /// <summary>
    /// Type 0 gives the bonus until the row is bought today; other types give it while the building
    /// named by the parameter is locked.
    /// </summary>
    public bool HasExtraReward(GreenNotesConfig config) => config.ExtraRewardType == 0
        ? !LastPurchaseIsToday(config.Id)
        : GameMain.App.DecorationMgr.IsBuildingLock(config.ExtraRewardParam);

    protected override PurchaseGoods GoodsOf(GreenNotesConfig row)
    {
        var goods = base.GoodsOf(row);
        // The bonus lines go last, and OfferOf passes on their number: two ordinary lines and one
        // bonus make three lines with ExtraLines 1.
        return goods with { Lines = [.. goods.Lines, .. ExtraOf(row)] };
    }

    protected override Offer OfferOf(GreenNotesConfig row) => base.OfferOf(row) with { ExtraLines = ExtraOf(row).Count };

    List<Proceeds> ExtraOf(GreenNotesConfig row) =>
        HasExtraReward(row) ? Proceeds.FromList(row.ExtraRewardItemList, row.ExtraRewardItemCountList) : [];
}

public sealed class UIGreenNotesSaleController : BundleWindow<GreenNotesModel>
{
    public const string Path = "UIGreenNotes/UIGreenNotesSale";

    public void SendBI(bool isAuto) => ReportOpening(OpsEventType.BanknotePack, isAuto);
}

public sealed class UIGreenNotesSaleEntry : BundleEntry<GreenNotesModel>
{
    public const string Template = "UI/UIGreenNotes/UIGreenNotesButton";

    public override void Refresh()
    {
        base.Refresh();
        // The flag follows the first row alone and is off when the table is empty or that row was
        // bought today.
        this.Part("Root/Flag").Active = LiveConfig.GreenNotes.GetFirstConfig() is { } first && !Model.LastPurchaseIsToday(first.Id);
    }

    protected override void OnClicked() => UIManager.Instance.OpenWindow<UIGreenNotesSaleController>()?.SendBI(isAuto: false);
}
