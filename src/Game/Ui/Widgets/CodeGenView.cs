namespace Dwellory;

/// <summary>A piece of a window that several windows show: it finds its controls below an object.</summary>
[NotUsed]
public abstract class CodeGenView
{
    public Node Root { get; private set; } = null!;

    /// <param name="resetPosition">Puts the object at its parent's own place.</param>
    public void FindChildren(Node root, bool resetPosition)
    {
        Root = root;
        if (resetPosition)
            root.Position = default;
        Bind();
    }

    protected abstract void Bind();
}
