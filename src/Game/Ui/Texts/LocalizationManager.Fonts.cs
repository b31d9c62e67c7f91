namespace Quenlo;

/// <summary>What a language needs to be drawn. The game's own typeface serves all those that bring none.</summary>
public sealed partial class LocalizationManager
{
    string FontName => $"LocaleFont_{char.ToUpperInvariant(current_locale[0])}{current_locale[1..]} SDF";

    /// <summary>The name of the language's own typeface, which is loaded by then; null when there is none.</summary>
    public string? GetLocaleFont()
    {
        if (Fonts.Has(FontName))
            return FontName;
        var folder = $"Fonts/{current_locale}";
        var isDownloaded = AssetConfigController.Instance.UseAssetBundle && FilePathTools.IsFileExists(folder.ToLowerInvariant() + ".ab");
        if (GameAssets.Find<byte[]>($"{(isDownloaded ? "" : "Export/")}{folder}/{FontName}") is not { } file)
            return null;
        Fonts.Add(400, file, FontName);
        return FontName;
    }

    /// <summary>The text style that takes the place of a label's own in this language; null when there is none.</summary>
    public string? GetLocaleMaterial(string suffix) =>
        $"{FontName} {suffix}" is var style && Stage.Styles.Texts.ContainsKey(style) ? style : null;
}
