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
    readonly Resolution resolution = new();

    /// <summary>Stands in for a window whose pixels have another format.</summary>
    SDL_Surface* spare;

    public ProcessorPicture(string title) : base(OpenWindow(title, 0))
    {
        if (Window == null)
            throw new NoDisplayException(SDL_GetError());
    }

    public override bool FollowsDisplay => false;

    public override bool Show()
    {
        var surface = SDL_GetWindowSurface(Window);
        if (surface == null)
            return false;
        var canvas = surface->format == Format ? surface : Spare(surface->w, surface->h);
        if (IsOld)
        {
            SDL_FillSurfaceRect(canvas, null, (uint)Bars.ToSkia());
            renderer.Forget();
        }
        var fit = Letterbox.Fit(canvas->w, canvas->h);
        if (!Draw(canvas, fit))
            return false;
        if (canvas != surface)
            SDL_BlitSurface(canvas, null, surface, null);
        if (IsOld)
            SDL_UpdateWindowSurface(Window);
        else
            ShowChanges(fit);
        IsOld = false;
        return true;
    }

    bool Draw(SDL_Surface* canvas, Letterbox fit)
    {
        var corner = canvas->pixels + fit.Top * canvas->pitch + fit.Left * 4;
        resolution.Fit(fit.Scale);
        var start = Stopwatch.GetTimestamp();
        var isNew = renderer.Draw(corner, fit.Width, fit.Height, canvas->pitch, resolution.Scale / fit.Scale);
        resolution.Note((float)Stopwatch.GetElapsedTime(start).TotalSeconds * Time.FrameRate);
        return isNew;
    }

    void ShowChanges(Letterbox fit)
    {
        var changed = renderer.Changed;
        var boxes = stackalloc SDL_Rect[changed.Count];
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
        renderer.Dispose();
        SDL_DestroySurface(spare);
    }
}
