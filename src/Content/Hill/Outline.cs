using System.Xml.Linq;
using SkiaSharp;

namespace Dwellory.Content.Hill;

/// <summary>The soft lines of the land. Designers write their points with y up; in a path y counts down.</summary>
static class Outline
{
    /// <summary>What runs across the picture is seen narrower than what runs up it.</summary>
    const float Slant = 0.68f;

    /// <summary>A curve through the points of through="x y, x y", or a closed one through those of "around".</summary>
    public static SKPath Read(XElement element, string attribute, SKPoint origin)
    {
        var isClosed = attribute == "around";
        var points = element.Need(attribute).Split(',').Select(pair =>
            pair.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries) is [var x, var y]
                && float.TryParse(x, out var right) && float.TryParse(y, out var up)
                ? origin + new SKPoint(right, -up)
                : throw element.Wrong($"\"{pair.Trim()}\" is no point.", $"Write {attribute}=\"x y, x y, x y\".")).ToList();
        if (points.Count < (isClosed ? 3 : 2))
            throw element.Wrong($"{attribute} has too few points.", "Give a line two and a shape three at least.");

        using var path = new SKPathBuilder();
        path.MoveTo(points[0]);
        for (var i = 0; i < points.Count - (isClosed ? 0 : 1); i++)
            path.CubicTo(At(i) + Sixth(At(i + 1) - At(i - 1)), At(i + 1) - Sixth(At(i + 2) - At(i)), At(i + 1));
        if (isClosed)
            path.Close();
        return path.Detach();

        SKPoint At(int i) => points[isClosed ? (i + points.Count) % points.Count : Math.Clamp(i, 0, points.Count - 1)];
        static SKPoint Sixth(SKPoint way) => new(way.X / 6, way.Y / 6);
    }

    /// <summary>The ground that a line covers when it is so wide.</summary>
    public static SKPath Widen(this SKPath line, float width, SKStrokeCap cap = SKStrokeCap.Round)
    {
        using var pen = new SKPaint { IsStroke = true, StrokeWidth = width, StrokeCap = cap, StrokeJoin = SKStrokeJoin.Round };
        return pen.GetFillPath(line.Map(SKMatrix.CreateScale(1, 1 / Slant)))!.Map(SKMatrix.CreateScale(1, Slant));
    }

    public static SKPath Lower(this SKPath path, float by) => path.Map(SKMatrix.CreateTranslation(0, by));

    /// <summary>Points along a line, each with the direction in which it goes on.</summary>
    public static List<(SKPoint At, SKPoint Way)> Walk(this SKPath line, float step)
    {
        using var measure = new SKPathMeasure(line);
        var count = Math.Max(1, (int)(measure.Length / step));
        return [.. Enumerable.Range(0, count + 1).Select(i => measure.Length * i / count)
            .Select(far => (measure.GetPosition(far), measure.GetTangent(far)))];
    }

    /// <summary>Points all over a shape, about a gap apart and the same in every build.</summary>
    public static IEnumerable<SKPoint> Scatter(this SKPath shape, float gap, Random random)
    {
        var (box, rise) = (shape.Bounds, gap * 0.6f);
        for (var row = 0; row * rise < box.Height; row++)
            for (var x = box.Left + row % 2 * gap / 2; x < box.Right; x += gap)
                if (new SKPoint(MathF.Round(x + random.Within(gap * 0.32f)),
                    MathF.Round(box.Top + row * rise + random.Within(rise * 0.4f))) is var at
                    && shape.Contains(at.X, at.Y))
                    yield return at;
    }

    /// <summary>Chance that depends on nothing but where the shape lies.</summary>
    public static Random Chance(this SKPath shape) => new((int)(shape.Bounds.Left * 31 + shape.Bounds.Bottom));

    public static float Within(this Random random, float reach) => (random.NextSingle() * 2 - 1) * reach;

    static SKPath Map(this SKPath path, SKMatrix matrix)
    {
        var mapped = new SKPath(path);
        mapped.Transform(matrix);
        return mapped;
    }
}
