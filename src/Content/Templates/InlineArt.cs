using System.Xml.Linq;
using Dwellory.Content.Art;

namespace Dwellory.Content.Templates;

/// <summary>
/// Pictures that a template draws on the spot, sprite="💎" or sprite="ui/star.svg", in place of a sprite from an atlas.
/// Those of one folder share an atlas.
/// </summary>
sealed class InlineArt(string folder)
{
    static readonly string[] Changes = ["show", "hide", "swap"];

    readonly Dictionary<string, XElement> recipes = [];

    readonly string atlas = folder[(TemplateSources.Folder.Length + 1)..].Replace('/', '_') + "_Inline";

    /// <summary>Attributes that change a drawing: parts to show and hide, colours to swap.</summary>
    public static bool Reads(string attribute) => Changes.Contains(attribute);

    /// <summary>Tells an emoji or the file of a drawing from the name of a sprite.</summary>
    public static bool IsPicture(string sprite) => IsDrawing(sprite) || sprite.Any(letter => letter > '\u2000');

    static bool IsDrawing(string sprite) => sprite.Split('#')[0].EndsWith(".svg");

    /// <summary>Notes a picture and gives back the sprite that will show it.</summary>
    public string Take(XElement element, string picture, IReadOnlyDictionary<string, string> attributes)
    {
        var recipe = new XElement("Sprite",
            new XAttribute(IsDrawing(picture) ? "svg" : "art", picture),
            Changes.Where(attributes.ContainsKey).Select(name => new XAttribute(name, attributes[name])));
        if (SideOf(element, attributes) is { } side)
            recipe.SetAttributeValue("size", side);
        else if (!IsDrawing(picture))
            throw element.Wrong($"The picture {picture} has no size.", "Add size=\"64\".");
        var name = string.Join(' ', recipe.Attributes().Select(attribute => attribute.Value));
        recipe.AddAnnotation(element);
        recipes.TryAdd(name, recipe);
        return $"{atlas}#{name}";
    }

    /// <summary>Paints the pictures that were taken, if there are any.</summary>
    public void Paint(ContentBuild build, bool isBuiltIn = false)
    {
        if (recipes.Count == 0)
            return;
        var painter = new SpritePainter(build);
        AtlasMaker.Add(build, atlas, [.. recipes.Select(recipe => painter.Prepare(recipe.Key, recipe.Value)())], isBuiltIn);
    }

    static float? SideOf(XElement element, IReadOnlyDictionary<string, string> attributes)
    {
        var sides = new[] { "size", "width", "height" }.Where(attributes.ContainsKey)
            .SelectMany(name => Placement.ParseNumbers(element, name, attributes[name])).ToList();
        return sides.Count > 0 ? sides.Max() : null;
    }
}
