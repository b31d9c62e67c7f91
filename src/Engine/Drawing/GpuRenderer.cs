using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>
/// Draws the stage on the GPU, in the OpenGL context that is current on this thread. It alone owns GPU objects; all
/// pictures lie in main memory, and Skia uploads them by itself.
/// </summary>
public sealed class GpuRenderer : IDisposable
{
    const uint Rgba8 = 0x8058;

    readonly Frame frame = new();
    readonly Painter painter;
    readonly FrameArtist artist = new();
    readonly GRGlInterface gl;
    readonly GRContext context;
    GRBackendRenderTarget? target;
    SKSurface? surface;
    ulong shown;

    /// <param name="find">Finds an OpenGL function by its name.</param>
    public GpuRenderer(Func<string, nint> find)
    {
        painter = new Painter(frame);
        // Asking X11 for names that start with "egl" crashes.
        gl = GRGlInterface.Create(name => name.StartsWith("egl") ? 0 : find(name))
            ?? throw new InvalidOperationException("The GPU's driver lacks OpenGL functions that drawing needs.");
        context = GRContext.CreateGl(gl) ?? throw new InvalidOperationException("The GPU's driver can't be drawn with.");
    }

    /// <summary>Draws a frame into the middle of the window's own buffer, width and height in pixels.</summary>
    /// <param name="scale">Pixels in a unit with which the frame is drawn; it is stretched to those that the window has.</param>
    /// <param name="isOld">The buffer has lost what it showed.</param>
    /// <returns>False when it shows this frame already.</returns>
    public bool Draw(int width, int height, float scale, Color bars, bool isOld)
    {
        var canvas = Aim(width, height);
        var fit = Letterbox.Fit(width, height);
        var isStretched = scale != fit.Scale;
        var drawn = isStretched ? Letterbox.Fit((int)MathF.Round(Screen.Width * scale), (int)MathF.Round(Screen.Height * scale)) : fit;
        painter.Begin(drawn.ToPixels, 2 * drawn.Left + drawn.Width, 2 * drawn.Top + drawn.Height, isStill: false, scalesSprites: false);
        SceneWalk.Draw(painter);
        var print = frame.Fingerprint();
        if (print == shown && !isOld)
            return false;
        shown = print;
        canvas.Clear(bars.ToSkia());
        var picture = SKRect.Create(fit.Left, fit.Top, fit.Width, fit.Height);
        if (isStretched)
            DrawStretched(canvas, picture, drawn);
        else
        {
            var outside = canvas.Save();
            canvas.ClipRect(picture);
            canvas.Clear(SKColors.Black);
            artist.DrawSteps(frame.Steps, canvas);
            canvas.RestoreToCount(outside);
        }
        context.Flush();
        return true;
    }

    void DrawStretched(SKCanvas canvas, SKRect to, Letterbox drawn)
    {
        using var surface = SKSurface.Create(context, budgeted: true, new SKImageInfo(drawn.Width, drawn.Height, SKColorType.Rgba8888));
        surface.Canvas.Clear(SKColors.Black);
        artist.DrawSteps(frame.Steps, surface.Canvas);
        using var image = surface.Snapshot();
        canvas.DrawImage(image, to, new SKSamplingOptions(SKFilterMode.Linear));
    }

    SKCanvas Aim(int width, int height)
    {
        if (surface is not null && target!.Width == width && target.Height == height)
            return surface.Canvas;
        surface?.Dispose();
        target?.Dispose();
        target = new GRBackendRenderTarget(width, height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
        surface = SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888)
            ?? throw new InvalidOperationException($"The GPU has no room for a picture of {width} by {height}.");
        return surface.Canvas;
    }

    public void Dispose()
    {
        surface?.Dispose();
        target?.Dispose();
        artist.Dispose();
        context.Dispose();
        gl.Dispose();
    }
}
