using System.Numerics;

namespace Dwellory.Engine;

/// <summary>Finds where a person would tap, for scripts, tools and tests.</summary>
public static class Aim
{
    // The middle first; a badge or a bubble may cover it.
    static readonly Vector2[] spots = [new(0.5f, 0.5f), new(0.25f, 0.25f), new(0.75f, 0.25f), new(0.25f, 0.75f), new(0.75f, 0.75f)];

    /// <summary>
    /// A point of the screen at which a tap reaches this object or one in it; null while it is hidden, covered or greyed,
    /// and as long as a tap would still count as half of a double click.
    /// </summary>
    public static Vector2? At(Node node)
    {
        if (!node.ActiveInTree || node.Rect is not { Area: var area })
            return null;
        foreach (var spot in spots)
        {
            var point = node.LocalToScreen(area.Center + (spot - new Vector2(0.5f)) * new Vector2(area.Width, area.Height));
            if (point is { X: >= 0 and <= Screen.Width, Y: >= 0 and <= Screen.Height }
                && Pointer.AreaAt(point) is { } hit and not Button { Interactable: false }
                && (hit.Node == node || hit.Node.IsUnder(node)) && Pointer.IsMeant(hit, point))
                return point;
        }
        return null;
    }

    /// <summary>The same for the first object that can be reached of those whose path ends so: "PlayButton", "Title/close".</summary>
    public static Vector2? At(string path)
    {
        var names = path.Split('/');
        Vector2? point = null;
        Stage.Root.FindDeep(node => EndsWith(node, names) && (point = At(node)) is not null);
        return point;
    }

    static bool EndsWith(Node? node, ReadOnlySpan<string> names) =>
        names.IsEmpty || node?.Name == names[^1] && EndsWith(node.Parent, names[..^1]);
}
