namespace Dwellory;

/// <summary>
/// How windows and widgets get at the parts of their templates. A part that is missing is told and replaced by an empty one:
/// the window opens all the same.
/// </summary>
public static class Parts
{
    /// <summary>The object at a path below the owner; the empty path is the owner itself.</summary>
    public static Node Part(this Component owner, string path) => Part(owner.Node, path);

    /// <summary>The component of the object at a path.</summary>
    public static T Part<T>(this Component owner, string path) where T : Component, new() => Part<T>(owner.Node, path);

    /// <summary>Lets the button at a path call a handler, as long as the owner lives and the window around it takes taps.</summary>
    public static Button Bind(this Component owner, string path, Action handler) => owner.Bind(owner.Part<Button>(path), handler);

    /// <summary>The same for a button that is at hand.</summary>
    public static Button Bind(this Component owner, Button button, Action handler)
    {
        button.OnClick(owner, () =>
        {
            var window = owner as UIWindow ?? owner.Node.GetAbove<UIWindow>();
            if (window is null || window.TakesTaps && window.KeepsDeadline())
                handler();
        });
        return button;
    }

    /// <summary>
    /// Binds a button that takes a price, a boost or a video. It rests while that would change nothing, and a tap then says why.
    /// </summary>
    /// <param name="noNeed">Asks the rule that grants what is paid for.</param>
    public static Button Bind(this Component owner, string path, Action handler, Func<NoNeed?> noNeed)
    {
        var button = owner.Bind(path, () =>
        {
            // The answer may have changed since the button was drawn.
            if (noNeed() is { } reason)
                reason.Tell();
            else
                handler();
        });
        button.OnRefused(owner, () => noNeed()?.Tell());
        owner.Follow(() => button.Interactable = noNeed() is null);
        return button;
    }

    /// <summary>The objects at a path followed by 1, 2 and so on, until one is missing.</summary>
    public static List<Node> Numbered(this Node root, string path)
    {
        List<Node> found = [];
        while (root.Find(path + (found.Count + 1)) is { } next)
            found.Add(next);
        return found;
    }

    public static Node Part(this Node root, string path)
    {
        if (root.Find(path) is { } node)
            return node;
        Log.Error($"The template '{root.Name}' has no '{path}'.");
        var at = root;
        foreach (var name in path.Split('/'))
            at = at.Find(name) ?? at.AddChild(name);
        return at;
    }

    public static T Part<T>(this Node root, string path) where T : Component, new()
    {
        var node = root.Part(path);
        if (node.Get<T>() is { } part)
            return part;
        // The text of a label is the game's to set; a label itself is the template's.
        if (typeof(T) == typeof(LocalizeTextLabel) ? node.Get<Label>() is null : typeof(T).Assembly == typeof(Node).Assembly)
            Log.Error($"'{path}' of the template '{root.Name}' is no {typeof(T).Name}.");
        return node.Add<T>();
    }
}
