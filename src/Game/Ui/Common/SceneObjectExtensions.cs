using System.Numerics;

namespace Dwellory;

/// <summary>Components of an object that may be missing.</summary>
[NotUsed]
public static class SceneObjectExtensions
{
    public static T? GetOrCreateComponent<T>(this Node? node) where T : Component, new() => node?.GetOrAdd<T>();
    public static T? SafeGetComponent<T>(this Node? node) where T : class => node?.Get<T>();
}

/// <summary>Other components of a component's object, if there is one.</summary>
[NotUsed]
public static class Component_Extension
{
    public static T? GetOrCreateComponent<T>(this Component? component) where T : Component, new() => component?.Node.GetOrAdd<T>();
    public static T? SafeGetComponent<T>(this Component? component) where T : class => component?.Node.Get<T>();
}

/// <summary>Other components of a component's object.</summary>
[NotUsed]
public static class ScriptComponentExtensions
{
    public static T AddComponent<T>(this Component component) where T : Component, new() => component.Node.Add<T>();
    public static T? GetComponent<T>(this Component component) where T : class => component.Node.Get<T>();
}

[NotUsed]
public static class SceneObjectHierarchy
{
    /// <summary>
    /// Hangs an object under another one: where it stands in the world, or at the parent's own place with
    /// <paramref name="resetMat"/>.
    /// </summary>
    public static void ChangeParent(this Node? node, Node parent, bool resetMat = false)
    {
        node?.SetParent(parent, keepWorldPlace: !resetMat);
        if (resetMat)
            node?.Reset();
    }

    public static void ChangeParent(this Node? node, Node parent, Vector3 localPosition)
    {
        if (node is null)
            return;
        node.SetParent(parent);
        node.Position = localPosition;
    }
}

[NotUsed]
public static class SceneObjectInstantiate
{
    /// <summary>Makes an object at the top of the scene.</summary>
    public static Node? Instantiate(this Template? template) => template?.Create(Stage.Root);

    public static Node? Instantiate(this Template? template, Vector3 position, float rotation)
    {
        if (template.Instantiate() is not { } node)
            return null;
        (node.Position, node.Rotation) = (position, rotation);
        return node;
    }
}

/// <summary>Notices of one object, if it has an <see cref="ObjectSubject"/>.</summary>
[NotUsed]
public static class SceneObjectSubjectExtensions
{
    public static bool Subscribe<T>(this Node? node, IEventHandler<T> handler) where T : Subject<T>, new() =>
        node?.Get<ObjectSubject>()?.Subscribe(handler) ?? false;

    public static bool Unsubscribe<T>(this Node? node, IEventHandler<T> handler) where T : Subject<T>, new() =>
        node?.Get<ObjectSubject>()?.Unsubscribe(handler) ?? false;

    /// <summary>A fresh notice to fill and trigger. Without subscribers it reaches nobody.</summary>
    public static T Notification<T>(this Node? node) where T : Subject<T>, new() =>
        node?.Get<ObjectSubject>()?.Notification<T>() ?? new T();
}
