namespace Dwellory;

/// <summary>
/// The main screen's place for the one button of the special sales. The first sale that may show names its template.
/// </summary>
public sealed class SaleButtonListController : EntryColumn
{
    Entry[] entries = [];

    protected override IReadOnlyList<Entry> Entries => entries;

    protected override bool IsOld => Template != entries.FirstOrDefault()?.Template;

    static string? Template => SaleModel.Instance.OpenSales.FirstOrDefault() is { } sale ? "UI/" + sale.MainUIButton : null;

    protected override void OnReloading()
    {
        if (!IsOld)
            return;
        Clear();
        entries = Template is { } template ? [Entry.Of<HolidaySaleButtonController>(static () => true, template)] : [];
    }
}

/// <summary>Shows the best discount of the sales that may show, and how long that one lasts.</summary>
public sealed class HolidaySaleButtonController : EntryButton
{
    SaleConfig? best;

    public bool SentCollectionBI { get; set; }

    protected override bool IsDue => best is not null;
    protected override string Caption => SaleModel.Instance.GetActivityLeftTimeString(best!.ActivityBundleId);

    public override void Refresh()
    {
        best = SaleModel.Instance.OpenSales.MaxBy(static sale => sale.Discount);
        base.Refresh();
        if (best is null)
            return;
        this.Part<LocalizeTextLabel>("Root/Flag/Text").SetText($"{best.Discount}%");
        if (!SentCollectionBI)
            SaleModel.Report(best.ActivityBundleId, OpsEventAction.ShowIcon);
        SentCollectionBI = true;
    }

    protected override void OnClicked() => SaleModel.Instance.OpenSaleSpecialOfferUI();
}
