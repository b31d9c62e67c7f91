using SkiaSharp;

namespace Dwellory.Content.Art;

/// <summary>Finds places on a page by the height to which each column is filled.</summary>
sealed class Skyline(int width, int height)
{
    readonly int[] filled = new int[width];

    public int UsedWidth { get; private set; }
    public int UsedHeight { get; private set; }

    /// <summary>The lowest free place for a rectangle, the leftmost of several; null when the page is full.</summary>
    public SKPointI? Place(int needWidth, int needHeight)
    {
        var best = new SKPointI(0, int.MaxValue);
        for (var x = 0; x + needWidth <= width; x++)
        {
            var y = filled.AsSpan(x, needWidth).Max();
            if (y < best.Y)
                best = new SKPointI(x, y);
        }
        if (best.Y > height - needHeight)
            return null;
        filled.AsSpan(best.X, needWidth).Fill(best.Y + needHeight);
        UsedWidth = Math.Max(UsedWidth, best.X + needWidth);
        UsedHeight = Math.Max(UsedHeight, best.Y + needHeight);
        return best;
    }
}

static class SpanExtensions
{
    public static int Max(this Span<int> values)
    {
        var max = int.MinValue;
        foreach (var value in values)
            max = Math.Max(max, value);
        return max;
    }
}
