namespace Dwellory.Content.Tables;

/// <summary>All tables of a folder by their names. A table may go on in another file, with columns of its own.</summary>
public sealed class TableSources
{
    readonly ILookup<string, TextTable> tables;
    readonly HashSet<string> asked = [];

    public TableSources(ContentBuild build, string folder)
    {
        Words = new Words();
        tables = build.Files(folder, "*.txt").SelectMany(file => TextTable.Read(build, Words, file)).ToLookup(table => table.Name);
    }

    public Words Words { get; }

    public IEnumerable<TextTable> Tables(string name)
    {
        asked.Add(name);
        return tables[name];
    }

    public IEnumerable<TextRow> Rows(string name) => Tables(name).SelectMany(table => table.Rows);

    /// <summary>The names that begin with a text, such as those of all areas.</summary>
    public IEnumerable<string> Names(string start) =>
        tables.Select(table => table.Key).Where(name => name.StartsWith(start, StringComparison.Ordinal));

    /// <summary>Reports tables that nothing has asked for: their names are most often misspelt.</summary>
    public void ReportStrangeTables()
    {
        foreach (var table in tables.Where(table => !asked.Contains(table.Key)).SelectMany(table => table))
            table.Build.Report(table.File, 0, $"Nothing reads the table [{table.Name}].", "Correct its name or take it out.");
    }
}
