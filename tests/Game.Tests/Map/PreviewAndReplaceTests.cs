/*
 * Buys or previews buildings and checks that the map settles again afterwards. Seen tells which
 * choice stands on the point before, during and after, and the tests let time pass between the
 * steps because replacements and previews are animated. Where a purchase is made, an empty
 * EventResumeData marks the end of the replacement. Input that was paused on the way must be free
 * again at the end.
 */
using Dwellory.Tools;

namespace Game.Tests.Map;

public sealed class PreviewAndReplaceTests : MapGame
{
    [Theory]
    [InlineData(BuildingReplaceDefaultAnimation.DismantleAndBlankScreen)]
    [InlineData(BuildingReplaceDefaultAnimation.PlayStory)]
    public void A_ruin_can_leave_behind_a_blank_screen_or_in_a_little_scene(int how)
    {
        var row = HomeMap.Point(Gate).Config;
        (row.ReplaceDefaultAnimation, row.StoryData) = (how, "100/PimMovesIn");
        Player.SetResourceAmount(Coins, 5000, true);
        Buy(Gate, 2);
        PlaySeconds(2.9f);
        SavePicture($"MapReplace{how}");
        // Some 2.9 seconds after the purchase the old gate must still stand; the new one appears
        // later in the sequence.
        Assert.Equal([0], Seen(Gate));
        PlayUntil(() => Player.StorageCook.EventResumeData.Count == 0);
        PlaySeconds(2);
        Assert.Equal([2], Seen(Gate));
        Assert.False(Map.IsPauseTouch || Map.IsPauseMove || UIRoot.Instance.IsTouchBlocked);
        Assert.NotNull(Aim.At("TaskButton/ButtonBg"));
        Assert.True(HomeMap.World.TryLoadNpc("Tansy", out var tansy) && HomeMap.World.IsOnItsRound(tansy));
    }

    [Fact]
    public void Whoever_leaves_a_choice_without_buying_finds_the_old_gate_and_it_shines_no_more()
    {
        // These are the first steps of Buy, done by hand so that the choice can be cancelled
        // instead of confirmed.
        Tap("BuildButton/ButtonBg");
        Tap(HomeMap.Point(Gate).SelectButton!.Node);
        PlaySeconds(1.5f);
        Tap("Card2");
        Assert.True(Shades() > 1);
        Tap("CancelButton/ButtonBg");
        PlaySeconds(1);
        Assert.Equal([0], Seen(Gate));
        Assert.Equal(1, Shades());

        // Samples the colour of the gate's first visible image 20 times, 0.1 seconds apart, and
        // counts the different values. A steady gate gives 1 and a shining one more.
        static int Shades() => Enumerable.Range(0, 20).Select(static _ =>
        {
            PlaySeconds(0.1f);
            return HomeMap.Point(Gate).SceneObject!.GetAllInTree<Image>(hidden: false).First().Color;
        }).Distinct().Count();
    }

    [Fact]
    public void A_ruin_without_its_clip_fades_away_and_comes_back_whole_in_another_home()
    {
        var ruin = HomeMap.Point(Gate).CurrentBuilding!.SceneObject!;
        // With no clip to play, the ruin has to go by its Alpha instead, which the next wait
        // watches until it falls below 0.5.
        ruin.Get<Animator>()!.Clips = null;
        Buy(Gate, 2);
        PlayUntil(() => ruin.Alpha < 0.5f);
        SavePicture("MapFade");
        Assert.True(Map.IsPauseMove);
        PlayUntil(() => Player.StorageCook.EventResumeData.Count == 0);
        Assert.Equal([2], Seen(Gate));

        // An empty world brings the default choice back. The same node is then shown again, so the
        // Alpha that the fade took away must have returned to 1.
        Map.RefreshWorld(1, new StorageCookWorld(), fromLogin: false);
        Assert.Equal((true, 1), (ruin.ActiveInTree, ruin.Alpha));
    }

    [Fact]
    public void Each_form_of_the_preview_shows_what_an_event_offers_and_leaves_the_map_as_it_was()
    {
        // Takes the first building of area 300 that belongs to an activity; First throws if the
        // tables offer none.
        var offered = Map.Buildings.Values.First(building => building.Config.OpenActivityType > 0 && building.BuildingPoint.Area.Id == 300);
        var (type, point) = ((EActivityType)offered.Config.OpenActivityType, offered.BuildingPoint.Id);
        var returns = 0;
        Action<UIExitPreviewActivityStateController>[] forms =
        [
            exit => exit.SetData(type, "300ActivityPosition", () => returns++),
            exit => exit.SetData(type, point, () => returns++),
            exit => exit.SetData(type, point, offered.Id, () => returns++),
        ];
        HomeMap.BuildUpTo(3101620);
        HomeMap.Fetch(offered.BuildingPoint.Area);
        // What stood on the point before the previews is the measure: each round must show
        // something else and then return to exactly this.
        var before = Seen(point);
        foreach (var (i, show) in forms.Index())
            foreach (var leave in (Action[])[() => Tap("GoBackButton"), () => WorldGuideStepExecutor.CloseAllPopUI()])
            {
                show(Windows.OpenWindow<UIExitPreviewActivityStateController>()!);
                PlaySeconds(2);
                SavePicture($"PreviewExit{i}");
                Assert.NotEqual(before, Seen(point));
                leave();
                PlaySeconds(1);
                Assert.Equal(before, Seen(point));
                Assert.False(Map.IsPauseTouch);
                Assert.NotNull(Aim.At("TaskButton/ButtonBg"));
            }
        // Three forms left in two ways make six rounds, yet three calls are expected in all, so
        // the callback must not run on each leave.
        Assert.Equal(3, returns);
    }
}
