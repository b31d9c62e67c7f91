/*
 * Draws whole frames into a 1280 by 720 block of native memory and judges the renderer by the
 * pixels. The constructor resets the stage, parses the styles and lets a camera show the ui node,
 * under which the tests put panels with Add. Frame then steps the stage, draws and ends the frame,
 * after which At reads single pixels and ShowsWhatASnapshotShows compares the full picture with a
 * fresh snapshot. The last tests need no drawing: they check how texts and style sheets are
 * parsed.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Dwellory.Engine;

namespace Engine.Tests;

public sealed unsafe class DrawingTests : IDisposable
{
    const int Width = 1280;
    const int Height = 720;

    /// <summary>
    /// Not readonly, because the test of allocations replaces it by one with a single thread.
    /// </summary>
    Renderer renderer = new(threads: 4);
    readonly uint* pixels = (uint*)NativeMemory.AllocZeroed(Width * Height * 4);
    readonly Node ui;

    /// <summary>Red, half clear green, blue and white, four by four pixels each.</summary>
    static readonly Sprite quarters = Sprite.Decode(Convert.FromBase64String(
        "iVBORw0KGgoAAAANSUhEUgAAAAgAAAAICAYAAADED76LAAAAG0lEQVR42mP4z8DwHxkDYQMaprkCNHkMQAcFAPOel3" +
        "EBwOAEAAAAAElFTkSuQmCC")) ?? throw new InvalidDataException();

    public DrawingTests()
    {
        Stage.Reset(seed: 1);
        Pictures.Clear();
        Stage.Styles = StyleSheet.Parse("""
            <Styles>
              <Particles name="sparks" sprites="Atlas#Spark Atlas#Missing" burst="20" rate="10" duration="0.5" life="0.3 0.6" speed="50 100"/>
              <Panel name="red"><Layer fill="#FF0000"/></Panel>
              <Panel name="card"><Layer radius="20" fill="#FFFFFF #FFE0A0" lip="8 #804020" shadow="12 6 #3A143A 40%"/></Panel>
              <Panel name="dim"><Layer shape="radial" fill="#462056 46% #FF8000 #220C30 76%"/></Panel>
              <Panel name="window">
                <Layer radius="44" fill="#FFD98A #EE9437" lip="10 #B9612A" shadow="30 25 #3A143A 42%" border="3 #FFFFFF"/>
                <Layer inset="11 11 150 11" radius="20%" fill="#FFFDF6 #FFF1D6" line="4 #D68C3C 28%" inner="-5 9 #000000 30%"/>
              </Panel>
            </Styles>
            """);
        var camera = Stage.Root.AddChild("Camera").Add<Camera>();
        ui = Stage.Root.AddChild("Ui");
        ui.WithRect().Size = new Vector2(Width, Height);
        // Cancels the camera's units per world unit, so that sizes and places under this node
        // count in screen units, as At expects.
        ui.SetScale(1 / Screen.UnitsPerWorld);
        camera.Shows = ui;
    }

    public void Dispose()
    {
        renderer.Dispose();
        NativeMemory.Free(pixels);
    }

    /// <summary>
    /// Advances the stage by 0.1 seconds and returns what Draw reports: true if it had something to
    /// draw, false if the picture in memory could stay as it was. Tests rely on both answers.
    /// </summary>
    bool Frame()
    {
        Stage.Step(0.1f);
        var drawn = renderer.Draw((nint)pixels, Width, Height, Width * 4);
        Stage.EndFrame();
        Workshop.Finish();
        return drawn;
    }

    /// <summary>
    /// The style also serves as the node's name. The place counts from the middle of the parent,
    /// with y up.
    /// </summary>
    Node Add(string style, float x, float y, float width = 100, float height = 100, Node? parent = null)
    {
        var node = (parent ?? ui).AddChild(style);
        node.WithRect().Size = new Vector2(width, height);
        node.Move(x, y);
        node.Add(new Panel { Style = style });
        return node;
    }

    /// <summary>The colour in the middle of the screen plus some units, y up, as "RRGGBB".</summary>
    string At(float x, float y) => (pixels[(Height / 2 - (int)y) * Width + Width / 2 + (int)x] & 0xFFFFFF).ToString("X6");

    /// <summary>
    /// Compares every pixel without tolerance, so it holds just when things have come to rest and
    /// have their final picture.
    /// </summary>
    void ShowsWhatASnapshotShows()
    {
        var expected = MemoryMarshal.Cast<byte, uint>(Snapshot.OfStage().ToPixels());
        Assert.True(expected.SequenceEqual(new ReadOnlySpan<uint>(pixels, Width * Height)));
    }

    [Theory]
    [InlineData("dim", 1)]
    [InlineData("window", 1)]
    [InlineData("window", 0.77f)]
    [InlineData("card", 1.1f)]
    public void The_short_cuts_for_large_panels_give_the_same_picture(string style, float scale)
    {
        var panel = Add(style, 0, 0, 1000, 500);
        panel.SetScale(scale);
        var quick = Snapshot.OfStage().ToPixels();
        // A tinted panel is painted whole, and this tint is too weak to be seen. Soft edges differ a little.
        panel.Get<Panel>()!.Color = new Color(1, 1, 254 / 255f);
        // Compares byte by byte: no colour part may differ by more than 12 of 255.
        Assert.InRange(quick.Zip(Snapshot.OfStage().ToPixels(), static (one, other) => Math.Abs(one - other)).Max(), 0, 12);
    }

    [Fact]
    public void What_fills_the_screen_leaves_no_edge_bare_in_a_window_of_odd_width()
    {
        const int width = Width - 1;
        Add("red", 0, 0, Width, Height);
        // Stepped and drawn by hand, because Frame would draw at the full, even width.
        Stage.Step(0.1f);
        renderer.Draw((nint)pixels, width, Height, width * 4);
        Stage.EndFrame();
        var fit = Letterbox.Fit(width, Height);
        // Looks at the four corners of the fitted picture. Red must be at least 0xC0 there, which
        // allows a slightly soft edge but not the ground showing through.
        foreach (var x in (int[])[fit.Left, fit.Left + fit.Width - 1])
            foreach (var y in (int[])[fit.Top, fit.Top + fit.Height - 1])
                Assert.InRange(pixels[y * width + x] & 0xFFFFFF, 0xC00000u, 0xFF0000u);
    }

    [Fact]
    public void A_faint_panel_that_has_just_come_is_painted_on_another_thread_and_then_shows_like_any_other()
    {
        Add("window", 0, 0, 1000, 500).Alpha = 0.5f;
        Frame();
        // The first frame doesn't wait for the painting: the middle still has the colour of the
        // corner, which the panel doesn't reach.
        Assert.Equal(pixels[0], pixels[Height / 2 * Width + Width / 2]);
        // Whichever is first: the other thread, or the frame that waits no longer.
        for (var i = 0; i < 10; i++)
            Frame();
        Assert.NotEqual(pixels[0], pixels[Height / 2 * Width + Width / 2]);
        ShowsWhatASnapshotShows();
    }

    [Fact]
    public void Only_what_changed_is_drawn_again_and_the_picture_stays_right()
    {
        var things = new List<Node>();
        var random = new Random(3);
        for (var i = 0; i < 60; i++)
        {
            things.Add(Add("card", random.Next(-600, 600), random.Next(-300, 300)));
            // Turns of 0, 15, 30 and 45 degrees meet scales of 1, 1.3 and 1.6, so that upright and
            // slanted cards overlap in many ways.
            things[^1].Rotation = i % 4 * 15;
            things[^1].SetScale(1 + i % 3 * 0.3f);
        }
        for (var round = 0; round < 8; round++)
        {
            things[random.Next(things.Count)].Move(random.Next(-600, 600), random.Next(-300, 300));
            things[random.Next(things.Count)].Alpha = random.NextSingle();
            things[random.Next(things.Count)].Active = false;
            things[random.Next(things.Count)].Rotation += 30;
            Assert.True(Frame());
            // Five quiet frames let what moved settle into its final picture. After them a frame
            // without changes must draw nothing, and the picture put together from partial updates
            // must equal one made afresh.
            for (var rest = 0; rest < 5; rest++)
                Frame();
            Assert.False(Frame());
            ShowsWhatASnapshotShows();
        }
    }

    [Fact]
    public void A_thing_on_the_move_lies_where_it_will_come_to_rest()
    {
        var thing = Add("red", 100, 50, 80, 40);
        thing.Rotation = 30;
        thing.Scale = new Vector2(-1.5f, 1.5f);
        Frame();
        // Copied, because the next frames draw into the same memory.
        var moving = new ReadOnlySpan<uint>(pixels, Width * Height).ToArray();
        for (var i = 0; i < 5; i++)
            Frame();
        var different = 0;
        // Counts pixels that are red in one picture and nearly black in the other. A difference up
        // to 200 passes, since an edge may be softer in one of them.
        for (var i = 0; i < moving.Length; i++)
            different += Math.Abs((int)(moving[i] >> 16 & 255) - (int)(pixels[i] >> 16 & 255)) > 200 ? 1 : 0;
        // One row of pixels along two of the edges (120 and 60 long) may belong to either.
        Assert.InRange(different, 0, 180);
        Assert.Equal("FF0000", At(100, 50));
    }

    [Fact]
    public void Opacity_tint_and_clips_reach_through_the_tree()
    {
        var list = Add("red", 0, 0, 200, 200);
        list.Alpha = 0.5f;
        list.Add(new Mask { Radius = 60 });
        var row = Add("red", 0, 100, 400, 100, list);
        row.Get<Panel>()!.Color = new Color(0.4f, 1, 1);
        row.Alpha = 0.5f;
        Frame();
        // Half of 255 over black gives 0x80.
        Assert.Equal("800000", At(0, 0));
        // The row's opacity is 0.5 * 0.5 = 0.25 and its red 0.4 * 255 = 102, so it adds 25.5 to
        // the 96 that remain of the list's 128, which makes 0x7A. At 120 the point is above the
        // list's upper edge at 100, where the clip hides the row.
        Assert.Equal(("7A0000", "000000"), (At(0, 80), At(0, 120)));
        Assert.Equal("000000", At(150, 80));
        // The corner of the clip is round, the panel below it is not clipped by its own object.
        Assert.Equal(At(0, -95), At(97, 97));

        // Without the clip the row shows beside its parent too: 25.5 over black gives 0x1A.
        list.Get<Mask>()!.Enabled = false;
        Frame();
        Assert.Equal("1A0000", At(150, 80));
    }

    [Fact]
    public void Sprites_stretch_fill_and_mirror()
    {
        var image = ui.AddChild("Image");
        image.WithRect().Size = new Vector2(80, 80);
        var picture = (Image)image.Add(new Image { Sprite = quarters });
        Assert.Equal("FF0000 008000 0000FF FFFFFF", Corners());
        // Up fills from the bottom, so half of it leaves the lower two quarters. The round fills
        // start at the top: a quarter clockwise is the upper right one, and half counter-clockwise
        // is the left side.
        foreach (var (fill, share, shown) in ((Fill, float, string)[])
                 [(Fill.Up, 0.5f, "000000 000000 0000FF FFFFFF"), (Fill.Clockwise, 0.25f, "000000 008000 000000 000000"),
                  (Fill.Clockwise, 0.75f, "000000 008000 0000FF FFFFFF"), (Fill.CounterClockwise, 0.5f, "FF0000 000000 0000FF 000000")])
        {
            (picture.Fill, picture.FillAmount) = (fill, share);
            Assert.Equal(shown, Corners());
        }
        picture.Fill = null;
        // The mirror swaps left and right. The quarter turn below comes after the mirror and goes
        // counter-clockwise, so the red that had moved to the upper right ends in the upper left.
        image.Scale = new Vector2(-1, 1);
        Assert.Equal("008000 FF0000 FFFFFF 0000FF", Corners());
        image.Rotation = 90;
        Assert.Equal("FF0000 0000FF 008000 FFFFFF", Corners());

        // Gives the colours of the upper left, upper right, lower left and lower right quarter, in
        // this order. The frames before it let the last change settle.
        string Corners()
        {
            for (var i = 0; i < 5; i++)
                Frame();
            return string.Join(' ', At(-30, 30), At(30, 30), At(-30, -30), At(30, -30));
        }
    }

    [Fact]
    public void A_bar_that_is_partly_full_looks_like_a_panel_of_that_width()
    {
        var bar = Add("card", 0, 0, 300, 60);
        // 0.6 of 300 is 180, kept at the left end: from -150 to 30, with its middle at -60, where
        // the second card is put. As all pixels must agree, the shortened bar needs its rounded
        // end, lip and shadow as well.
        bar.Get<Panel>()!.FillAmount = 0.6f;
        Frame();
        var filled = new ReadOnlySpan<uint>(pixels, Width * Height).ToArray();
        bar.Active = false;
        Add("card", -60, 0, 180, 60);
        Frame();
        // Two empty pictures would be equal too, so the bar must be seen at a place that both
        // cover.
        Assert.NotEqual("000000", At(0, 0));
        Assert.True(filled.AsSpan().SequenceEqual(new ReadOnlySpan<uint>(pixels, Width * Height)));
    }

    [Fact]
    public void An_effect_begins_when_its_object_shows_and_burns_out()
    {
        Stage.Assets = new Sparks();
        var sparks = ui.AddChild("Sparks").Add(new Particles { Style = "sparks" }) as Particles;
        var seen = 0;
        for (var frame = 0; frame < 12; frame++)
        {
            Frame();
            // True if a pixel is neither untouched nor opaque black, which means that a spark is
            // on the screen.
            var shows = new ReadOnlySpan<uint>(pixels, Width * Height).IndexOfAnyExcept(0u, 0xFF000000u) >= 0;
            Assert.Equal(sparks!.IsBusy, shows);
            seen += shows ? 1 : 0;
        }
        // Sparks come for 0.5 seconds and live for 0.6 at most, so the last is gone after 1.1
        // seconds, or 11 frames.
        Assert.InRange(seen, 5, 11);

        // Hiding and showing the object starts the burnt-out effect anew.
        sparks!.Node.Active = false;
        sparks.Node.Active = true;
        Assert.True(sparks.IsBusy);
    }

    sealed class Sparks : IAssets
    {
        public T? Load<T>(string path) where T : class => null;
        /// <summary>
        /// Knows one of the two sprites that the style names, so the effect has to work with the
        /// other missing.
        /// </summary>
        public Sprite? FindSprite(string atlas, string name) => name == "Spark" ? quarters : null;
    }

    /// <summary>Opaque red tiles of 90 by 90 that cover far more than the screen.</summary>
    void LayTiles()
    {
        // The tiles take their pictures from this panel. Each takes a snapshot of its own, which
        // makes 1600 pictures; at 90 * 90 * 4 bytes they come to about 50 MB, far beyond the room
        // the test allows.
        var model = Add("red", 0, 0, 90, 90);
        for (var i = 0; i < 40 * 40; i++)
        {
            var tile = ui.AddChild("Tile");
            tile.Move((i % 40 - 20) * 90, (i / 40 - 20) * 90);
            tile.Add(new Image { Sprite = Snapshot.Of(model).ToSprite() });
        }
        model.DestroyNow();
        ui.Add<DepthSorted>();
    }

    [Fact]
    public void Tiles_have_no_seams_at_any_zoom_and_their_pictures_stay_within_the_budget()
    {
        var camera = Camera.Of(ui)!;
        var usual = Pictures.Room;
        // The room is shared by the whole process, so the finally block below gives it back even
        // if an assertion fails.
        Pictures.Room = (12 << 20, 0);
        LayTiles();
        try
        {
            for (var frame = 0; frame < 120; frame++)
            {
                // The division is one of whole numbers: the zoom stays for 12 frames and then
                // jumps by 0.61, from 2.1 up to 7.59. The camera meanwhile drifts by fractions, so
                // that tile edges fall between pixels.
                camera.Size = 2.1f + frame / 12 * 0.61f;
                camera.Node.Move(frame * 0.0137f, frame * 0.0071f);
                Frame();
                Assert.Equal(-1, new ReadOnlySpan<uint>(pixels, Width * Height).IndexOfAnyExcept(0xFFFF0000));
                // The first two frames may go beyond the limit; after them 3 MB above the room of
                // 12 MB are tolerated.
                if (frame > 1)
                    Assert.InRange(Pictures.Bytes, 0, 15 << 20);
            }
        }
        finally
        {
            Pictures.Room = usual;
        }
    }

    [Fact]
    public void Nothing_is_drawn_beside_the_memory_of_a_window_of_any_height()
    {
        const int highest = 1440, widest = highest * 16 / 9 + 1, guard = widest;
        const uint untouched = 0x12345678;
        // The window's pixels lie between two guards, each at least as long as the widest row, so
        // a row too many above or below would land in them.
        var memory = new uint[guard + widest * highest + guard];
        for (var corner = 0; corner < 4; corner++)
        {
            var sprite = ui.AddChild("Corner");
            sprite.WithRect().Size = new Vector2(200, 200);
            // Puts a turned sprite on each corner of the screen, so that it reaches out on two
            // sides.
            sprite.Move(corner % 2 * Width - Width / 2, corner / 2 * Height - Height / 2);
            sprite.Rotation = 30;
            sprite.Add(new Image { Sprite = quarters });
        }
        // The renderer gets a bare address, so the array must not be moved while it draws.
        fixed (uint* start = memory)
            for (var height = 360; height <= highest; height++)
            {
                // In the picture's own shape rounding decides on the bars; now and then others, and a stretched frame.
                Draw(start, height * 16 / 9, height);
                if (height % 9 == 0)
                    Draw(start, height * 16 / 9 + 1, height, scale: 0.5f);
                if (height % 10 == 0)
                    Draw(start, height * 4 / 3, height);
            }

        void Draw(uint* start, int width, int height, float? scale = null)
        {
            var before = memory.AsSpan(0, guard);
            // Begins right behind the last pixel of this window, which for smaller ones is well
            // before the end of the array.
            var after = memory.AsSpan(guard + width * height, guard);
            before.Fill(untouched);
            after.Fill(untouched);
            Assert.True(renderer.Draw((nint)(start + guard), width, height, width * 4, scale));
            if (before.ContainsAnyExcept(untouched) || after.ContainsAnyExcept(untouched))
                Assert.Fail($"The engine draws beside a window of {width} by {height}.");
        }
    }

    [Fact]
    public void A_slow_computer_draws_fewer_pixels_and_stretches_them_until_it_is_quick_again()
    {
        var resolution = new Resolution();
        for (var frame = 0; frame < 20; frame++)
            resolution.Fit(3);
        // One resolution goes through all six stretches, so their order matters. Five frames at
        // load 9 are too few to change the scale of 3, and a load of 0.9 keeps it. Then 70 frames
        // at load 2 bring it to 1.5 and 200 more to 1. A load of 0.5 doesn't raise it again, but
        // 600 frames at 0.1 lead to 2.
        Assert.Equal([3, 3, 1.5f, 1, 1, 2], new[] { (5, 9f), (900, 0.9f), (70, 2f), (200, 2f), (900, 0.5f), (600, 0.1f) }.Select(Lasts));

        Add("red", 0, 0, 400, 200);
        // Nothing changes after the first frame, so the other two must report that they drew
        // nothing.
        for (var frame = 0; frame < 3; frame++)
            Assert.Equal(frame == 0, renderer.Draw((nint)pixels, Width, Height, Width * 4, scale: 0.5f));
        // The panel's edges are at 200 and 100, so after stretching the first point is still just
        // inside and the second just outside.
        Assert.Equal(("FF0000", "000000"), (At(195, 95), At(205, 95)));

        float Lasts((int Frames, float Load) time)
        {
            for (var i = 0; i < time.Frames; i++)
                resolution.Note(time.Load);
            return resolution.Scale;
        }
    }

    [Fact]
    public void A_steady_frame_allocates_next_to_nothing()
    {
        renderer.Dispose();
        renderer = new(threads: 1); // only this thread's memory is the test's own
        var things = Enumerable.Range(0, 200).Select(i => Add("card", i * 5 - 500, i - 100)).ToList();
        ui.Add<DepthSorted>();
        // These turns warm up: what is allocated once and then kept must exist before the count
        // begins.
        for (var i = 0; i < 100; i++)
            Turn();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 50; i++)
            Turn();
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / 50, 0, 1000);

        void Turn()
        {
            // Every card turns in every frame, so the limit holds for frames with real work and
            // not for idle ones.
            foreach (var thing in things)
                thing.Rotation += 1;
            Frame();
        }
    }

    /// <summary>
    /// Known marks count for nothing, even when a colour is never closed: "ab" has 2 letters. What
    /// isn't a valid mark stays text, so "&lt;color=red&gt;x" counts all its 12 characters.
    /// </summary>
    [Theory]
    [InlineData("plain", 5)]
    [InlineData("<color=#FF0000>Hi</color> you", 6)]
    [InlineData("<color=#FF0000>a<color=#00FF00>b</color>", 2)]
    [InlineData("see <a href=http://x.y/z>here</a>", 8)]
    [InlineData("1 < 2 > 0 <b>", 13)]
    [InlineData("<color=red>x", 12)]
    public void Marks_in_a_text_are_not_letters(string text, int letters) =>
        Assert.Equal(letters, new TextLayout(text, TextStyle.Default).LetterCount);

    [Theory]
    [InlineData("<Panel name='a'><Layer fill='#12'/></Panel>", "Line 1: <Layer name=\"\"> has the unknown colour '#12' in fill.")]
    [InlineData("\n<Panel name='a' like='b'/>", "Line 2: <Panel name=\"a\"> can't be like 'b'.")]
    [InlineData("<Panel name='a' like='a'/>", "Line 1: <Panel name=\"a\"> can't be like 'a'.")]
    [InlineData("<Text name='a' size='big'/>", "Line 1: <Text name=\"a\"> has 'big' where a number belongs.")]
    public void A_wrong_style_is_named_with_its_line(string styles, string message) =>
        Assert.Equal(message, Assert.Throws<FormatException>(() => StyleSheet.Parse($"<Styles>{styles}</Styles>")).Message);
}
