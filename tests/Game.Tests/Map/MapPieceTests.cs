/*
 * Puts single pieces of map art to work on the home map: tile layers, water, a darkened scenery,
 * an animated figure and a depot's bubble. The tests build or alter a piece in the live scene, let
 * it run and read the result from its nodes, sprites, colours or animators. The last one repeats
 * some parsing and formatting under a culture with a decimal comma, which it must undo because the
 * culture belongs to the running thread.
 */
using System.Globalization;
using System.Numerics;
using Dwellory.Tools;

namespace Game.Tests.Map;

/// <summary>Tiles, water, darkness and the other pieces that a map's art may be made of.</summary>
public sealed class MapPieceTests : MapGame
{
    static Sprite Apple => Sprites.Find("HomeAtlas_Surface_ii_tp_0#apple");

    [Fact]
    public void The_land_is_a_stored_layer_of_tiles_and_another_can_be_painted_over_it()
    {
        HomeMap.AimAt(Gate);
        var land = Camera.Node.GetInTree<TileMapComponent>()!;
        var tiles = land.Node.Children.Count;
        // The cell 4 units right of the camera must hold a tile; removing it takes away exactly
        // one child node.
        land.RemoveCell(new Vector3(CameraPosition + new Vector2(4, 0), 0));
        Assert.Equal(tiles - 1, land.Node.Children.Count);
        Assert.All(land.Node.GetAllInTree<Image>(), static tile => Assert.NotNull(tile.Sprite));

        var layer = new TileMapComponent
        {
            CellLayout = TileMapCellLayout.Isometric, CellSize = new Vector2(0.6f, 0.3f),
            TileSpriteAtalas = ResourcesManager.Instance.LoadSpriteAtlasVariant("HomeAtlas_Surface_ii_tp_0"),
        };
        Camera.Node.AddChild("Painted").Add(layer);
        var start = layer.WorldPositionToGridPosition(new Vector3(CameraPosition - new Vector2(3.5f, 1.5f), 0));
        // One step is half of the cell size in both directions, (0.3, 0.15), which leads to the
        // next isometric cell. Step 1 is painted twice and must leave one tile, and step 3 gets
        // the missing sprite, so five calls make four tiles: three apples and a null.
        foreach (var step in (int[])[0, 1, 1, 2, 3])
            layer.AddCell(start + new Vector3(0.3f, 0.15f, 0) * step, step == 3 ? Sprites.Missing : Apple);
        // The preview lies at step 4, beyond the painted cells, as 4 * 0.3 is 1.2 and 4 * 0.15 is
        // 0.6.
        layer.ShowPreviewCell(start + new Vector3(1.2f, 0.6f, 0), Apple);
        Shoot("MapTiles");

        // Switching the layer off and on must bring back the painted cells and leave no preview
        // among them.
        layer.Node.Active = false;
        layer.Node.Active = true;
        Assert.Equal([Apple, Apple, Apple, null], layer.Node.GetAllInTree<Image>().Select(static tile => tile.Sprite));
    }

    [Fact]
    public void The_streams_run_in_step_and_the_ponds_drift_even_after_days()
    {
        // Taken as seconds, 1,000,000 is about 11.6 days. Around that number neighbouring floats
        // lie 0.0625 apart, so a clock summed up in a float would run visibly unevenly.
        Stage.Step(1_000_000);
        Animator[] waters = [Camera.Node.GetInTree<RiverWater>()!.Node.Get<Animator>()!, Camera.Node.GetInTree<Sea>()!.Node.Get<Animator>()!];
        foreach (var (water, pace) in waters.Zip([1.5f, 1]))
        {
            // Measuring starts early in the clip, to leave room before it begins again: in half a
            // second the stream should advance by 0.75 and the sea by 0.5.
            PlayUntil(() => water.Position is > 0 and < 0.5f);
            var before = water.Position;
            PlaySeconds(0.5f);
            Assert.Equal(0.5f * pace, water.Position - before, 0.03f);
        }
        Assert.Single(Camera.Node.GetAllInTree<RiverWater>().Select(static stretch => stretch.Node.Get<Animator>()!.Position).Distinct());
    }

    [Fact]
    public void What_is_marked_dark_is_so_until_its_area_opens()
    {
        var terrace = Map.FindArea(101)!;
        var scenery = terrace.SceneObject!.Find("Scenery")!;
        scenery.Tag = "Dark";
        // The tag is changed on a scene that already stands, so the area is told to refresh before
        // the darkness is looked for.
        terrace.ApplyRefreshTilemapDirty();
        Camera.FocusVisitPosition(101);
        Shoot("MapDark");
        Assert.All(scenery.GetAllInTree<Image>(), static thing => Assert.Equal(0.3f, thing.Color.G, 0.01f));

        terrace.Unlock();
        // The brightening needs time; after it the colours must be exactly white, not merely
        // close.
        PlaySeconds(3);
        Assert.All(scenery.GetAllInTree<Image>(), static thing => Assert.Equal(Color.White, thing.Color));
    }

    [Fact]
    public void An_animator_figure_turns_by_itself_and_holds_the_prop_of_its_clip()
    {
        HomeMap.AimAt(Gate);
        var figure = new Node("Sweeper");
        // The figure finds its props by node name: "SaoBa" goes with the clip cleanloop and
        // "shouji_01" with calling. The phone needs no sprite, since just its Active flag is read.
        var (body, broom, phone) = (Thing("Body", "UILaunchAtlas#Tansy"), Thing("SaoBa", "UILaunchAtlas#Suitcase"), Thing("shouji_01", null));
        var motion = body.Add<Animator>();
        motion.Clips = new ClipSet([.. "walk cleanloop calling Happy".Split().Select(static name => new Clip { Name = name, Length = 1, Loops = true })]);
        broom.Move(48, 26);
        figure.SetParent(Camera.Node, keepWorldPlace: false);
        var npc = figure.Add<DecorationNpcComponent>();
        npc.ChangeAreaId(100);
        npc.Fly(CameraPosition + new Vector2(2, -1));

        // Moving the walk position to the left is enough: the figure picks the clip walk and turns
        // by itself.
        npc.WalkPosition -= Vector2.UnitX;
        AssertShows("walk", facing: -1, null);
        npc.PlayAnimationWithCheck("cleanloop", true, DecorationWalkDirection.Right, 1, false);
        AssertShows("cleanloop", facing: 1, broom);
        SavePicture("MapAnimatorFigure");
        // The cheer interrupts the sweeping and then gives way to it. It still shows after 2.3
        // seconds, and by 4.6 the former clip must be back together with its broom.
        npc.BeHappy(0);
        PlaySeconds(2);
        AssertShows("Happy", facing: 1, null);
        PlaySeconds(2);
        AssertShows("cleanloop", facing: 1, broom);
        npc.PlayAnimationWithAngle("calling", 270, true, 1, false);
        AssertShows("calling", facing: -1, phone);

        Node Thing(string name, string? sprite)
        {
            var thing = figure.AddChild(name);
            thing.Add<Image>().Source = sprite;
            return thing;
        }

        // Compares clip, facing and both props in one tuple, so a failure shows the whole state.
        // Facing is the sign of the body's X scale, and a null prop means that broom and phone are
        // both hidden.
        void AssertShows(string clip, float facing, Node? prop)
        {
            PlaySeconds(0.3f);
            Assert.Equal((clip, facing, prop == broom, prop == phone), (motion.Current, body.Scale.X, broom.Active, phone.Active));
        }
    }

    [Fact]
    public void A_depots_bubble_hangs_over_its_building_and_tells_the_apples()
    {
        const int Cart = 3101670;
        HomeMap.BuildUpTo(Cart);
        HomeMap.AimAt(Cart);
        Player.SetResourceAmount(ConstDefine.RESOURCE_FRIEND_COIN_ID, 45, true);
        var bubble = MapNodes.SpawnWidget<UIFriendCoinDepotNoticeController>(ProducerBubble.Template)!;
        bubble.BindBuilding(HomeMap.Point(Cart).CurrentBuilding!);
        Shoot("MapDepot");
        // Single also demands that the bubble has no second visible label beside the amount.
        Assert.Equal("45", Assert.Single(bubble.Node.GetAllInTree<Label>(hidden: false)).Text);
        Assert.Equal(0, Vector2.Distance(HomeMap.Point(Cart).ConvertTipUIPosition().AsVector2(), Place(bubble.Node)), 0.01f);
    }

    [Fact]
    public void Numbers_are_read_and_written_with_a_point_wherever_a_comma_is_usual()
    {
        // The invariant culture itself is read-only, so a clone is changed. With the point as
        // group separator, a careless parse of "1.5" gives 15 instead of failing, which the checks
        // below would reveal.
        var (usual, comma) = (CultureInfo.CurrentCulture, (CultureInfo)CultureInfo.InvariantCulture.Clone());
        (comma.NumberFormat.NumberDecimalSeparator, comma.NumberFormat.NumberGroupSeparator) = (",", ".");
        CultureInfo.CurrentCulture = comma;
        try
        {
            Assert.Equal("1.50#-0.50", TileMapComponent.GridPositionToGridKey(TileMapComponent.GridKeyToGridPosition("1.5#-0.5")));
            var cheers = new DecorationStoryCenter { NpcHappyDataList = { "chef#wave,1.5#jump,2" } };
            Assert.Equal([1.5f, 2], cheers.GetHappyDataList()[0].DurationList);
            Map.FindArea(102)!.PopupDownloadResource(null, null, hasCloseButton: true);
            Assert.Equal("0.0%", Windows.GetOpenWindow<NoticeDownloadAreaController>()!.Node.FindDeep("ProgressText")!.Get<Label>()!.Text);
            HomeMap.World.PlayStory("100/Arrival", null, quickEnd: true, playForever: false);
            // The scale that the story sets is a number read from text too, so a wrong parse would
            // show in the camera.
            Assert.Equal(1.05f, Camera.CurrentCameraScale, 0.001f);
        }
        finally
        {
            CultureInfo.CurrentCulture = usual;
        }
    }
}
