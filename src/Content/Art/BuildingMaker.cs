using System.Xml.Linq;
using Dwellory.Content.Tables;

namespace Dwellory.Content.Art;

/// <summary>
/// Paints what can stand in one area of the home, "buildings/{area}.xml": each building for the map by its id, and as
/// an icon. A recipe that bears an icon's name replaces the icon of that building.
/// </summary>
sealed class BuildingMaker(string recipes) : IContentMaker
{
    const string IconSize = "128";

    readonly string area = Path.GetFileNameWithoutExtension(recipes);

    // Raise the first number when the same recipes give other atlases.
    public string Version => $"2 {SpritePainter.Version}";

    public string Name => $"buildings {area}";

    public void Make(ContentBuild build)
    {
        var (buildings, icons) = Sort(SpriteRecipes.Read(build, recipes));
        AtlasMaker.Add(build, MapAtlas(area), SpriteRecipes.Paint(build, buildings));
        AtlasMaker.AddLights(build, MapAtlas(area), buildings);
        AtlasMaker.Add(build, IconAtlas(area), SpriteRecipes.Paint(build, icons));
    }

    /// <summary>The sprites that the recipes of a file give, each with its atlas.</summary>
    public static IEnumerable<(string Atlas, string Name)> NamesIn(ContentBuild build, string file)
    {
        var area = Path.GetFileNameWithoutExtension(file);
        var (buildings, icons) = Sort(SpriteRecipes.Read(build, ContentXml.Load(file)));
        return buildings.Select(building => (MapAtlas(area), SpriteRecipes.NameOf(building)))
            .Concat(icons.Select(icon => (IconAtlas(area), SpriteRecipes.NameOf(icon))));
    }

    public static string MapAtlas(string area) => $"HomeAtlas_{area}_tp_0";

    static string IconAtlas(string area) => $"BuildingIconAtlas_{area}";

    static (IReadOnlyList<XElement> Buildings, IReadOnlyList<XElement> Icons) Sort(IEnumerable<XElement> recipes)
    {
        var all = recipes.ToLookup(recipe => int.TryParse(SpriteRecipes.NameOf(recipe), out _));
        var own = all[false].Select(SpriteRecipes.NameOf).ToHashSet();
        return ([.. all[true]], [.. all[false], .. all[true].Select(ToIcon).Where(icon => !own.Contains(SpriteRecipes.NameOf(icon)))]);
    }

    static XElement ToIcon(XElement building)
    {
        var icon = new XElement(building);
        icon.AddAnnotation(building);
        icon.SetAttributeValue("name", (string?)building.Attribute("icon") ?? HomeChoice.IconOf(int.Parse(SpriteRecipes.NameOf(building))));
        icon.SetAttributeValue("size", IconSize);
        return icon;
    }
}
