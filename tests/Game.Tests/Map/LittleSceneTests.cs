/*
 * Checks the characters of the home map: the scenes they play, their walking, talking and
 * cheering, and how taps and buildings affect them; two smaller groups of data cover directions,
 * grid cells and atlases. The scene tests build the points they need, start a scene through the
 * decoration world or set a cutscene's time by hand, and then read the clip, position, bubble or
 * pixels of the character. Tests that move a character themselves first pause the scenes that run
 * forever, since these would move it as well.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Dwellory.Tools;

namespace Game.Tests.Map;

public sealed class LittleSceneTests : MapGame
{
    static DecorationWorld World => HomeMap.World;

    /// <summary>
    /// Looked up anew at each use, so a test that refreshes the world does not hold on to an
    /// earlier figure.
    /// </summary>
    static DecorationNpcComponent Tansy => World.TryLoadNpc("Tansy", out var npc) ? npc : throw new InvalidOperationException();
    static string? Clip => Tansy.Node.GetInTree<Figure>()!.Current;

    static IEnumerable<string> Scenes
    {
        get
        {
            var folder = Path.GetFullPath("../../content/scenes", GameRun.Content);
            // Turns a file into the name the world loads it by: the last four characters, ".xml",
            // are cut off and the separators become slashes, as in "100/Pim".
            return Directory.GetFiles(folder, "*.xml", SearchOption.AllDirectories)
                .Select(file => Path.GetRelativePath(folder, file)[..^4].Replace('\\', '/'));
        }
    }

    [Fact]
    public void Every_scene_plays_through_and_calls_back_once_for_each_play()
    {
        HomeMap.BuildAll();
        var ends = 0;
        // Each scene comes twice in a row, so a second play of the same scene is covered too. The
        // index starts at 0, hence one end is due after the first play; a missing or a doubled
        // callback breaks the count at once.
        foreach (var (played, scene) in Scenes.SelectMany(scene => (string[])[scene, scene]).Index())
        {
            Assert.NotNull(World.PlayStory(scene, () => ends++, quickEnd: true, playForever: false));
            Play(2);
            World.OnStoryEnd();
            Assert.Equal(played + 1, ends);
        }

        // Names that climb out of a folder, start with a slash, lead to no scene or are empty must
        // be answered with false and not with an exception.
        foreach (var path in (string[])["100/../100/Pim", "/100/Pim", "../Configs/CommonConfig/game", "100/Nobody", ""])
            Assert.False(World.TryLoadStory(path, out _), path);
    }

    [Fact]
    public void Tansy_makes_her_round_at_home_only_and_stops_cheering()
    {
        Tansy.BeHappy(0);
        PlaySeconds(4.5f);
        Tansy.BeHappy(5);
        PlaySeconds(1);
        // The 0 must not cut short the five seconds asked for before. One second has passed by
        // now, so she still cheers at 4.5 seconds and stands idle at 5.5.
        Tansy.BeHappy(0);
        PlaySeconds(3.5f);
        Assert.EndsWith("_Happy", Clip);
        PlaySeconds(1);
        Assert.Equal("Down_Idle", Clip);

        PlayUntil(() => Clip!.EndsWith("_Walk"));
        PlayUntil(() => Clip!.EndsWith("_Halt"));
        Tansy.Greet();
        PlaySeconds(2.2f);
        Assert.Equal("garden", Clip);
        // What she says takes turns; the longer texts get a bubble of two lines.
        PlayUntil(() => Tansy.Dialog is { Node.Active: true, IsShort: false });
        Shoot("MapTansy");

        SceneFsm.mInstance.ForceChangeToState(SceneType.Login);
        // Shows another home's map. Both the figure and her bubble are checked, as either could
        // stay behind alone.
        Map.RefreshWorld(1, Map.GenerateBestWorldMap()[1], fromLogin: false);
        Assert.False(Tansy.Node.Active || Tansy.Dialog!.Node.Active);
    }

    [Fact]
    public void Nobody_rests_behind_a_sign_or_a_building()
    {
        Player.SetResourceAmount(ConstDefine.RESOURCE_TAG_FRIENDTREE_UNLOCK, 1, dispathEvent: true);
        HomeMap.BuildAll();
        List<string> hidden = [];
        foreach (var path in Scenes)
        {
            // Only looping scenes count, and the first name in the list is the character that gets
            // measured.
            if (!World.TryLoadStory(path, out var story) || !story.Cutscene.IsLooping || !World.TryLoadNpc(story.NpcNameList[0], out var npc))
                continue;
            World.UpdateNpcForeverAnimation(story.NpcNameList[0], path, quickEnd: false);
            // Looks at the scene once per second. Who moved more than 0.01 since the last look is
            // walking and is passed over; a place already measured is not measured again while the
            // character stays there.
            for (var (time, rest) = (1f, Vector2.Zero); time < story.Cutscene.Duration; time++)
            {
                var before = npc.WalkPosition;
                story.Cutscene.SetRunningTime(time);
                if (Vector2.Distance(before, npc.WalkPosition) > 0.01f || Vector2.Distance(rest, before) < 0.01f)
                    continue;
                rest = before;
                npc.HideTalkBubble(out _);
                if (SeenOf(npc.Node) is < 0.9f and var seen)
                    hidden.Add($"{path} after {time} seconds: {seen:P0}");
            }
        }
        Assert.Empty(hidden);
    }

    /// <summary>How much of a figure is seen, from 0 to 1.</summary>
    static float SeenOf(Node figure)
    {
        // Compares three pictures: the figure in its place, the figure pulled to the front where
        // nothing covers it, and the scene without it. Pixels that differ from the last one belong
        // to the figure, so 800 such pixels in place and 1000 in front give 0.8. No frame is
        // played between the pictures, because a changed pose or a moving neighbour would be
        // counted as well.
        var place = figure.WorldPosition;
        Camera.FocusTargetPosition(place + new Vector3(0, 0.4f, 0), 0.6f, check_boundary: false);
        Play(1);
        var shown = Pixels();
        figure.WorldPosition = place with { Z = -4000 };
        var whole = Pixels();
        (figure.WorldPosition, figure.Active) = (place, false);
        var without = Pixels();
        figure.Active = true;
        return (float)CountOther(shown) / CountOther(whole);

        // Four bytes become one number, so a pixel is compared as a whole.
        static uint[] Pixels() => MemoryMarshal.Cast<byte, uint>(Snapshot.OfStage(0.3f).ToPixels()).ToArray();
        int CountOther(uint[] pixels) => pixels.Zip(without).Count(pair => pair.First != pair.Second);
    }

    [Fact]
    public void People_come_with_the_building_they_wait_for()
    {
        const int Diner = 3101620;
        HomeMap.OpenUp(Diner);
        Assert.Null(Camera.Node.Find("Bram"));
        HomeMap.Point(Diner).FindBuilding(Diner * 10 + 1)!.Unlock();
        // The diner was unlocked directly, without the steps of a purchase, so the characters have
        // to be called in here.
        World.WelcomeNpcs();
        Assert.True(Camera.Node.Find("Bram")!.Active);
    }

    [Fact]
    public void A_scene_from_a_story_lasts_and_gives_way_to_the_usual_one_where_it_cannot_play()
    {
        const int Tables = 3101640;
        HomeMap.BuildUpTo(Tables);
        // The chess scene is asked for before it can play. The request has to be remembered: the
        // usual scene fills in, and chess takes over once everything is built and again after a
        // restart.
        World.UpdateNpcForeverAnimation("Ida", "103/IdaPlaysChess", quickEnd: false);
        Assert.True(Plays("Ida"), "The landing's art is not here yet.");
        HomeMap.BuildAll();
        Assert.True(Plays("IdaPlaysChess") && !Plays("Ida"));
        PlaySeconds(2);
        ComeBack();
        Assert.True(Plays("IdaPlaysChess"));
        World.UpdateNpcForeverAnimation("Ida", "103/IdaSwims", quickEnd: false);
        Assert.True(Plays("Ida") && !Plays("IdaPlaysChess"));
        // An unknown character must simply be passed over.
        World.UpdateNpcForeverAnimation("Nobody", "103/IdaSwims", quickEnd: false);

        static bool Plays(string scene) => Camera.Node.Find("StoryRoot/" + scene) is { Active: true };
    }

    [Fact]
    public void A_tap_on_a_character_is_for_it_but_a_restaurant_behind_it_comes_first()
    {
        const int Floor = 3100510, Diner = 3101620;
        HomeMap.Build(Floor, Gate, Diner);
        foreach (var point in (int[])[Floor, Gate])
        {
            TapInFrontOf(point);
            Assert.EndsWith("_Happy", Clip);
            Assert.False(Jumps(point));
            // Lets the cheering end, or the next check would find the clip of the tap before.
            PlaySeconds(3);
        }
        TapInFrontOf(Diner);
        Assert.DoesNotContain("Happy", Clip);
        Assert.True(Jumps(Diner));

        static void TapInFrontOf(int point)
        {
            var place = HomeMap.AimAt(point);
            // She is put 0.4 below the tapped spot, since her position is at her feet and the tap
            // should meet her body.
            Tansy.Fly(Map.GetCamera().ScreenToWorld(place) - new Vector2(0, 0.4f));
            Pointer.Tap(place);
            Play(2);
        }

        static bool Jumps(int point) =>
            HomeMap.Point(point).CurrentBuilding!.SceneObject!.Get<Animator>() is { Current: "Tap", IsPlaying: true };
    }

    [Fact]
    public void Feet_keep_their_place_while_the_hill_passes_under_them()
    {
        World.PauseAllNpcForeverAnimation();
        Assert.True(World.TryLoadNpc("Pim", out var pim));
        // The vector is the point of the sole within the shoe or paw, and it differs between the
        // two figures. Measuring the part's own origin would show movement whenever the foot
        // turns.
        foreach (var (walker, sole) in (ReadOnlySpan<(DecorationNpcComponent, Vector2)>)[(Tansy, new(25, -13)), (pim, new(0, -23))])
            foreach (var way in (ReadOnlySpan<Vector2>)[new(1, 0), new(-0.9f, 0.45f), new(0.9f, -0.45f)])
            {
                walker.Node.Active = true;
                var feet = walker.Node.GetAllInTree<Leg>().ConvertAll(leg => leg.Node.FindDeep(part => part.Name.EndsWith("_shoe") || part.Name.EndsWith("_paw"))!);
                var (before, still) = (new Vector2[feet.Count], new int[feet.Count]);
                // At the pace of the scenes, in map units; each foot stands for half of its rounds.
                for (var frame = 0; frame < 180; frame++)
                {
                    walker.WalkPosition += way * 0.4f / 60;
                    Play(1);
                    foreach (var (i, foot) in feet.Index())
                    {
                        var place = foot.LocalToWorld(sole);
                        // A planted foot may drift by less than 0.0015 per frame, while the body
                        // moves by about 0.0067. Half of 180 frames is 90, and 70 to 110 leaves
                        // room for where in its round a foot starts.
                        still[i] += Vector2.Distance(place, before[i]) < 0.0015f ? 1 : 0;
                        before[i] = place;
                    }
                }
                Assert.All(still, frames => Assert.InRange(frames, 70, 110));
            }
    }

    [Fact]
    public void Nobody_repeats_a_joke_within_a_quarter_of_an_hour()
    {
        string[] jokes = ["gloves", "fish"];
        // Talks are chosen in the order of the list, and null comes when all have been used. The
        // wait of 901 seconds below makes both free again.
        Assert.Equal(("gloves", "fish", null), (Map.ChooseTalk(jokes), Map.ChooseTalk(jokes), Map.ChooseTalk(jokes)));
        PlaySeconds(15 * 60 + 1);
        Assert.Equal("gloves", Map.ChooseTalk(jokes));
        // Nobody has read what is gone in the same frame, as when a round is skipped.
        Tansy.ShowTalkBubble("gloves", default);
        Tansy.HideTalkBubble(out _);
        Assert.Equal("gloves", Map.ChooseTalk(jokes));
        Tansy.ShowTalkBubble("gloves", default);
        PlaySeconds(1);
        // Shown for a second, the joke counts as told, so the next choice is the other one. Hidden
        // in the same frame, as above, it was given back.
        Tansy.HideTalkBubble(out _);
        Assert.Equal("fish", Map.ChooseTalk(jokes));
    }

    [Fact]
    public void Going_back_in_a_cutscene_undoes_its_items()
    {
        World.PauseAllNpcForeverAnimation();
        var story = SceneReader.Read("Try", """
            <Scene>
              <Actor name="Tansy" from="Gate">
                <TalkBubbleShow text="map_pim_purr" diff="0 20"/>
                <Curve at="1" seconds="2" property="WalkPosition" to="Gate 200 0"/>
                <SetWalkAnimSpeed at="1" speed="2"/>
                <TalkBubbleHide at="2"/>
                <Hide at="4"/>
              </Actor>
            </Scene>
            """, Camera.Node);
        // Ties the scene's tracks to the Tansy who is already on the map, whose state is read
        // below.
        story.Node.GetInTree<ActorTrackGroup>()!.Actor = Tansy.Node;
        var gate = Place(Camera.Node.FindDeep("Gate")!);
        Tansy.Fly(gate);

        story.Cutscene.SetRunningTime(2);
        // Scene files count 100 units to one of the map: the way of 200 is 2 long, and at second 2
        // half of the curve from 1 to 3 is done. The bubble's 20 becomes 0.2 in the same way.
        Assert.Equal(gate.X + 1, Tansy.WalkPosition.X, 0.001f);
        story.Cutscene.SetRunningTime(4);
        Assert.Equal(("Right_Walk", false, false), (Clip, Tansy.Node.Active, Tansy.Dialog!.Node.Active));
        // Half a second lies after the bubble's start but before everything else, so speed, place
        // and visibility must be as they were, and the bubble must be open again although it was
        // closed at 2.
        story.Cutscene.SetRunningTime(0.5f);
        Assert.Equal((1, true, true), (Tansy.WalkSpeed, Tansy.Node.Active, Tansy.Dialog.IsShort));
        Assert.Equal(("map_pim_purr", 0.2f), (Tansy.HideTalkBubble(out var diff), diff.Y));
        Assert.Equal(gate.X, Tansy.WalkPosition.X, 0.001f);
    }

    [Fact]
    public void A_walker_waits_for_the_camera_walks_its_markers_and_builds()
    {
        World.PauseAllNpcForeverAnimation();
        var path = Camera.Node.Find("StoryRoot")!.AddChild("Walk").AddChild("Path");
        var markers = path.AddChild("NpcPath");
        markers.AddChild("Start");
        // The marker lies 3 map units to the left, so -1.5 after 2.5 seconds is the middle of the
        // way. The build marker is the last, and the callback must come just once.
        markers.AddChild("End").Move(-300, 0);
        markers.AddChild("Build").Add(new DecorationStoryAction
        {
            Type = DecorationStoryActionType.Build, BuildingPointId = Gate, BuildingId = Gate * 10 + 1,
        });
        path.AddChild("CameraPath").AddChild("Look").Add(new DecorationStoryCameraAction { Size = 4 });
        var walker = Tansy.Node.Add<DecorationStoryExecutorComponent>();
        walker.Skeleton = Tansy.Node.GetInTree<Figure>();
        var ends = 0;
        var data = DecorationStoryExecutorComponent.ParsePath(path);
        walker.SetData(Camera.Node.Find("Areas/100"), data, Map.GetCamera(), () => ends++);

        PlaySeconds(2.5f);
        Assert.Equal(("Left_Walk", 4), (Clip, Map.GetCamera().Size));
        Assert.Equal(-1.5f, Tansy.WalkPosition.X, 0.05f);
        PlaySeconds(4);
        Assert.Equal((1, true), (ends, HomeMap.Point(Gate).HasBuilding));
    }
}

public sealed class MapGeometryTests
{
    /// <summary>
    /// Degrees run clockwise from straight up, so left of up gives values below 360. For (-0.1, 1)
    /// the lean is 5.7 degrees, which makes 354.3 and still counts as Up.
    /// </summary>
    [Theory]
    [InlineData(1, 1, DecorationWalkDirection.RightUp, 45)]
    [InlineData(-1, 1, DecorationWalkDirection.LeftUp, 315)]
    [InlineData(0, -1, DecorationWalkDirection.Down, 180)]
    [InlineData(-0.1f, 1, DecorationWalkDirection.Up, 354.3f)]
    public void A_move_has_a_direction(float x, float y, DecorationWalkDirection expected, float degrees)
    {
        DecorationNpcComponent.CalculateDirection(Vector2.Zero, new Vector2(x, y), out var direction, out var angle);
        Assert.Equal(expected, direction);
        Assert.Equal(degrees, angle, 0.05f);
    }

    /// <summary>
    /// The key holds the centre of the cell. In the rectangle layout -0.2 lies between -1 and 0,
    /// hence -0.50. Isometric cells are diamonds, here reaching 1 sideways and 0.5 up and down:
    /// (0.1, 0.1) is 0.1 / 1 + 0.4 / 0.5 = 0.9 from the centre (0, 0.5), and below 1 means inside.
    /// </summary>
    [Theory]
    [InlineData(TileMapCellLayout.Rectangle, 1, -0.2f, 0, "-0.50#0.50")]
    [InlineData(TileMapCellLayout.Isometric, 2, 0.9f, 0.1f, "1.00#0.00")]
    [InlineData(TileMapCellLayout.Isometric, 2, 0.1f, 0.1f, "0.00#0.50")]
    [InlineData(TileMapCellLayout.Isometric, 2, -0.4f, -0.1f, "-1.00#0.00")]
    public void A_position_lies_in_one_cell(TileMapCellLayout layout, float width, float x, float y, string key)
    {
        var layer = new TileMapComponent { CellLayout = layout, CellSize = new Vector2(width, 1) };
        Assert.Equal(key, TileMapComponent.GridPositionToGridKey(layer.WorldPositionToGridPosition(new Vector3(x, y, 0))));
    }

    /// <summary>
    /// The numbers are the positions of the expected rows. Depth 3 gives both, so the second row's
    /// MinZ of 10 does not keep it out; 15 is beyond the first row's limit; 25 is beyond both, and
    /// only then does the sprite's name decide.
    /// </summary>
    [Theory]
    [InlineData(3, new[] { 0, 1 })]
    [InlineData(15, new[] { 1 })]
    [InlineData(25, new[] { 0 })]
    public void A_sprite_lies_in_the_atlases_of_its_depth_or_else_of_its_name(float z, int[] rows) => Assert.Equal(
        rows,
        DecorationPropertyComponent.CalculateAtlasNames(
            100, "gate", [new() { AreaId = 100, MaxZ = 10, Sprites = ["gate"] }, new() { AreaId = 100, MinZ = 10, MaxZ = 20 }], z));
}
