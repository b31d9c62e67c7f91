/*
 * Builds the world map as one tree of nodes and hands it to the build as a template. Make reads
 * the hill plan, looks up a plot for each row of the "area" table, and from these lays land,
 * water, woods, area slots and camera positions under one scaled layer. Depth alone decides what
 * covers what: a greater z lies farther back. Camera also checks each position against the edge of
 * the land and throws where the view would cross it.
 */
using System.Xml.Linq;
using Dwellory.Content.Art;
using Dwellory.Content.Tables;
using Dwellory.Engine;
using SkiaSharp;
using static Dwellory.Content.Hill.Nodes;

namespace Dwellory.Content.Hill;

/// <summary>Makes the template of the world map: the land, the woods, a slot for each area and the camera's positions.</summary>
sealed class WorldMapMaker : IContentMaker
{
    /// <summary>
    /// The slot of the area at index i gets z = -1000 + 100 * i: the first row lies at -1000, the
    /// third at -800. The fifteenth reaches 400, the last step before WoodsZ.
    /// </summary>
    const float NearestBand = -1000, Band = 100;

    /// <summary>Woods stand behind every area and before every floor; the land lies behind all.</summary>
    const float WoodsZ = 500, LandZ = 3000;

    public string Name => "hill map";

    public void Make(ContentBuild build)
    {
        var hill = new HillPlan(build);
        // The order of the table's rows sets the index, and so the depth, of each slot. The list
        // is kept because slots and visiting positions both run through it.
        var areas = new TableSources(build, "tables").Rows("area").Select(row => hill.PlotOf(row.Number("area"))).ToList();
        var painter = new SpritePainter(build);
        var clouds = new CloudCover(build, hill, painter);
        // This ground is laid without the areas' own plans; the water below asks for one that
        // loads them. Particles join the things here, so that they are sorted among the woods by
        // depth.
        var things = hill.Things(hill.LayGround(painter)).Concat(hill.Xml.Elements("Particles").Select(Thing.Read));
        // The water gets LandZ - 1 = 2999, just before the land at 3000. Woods are written from
        // the farthest to the nearest.
        var content = Node("Content",
            Node("Surface",
                Land(hill.Box),
                Waves.Draw(hill.Xml, hill.LayGround(painter, area => AreaPlan.Load(build, area))).Put(default, LandZ - 1),
                Node("Woods", things.OrderByDescending(thing => thing.Depth)
                    .Select(thing => thing.ToNode(WoodsMaker.Atlas, thing.Depth / Screen.UnitsPerWorld)))
                    .Put(default, WoodsZ)),
            Node("Areas", areas.Select((plot, index) =>
                Slot(plot, clouds.Over(plot)).Put(plot.Middle, NearestBand + index * Band))),
            Node("StoryCenter"),
            Node("StoryRoot"),
            Node("MinPosition").Put(new SKPoint(hill.Box.Left, hill.Box.Bottom)),
            Node("MaxPosition").Put(new SKPoint(hill.Box.Right, hill.Box.Top)),
            Node("Heart", hill.Heart().Select((corner, index) => Node(index).Put(corner))),
            hill.Xml.Elements("Camera").Select(line => Camera(hill, line.Need("name"), line.Place("at"), line)),
            areas.Select(plot => Camera(hill, $"{plot.Area}VisitPosition", plot.View.At, plot.Line)));
        // Positions inside the tree stay in the units of the hill plan; this one scale turns them
        // into world units.
        var layer = Node("MapLayer", new XAttribute("scale", 1 / Screen.UnitsPerWorld), Node("Viewport", content));
        build.AddTemplate(Compiler(build), "World/WorldMap", "WorldMap", Node("WorldMap", layer));
    }

    /// <summary>A layer of tiles, whose grid begins in the upper left corner of the hill.</summary>
    static XElement Land(SKRect box) => Node("Land",
        new XElement("Group", new XAttribute("name", "Tiles"), new XAttribute("tag", "Tiles"), new XAttribute("size", LandMaker.Side),
            LandMaker.Tiles(box).Select(tile => Sprite("cell", $"{LandMaker.Atlas}#{tile.Name}").Put(tile.At - box.Location))))
        .Put(box.Location, LandZ);

    /// <summary>
    /// Make puts the slot at the plot's middle, so the anchor's x of 0 is that middle. The clouds
    /// wait under a node that starts inactive, and a line may leave out "loading".
    /// </summary>
    static XElement Slot(Plot plot, List<Thing> clouds) => Node(plot.Area,
        Node("BaseAnchor").Put(new SKPoint(0, AreaPlan.Base)),
        Node("LoadingTip").Put(plot.Line.Place("loading", optional: true)),
        Node("Shadow", new XAttribute("active", false), clouds.Select(cloud => cloud.ToNode(WoodsMaker.Atlas, 0))));

    /// <summary>The game puts the camera on these positions without its bounds.</summary>
    static XElement Camera(HillPlan hill, string name, SKPoint at, XElement line)
    {
        var zoom = line.Number("zoom", 1);
        // The box shrinks by half a view on each side: for a screen 1000 wide and zoom 1.2, a
        // position must keep 600 from the left and right edges. A view larger than the hill leaves
        // no valid place.
        return SKRect.Inflate(hill.Box, -Screen.Width / 2 * zoom, -Screen.Height / 2 * zoom).Contains(at)
            ? Node(name, new XAttribute("scale", zoom)).Put(at)
            : throw line.Wrong($"From {name} the camera would see the edge of the land.", "Move it inwards, or lower its zoom.");
    }
}
