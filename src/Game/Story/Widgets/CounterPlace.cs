using System.Numerics;

namespace Dwellory;

/// <summary>
/// Finds the place of a card on a kitchen's counter. There it lies below all faces and orders and above the plates, so it only
/// has to keep away from what it points at and from the machines that rise up to it.
/// </summary>
sealed class CounterPlace(Vector2 size)
{
    const float Height = -40, Margin = 20, Step = 4;

    // What a card covers, in square units, against each unit of the way to what it talks about.
    const float Free = 100, Avoided = 1, Way = 10;

    readonly List<(Area Area, float Weight)> things = [];

    public void KeepFree(Area area) => things.Add((area, Free));
    public void Avoid(Area area) => things.Add((area, Avoided));

    /// <summary>The middle of the card where it covers least, as near to a point as possible.</summary>
    public Vector2 Nearest(Vector2 point)
    {
        var farthest = (Screen.Width - size.X) / 2 - Margin;
        return Enumerable.Range(0, (int)(2 * farthest / Step) + 1).Select(i => new Vector2(i * Step - farthest, Height)).MinBy(Cost);

        float Cost(Vector2 at)
        {
            var card = new Area(at.X - size.X / 2, at.Y - size.Y / 2, size.X, size.Y);
            return things.Sum(thing => thing.Weight * thing.Area.Shared(card)) + Way * MathF.Abs(at.X - point.X);
        }
    }
}
