using System.Globalization;
using System.Text.RegularExpressions;
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>
/// What designers write in place of numbers: "diamonds" for resource 101, "1-12" for level 12 of map 1,
/// "2h" for 7200 seconds, and "50 diamonds + 20 coins" for a reward.
/// </summary>
public sealed partial class Words
{
    readonly Dictionary<string, int> names = [];

    public void Add(string word, int number) => names[word] = number;

    public int? ToNumber(string text)
    {
        if (int.TryParse(text, NumberStyles.AllowLeadingSign, null, out var number))
            return number;
        if (Level().Match(text) is { Success: true } level)
            return LevelIds.Of(Int(level.Groups[1]), Int(level.Groups[2]));
        if (Duration().Match(text) is { Success: true } duration)
            return Int(duration.Groups[1]) * SecondsIn(duration.Groups[2].Value);
        return names.TryGetValue(text, out number) ? number : null;
    }

    /// <summary>The lines of a reward; null when any of them can't be read.</summary>
    public List<Proceeds>? ToReward(string text)
    {
        List<Proceeds> lines = [];
        foreach (var line in text.Split('+', StringSplitOptions.TrimEntries))
        {
            if (line.Split(' ', 2) is not [var amount, var what] || ToNumber(amount) is not { } count || ToNumber(what) is not { } resource)
                return null;
            lines.Add(new Proceeds(resource, count));
        }
        return lines;
    }

    static int SecondsIn(string unit) => unit switch { "s" => 1, "min" => 60, "h" => 3600, _ => 86400 };

    static int Int(Group group) => int.Parse(group.ValueSpan);

    [GeneratedRegex(@"^(\d+)-(\d+)$")]
    private static partial Regex Level();

    [GeneratedRegex("^([0-9]+)(s|min|h|d)$")]
    private static partial Regex Duration();
}
