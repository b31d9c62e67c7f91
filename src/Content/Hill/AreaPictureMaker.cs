using Dwellory.Content.Art;
using Dwellory.Engine;
using SkiaSharp;

namespace Dwellory.Content.Hill;

/// <summary>Paints what one area needs besides its buildings: its scenery, its light version and the picture of its finish notice.</summary>
sealed class AreaPictureMaker(int area) : IContentMaker
{
    /// <summary>How far things may stand out of their plot; upwards twice as far.</summary>
    const float Reach = 320;

    static readonly SKSizeI FinishSize = new(960, 540);

    // Raise the first number when the same files give another picture.
    public string Version => $"1 {SpritePainter.Version}";

    public string Name => $"hill pictures {area}";

    public void Make(ContentBuild build)
    {
        var (hill, plan, painter) = (new HillPlan(build), new AreaPlan(build, area), new SpritePainter(build));
        var plot = hill.PlotOf(area);
        Thing.AddAtlas(build, AreaPlan.SceneryAtlas(area), plan.Xml.Descendants("Thing").Select(Thing.Read));
        if (plot.IsFetched)
            AtlasMaker.Add(build, AreaPlan.LightAtlas(area), [PaintLight(plan, plot, painter)]);
        using var finish = PaintFinish(hill, plan, plot, painter);
        PictureMaker.Add(build, $"Share/ShareUI_areafinish_area_{area}", finish);
    }

    /// <summary>The area as found, in one picture.</summary>
    static PaintedSprite PaintLight(AreaPlan plan, Plot plot, SpritePainter painter)
    {
        // Under clouds a coarse picture will do.
        var scale = plot.Line.Number("clouds", 1) == 0 ? 1 : 0.5f;
        var box = SKRect.Create(-plot.Box.Width / 2 - Reach, -plot.Box.Height / 2 - 2 * Reach, plot.Box.Width + 2 * Reach, plot.Box.Height + 3 * Reach);
        using var pixels = new SKBitmap((int)(box.Width * scale), (int)(box.Height * scale), SKColorType.Bgra8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(pixels);
        canvas.Clear();
        canvas.Scale(scale);
        canvas.Translate(-box.Left, -box.Top);
        plan.Paint(canvas, painter, site => site.Buildings[0]);
        return PaintedSprite.Cut(pixels, pixels, box, default, true).Named("light");
    }

    /// <summary>The area with all its first choices, as a visitor sees it.</summary>
    static SKImage PaintFinish(HillPlan hill, AreaPlan plan, Plot plot, SpritePainter painter)
    {
        var ground = hill.LayGround(painter);
        var middle = plot.Middle + plot.Line.Place("visit", optional: true);
        var woods = hill.Things(ground).Where(thing => SKPoint.Distance(thing.At, middle) < Screen.Width).OrderByDescending(thing => thing.Depth).ToList();
        ground.Add(plan.Xml, plot.Middle);

        using var surface = SKSurface.Create(new SKImageInfo(FinishSize.Width, FinishSize.Height));
        var canvas = surface.Canvas;
        canvas.Translate(FinishSize.Width / 2, FinishSize.Height / 2);
        canvas.Scale(FinishSize.Width / Screen.Width / plot.Line.Number("zoom", 1));
        canvas.Translate(-middle.X, -middle.Y);
        ground.Paint(canvas);
        foreach (var thing in woods)
            canvas.DrawPicture(painter.Record(thing.Recipe), thing.At);
        canvas.Translate(plot.Middle);
        plan.Paint(canvas, painter, site => site.Buildings[Math.Min(1, site.Buildings.Count - 1)]);
        return surface.Snapshot();
    }
}
