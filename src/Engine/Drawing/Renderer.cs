using System.Numerics;

namespace Dwellory.Engine;

/// <summary>Draws the stage on the processor, on threads of its own, into memory that the window shows.</summary>
public sealed class Renderer : IDisposable
{
    readonly Frame frame = new();
    readonly Painter painter;
    readonly Bands bands;

    public Renderer() : this(Environment.ProcessorCount) { }

    internal Renderer(int threads)
    {
        painter = new Painter(frame);
        bands = new Bands(threads);
    }

    /// <summary>Draws a frame as 32-bit BGRA, upper row first. False when it is the same picture as the last one in the same memory.</summary>
    public bool Draw(nint pixels, int width, int height, int stride) => Draw(pixels, width, height, stride, isStill: false);

    internal bool Draw(nint pixels, int width, int height, int stride, bool isStill)
    {
        painter.Begin(ScreenTo(width, height), width, height, isStill);
        SceneWalk.Draw(painter);
        return bands.Draw(frame, pixels, width, height, stride);
    }

    /// <summary>From the screen's units, y up, to pixels, y down.</summary>
    internal static Matrix3x2 ScreenTo(float width, float height) =>
        new(width / Screen.Width, 0, 0, -height / Screen.Height, 0, height);

    public void Dispose() => bands.Dispose();
}
