/*
 * Draws each frame with a renderer on the processor and brings it to the window through SDL's
 * window surface. GameWindow falls back on it when no GPU picture opens, and calls Show once per
 * frame. IsOld ties the steps together: while it is set, the renderer forgets its last picture,
 * the bars are filled and the whole window is updated; otherwise only the renderer's changed boxes
 * are.
 */
using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Dwellory.Engine;

/// <summary>Draws on the processor, straight into the window's memory, and shows only what has changed.</summary>
sealed unsafe class ProcessorPicture : WindowPicture
{
    // BGRA in memory, as all pictures are.
    const SDL_PixelFormat Format = SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888;

    readonly Renderer renderer = new();

    /// <summary>Stands in for a window whose pixels have another format.</summary>
    SDL_Surface* spare;

    public ProcessorPicture(string title) : base(OpenWindow(title, 0))
    {
        if (Window == null)
            throw new NoDisplayException(SDL_GetError());
    }

    /// <summary>
    /// GameWindow.KeepPace therefore waits out the whole frame, not three quarters of it.
    /// </summary>
    public override bool FollowsDisplay => false;

    /// <summary>
    /// False means nothing new was shown, which GameWindow counts towards its rest. An early return
    /// leaves IsOld set, so the next frame tries the full redraw again.
    /// </summary>
    public override bool Show()
    {
        var surface = SDL_GetWindowSurface(Window);
        if (surface == null)
            return false;
        // This must come before IsOld is read, as Spare sets it when it makes a new surface.
        var canvas = surface->format == Format ? surface : Spare(surface->w, surface->h);
        var fit = Letterbox.Fit(canvas->w, canvas->h);
        if (IsOld)
            renderer.Forget();
        if (!Draw(canvas, fit))
            return false;
        // A new window's memory comes slowly: the renderer's threads are the first to touch it.
        if (IsOld)
            FillBars(canvas, fit);
        if (canvas != surface)
        {
            // SDL takes a window of 30 bits for an HDR one, and would darken the picture.
            SDL_SetSurfaceColorspace(surface, SDL_Colorspace.SDL_COLORSPACE_SRGB);
            SDL_BlitSurface(canvas, null, surface, null);
        }
        if (IsOld)
            SDL_UpdateWindowSurface(Window);
        else
            ShowChanges(fit);
        IsOld = false;
        return true;
    }

    void FillBars(SDL_Surface* canvas, Letterbox fit)
    {
        // An odd remainder goes right and below: 5 spare pixels give 2 at the left and 3 at the
        // right.
        var (right, bottom) = (fit.Left + fit.Width, fit.Top + fit.Height);
        var bars = stackalloc SDL_Rect[]
        {
            new() { w = canvas->w, h = fit.Top },
            new() { y = bottom, w = canvas->w, h = canvas->h - bottom },
            new() { w = fit.Left, h = canvas->h },
            new() { x = right, w = canvas->w - right, h = canvas->h },
        };
        SDL_FillSurfaceRects(canvas, bars, 4, (uint)Bars.ToSkia());
    }

    bool Draw(SDL_Surface* canvas, Letterbox fit)
    {
        // Fit comes first, as it chooses a scale while there is none.
        Resolution.Fit(fit.Scale);
        var start = Stopwatch.GetTimestamp();
        var isNew = renderer.Draw(canvas->pixels, canvas->w, canvas->h, canvas->pitch, Resolution.Scale);
        // The load is a share of a frame: 10 ms at 50 frames a second is 0.5.
        Resolution.Note((float)Stopwatch.GetElapsedTime(start).TotalSeconds * Time.FrameRate);
        return isNew;
    }

    void ShowChanges(Letterbox fit)
    {
        var changed = renderer.Changed;
        var boxes = stackalloc SDL_Rect[changed.Count];
        // The renderer's boxes count from the picture's corner, the window's from its own, so the
        // bars are added.
        for (var i = 0; i < changed.Count; i++)
            boxes[i] = new SDL_Rect
            {
                x = fit.Left + changed[i].Left, y = fit.Top + changed[i].Top, w = changed[i].Width, h = changed[i].Height
            };
        SDL_UpdateWindowSurfaceRects(Window, boxes, changed.Count);
    }

    SDL_Surface* Spare(int width, int height)
    {
        if (spare != null && spare->w == width && spare->h == height)
            return spare;
        SDL_DestroySurface(spare);
        IsOld = true;
        return spare = SDL_CreateSurface(width, height, Format);
    }

    public override void Dispose()
    {
        // The window itself is left to GameWindow, which destroys it afterwards.
        renderer.Dispose();
        SDL_DestroySurface(spare);
    }
}
