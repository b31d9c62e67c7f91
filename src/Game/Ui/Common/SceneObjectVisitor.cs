namespace Dwellory;

/// <summary>Searches below an object, depth first; a missing object has nothing below it.</summary>
[NotUsed]
public static class SceneObjectVisitor
{
    public static Node? FindChild(Node? node, string name) => node?.FindDeep(name);

    public static Node? FindChildInCondition(Node? node, Func<Node, bool> condition) => node?.FindDeep(condition);

    public static void FindChildren(Node? node, string name, List<Node> found) =>
        FindChildrenInCondition(node, found, child => child.Name == name);

    public static void FindChildrenInCondition(Node? node, List<Node> found, Func<Node, bool> condition) =>
        VisitChildren(node, child =>
        {
            if (condition(child))
                found.Add(child);
        });

    /// <summary>The component of the first object below this one that has it.</summary>
    public static T? FindComponentInChildren<T>(Node? node) where T : class =>
        node?.FindDeep(static child => child.Get<T>() is not null)?.Get<T>();

    /// <summary>Calls the action on every object below this one, parents before their children.</summary>
    public static void VisitChildren(Node? node, Action<Node> action)
    {
        foreach (var child in node?.Children.ToArray() ?? [])
        {
            action(child);
            VisitChildren(child, action);
        }
    }

    public static void RemoveAllChildren(Node? node) => node?.DestroyChildren();
}

/// <summary>The same from a component of the object.</summary>
[NotUsed]
public static class ComponentVisitor
{
    public static Node? FindChild(Component? component, string name) => SceneObjectVisitor.FindChild(component?.Node, name);
    public static void FindChildren(Component? component, string name, List<Node> found) =>
        SceneObjectVisitor.FindChildren(component?.Node, name, found);
}
