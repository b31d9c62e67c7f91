using System.Text;
using Layer = System.Collections.Generic.Dictionary<string, System.Collections.Generic.Dictionary<string, string>>;

namespace Dwellory.Tables;

/// <summary>
/// Every text of the game by its key. What a server has sent comes first, then the shipped tables,
/// then the few texts that are built into the application for the time before any download.
/// </summary>
public sealed class LocaleConfigManager(GameTables tables)
{
    public const string Path = "Configs/LocaleConfig/locale_";
    public const string BuiltInPath = "Export/Configs/LocaleConfig/locale_loading_";

    const string KeyMark = "&key";

    public static IReadOnlyList<string> SupportedLocales { get; } = ["en", "kr", "jp", "fr", "de"];

    readonly Layer localeConfigs = [];
    readonly Layer bakLocaleConfigs = [];
    readonly Dictionary<(string Locale, string Key), List<(Situation When, string Text)>> others = [];
    bool loadedFromApp;

    /// <summary>Whether something is so with the player. The game knows; on a server nothing is.</summary>
    public Func<Situation, bool> IsSo { get; set; } = static _ => false;

    /// <summary>All texts that stand in for another one in some situation. The first of a key whose situation holds is shown.</summary>
    public IEnumerable<(string Key, Situation When, string Text)> Others(string locale) =>
        from other in others where other.Key.Locale == locale from text in other.Value select (other.Key.Key, text.When, text.Text);

    /// <summary>Raised when texts have been read, for whoever keeps copies of some.</summary>
    public event Action? TextsRead;

    /// <summary>Reads the built-in texts, once.</summary>
    public void LoadBakLocale()
    {
        if (loadedFromApp)
            return;

        foreach (var locale in SupportedLocales)
            ReadLocale(BuiltInPath + locale, locale, bakLocaleConfigs);
        loadedFromApp = true;
        TextsRead?.Invoke();
    }

    /// <summary>Reads the shipped texts, each language once.</summary>
    public void InitConfigs()
    {
        foreach (var locale in SupportedLocales.Where(l => !localeConfigs.ContainsKey(l)))
            ReadLocale(Path + locale, locale, localeConfigs);
        TextsRead?.Invoke();
    }

    void ReadLocale(string path, string locale, Layer into)
    {
        var text = tables.Texts.Read(path);
        if (string.IsNullOrEmpty(text))
            return;
        using var file = TableFile.OfBundle(path, $$"""{"texts":{{text}}}""");
        if (file.Rows<LocaleItemConfig>("texts") is not { Count: > 0 } rows)
            return;

        var texts = into[locale] = new Dictionary<string, string>(rows.Count);
        foreach (var row in rows)
            if (row.Key == "")
                TableLog.Debug($"key is {row.Key}  value is {row.Value}");
            else if (row.If == Situation.None)
                texts[row.Key] = row.Value;
            else if (!others.TryAdd((locale, row.Key), [(row.If, row.Value)]))
                others[(locale, row.Key)].Add((row.If, row.Value));
    }

    /// <summary>The key that code or a table names as "&amp;key.UI_button_ok". What bears no such mark comes back as it is.</summary>
    public static string KeyOf(string name)
    {
        name = name.Trim();
        return name.StartsWith(KeyMark, StringComparison.Ordinal) ? name[Math.Min(KeyMark.Length + 1, name.Length)..] : name;
    }

    /// <summary>The text of a key with its references filled in; the key itself when no table has it.</summary>
    public string GetLocalString(string key, string locale) => Resolve(key, locale, []);

    /// <summary>The text that one layer holds for a key, with its references filled in from all layers.</summary>
    /// <param name="open">The keys that are being filled in: a text that leads back to one of them gets its bare name.</param>
    public string ReplaceKeyVlaue(Layer layer, string locale, string key, string[]? open = null)
    {
        var text = layer[locale][key];
        return text.Contains("%{") ? FillReferences(text, locale, [.. open ?? [], key]) : text;
    }

    string Resolve(string key, string locale, string[] open)
    {
        foreach (var layer in (ReadOnlySpan<Layer>)[ReplaceLocalConfigManager.Instance.GetLocaleConfigs(), localeConfigs, bakLocaleConfigs])
        {
            // A text for a situation stands in for shipped ones, not for what a server has sent. It may hold the usual one.
            if (layer == localeConfigs && others.GetValueOrDefault((locale, key))?.Find(text => IsSo(text.When)).Text is { } other
                && !open.Contains("if " + key))
                return FillReferences(other, locale, [.. open, "if " + key]);
            if (layer.TryGetValue(locale, out var known) && known.ContainsKey(key) && !open.Contains(key))
                return ReplaceKeyVlaue(layer, locale, key, open);
        }
        return key;
    }

    /// <summary>Puts a text in place of each "%{name}"; a name never spans lines and is never empty.</summary>
    string FillReferences(string text, string locale, string[] open)
    {
        var filled = new StringBuilder();
        var rest = text.AsSpan();
        while (rest.IndexOf("%{") is >= 0 and var start)
        {
            var name = rest[(start + 2)..];
            var length = name.IndexOfAny('}', '\n');
            if (length > 0 && name[length] == '}')
            {
                filled.Append(rest[..start]).Append(Resolve(name[..length].ToString(), locale, open));
                rest = name[(length + 1)..];
            }
            else
            {
                filled.Append(rest[..(start + 2)]);
                rest = name;
            }
        }
        return filled.Append(rest).ToString();
    }
}
