namespace Dwellory.Engine;

/// <summary>
/// Gives its object a drawing order of its own: higher orders lie on top, whatever the tree says. Without an order it is
/// drawn where it stands in the tree.
/// </summary>
public sealed class Canvas : Component
{
    static readonly List<Canvas> ordered = [];
    static bool orderIsOld;

    int? order;

    /// <summary>False for something that is on its way out: it is still seen, and touches go through it.</summary>
    public bool TakesTouches { get; set; } = true;

    public int? Order
    {
        get => order;
        set
        {
            if (order == value)
                return;
            order = value;
            if (IsAwake)
                List();
        }
    }

    /// <summary>Canvases with an order, lowest first; equal ones in the order of the tree.</summary>
    internal static IReadOnlyList<Canvas> Ordered
    {
        get
        {
            if (orderIsOld)
                ordered.Sort(static (a, b) => a.order != b.order
                    ? a.order!.Value.CompareTo(b.order!.Value)
                    : CompareInTree(a.Node, b.Node));
            orderIsOld = false;
            return ordered;
        }
    }

    internal static void OrderChanged() => orderIsOld = true;

    protected override void OnEnabled() => List();
    protected override void OnDisabled() => ordered.Remove(this);

    void List()
    {
        ordered.Remove(this);
        if (order is not null)
            ordered.Add(this);
        orderIsOld = true;
    }

    static int CompareInTree(Node a, Node b)
    {
        if (a == b)
            return 0;
        var (depthA, depthB) = (Depth(a), Depth(b));
        for (; depthA > depthB && a.Parent is not null; depthA--)
        {
            if (a.Parent == b)
                return 1;
            a = a.Parent;
        }
        for (; depthB > depthA && b.Parent is not null; depthB--)
        {
            if (b.Parent == a)
                return -1;
            b = b.Parent;
        }
        while (a.Parent != b.Parent)
            (a, b) = (a.Parent!, b.Parent!);
        return a.SiblingIndex.CompareTo(b.SiblingIndex);
    }

    static int Depth(Node node)
    {
        var depth = 0;
        for (var at = node.Parent; at is not null; at = at.Parent)
            depth++;
        return depth;
    }
}

/// <summary>Draws all that stands below it by depth, whatever the tree says: the farthest (largest z) first.</summary>
public sealed class DepthSorted : Component;
