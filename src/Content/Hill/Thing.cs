using System.Security.Cryptography;
using System.Text;
using System.Xml.Linq;
using Dwellory.Content.Art;
using SkiaSharp;

namespace Dwellory.Content.Hill;

/// <summary>Something that stands on the hill: a sprite's recipe with a place. Things that look alike share their sprite.</summary>
/// <param name="At">Its foot; y counts down.</param>
sealed record Thing(XElement Line, SKPoint At)
{
    /// <summary>What a line says about the object and not about its picture.</summary>
    static readonly string[] OfObject = ["at", "name", "layer", "depth", "clips", "speed", "choice", "clear"];

    public static Thing Read(XElement line) => new(line, line.Place("at", optional: true));

    /// <summary>Lies under all that stands, in the order of the file.</summary>
    public bool IsFlat => (string?)Line.Attribute("layer") == "ground";

    /// <summary>It stands in the water: what goes there sinks, and what comes splashes.</summary>
    public bool IsAfloat => (string?)Line.Attribute("layer") == "water";

    /// <summary>A picture on a foot of its own. Any other element, such as smoke, is a part of what it belongs to.</summary>
    public bool IsPicture => Line.Name == "Thing";

    /// <summary>How far up the picture it is sorted: its foot, moved by "depth".</summary>
    public float Depth => Line.Number("depth", 0) - At.Y;

    public XElement Recipe
    {
        get
        {
            var recipe = new XElement("Sprite", Line.Attributes().Where(word => !OfObject.Contains(word.Name.LocalName)),
                Line.Elements());
            recipe.SetAttributeValue("name",
                Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(recipe.ToString())))[..10]);
            recipe.AddAnnotation(Line);
            return recipe;
        }
    }

    /// <summary>Paints one sprite for each look among the things.</summary>
    public static void AddAtlas(ContentBuild build, string atlas, IEnumerable<Thing> things)
    {
        var recipes = things.DistinctBy(thing => thing.Line).Select(thing => thing.Recipe).DistinctBy(SpriteRecipes.NameOf)
            .Select(recipe => SpriteRecipes.Complete(build, recipe)).ToList();
        if (recipes.Count == 0)
            return;
        AtlasMaker.Add(build, atlas, SpriteRecipes.Paint(build, recipes));
        AtlasMaker.AddLights(build, atlas, recipes);
    }

    /// <summary>
    /// The object that shows it. A line that is no &lt;Thing&gt; is an element of the template language, such as
    /// &lt;Particles&gt;.
    /// </summary>
    public XElement ToNode(string atlas, float z)
    {
        var node = IsPicture
            ? new XElement("Sprite", new XAttribute("sprite", $"{atlas}#{SpriteRecipes.NameOf(Recipe)}"),
                Line.Attribute("name"), Line.Attribute("clips"), Line.Attribute("speed"))
            : new XElement(Line.Name, Line.Attributes()
                .Where(word => word.Name.LocalName is not ("at" or "layer" or "depth" or "choice")), Line.Elements());
        node.AddAnnotation(Line);
        return node.Put(At, z);
    }
}
