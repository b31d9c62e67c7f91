/*
 * Holds the small widgets around the treasure boxes: the button that opens the main window, the
 * greenback counter, the double-drop sign, the fragment card and the column of entries. They take
 * their state from GreenbackTreasureModel and the sale models, and lead on to other windows. The
 * fragment card draws what SetData last gave it, and Refresh brings its state up to date.
 */
namespace Dwellory;

public sealed class GreenbackTreasureButtonController : CollectionButton
{
    public const string Template = "UI/UIOpenTreasureBoxActivity/UIOpenTreasureBoxActivityButton";

    bool m_IsFromSpin;

    static GreenbackTreasureModel Model => GreenbackTreasureModel.Instance;

    protected override ICollectionActivity Activity => Model;
    /// <summary>
    /// While the activity is open, a free box is news. Afterwards an unclaimed gem reward is, and
    /// that same test names the leftover window below.
    /// </summary>
    protected override bool HasNews => Model.IsActivityOpened() ? Model.CanFreeOpenBox() : Model.CanClaimGemReward();
    protected override string? LeftoverWindow => Model.CanClaimGemReward() ? UIOpenTreasureBoxActivityRewardController.Path : null;
    public void SetFlag(bool isFromSpin) => m_IsFromSpin = isFromSpin;

    [NotUsed] public void OpenTreasureBoxMainUI() => OpenMain();

    /// <summary>
    /// The flag is handed over after opening, because the main window's OnOpenWindow sets it back
    /// to false.
    /// </summary>
    protected override void OpenMain() =>
        UIManager.Instance.OpenWindow<UIOpenTreasureBoxActivityMainController>()?.SetFlag(m_IsFromSpin);
}

public sealed class GreenbackCurrencyNumController : TokenCounter
{
    const string Describe = "BgImage/DescribeImage";

    protected override IActivity Activity => GreenbackTreasureModel.Instance;
    /// <summary>
    /// Greenbacks still in the air are left out: 120 owned with 20 in flight show as 100.
    /// </summary>
    protected override int Balance => GreenbackTreasureModel.Instance.GetGreenbackAmount() - GreenbackTreasureModel.Instance.InTheAir;

    public void SetData(bool showExtraInfo) => this.Part(Describe).Active = showExtraInfo;

    protected override void OnCreated()
    {
        base.OnCreated();
        this.Bind(Describe, static () => UIManager.Instance.OpenWindow<UIOpenTreasureBoxActivityNoticeController>());
    }
}

/// <summary>The sign beside the wheel while greenbacks count twice.</summary>
public sealed class UIOpenBoxSpinDoubleGreenButtonController : EntryButton
{
    protected override bool IsDue => GreenbackTreasureModel.Instance.IsDoubleDrop();
    protected override string Caption => GreenbackTreasureModel.Instance.GetDoubleDropLeftTime();

    protected override void OnClicked()
    {
        // The double time may have run out while the sign was still up, so it is tested again.
        if (IsDue)
            UIManager.Instance.OpenWindow<UIOpenBoxSpinDoubleGreenNoticeController>();
    }
}

/// <summary>A fragment that the boxes hold, in the colour of its rarity. The cell without an item stands for the boosts.</summary>
public sealed class UIOpenTreasureBoxActivityItemController : FragmentCard
{
    GreenbackTreasureModel.LotteryItem? m_LotteryItem;

    public void SetData(GreenbackTreasureModel.LotteryItem? item)
    {
        m_LotteryItem = item;
        Refresh();
    }

    public void Refresh()
    {
        // The boost cell gets null, as does the friend tree's card when the list lacks that
        // fragment. Both then keep the look they had.
        if (m_LotteryItem is not { } item)
            return;
        Show(item.m_Id, SpringChallengeModel.GetFragmentState(item.m_Id));
        this.Part<Panel>("Background").Style = StyleOf(item);
    }

    /// <summary>
    /// A rarity whose name is Rare gives "card.rare". Invariant lowering keeps the style name the
    /// same in any device language.
    /// </summary>
    internal static string StyleOf(GreenbackTreasureModel.LotteryItem item) =>
        item.IsBoost ? "card" : "card." + item.m_Rarity.ToString().ToLowerInvariant();

    protected override bool HasArt() => TreasureWindow.HasArt();
    protected override CollectionPreviewWindow? OpenPreview() =>
        UIManager.Instance.OpenWindow<UIOpenTreasureBoxActivityPreviewController>();
}

/// <summary>The sales and the progress rewards, at the left edge of the main window.</summary>
public sealed class TreasureEntryListController : EntryColumn
{
    /// <summary>
    /// The last condition is the same test as that button's own IsDue, so the two have to change
    /// together.
    /// </summary>
    protected override IReadOnlyList<Entry> Entries { get; } =
    [
        Entry.Of<UIHalloweenBundleEntry>(
            static () => HalloweenBundleModel.Instance.IsActivityOpened(), UIHalloweenBundleEntry.Template, goes: true),
        Entry.Of<UIGreenNotesSaleEntry>(
            static () => GreenNotesModel.Instance.IsActivityOpened(), UIGreenNotesSaleEntry.Template, goes: true),
        Entry.Of<UIProgressRewardButtonController>(
            static () => GreenbackTreasureModel.Instance.HasProgressRewardLeft,
                "UI/UIOpenTreasureBoxActivity/UIProgressRewardButton"),
    ];
}
