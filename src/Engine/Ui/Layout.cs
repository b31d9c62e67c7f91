using System.Numerics;

namespace Dwellory.Engine;

/// <summary>
/// Places or sizes objects by what stands in them. It looks again before the next picture when something in it has
/// changed, or at once through <see cref="Layouts.LayoutNow"/>.
/// </summary>
public abstract class Layout : Component
{
    internal bool IsAsked { get; set; }

    protected override void OnContentChanged() => Layouts.Ask(this);
    protected override void OnCreated() => Layouts.Ask(this);

    protected abstract void Arrange();

    internal void ArrangeSafely() => Guard(Arrange);
}

public static class Layouts
{
    // Rounds after which two layouts that never agree are left as they are.
    const int Patience = 8;

    static readonly List<Layout> asked = [];

    internal static void Ask(Layout layout)
    {
        if (layout.IsAsked || layout.Node is null)
            return;
        layout.IsAsked = true;
        asked.Add(layout);
    }

    internal static void RunAll()
    {
        for (var round = 0; asked.Count > 0 && round < Patience; round++)
        {
            var count = asked.Count;
            // What was asked last stands deepest: inner sizes come before outer places.
            for (var i = count - 1; i >= 0; i--)
                Run(asked[i]);
            asked.RemoveRange(0, count);
        }
        foreach (var layout in asked)
            layout.IsAsked = false;
        asked.Clear();
    }

    static void Run(Layout layout)
    {
        layout.IsAsked = false;
        if (!layout.Node.IsDestroyed)
            layout.ArrangeSafely();
    }

    /// <summary>Lays out the object and all in it before this call returns.</summary>
    public static void LayoutNow(this Node node)
    {
        foreach (var child in node.Children)
            child.LayoutNow();
        foreach (var component in node.Components)
            if (component is Layout layout)
                layout.ArrangeSafely();
    }
}

/// <summary>
/// Stands above the rows of a list: makes the panel around it as high as they need, and at most as high as it was made.
/// </summary>
public sealed class FitPanel : Layout
{
    float highest;

    /// <summary>The panel's height while the list has no rows and something else stands in its place.</summary>
    public float EmptyHeight { get; set; }

    protected override void Arrange()
    {
        var above = Node;
        while (above.Get<Panel>() is null)
            if (above.Parent is { } parent)
                above = parent;
            else
                return;
        var (panel, rows) = (above.WithRect(), Node.Children[0]);
        highest = Math.Max(highest, panel.Height);
        var hasRows = rows.Children.Any(static row => row is { Active: true, IsDestroyed: false });
        panel.Height = hasRows
            ? Math.Min(highest, panel.Height - Node.WithRect().Height + rows.WithRect().Height)
            : EmptyHeight;
    }
}

/// <summary>Makes the object as large as what it shows: a text, a picture, or the row of its children.</summary>
public sealed class FitContent : Layout
{
    public bool Width { get; set; } = true;
    public bool Height { get; set; } = true;

    /// <summary>The widest that the object gets; a text then breaks its lines.</summary>
    public float MaxWidth { get; set; } = float.PositiveInfinity;

    protected override void Arrange()
    {
        if (Node.Get<IMeasured>() is not { } content)
            return;
        var rect = Node.WithRect();
        var size = content.Measure(Width ? MaxWidth : rect.Width);
        rect.Size = new Vector2(Width ? size.X : rect.Width, Height ? size.Y : rect.Height);
    }
}
