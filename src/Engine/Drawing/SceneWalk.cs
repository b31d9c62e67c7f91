/*
 * Draws back to front for each camera and looks for touches front to back, so both halves must
 * keep the same order rules. Around a camera's root, canvases of negative order come first, then
 * the root's own tree, then the other canvases. A tree goes parent before child, unless a node is
 * sorted by depth: then its whole subtree is gathered in one list and sorted. Drawing needs a
 * painter on which Begin was called for this frame.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Dwellory.Engine;

/// <summary>Walks over the scene in drawing order, to draw it or to find what lies under a point.</summary>
static class SceneWalk
{
    /// <summary>
    /// Used like a stack by DrawByDepth, which appends its entries and cuts them off again. There
    /// is no lock, so two threads must not draw at once.
    /// </summary>
    static readonly List<(Node Node, float Z, int Order, float Alpha)> deep = [];

    /// <summary>Draws all that the cameras show.</summary>
    public static void Draw(Painter painter)
    {
        // Later cameras paint over earlier ones, which is why Hit asks them from the last to the
        // first.
        for (var i = 0; i < Camera.All.Count; i++)
            if (Camera.All[i] is { Shows: { ActiveInTree: true } root } camera)
                Draw(root, painter.Steady(camera.View), painter);
    }

    /// <summary>Draws one object with all that stands in it.</summary>
    internal static void Draw(Node root, in Matrix3x2 view, Painter painter)
    {
        var canvases = Canvas.Ordered;
        var next = 0;
        // Relies on Canvas.Ordered rising by order. With orders -2, 0 and 5, the first lies under
        // the root's tree and the other two over it.
        for (; next < canvases.Count && canvases[next].Order < 0; next++)
            DrawCanvas(canvases[next], root, view, painter);
        // As a canvas, the root is drawn even with an order of its own; DrawCanvas skips it, so it
        // isn't drawn twice.
        DrawNode(root, AlphaAbove(root), view, painter, isCanvas: true);
        for (; next < canvases.Count; next++)
            DrawCanvas(canvases[next], root, view, painter);
    }

    static void DrawCanvas(Canvas canvas, Node root, in Matrix3x2 view, Painter painter)
    {
        // The walk jumps into the middle of the tree here, so the opacity of what stands above
        // must be gathered first.
        if (canvas.Node != root && canvas.Node.IsUnder(root))
            DrawNode(canvas.Node, AlphaAbove(canvas.Node), view, painter, isCanvas: true);
    }

    static void DrawNode(Node node, float alpha, in Matrix3x2 view, Painter painter, bool isCanvas)
    {
        // Opacities multiply on the way down: 0.5 within 0.5 gives 0.25. At zero the whole subtree
        // is skipped.
        alpha *= node.Opacity;
        if (!node.Active || alpha <= 0 || node.IsDestroyed || !isCanvas && HasOwnOrder(node))
            return;
        if (IsSortedByDepth(node))
        {
            DrawByDepth(node, alpha, view, painter);
            return;
        }
        DrawComponents(node, alpha, view, painter, over: false);
        foreach (var child in node.ChildSpan)
            DrawNode(child, alpha, view, painter, isCanvas: false);
        DrawComponents(node, alpha, view, painter, over: true);
    }

    static void DrawComponents(Node node, float alpha, in Matrix3x2 view, Painter painter, bool over)
    {
        // The painter is placed at most once in a pass, and not at all for a node with nothing to
        // draw.
        var placed = false;
        foreach (var component in node.ComponentSpan)
        {
            if (!component.IsAwake || !(over ? component.Kind.DrawsOver : component.Kind.Draws))
                continue;
            if (!placed)
                painter.Place(node, view, alpha);
            placed = true;
            try
            {
                if (over)
                    component.DrawOver(painter);
                else
                    component.Draw(painter);
            }
            catch (Exception error)
            {
                // One component that fails costs only its own picture; the walk goes on with the
                // next.
                Log.Once($"{component.GetType().Name} on '{node}' can't be drawn: {error}");
            }
        }
    }

    static void DrawByDepth(Node root, float alpha, in Matrix3x2 view, Painter painter)
    {
        var first = deep.Count;
        Collect(root, alpha, view, painter);
        painter.UnpackSeen();
        // Larger Z is drawn first, so smaller Z lies nearer. This sort isn't stable, hence Order,
        // the place in the list, decides between equals and keeps the order of the tree.
        CollectionsMarshal.AsSpan(deep)[first..].Sort(static (a, b) => a.Z != b.Z ? b.Z.CompareTo(a.Z) : a.Order.CompareTo(b.Order));
        for (var i = first; i < deep.Count; i++)
        {
            // Both passes follow each other at once, because children are entries of their own and
            // not drawn in between.
            DrawComponents(deep[i].Node, deep[i].Alpha, view, painter, over: false);
            DrawComponents(deep[i].Node, deep[i].Alpha, view, painter, over: true);
        }
        deep.RemoveRange(first, deep.Count - first);
    }

    /// <summary>Notes all that may be seen of an object and those in it; most of a map lies outside the picture.</summary>
    static void Collect(Node node, float alpha, in Matrix3x2 view, Painter painter)
    {
        // One component that may show is enough, and the break keeps a node from being listed
        // twice. Only an Image with a sprite is tested against the view; other drawing components
        // count as seen.
        foreach (var component in node.ComponentSpan)
            if (component.Kind.Draws
                && (component is not Image { Sprite: { } sprite } image || painter.Sees(node, sprite, image.Place(sprite), view)))
            {
                deep.Add((node, node.WorldZ, deep.Count, alpha));
                break;
            }
        // A further DepthSorted node below isn't asked for: its content is sorted in this same
        // list.
        foreach (var child in node.ChildSpan)
            if (child is { Active: true, IsDestroyed: false, Opacity: > 0 } && !HasOwnOrder(child))
                Collect(child, alpha * child.Opacity, view, painter);
    }

    /// <summary>The topmost touch area under a point of the screen.</summary>
    public static TouchArea? Hit(Vector2 screen)
    {
        for (var i = Camera.All.Count - 1; i >= 0; i--)
        {
            var camera = Camera.All[i];
            if (camera.Shows is { ActiveInTree: true } root && HitCamera(camera.ScreenToWorld(screen), root, screen) is { } found)
                return found;
        }
        return null;
    }

    static TouchArea? HitCamera(Vector2 world, Node root, Vector2 screen)
    {
        var canvases = Canvas.Ordered;
        var at = canvases.Count - 1;
        // The index carries on into the second loop, so the root's tree is asked exactly between
        // the canvases of order zero or more and the negative ones.
        for (; at >= 0 && canvases[at].Order >= 0; at--)
            if (HitCanvas(canvases[at], root, world, screen) is { } above)
                return above;
        if (HitNode(root, world, screen, isCanvas: true) is { } found)
            return found;
        for (; at >= 0; at--)
            if (HitCanvas(canvases[at], root, world, screen) is { } below)
                return below;
        return null;
    }

    /// <summary>
    /// HitNode never passes the parents of a canvas reached this way, so IsLeaving has to ask them;
    /// the canvas itself is checked in HitNode.
    /// </summary>
    static TouchArea? HitCanvas(Canvas canvas, Node root, Vector2 world, Vector2 screen) =>
        canvas.Node != root && canvas.Node.IsUnder(root) && !IsLeaving(canvas.Node.Parent)
            ? HitNode(canvas.Node, world, screen, isCanvas: true)
            : null;

    /// <summary>Whether an object stands in something that no longer takes touches.</summary>
    static bool IsLeaving(Node? node)
    {
        for (; node is not null; node = node.Parent)
            if (node.Get<Canvas>() is { TakesTouches: false })
                return true;
        return false;
    }

    static TouchArea? HitNode(Node node, Vector2 world, Vector2 screen, bool isCanvas)
    {
        if (!node.Active || node.IsDestroyed || !isCanvas && HasOwnOrder(node) || node.Get<Canvas>() is { TakesTouches: false })
            return null;
        // Outside an awake mask's area, neither the node nor the children walked from it can be
        // touched.
        if (node.Get<Mask>() is { IsAwake: true } && !node.WithRect().Area.Contains(node.WorldToLocal(world)))
            return null;
        if (IsSortedByDepth(node))
            return HitByDepth(node, world, screen);
        // Children are drawn after their parent's Draw pass, so they are asked before its own
        // area, the last one first.
        for (var i = node.Children.Count - 1; i >= 0; i--)
            if (HitNode(node.Children[i], world, screen, isCanvas: false) is { } found)
                return found;
        return node.Get<TouchArea>() is { IsAwake: true } area && area.Feels(node.WorldToLocal(world), screen) ? area : null;
    }

    /// <summary>The area that lies nearest; of those at one depth the one that is drawn last.</summary>
    static TouchArea? HitByDepth(Node root, Vector2 world, Vector2 screen)
    {
        TouchArea? nearest = null;
        for (var i = 0; i < root.Children.Count; i++)
            Look(root.Children[i]);
        return nearest;

        void Look(Node node)
        {
            if (!node.Active || node.IsDestroyed || HasOwnOrder(node))
                return;
            // Comparing with null is false, so the first area passes. An equal Z passes too and
            // replaces the earlier find, which matches the drawing order: of Z 5, 2 and 2, the
            // third wins.
            if (node.Get<TouchArea>() is { IsAwake: true } area && !(node.WorldZ > nearest?.Node.WorldZ)
                && area.Feels(node.WorldToLocal(world), screen))
                nearest = area;
            for (var i = 0; i < node.Children.Count; i++)
                Look(node.Children[i]);
        }
    }

    // Both are asked of every object in every frame, and the general look-up takes several times as long.
    static bool HasOwnOrder(Node node)
    {
        foreach (var component in node.ComponentSpan)
            if (component is Canvas { IsAwake: true, Order: not null })
                return true;
        return false;
    }

    static bool IsSortedByDepth(Node node)
    {
        foreach (var component in node.ComponentSpan)
            if (component is DepthSorted { IsAwake: true })
                return true;
        return false;
    }

    static float AlphaAbove(Node node)
    {
        var alpha = 1f;
        // Starts at the parent, since DrawNode multiplies the node's own opacity itself.
        for (var above = node.Parent; above is not null; above = above.Parent)
            alpha *= above.Opacity;
        return alpha;
    }
}
