using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Dwellory.Engine;

/// <summary>The game's window: it brings input to the stage, keeps the pace and shows each frame.</summary>
public sealed unsafe class GameWindow : IDisposable
{
    /// <summary>A longer frame, after a hitch or a sleep, moves the game on by no more than this.</summary>
    const float LongestFrame = 0.25f;

    /// <summary>A minimised game sleeps until something happens to its window, but others may want to end it, too (milliseconds).</summary>
    const int LookAround = 500;

    /// <summary>After so many frames with the same picture and no input the game rests.</summary>
    const int FramesBeforeRest = 60;

    /// <summary>A resting game makes one frame in place of so many. Input wakes it at once.</summary>
    const int RestingFrames = 4;

    readonly SDL_Window* window;
    readonly WindowPicture picture;
    readonly WindowInput input;
    readonly PosixSignalRegistration[] endings = Array.ConvertAll(
        (PosixSignal[])[PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP], static signal => PosixSignalRegistration.Create(signal, End));
    ulong frameBegan = SDL_GetTicksNS();
    ulong frameDue;
    bool isMinimised;
    int stillFrames;
    TimeSpan processorTime = Environment.CpuUsage.TotalTime;

    /// <summary>
    /// Each frame moves the game on by the same time, however long it took. Pictures then show every moment of a movement.
    /// </summary>
    public bool HasEvenFrames { get; set; }

    /// <exception cref="NoDisplayException">The computer has no display, or the libraries that reach it are missing.</exception>
    public GameWindow(string title)
    {
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NoDisplayException(SDL_GetError());
        X11Errors.Forgive();
        picture = (WindowPicture?)GpuPicture.Open(title) ?? new ProcessorPicture(title);
        window = picture.Window;
        input = new WindowInput(window);
        X11Clicks.DropCopies();
        SDL_SetWindowMinimumSize(window, (int)Screen.Width / 2, (int)Screen.Height / 2);
        SDL_StartTextInput(window);
        if (SDL_GetCurrentDisplayMode(SDL_GetPrimaryDisplay()) is var mode && mode != null)
            Machine.Resolution = $"{mode->w} x {mode->h}";
        Speakers.Open();
    }

    /// <summary>The colour beside the game in a window of another shape.</summary>
    public Color Bars
    {
        get => picture.Bars;
        set => (picture.Bars, picture.IsOld) = (value, true);
    }

    /// <summary>Shows a square sprite in the window's frame and on the desktop's bar.</summary>
    public void SetIcon(Sprite sprite)
    {
        const int side = 128;
        using var icon = new SKBitmap(side, side, SKColorType.Bgra8888, SKAlphaType.Unpremul);
        using (var canvas = new SKCanvas(icon))
        {
            canvas.Clear();
            ((IPictured)sprite).Paint(canvas, new(side));
        }
        var surface = SDL_CreateSurfaceFrom(side, side, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, icon.GetPixels(), icon.RowBytes);
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }

    /// <summary>The window's size, as the player chooses it by its edges. The system may take a moment to follow.</summary>
    public (int Width, int Height) Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSize(window, &width, &height);
            return (width, height);
        }
        set => SDL_SetWindowSize(window, value.Width, value.Height);
    }

    /// <summary>Runs the game until it or the player ends it.</summary>
    public void Run()
    {
        while (!Stage.QuitAsked)
        {
            var frames = stillFrames < FramesBeforeRest ? 1 : RestingFrames;
            if (isMinimised)
                SDL_WaitEventTimeout(null, LookAround);
            else if (frames > 1)
                SDL_WaitEventTimeout(null, 1000 * frames / Time.FrameRate);
            var now = SDL_GetTicksNS();
            var seconds = (now - frameBegan) / 1e9f;
            frameBegan = now;
            Frame(HasEvenFrames ? (float)frames / Time.FrameRate : MathF.Min(seconds, LongestFrame));
            KeepPace();
        }
        Stage.TellQuitting();
    }

    /// <summary>One frame: input, the game, the picture. A minimised game stands still.</summary>
    public void Frame(float seconds)
    {
        SDL_Event happened;
        for (; SDL_PollEvent(&happened); stillFrames = 0)
            Take(happened);
        if (isMinimised)
            return;
        Stage.Step(seconds);
        stillFrames = picture.Show() ? 0 : Math.Min(stillFrames + 1, FramesBeforeRest);
        var before = processorTime;
        processorTime = Environment.CpuUsage.TotalTime;
        EndlessMotion.Note((float)(processorTime - before).TotalSeconds);
        Stage.EndFrame();
    }

    // Whoever ends the session, or closes the terminal, ends the game as the player would, with everything saved.
    static void End(PosixSignalContext signal)
    {
        signal.Cancel = true;
        Stage.Quit();
    }

    void Take(in SDL_Event happened)
    {
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT: Stage.Quit(); break;
            case SDL_EventType.SDL_EVENT_LOW_MEMORY: Stage.TellLowMemory(); break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED: Minimise(true); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                WindowInput.LetGo();
                Stage.TellFocusLost();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED: Stage.TellFocusGained(); break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED: Minimise(false); break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED or SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED: picture.IsOld = true; break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when happened.key.key == SDL_Keycode.SDLK_F11: ToggleFullScreen(); break;
            default: input.Take(happened); break;
        }
    }

    void Minimise(bool minimised)
    {
        if (isMinimised == minimised)
            return;
        isMinimised = minimised;
        Speakers.Pause(minimised);
        Stage.TellPaused(minimised);
    }

    void ToggleFullScreen() =>
        SDL_SetWindowFullscreen(window, (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0);

    void KeepPace()
    {
        // Where the display sets the pace, waiting for less than a whole frame leaves the rest to it, at any of its rates.
        var frame = (ulong)((picture.FollowsDisplay ? 0.75e9 : 1e9) / Time.FrameRate);
        var now = SDL_GetTicksNS();
        // Counted from when the last one was due, not from when it came, a late frame does not delay all after it.
        frameDue = Math.Max(frameDue + 2 * frame, now) - frame;
        if (frameDue > now)
            SDL_DelayNS(frameDue - now);
    }

    public void Dispose()
    {
        Array.ForEach(endings, static ending => ending.Dispose());
        Speakers.Close();
        picture.Dispose();
        SDL_DestroyWindow(window);
        SDL_Quit();
    }
}

public sealed class NoDisplayException(string? reason) : Exception(
    $"There is no display to open a window on ({reason}). Start the game from a desktop session; over SSH, DISPLAY must name one.");
