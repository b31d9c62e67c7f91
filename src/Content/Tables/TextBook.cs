using System.Text.Json;
using System.Text.RegularExpressions;
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>
/// The English texts: those of content/texts, one "key = text" a line, and the names that stand in the tables. A line
/// "key if Situation = text" holds what a key says instead while that is so.
/// The texts of "loading.txt" are built into the program, for the time before any bundle is there.
/// </summary>
public sealed partial class TextBook
{
    const string Locale = "en";
    const string Prefix = "&key.";
    const string If = " if ";

    sealed record Entry(string Text, string File, int Line);

    readonly ContentBuild build;
    readonly Dictionary<string, Entry> texts = [];
    readonly string loading;

    public TextBook(ContentBuild build)
    {
        this.build = build;
        loading = build.File("texts/loading.txt");
        foreach (var file in build.Files("texts", "*.txt"))
            Read(file);
    }

    /// <summary>The keys of all texts that stand in content/texts.</summary>
    public static IReadOnlySet<string> ReadKeys(ContentBuild build) =>
        build.Files("texts", "*.txt").SelectMany(File.ReadLines)
            .Where(line => !line.StartsWith('#') && line.Contains('='))
            .Select(line => line[..line.IndexOf('=')].Split(If)[0].Trim())
            .ToHashSet();

    /// <summary>The text that a row names with "&amp;key.", or null.</summary>
    public string? TextOf(string name) =>
        name.StartsWith(Prefix, StringComparison.Ordinal) && texts.TryGetValue(name[Prefix.Length..], out var entry) ? entry.Text : null;

    /// <summary>Adds the text of a table's cell under a key and returns the form in which rows name it.</summary>
    public string Add(string key, string text, TextRow row)
    {
        Add(key, text, row.Table.File, row.Line);
        return Prefix + key;
    }

    public void Write()
    {
        foreach (var (key, text) in texts)
        {
            if (key.Split(If) is [var usual, var when] && !(texts.ContainsKey(usual) && SituationOf(key) != Situation.None))
                build.Report(
                    text.File, text.Line, $"\"{usual}\" has no text of its own, or there is no situation \"{when}\".",
                    $"There are {string.Join(", ", Enum.GetNames<Situation>().Skip(1))}.");
            foreach (Match reference in Reference().Matches(text.Text))
                if (!texts.ContainsKey(reference.Groups[1].Value))
                    build.Report(
                        text.File, text.Line, $"\"{key}\" wants to hold the text \"{reference.Groups[1]}\", which doesn't exist.",
                        "Correct the name between %{ and }.");
        }

        build.Add(LocaleConfigManager.Path + Locale + ".json", ToJson(texts));
        build.AddBuiltIn(LocaleConfigManager.BuiltInPath + Locale + ".json", ToJson(texts.Where(text => text.Value.File == loading)));
    }

    void Read(string file)
    {
        foreach (var (line, text) in File.ReadLines(file).Select((text, i) => (i + 1, text.Trim())))
        {
            if (text == "" || text.StartsWith('#'))
                continue;
            if (text.Split('=', 2, StringSplitOptions.TrimEntries) is [var key, var value] && key != "")
                Add(key, value is ['"', .., '"'] ? value[1..^1] : value, file, line);
            else
                build.Report(file, line, "This line has no key.", "Write \"key = text\".");
        }
    }

    void Add(string key, string text, string file, int line)
    {
        if (!texts.TryAdd(key, new Entry(text.Replace("\\n", "\n"), file, line)))
            build.Report(
                file, line, $"The key \"{key}\" has a text already, in {Path.GetFileName(texts[key].File)}:{texts[key].Line}.",
                "Take one of them out.");
    }

    static byte[] ToJson(IEnumerable<KeyValuePair<string, Entry>> texts) =>
        JsonSerializer.SerializeToUtf8Bytes(
            texts.Select(text => new LocaleItemConfig
            {
                Key = text.Key.Split(If)[0], If = SituationOf(text.Key), Value = text.Value.Text,
            }), RowWriter.Options);

    static Situation SituationOf(string key) =>
        key.Split(If) is [_, var when] && Enum.TryParse<Situation>(when, out var known) ? known : Situation.None;

    [GeneratedRegex("%{(.+?)}")]
    private static partial Regex Reference();
}
