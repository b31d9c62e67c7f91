using Dwellory.Content.Art;
using SkiaSharp;

namespace Dwellory.Content.Hill;

/// <summary>Paints what one area needs besides its buildings: its scenery and its light version.</summary>
sealed class AreaPictureMaker(int area) : IContentMaker
{
    /// <summary>How far things may stand out of their plot; upwards twice as far.</summary>
    const float Reach = 320;

    // Raise the first number when the same files give another picture.
    public string Version => $"4 {SpritePainter.Version}";

    public string Name => $"hill pictures {area}";

    public void Make(ContentBuild build)
    {
        var (plot, plan) = (new HillPlan(build).PlotOf(area), new AreaPlan(build, area));
        Thing.AddAtlas(build, AreaPlan.SceneryAtlas(area), plan.Xml.Descendants("Thing").Select(Thing.Read));
        if (plot.IsFetched)
            AtlasMaker.Add(build, AreaPlan.LightAtlas(area), [PaintLight(plan, plot, new SpritePainter(build))]);
    }

    /// <summary>The area as found, in one picture.</summary>
    static PaintedSprite PaintLight(AreaPlan plan, Plot plot, SpritePainter painter)
    {
        // Under clouds a coarse picture will do.
        var scale = plot.Line.Number("clouds", 1) == 0 ? 1 : 0.5f;
        var box = SKRect.Create(-plot.Box.Width / 2 - Reach, -plot.Box.Height / 2 - 2 * Reach, plot.Box.Width + 2 * Reach,
            plot.Box.Height + 3 * Reach);
        using var pixels = new SKBitmap((int)(box.Width * scale), (int)(box.Height * scale), SKColorType.Bgra8888,
            SKAlphaType.Premul);
        using var canvas = new SKCanvas(pixels);
        canvas.Clear();
        canvas.Scale(scale);
        canvas.Translate(-box.Left, -box.Top);
        plan.Paint(canvas, painter, site => site.Buildings[0]);
        return PaintedSprite.Cut(pixels, pixels, box, default, true).Named("light");
    }
}
