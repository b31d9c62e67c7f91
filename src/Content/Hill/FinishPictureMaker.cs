using Dwellory.Content.Art;
using Dwellory.Engine;
using SkiaSharp;

namespace Dwellory.Content.Hill;

/// <summary>Paints the picture of each area's finish notice: its visitor's view of a hill with all first choices.</summary>
sealed class FinishPictureMaker : IContentMaker
{
    const int Width = 960, Height = 540;

    // Raise the first number when the same files give another picture.
    public string Version => $"3 {SpritePainter.Version}";

    public string Name => "hill finish pictures";

    public void Make(ContentBuild build)
    {
        var hill = new HillPlan(build);
        using var built = RecordBuiltHill(build, hill);
        foreach (var (plot, picture) in hill.Plots.AsParallel().AsOrdered().Select(plot => (plot, Shoot(built, plot))))
            using (picture)
                PictureMaker.Add(build, $"Share/ShareUI_areafinish_area_{plot.Area}", picture);
    }

    static SKPicture RecordBuiltHill(ContentBuild build, HillPlan hill)
    {
        var painter = new SpritePainter(build);
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(hill.Box, useRTree: true);
        canvas.DrawPicture(hill.RecordLand(build, painter));
        foreach (var thing in hill.Things(hill.LayGround(painter)).OrderByDescending(thing => thing.Depth))
            canvas.DrawPicture(painter.Record(thing.Recipe), thing.At);
        foreach (var plot in hill.Plots.Reverse())
        {
            canvas.Save();
            canvas.Translate(plot.Middle);
            new AreaPlan(build, plot.Area).Paint(canvas, painter, site => site.Buildings[Math.Min(1, site.Buildings.Count - 1)]);
            canvas.Restore();
        }
        return recorder.EndRecording();
    }

    static SKImage Shoot(SKPicture hill, Plot plot)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        surface.Canvas.Translate(Width / 2, Height / 2);
        surface.Canvas.Scale(Width / Screen.Width / plot.View.Zoom);
        surface.Canvas.DrawPicture(hill, -plot.View.At.X, -plot.View.At.Y);
        return surface.Snapshot();
    }
}
