/*
 * Renders a still picture for each plot by recording the whole hill once and replaying it through
 * that plot's view. Make records two versions, the full hill and one by a painter set to lights
 * only; for evening plots Shoot darkens the first and lays the second over it.
 */
using Dwellory.Content.Art;
using Dwellory.Engine;
using Dwellory.Tables;
using SkiaSharp;

namespace Dwellory.Content.Hill;

/// <summary>Paints the picture of each area's finish notice: its visitor's view of a hill with all first choices.</summary>
sealed class FinishPictureMaker : IContentMaker
{
    const int Width = 960, Height = 540;

    // Raise the first number when the same files give another picture.
    public string Version => $"5 {SpritePainter.Version}";

    public string Name => "hill finish pictures";

    public void Make(ContentBuild build)
    {
        var hill = new HillPlan(build);
        using var built = RecordBuiltHill(build, hill);
        using var lights = RecordBuiltHill(build, hill, onlyLights: true);
        // Views are shot in parallel, but the loop adds them one at a time and in plot order, and
        // disposes each image once it is added.
        foreach (var (plot, picture) in hill.Plots.AsParallel().AsOrdered()
            .Select(plot => (plot, Shoot(built, plot.Line.Attribute("evening") is null ? null : lights, plot))))
            using (picture)
                PictureMaker.Add(build, $"Share/ShareUI_areafinish_area_{plot.Area}", picture);
    }

    static SKPicture RecordBuiltHill(ContentBuild build, HillPlan hill, bool onlyLights = false)
    {
        var painter = new SpritePainter(build, onlyLights);
        using var recorder = new SKPictureRecorder();
        // The tree lets a replay skip what lies outside the plot's view.
        var canvas = recorder.BeginRecording(hill.Box, useRTree: true);
        if (!onlyLights)
            canvas.DrawPicture(hill.RecordLand(build, painter));
        foreach (var thing in hill.Things(hill.LayGround(painter)).OrderByDescending(thing => thing.Depth))
            canvas.DrawPicture(painter.Record(thing.Recipe), thing.At);
        foreach (var plot in hill.Plots.Reverse())
        {
            canvas.Save();
            canvas.Translate(plot.Middle);
            // Index 0 is the ruin as found, so 1 is the first choice; a point with a single
            // building falls back to 0.
            new AreaPlan(build, plot.Area).Paint(canvas, painter, site => site.Buildings[Math.Min(1, site.Buildings.Count - 1)]);
            canvas.Restore();
        }
        return recorder.EndRecording();
    }

    /// <param name="lights">The same hill with nothing but its lights, for an area that is finished in the evening.</param>
    static SKImage Shoot(SKPicture hill, SKPicture? lights, Plot plot)
    {
        var info = new SKImageInfo(Width, Height, SKColorType.Bgra8888, SKAlphaType.Premul);
        // Pixels for one unit of the hill; a zoom of 2 halves them and shows more land.
        var pixels = Width / Screen.Width / plot.View.Zoom;
        using var surface = SKSurface.Create(info);
        Draw(surface.Canvas, hill);
        if (lights is null)
            return surface.Snapshot();

        // Shade and mist come before the lights, which would otherwise be dimmed along with the
        // land.
        surface.Canvas.DrawColor(SKColor.Parse(Dusk.Shade), SKBlendMode.Multiply);
        surface.Canvas.DrawColor(SKColor.Parse(Dusk.Mist).Thin((Dusk.Near + Dusk.Far) / 2), SKBlendMode.SrcOver);
        using var shining = new SKBitmap(info);
        using (var canvas = new SKCanvas(shining))
        {
            canvas.Clear();
            Draw(canvas, lights);
        }
        Lights.Draw(surface.Canvas, shining, pixels);
        return surface.Snapshot();

        // Puts the middle of the view at 480,270, then restores the canvas, so that later drawing
        // is in plain pixels again.
        void Draw(SKCanvas canvas, SKPicture picture)
        {
            var before = canvas.Save();
            canvas.Translate(Width / 2, Height / 2);
            canvas.Scale(pixels);
            canvas.DrawPicture(picture, -plot.View.At.X, -plot.View.At.Y);
            canvas.RestoreToCount(before);
        }
    }
}
