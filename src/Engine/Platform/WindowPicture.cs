using SDL;
using static SDL.SDL3;

namespace Dwellory.Engine;

/// <summary>What fills the window, drawn by the GPU or by the processor.</summary>
abstract unsafe class WindowPicture(SDL_Window* window) : IDisposable
{
    protected const SDL_WindowFlags Shape = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;

    public SDL_Window* Window => window;

    /// <summary>Set when the window lost its content: the next frame is shown even if nothing in it has changed.</summary>
    public bool IsOld { get; set; } = true;

    /// <summary>The colour beside the game in a window of another shape.</summary>
    public Color Bars { get; set; } = new(0, 0, 0);

    protected Resolution Resolution { get; } = new();

    /// <summary>True when showing a frame waits for the display.</summary>
    public abstract bool FollowsDisplay { get; }

    /// <summary>False when the picture is the same as the last one.</summary>
    public abstract bool Show();
    public abstract void Dispose();

    protected static SDL_Window* OpenWindow(string title, SDL_WindowFlags flags)
    {
        var scale = FindScale(SDL_GetPrimaryDisplay());
        return SDL_CreateWindow(title, (int)(Screen.Width * scale), (int)(Screen.Height * scale), Shape | flags);
    }

    /// <summary>Where windows are counted in pixels, a dense display wants more of them, as far as it has room.</summary>
    static float FindScale(SDL_DisplayID display)
    {
        const float borders = 0.9f;
        SDL_Rect room;
        return SDL_GetDisplayUsableBounds(display, &room)
            ? MathF.Max(1, MathF.Min(SDL_GetDisplayContentScale(display), borders * MathF.Min(room.w / Screen.Width, room.h / Screen.Height)))
            : 1;
    }
}

/// <summary>Draws on the GPU in the window's own resolution.</summary>
sealed unsafe class GpuPicture : WindowPicture
{
    readonly SDL_GLContextState* context;
    readonly GpuRenderer renderer;
    readonly bool followsDisplay;
    bool wasShown;

    GpuPicture(SDL_Window* window, SDL_GLContextState* context) : base(window)
    {
        this.context = context;
        followsDisplay = SDL_GL_SetSwapInterval(1);
        renderer = new GpuRenderer(static name => SDL_GL_GetProcAddress(name));
    }

    public override bool FollowsDisplay => followsDisplay && wasShown;

    /// <summary>Null when the computer has no GPU, or only a program that plays one: the engine itself is faster than that.</summary>
    public static GpuPicture? Open(string title)
    {
        if (!HasDevice)
            return null;
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        var window = OpenWindow(title, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        var context = window == null ? null : SDL_GL_CreateContext(window);
        var reason = context == null ? SDL_GetError() : IsSoftware(out var driver) ? $"its driver is '{driver}'" : null;
        try
        {
            if (reason is null)
                return new GpuPicture(window, context);
        }
        catch (InvalidOperationException error)
        {
            reason = error.Message;
        }
        Log.Info($"The GPU can't be used ({reason}); the game draws on the processor.");
        if (context != null)
            SDL_GL_DestroyContext(context);
        if (window != null)
            SDL_DestroyWindow(window);
        return null;
    }

    // Asking OpenGL would cost a computer without a GPU a quarter of a second at each start. Only Linux tells it by files.
    static bool HasDevice =>
        !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri") || File.Exists("/dev/nvidiactl") || File.Exists("/dev/dxg");

    static bool IsSoftware(out string driver)
    {
        const uint rendererName = 0x1F01;
        var glGetString = (delegate* unmanaged<uint, byte*>)SDL_GL_GetProcAddress("glGetString"u8);
        driver = System.Runtime.InteropServices.Marshal.PtrToStringUTF8((nint)glGetString(rendererName)) ?? "";
        return SoftwareDrivers.Include(driver);
    }

    public override bool Show()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(Window, &width, &height);
        Resolution.Fit(Letterbox.Fit(width, height).Scale);
        wasShown = renderer.Draw(width, height, Resolution.Scale, Bars, IsOld);
        IsOld = false;
        if (wasShown)
            SDL_GL_SwapWindow(Window);
        return wasShown;
    }

    public override void Dispose()
    {
        renderer.Dispose();
        SDL_GL_DestroyContext(context);
    }
}
