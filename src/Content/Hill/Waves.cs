using System.Xml.Linq;
using SkiaSharp;
using static Dwellory.Content.Hill.Nodes;

namespace Dwellory.Content.Hill;

/// <summary>
/// The light that moves on the water: it runs down each stream and drifts over each pond. The sprites of one object
/// stand in groups, which its clip shows in turn.
/// </summary>
static class Waves
{
    /// <summary>A stream is cut into stretches so long, in each of which the water runs straight.</summary>
    const float Stretch = 64;

    /// <summary>Half the room that a sprite takes with its movement.</summary>
    const float StreamReach = 20, PondReach = 44;

    const float PondGap = 130;

    public static XElement Draw(XElement hill, Ground ground) => Node("Water",
        from stream in ground.Streams
        let random = stream.Chance()
        from step in stream.Walk(Stretch)
        where ground.IsOpenWater(step.At, Times(step.Way, StreamReach))
        select DrawStretch(hill.Elements("Current").Elements().ToList(), step.At, step.Way, random),
        ground.Ponds.Select(pond => DrawPond(hill.Elements("Ripples").Elements().ToList(), pond, ground)));

    static XElement DrawStretch(List<XElement> kinds, SKPoint at, SKPoint way, Random random) => Node("Stream",
        new XAttribute("tag", "River"), new XAttribute("clips", "Current"),
        new XAttribute("turn", MathF.Round(float.RadiansToDegrees(MathF.Atan2(-way.Y, way.X)))),
        Groups(2, [.. from side in (int[])[-1, 1] select new SKPoint(random.Within(10), side * 6 + random.Within(3))], kinds, random))
        .Put(at);

    static XElement? DrawPond(List<XElement> kinds, SKPath pond, Ground ground)
    {
        var random = pond.Chance();
        var places = pond.Scatter(MathF.Min(PondGap, pond.Bounds.Height), random)
            .Where(at => ground.IsOpenWater(at, new SKPoint(PondReach, 0)) && ground.IsOpenWater(at, new SKPoint(0, 14))).ToArray();
        random.Shuffle(places);
        return places.Length == 0
            ? null
            : Node("Pond", new XAttribute("tag", "Sea"), new XAttribute("clips", "Waves"), Groups(3, places, kinds, random));
    }

    static IEnumerable<XElement> Groups(int count, SKPoint[] places, List<XElement> kinds, Random random) =>
        Enumerable.Range(0, count).Select(group => Node($"Wave{group + 1}", places.Where((_, i) => i % count == group && kinds.Count > 0)
            .Select(at => new Thing(kinds[random.Next(kinds.Count)], at).ToNode(WoodsMaker.Atlas, 0))));

    static SKPoint Times(SKPoint way, float factor) => new(way.X * factor, way.Y * factor);
}
