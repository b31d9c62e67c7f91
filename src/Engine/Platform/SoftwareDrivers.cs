namespace Dwellory.Engine;

/// <summary>The OpenGL drivers that play a GPU on the processor. The engine's own drawing is faster than any of them.</summary>
static class SoftwareDrivers
{
    static readonly string[] names =
    [
        // Linux; "softpipe" and "swrast" are what older systems fall back to
        "llvmpipe", "softpipe", "swrast", "Software Rasterizer", "SwiftShader",
        // Windows: without a driver of the GPU's maker, and in virtual machines
        "GDI Generic", "Microsoft Basic Render Driver",
        // macOS
        "Apple Software Renderer",
    ];

    /// <param name="driver">What OpenGL calls its renderer.</param>
    public static bool Include(string driver) =>
        Array.Exists(names, name => driver.Contains(name, StringComparison.OrdinalIgnoreCase));
}
