/*
 * Lists which entries stand at the left edge of the main screen and of the activity restaurant and
 * beach party windows. Each entry pairs a controller type and its template with a condition that
 * is asked of the activity's model. The two classes supply just these tables and a few lookups;
 * showing and removing the buttons is left to EntryColumn.
 */
namespace Dwellory;

/// <summary>The buttons of the running activities, at the left edge of the main screen.</summary>
public sealed class ActivityButtonListController : EntryColumn
{
    /// <summary>
    /// Spring, Easter and treasure test IsOpenOrInReward, so their buttons outlast the run while
    /// rewards can still be collected. Lantern festival, level rush and beach party ask only
    /// whether the activity is open. A new entry has to choose between the two, or players lose the
    /// way to a leftover reward.
    /// </summary>
    protected override IReadOnlyList<Entry> Entries { get; } =
    [
        // fed by spins and visits
        Entry.Of<SpringChallengeButtonController>(
            static () => SpringChallengeModel.Instance.IsOpenOrInReward(), SpringChallengeButtonController.Template),
        Entry.Of<EasterChallengeButtonController>(
            static () => EasterChallengeModel.Instance.IsOpenOrInReward(), EasterChallengeButtonController.Template),
        Entry.Of<LanternFestivalButtonController>(
            static () => LanternFestivalModel.Instance.IsActivityOpened(), LanternFestivalButtonController.Template),
        Entry.Of<GreenbackTreasureButtonController>(
            static () => GreenbackTreasureModel.Instance.IsOpenOrInReward(), GreenbackTreasureButtonController.Template),

        // fed by cooking levels
        Entry.Of<PiggyBankButtonController>(
            static () => PiggyBankActivityModel.Instance.IsShown(), PiggyBankButtonController.Template),
        Entry.Of<LevelRushButtonController>(
            static () => LevelRushActivityModel.Instance.IsActivityOpened(), LevelRushButtonController.Template),
        Entry.Of<UIBeachPartyActivityButtonController>(
            static () => BeachPartyActivityModel.Instance.IsActivityOpened(), UIBeachPartyActivityButtonController.Template),

        Entry.Of<UILevelPassGuideEntry>(
            static () => LevelPassGuideModel.Instance.IsRunning, UILevelPassGuideEntry.Template, goes: true),
    ];

    /// <summary>
    /// Callers must expect null here and below, as the button may not be in the column.
    /// </summary>
    [NotUsed] public PiggyBankButtonController? PiggyBankButtonController => Find<PiggyBankButtonController>();
    [NotUsed] public UILevelPassGuideEntry? LevelPassGuideEntry => Find<UILevelPassGuideEntry>();
}

/// <summary>The sales that belong to the activity restaurant and the beach party, at the left edge of their windows.</summary>
public sealed class RestaurantActivityButtonListController : EntryColumn
{
    /// <summary>
    /// The second sale needs two things: it must be open, and the player must still lack some beach
    /// party building. Once the last one is owned, its condition turns false even if the sale goes
    /// on.
    /// </summary>
    protected override IReadOnlyList<Entry> Entries { get; } =
    [
        Entry.Of<UIBeachPartyActivityBuildingSaleEntryController>(
            static () => BeachPartyActivityBuildingSaleModel.Instance.IsActivityOpened(),
            UIBeachPartyActivityBuildingSaleEntryController.Template, goes: true),
        Entry.Of<UIBeachPartyActivitySaleEntryController>(
            static () => BeachPartyActivitySaleModel.Instance.IsActivityOpened() && !BeachPartyActivityModel.Instance.IsGotAllBuilding(),
            UIBeachPartyActivitySaleEntryController.Template, goes: true),
        Entry.Of<UILevelPropRushEntry>(
            static () => LevelPropRushBundleModel.Instance.IsActivityOpened(), UILevelPropRushEntry.Template, goes: true),
    ];
}
