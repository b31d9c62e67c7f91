namespace Quenlo;

/// <summary>The tips that the loading screens show.</summary>
public static class GameTextUtils
{
    static readonly string[] tips = [.. Enumerable.Range(1, 12).Select(static number => $"&key.UI_tips_text{number}")];
    static readonly Dictionary<string, string[]> localTipsDict = [];

    /// <summary>Keeps the tips of all languages, whenever texts have been read.</summary>
    public static void PickupLocale()
    {
        foreach (var language in LocalizationManager.supportedLocale)
            localTipsDict[language] = [.. tips.Select(tip => LocalizationManager.Instance.GetLocalizedString(tip, language))];
    }

    /// <summary>One of the tips; nothing before the texts are read.</summary>
    [NotUsed]
    public static string GetRandomTip() =>
        localTipsDict.TryGetValue(LocalizationManager.Instance.GetCurrentLocale(), out var texts)
            ? texts[Stage.Random.Next(texts.Length)]
            : "";
}
