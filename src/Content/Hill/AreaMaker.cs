/*
 * Turns one area's plan and the tables into templates: a node tree for the area and a touchable
 * piece for each building. Make first lets Check stop the work when tables and plan disagree, then
 * records the buildings' outlines, lets CheckMounds report misplaced mounds, and adds the
 * templates last. Tips, brooms, feet and touch shapes are measured from those shared outlines. For
 * a fetched plot the full area goes into the _extra folder, and a single light picture takes its
 * usual place.
 */
using System.Xml.Linq;
using Dwellory.Content.Art;
using Dwellory.Content.Tables;
using Dwellory.Engine;
using SkiaSharp;
using static Dwellory.Content.Hill.Nodes;

namespace Dwellory.Content.Hill;

/// <summary>Makes the templates of one area: its art, its light version, and one for each building.</summary>
sealed class AreaMaker(int area) : IContentMaker
{
    /// <summary>A wide ruin takes one broom for each so many units.</summary>
    const float BroomReach = 150;

    /// <summary>The one event whose buildings count as the area's own.</summary>
    const string SevenDayBonus = "22";

    /// <summary>The heart of the mound on a dig point. Its rim may touch a building.</summary>
    static readonly SKRect Mound = new(-26, -16, 26, 2);

    public string Name => $"hill area {area}";

    /// <summary>
    /// Outlines are kept by recipe element, so a recipe may stand on only one point; a second use
    /// would throw while the dictionary is built.
    /// </summary>
    public void Make(ContentBuild build)
    {
        var (plot, plan, tables) = (new HillPlan(build).PlotOf(area), new AreaPlan(build, area), new TableSources(build, "tables"));
        Check(plan, tables);
        var (painter, compiler) = (new SpritePainter(build), Compiler(build));
        var shapes = plan.Sites.SelectMany(site => site.Buildings)
            .ToDictionary(recipe => recipe, recipe => new Silhouette(painter.Record(recipe)));
        CheckMounds(build, plan, shapes);
        // Buildings of other events go to a folder of their own, such as Building/7_activity,
        // unless the plot is fetched: then both kinds share Building/7_extra.
        var ofEvents = tables.Rows("building").Where(row => row.Optional("OpenActivityType") is not ("" or SevenDayBonus))
            .Select(row => row.Key).ToHashSet();

        var folder = plot.IsFetched ? $"Building/{area}_extra" : $"Building/{area}";
        foreach (var site in plan.Sites)
            foreach (var (recipe, id) in site.Buildings.Select(recipe => (recipe, SpriteRecipes.NameOf(recipe))))
                build.AddTemplate(compiler, $"{folder}{(!plot.IsFetched && ofEvents.Contains(id) ? "_activity" : "")}/{id}", id,
                    DrawBuilding(build, site, recipe, shapes[recipe]));

        var scenery = plan.Scenery.Select(thing => thing.ToNode(AreaPlan.SceneryAtlas(area), AreaPlan.ZOf(thing)));
        // A fetched area 7 is written as Building/7_extra/7_extra, and Area/7 then holds only the
        // light picture, at the depth ZOf gives an upright thing whose own depth is 0.
        build.AddTemplate(compiler, plot.IsFetched ? $"{folder}/{area}_extra" : $"Area/{area}", $"{area}", DrawArea(scenery));
        if (plot.IsFetched)
            build.AddTemplate(compiler, $"Area/{area}", $"{area}",
                DrawArea([Sprite("Light", $"{AreaPlan.LightAtlas(area)}#light")
                    .Put(default, AreaPlan.Base / Screen.UnitsPerWorld)]));

        // Boxes keep the order of the site's buildings, since DrawPoint takes the first for the
        // ruin. Dig points are numbered from 1 in the order of their lines, so moving a line
        // renumbers them.
        XElement DrawArea(IEnumerable<XElement> things) => Node(area,
            Node("Scenery", things),
            plan.Sites.Select(site => DrawPoint(site, [.. site.Buildings.Select(recipe => shapes[recipe].Box)])),
            plan.Xml.Elements("Dig").Select((line, index) => Mark(HomeTables.DigPointOf(area, index + 1), line)),
            Node("Spots", plan.Xml.Elements("Spot").Select(line => Mark(line.Need("name"), line))));
    }

    /// <summary>The tables and the area's file must tell of the same points, buildings and dig points.</summary>
    void Check(AreaPlan plan, TableSources tables)
    {
        var points = tables.Rows("point").Concat(tables.Rows("specialpoint"))
            .Where(row => HomePoint.AreaOf(row.ToNumber(row.Key)) == area).ToList();
        // The comparison runs both ways: here a table point without a line in the plan, next a
        // line whose id the tables lack or that occurs twice. The first mismatch throws.
        if (points.Find(row => plan.Sites.All(site => $"{site.Id}" != row.Key)) is { } lost)
            throw lost.Wrong($"Point {lost.Key} has no place on the hill.",
                $"Add <Point id=\"{lost.Key}\" at=\"x y\"/> to content/hill/{area}.xml.");
        if (plan.Sites.FirstOrDefault(site =>
            points.All(row => $"{site.Id}" != row.Key) || plan.Sites.Count(other => other.Id == site.Id) > 1) is { } odd)
            throw odd.Place.Line.Wrong($"Point {odd.Id} is placed twice, or is not in the tables of area {area}.",
                "Correct the id or take the line out.");

        // An area without visits must have no dig points at all, so leftover lines are refused
        // just like missing ones.
        var hasVisits = tables.Rows("area").Any(row => row.Number("area") == area && row.ToFlag(row.Text("visits")));
        if (plan.Xml.Elements("Dig").Count() != (hasVisits ? HomeTables.DigPoints : 0))
            throw plan.Xml.Wrong($"Area {area} needs {(hasVisits ? HomeTables.DigPoints : 0)} dig points.",
                "Write <Dig at=\"x y\"/> for each.");
    }

    /// <summary>A mound shows above all that stands: on a building, whichever choice that is, it would lie on the roof.</summary>
    static void CheckMounds(ContentBuild build, AreaPlan plan, Dictionary<XElement, Silhouette> shapes)
    {
        foreach (var dig in plan.Xml.Elements("Dig"))
        {
            // Silhouettes are measured from their point, so the mound is moved into that frame.
            // With a dig at 100,50 and a point at 80,40 its corner -26,-16 becomes -6,-6.
            var under = plan.Sites.SelectMany(site => site.Buildings.Where(building =>
                shapes[building].Meets(SKRect.Create(Mound.Location + dig.Place("at") - site.Place.At, Mound.Size)))).ToList();
            // This is reported, not thrown, so one run can name several mounds and the templates
            // are still made.
            if (under.Count > 0)
                build.Report(dig.Wrong($"The mound lies on building {string.Join(", ", under.Select(SpriteRecipes.NameOf))}.",
                    "Move it to ground that every choice leaves free.").Problem);
        }
    }

    static XElement Mark(object name, XElement line) => Node(name).Put(line.Place("at"), AreaPlan.ZOf(Thing.Read(line)));

    static XElement DrawPoint(Site site, SKRect[] boxes)
    {
        // The ruin's box places tip and brooms, while the union of the boxes centres FocusTip on
        // the room that all choices take up together.
        var (found, all) = (boxes[0], boxes.Aggregate(SKRect.Union));
        // A width of 150 gives one broom and 320 gives three, the most there can be. Each stands
        // in the middle of an equal share: two on a width of 300 are 75 and 225 from the left
        // edge.
        var brooms = site.Place.IsAfloat ? 0 : Math.Clamp((int)MathF.Ceiling(found.Width / BroomReach), 1, 3);
        return Node(site.Id,
            Node("Tip").Put(TipOf(site, found)),
            Node("FocusTip").Put(site.Place.Line.Attribute("focus") is null
                ? new SKPoint(all.MidX, all.MidY)
                : site.Place.Line.Place("focus")),
            Enumerable.Range(0, brooms)
                .Select(n => Node($"BroomPoint{n}").Put(new SKPoint(found.Left + found.Width * (n + 0.5f) / brooms, found.MidY))))
            .Put(site.Place.At, AreaPlan.ZOf(site.Place));
    }

    /// <summary>
    /// A written tip wins, for the ruin and for the choices alike. Otherwise an upright thing is
    /// marked 8 units below its top, as y grows downwards.
    /// </summary>
    static SKPoint TipOf(Site site, SKRect box) =>
        site.Place.Line.Attribute("tip") is not null
            ? site.Place.Line.Place("tip")
            : new SKPoint(box.MidX, site.Place.IsFlat ? box.MidY : box.Top + 8);

    /// <summary>Where dust rises, or water splashes, when a building lands.</summary>
    static SKPoint FootOf(Site site, SKRect box) => new(box.MidX, site.Place.IsFlat ? box.MidY : box.Bottom - box.Height / 8);

    XElement DrawBuilding(ContentBuild build, Site site, XElement recipe, Silhouette shape)
    {
        var sprite = $"{BuildingMaker.MapAtlas($"{area}")}#{SpriteRecipes.NameOf(recipe)}";
        // Split by whether they are pictures, as those go into Around. A lookup gives an empty
        // sequence for a missing key, so neither kind need exist.
        var extras = site.ExtrasOf(recipe).ToLookup(extra => extra.IsPicture,
            extra => extra.ToNode(AreaPlan.SceneryAtlas(area), extra.IsFlat ? AreaPlan.ZOf(extra) : 0));
        // Clips written on the point's line win; after that flat is asked before afloat, so a
        // place that is both gets BuildingPart.
        return new XElement("Touch",
            new XAttribute("size", 0),
            new XAttribute("shape", shape.ToTouchShape()),
            new XAttribute("clips", (string?)site.Place.Line.Attribute("clips")
                ?? (site.Place.IsFlat ? "BuildingPart" : site.Place.IsAfloat ? "BuildingAfloat" : "Building")),
            recipe.Attribute("tree") is null ? Sprite("Picture", sprite, extras[false]) : DrawAppleTree(build, recipe, sprite),
            // What stands beside it comes when the building has landed, and keeps its place when that jumps.
            extras[true].Any() ? Node("Around", new XAttribute("clips", "Around"), extras[true]) : null,
            Node("Tip").Put(TipOf(site, shape.Box)),
            Node("Foot", site.Place.IsAfloat ? new XAttribute("tag", "Water") : null).Put(FootOf(site, shape.Box)),
            Node("CollectTip").Put(new SKPoint(shape.Box.MidX, shape.Box.MidY)));
    }

    /// <summary>The tree is a figure with an apple on each slot of its drawing; the skin "Apple3" shows the first three.</summary>
    static XElement DrawAppleTree(ContentBuild build, XElement recipe, string sprite)
    {
        // Slots are in the drawing's units, so they are scaled like the recipe. With three slots
        // the first apple has the skins Apple1 Apple2 Apple3 and the last only Apple3, so the skin
        // Apple2 shows two.
        var (slots, scale) = (new Drawing(build.File($"art/{recipe.Need("svg")}")).Slots, recipe.Number("scale", 1));
        var apples = slots.Select((slot, index) => Sprite($"Apple{index + 1}", "HomeAtlas_Surface_ii_tp_0#apple",
                new XAttribute("skins", string.Join(' ',
                    Enumerable.Range(index + 1, slots.Count - index).Select(count => $"Apple{count}"))))
            .Put(new SKPoint(slot.X * scale, (slot.Y - slot.Size / 2) * scale)));
        // The figure takes the name that the plain sprite would have, so the template has a child
        // called Picture either way.
        return new XElement("Figure", new XAttribute("name", "Picture"), new XAttribute("clips", "AppleTree"),
            new XAttribute("play", recipe.Need("tree")),
            Sprite("Tree", sprite, apples));
    }
}
