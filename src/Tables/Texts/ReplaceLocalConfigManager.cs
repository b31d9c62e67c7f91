namespace Dwellory.Tables;

/// <summary>Texts that came with events and sales. They stand before the shipped ones until the game ends.</summary>
public sealed class ReplaceLocalConfigManager
{
    readonly Dictionary<string, Dictionary<string, string>> localeConfigs = [];

    public static ReplaceLocalConfigManager Instance { get; } = new();

    public Dictionary<string, Dictionary<string, string>> GetLocaleConfigs() => localeConfigs;

    /// <summary>Adds texts, the last one of a key counts. A language without a text keeps the shipped one.</summary>
    public void AddedI18nConfigs(IEnumerable<AddedI18nConfig> rows)
    {
        foreach (var row in rows)
            foreach (var locale in LocaleConfigManager.SupportedLocales)
                Add(row.Key, locale, row.GetI18nString(locale));
    }

    void Add(string key, string locale, string text)
    {
        if (!localeConfigs.TryGetValue(locale, out var texts))
            localeConfigs[locale] = texts = [];

        if (string.IsNullOrEmpty(text))
        {
            TableLog.Debug($"A replacing text is empty: {locale},{key}");
            return;
        }

        TableLog.Debug($"A replacing text was added: {locale},{key},{text}");
        texts[key] = text;
    }
}
