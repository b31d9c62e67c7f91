/*
 * Checks the slots and odds of every wheel stage, the box numbers of visits, and the two guided
 * wheels with their fixed results. Check gathers for each stage the slots whose range covers it
 * and tests them as one wheel. CheckGuided then follows the result list of a guided wheel spin by
 * spin and looks at the slot each one stops on.
 */
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>The wheels are whole, and the guided ones lead where their story goes.</summary>
sealed class WheelLaws(TableBook book) : Laws(book)
{
    const int Slots = 10, Boxes = 4, FirstStageWithTree = 3;
    const int Coins = 0, Diamonds = 1, Visit = 3, Steal = 4, Shield = 5;

    public override void Check()
    {
        var stages = Book.Rows<WheelStageConfig>().ToList();
        var slots = Book.Rows<WheelSlotConfig>().ToList();
        NoGaps(stages, stage => stage.Stage, "Stage");
        foreach (var stage in stages)
        {
            // Both ends of the range count, so a slot from stage 1 until 3 belongs to stages 1, 2
            // and 3.
            var wheel = slots.FindAll(slot => stage.Stage >= slot.FromStage && stage.Stage <= slot.UntilStage);
            // The sorted numbers must be exactly 0 to 9. A missing slot, a double one and one out
            // of range all break the equality.
            if (!wheel.Select(slot => slot.Slot).Order().SequenceEqual(Enumerable.Range(0, Slots)))
                Report(stage, $"The wheel of stage {stage.Stage} doesn't have one row for each of its {Slots} slots.",
                    "Look at FromStage and UntilStage of [wheelslot].");
            if (wheel.Sum(slot => slot.Odds) != 100)
                Report(stage, $"The odds of stage {stage.Stage} make {wheel.Sum(slot => slot.Odds)} percent.", "Let them make 100.");
            // Names only the first such slot of a stage, which is enough to find the range to
            // correct.
            if (stage.Stage < FirstStageWithTree && wheel.Find(slot => slot.Type is Steal or Shield) is { } early)
                Report(early, $"In stage {stage.Stage} there is no apple tree yet to steal from.",
                    $"Let steals and shields begin with stage {FirstStageWithTree}.");
        }

        foreach (var box in Book.Rows<VisitBoxConfig>().GroupBy(box => box.Box))
            if (box.Key is < 0 or >= Boxes)
                Report(box.First(), $"A visit has no box {box.Key}.", $"Boxes go from 0 to {Boxes - 1}.");

        CheckGuided("1", "spin_100", mayVisit: false);
        CheckGuided("2", "spin_101", mayVisit: true);
        // An empty table means that there is no guided visit, and passes.
        if (Book.Rows<SpinGuideBoxItem>().ToList() is { Count: > 0 } guided && guided.Count != Boxes)
            Report(guided[^1], $"The guided visit has {guided.Count} boxes.", $"Give it {Boxes}.");
    }

    void CheckGuided(string name, string table, bool mayVisit)
    {
        var slots = Book.Rows<SpinGuideRewardItem>(SpinGuideConfigManager.Path, table).ToList();
        // A wheel without slots or without a result of its name isn't checked.
        if (slots.Count == 0 || Book.Rows<SpinGuideResult>().FirstOrDefault(result => result.SpinName == name) is not { } result)
            return;

        if (slots.Count != Slots)
            Report(slots[^1], $"The guided wheel {name} has {slots.Count} slots.", $"Give it {Slots}.");
        for (var spin = 0; spin < result.ResultList.Count; spin++)
        {
            // A result is a place in the list, counted from 0. One outside the list gives null,
            // which fails both tests below and so is reported.
            var type = slots.ElementAtOrDefault(result.ResultList[spin])?.ItemType;
            var isEnd = mayVisit && spin == result.ResultList.Count - 1;
            // With four spins on wheel 2, the first three must stop on coins or diamonds and the
            // fourth on a visit. On wheel 1 the last spin follows the same rule as the others.
            if (isEnd ? type != Visit : type is not (Coins or Diamonds))
                Report(result, $"Spin {spin + 1} of the guided wheel {name} stops on a slot that its story doesn't know.",
                    "Let it stop on coins or diamonds, and only the very last spin of wheel 2 on a visit.");
        }
    }
}
