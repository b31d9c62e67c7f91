using System.Xml.Linq;
using Dwellory.Content.Art;
using Dwellory.Engine;
using SkiaSharp;

namespace Dwellory.Content.Hill;

/// <summary>A building point with the recipes of all that can stand on it. The first is what the player finds there.</summary>
sealed record Site(int Id, Thing Place, IReadOnlyList<XElement> Buildings)
{
    /// <summary>
    /// What a built choice has besides its picture, such as smoke: the point's children, for all choices or for those they
    /// name.
    /// </summary>
    public IEnumerable<Thing> ExtrasOf(XElement building) => Place.Line.Elements()
        .Where(line => line.Attribute("choice") is null
            ? building != Buildings[0]
            : line.Words("choice").Contains(SpriteRecipes.NameOf(building)[^1..]))
        .Select(Thing.Read);
}

/// <summary>One area as "hill/{area}.xml" describes it, seen from the middle of its plot.</summary>
sealed class AreaPlan
{
    /// <summary>So far below the plot's middle its band of depth begins.</summary>
    public const float Base = 500;

    /// <summary>Floors lie this far behind the band, behind all that stands anywhere.</summary>
    const float FloorZ = 2000;

    static readonly string[] Places = ["Ground", "Point", "Dig", "Spot"];

    public AreaPlan(ContentBuild build, int area)
    {
        Xml = Load(build, area);
        var buildings = SpriteRecipes.Read(build, $"buildings/{area}.xml")
            .Where(recipe => int.TryParse(SpriteRecipes.NameOf(recipe), out _)).ToList();
        Sites = [.. Xml.Elements("Point").Select(line => ReadSite(line, buildings))];
        Scenery = [.. Xml.Elements().Where(line => !Places.Contains(line.Name.LocalName)).Select(Thing.Read)];
    }

    public XElement Xml { get; }
    public IReadOnlyList<Site> Sites { get; }
    public IReadOnlyList<Thing> Scenery { get; }

    public static XElement Load(ContentBuild build, int area) => ContentXml.Load(build.File($"hill/{area}.xml"));

    public static string SceneryAtlas(int area) => $"HomeAtlas_{area}_tp_1";

    /// <summary>Its name keeps it out of the area's download.</summary>
    public static string LightAtlas(int area) => $"HomeLightAtlas_{area}";

    /// <summary>The depth within the area's band.</summary>
    public static float ZOf(Thing thing) =>
        thing.IsFlat ? FloorZ - 0.01f * thing.Line.ElementsBeforeSelf().Count() : (thing.Depth + Base) / Screen.UnitsPerWorld;

    /// <summary>Paints the scenery with one building on each point, as the game would stack them.</summary>
    public void Paint(SKCanvas canvas, SpritePainter painter, Func<Site, XElement> choose)
    {
        var scenery = Scenery.Where(thing => thing.IsPicture).Select(thing => (thing.Recipe, thing.At, Z: ZOf(thing)));
        var buildings = Sites.SelectMany(site => site.ExtrasOf(choose(site)).Where(extra => extra.IsPicture)
            .Select(extra => (extra.Recipe, At: site.Place.At + extra.At, Z: ZOf(extra.IsFlat ? extra : site.Place)))
            .Prepend((choose(site), At: site.Place.At, Z: ZOf(site.Place))));
        foreach (var (recipe, at, _) in scenery.Concat(buildings).OrderByDescending(thing => thing.Z))
            canvas.DrawPicture(painter.Record(recipe), at);
    }

    /// <summary>A building's id begins with its point's, or with one of the beginnings that "buildings" names.</summary>
    static Site ReadSite(XElement line, List<XElement> buildings)
    {
        var starts = line.Words("buildings").DefaultIfEmpty(line.Need("id")).ToList();
        var own = buildings.Where(recipe => starts.Any(SpriteRecipes.NameOf(recipe).StartsWith)).OrderBy(SpriteRecipes.NameOf)
            .ToList();
        return int.TryParse(line.Need("id"), out var id) && own.Count > 0
            ? new Site(id, new Thing(line, line.Place("at")), own)
            : throw line.Wrong($"No building of point {line.Need("id")} has a picture.",
                "Correct the id, or draw them in content/buildings.");
    }
}
