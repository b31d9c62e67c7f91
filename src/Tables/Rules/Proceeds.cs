namespace Dwellory.Tables;

/// <summary>One line of a reward or a price: a resource and how much of it.</summary>
public sealed record Proceeds(int m_ResourceId, int m_Amount)
{
    /// <summary>Reads a reward text such as "101,50#401,10". What is no pair of numbers is left out.</summary>
    public static List<Proceeds> Parse(string? text)
    {
        List<Proceeds> lines = [];
        foreach (var entry in (text ?? "").Split('#', StringSplitOptions.RemoveEmptyEntries))
            if (ParseLine(entry) is { } line)
                lines.Add(line);
        return lines;
    }

    /// <summary>Reads one entry such as "101,50"; null when it is anything else.</summary>
    public static Proceeds? ParseLine(string entry) =>
        entry.Split(',') is [var id, var amount] && ToInt(id) is { } i && ToInt(amount) is { } a ? new Proceeds(i, a) : null;

    /// <summary>Joins a list of ids and one of amounts; a missing amount counts 1.</summary>
    public static List<Proceeds> FromList(IReadOnlyList<int> ids, IReadOnlyList<int> amounts) =>
        [.. ids.Select((id, i) => new Proceeds(id, i < amounts.Count ? amounts[i] : 1))];

    public static List<Proceeds> FromList(IReadOnlyList<int> ids, IReadOnlyList<uint> amounts) =>
        FromList(ids, [.. amounts.Select(static amount => (int)amount)]);

    static int? ToInt(string text) =>
        int.TryParse(text, out var value) ? value : null;
}
