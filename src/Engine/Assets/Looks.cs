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
                    Fonts.Add(weight, File.ReadAllBytes(file));
        var styles = Path.Combine(builtIn, "Export", "Styles.xml");
        if (File.Exists(styles))
            Stage.Styles = StyleSheet.Parse(File.ReadAllText(styles));
        else
            Log.Warn($"The styles are missing: there is no '{styles}'. Build the content.");
    }
}
