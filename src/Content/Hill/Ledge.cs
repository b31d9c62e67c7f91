/*
 * Turns one element into a raised piece of land and paints it. The constructor reads the outline,
 * height and colours, then cuts the outline into short pieces and keeps those with the cliff below
 * them. Paint draws the cliff first and the grass over it, so the top hides whatever reaches up
 * past its edge. Both steps draw from one random sequence.
 */
using System.Xml.Linq;
using SkiaSharp;

namespace Dwellory.Content.Hill;

/// <summary>One step of the hill: a level top of grass, and a cliff under every edge that faces the player.</summary>
sealed class Ledge
{
    static readonly SKColor Sun = SKColor.Parse("#EDFBC0"), Cool = SKColor.Parse("#3E8F55");

    readonly SKColor[] grass, stone;
    readonly SKColor fringe;
    readonly float height;
    /// <summary>
    /// Seeded by where the outline lies, so the same outline repeats its picture. An added, dropped
    /// or moved draw changes all that follow it.
    /// </summary>
    readonly Random random;

    /// <summary>The front edge in short pieces. Light runs from 0 where a piece faces left to 1 where it faces right.</summary>
    readonly List<(SKPoint From, SKPoint To, float Light)> front;

    public Ledge(XElement element, SKPoint origin)
    {
        Top = Outline.Read(element, "around", origin);
        height = element.Number("height", 54);
        grass = element.Colors("grass", "#C4EE94 #8ECE69");
        stone = element.Colors("stone", "#F8D9A8 #E2AE83 #AE7A80");
        fringe = grass[^1].Mix(SKColor.Parse("#2E7037"), 0.5f);
        random = Top.Chance();
        var edge = Top.Walk(5);
        // A piece is front when the point 2 above its start is inside and the point 2 below is
        // not. Multiplying by the sign of X gives the same light whichever way the outline was
        // drawn: a level piece gets 0.5, a way of (0.8, 0.6) gets 0.02.
        front =
        [
            .. edge.Zip(edge.Skip(1))
                .Where(piece => Top.Contains(piece.First.At.X, piece.First.At.Y - 2)
                    && !Top.Contains(piece.First.At.X, piece.First.At.Y + 2))
                .Select(piece => (piece.First.At, piece.Second.At,
                    Math.Clamp(0.5f - 0.8f * piece.First.Way.Y * MathF.Sign(piece.First.Way.X), 0, 1))),
        ];
    }

    public SKPath Top { get; }

    /// <summary>Covers the cliff, and a step before it.</summary>
    public SKPath Foot => Top.Lower(height + 12);

    public void Paint(SKCanvas canvas)
    {
        if (height > 0)
            PaintCliff(canvas);
        using var paint = new SKPaint { IsAntialias = true };
        paint.Shader = SKShader.CreateLinearGradient(new(0, Top.Bounds.Top), new(0, Top.Bounds.Bottom), grass,
            SKShaderTileMode.Clamp);
        canvas.DrawPath(Top, paint);

        canvas.Save();
        canvas.ClipPath(Top, antialias: true);
        foreach (var at in Top.Scatter(330, random))
            canvas.Glow(at, 230 + random.Within(90), random.Next(5) < 3 ? Sun.Thin(0.3f) : Cool.Thin(0.14f));
        // Lowered by 2 and clipped, the line shows about 5.5 wide along the back edge but only 1.5
        // along the front.
        canvas.Stroke(Top.Lower(2), SKColors.White.Thin(0.32f), 7);
        canvas.Restore();
    }

    void PaintCliff(SKCanvas canvas)
    {
        foreach (var step in (float[])[8, 16, 26])
            canvas.Fill(Top.Lower(height + step), Brush.Shade.Thin(0.05f));
        foreach (var (from, to, light) in front)
            Band(from, to, 0, height, Stone(light));
        // A pass of its own, or the next piece's stone would paint over the rim of these darker
        // bands.
        foreach (var (from, to, light) in front)
        {
            // The waves keep the seam between 0.46 and 0.78 of the height.
            var seam = height * (0.62f + 0.1f * MathF.Sin(from.X / 47) + 0.06f * MathF.Sin(from.X / 19));
            Band(from, to, seam, height, Stone(light).Mix(Brush.Shade, 0.09f));
            Band(from, to, 0, 19, Stone(light).Mix(Brush.Shade, 0.2f));
        }
        // At a height of 54, about one piece in seven gets a stone.
        foreach (var (at, _, light) in front.Where(_ => random.NextSingle() < height / 380))
        {
            var (size, middle) = (9 + random.Within(4) + height / 30,
                at + new SKPoint(0, float.Lerp(26, height - 8, random.NextSingle())));
            canvas.Dab(middle + new SKPoint(1, 2), size, size * 0.54f, Stone(light).Mix(Brush.Shade, 0.2f));
            canvas.Dab(middle, size, size * 0.5f, Stone(light).Mix(SKColors.White, 0.2f));
        }
        foreach (var (at, _, _) in front.Where((_, i) => i % 4 == 0))
            canvas.Dab(at + new SKPoint(0, 4 + random.Within(2)), 14, 10 + random.Within(2), fringe);

        void Band(SKPoint from, SKPoint to, float upper, float lower, SKColor color)
        {
            using var builder = new SKPathBuilder();
            builder.AddPoly([from + new SKPoint(0, upper), to + new SKPoint(0, upper), to + new SKPoint(0, lower),
                from + new SKPoint(0, lower)], true);
            using var band = builder.Detach();
            canvas.Fill(band, color);
            // The outline in the same colour closes the hairlines between neighbouring bands.
            canvas.Stroke(band, color, 1.5f);
        }
    }

    /// <summary>
    /// Light 0.25 lies halfway from the first colour to the middle one, 0.75 halfway from there to
    /// the last.
    /// </summary>
    SKColor Stone(float light) =>
        light < 0.5f ? stone[0].Mix(stone[stone.Length / 2], light * 2) : stone[stone.Length / 2].Mix(stone[^1], light * 2 - 1);
}
