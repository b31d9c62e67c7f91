/*
 * Tests buttons, lists, layout, text input, animators and figures on a small stage without a
 * window. The constructor resets the stage for each test and puts up a screen with a camera. Tests
 * build nodes with Box, push input events to Pointer and call Frame, and the effects of the input
 * are checked after that frame. Time passes only by the seconds given to Frame, so clicks, clips
 * and scrolling can be reckoned exactly. Listeners and flows are tied to the Owner component on
 * the screen.
 */
using System.Numerics;
using Dwellory.Engine;

namespace Engine.Tests;

public sealed class UiTests
{
    /// <summary>
    /// Has no behaviour of its own: it is there so that listeners and flows belong to something
    /// that can be removed.
    /// </summary>
    sealed class Owner : Component;

    readonly Node screen;
    readonly Owner owner;

    public UiTests()
    {
        Stage.Reset(seed: 1);
        screen = Stage.Root.AddChild("Screen");
        screen.WithRect().Size = new Vector2(1280, 720);
        screen.Add<Camera>().Shows = screen;
        owner = screen.Add<Owner>();
    }

    /// <summary>
    /// The box stays at its parent's origin unless a test moves it, so boxes under one parent
    /// overlap and a tap on one can hit another that lies above it.
    /// </summary>
    Node Box(Node parent, string name, float width, float height)
    {
        var node = parent.AddChild(name);
        node.WithRect().Size = new Vector2(width, height);
        return node;
    }

    static void Frame(float seconds = 0.1f)
    {
        Stage.Step(seconds);
        Stage.EndFrame();
    }

    /// <summary>
    /// Down and up fall into one frame of 0.1 seconds. Two calls in a row are thus close enough to
    /// count as a double click, and the tests pass half a second to end the series.
    /// </summary>
    void Tap(Node node)
    {
        var at = node.LocalToScreen(Vector2.Zero);
        Pointer.Push(new InputEvent(InputKind.Down, Position: at));
        Pointer.Push(new InputEvent(InputKind.Up, Position: at));
        Frame();
    }

    [Fact]
    public void The_second_half_of_a_double_click_reaches_nothing_that_has_just_come_up()
    {
        var (first, next) = (Box(screen, "First", 100, 80).Add<Button>(), Box(screen, "Next", 100, 80).Add<Button>());
        // Next covers First but is hidden until First is clicked, so the second and third tap land
        // on a button that was not there when the series began.
        next.Node.Active = false;
        var clicks = 0;
        first.OnClick(owner, () => next.Node.Active = true);
        next.OnClick(owner, () => clicks++);
        Tap(first.Node);
        Tap(next.Node);
        Tap(next.Node); // some click three times
        Assert.Equal((true, 0), (next.Node.Active, clicks));
        Frame(0.5f);
        Tap(next.Node);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void What_lay_behind_a_button_hears_nothing_of_a_double_click_on_it_but_every_tap_of_its_own()
    {
        var land = Box(screen, "Land", 100, 80).Add<TouchArea>();
        var button = Box(screen, "Go", 100, 80).Add<Button>();
        var taps = 0;
        land.OnClick(owner, () => taps++);
        // The button destroys itself at the first tap, and the two that follow fall on the land
        // behind it. They must not count there, nor show in Pointer.WentDown.
        button.OnClick(owner, button.Node.DestroyNow);
        for (var i = 0; i < 3; i++)
            Tap(land.Node);
        Assert.Equal((0, false), (taps, Pointer.WentDown));
        Frame(0.5f);
        // These are just as fast, but the series began on the land itself, so each one counts.
        for (var i = 0; i < 3; i++)
            Tap(land.Node);
        Assert.Equal(3, taps);
    }

    [Fact]
    public void The_rows_of_a_list_can_be_taken_as_fast_as_one_clicks()
    {
        var list = Box(screen, "List", 200, 100);
        var content = Box(list, "Content", 200, 100);
        list.Add<ScrollView>();
        for (var i = 0; i < 3; i++)
        {
            // The rows lie on top of each other, and each removes itself when clicked. Unlike the
            // button that uncovers the land, a row must take the next quick tap although another
            // row took the one before.
            var row = Box(content, "Row", 200, 100);
            row.Add<Button>().OnClick(owner, row.DestroyNow);
        }
        for (var i = 0; i < 3; i++)
            Tap(list);
        Assert.Empty(content.Children);
    }

    [Fact]
    public void A_button_that_cannot_be_used_refuses_and_a_listener_that_is_gone_hears_nothing()
    {
        var button = Box(screen, "Button", 100, 80).Add<Button>();
        var (clicks, refusals) = (0, 0);
        button.OnClick(owner, () => clicks++);
        button.OnRefused(owner, () => refusals++);
        Tap(button.Node);
        button.Interactable = false;
        Tap(button.Node);
        Assert.Equal((1, 1), (clicks, refusals));
        button.Interactable = true;
        // The button can be used again here, so the count stays at 1 only because the listener
        // went with its owner.
        screen.Remove(owner);
        Tap(button.Node);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Rows_place_visible_children_and_the_object_around_them_fits()
    {
        var column = Box(screen, "Column", 10, 10);
        column.Add<Column>().Gap = 10;
        column.Add<FitContent>();
        var row = Box(column, "Row", 10, 10);
        row.Add<Row>().Gap = 20;
        row.Add<FitContent>();
        var (first, second, third) = (Box(row, "A", 100, 40), Box(row, "B", 50, 80), Box(row, "C", 30, 30));
        Box(column, "Under", 60, 30);
        // Without B the row is 100 + 20 + 30 = 150 wide and 40 high, and the column 40 + 10 + 30 =
        // 80 high. Places are measured from the middle: A spans -75 to 25, so its centre is -25,
        // and C spans 45 to 75, so it is at 60.
        second.Active = false;
        Frame();
        Assert.Equal(new Vector2(150, 80), column.Rect!.Size);
        Assert.Equal((-25, 60), (first.Position.X, third.Position.X));
        // With B the row becomes 100 + 20 + 50 + 20 + 30 = 220 wide and 80 high. The hidden child
        // had cost neither width nor a gap.
        second.Active = true;
        Frame();
        Assert.Equal(new Vector2(220, 120), column.Rect.Size);
        Assert.Equal((-60, 35, 95), (first.Position.X, second.Position.X, third.Position.X));
    }

    [Fact]
    public void A_list_follows_the_finger_and_comes_back_from_beyond_its_end()
    {
        var list = Box(screen, "List", 200, 100);
        var content = Box(list, "Content", 200, 400);
        var scroll = list.Add<ScrollView>();
        var clicks = 0;
        content.Add<Button>().OnClick(owner, () => clicks++);
        // One is the top of the list. Of 400 units of content 100 are visible, so 300 can be
        // scrolled.
        scroll.NormalizedPosition = Vector2.One;
        var top = content.Position.Y;
        Drag(new Vector2(0, 60));
        Assert.InRange(content.Position.Y - top, 40, 61);
        scroll.NormalizedPosition = Vector2.One;
        // Pulling down at the top drags the content beyond its end. Two seconds of frames then
        // have to bring it back to within one unit.
        Drag(new Vector2(0, -90));
        Assert.True(content.Position.Y < top);
        for (var i = 0; i < 60; i++)
            Frame(1 / 30f);
        Assert.Equal(top, content.Position.Y, 1f);
        Assert.Equal(0, clicks); // nobody buys by looking through a list
        Tap(list);
        Assert.Equal(1, clicks);

        // The finger goes down in one frame, moves in the next and rests for another before it
        // lifts. The last frame is only a millisecond long, so hardly any time passes between the
        // release and the check.
        void Drag(Vector2 way)
        {
            var from = list.LocalToScreen(Vector2.Zero);
            var to = list.LocalToScreen(way);
            Pointer.Push(new InputEvent(InputKind.Down, Position: from));
            Frame();
            for (var i = 1; i <= 6; i++)
                Pointer.Push(new InputEvent(InputKind.Move, Position: Vector2.Lerp(from, to, i / 6f)));
            Frame();
            Frame();
            Pointer.Push(new InputEvent(InputKind.Up, Position: to));
            Frame(0.001f);
        }
    }

    [Fact]
    public void The_wheel_turns_the_list_under_it_to_its_end_and_elsewhere_the_map()
    {
        var list = Box(screen, "List", 200, 100);
        var content = Box(list, "Content", 200, 400);
        var scroll = list.Add<ScrollView>();
        scroll.NormalizedPosition = Vector2.One;
        var top = content.Position.Y;
        // The rows build on each other. One step moves the content by 90. At 300 the pointer is
        // outside the list, which reaches only to 100, so the content stays and the map gets the
        // steps. Nine steps would make 810 more, but the way ends at 300 in one direction and at 0
        // in the other.
        foreach (var (place, steps, way, forMap) in ((Vector2, float, float, float)[])
            [(default, -1, 90, 0), (new(300, 0), -2, 90, -2), (default, -9, 300, 0), (default, 9, 0, 0)])
        {
            Pointer.Push(new InputEvent(InputKind.Wheel, Position: screen.LocalToScreen(place), Wheel: steps));
            Frame();
            Assert.Equal((way, forMap), (content.Position.Y - top, Pointer.Wheel));
        }
    }

    [Fact]
    public void Writing_ends_before_the_button_that_took_the_focus_is_clicked()
    {
        var field = Box(screen, "Field", 300, 60).Add<InputField>();
        // Moved up so that it does not overlap the button, which stays in the middle.
        field.Node.Position = new Vector3(0, 200, 0);
        field.Limit = 3;
        var said = new List<string>();
        field.OnEnded(owner, text => said.Add($"ended {text}"));
        var button = Box(screen, "Save", 100, 80).Add<Button>();
        button.OnClick(owner, () => said.Add("saved"));
        Tap(field.Node);
        // The limit of 3 leaves "Ros" of this, and the key after it makes "Ro".
        Pointer.Push(new InputEvent(InputKind.Text, Text: "Rosa"));
        Pointer.Push(new InputEvent(InputKind.Key, Key: Key.Backspace));
        Frame();
        Tap(button.Node);
        Assert.Equal(["ended Ro", "saved"], said);

        Tap(field.Node);
        // One Backspace more than there are letters does no harm. Enter ends the writing, so the
        // text pushed after it in the same frame is ignored.
        foreach (var key in new[] { Key.Backspace, Key.Backspace, Key.Backspace, Key.Enter })
            Pointer.Push(new InputEvent(InputKind.Key, Key: key));
        Pointer.Push(new InputEvent(InputKind.Text, Text: "late"));
        Frame();
        Assert.Equal((3, "ended ", ""), (said.Count, said[^1], field.Text));
    }

    [Fact]
    public void A_letter_is_mended_where_it_stands()
    {
        // Two code points in four UTF-16 units that show as one sign. The caret has to cross it in
        // one step, from 7 to 3, and Backspace removes it whole.
        const string thumb = "\U0001F44D\U0001F3FD";
        var field = Box(screen, "Field", 300, 60).Add<InputField>();
        // The text has 3 + 4 + 1 = 8 units, so exactly one more letter fits.
        field.Limit = 9;
        field.Text = $"Rsa{thumb}!";
        field.Focus();
        (object Typed, string Text, int Caret)[] rows =
        [
            (Key.Right, $"Rsa{thumb}!", 8),
            (Key.Left, $"Rsa{thumb}!", 7),
            (Key.Left, $"Rsa{thumb}!", 3),
            (Key.Left, $"Rsa{thumb}!", 2),
            (Key.Left, $"Rsa{thumb}!", 1),
            ("oo", $"Rosa{thumb}!", 2), // there is room for one
            (Key.Home, $"Rosa{thumb}!", 0),
            (Key.Backspace, $"Rosa{thumb}!", 0),
            (Key.Delete, $"osa{thumb}!", 0),
            ("R", $"Rosa{thumb}!", 1),
            (Key.End, $"Rosa{thumb}!", 9),
            (Key.Delete, $"Rosa{thumb}!", 9),
            (Key.Left, $"Rosa{thumb}!", 8),
            (Key.Backspace, "Rosa!", 4),
        ];
        // Each row starts from the text and caret that the row before has left, so their order
        // matters.
        foreach (var (typed, text, caret) in rows)
        {
            Pointer.Push(typed is Key key ? new InputEvent(InputKind.Key, Key: key) : new InputEvent(InputKind.Text, Text: (string)typed));
            Frame();
            Assert.Equal((text, caret), (field.Text, field.Caret));
        }
        field.Text = "Ada";
        Assert.Equal(3, field.Caret);
    }

    [Fact]
    public void An_animator_plays_calls_and_goes_on_to_the_next_clip()
    {
        var lamp = Box(screen, "Lamp", 10, 10);
        var light = Box(lamp, "Light", 10, 10);
        var said = new List<string>();
        var animator = lamp.Add<Animator>();
        animator.OnEvent(owner, "lit", () => said.Add("lit"));
        animator.Clips = new ClipSet(
        [
            new Clip
            {
                // X goes evenly from 0 to 10 within the second, which makes 2.5 after the first
                // quarter. The event "unknown" has no listener and must pass without trouble.
                Name = "On", Length = 1, Next = "Swing",
                Tracks = [new ClipTrack { Path = "Light", X = new Curve([new(0, 0, Ease.Linear), new(1, 10, Ease.Linear)]) }],
                Events = [new ClipEvent(0.5f, "lit"), new ClipEvent(0.5f, "unknown")],
            },
            new Clip { Name = "Swing", Length = 1, Loops = true, Events = [new ClipEvent(0, "lit")] },
        ]);
        owner.Run(async () =>
        {
            await animator.Play("On");
            said.Add("through");
        });
        Frame(0.25f);
        Assert.Equal(2.5f, light.WorldPosition.X, 0.01f);
        // The clip shifts where the node appears and leaves its own Position untouched.
        Assert.Equal(0, light.Position.X);
        // The clock goes to 0.75 and then 1.25: the first frame passes "lit" at 0.5, the second
        // ends the clip, lets the waiting flow go on and starts Swing with its event at 0. One
        // more second carries Swing over its end and tells the event again.
        Frame(0.5f);
        Frame(0.5f);
        Assert.Equal("Swing", animator.Current);
        Frame(1);
        Assert.Equal(["lit", "through", "lit", "lit"], said);
        // A name without a clip is also given a length of 1.
        Assert.Equal((1, 1), (animator.Length("On"), animator.Length("missing")));
    }

    /// <summary>
    /// The first two values are the seconds told for a frame in which the clip moved and for one in
    /// which it rested. Cheap steps are taken in all 600 frames, while at 0.1 seconds against 0.001
    /// about 78 remain, roughly one in eight.
    /// </summary>
    [Theory]
    [InlineData(0.002f, 0.001f, 600)]
    [InlineData(0.020f, 0.019f, 560)]
    [InlineData(0.015f, 0.001f, 128)]
    [InlineData(0.100f, 0.001f, 78)]
    public void What_turns_without_end_takes_its_time_where_it_costs_much_and_loses_none(float stepping, float resting, int steps)
    {
        var rays = Box(screen, "Rays", 10, 10).Add<Animator>();
        // The clip is longer than the ten seconds played, so Position does not wrap and a greater
        // value reliably means a step.
        rays.Clips = new ClipSet([new Clip { Name = "Turn", Length = 100, Loops = true }]);
        rays.Play("Turn");
        var counted = 0;
        for (var frame = 0; frame < 600; frame++)
        {
            var before = rays.Position;
            Frame(1 / 60f);
            counted += rays.Position > before ? 1 : 0;
            EndlessMotion.Note(rays.Position > before ? stepping : resting);
        }
        Assert.InRange(counted, steps * 0.9, steps * 1.1);
        // Skipped frames are made up for by longer steps. What may be missing at the end is the
        // time since the last step, here up to about eight frames.
        Assert.Equal(10, rays.Position, 0.13f);
    }

    /// <summary>
    /// Either the clip runs in game time at normal speed, or in real time while game time stands
    /// still. Both must last one second: not through after 0.9, through after 1.1.
    /// </summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void A_flow_that_waits_for_a_hidden_objects_clip_goes_on_after_the_clips_time(bool inRealTime, float timeScale)
    {
        var lamp = Box(screen, "Lamp", 10, 10);
        lamp.Active = false;
        var animator = lamp.Add<Animator>();
        animator.InRealTime = inRealTime;
        animator.Clips = new ClipSet([new Clip { Name = "On", Length = 1 }]);
        var isThrough = false;
        owner.Run(async () =>
        {
            await animator.Play("On");
            isThrough = true;
        });
        Time.Scale = timeScale;
        Frame(0.9f);
        Assert.False(isThrough);
        Frame(0.2f);
        Assert.True(isThrough);
    }

    [Fact]
    public void What_a_clip_has_changed_goes_back_when_another_begins()
    {
        var window = Box(screen, "Window", 10, 10);
        var badge = Box(window, "Badge", 10, 10);
        badge.Active = false;
        var animator = window.Add<Animator>();
        animator.Clips = new ClipSet(
        [
            new Clip { Name = "Show", Length = 0.5f, Tracks = [new ClipTrack { Path = "Badge", Active = new Steps<bool>([(0, true)]) }], Events = [new ClipEvent(0.5f, "end")] },
            new Clip { Name = "Rest", Length = 1 },
        ]);
        var ends = 0;
        animator.OnEvent(owner, "end", () => ends++);
        for (var round = 1; round <= 2; round++)
        {
            animator.Play("Show");
            // The track already holds at time 0, so the badge appears with Play itself, before any
            // frame.
            Assert.True(badge.Active);
            // This frame ends exactly at the clip's length, where its event stands. It must be
            // told once in each round, also when the same clip is played again.
            Frame(0.5f);
            Assert.Equal(round, ends);
        }
        // Rest has no track for the badge, so the badge returns to the hidden state it had before
        // Show.
        animator.Play("Rest");
        Assert.False(badge.Active);
    }

    [Fact]
    public void A_figure_plays_queued_clips_tells_their_ends_and_changes_its_skin()
    {
        var tree = Box(screen, "Tree", 10, 10);
        var apple = Box(tree, "Apple", 10, 10);
        apple.Add<SkinPart>().Skins = ["Apple1", "Apple2"];
        var figure = tree.Add<Figure>();
        var said = new List<string>();
        figure.OnCompleted(owner, said.Add);
        figure.Clips = new ClipSet([new Clip { Name = "Tree_1", Length = 1 }, new Clip { Name = "Tree_1_click", Length = 0.5f }]);
        figure.Play("Tree_1_click", loop: false);
        figure.PlayNext("Tree_1");
        Frame(0.4f);
        Assert.Equal("Tree_1_click", figure.Current);
        // The clock stands at 1.6: the click ended at 0.5, and the queued clip finished its first
        // round at 1.5. It loops, yet the end of the round is told too.
        Frame(1.2f);
        Assert.Equal(["Tree_1_click", "Tree_1"], said);
        Assert.Equal(("Tree_1", true), (figure.Current, figure.IsLooping));
        // An unknown name throws and leaves the current clip playing.
        Assert.Throws<ArgumentException>(() => figure.Play("Tree_9"));
        Assert.Equal("Tree_1", figure.Current);
        // This skin is not in the part's list, so the part is hidden; one that is listed shows it
        // again.
        figure.Skin = "default";
        Assert.False(apple.Active);
        figure.Skin = "Apple2";
        Assert.True(apple.Active);
    }
}
