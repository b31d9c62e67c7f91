using SkiaSharp;

namespace Dwellory.Content.Art;

/// <summary>
/// Turns a round thing that is drawn from the front about its upright axis, until it looks three quarters to the right. So
/// a face needs no second drawing: what lies in its middle moves forwards, the far side narrows and the near one widens.
/// </summary>
/// <param name="form">How round the thing is.</param>
sealed class SideView(string form)
{
    const float Step = 2;

    /// <summary>Where a column goes that lies so far from the axis, for each form that a part can have.</summary>
    static readonly Dictionary<string, (float From, float To)[]> forms = new()
    {
        // The far ear vanishes behind the cheek.
        ["head"] = [(-100, -80), (-82, -62), (-58, -38), (-24, 4), (0, 28), (24, 46), (46, 57), (58, 60.5f), (72, 61.5f), (100, 63)],
        ["hair"] = [(-100, -96), (-82, -78), (-58, -40), (-24, 4), (0, 28), (24, 46), (46, 59), (58, 65), (82, 77), (100, 95)],
        ["hat"] = [(-100, -98), (-50, -44), (0, 10), (50, 54), (100, 98)],
        ["trunk"] = [(-100, -88), (-70, -58), (0, 16), (30, 38), (62, 55), (100, 90)],
    };

    public const string UsualForm = "head";

    readonly (float From, float To)[] columns = forms[form];

    /// <summary>What tells this view from any other.</summary>
    public override string ToString() => string.Join(' ', columns);

    public void Draw(SKCanvas canvas, SKRect box, float detail, Action<SKCanvas, float> drawFront)
    {
        var (left, right) = (columns[0].From, columns[^1].From);
        using var front = new SKBitmap((int)((right - left) * detail), (int)(box.Height * detail), SKColorType.Bgra8888, SKAlphaType.Premul);
        using (var paper = new SKCanvas(front))
        {
            paper.Clear();
            paper.Scale(detail);
            paper.Translate(-left, -box.Top);
            drawFront(paper, detail);
        }
        var (places, pixels) = (new List<SKPoint>(), new List<SKPoint>());
        for (var x = left; x <= right; x += Step)
            foreach (var y in (float[])[box.Top, box.Bottom])
            {
                places.Add(new SKPoint(Turn(x), y));
                pixels.Add(new SKPoint((x - left) * detail, (y - box.Top) * detail));
            }
        using var image = SKImage.FromBitmap(front);
        using var shader = image.ToShader(SKShaderTileMode.Decal, SKShaderTileMode.Decal, new SKSamplingOptions(SKFilterMode.Linear));
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawVertices(SKVertexMode.TriangleStrip, [.. places], [.. pixels], null, paint);
    }

    /// <summary>A smooth way through the columns that never turns back.</summary>
    float Turn(float x)
    {
        var i = Math.Clamp(Array.FindIndex(columns, column => column.From >= x), 1, columns.Length - 1);
        var (a, b) = (columns[i - 1], columns[i]);
        var (width, t) = (b.From - a.From, (x - a.From) / (b.From - a.From));
        var (leaves, arrives) = (Slope(i - 1) * width, Slope(i) * width);
        return a.To * (1 + 2 * t) * (1 - t) * (1 - t) + leaves * t * (1 - t) * (1 - t) + b.To * t * t * (3 - 2 * t) - arrives * t * t * (1 - t);
    }

    float Slope(int i)
    {
        float? before = i > 0 ? Rise(i) : null, after = i < columns.Length - 1 ? Rise(i + 1) : null;
        return before is { } one && after is { } other ? 2 * one * other / (one + other) : before ?? after!.Value;

        float Rise(int i) => (columns[i].To - columns[i - 1].To) / (columns[i].From - columns[i - 1].From);
    }
}
