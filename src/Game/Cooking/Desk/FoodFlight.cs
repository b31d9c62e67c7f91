using System.Numerics;

namespace Dwellory;

/// <summary>How food gets from one place of the kitchen to another.</summary>
static class FoodFlight
{
    public const float Seconds = 0.25f;

    /// <summary>What the player moves is faster: the next tap may already be for it.</summary>
    const float TapSeconds = 0.18f;

    const float Height = 80 / Screen.UnitsPerWorld;

    /// <summary>Flies in an arc, as something that is tossed.</summary>
    public static Tween Toss(this Node food, Vector3 place, float seconds)
    {
        var from = food.WorldPosition;
        var middle = (from + place) / 2;
        return food.FlyTo(middle with { Y = MathF.Max(from.Y, place.Y) + Height }, place, seconds).With(Ease.QuadInOut);
    }

    /// <summary>
    /// Lets a food that has just got its new place be seen on its way there. It counts as there from the beginning.
    /// </summary>
    public static void ComeFrom(this Node food, Node source, Node sky)
    {
        var copy = CopyAsShown(food, food.Parent!);
        copy.Active = true;
        copy.SetParent(sky);
        var goal = copy.WorldPosition;
        copy.WorldPosition = source.WorldPosition;
        food.Alpha = 0;
        copy.Toss(goal, TapSeconds).Then(() =>
        {
            food.Alpha = 1;
            copy.Destroy();
        });
    }

    /// <summary>Brings what a machine has made to the place that takes it.</summary>
    /// <param name="look">How the food looks where it lands; it flies like that if the machine has no look of its own for it.</param>
    public static void Deliver(Node machineAnchor, Node placeAnchor, Node look, int level, Node parent, Action landed)
    {
        machineAnchor.Active = false;
        var hasOwnLook = machineAnchor.Children.Count > 0;
        var copy = CopyAsShown(hasOwnLook ? machineAnchor : look, parent);
        if (hasOwnLook)
            foreach (var child in copy.Children)
            {
                child.Active = true;
                LevelNodes.Show(child, level);
            }
        copy.WorldPosition = machineAnchor.WorldPosition;
        copy.Active = true;
        copy.Toss(placeAnchor.WorldPosition, Seconds).Then(() =>
        {
            copy.Destroy();
            landed();
        });
    }

    /// <summary>A copy in which everything is shown and hidden as in the original.</summary>
    public static Node CopyAsShown(Node node, Node parent)
    {
        var copy = node.Copy(parent);
        Match(node, copy);
        return copy;

        static void Match(Node node, Node copy)
        {
            copy.Active = node.Active;
            for (var i = 0; i < copy.Children.Count && i < node.Children.Count; i++)
                Match(node.Children[i], copy.Children[i]);
        }
    }
}
