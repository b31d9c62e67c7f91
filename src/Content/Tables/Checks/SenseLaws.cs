/*
 * Compares neighbouring figures and looks for texts and pictures that contradict their tables.
 * Check runs one method for each group of tables and tests the refill time of the cooking energy
 * itself. Most rules end in one of the two MustGrow methods: one takes the steps listed within a
 * single row, the other a figure from each row of a table. Both want values that never fall, so a
 * figure that should shrink is passed with its sign turned. Row order matters, since each value is
 * held only against the one before it.
 */
using System.Text.RegularExpressions;
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>
/// What holds in every table that makes sense, whatever its figures: what grows gets better, a text says what is counted, and two
/// things don't look the same. Most of what breaks these laws is a slip of the finger.
/// </summary>
sealed partial class SenseLaws(TableBook book, TextBook texts) : Laws(book)
{
    /// <summary>Who finds the stove cold in the evening can cook again in the morning.</summary>
    const int Night = 8 * 3600;

    /// <summary>
    /// The place of a word is its number, so "no" stands at 0 and "ten" at 10. NumberIn relies on
    /// this order.
    /// </summary>
    static readonly string[] NumberWords = ["no", "one", "two", "three", "four", "five", "six", "seven", "eight", "nine", "ten"];

    public override void Check()
    {
        CheckUpgrades();
        CheckLevels();
        CheckPacks();
        CheckTaskTexts();
        CheckLooks();
        // Seconds for one unit times the most a player can hold: 300 seconds and 100 units make
        // 30000, more than the 28800 of a night, and are reported.
        if (Book.Rows<GlobalConfig>().FirstOrDefault() is { } constants && constants.EnergyRefillTime * constants.MaxUserEnergy > Night)
            Book.Report(constants, nameof(constants.EnergyRefillTime), "The cooking energy needs more than a night to fill up.",
                $"Let it come sooner: {constants.MaxUserEnergy} in {Night / 3600} hours.");
    }

    void CheckUpgrades()
    {
        foreach (var machine in Book.Rows<CookRegionConfig>())
        {
            // Times must fall from step to step. Negated, 9, 7, 5 become -9, -7, -5, which grow.
            MustGrow(machine.PhaseTime1.ConvertAll(static seconds => -seconds), machine, "A better machine would cook more slowly.");
            MustGrow(machine.PhaseTime2, machine, "On a better machine food would burn sooner.");
        }
        foreach (var food in Book.Rows<FoodConfig>())
            MustGrow(food.Price, food, "A better food would bring less.");
    }

    void CheckLevels()
    {
        // Each table is compared by itself, so the last level of one is never held against the
        // first of the other.
        foreach (var table in (string[])[ConfigConst.C_CandyBuildingLevelTableName, ConfigConst.C_FriendTreeLevelTableName])
        {
            List<DecorationBuildingLevelConfig> levels = [.. Book.Rows<DecorationBuildingLevelConfig>(DecorationConfigManager.Path, table)];
            MustGrow(levels, static level => level.Limit, "A higher level would hold less.");
            MustGrow(levels, static level => level.RefillAmount, "A higher level would bring less.");
            MustGrow(levels, static level => -level.RefillTime, "A higher level would take longer.");
        }
        MustGrow(Book.Rows<DecorationHomeLevel>(), static level => level.HomeEXP, "A home level would end before the one below it.");
        MustGrow(Book.Rows<ComboConfig>(), static step => step.Score, "A longer combo would bring less.");
        MustGrow(Book.Rows<WheelStageConfig>(), static stage => stage.CoinUnit, "A later stage of the wheel would pay less.");
        MustGrow(Book.Rows<WheelBetConfig>(), static bet => bet.HomeLevel, "A higher bet would open before the one below it.");
    }

    /// <summary>Who buys more gets more for a dollar.</summary>
    void CheckPacks()
    {
        // Packs are compared only with others of their ProductType, from cheap to dear. Leaving
        // out those without a price also keeps zero out of the division.
        foreach (var packs in Book.Rows<ShopConfig>().Where(static pack => pack is { Amount: > 0, Price: > 0 }).GroupBy(static pack => pack.ProductType))
            MustGrow(packs.OrderBy(static pack => pack.Price), static pack => pack.Amount / pack.Price, "A dearer pack would be the worse bargain.");
    }

    void CheckTaskTexts()
    {
        foreach (var task in Book.Rows<DailyTaskConfig>())
        {
            // Words that are no number come back as -1 and drop out here. A task without a text
            // has no words at all.
            List<int> said = [.. Word().Matches(texts.TextOf(task.Name) ?? "").Select(static word => NumberIn(word.Value)).Where(static number => number >= 0)];
            // A text without any number counts as saying one, so it fits only a task that counts
            // to 1. Every number said must match: "Serve 3 guests two soups" is reported for a
            // count of 3, because of the two.
            if (said.DefaultIfEmpty(1).Any(number => number != task.Count))
                Report(task, $"The task counts to {task.Count}, but its text says {said.DefaultIfEmpty(1).First(number => number != task.Count)}.",
                    "Write the same number in both places.");
        }
    }

    /// <summary>
    /// Tries digits first, then the word list without regard to case. Anything else gives the -1 of
    /// IndexOf, which the caller filters out.
    /// </summary>
    static int NumberIn(string word) => int.TryParse(word, out var number) ? number : Array.IndexOf(NumberWords, word.ToLowerInvariant());

    void CheckLooks()
    {
        // Brings one report for a shared picture, on its last row, however many rows share it.
        foreach (var same in Book.Rows<ResourceConfig>().GroupBy(static resource => resource.Image).Where(static same => same.Count() > 1))
            Report(same.Last(), $"{same.Key} is the picture of {same.First().Id}, too.", "Give each its own, or nobody can tell them apart.");
    }

    /// <summary>
    /// Reports a row once at most, however often its steps fall. Equal neighbours pass, and an
    /// empty list or a single step has no pair to compare.
    /// </summary>
    void MustGrow(List<int> steps, object row, string otherwise)
    {
        if (steps.Zip(steps.Skip(1)).Any(static pair => pair.Second < pair.First))
            Report(row, otherwise, "Write the steps from the worst to the best; they may stay the same.");
    }

    void MustGrow<T>(IEnumerable<T> rows, Func<T, float> value, string otherwise) where T : notnull
    {
        // Copied to a list because the rows are walked twice, once from the start and once from
        // the second row.
        List<T> all = [.. rows];
        foreach (var (before, row) in all.Zip(all.Skip(1)))
            if (value(row) < value(before))
                Report(row, otherwise, "Correct its figures, or those of the row before it.");
    }

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word();
}
