using System.Reflection;
using System.Text.RegularExpressions;
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>
/// Makes the game's rows out of written ones. A column bears the name of the member that it fills. What the player reads
/// stands in quotes and becomes a text of its own; a reward is written "50 diamonds + 20 coins". The column "Reward"
/// fills a pair of lists, the resources and their amounts.
/// </summary>
public sealed partial class RowReader(TextBook texts)
{
    static readonly (string Resources, string Amounts)[] RewardLists =
        [("BundleItemList", "BundleItemCountList"), ("RewardItemList", "RewardItemCountList"), ("RewardIdList", "RewardCountList")];

    readonly HashSet<(TextTable, string)> strange = [];

    public T Read<T>(TextRow line) where T : new() => (T)Read(typeof(T), line);

    public object Read(Type type, TextRow line)
    {
        var row = Activator.CreateInstance(type)!;
        foreach (var column in line.Table.Columns)
            Fill(row, column, line);
        return row;
    }

    /// <summary>Makes one row out of a table that has a line for each member: its name and its value.</summary>
    public T ReadMembers<T>(IEnumerable<TextRow> lines) where T : new()
    {
        var row = new T();
        foreach (var line in lines)
            if (typeof(T).GetProperty(line.Key) is { } member)
                member.SetValue(row, Value(member, line, line.Text("value")));
            else
                line.Report($"There is no \"{line.Key}\".", "Correct the name or take the line out.");
        return row;
    }

    void Fill(object row, string column, TextRow line)
    {
        if (row.GetType().GetProperty(column) is { } member)
            member.SetValue(row, Value(member, line, line.Text(column)));
        else if (column == "Reward"
            && RewardLists.FirstOrDefault(lists => row.GetType().GetProperty(lists.Resources) != null) is (not null, _) lists)
            FillLists(row, lists, line.ToReward(line.Text(column)));
        else if (strange.Add((line.Table, column)))
            line.Table.ReportStrange(column);
    }

    static void FillLists(object row, (string Resources, string Amounts) lists, List<Proceeds> reward)
    {
        row.GetType().GetProperty(lists.Resources)!.SetValue(row, reward.ConvertAll(line => line.m_ResourceId));
        var amounts = row.GetType().GetProperty(lists.Amounts)!;
        amounts.SetValue(row, amounts.PropertyType == typeof(List<uint>)
            ? reward.ConvertAll(line => (uint)line.m_Amount)
            : reward.ConvertAll(line => line.m_Amount));
    }

    object Value(PropertyInfo member, TextRow line, string cell) => Type.GetTypeCode(member.PropertyType) switch
    {
        _ when member.PropertyType == typeof(Situation) => (Situation)ToKind(line, cell, Named<Situation>.Words),
        _ when member.GetCustomAttribute<KindAttribute>() is { Words: var kinds } => ToKind(line, cell, kinds),
        TypeCode.Int32 => line.ToNumber(cell),
        TypeCode.Single => line.ToDecimal(cell),
        TypeCode.Boolean => line.ToFlag(cell),
        TypeCode.String => ToText(member, line, cell),
        _ when member.PropertyType == typeof(List<int>) => TextRow.Split(cell).Select(line.ToNumber).ToList(),
        _ when member.PropertyType == typeof(List<float>) => TextRow.Split(cell).Select(line.ToDecimal).ToList(),
        _ when member.PropertyType == typeof(List<string>) => TextRow.Split(cell).ToList(),
        _ => throw new NotSupportedException($"No cell can fill {member.DeclaringType!.Name}.{member.Name}."),
    };

    static int ToKind(TextRow line, string cell, IReadOnlyDictionary<string, int> kinds)
    {
        if (!kinds.TryGetValue(cell, out var number))
            line.Report($"There is no kind \"{cell}\".", $"Write {string.Join(", ", kinds.Keys.Select(static word => word == "" ? "-" : word))}.");
        return number;
    }

    string ToText(PropertyInfo member, TextRow line, string cell)
    {
        if (cell is ['"', .., '"'])
            return texts.Add($"{line.Table.Name}_{line.Key}{(member.Name == "Desc" ? "_desc" : "")}", cell[1..^1], line);
        if (cell.Contains('#'))
            return string.Join('#', cell.Split('#').Select(entry => ToEntry(line, entry)));
        if (!Reward().IsMatch(cell))
            return cell;
        var reward = line.ToReward(cell);
        if (member.DeclaringType != typeof(LanternFestivalConfig))
            return Pack(reward);
        if (reward.Count > 1)
            line.Report($"{member.Name} has room for one reward, and \"{cell}\" are {reward.Count}.", "Keep one of them.");
        // The lantern festival takes a reward without a third field for none.
        return Pack(reward.Take(1)) + ",0";
    }

    /// <summary>An entry of a text that holds several: "25 diamonds" or "diamonds,5,10". What is neither stays as it is.</summary>
    static string ToEntry(TextRow line, string entry)
    {
        if (Reward().IsMatch(entry))
            return Pack(line.ToReward(entry));
        var numbers = entry.Split(',').Select(line.Table.Words.ToNumber).ToList();
        return numbers.Contains(null) ? entry : string.Join(',', numbers);
    }

    public static string Pack(IEnumerable<Proceeds> reward) =>
        string.Join('#', reward.Select(line => $"{line.m_ResourceId},{line.m_Amount}"));

    [GeneratedRegex(@"^[0-9]\w* \w+( \+ [0-9]\w* \w+)*$")]
    private static partial Regex Reward();
}
