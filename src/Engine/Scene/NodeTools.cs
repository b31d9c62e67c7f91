using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Dwellory.Engine;

/// <summary>Finding, copying and measuring scene objects.</summary>
public static class NodeTools
{
    /// <summary>The test for an object that somebody kept: it exists and was not destroyed.</summary>
    public static bool Alive([NotNullWhen(true)] this Node? node) => node is { IsDestroyed: false };

    public static bool Alive([NotNullWhen(true)] this Component? component) => component is { IsAlive: true };

    /// <summary>Finds a child by its path "A/B/C", hidden ones included. The empty path is the object itself.</summary>
    public static Node? Find(this Node node, string path)
    {
        var at = node;
        foreach (var part in path.AsSpan().Split('/'))
        {
            var name = path.AsSpan(part);
            if (name.Length == 0)
                continue;
            Node? next = null;
            foreach (var child in at.ChildSpan)
                if (!child.IsDestroyed && name.SequenceEqual(child.Name))
                {
                    next = child;
                    break;
                }
            if (next is null)
                return null;
            at = next;
        }
        return at;
    }

    /// <summary>Finds the first object below this one, depth first, that fits.</summary>
    public static Node? FindDeep(this Node node, Func<Node, bool> fits)
    {
        foreach (var child in node.ChildSpan)
        {
            if (fits(child))
                return child;
            if (child.FindDeep(fits) is { } found)
                return found;
        }
        return null;
    }

    public static Node? FindDeep(this Node node, string name) => node.FindDeep(child => child.Name == name);

    /// <summary>The component of the child at a path, or null.</summary>
    public static T? Get<T>(this Node node, string path) where T : class => node.Find(path)?.Get<T>();

    /// <summary>The first component of a kind on this object or anywhere in it, hidden ones included.</summary>
    public static T? GetInTree<T>(this Node node) where T : class
    {
        if (node.Get<T>() is { } own)
            return own;
        foreach (var child in node.ChildSpan)
            if (child.GetInTree<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>All components of a kind on this object and in it, parents before children.</summary>
    public static List<T> GetAllInTree<T>(this Node node, bool hidden = true) where T : class
    {
        var found = new List<T>();
        Collect(node);
        return found;

        void Collect(Node at)
        {
            if (!hidden && !at.Active)
                return;
            foreach (var component in at.ComponentSpan)
                if (component is T fitting)
                    found.Add(fitting);
            foreach (var child in at.ChildSpan)
                Collect(child);
        }
    }

    /// <summary>The nearest component of a kind on this object or above it.</summary>
    public static T? GetAbove<T>(this Node? node) where T : class
    {
        for (; node is not null; node = node.Parent)
            if (node.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>Gives the object a rectangle, if it has none, and returns it.</summary>
    public static Rect WithRect(this Node node)
    {
        if (node.Rect is { } rect)
            return rect;
        var place = node.Position;
        node.Rect = new Rect(node);
        node.Position = place;
        return node.Rect;
    }

    /// <summary>Makes another object as the template describes this one, such as one more row of a list.</summary>
    public static Node Copy(this Node node, Node? parent) =>
        (node.MadeFrom ?? throw new InvalidOperationException($"'{node}' comes from no template and can't be copied.")).Create(
            parent, sample: false);

    public static Node AddChild(this Node node, string name) => new(name, node);

    public static bool IsUnder(this Node node, Node above)
    {
        for (var at = node; at is not null; at = at.Parent!)
            if (at == above)
                return true;
        return false;
    }

    /// <summary>From a point of the screen to the object's own space, as the camera that shows it sees it.</summary>
    public static Vector2 ScreenToLocal(this Node node, Vector2 screen) =>
        node.WorldToLocal(Camera.Of(node)?.ScreenToWorld(screen) ?? screen);

    public static Vector2 LocalToScreen(this Node node, Vector2 local) =>
        Camera.Of(node)?.WorldToScreen(new Vector3(node.LocalToWorld(local), 0)) ?? node.LocalToWorld(local);

    public static void SetScale(this Node node, float scale) => node.Scale = new Vector2(scale, scale);

    public static void Move(this Node node, float x, float y) => node.Position = new Vector3(x, y, node.Position.Z);

    /// <summary>The object's path from the top, for logs.</summary>
    public static string PathText(this Node node) =>
        node.Parent is null or { IsRoot: true } ? node.Name : node.Parent.PathText() + "/" + node.Name;
}
