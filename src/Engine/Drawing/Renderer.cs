namespace Dwellory.Engine;

/// <summary>Draws the stage on the processor, on threads of its own, into memory that the window shows.</summary>
public sealed class Renderer : IDisposable
{
    /// <summary>Draws a frame as 32-bit BGRA, upper row first. False when it is the same picture as the last one in the same memory.</summary>
    public bool Draw(nint pixels, int width, int height, int stride) => throw new NotImplementedException();

    public void Dispose() { }
}

/// <summary>Draws the stage on the GPU, in the OpenGL context that is current on this thread.</summary>
public sealed class GpuRenderer : IDisposable
{
    /// <param name="find">Finds an OpenGL function by its name.</param>
    public GpuRenderer(Func<string, nint> find) => _ = find;

    /// <summary>Draws a frame into the window's own buffer, width and height in pixels.</summary>
    public void Draw(int width, int height) => throw new NotImplementedException();

    public void Dispose() { }
}
