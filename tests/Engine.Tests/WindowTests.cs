/*
 * Feeds made-up SDL events to a GameWindow without a real display and checks what the pointer,
 * click areas, lists and picture make of them. The constructor sets up a fresh stage whose camera
 * shows the "ui" node, and the tests hang their areas, lists and panels below it. The helpers at
 * the end only queue events; these reach the game when window.Frame or window.Run is called, so
 * each check follows a frame. Stage, Pointer and X11Clicks are static and shared by the tests. The
 * tests of Letterbox and SoftwareDrivers check plain functions and queue nothing.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Dwellory.Engine;
using SDL;
using static SDL.SDL3;

namespace Engine.Tests;

public sealed unsafe class WindowTests : IDisposable
{
    readonly GameWindow window;
    readonly Node ui;

    public WindowTests()
    {
        // SDL reads the driver hints when it starts video and audio, so both must be set before
        // the GameWindow is made.
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "dummy"u8);
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        Stage.Reset(seed: 1);
        Pictures.Clear();
        window = new GameWindow("Test");
        var camera = Stage.Root.AddChild("Camera").Add<Camera>();
        ui = Stage.Root.AddChild("Ui");
        // Undoes the world scale, so that one unit below this node is one pixel of the 1280 by 720
        // window. The positions given to OnClick rely on that.
        ui.SetScale(1 / Screen.UnitsPerWorld);
        camera.Shows = ui;
    }

    public void Dispose() => window.Dispose();

    [Fact]
    public void Twenty_clicks_in_a_row_count_at_ten_frames_a_second()
    {
        var clicks = 0;
        OnClick(new Vector2(0, 0), () => clicks++);
        // Four whole clicks are queued before each frame of 0.1 s, and 5 × 4 = 20 must arrive.
        // Looking only at the button's state once a frame would miss them, since it is up again
        // each time.
        for (var frame = 0; frame < 5; frame++)
        {
            for (var click = 0; click < 4; click++)
            {
                Button(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, 640, 360);
                Button(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, 640, 360);
            }
            window.Frame(0.1f);
        }
        Assert.Equal(20, clicks);
    }

    [Fact]
    public void Clicks_that_X11_tells_twice_count_once()
    {
        var clicks = 0;
        OnClick(new Vector2(0, 0), () => clicks++);
        // The copies of a double click come after it, or each after its own.
        foreach (var press in (uint[])[1000, 1120, 1000, 1120, 2000, 2000, 2110, 2110])
        {
            // The stamp has to be read while the event is being pushed, because the single frame
            // runs after the loop, when Time is 0 again. The eight presses carry four different
            // stamps, 1000, 1120, 2000 and 2110, hence four clicks.
            X11Clicks.Time = press;
            Button(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, 640, 360);
            // The release has a stamp of its own, 8 after the press, and is repeated along with
            // it.
            X11Clicks.Time = press + 8;
            Button(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, 640, 360);
        }
        // Time is static and would otherwise stay at 2118 for the next test.
        X11Clicks.Time = 0;
        window.Frame(0.1f);
        Assert.Equal(4, clicks);
    }

    [Fact]
    public void A_press_ends_when_the_player_turns_to_another_window()
    {
        var said = new List<string>();
        OnClick(new Vector2(-400, 200), () => said.Add("left"));
        OnClick(new Vector2(400, -200), () => said.Add("right"));
        Button(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, 240, 160);
        window.Frame(0.1f);
        // No button-up is sent for the first press, so losing the focus alone has to end it. It
        // must do so without a click: "left" may not turn up in the list, and the next press must
        // work as usual.
        Happen(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST);
        window.Frame(0.1f);
        Assert.False(Pointer.IsDown);
        Button(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, 1040, 560);
        Button(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, 1040, 560);
        window.Frame(0.1f);
        Assert.Equal(["right"], said);
    }

    [Fact]
    public void Fingers_and_mouse_touch_where_they_point()
    {
        var said = new List<string>();
        OnClick(new Vector2(-400, 200), () => said.Add("left"));
        OnClick(new Vector2(400, -200), () => said.Add("right"));

        // SDL gives fingers as fractions of the window and the mouse in pixels, so 240 / 1280 and
        // 160 / 720 name the same spot as the mouse press at (240, 160) below.
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 77, 240 / 1280f, 160 / 720f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 78, 1040 / 1280f, 560 / 720f);
        window.Frame(0.1f);
        // The game numbers its touches itself: SDL's fingers 77 and 78 become 1 and 2.
        Assert.Equal([1, 2], Pointer.Touches.Select(touch => touch.Finger));
        Finger(SDL_EventType.SDL_EVENT_FINGER_UP, 78, 1040 / 1280f, 560 / 720f);
        // A cancelled finger may not click. The one "left" comes from the mouse afterwards, which
        // is why it stands behind "right".
        Finger(SDL_EventType.SDL_EVENT_FINGER_CANCELED, 77, 240 / 1280f, 160 / 720f);
        Button(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, 240, 160);
        Button(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, 240, 160);
        window.Frame(0.1f);
        Assert.Equal(["right", "left"], said);
    }

    [Fact]
    public void Two_fingers_and_the_wheel_pinch()
    {
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 1, 0.4f, 0.5f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 2, 0.6f, 0.5f);
        window.Frame(0.1f);
        // The pinch is a factor for one frame, and with nothing to compare with yet it is 1. The
        // fingers then move from 0.2 to 0.4 of the width apart, which gives 0.4 / 0.2 = 2.
        Assert.Equal(1, Pointer.Pinch, 0.001f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_MOTION, 1, 0.3f, 0.5f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_MOTION, 2, 0.7f, 0.5f);
        window.Frame(0.1f);
        Assert.Equal(2, Pointer.Pinch, 0.001f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_UP, 1, 0.3f, 0.5f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_UP, 2, 0.7f, 0.5f);
        window.Frame(0.1f);

        // Both fingers are up by now, so the factor below 1 comes from the wheel alone. It holds
        // for a single frame; the next one, without an event, must be back at exactly 1.
        Turn(0, -1);
        window.Frame(0.1f);
        Assert.InRange(Pointer.Pinch, 0.5f, 0.99f);
        window.Frame(0.1f);
        Assert.Equal(1, Pointer.Pinch);
    }

    [Fact]
    public void A_list_of_one_row_follows_the_wheel_both_ways_and_the_map_none_sideways()
    {
        // There is no list yet, so this sideways turn goes to the map and must leave its zoom
        // alone.
        Turn(1, 0);
        window.Frame(0.1f);
        Assert.Equal(1, Pointer.Pinch);

        var list = ui.AddChild("List").Add<ScrollView>();
        list.Node.WithRect().Size = new Vector2(200, 100);
        (list.Horizontal, list.Vertical) = (true, false);
        list.Content = list.Node.AddChild("Content");
        list.Content.WithRect().Size = new Vector2(1000, 100);
        // Starts at the left end, so that the distances below count from there and the first move
        // to the right has room: the content is 800 wider than the list.
        list.NormalizedPosition = Vector2.Zero;
        var left = list.Content.Position.X;
        // The third number is the whole way from the start, not the single step. One notch is
        // worth 90: two across give 180, one back 90, one down 180 again, and one up 90.
        foreach (var (across, up, moved) in ((float, float, float)[])[(2, 0, 180), (-1, 0, 90), (0, -1, 180), (0, 1, 90)])
        {
            Turn(across, up);
            window.Frame(0.1f);
            Assert.Equal(moved, left - list.Content.Position.X, 0.01f);
        }
    }

    [Fact]
    public void The_window_shows_what_a_snapshot_shows()
    {
        var panel = ui.AddChild("Panel");
        panel.WithRect().Size = new Vector2(500, 300);
        panel.Rotation = 10;
        panel.Add<Panel>();
        // What has just come may still be on the move; it gets its final picture when it stands still.
        for (var frame = 0; frame < 8; frame++)
        {
            window.Frame(0.1f);
            Workshop.Finish();
        }

        using var windows = SDL_GetWindows();
        var surface = SDL_GetWindowSurface(windows![0]);
        // Reads the surface as one run of pixels, which holds only as long as its rows follow each
        // other without padding.
        var shown = new ReadOnlySpan<uint>((void*)surface->pixels, surface->w * surface->h);
        var drawn = MemoryMarshal.Cast<byte, uint>(Snapshot.OfStage().ToPixels());
        // An empty picture would match an empty window, so the drawing must have at least two
        // colours.
        Assert.True(drawn.ContainsAnyExcept(drawn[0]));
        // The window's surface has no opacity, only an unused byte in its place.
        for (var i = 0; i < drawn.Length; i++)
            Assert.Equal(drawn[i] & 0xFFFFFF, shown[i] & 0xFFFFFF);
    }

    [Fact]
    public void The_picture_fits_into_a_window_of_any_size()
    {
        // Goes through over nine million sizes, so the message is put together only for one that
        // fails.
        for (var width = 1; width <= 4096; width++)
            for (var height = 1; height <= 2304; height++)
            {
                var fit = Letterbox.Fit(width, height);
                if (fit.Left < 0 || fit.Top < 0 || fit.Left + fit.Width > width || fit.Top + fit.Height > height)
                    Assert.Fail($"{fit} does not lie in a window of {width} by {height}.");
            }
    }

    /// <summary>
    /// The word LLVM alone proves nothing: real AMD and SVGA3D drivers carry it too, while
    /// "llvmpipe" does mark a software driver. Likewise "Apple Software Renderer" counts and "Apple
    /// M2" doesn't.
    /// </summary>
    [Theory]
    [InlineData("llvmpipe (LLVM 15.0.6, 256 bits)", true)]
    [InlineData("zink Vulkan 1.3(llvmpipe (LLVM 15.0.6, 256 bits) (MESA_LLVMPIPE))", true)]
    [InlineData("GDI Generic", true)]
    [InlineData("D3D12 (Microsoft Basic Render Driver)", true)]
    [InlineData("Apple Software Renderer", true)]
    [InlineData("Apple M2", false)]
    [InlineData("NVIDIA GeForce RTX 3060/PCIe/SSE2", false)]
    [InlineData("AMD Radeon Graphics (renoir, LLVM 15.0.7, DRM 3.49)", false)]
    [InlineData("SVGA3D; build: RELEASE;  LLVM;", false)]
    public void A_program_that_plays_a_GPU_is_known_by_its_name(string driver, bool isSoftware) =>
        Assert.Equal(isSoftware, SoftwareDrivers.Include(driver));

    [Fact]
    public void A_minimised_game_can_be_ended_from_outside()
    {
        var (isSaved, isLate) = (false, false);
        Stage.Quitting += () => isSaved = true;
        // Run blocks this thread, so the end has to come from a timer's thread, 200 ms later.
        using var end = new Timer(_ => Stage.Quit(), null, 200, Timeout.Infinite);
        // Keeps a failure from hanging the tests: after two minutes a quit event ends Run, and
        // isLate tells that Stage.Quit didn't.
        using var alarm = new Timer(_ =>
        {
            isLate = true;
            Happen(SDL_EventType.SDL_EVENT_QUIT);
        }, null, 120_000, Timeout.Infinite);
        Happen(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);

        window.Run();
        Assert.Equal((true, false), (isSaved, isLate));
    }

    /// <summary>
    /// Puts a click area of 100 by 100 at a place counted from the window's middle, with y upwards.
    /// So (-400, 200) is pixel (640 - 400, 360 - 200) = (240, 160).
    /// </summary>
    void OnClick(Vector2 at, Action handler)
    {
        var node = ui.AddChild("Area");
        node.WithRect().Size = new Vector2(100, 100);
        node.Position = new Vector3(at, 0);
        var area = node.Add<TouchArea>();
        area.OnClick(area, handler);
    }

    static void Happen(SDL_EventType type)
    {
        var happened = new SDL_Event { type = (uint)type };
        // SDL copies the event into its queue, so the address of a local variable is enough.
        SDL_PushEvent(&happened);
    }

    static void Button(SDL_EventType type, float x, float y)
    {
        var happened = new SDL_Event { type = (uint)type };
        (happened.button.button, happened.button.x, happened.button.y) = ((byte)SDLButton.SDL_BUTTON_LEFT, x, y);
        SDL_PushEvent(&happened);
    }

    /// <summary>
    /// The wheel turns over the window's middle, where the list of the test above lies.
    /// </summary>
    static void Turn(float across, float up)
    {
        var happened = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_MOUSE_WHEEL };
        (happened.wheel.x, happened.wheel.y, happened.wheel.mouse_x, happened.wheel.mouse_y) = (across, up, 640, 360);
        SDL_PushEvent(&happened);
    }

    static void Finger(SDL_EventType type, ulong finger, float x, float y)
    {
        var happened = new SDL_Event { type = (uint)type };
        (happened.tfinger.fingerID, happened.tfinger.x, happened.tfinger.y) = ((SDL_FingerID)finger, x, y);
        SDL_PushEvent(&happened);
    }
}
