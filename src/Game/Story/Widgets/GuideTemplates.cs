using System.Numerics;

namespace Dwellory;

/// <summary>What the guide widgets share.</summary>
static class GuideTemplates
{
    /// <summary>Makes a built-in template. A missing one is logged and stands empty.</summary>
    public static Node Create(string path, Node parent)
    {
        if (BuiltInResources.Load<Template>("Export/" + path) is { } template)
            return template.Create(parent);
        Log.Error($"The built-in template '{path}' is missing.");
        return parent.AddChild(path);
    }

    /// <param name="findParts">Runs at once: a component under a hidden parent is created only when that shows.</param>
    public static T Create<T>(string path, Node parent, Action<T> findParts) where T : Component, new()
    {
        var widget = Create(path, parent).Add<T>();
        findParts(widget);
        return widget;
    }

    public static void PlaceRing(Node ring, Vector2 center, float radius)
    {
        var size = ring.WithRect().Size;
        ring.Move(center.X, center.Y);
        ring.SetScale(radius / (0.5f * MathF.Min(size.X, size.Y)));
    }
}
