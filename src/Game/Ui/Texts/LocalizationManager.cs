using System.Text.RegularExpressions;

namespace Quenlo;

/// <summary>
/// The texts that the player reads. Code names them by "&amp;key." and the key, and so do the tables; what is no key comes
/// back as it is.
/// </summary>
public sealed partial class LocalizationManager
{
    public static LocalizationManager Instance => RunningGame.Current.Texts;

    /// <summary>The languages that the game knows.</summary>
    public static IReadOnlyList<string> supportedLocale => LocaleConfigManager.SupportedLocales;

    /// <summary>Raised when the game speaks another language.</summary>
    [NotUsed]
    public static event Action? OnLocalization
    {
        add => Instance.localized += value;
        remove => Instance.localized -= value;
    }

    event Action? localized;

    string current_locale = "en";
    bool isForceShowKey;

    /// <summary>Texts show their keys until the program ends: a help for translators.</summary>
    public void ForceShowKey(bool showsKeys = true) => isForceShowKey = showsKeys;

    public string GetCurrentLocale() => current_locale;

    /// <summary>Chooses the language at the start. The game plays in English.</summary>
    public void MatchLanguage() => SetCurrentLocale("en");

    public bool SetCurrentLocale(string? locale)
    {
        if (string.IsNullOrEmpty(locale) || locale == current_locale || !supportedLocale.Contains(locale))
            return false;
        current_locale = locale;
        Texts.TellChanged();
        localized?.Invoke();
        return true;
    }

    /// <summary>The language of the computer, as far as the game speaks it.</summary>
    [NotUsed] public string GetSystemLanguage() => GetLocal(GetSystemLanguage(Machine.Language));

    /// <summary>The game's code for a language, whether the game speaks it or not; "en" for any that has none.</summary>
    [NotUsed]
    public static string GetSystemLanguage(string system) => system switch
    {
        "ko" => "kr",
        "ja" => "jp",
        "it" => "en",
        _ => DeviceHelper.Languages.ContainsKey(system) ? system : "en",
    };

    [NotUsed] public string GetLocal(string language) => supportedLocale.Contains(language) ? language : "en";

    public string GetLocalizedString(string? key) => GetLocalizedString(key, current_locale);

    public string GetLocalizedString(string? key, string givenLocale)
    {
        var name = LocaleConfigManager.KeyOf(key ?? "");
        return name == "" || isForceShowKey ? name : Config.Locales.GetLocalString(name, givenLocale);
    }

    /// <summary>The text with its placeholders filled: "%s" in their order, or {0}, {1} by number.</summary>
    public string GetLocalizedStringWithFormats(string? key, params ReadOnlySpan<string> values)
    {
        var text = GetLocalizedString(key);
        return text == "" || text == key ? text : Fill(StringFormatTransformer(text), values);
    }

    public string GetLocalizedStringWithFormat(string? key, string content) => GetLocalizedStringWithFormats(key, content);

    /// <summary>Numbers the "%s" marks of a text: {0}, {1} and so on.</summary>
    public string StringFormatTransformer(string origin)
    {
        var next = 0;
        return StringMark().Replace(origin, _ => $"{{{next++}}}");
    }

    [NotUsed]
    public static string ReplaceFirst(string text, string search, string replace) =>
        text.IndexOf(search, StringComparison.Ordinal) is >= 0 and var at ? text[..at] + replace + text[(at + search.Length)..] : text;

    // A place without a value stays as it is written: a translator's slip must not stop the game.
    static string Fill(string format, ReadOnlySpan<string> values)
    {
        var given = values.ToArray();
        return Place().Replace(format, place => place.Value switch
        {
            "{{" => "{",
            "}}" => "}",
            _ => int.Parse(place.Groups[1].ValueSpan) is var at && at < given.Length ? given[at] : place.Value,
        });
    }

    [GeneratedRegex("%[sS]")]
    private static partial Regex StringMark();

    [GeneratedRegex(@"\{\{|\}\}|\{(\d{1,3})\}")]
    private static partial Regex Place();
}
