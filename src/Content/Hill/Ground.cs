using System.Xml.Linq;
using Dwellory.Content.Art;
using SkiaSharp;

namespace Dwellory.Content.Hill;

/// <summary>All that lies flat, in the order in which it is painted: ledges, water, paths, patches and drawings.</summary>
sealed class Ground(SpritePainter painter)
{
    const float SmallDrawing = 200;

    static readonly SKColor Sand = SKColor.Parse("#FBEBC8"), SandEdge = SKColor.Parse("#DDBB87"), Bank = SKColor.Parse("#E6CC9C");
    static readonly SKColor Water = SKColor.Parse("#74CDEE"), Shallow = SKColor.Parse("#B4E9F7"), Deep = SKColor.Parse("#49AEE0");

    enum Kind { Grass, Cliff, Path, Steps, Water, Bare }

    readonly List<(SKPath Shape, Kind Kind)> covers = [];
    readonly List<Action<SKCanvas>> strokes = [];

    /// <summary>The line of each stream, from its source down.</summary>
    public List<SKPath> Streams { get; } = [];

    public List<SKPath> Ponds { get; } = [];

    /// <summary>Lays what such a section of a file holds over all that lies there already.</summary>
    public void Add(XElement file, string section, SKPoint origin)
    {
        foreach (var element in file.Elements(section).Elements())
            strokes.Add(element.Name.LocalName switch
            {
                "Ledge" => AddLedge(new Ledge(element, origin)),
                "Path" => AddPath(element, Outline.Read(element, "through", origin)),
                "Stream" => AddStream(element.Number("width", 56), Outline.Read(element, "through", origin)),
                "Pond" => AddPond(Outline.Read(element, "around", origin)),
                "Patch" => AddPatch(element, Outline.Read(element, "around", origin)),
                "Strew" => Strew(element, Outline.Read(element, "around", origin)),
                "Layer" => AddLayer(painter.Record(element), origin),
                _ => throw element.Wrong($"<{element.Name}> is unknown.",
                    "A ground has <Ledge>, <Path>, <Stream>, <Pond>, <Patch>, <Strew> and <Layer>."),
            });
    }

    public void Paint(SKCanvas canvas) => strokes.ForEach(stroke => stroke(canvas));

    /// <summary>True where something can grow.</summary>
    public bool IsGrass(SKPoint at) => covers.FindLast(cover => cover.Shape.Contains(at.X, at.Y)).Kind == Kind.Grass;

    /// <summary>True where a plant would hide the way or the water.</summary>
    public bool IsWay(SKPoint at) =>
        covers.FindLast(cover => cover.Shape.Contains(at.X, at.Y)).Kind is Kind.Path or Kind.Steps or Kind.Water;

    /// <summary>True where no bank, bridge or fall is, at a place and so far to both sides of it.</summary>
    public bool IsOpenWater(SKPoint at, SKPoint reach) => Array.TrueForAll([at - reach, at, at + reach], place =>
        covers.FindLast(cover => cover.Shape.Contains(place.X, place.Y)).Kind == Kind.Water);

    Action<SKCanvas> AddLedge(Ledge ledge)
    {
        covers.AddRange([(ledge.Foot, Kind.Cliff), (ledge.Top, Kind.Grass)]);
        return ledge.Paint;
    }

    /// <summary>A small drawing on the ground is a stair, a bridge or a fall, and must stay in sight.</summary>
    Action<SKCanvas> AddLayer(SKPicture picture, SKPoint origin)
    {
        if (picture.CullRect is { Width: < SmallDrawing } box)
        {
            using var shape = new SKPathBuilder();
            shape.AddRect(SKRect.Create(box.Location + origin, box.Size));
            covers.Add((shape.Detach(), Kind.Steps));
        }
        return canvas => canvas.DrawPicture(picture, origin);
    }

    Action<SKCanvas> AddPath(XElement element, SKPath line)
    {
        var (width, colors) = (element.Number("width", 56), element.Colors("color", $"{Sand} {SandEdge}"));
        var (shape, edge) = (line.Widen(width), line.Widen(width + 9));
        var beside = Cover(shape, Kind.Path);
        return canvas =>
        {
            beside(canvas, () =>
            {
                canvas.Fill(edge.Lower(3), Brush.Shade.Thin(0.12f));
                canvas.Fill(edge, colors[^1]);
            });
            canvas.Fill(shape, colors[0]);
            var random = line.Chance();
            foreach (var (on, _) in line.Walk(44).Where(_ => random.Next(3) > 0))
            {
                var (at, size) = (on + new SKPoint(random.Within(width * 0.2f), random.Within(width * 0.14f)),
                    7 + random.Within(3));
                canvas.Dab(at + new SKPoint(0, 2), size, size / 2, colors[^1]);
                canvas.Dab(at, size, size / 2, colors[0].Mix(SKColors.White, 0.55f));
            }
        };
    }

    Action<SKCanvas> AddStream(float width, SKPath line)
    {
        Streams.Add(line);
        return AddWater(
            line.Widen(width).Simplify() ?? line.Widen(width), line.Widen(width + 20, SKStrokeCap.Butt), line.Widen(width * 0.45f));
    }

    Action<SKCanvas> AddPond(SKPath shape)
    {
        Ponds.Add(shape);
        var middle = shape.Op(shape.Widen(Math.Min(120, shape.Bounds.Height * 0.5f)), SKPathOp.Difference) ?? shape;
        return AddWater(shape, shape.Widen(24), middle);
    }

    Action<SKCanvas> AddWater(SKPath shape, SKPath bank, SKPath middle)
    {
        var beside = Cover(shape, Kind.Water);
        return canvas =>
        {
            beside(canvas, () =>
            {
                canvas.Fill(bank.Lower(-3), Bank.Mix(Brush.Shade, 0.22f));
                canvas.Fill(bank.Lower(1), Bank);
            });
            canvas.Save();
            canvas.ClipPath(shape, antialias: true);
            canvas.Fill(shape, Water);
            beside(canvas, () => canvas.Fill(shape.Widen(13), Shallow.Thin(0.75f)));
            canvas.Fill(middle, Deep.Thin(0.55f), blur: 9);
            canvas.Restore();
        };
    }

    /// <summary>A patch with a blur only colours the grass; one without is bare ground with an edge.</summary>
    Action<SKCanvas> AddPatch(XElement element, SKPath shape)
    {
        var (colors, blur, alpha) = (element.Colors("color", $"{Sand} {SandEdge}"), element.Number("blur", 0),
            element.Number("alpha", 1));
        if (blur == 0)
            covers.Add((shape, Kind.Bare));
        return canvas =>
        {
            if (colors is [_, var edge])
                canvas.Stroke(shape.Lower(1), edge.Thin(alpha), 8);
            canvas.Fill(shape, colors[0].Thin(alpha), blur);
        };
    }

    /// <summary>Small things all over the grass of a shape: its own recipe, or its layers by chance.</summary>
    Action<SKCanvas> Strew(XElement element, SKPath shape)
    {
        var random = shape.Chance();
        var places = shape.Scatter(element.Number("gap", 120), random)
            .Where(at => IsGrass(at) && IsGrass(at - new SKPoint(0, 14))).ToList();
        return canvas =>
        {
            var kinds = element.Elements().DefaultIfEmpty(element).Select(painter.Record).ToList();
            foreach (var at in places)
                canvas.DrawPicture(kinds[random.Next(kinds.Count)], at);
        };
    }

    /// <summary>
    /// Notes a shape. What comes back paints only beside the earlier shapes that it joins without an edge: those of its kind,
    /// and for a path bare ground, too.
    /// </summary>
    Action<SKCanvas, Action> Cover(SKPath shape, Kind kind)
    {
        var earlier = covers.Where(cover => (cover.Kind == kind || kind == Kind.Path && cover.Kind == Kind.Bare)
            && cover.Shape.Bounds.IntersectsWith(shape.Bounds)).ToList();
        covers.Add((shape, kind));
        return (canvas, paint) =>
        {
            canvas.Save();
            foreach (var cover in earlier)
                canvas.ClipPath(cover.Shape, SKClipOperation.Difference, antialias: true);
            paint();
            canvas.Restore();
        };
    }
}
