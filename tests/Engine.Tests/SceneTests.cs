/*
 * Checks the scene tree by stepping the stage and looking at what came of it: component hooks,
 * places, rectangles, touches, depth and tweens. The constructor resets the stage, which the tests
 * share. Witness writes the name of each hook into a list as it is called, Frame runs one full
 * step, and Said returns what was written since its last call. Late serves to bring up objects at
 * the very end of a frame's updates.
 */
using System.Numerics;
using Dwellory.Engine;

namespace Engine.Tests;

public sealed class SceneTests
{
    sealed class Witness(List<string> said) : Component
    {
        public Witness() : this([]) { }
        public Action? Started;
        protected override void OnCreated() => said.Add("created");
        protected override void OnEnabled() => said.Add("enabled");
        /// <summary>
        /// Writes its word before it invokes Started, so a failure there comes after the entry.
        /// </summary>
        protected override void OnStarted() { said.Add("started"); Started?.Invoke(); }
        protected internal override void OnUpdate(float seconds) => said.Add("updated");
        protected internal override void OnLateUpdate(float seconds) => said.Add("late");
        protected override void OnDisabled() => said.Add("disabled");
        protected override void OnDestroyed() => said.Add("destroyed");
    }

    readonly List<string> said = [];

    public SceneTests() => Stage.Reset(seed: 1);

    static void Frame(float seconds = 0.1f)
    {
        Stage.Step(seconds);
        Stage.EndFrame();
    }

    /// <summary>
    /// Empties the list as well, so each assertion sees just the hooks since the one before. A call
    /// without an assertion drops them.
    /// </summary>
    string Said()
    {
        var text = string.Join(" ", said);
        said.Clear();
        return text;
    }

    [Fact]
    public void A_component_lives_through_its_hooks_in_order()
    {
        // Inactive and outside the stage at first. No hook may run until the node is both on the
        // stage and active, not even the one for creation.
        var node = new Node("Box") { Active = false };
        var witness = (Witness)node.Add(new Witness(said));
        node.SetParent(Stage.Root, keepWorldPlace: false);
        Assert.Equal("", Said());
        node.Active = true;
        Assert.Equal("created enabled", Said());
        Frame();
        Assert.Equal("started updated late", Said());
        node.Active = false;
        Frame();
        node.Active = true;
        Frame();
        // The hidden frame adds nothing, and "started" is missing because it comes once in a
        // component's life, not each time it is enabled.
        Assert.Equal("disabled enabled updated late", Said());
        node.Destroy();
        // It counts as dead at once, and the frame that follows brings no more updates.
        Assert.False(witness.Alive());
        Frame();
        Assert.Equal("disabled destroyed", Said());
    }

    [Fact]
    public void What_is_destroyed_with_its_parent_during_a_frame_is_updated_no_further()
    {
        var window = Stage.Root.AddChild("Window");
        window.AddChild("Badge").Add(new Witness(said));
        Frame();
        Said();
        // The call comes due in the next step, after the updates. The badge has then been updated
        // but must get no late update, although it was its parent that was destroyed.
        Tween.Later(0, window.Destroy);
        Frame();
        Assert.Equal("updated disabled destroyed", Said());
    }

    [Fact]
    public void A_failing_hook_is_logged_and_the_others_go_on()
    {
        TestLog.Expect("ouch");
        ((Witness)Stage.Root.AddChild("Bad").Add(new Witness([]))).Started = () => throw new InvalidOperationException("ouch");
        // The failing witness has a list of its own, so Said tells just about this one, which has
        // to go through its whole first frame.
        Stage.Root.AddChild("Good").Add(new Witness(said));
        Frame();
        Assert.Contains("ouch", Assert.Single(TestLog.Lines));
        Assert.Equal("created enabled started updated late", Said());
    }

    [Fact]
    public void What_comes_up_during_a_frame_starts_before_it_is_seen()
    {
        // Comes up after the updates of this frame, so "updated" is missing. It is still started
        // and gets its late update before the frame is drawn.
        Tween.Later(0, () => Stage.Root.AddChild("New").Add(new Witness(said)));
        Frame();
        Assert.Equal("created enabled started late", Said());

        // Clears away the first witness, and the emptied list keeps its last hooks out of the next
        // assertion.
        Stage.Root.DestroyChildren();
        Frame();
        Said();
        // The same once more, but now the object comes up in the middle of the late updates and
        // must still be included in them.
        Stage.Root.AddChild("Display").Add<Late>().Does = () => Stage.Root.AddChild("New").Add(new Witness(said));
        Frame();
        Assert.Equal("created enabled started late", Said());
    }

    sealed class Late : Component
    {
        public Action? Does;

        protected internal override void OnLateUpdate(float seconds)
        {
            Does?.Invoke();
            // Forgotten after one call, or each further frame would add another object.
            Does = null;
        }
    }

    [Fact]
    public void Places_turns_and_mirrors_add_up_through_the_tree()
    {
        var arm = Stage.Root.AddChild("Arm");
        arm.Position = new Vector3(10, 0, 5);
        arm.Rotation = 90;
        var hand = arm.AddChild("Hand");
        hand.Position = new Vector3(2, 0, 1);
        // The arm's quarter turn takes (2, 0) to (0, 2). Added to the arm's place that gives (10,
        // 2), and the depths add up to 5 + 1 = 6.
        Near(new Vector3(10, 2, 6), hand.WorldPosition);

        arm.Scale = new Vector2(-1, 1);
        // The mirror acts before the turn: (2, 0) becomes (-2, 0) and then (0, -2).
        Near(new Vector3(10, -2, 6), hand.WorldPosition);

        // Keeps the world place by default, so the hand's own position now equals it. The move
        // back below keeps the numbers of the position instead.
        hand.SetParent(Stage.Root);
        Near(new Vector3(10, -2, 6), hand.Position);
        hand.SetParent(arm, keepWorldPlace: false);
        Near(new Vector3(10, -2, 6), hand.Position);
    }

    [Fact]
    public void Rectangles_follow_their_parents()
    {
        var panel = Stage.Root.AddChild("Panel");
        panel.WithRect().Size = new Vector2(400, 200);
        var corner = panel.AddChild("Corner");
        var rect = corner.WithRect();
        (rect.AnchorMin, rect.AnchorMax) = (Vector2.One, Vector2.One);
        (rect.Size, rect.AnchoredPosition) = (new Vector2(40, 40), new Vector2(-30, -30));
        var sheet = panel.AddChild("Sheet").WithRect();
        sheet.Stretch(10, 20, 30, 40);

        // The anchor is the panel's upper right corner, (200, 100) from its middle; 30 less each
        // way gives (170, 70). The sheet loses 10 + 30 of the width and 20 + 40 of the height.
        Near(new Vector3(170, 70, 0), corner.Position);
        Assert.Equal(new Vector2(360, 140), sheet.Size);
        // Nobody touches the children: the corner must move to (300 - 30, 150 - 30) and the sheet
        // must grow by the same 200 and 100 as the panel.
        panel.Rect!.Size = new Vector2(600, 300);
        Near(new Vector3(270, 120, 0), corner.WorldPosition);
        Assert.Equal(new Vector2(560, 240), sheet.Size);
    }

    [Fact]
    public void Every_tap_counts_and_the_topmost_area_takes_it()
    {
        TestLog.Expect("can't tell");
        TestLog.Expect("ouch");
        var camera = Stage.Root.AddChild("Camera").Add<Camera>();
        var root = Stage.Root.AddChild("Root");
        root.SetScale(1 / Screen.UnitsPerWorld);
        camera.Shows = root;
        var clicks = new int[4];
        Area(0, root);
        var window = Area(1, root).Node.Add<Canvas>();
        window.Order = 5;
        Area(2, root);
        var bubble = Area(3, window.Node);
        bubble.Node.Add(new Canvas { Order = 6 });
        // The bubble has the highest order, but its filter throws. The error is logged and the
        // touch goes on to the next area below, which is the window's.
        bubble.Filter = _ => throw new InvalidOperationException("can't tell");

        // All twenty taps fall into one frame, and none may be lost or merged.
        for (var i = 0; i < 20; i++)
            Pointer.Tap(Screen.Center);
        Frame();
        Assert.Equal([0, 20, 0, 0], clicks);

        (bubble.Filter, window.TakesTouches) = (null, false);
        // A canvas that takes no touches also shuts out the bubble inside it, even without the
        // filter. Of the two areas left, the one added later lies on top.
        Pointer.Tap(Screen.Center);
        Frame();
        Assert.Equal([0, 20, 1, 0], clicks);

        TouchArea Area(int number, Node parent)
        {
            var node = parent.AddChild($"Area{number}");
            node.WithRect().Size = new Vector2(100, 100);
            var area = node.Add<TouchArea>();
            // The first handler always throws, and the second must count the click all the same.
            area.OnClick(area, () => throw new InvalidOperationException("ouch"));
            area.OnClick(area, () => clicks[number]++);
            return area;
        }
    }

    [Fact]
    public void On_the_map_the_nearest_thing_is_seen_and_touched()
    {
        var map = Stage.Root.AddChild("Map");
        map.Add<DepthSorted>();
        map.SetScale(1 / Screen.UnitsPerWorld);
        Stage.Root.AddChild("Camera").Add<Camera>().Shows = map;
        var house = Stand("House", z: 1, "#FF0000");
        var tree = Stand("Tree", z: 2, "#00FF00");
        // The smaller z is nearer, so the house at 1 is in front of the tree at 2, although the
        // tree was added later. IsRed reads the third byte of the middle pixel, which holds its
        // red.
        Assert.Equal((house, true), (Pointer.AreaAt(Screen.Center)!.Node, IsRed()));
        tree.Position = tree.Position with { Z = 0 };
        Assert.Equal((tree, false), (Pointer.AreaAt(Screen.Center)!.Node, IsRed()));

        Node Stand(string name, float z, string color)
        {
            var node = map.AddChild(name);
            node.WithRect().Size = new Vector2(100, 100);
            node.Position = new Vector3(0, 0, z);
            node.Add<TouchArea>();
            (node.Add<Panel>().Style, node.Get<Panel>()!.Color) = ("missing", Color.Parse(color));
            return node;
        }

        // Both are half clear, so the nearer one has the greater part in the colour.
        static bool IsRed() => Snapshot.OfStage().ToPixels()[(int)(Screen.Height / 2 * Screen.Width + Screen.Width / 2) * 4 + 2] > 100;
    }

    [Fact]
    public void Tweens_arrive_in_order_and_all_can_be_completed_at_once()
    {
        var box = Stage.Root.AddChild("Box");
        box.ScaleTo(2, 0.3f).Then(() => said.Add($"scaled {box.Scale.X}"));
        // The first move takes 0.2 seconds, the second begins after a pause of 0.1 and ends at
        // 0.5.
        Tween.Sequence(box, box.MoveTo(new Vector2(5, 0), 0.2f), box.MoveTo(new Vector2(5, 5), 0.2f).After(0.1f))
            .Then(() => said.Add($"moved {box.Position.X} {box.Position.Y}"));
        for (var i = 0; i < 4; i++)
            Frame();
        Assert.Equal("scaled 2", Said());
        // At 0.4 seconds the second move is half through its time. It slows down towards its end,
        // so it has covered 1 - 0.5 * 0.5 = 0.75 of the way, and 0.75 * 5 is 3.75.
        Near(new Vector3(5, 3.75f, 0), box.Position);
        Frame();
        Frame();
        Assert.Equal("moved 5 5", Said());

        // Completing puts the box at its goal of 1. The follow-up towards 7 must neither be
        // completed along with it nor move the box in the next frame, so the scale is compared
        // exactly.
        box.ScaleTo(1, 9).Then(() => box.ScaleTo(7, 9).Then(() => said.Add("never")));
        Tween.CompleteAll();
        Frame();
        Assert.Equal((1f, ""), (box.Scale.X, Said()));
    }

    /// <summary>
    /// Allows for the rounding that turns bring with them.
    /// </summary>
    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True((expected - actual).Length() < 0.001f, $"expected {expected}, got {actual}");
}
