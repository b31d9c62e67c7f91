/*
 * Drives the map with raw pointer events and checks how presses, drags, wheel turns and pinches
 * act on the mode, the camera and the gate. Tests that press a building first aim the view at it,
 * which yields the screen point to press, then push events and let time pass before they look. A
 * screen point holds until the view moves or zooms; after that it has to be taken anew. Results
 * are read from live state: the gate's clip, the arrow under the UI root, and the camera's
 * position and scale.
 */
using System.Numerics;
using Dwellory.Tools;

namespace Game.Tests.Map;

public sealed class MapInputTests : MapGame
{
    /// <summary>
    /// True while the gate's Animator is on its "Tap" clip and still playing; a gate without an
    /// Animator gives false, since the pattern fails on null.
    /// </summary>
    static bool GateJumps => HomeMap.Point(Gate).CurrentBuilding!.SceneObject!.Get<Animator>() is { Current: "Tap", IsPlaying: true };
    static bool ArrowShows => UIRoot.Instance.mRoot.Find("LongPressArrow") is { Active: true };

    [Fact]
    public void A_press_is_a_tap_a_drag_or_a_long_press()
    {
        var gate = HomeMap.AimAt(Gate);
        HomeMap.TapPoint(Gate);
        Assert.True(GateJumps);
        // The "Tap" clip has to end here, or the check after the drag would still see the jump of
        // this first tap.
        PlaySeconds(0.5f);

        var before = CameraPosition;
        Push(InputKind.Down, gate);
        Push(InputKind.Move, gate + new Vector2(100, 0));
        Push(InputKind.Up, gate + new Vector2(100, 0));
        // The land follows the finger: 100 to the right on the screen takes the camera 1 unit to
        // the left.
        Assert.Equal(before.X - 1, CameraPosition.X, 0.001f);
        Assert.False(GateJumps);

        // A release that nobody saw is no press that goes on.
        Push(InputKind.Down, gate = HomeMap.AimAt(Gate));
        // The pause swallows the release while the press is still open. The 1.5 seconds after it
        // outlast the 1.1 that bring a long press to Decoration below, so a press left hanging
        // would show in the mode.
        Map.PauseTouch();
        Push(InputKind.Up, gate);
        Map.ResumeTouch();
        PlaySeconds(1.5f);
        Assert.Equal(BuildUIMode.Normal, Mode);

        Push(InputKind.Down, gate);
        PlaySeconds(0.5f);
        Assert.True(ArrowShows);
        SavePicture("MapLongPress");
        PlaySeconds(0.6f);
        Push(InputKind.Up, gate);
        Assert.Equal(BuildUIMode.Decoration, Mode);
    }

    [Fact]
    public void A_double_click_that_closes_a_window_taps_nothing_behind_it()
    {
        var gate = HomeMap.AimAt(Gate);
        var window = Windows.OpenWindow<CommonSetController>()!;
        // The close button is laid exactly over the gate, so that the same screen point hits the
        // window first and the gate once the window is gone.
        window.Part("CommonSet/bt/CloseButton").PlaceAt(UIRoot.Instance.mUICamera.ScreenToWorld(gate));
        PlaySeconds(0.5f);
        Pointer.Tap(gate);
        // A tap 0.3 seconds after the first must reach nothing, and one a little over 0.4 seconds
        // after it must reach the gate: the two waits enclose the moment from which the map
        // listens again.
        PlaySeconds(0.3f);
        Pointer.Tap(gate);
        Play(2);
        Assert.Equal((false, false), (window.IsWindowOpened, GateJumps));
        PlaySeconds(0.1f);
        Pointer.Tap(gate);
        Play(2);
        Assert.True(GateJumps);
    }

    [Fact]
    public void A_long_press_opens_no_choice_before_its_time()
    {
        // At 1.2 seconds this press is longer than the one that sufficed for the gate, so the mode
        // stays Normal because of the point and not for want of time.
        Push(InputKind.Down, HomeMap.AimAt(Fountain));
        PlaySeconds(1.2f);
        Assert.Equal((BuildUIMode.Normal, false), (Mode, ArrowShows));
    }

    [Fact]
    public void The_view_stays_on_the_hill_and_holds_still_under_a_window()
    {
        HomeMap.BuildAll();
        foreach (var (steps, scale) in (ReadOnlySpan<(int, float)>)[(20, 0.6f), (-30, 1.6f)])
        {
            Push(InputKind.Wheel, Screen.Center, steps);
            PlaySeconds(1);
            Assert.Equal(scale, Camera.CurrentCameraScale, 0.001f);
        }
        // Twelve drags to the upper right push the camera to the lower left until the boundary
        // stops it, at the scale 1.6 that the wheel left.
        for (var i = 0; i < 12; i++)
            Drag(new Vector2(300, 200));
        var corner = Map.GetCamera().ScreenToWorld(Vector2.Zero);
        // Times ten and rounded, the corners are compared to about a tenth of a unit: 4.18 and
        // 4.23 both become 42.
        Assert.Equal(Vector2.Round(Place(Camera.MinPosition!) * 10), Vector2.Round(corner * 10));

        var before = CameraPosition;
        Windows.OpenWindow<CommonSetController>();
        // This drag leads away from the corner, so the boundary would not hide a camera that still
        // moved under the window.
        Drag(new Vector2(-300, -200));
        Push(InputKind.Wheel, Screen.Center, 3);
        PlaySeconds(0.5f);
        Assert.Equal(before, CameraPosition);

        static void Drag(Vector2 way)
        {
            Push(InputKind.Down, Screen.Center - way / 2);
            Push(InputKind.Move, Screen.Center + way / 2);
            Push(InputKind.Up, Screen.Center + way / 2);
        }
    }

    [Theory]
    [InlineData(-1, 1)]
    [InlineData(0, 1)]
    [InlineData(1, 1)]
    [InlineData(-1, -1)]
    [InlineData(1, -1)]
    public void However_far_one_drags_there_are_places_of_the_hill_to_see(int right, int up)
    {
        // The target lies 100 units off along the given directions, for instance (-100, 100), so
        // the boundary check has to bring the view back. One building point on the screen is
        // enough: a place equals its clamped self just when it lies between zero and twice the
        // centre.
        Camera.FocusTargetPosition(new Vector3(right, up, 0) * 100, 0.6f, check_boundary: true);
        var view = Map.GetCamera();
        Assert.Contains(Map.BuildingPoints.Values, point =>
            view.WorldToScreen(point.SceneObject!.WorldPosition) is var place
            && place == Vector2.Clamp(place, Vector2.Zero, 2 * Screen.Center));
    }

    [Fact]
    public void When_no_build_sign_is_in_sight_the_nearest_waits_at_the_edge()
    {
        HomeMap.OpenUp(3102010);
        Tap("BuildButton/ButtonBg");
        foreach (var area in (int[])[109, 103, 108, 104])
        {
            Camera.FocusVisitPosition(area);
            Shoot($"MapSignFrom{area}");
            Assert.Single(Signs());
        }
        Pointer.Tap(Signs().Single());
        PlaySeconds(1.2f);
        Assert.Equal(BuildUIMode.Decoration, Mode);

        // A point without a sign, or whose sign Aim.At finds no place for, gives null, and OfType
        // drops the nulls. What remains are signs that can be tapped.
        static IEnumerable<Vector2> Signs() =>
            Map.BuildingPoints.Values.Select(static point => point.SelectButton is { } sign ? Aim.At(sign.Node) : null).OfType<Vector2>();
    }

    [Fact]
    public void Nobody_waits_for_a_glide_that_was_overtaken()
    {
        // Both callbacks are expected although each glide is cut short after 0.3 seconds. The
        // position is read right after the last focus and must still hold 1.5 seconds later, which
        // shows that no old glide pulls the camera on.
        var arrivals = 0;
        HomeMap.World.FocusBuildingPoint(Gate, () => arrivals++);
        PlaySeconds(0.3f);
        HomeMap.World.FocusBuildingPoint(Fountain, () => arrivals++);
        PlaySeconds(0.3f);
        Camera.FocusVisitPosition(104);
        var there = CameraPosition;
        PlaySeconds(1.5f);
        Assert.Equal((2, there), (arrivals, CameraPosition));
    }

    [Fact]
    public void Two_fingers_zoom_and_tap_nothing()
    {
        var gate = HomeMap.AimAt(Gate);
        // Spreading the fingers from 100 to 125 multiplies the scale by 100/125, so 1 becomes 0.8.
        // Closing them from 300 to 20 would multiply it by 15, to 12, but it is held at 1.6.
        Pinch(from: 100, to: 125);
        Assert.Equal(0.8f, Camera.CurrentCameraScale, 0.01f);
        SavePicture("MapPinch");
        Pinch(from: 300, to: 20);
        PlaySeconds(2);
        Assert.Equal(1.6f, Camera.CurrentCameraScale, 0.01f);
        // The zoom has moved the gate on the screen. Pinch reads this captured variable when it is
        // called, so the new aim serves the next pinch.
        gate = HomeMap.AimAt(Gate);
        Pinch(from: 100, to: 100);
        Assert.Equal((BuildUIMode.Normal, false), (Mode, GateJumps || ArrowShows));

        // The first finger rests on the gate.
        void Pinch(float from, float to)
        {
            Vector2 Second(float distance) => gate + new Vector2(distance, 0);
            Pointer.Push(new InputEvent(InputKind.Down, 1, gate));
            Play(2);
            Pointer.Push(new InputEvent(InputKind.Down, 2, Second(from)));
            // The loop makes 91 moves with a frame after each, and i / 90 ends at exactly 1, so
            // the last move lands on the final distance. From 100 to 125, step 45 lies at 112.5.
            for (var i = 0; i <= 90; i++, Play(1))
                Pointer.Push(new InputEvent(InputKind.Move, 2, Second(float.Lerp(from, to, i / 90f))));
            Pointer.Push(new InputEvent(InputKind.Up, 2, Second(to)));
            Play(2);
            Pointer.Push(new InputEvent(InputKind.Up, 1, gate));
            Play(2);
        }
    }
}
