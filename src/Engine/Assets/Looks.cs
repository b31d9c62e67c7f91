namespace Dwellory.Engine;

/// <summary>The typefaces and the style sheet, which lie among the built-in files because the first screen already needs them.</summary>
public static class Looks
{
    /// <param name="builtIn">The folder of the files that are read before any bundle.</param>
    public static void Load(string builtIn)
    {
        var fonts = Path.Combine(builtIn, "Export", "Fonts");
        if (Directory.Exists(fonts))
            foreach (var file in Directory.GetFiles(fonts, "*.ttf"))
                if (int.TryParse(Path.GetFileNameWithoutExtension(file).Split('_')[^1], out var weight))
                    Use(file, () => Fonts.Add(weight, File.ReadAllBytes(file)));
        var styles = Path.Combine(builtIn, "Export", "Styles.xml");
        Use(styles, () => Stage.Styles = StyleSheet.Parse(File.ReadAllText(styles)));
    }

    static void Use(string file, Action load)
    {
        try
        {
            load();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException or FormatException)
        {
            Log.Warn($"'{file}' is missing or broken ({error.Message}). Build the content.");
        }
    }
}
