using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization.Metadata;

namespace Dwellory.Tables;

/// <summary>
/// A configuration text: one JSON object whose members are tables, each a list of rows. A text that stands in for another one is
/// read whole or not at all. Of a bundle's file there is no other one: there a row that can't be read is reported and left out.
/// </summary>
public sealed class TableFile : IDisposable
{
    readonly string name;
    readonly JsonDocument document;
    bool leavesRowsOut;

    TableFile(string name, JsonDocument document)
    {
        this.name = name;
        this.document = document;
    }

    /// <summary>Opens a bundle's file; a missing one is reported under its label and gives null.</summary>
    /// <exception cref="InvalidDataException">The text is no JSON object.</exception>
    public static TableFile? Open(ITableTexts texts, string path, string label)
    {
        if (texts.Read(path) is { Length: > 0 } text)
            return OfBundle(path, text);
        TableLog.Error($"Load {label} config error!");
        return null;
    }

    /// <exception cref="InvalidDataException">The text is no JSON object.</exception>
    public static TableFile OfBundle(string path, string text)
    {
        var file = Parse(path, text);
        file.leavesRowsOut = true;
        return file;
    }

    /// <exception cref="InvalidDataException">The text is no JSON object.</exception>
    public static TableFile Parse(string name, string text)
    {
        try
        {
            var document = JsonDocument.Parse(WithoutNulls(text));
            if (document.RootElement.ValueKind == JsonValueKind.Object)
                return new TableFile(name, document);

            document.Dispose();
            throw new InvalidDataException($"{name} is no JSON object of tables.");
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"{name} is no readable JSON: {e.Message}", e);
        }
    }

    /// <summary>Reads a file that is one bare list of rows.</summary>
    public static List<T> ParseRows<T>(string name, string text)
    {
        try
        {
            return JsonSerializer.Deserialize(WithoutNulls(text), TypeOf<List<T>>()) ?? [];
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"{name} has an unreadable row: {e.Message}", e);
        }
    }

    public bool Has(string table) => document.RootElement.TryGetProperty(table, out _);

    /// <summary>All rows of a table in file order; none when the file has no such table.</summary>
    /// <exception cref="InvalidDataException">A row does not fit its type.</exception>
    public List<T> Rows<T>(string table)
    {
        if (!document.RootElement.TryGetProperty(table, out var rows))
            return [];

        try
        {
            return rows.Deserialize(TypeOf<List<T>>()) ?? [];
        }
        catch (JsonException) when (leavesRowsOut && rows.ValueKind == JsonValueKind.Array)
        {
            return [.. rows.EnumerateArray().SelectMany(row => ReadRow<T>(table, row))];
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"Table \"{table}\" of {name} has an unreadable row: {e.Message}", e);
        }
    }

    List<T> ReadRow<T>(string table, JsonElement row)
    {
        try
        {
            return ParseRows<T>($"Table \"{table}\" of {name}", $"[{row.GetRawText()}]");
        }
        catch (InvalidDataException e)
        {
            TableLog.Error($"{e.Message} The row is left out.");
            return [];
        }
    }

    /// <summary>The row of a table that must have one.</summary>
    /// <exception cref="InvalidDataException">The table is missing or empty.</exception>
    public T First<T>(string table) where T : class =>
        Rows<T>(table).FirstOrDefault() ?? throw new InvalidDataException($"Table \"{table}\" of {name} must hold a row.");

    /// <summary>A member that holds tables of its own; null when there is none.</summary>
    public TableFile? Inner(string member) =>
        document.RootElement.TryGetProperty(member, out var inner) ? Parse($"{name}/{member}", inner.GetRawText()) : null;

    /// <summary>A row that stands without a list; null when there is none.</summary>
    public T? Alone<T>(string member) where T : class =>
        document.RootElement.TryGetProperty(member, out var row) ? ParseRows<T>(name, $"[{row.GetRawText()}]")[0] : null;

    public void Dispose() => document.Dispose();

    /// <summary>A null counts as absent: a member keeps its usual value, and a list is one shorter.</summary>
    static string WithoutNulls(string text)
    {
        if (!text.Contains("null", StringComparison.Ordinal) || JsonNode.Parse(text) is not { } root)
            return text;
        Strip(root);
        return root.ToJsonString();

        static void Strip(JsonNode? node)
        {
            if (node is JsonArray list)
            {
                list.RemoveAll(static item => item is null);
                foreach (var item in list)
                    Strip(item);
            }
            else if (node is JsonObject members)
                foreach (var (key, value) in members.ToList())
                    if (value is null)
                        members.Remove(key);
                    else
                        Strip(value);
        }
    }

    static JsonTypeInfo<T> TypeOf<T>() =>
        (JsonTypeInfo<T>?)RowTypes.Default.GetTypeInfo(typeof(T))
        ?? throw new NotSupportedException($"{typeof(T)} is missing in {nameof(RowTypes)}.");
}
