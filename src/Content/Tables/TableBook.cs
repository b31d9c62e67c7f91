using System.Text.Json;
using System.Text.Json.Nodes;

namespace Dwellory.Content.Tables;

/// <summary>All rows that the game will read, by file and table. It remembers where each was written.</summary>
public sealed class TableBook(ContentBuild build)
{
    readonly Dictionary<string, Dictionary<string, List<object>>> files = [];
    readonly Dictionary<object, TextRow> lines = new(ReferenceEqualityComparer.Instance);
    readonly Dictionary<string, TextRow> members = [];

    /// <summary>Makes sure that a file has a table, even if no row ever joins it.</summary>
    public List<object> Table(string path, string table)
    {
        if (!files.TryGetValue(path, out var tables))
            files[path] = tables = [];
        if (!tables.TryGetValue(table, out var rows))
            tables[table] = rows = [];
        return rows;
    }

    public T Add<T>(string path, string table, T row, TextRow line) where T : notnull
    {
        Table(path, table).Add(row);
        lines[row] = line;
        return row;
    }

    /// <summary>Adds a row that follows from another one.</summary>
    public T AddBeside<T>(object other, string path, string table, T row) where T : notnull => Add(path, table, row, lines[other]);

    /// <summary>Adds a table of the common file that has a single row, written with a line for each member.</summary>
    public void AddMembers<T>(RowReader reader, IEnumerable<TextRow> rows, string table) where T : class, new()
    {
        var written = rows.ToList();
        if (written.Count == 0)
            return;

        Add(Dwellory.Tables.GameConfigManager.Path, table, reader.ReadMembers<T>(written), written[0]);
        foreach (var line in written)
            if (!members.TryAdd(line.Key, line))
                line.Report($"\"{line.Key}\" has a value already.", "Take one of them out.");
    }

    /// <summary>All rows of a kind, whichever table they stand in.</summary>
    public IEnumerable<T> Rows<T>() => files.Values.SelectMany(tables => tables.Values).SelectMany(rows => rows).OfType<T>();

    public IEnumerable<T> Rows<T>(string path, string table) => Table(path, table).Cast<T>();

    public bool HasRows(string path) => files.TryGetValue(path, out var tables) && tables.Values.Any(rows => rows.Count > 0);

    public void Report(object row, string what, string remedy) => lines[row].Report(what, remedy);

    /// <summary>Reports the line of one member of a single row.</summary>
    public void Report(object row, string member, string what, string remedy) =>
        members.GetValueOrDefault(member, lines[row]).Report(what, remedy);

    public void Write()
    {
        foreach (var (path, tables) in files)
        {
            var file = new JsonObject();
            foreach (var (table, rows) in tables)
                Put(file, table.Split('/'), rows);
            build.Add(path + ".json", JsonSerializer.SerializeToUtf8Bytes(file, RowWriter.Options));
        }
    }

    /// <summary>
    /// Writes a table as a list of rows; "config/usergroup" lies inside of "config". A look stands alone, without a list.
    /// </summary>
    static void Put(JsonObject file, string[] place, List<object> rows)
    {
        foreach (var part in place[..^1])
            file = (JsonObject)(file[part] ??= new JsonObject());
        file[place[^1]] = rows is [Dwellory.Tables.ServerSaleUIConfig look] ? ToJson(look) : new JsonArray([.. rows.Select(ToJson)]);
    }

    static JsonNode? ToJson(object row) => JsonSerializer.SerializeToNode(row, row.GetType(), RowWriter.Options);
}
