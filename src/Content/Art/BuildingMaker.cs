using System.Xml.Linq;
using Dwellory.Content.Tables;
using Dwellory.Engine;

namespace Dwellory.Content.Art;

/// <summary>
/// Paints what can stand in one area of the home, "buildings/{area}.xml": each building for the map by its id, and as
/// an icon. A recipe that bears an icon's name replaces the icon of that building.
/// </summary>
sealed class BuildingMaker(string recipes) : IContentMaker
{
    const string IconSize = "128";

    readonly string area = Path.GetFileNameWithoutExtension(recipes);

    public string Version => $"1 {AtlasFile.Format}";

    public string Name => $"buildings {area}";

    public void Make(ContentBuild build)
    {
        var all = SpriteRecipes.Read(build, recipes).ToLookup(recipe => int.TryParse(SpriteRecipes.NameOf(recipe), out _));
        var (buildings, ownIcons) = (all[true].ToList(), all[false].ToList());
        var known = ownIcons.Select(SpriteRecipes.NameOf).ToHashSet();
        var icons = buildings.Select(ToIcon).Where(icon => !known.Contains(SpriteRecipes.NameOf(icon)));

        AtlasMaker.Add(build, $"HomeAtlas_{area}_tp_0", SpriteRecipes.Paint(build, buildings));
        AtlasMaker.Add(build, $"BuildingIconAtlas_{area}", SpriteRecipes.Paint(build, ownIcons.Concat(icons)));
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
