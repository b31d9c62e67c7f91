/*
 * Checks that a finger can reach each building on the home map even when everything around it
 * stands. The whole map is built first, then each building is previewed at its point and a grid of
 * screen offsets is hit-tested around the point's focus tip. Buildings with too few hits are
 * gathered, so that one failure names them all.
 */
using System.Numerics;
using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.World;

/// <summary>The hill as the content build lays it out.</summary>
public sealed class HillTests : HomeGame
{
    /// <summary>So many places of a grid make a target of about 40 by 40 units.</summary>
    const int Places = 6, Step = 16;

    /// <summary>
    /// Offsets reach 224 units sideways and 144 up and down. Nearest come first, so the lazy Take
    /// below stops hit-testing after six hits.
    /// </summary>
    static readonly Vector2[] AroundTheMiddle =
        [.. (from x in Enumerable.Range(-14, 29) from y in Enumerable.Range(-9, 19) select new Vector2(x, y) * Step).OrderBy(way => way.Length())];

    [Fact]
    public void Every_building_can_be_tapped_where_the_camera_looks_even_among_its_finished_neighbours()
    {
        HomeMap.BuildAll();
        List<int> hidden = [];

        foreach (var point in HomeMap.Map.Areas.Values.SelectMany(area => area.BuildingPointDict.Values))
        {
            HomeMap.World.PinchMap!.FocusTargetPosition(point.FocusTipTransform!.WorldPosition, 1, check_boundary: true);
            var middle = HomeMap.Map.GetCamera().WorldToScreen(point.FocusTipTransform.WorldPosition);
            foreach (var building in point.BuildingDict.Values)
            {
                point.PreviewBuilding(building, showSelectEffect: false, checkDepend: false);
                if (AroundTheMiddle.Where(way => Pointer.AreaAt(middle + way)?.Node.Parent == point.SceneObject).Take(Places).Count() < Places)
                    hidden.Add(building.Id);
                point.EndPreview();
            }
        }

        Assert.True(hidden.Count == 0, $"No finger gets at {string.Join(", ", hidden)}.");
    }
}
