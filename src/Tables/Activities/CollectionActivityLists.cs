using System.Globalization;

namespace Dwellory.Tables;

/// <summary>
/// The lists inside the rows of the collection activities: '#' between entries, ',' between fields. The game and the content
/// build read them alike; one that is broken throws an <see cref="InvalidDataException"/>.
/// </summary>
public static class CollectionActivityLists
{
    /// <param name="ExtraTime">Milliseconds.</param>
    public sealed record LanternStep(int Require, Proceeds Reward, Proceeds Extra, int ExtraTime);

    /// <summary>The first four chests, then the one that repeats.</summary>
    public static (string Reward, string Weight)[] ChestTexts(this SpringChallengeConfig row) =>
    [
        (row.Chest1Reward, row.Chest1Weight), (row.Chest2Reward, row.Chest2Weight), (row.Chest3Reward, row.Chest3Weight),
        (row.Chest4Reward, row.Chest4Weight), (row.LoopChestReward, row.LoopChestWeight),
    ];

    public static void CheckChests(this SpringChallengeConfig row)
    {
        Demand(row.ChestPrice.Count > 0 && row.ChestPrice.Min() > 0, "Every chest needs a price above 0.");
        Demand(row.BasicRewardInterval > 0, "BasicRewardInterval must be at least 1.");
        var count = row.FragmentIds.Count + 2;
        foreach (var (reward, weight) in row.ChestTexts())
            Demand(Ranges(reward).Count == count && Numbers(weight).Length == count,
                $"A chest needs {count} entries and as many weights.");
    }

    /// <summary>The first four steps, then the one that repeats.</summary>
    public static LanternStep[] Steps(this LanternFestivalConfig row) =>
    [
        new(row.Reward1Require, Content(row.Reward1Content), Content(row.ExtraReward1Content), row.ExtraReward1Time),
        new(row.Reward2Require, Content(row.Reward2Content), Content(row.ExtraReward2Content), row.ExtraReward2Time),
        new(row.Reward3Require, Content(row.Reward3Content), Content(row.ExtraReward3Content), row.ExtraReward3Time),
        new(row.Reward4Require, Content(row.Reward4Content), Content(row.ExtraReward4Content), row.ExtraReward4Time),
        new(row.LoopRewardRequire, Content(row.LoopRewardContent), Content(row.ExtraLoopRewardContent), row.ExtraLoopRewardTime),
    ];

    /// <summary>A lantern step's reward. It has a third field that nobody reads; without it, it is no diamonds.</summary>
    public static Proceeds Content(string text) =>
        text.Split(',') is [var id, var amount, _, ..] ? new(Number(id), Number(amount)) : new(ConstDefine.RESOURCE_GEM_ID, 0);

    /// <summary>For each gift box the number of buildings that opens it, and what is inside.</summary>
    public static List<(int Target, List<Proceeds> Rewards)> GiftBoxes(this EasterChallengeConfig row) =>
    [
        .. new[] { row.GiftBox1, row.GiftBox2, row.GiftBox3 }.Select(static text => text.Split('#', 2))
            .Select(static box => (Number(box[0]), Rewards(box.ElementAtOrDefault(1) ?? ""))),
    ];

    /// <summary>After how many opened chests which reward can be claimed.</summary>
    public static List<(int Target, Proceeds Reward)> ProgressSteps(this GreenbackTreasureConfig row)
    {
        var (targets, rewards) = (Numbers(row.TargetOpenChestTimes, '#'), Rewards(row.TargetOpenChestRewards));
        Demand(rewards.Count >= targets.Length, "Each of TargetOpenChestTimes needs its reward.");
        return [.. targets.Zip(rewards)];
    }

    public static Dictionary<int, float> BetFactors(string text)
    {
        Dictionary<int, float> factors = [];
        foreach (var entry in Entries(text, 2))
        {
            Demand(float.TryParse(entry[1], CultureInfo.InvariantCulture, out var factor), $"\"{entry[1]}\" is no factor.");
            Demand(factors.TryAdd(Number(entry[0]), factor), $"The bet {entry[0]} has two factors.");
        }
        return factors;
    }

    /// <summary>Entries of what, least and most.</summary>
    public static List<(int Id, int Min, int Max)> Ranges(string text)
    {
        var ranges =
            Entries(text, 3).ConvertAll(static entry => (Id: Number(entry[0]), Min: Number(entry[1]), Max: Number(entry[2])));
        Demand(ranges.TrueForAll(static range => range.Min <= range.Max), $"In \"{text}\" a least amount is above its most.");
        return ranges;
    }

    public static List<(int, int)> Pairs(string text) =>
        Entries(text, 2).ConvertAll(static entry => (Number(entry[0]), Number(entry[1])));

    public static int[] Numbers(string text, char separator = ',') =>
        text == "" ? [] : Array.ConvertAll(text.Split(separator), Number);

    /// <summary>The last of a row of steps serves all later ones.</summary>
    public static T OrLast<T>(IReadOnlyList<T> steps, int index) =>
        steps[index >= 0 && index < steps.Count ? index : steps.Count - 1];

    public static void Demand(bool isSo, string fault)
    {
        if (!isSo)
            throw new InvalidDataException(fault);
    }

    static List<Proceeds> Rewards(string text) => Pairs(text).ConvertAll(static pair => new Proceeds(pair.Item1, pair.Item2));

    static List<string[]> Entries(string text, int fields)
    {
        List<string[]> entries = text == "" ? [] : [.. text.Split('#').Select(static entry => entry.Split(','))];
        Demand(entries.TrueForAll(entry => entry.Length >= fields), $"Each entry of \"{text}\" needs {fields} fields.");
        return entries;
    }

    static int Number(string text) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : throw new InvalidDataException(
            $"\"{text}\" is no number.");
}
