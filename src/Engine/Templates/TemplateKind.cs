/*
 * Lists the kinds of object a template can hold and finds them by name. TemplateFile resolves a
 * stored kind name through Find; TemplateNode.Create then calls Dress on the bare node before it
 * applies any setting, so a kind's own words can count on its components being there. IsLayout
 * feeds TemplateNode.HasLayout, which makes Template.Create lay the new object out at once.
 */
namespace Dwellory.Engine;

/// <summary>
/// A kind of object that templates can hold: the components it has and the attributes it takes besides those that all take.
/// </summary>
/// <param name="Words">Its own attributes, separated by spaces.</param>
public sealed record TemplateKind(string Name, string Words, Action<Node> Dress, bool IsLayout = false)
{
    /// <summary>
    /// The space at the end keeps the words apart when a kind appends its own: Toggle gets "reach
    /// on", not "reachon".
    /// </summary>
    const string PressWords = "sound enabled reach ";

    public static readonly IReadOnlyList<TemplateKind> All =
    [
        new("Window", "", node => node.Add<Canvas>()),
        new("Node", "", _ => { }),
        new("Group", "", _ => { }),
        new("Sprite", "sprite color filled amount", node => node.Add<Image>()),
        new("Figure", "clips play loop skin speed", node => node.Add<Figure>()),
        new("Image", "sprite color filled amount stretch sliced", node => node.Add<Image>().KeepsShape = true),
        new("Particles", "effect", node => node.Add<Particles>()),
        new("Text", "text key look color font align height-align wrap shrink", node => node.Add<Label>()),
        new("Panel", "", _ => { }),
        new("Button", PressWords, node => node.Add<Button>()),
        new("Toggle", PressWords + "on", node => node.Add<Toggle>()),
        new("Touch", "reach shape", node => node.Add<TouchArea>()),
        new("Slider", "value", node => node.Add<Slider>()),
        new("Scroll", "across down panel", node => { node.Add<ScrollView>(); node.Add<Mask>(); }),
        new("Input", "limit", node => node.Add<InputField>()),
        new("Row", "gap padding content", node => node.Add<Row>(), IsLayout: true),
        new("Column", "gap padding content", node => node.Add<Column>(), IsLayout: true),
        new("Grid", "gap padding content columns", node => node.Add<Grid>(), IsLayout: true),
    ];

    /// <summary>
    /// Must stand below All, because static fields are set from top to bottom. Two kinds of the
    /// same name would make ToDictionary throw.
    /// </summary>
    static readonly Dictionary<string, TemplateKind> byName = All.ToDictionary(kind => kind.Name);

    /// <summary>
    /// Empty entries are dropped, so the space that ends PressWords adds no blank word to Button.
    /// </summary>
    readonly HashSet<string> own = [.. Words.Split(' ', StringSplitOptions.RemoveEmptyEntries)];

    public static TemplateKind? Find(string name) => byName.GetValueOrDefault(name);

    public bool Takes(TemplateWord word) => word.IsCommon || own.Contains(word.Name);
}
