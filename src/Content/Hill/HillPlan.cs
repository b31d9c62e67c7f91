using System.Xml.Linq;
using Dwellory.Content.Art;
using SkiaSharp;

namespace Dwellory.Content.Hill;

/// <summary>The level ground of one area. Its box is seen from the hill's origin, with y counting down.</summary>
sealed record Plot(int Area, SKRect Box, XElement Line)
{
    public SKPoint Middle => new(Box.MidX, Box.MidY);

    /// <summary>Where the camera looks at the area, and how much it sees.</summary>
    public (SKPoint At, float Zoom) View => (Middle + Line.Place("visit", optional: true), Line.Number("zoom", 1));

    /// <summary>Areas that come with the game have no light version.</summary>
    public bool IsFetched => Line.Attribute("ships") is null;

    /// <summary>The corners are left to the woods.</summary>
    public bool Contains(SKPoint at) =>
        MathF.Pow((at.X - Box.MidX) / Box.Width * 2, 4) + MathF.Pow((at.Y - Box.MidY) / Box.Height * 2, 4) < 1;
}

/// <summary>The lie of the land, from "hill/hill.xml": its ground, the plots of the areas, and what stands between them.</summary>
sealed class HillPlan
{
    const string File = "hill/hill.xml";

    /// <summary>About where the crown of a tree is, seen from its foot.</summary>
    static readonly SKPoint[] Crown = [new(0, -45), new(0, -95), new(0, -140), new(-34, -30), new(34, -30)];

    public HillPlan(ContentBuild build)
    {
        Xml = ContentXml.Load(build.File(File));
        var (from, to) = (Xml.Place("from"), Xml.Place("to"));
        Box = new SKRect(from.X, to.Y, to.X, from.Y);
        Plots = [.. Xml.Elements("Plot")
            .Select(line => new Plot((int)line.Number("area", 0), Around(line.Place("at"), line.Place("size")), line))];

        static SKRect Around(SKPoint at, SKPoint size) => SKRect.Create(at.X - size.X / 2, at.Y + size.Y / 2, size.X, -size.Y);
    }

    public XElement Xml { get; }

    /// <summary>All that the camera may see.</summary>
    public SKRect Box { get; }

    public IReadOnlyList<Plot> Plots { get; }

    /// <summary>The corners of the tightest band around all plots, counter-clockwise. The middle of the view stays inside.</summary>
    public List<SKPoint> Heart()
    {
        var corners = Plots.Select(plot => plot.Box).SelectMany(box => (SKPoint[])
            [new(box.Left, box.Top), new(box.Left, box.Bottom), new(box.Right, box.Top), new(box.Right, box.Bottom)])
            .OrderBy(corner => corner.X).ThenBy(corner => corner.Y).ToList();
        return [.. Half(corners), .. Half(corners.AsEnumerable().Reverse())];

        static List<SKPoint> Half(IEnumerable<SKPoint> corners)
        {
            var band = new List<SKPoint>();
            foreach (var corner in corners)
            {
                while (band.Count > 1 && !TurnsLeft(band[^2], band[^1], corner))
                    band.RemoveAt(band.Count - 1);
                band.Add(corner);
            }
            return band[..^1];
        }

        static bool TurnsLeft(SKPoint from, SKPoint by, SKPoint to) =>
            (by.X - from.X) * (to.Y - from.Y) < (by.Y - from.Y) * (to.X - from.X);
    }

    /// <summary>The areas that have a file of their own.</summary>
    public static IEnumerable<int> AreasIn(string source) =>
        new Source("hill", "???.xml").Find(source).Select(file => int.Parse(Path.GetFileNameWithoutExtension(file)));

    public Plot PlotOf(int area) => Plots.FirstOrDefault(plot => plot.Area == area)
        ?? throw Xml.Wrong($"Area {area} has no plot.", $"Add <Plot area=\"{area}\" at=\"x y\" size=\"width height\"/>.");

    /// <param name="readArea">Gives an area's file; without it the plots stay bare.</param>
    public Ground LayGround(SpritePainter painter, Func<int, XElement>? readArea = null)
    {
        var ground = new Ground(painter);
        ground.Add(Xml, "Ground", default);
        // Nearer areas come first in the file, and lie over the others.
        if (readArea is not null)
            foreach (var plot in Plots.Reverse())
                ground.Add(readArea(plot.Area), "Ground", plot.Middle);
        ground.Add(Xml, "Crossings", default);
        return ground;
    }

    /// <summary>The hill's ground with that of every area on it, as strokes.</summary>
    public SKPicture RecordLand(ContentBuild build, SpritePainter painter)
    {
        var ground = LayGround(painter, area => AreaPlan.Load(build, area));
        using var recorder = new SKPictureRecorder();
        ground.Paint(recorder.BeginRecording(SKRect.Inflate(Box, Box.Width, Box.Height), useRTree: true));
        return recorder.EndRecording();
    }

    /// <summary>What stands between the areas. Woods leave plots, cliffs, ways and the single things free.</summary>
    public List<Thing> Things(Ground ground)
    {
        var things = Xml.Elements("Thing").Select(Thing.Read).ToList();
        var clearings = things.Select(thing => (thing.At, Reach: thing.Line.Number("clear", 40))).ToList();
        foreach (var wood in Xml.Elements("Wood"))
        {
            var shape = Outline.Read(wood, "around", default);
            var (random, kinds) = (shape.Chance(), wood.Elements().ToList());
            things.AddRange(shape.Scatter(wood.Number("gap", 96), random).Where(IsFree)
                .Select(at => new Thing(kinds[random.Next(kinds.Count)], at)));
        }
        return things;

        bool IsFree(SKPoint at) =>
            ground.IsGrass(at) && ground.IsGrass(at + new SKPoint(0, 14))
            && !Crown.Append(default).Any(part => ground.IsWay(at + part) || Plots.Any(plot => plot.Contains(at + part)))
            && !clearings.Any(clearing =>
                SKPoint.Distance(clearing.At + new SKPoint(0, clearing.Reach * 0.4f), at) < clearing.Reach);
    }
}
