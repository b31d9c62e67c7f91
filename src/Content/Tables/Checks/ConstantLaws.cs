/*
 * Checks the numbers in the first GlobalConfig row against the tables they point into. Check looks
 * at the energy constants, the unlock points, the guide steps and the pieces of the first visit,
 * then CheckFirstPurse plays the first builds in their order. The lookup of buildings by point is
 * made once in Check and serves both the points and the purse. Many constants are read by name
 * through Value, so that a report can point at the very constant.
 */
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>What the constants name exists: a wrong number there would close a part of the game for good.</summary>
sealed class ConstantLaws(TableBook book) : Laws(book)
{
    /// <summary>The first builds have one price whatever is chosen, and the purse holds it. Their order is fixed.</summary>
    static readonly int[] FirstBuilds = [3100310, 3100320, 3100340, 3100220, 3100330, 3101620];

    /// <summary>Constants that name a point of the home.</summary>
    static readonly string[] Points =
    [
        nameof(GlobalConfig.SystemUnlockCondition), nameof(GlobalConfig.FakeSpin1UnlockCondition),
        nameof(GlobalConfig.FakeSpin2UnlockCondition),
        nameof(GlobalConfig.SpinUnlockCondition), nameof(GlobalConfig.CookingUnlockCondition),
        nameof(GlobalConfig.Day7BonusUnlockCondition),
        nameof(GlobalConfig.DailyTaskUnlockCondition), nameof(GlobalConfig.ShopUnlockCondition),
        nameof(GlobalConfig.FriendTreeSpecialGiftUnlockCondition), nameof(GlobalConfig.MainUINewbieGuide),
    ];

    public override void Check()
    {
        if (Book.Rows<GlobalConfig>().FirstOrDefault() is not { } constants)
            return;

        foreach (var name in (string[])[nameof(constants.MaxUserEnergy), nameof(constants.EnergyRefillTime),
            nameof(constants.EnergyGemPrice)])
            if (Value(constants, name) < 1)
                Book.Report(constants, name, $"Cooking energy doesn't work without {name}.", "Write at least 1.");

        // A building's number is that of its point with one more digit, so dividing by 10 gives
        // the point: 31003102 belongs to 3100310. Buildings that are owned, given or paid with
        // anything but coins stay out.
        var choices = Book.Rows<DecorationBuildingConfig>()
            .Where(building => building is { OpenType: 1, OpenResource: ConstDefine.RESOURCE_BUILDING_COIN_ID })
            .ToLookup(building => building.BuildingId / 10);
        foreach (var name in Points)
            if (!choices.Contains(Value(constants, name)))
                Book.Report(constants, name, $"{name} names {Value(constants, name)}, where nothing can be built for coins.",
                    "Name a point of the home that has a task.");

        var guides = ById<WorldGuideStep>(step => step.Id);
        // Chosen by name through reflection, so a new WorldGuide constant is checked without a
        // change here. It must hold an int for Value, unless its name ends in LevelId.
        foreach (var name in typeof(GlobalConfig).GetProperties().Select(member => member.Name).Where(name =>
            name.StartsWith("WorldGuide", StringComparison.Ordinal) && !name.EndsWith("LevelId", StringComparison.Ordinal)))
            if (!guides.ContainsKey(Value(constants, name)))
                Book.Report(constants, name, $"There is no guide step {Value(constants, name)}.",
                    "Correct the number, or add the step to [guide].");
        if (Book.Rows<FragementConfig>().All(fragment => fragment.Id != constants.NewbspinTOfragement))
            Book.Report(
                constants, nameof(constants.NewbspinTOfragement),
                $"There are no pieces {constants.NewbspinTOfragement} to find in the first visit.",
                "Name the pieces of a building that is open by then.");

        CheckFirstPurse(constants, choices);
    }

    /// <summary>
    /// The cast unboxes, so a constant of type long or float throws InvalidCastException instead of
    /// being converted.
    /// </summary>
    static int Value(GlobalConfig constants, string name) => (int)typeof(GlobalConfig).GetProperty(name)!.GetValue(constants)!;

    /// <summary>
    /// Until the diner stands there is no other source of coins than what surely comes. It must be enough for the dearest
    /// choices.
    /// </summary>
    void CheckFirstPurse(GlobalConfig constants, ILookup<int, DecorationBuildingConfig> choices)
    {
        var purse = constants.BuildingCoinInitialAmount;
        foreach (var point in FirstBuilds.Where(choices.Contains))
        {
            // This income comes before the price is taken and helps to pay for this very point.
            // That of wheel 1 is added after its point is paid, and so helps from the next one on.
            if (point == constants.SpinUnlockCondition)
                purse += CoinsOfWheel("2") + CoinsOfVisit() + CoinsOfFirstBox();
            var dearest = choices[point].MaxBy(choice => choice.Price)!;
            // A shortage stays in the purse: 500 coins less 560 leave -60, and a next price of 100
            // is then reported as 160 short.
            purse -= dearest.Price;
            if (purse < 0)
                Report(dearest,
                    $"A player who takes the dearest choices is {-purse} coins short of {dearest.BuildingId}, and nothing else pays yet.", "Lower the price, or let the guided wheels give more.");
            if (point == constants.FakeSpin1UnlockCondition)
                purse += CoinsOfWheel("1");
        }
    }

    int CoinsOfWheel(string name)
    {
        var slots = Book.Rows<SpinGuideRewardItem>(SpinGuideConfigManager.Path, name == "1" ? "spin_100" : "spin_101").ToList();
        var results = Book.Rows<SpinGuideResult>().FirstOrDefault(result => result.SpinName == name)?.ResultList ?? [];
        // Results are places in the list of slots, counted from 0, and a slot pays as often as it
        // is named. Results 2, 2, 5 with 100 coins in slot 2 and another ItemType in slot 5 give
        // 200. A place past the end gives null and drops out.
        return results.Select(slots.ElementAtOrDefault).Where(slot => slot is { ItemType: 0 }).Sum(slot => slot!.ItemCount);
    }

    /// <summary>
    /// Counts the least that a box can hold, because the purse may reckon with sure coins alone.
    /// </summary>
    int CoinsOfVisit() => Book.Rows<SpinGuideBoxItem>().Where(box => box.ItemId == ConstDefine.RESOURCE_BUILDING_COIN_ID)
        .Sum(box => box.ItemCountMin);

    int CoinsOfFirstBox() => Book.Rows<TaskLineConfig>().OrderBy(line => line.Id).Take(1)
        .SelectMany(line => Proceeds.Parse(line.rewards))
        .Where(line => line.m_ResourceId == ConstDefine.RESOURCE_BUILDING_COIN_ID)
        .Sum(line => line.m_Amount);
}
