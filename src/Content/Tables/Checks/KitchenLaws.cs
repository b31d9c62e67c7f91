/*
 * Checks the tables of one restaurant map and reports what can't be cooked, bought or won. Check
 * loads the foods first, because the later steps look parts and wishes up in that shared
 * dictionary. Places, foods and upgrades are then compared with each other, and each level is
 * checked together with its timeline. CheckLevel weighs the goal against what the guests order,
 * and CheckTime lets a NewCook play the level with the cooking times and prices that LevelOf finds
 * open by then.
 */
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>Everything that customers wish for can be cooked in time, and every level can be won.</summary>
sealed class KitchenLaws(TableBook book, int map) : Laws(book)
{
    /// <summary>
    /// Values of LevelPassType. Every other value falls to the default branch in CheckLevel, which
    /// sets no upper limit from the guest list.
    /// </summary>
    const int Dishes = 1, Likes = 2;
    /// <summary>
    /// Values of LevelFailType, a column of its own: 2 means something else here than it does for
    /// LevelPassType.
    /// </summary>
    const int Burning = 2, Leaving = 3, Anything = 4;
    const int ItemLevels = 3;

    /// <summary>Even a level that explains something asks for more than an eighth of what somebody new gets.</summary>
    const int TooEasy = 8;

    /// <summary>The hard levels ask for a little more than that, which practice or a boost brings.</summary>
    const double Hard = 1.03;

    readonly string path = MapConfigSet.PathOf(map);
    /// <summary>
    /// Empty until Check fills it, so no other method may run before that.
    /// </summary>
    Dictionary<int, FoodConfig> foods = [];

    public override void Check()
    {
        // A food Id that occurs twice makes ToDictionary throw, so it ends the run instead of
        // becoming a report.
        foods = Rows<FoodConfig>(ConfigConst.C_FoodTableName).ToDictionary(food => food.Id);
        if (foods.Count == 0)
            return;

        CheckPlaces();
        CheckFoods();
        CheckUpgrades();
        NoGaps(Rows<CopyConfig>(ConfigConst.C_LevelTableName), level => LevelIds.NumberOf(level.LevelId), "Level");
        // Levels and timelines are paired by their position, not by an id, so both tables must
        // keep the same order. Zip stops at the end of the shorter one.
        foreach (var level in Rows<CopyConfig>(ConfigConst.C_LevelTableName).Zip(Rows<TimelineConfig>(ConfigConst.C_TimelineTableName)))
            CheckLevel(level.First, level.Second);
    }

    IEnumerable<T> Rows<T>(string table) => Book.Rows<T>(path, table);

    /// <summary>
    /// Bowls, plates and machines share one set of place numbers. A machine may have several rows
    /// with the same AreaId, and DistinctBy keeps one of them, or CheckPlaces would take the
    /// machine for two things. The rows are passed on as objects so that Report can name them.
    /// </summary>
    IEnumerable<(int Place, object Row)> Places() =>
    [
        .. Rows<FoodRegionConfig>(ConfigConst.C_DishRegionTableName).Select(place => (place.AreaId, (object)place)),
        .. Rows<PlateRegionConfig>(ConfigConst.C_TrayRegionTableName).Select(place => (place.AreaId, (object)place)),
        .. Rows<CookRegionConfig>(ConfigConst.C_CookRegionTableName).DistinctBy(machine => machine.AreaId)
            .Select(machine => (machine.AreaId, (object)machine)),
    ];

    void CheckPlaces()
    {
        foreach (var same in Places().GroupBy(place => place.Place).Where(same => same.Count() > 1))
            Report(same.Last().Row, $"Two things stand at the place {same.Key}.", "Give one of them another number.");
        // The second list of times matters only where PhaseFormulaId2 names something. CheckTime
        // picks from PhaseTime1 by upgrade level, counted from 0, so three entries serve the
        // levels 0 to 2.
        foreach (var machine in Rows<CookRegionConfig>(ConfigConst.C_CookRegionTableName))
            if (machine.PhaseTime1.Count != ItemLevels || (machine.PhaseFormulaId2 > 0 && machine.PhaseTime2.Count != ItemLevels))
                Report(machine, $"The machine at {machine.AreaId} has no time for each of its {ItemLevels} levels.",
                    "Write one time, or three.");
    }

    /// <summary>A part comes out of a bowl or a machine; a drink out of a machine.</summary>
    void CheckFoods()
    {
        var held = Rows<FoodRegionConfig>(ConfigConst.C_DishRegionTableName).Select(place => place.SupplyMaterial).ToHashSet();
        var made = Rows<CookRegionConfig>(ConfigConst.C_CookRegionTableName).Select(machine => machine.PhaseFormulaId1).ToHashSet();
        foreach (var food in foods.Values)
        {
            // The kinds "f" and "e" need a machine whose first formula makes them, and a bowl that
            // holds them doesn't count. For other foods either will do.
            if (food.Type is "f" or "e"
                ? !made.Contains(food.Id)
                : food.FoodHungPoint != "" && !held.Contains(food.Id) && !made.Contains(food.Id))
                Report(food, $"The food {food.Id} comes from nowhere.", food.Type is "f" or "e"
                    ? "It needs a machine that makes it."
                    : "Add a place that holds it, or a machine that cooks it.");
            if (food.Price.Count is not (0 or ItemLevels))
                Report(food, $"The food {food.Id} has no price for each of its {ItemLevels} levels.", "Write one price, or three.");
            // PriceOf adds up the parts of a dish and counts a part without a price as 0, so such
            // a part would add nothing to what the guest pays.
            if (food.FoodHungPoint != "" && food.Price.Count == 0)
                Report(food, $"The food {food.Id} makes its dishes no dearer.", "Give it a price.");
            // Each part must itself be a row of the food table, since the lookup throws on an
            // unknown id.
            foreach (var part in food.Ingredients.Where(part => foods[part].UnlockLevel > food.UnlockLevel))
                Report(food, $"The dish {food.Id} is there before its part {part}.", "Let it open with its last part.");
            // A plate is filled one part at a time, in the order of Ingredients. A dish of 1, 2, 3
            // needs a food of exactly 1, 2, and that one in turn needs a food of just 1. The same
            // parts in another order don't count.
            if (food.Ingredients.Count > 1 && !foods.Values.Any(before => before.Ingredients.SequenceEqual(food.Ingredients.SkipLast(1))))
                Report(food, $"{food.Id} can't be laid on a plate: nothing is made of all its parts but the last.",
                    "Add that food; its kind is \"begun\" if nobody wishes for it.");
        }
    }

    void CheckUpgrades()
    {
        var places = Places().Select(place => place.Place).ToHashSet();
        foreach (var item in Rows<UpgradeConfig>(ConfigConst.C_UpgradeTableName).GroupBy(item => item.Id))
        {
            // Compares the levels with a sorted copy of themselves. Equal neighbours pass: 1, 1, 3
            // is fine, while 1, 3, 2 is reported.
            if (!item.Select(step => step.UnlockLevelId).SequenceEqual(item.Select(step => step.UnlockLevelId).Order()))
                Report(item.First(), $"The steps of item {item.Key} open in the wrong order.", "Write the levels from low to high.");
            foreach (var food in item.First().FoodIds)
                MustExist(item.First(), foods, food, "food");
            foreach (var place in item.First().AreaIds.Where(place => !places.Contains(place)))
                Report(item.First(), $"Nothing stands at the place {place}.", "Correct the number.");
        }
    }

    void CheckLevel(CopyConfig level, TimelineConfig timeline)
    {
        // One entry for each dish ordered, repeats included, so that its Count is the number of
        // dishes the level can serve.
        var wishes = timeline.Infos.SelectMany(guest => guest.Foods).Select(id => foods[id]).ToList();
        foreach (var food in wishes.Where(food => food.UnlockLevel > level.LevelId).Distinct())
            Report(level, $"Somebody wishes for {food.Id}, which opens with {LevelIds.NameOf(food.UnlockLevel)}.",
                "Let them wish for something else.");
        if (timeline.Infos.Count < 2)
            Report(level, "A level needs two guests at least.", "Invite more.");

        // Customers of a timed level come again and again. How many coins there are is a question of tips and combos, and so of time.
        var most = level.LevelPassType switch
        {
            Dishes => wishes.Count,
            Likes => timeline.Infos.Count,
            _ => int.MaxValue,
        };
        // Three guests with two wishes each allow a goal of 6 dishes or 3 likes; 7 dishes would be
        // reported. With other goals the limit is int.MaxValue, and only CheckTime judges them.
        if (level.TimeOut == 0 && level.LevelPassValue > most)
            Report(level, $"The goal is {level.LevelPassValue}, but the guests bring {most} at most.",
                "Lower the goal, or let them wish for more.");
        if (level.LevelFailType == Burning && level.LevelPassType is not (Dishes or Likes))
            Report(level, "Where nothing may burn, who loses is offered super cook, which brings no coins.", "Count dishes or likes, or forbid something else.");
        CheckTime(level, timeline);
    }

    /// <summary>Somebody new must be able to win it.</summary>
    void CheckTime(CopyConfig level, TimelineConfig timeline)
    {
        // The first customer type stands for all guests, and the combo is the mean over all its
        // steps. Both tables need at least one row, since First and Average throw on none.
        var cook = new NewCook(foods, [.. Rows<CookRegionConfig>(ConfigConst.C_CookRegionTableName)], Book.Rows<CustomerTypeConfig>().First(),
            Book.Rows<ComboConfig>().Average(static step => step.Score),
            machine => machine.PhaseTime1[LevelOf(level.LevelId, item => item.AreaIds.Contains(machine.AreaId))],
            food => PriceOf(food, level.LevelId));
        var (score, lost) = cook.Play(level, timeline.Infos);
        // At most one of these is reported for a level, the unwinnable goal first. For a goal of
        // 100, a score of 97 is too low (97 * 1.03 = 99.91), 98 is enough, and anything above 800
        // is too easy.
        if (score * Hard < level.LevelPassValue)
            Report(level, $"Somebody new gets {score} at most, and the goal is {level.LevelPassValue}: {lost} guests lose patience.",
                "Give the guests more patience, let them come later, or lower the goal.");
        else if (score > TooEasy * level.LevelPassValue)
            Report(level, $"The goal is {level.LevelPassValue}, and even somebody new gets {score}.", "Ask for more. Is a digit missing?");
        else if (lost > 0 && (level.LevelFailType is Leaving or Anything))
            Report(level, $"Nobody may leave, but somebody new can't keep {lost} guests from it.",
                "Give the guests more patience, or let them come later.");
    }

    /// <summary>What a food brings with every upgrade that is open by then.</summary>
    int PriceOf(FoodConfig food, int level) =>
        food.Ingredients.Count > 0 ? food.Ingredients.Sum(part => PriceOf(foods[part], level))
        : food.Price.ElementAtOrDefault(LevelOf(level, item => item.FoodIds.Contains(food.Id)));

    /// <summary>How far an upgrade item is open by then. An event's kitchen says itself how good it is.</summary>
    int LevelOf(int level, Func<UpgradeConfig, bool> isMeant)
    {
        var steps = Rows<UpgradeConfig>(ConfigConst.C_UpgradeTableName).Where(isMeant).ToList();
        // A row for this level in the event table overrides the steps. Otherwise the highest open
        // step counts: if steps 1 and 2 open with levels 3 and 8, level 5 gives 1 and level 2
        // gives 0. Without any step the result is 0 as well, which picks the first time or price.
        return steps.Count > 0 && Rows<ActivityUpgradeConfig>(ConfigConst.C_ActivityUpgradeTableName).FirstOrDefault(row => row.activityLevelId == level) is { } kitchen
            ? kitchen.GetCookLv(steps[0].Id)
            : steps.Where(step => step.UnlockLevelId <= level).Select(static step => step.Level).DefaultIfEmpty().Max();
    }
}
