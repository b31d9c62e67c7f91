/*
 * Checks the style sheet and adds its bytes unchanged to the built-in resources; Vocabulary takes
 * its styles through the same Read.
 */
using Dwellory.Engine;

namespace Dwellory.Content.Templates;

/// <summary>Puts the style sheet among the built-in resources, since the first screen already needs it.</summary>
sealed class StyleMaker : IContentMaker
{
    const string File = "styles/look.xml";

    public string Name => "styles";

    public void Make(ContentBuild build)
    {
        // The result is dropped: a sheet that can't be parsed throws here, before it is added.
        Read(build);
        build.AddBuiltIn("Export/Styles.xml", System.IO.File.ReadAllBytes(build.File(File)));
    }

    public static StyleSheet Read(ContentBuild build)
    {
        var file = build.File(File);
        ContentXml.Load(file);
        try
        {
            return StyleSheet.Parse(System.IO.File.ReadAllText(file));
        }
        catch (FormatException error)
        {
            throw new ContentException(new Problem(file, 1, error.Message, "Mend the style."));
        }
    }
}
