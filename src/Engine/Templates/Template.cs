namespace Dwellory.Engine;

/// <summary>An object with all its parts as the content build has compiled it, ready to be made any number of times.</summary>
public sealed class Template(TemplateNode root)
{
    readonly bool hasLayouts = root.HasLayout;

    /// <summary>The last part of the template's path; objects made from it bear it.</summary>
    public string Name => Root.Name;

    public TemplateNode Root { get; } = root;

    /// <summary>
    /// Makes the object and hangs it under a parent. It comes alive when all of it stands, so its components find
    /// their children.
    /// </summary>
    /// <param name="sample">Also makes what only fills lists in a picture of the template, which in the game is filled by code.</param>
    public Node Create(Node? parent = null, bool sample = false)
    {
        var node = Root.Create(null, sample);
        if (parent is not null)
            node.SetParent(parent, keepWorldPlace: false);
        if (hasLayouts)
            node.LayoutNow();
        return node;
    }

    /// <summary>Makes the object of a resource path. One that is missing gives an empty object that is easy to see.</summary>
    public static Node Create(string path, Node? parent = null) =>
        Find(path) is { } template ? template.Create(parent) : CreateMissing(path, parent);

    /// <summary>The template of a resource path, or null with a line in the log.</summary>
    public static Template? Find(string path)
    {
        if (Stage.Assets.Load<Template>(path) is { } template)
            return template;
        Log.Once($"The template '{path}' is missing.");
        return null;
    }

    static Node CreateMissing(string path, Node? parent)
    {
        var node = new Node(path[(path.LastIndexOf('/') + 1)..], parent);
        node.WithRect().Size = new(200, 100);
        node.Add<Panel>().Style = "missing";
        return node;
    }
}

/// <summary>One object of a template: its kind, its settings and what stands in it.</summary>
/// <param name="Samples">
/// How many times the object is made in a picture of the template; in the game it is not made. 0 for an ordinary object.
/// </param>
public sealed record TemplateNode(
    TemplateKind Kind, string Name, IReadOnlyList<TemplateSetting> Settings, IReadOnlyList<TemplateNode> Children, int Samples = 0)
{
    internal bool HasLayout =>
        Kind.IsLayout || Settings.Any(setting => setting.Word.Name == "fit") || Children.Any(child => child.HasLayout);

    internal Node Create(Node? parent, bool sample)
    {
        var node = new Node(Name, parent) { MadeFrom = this };
        Kind.Dress(node);
        foreach (var setting in Settings)
            setting.Word.Apply(node, setting);
        foreach (var child in Children)
            for (var i = child.Samples; i > 0 && sample || i == 0 && child.Samples == 0; i--)
                child.Create(node, sample);
        foreach (var setting in Settings)
            setting.Word.Finish?.Invoke(node, setting);
        return node;
    }
}

/// <summary>An attribute with its value: numbers, or a text.</summary>
public sealed record TemplateSetting(TemplateWord Word, float[] Numbers, string Text = "")
{
    internal float Number => Numbers[0];
    internal bool Flag => Numbers[0] != 0;
    internal System.Numerics.Vector2 Vector => new(Numbers[0], Numbers[^1]);
    internal Color Color => new(Numbers[0], Numbers[1], Numbers[2], Numbers[3]);
}
