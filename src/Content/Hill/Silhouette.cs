using SkiaSharp;

namespace Dwellory.Content.Hill;

/// <summary>Where a building is solid, in coarse cells: its shadow and its glow don't count.</summary>
sealed class Silhouette
{
    const int Cell = 10;
    const byte Solid = 110;

    /// <summary>A gap of up to so many cells, such as the opening of a gate, is part of the building for a finger.</summary>
    const int WidestGap = 9;

    /// <summary>Cells around the picture; room for the rim that makes thin things easy to hit.</summary>
    const int Margin = 2;

    readonly SKPointI corner;
    readonly bool[,] cells;
    readonly byte[] alpha;
    readonly int stride;

    public Silhouette(SKPicture picture)
    {
        var box = picture.CullRect;
        corner = new SKPointI((int)MathF.Floor(box.Left / Cell) - Margin, (int)MathF.Floor(box.Top / Cell) - Margin);
        var (columns, rows) = ((int)(box.Width / Cell) + 2 * Margin + 2, (int)(box.Height / Cell) + 2 * Margin + 2);
        using var pixels = new SKBitmap(new SKImageInfo(columns * Cell, rows * Cell, SKColorType.Alpha8));
        using var canvas = new SKCanvas(pixels);
        canvas.Clear();
        canvas.DrawPicture(picture, -corner.X * Cell, -corner.Y * Cell);

        cells = new bool[rows, columns];
        (alpha, stride) = (pixels.Bytes, pixels.RowBytes);
        var (left, top, right, bottom) = (int.MaxValue, int.MaxValue, 0, 0);
        for (var i = 0; i < alpha.Length; i++)
            if (alpha[i] >= Solid && Math.DivRem(i, stride) is var (y, x))
            {
                cells[y / Cell, x / Cell] = true;
                (left, top, right, bottom) = (Math.Min(left, x), Math.Min(top, y), Math.Max(right, x), Math.Max(bottom, y));
            }
        Box = right == 0 ? box : SKRect.Create(left + corner.X * Cell, top + corner.Y * Cell, right - left, bottom - top);
    }

    /// <summary>Seen from the building's anchor; y counts down.</summary>
    public SKRect Box { get; }

    /// <summary>True when any part of a box, seen from the building's anchor, is solid.</summary>
    public bool Meets(SKRect box)
    {
        box.Offset(-corner.X * Cell, -corner.Y * Cell);
        var part = SKRectI.Intersect(SKRectI.Round(box), new SKRectI(0, 0, stride, alpha.Length / stride));
        for (var y = part.Top; y < part.Bottom; y++)
            if (alpha.AsSpan(y * stride + part.Left, part.Width).ContainsAnyInRange(Solid, byte.MaxValue))
                return true;
        return false;
    }

    /// <summary>The shape that feels touches, as templates write it.</summary>
    public string ToTouchShape()
    {
        var rows = Enumerable.Range(0, cells.GetLength(0)).Select(row =>
        {
            var line = Enumerable.Range(0, cells.GetLength(1)).Select(column => IsNear(row, column) ? '#' : '.').ToArray();
            for (int column = 0, last = -1; column < line.Length; column++)
                if (line[column] == '#')
                {
                    if (last >= 0 && column - last <= WidestGap)
                        Array.Fill(line, '#', last, column - last);
                    last = column;
                }
            return new string(line).TrimEnd('.');
        });
        return $"{corner.X * Cell} {-corner.Y * Cell} {Cell} {string.Join('/', rows)}";
    }

    bool IsNear(int row, int column)
    {
        for (var y = Math.Max(0, row - 1); y <= Math.Min(cells.GetLength(0) - 1, row + 1); y++)
            for (var x = Math.Max(0, column - 1); x <= Math.Min(cells.GetLength(1) - 1, column + 1); x++)
                if (cells[y, x])
                    return true;
        return false;
    }
}
