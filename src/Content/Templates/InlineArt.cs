using System.Xml.Linq;
using Dwellory.Content.Art;
using Dwellory.Engine;

namespace Dwellory.Content.Templates;

/// <summary>
/// Pictures that a template draws on the spot, art="💎" or svg="ui/star.svg", in place of a sprite from an atlas. Those
/// of one folder share an atlas.
/// </summary>
sealed class InlineArt(string folder)
{
    static readonly string[] Attributes = ["art", "svg", "show", "hide", "swap"];

    readonly Dictionary<string, XElement> recipes = [];

    public string Atlas { get; } = folder[(TemplateSources.Folder.Length + 1)..].Replace('/', '_') + "_Inline";

    public bool IsEmpty => recipes.Count == 0;

    public static bool Reads(string attribute) => Attributes.Contains(attribute);

    /// <summary>Notes a picture and gives back the sprite that will show it.</summary>
    public string Take(XElement element, IReadOnlyDictionary<string, string> attributes)
    {
        var recipe = new XElement("Sprite", Attributes.Where(attributes.ContainsKey).Select(name => new XAttribute(name, attributes[name])));
        if (SideOf(element, attributes) is { } side)
            recipe.SetAttributeValue("size", side);
        else if (attributes.ContainsKey("art"))
            throw element.Wrong($"The picture {attributes["art"]} has no size.", "Add size=\"64\".");
        var name = string.Join(' ', recipe.Attributes().Select(attribute => attribute.Value));
        recipe.AddAnnotation(element);
        recipes.TryAdd(name, recipe);
        return $"{Atlas}#{name}";
    }

    public byte[] Paint(ContentBuild build)
    {
        var painter = new SpritePainter(build);
        using var file = new MemoryStream();
        AtlasPacker.Pack([.. recipes.Select(recipe => painter.Paint(recipe.Key, recipe.Value))]).Write(file);
        return file.ToArray();
    }

    static float? SideOf(XElement element, IReadOnlyDictionary<string, string> attributes)
    {
        var sides = new[] { "size", "width", "height" }.Where(attributes.ContainsKey).SelectMany(name => Placement.ParseNumbers(element, name, attributes[name])).ToList();
        return sides.Count > 0 ? sides.Max() : null;
    }
}
