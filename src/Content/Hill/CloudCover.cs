using System.Xml.Linq;
using Dwellory.Content.Art;
using SkiaSharp;

namespace Dwellory.Content.Hill;

/// <summary>
/// Lays as few clouds over a locked area as hide all its ruins, so that land shows between them, and keeps them off what
/// stands in other areas.
/// </summary>
sealed class CloudCover
{
    /// <summary>All is looked at in cells of so many units.</summary>
    const int Cell = 10;
    const byte Solid = 110;

    /// <summary>Clouds may reach so far out of their plot, and are tried at every so manieth cell.</summary>
    const int Margin = 200, Step = 2;

    /// <summary>What it's worth to hide a cell.</summary>
    const int Ruin = 4, Floor = 2, OtherArea = -3;

    /// <summary>A cloud that would hide less than this isn't worth its drawing.</summary>
    const int Least = 16;

    /// <summary>A kind is chosen less gladly each time it has been used.</summary>
    const float Repeated = 0.85f;

    /// <summary>One row of a cloud, in cells from its middle. Clouds have no holes.</summary>
    readonly record struct Row(int Y, int Left, int Right);

    readonly ContentBuild build;
    readonly HillPlan hill;
    readonly SpritePainter painter;
    readonly List<(XElement Line, List<Row> Rows)> kinds;
    readonly Dictionary<Plot, List<SKPointI>> standing;

    public CloudCover(ContentBuild build, HillPlan hill, SpritePainter painter)
    {
        (this.build, this.hill, this.painter) = (build, hill, painter);
        kinds = [.. hill.Xml.Elements("Clouds").Elements().Select(line => (line, RowsOf(line)))];
        standing = kinds.Count == 0 ? [] : hill.Plots.ToDictionary(plot => plot, plot => SolidCells(hill.Box, canvas =>
        {
            canvas.Translate(plot.Middle);
            new AreaPlan(build, plot.Area).Paint(canvas, painter, site => site.Buildings[0]);
        }));
    }

    /// <summary>Seen from the middle of the plot, from back to front.</summary>
    public List<Thing> Over(Plot plot)
    {
        if (kinds.Count == 0 || plot.Line.Number("clouds", 1) == 0)
            return [];
        var (worth, used, clouds) = (Judge(plot), new int[kinds.Count], new List<Thing>());
        while (FindBest(plot, worth, used) is var (kind, column, row))
        {
            used[kind]++;
            foreach (var (y, left, right) in kinds[kind].Rows)
                for (var x = left; x <= right; x++)
                    worth[row + y, column + x] = Math.Min(worth[row + y, column + x], 0);
            clouds.Add(new Thing(kinds[kind].Line, new SKPoint(column * Cell, row * Cell) + hill.Box.Location - plot.Middle));
        }
        return [.. clouds.OrderBy(cloud => cloud.At.Y)];
    }

    /// <summary>What each cell of the hill is worth to a cloud over this plot.</summary>
    int[,] Judge(Plot plot)
    {
        var worth = new int[(int)hill.Box.Height / Cell, (int)hill.Box.Width / Cell];
        Mark(OtherArea, standing.Where(area => area.Key != plot).SelectMany(area => area.Value));
        var ruins = new AreaPlan(build, plot.Area).Sites
            .ToLookup(site => site.Place.IsFlat, site => (site.Buildings[0], site.Place.At));
        var hidden = plot.Line.Elements("Hidden").Select(Thing.Read).Select(thing => (thing.Recipe, thing.At));
        Mark(Floor, Cells([.. ruins[true], .. hidden]));
        Mark(Ruin, Cells(ruins[false]));
        return worth;

        void Mark(int value, IEnumerable<SKPointI> cells)
        {
            foreach (var cell in cells)
                worth[cell.Y, cell.X] = value;
        }

        List<SKPointI> Cells(IEnumerable<(XElement Recipe, SKPoint At)> things) => SolidCells(hill.Box, canvas =>
        {
            canvas.Translate(plot.Middle);
            foreach (var (recipe, at) in things)
                canvas.DrawPicture(painter.Record(recipe), at);
        });
    }

    (int Kind, int Column, int Row)? FindBest(Plot plot, int[,] worth, int[] used)
    {
        var sums = SumRows(worth);
        var area = SKRect.Intersect(SKRect.Inflate(plot.Box, Margin, Margin), hill.Box);
        area.Offset(-hill.Box.Left, -hill.Box.Top);
        var (best, place) = (0f, ((int, int, int)?)null);
        foreach (var (kind, (_, rows)) in kinds.Index())
        {
            var (left, right) = ((int)area.Left / Cell - rows.Min(row => row.Left), (int)area.Right / Cell - rows.Max(row => row.Right));
            var (top, bottom) = ((int)area.Top / Cell - rows[0].Y, (int)area.Bottom / Cell - rows[^1].Y);
            for (var row = top; row < bottom; row += Step)
                for (var column = left; column < right; column += Step)
                {
                    var sum = 0;
                    foreach (var part in rows)
                        sum += sums[row + part.Y, column + part.Right + 1] - sums[row + part.Y, column + part.Left];
                    if (sum >= Least && sum * MathF.Pow(Repeated, used[kind]) is var gain && gain > best)
                        (best, place) = (gain, (kind, column, row));
                }
        }
        return place;
    }

    /// <summary>For each cell, the sum of those to its left.</summary>
    static int[,] SumRows(int[,] cells)
    {
        var sums = new int[cells.GetLength(0), cells.GetLength(1) + 1];
        for (var y = 0; y < cells.GetLength(0); y++)
            for (var x = 0; x < cells.GetLength(1); x++)
                sums[y, x + 1] = sums[y, x] + cells[y, x];
        return sums;
    }

    List<Row> RowsOf(XElement cloud)
    {
        var picture = painter.Record(new Thing(cloud, default).Recipe);
        var (left, top) = ((int)MathF.Floor(picture.CullRect.Left / Cell), (int)MathF.Floor(picture.CullRect.Top / Cell));
        var box = new SKRect(left * Cell, top * Cell, picture.CullRect.Right + Cell, picture.CullRect.Bottom + Cell);
        return [.. SolidCells(box, canvas => canvas.DrawPicture(picture)).GroupBy(cell => cell.Y)
            .Select(row => new Row(row.Key + top, row.Min(cell => cell.X) + left, row.Max(cell => cell.X) + left))];
    }

    /// <summary>Where something is painted, from above. Its shadow and its glow don't count.</summary>
    static List<SKPointI> SolidCells(SKRect box, Action<SKCanvas> paint)
    {
        using var pixels = new SKBitmap(new SKImageInfo((int)box.Width / Cell, (int)box.Height / Cell, SKColorType.Alpha8));
        using var canvas = new SKCanvas(pixels);
        canvas.Clear();
        canvas.Scale(1f / Cell);
        canvas.Translate(-box.Left, -box.Top);
        paint(canvas);
        var alpha = pixels.GetPixelSpan();
        List<SKPointI> cells = [];
        for (var i = 0; i < alpha.Length; i++)
            if (alpha[i] >= Solid)
                cells.Add(new SKPointI(i % pixels.RowBytes, i / pixels.RowBytes));
        return cells;
    }
}
