namespace Dwellory.Content.Tables;

/// <summary>
/// A table as designers write it: "[name]", a line with the names of the columns, then a line for each row, with two
/// or more spaces between the columns. "-" leaves a cell empty, "#" begins a comment line.
/// </summary>
public sealed class TextTable(ContentBuild build, Words words, string file, int line, string name, string[] columns)
{
    public string Name => name;
    public IReadOnlyList<string> Columns => columns;
    public List<TextRow> Rows { get; } = [];

    internal ContentBuild Build => build;
    internal Words Words => words;
    internal string File => file;

    /// <summary>Reads all tables of a file.</summary>
    public static IEnumerable<TextTable> Read(ContentBuild build, Words words, string file)
    {
        var name = "";
        TextTable? table = null;
        foreach (var (line, text) in System.IO.File.ReadLines(file).Select((text, i) => (i + 1, text.TrimEnd())))
        {
            if (text == "" || text.TrimStart().StartsWith('#'))
                continue;
            if (text.StartsWith('[') && text.EndsWith(']'))
                (name, table) = (text[1..^1], null);
            else if (name == "")
                build.Report(file, line, "This line belongs to no table.", "Begin the file with the name of a table, such as [shop].");
            else if (table == null)
                yield return table = new TextTable(build, words, file, line, name, Cells(text));
            else
                table.AddRow(line, Cells(text));
        }
    }

    public bool Has(string column) => Array.IndexOf(columns, column) >= 0;

    internal int IndexOf(string column)
    {
        var index = Array.IndexOf(columns, column);
        return index >= 0
            ? index
            : throw new ContentException(
                new Problem(file, line, $"The column \"{column}\" is missing.", "Add it; \"-\" stands for an empty cell."));
    }

    /// <summary>Reports columns that are most often misspelt.</summary>
    internal void ReportStrange(string column) =>
        build.Report(file, line, $"The column \"{column}\" means nothing in [{name}].", "Correct its name or take it out.");

    void AddRow(int row, string[] cells)
    {
        if (cells.Length == columns.Length)
            Rows.Add(new TextRow(this, row, cells));
        else
            build.Report(file, row, $"The row has {cells.Length} cells, but there are {columns.Length} columns.",
                "Put two spaces between the cells and \"-\" into empty ones.");
    }

    static string[] Cells(string text) => text.Split("  ", StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
}

/// <summary>A row of a <see cref="TextTable"/>. What can't be read is reported with its line and gives 0.</summary>
public sealed class TextRow(TextTable table, int line, string[] cells)
{
    public TextTable Table => table;
    public int Line => line;

    /// <summary>The first cell: what the row is about.</summary>
    public string Key => cells[0];

    public string Text(string column) => Or(cells[table.IndexOf(column)]);

    /// <summary>A cell of a column that not every table of the kind has.</summary>
    public string Optional(string column) => table.Has(column) ? Text(column) : "";

    /// <summary>The parts of a cell that are separated by commas.</summary>
    public IEnumerable<string> Parts(string column) => Split(Text(column));

    public int Number(string column) => ToNumber(Text(column));

    public List<int> Numbers(string column) => [.. Parts(column).Select(ToNumber)];

    public void Report(string what, string remedy) => table.Build.Report(table.File, line, what, remedy);

    public ContentException Wrong(string what, string remedy) => new(new Problem(table.File, line, what, remedy));

    internal static string Or(string cell) => cell == "-" ? "" : cell;

    internal static IEnumerable<string> Split(string cell) =>
        cell.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    public int ToNumber(string text) =>
        text == "" ? 0 : table.Words.ToNumber(text)
            ?? Unreadable(text, "Write a whole number, a level such as 1-12, a time such as 2h or the word of a resource.");

    public float ToDecimal(string text) =>
        text == "" ? 0
        : float.TryParse(text, out var number) ? number
        : Unreadable(text, "Write a number such as 0.5.");

    public bool ToFlag(string text) => text switch
    {
        "yes" => true,
        "" => false,
        _ => Unreadable(text, "Write \"yes\" or \"-\".") != 0,
    };

    public List<Dwellory.Tables.Proceeds> ToReward(string text)
    {
        if (text == "")
            return [];
        if (table.Words.ToReward(text) is { } reward)
            return reward;
        Unreadable(text, "Write a reward such as \"50 diamonds + 20 coins\".");
        return [];
    }

    int Unreadable(string text, string remedy)
    {
        Report($"\"{text}\" can't be read here.", remedy);
        return 0;
    }
}
