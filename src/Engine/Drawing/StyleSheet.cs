using System.Xml;
using System.Xml.Linq;

namespace Dwellory.Engine;

/// <summary>
/// The looks that templates refer to by name, read from an XML text:
/// <code>
/// &lt;Styles&gt;
///   &lt;Color name="cream" value="#FFFDF6 #FFF1D6"/&gt;
///   &lt;Text name="title" size="42" weight="700" color="white" outline="#3B1839"/&gt;
///   &lt;Panel name="card" edge="#DDAE6C"&gt;&lt;Layer radius="32" fill="cream" lip="7 $edge"/&gt;&lt;/Panel&gt;
///   &lt;Panel name="card.red" like="card" edge="#A82A2E"/&gt;
/// &lt;/Styles&gt;
/// </code>
/// A colour is "#RRGGBB" or a name from the sheet, and "42%" after it makes it that opaque. "like" takes over another
/// style; its own attributes then stand for the "$names" in the layers.
/// </summary>
public sealed class StyleSheet
{
    readonly Dictionary<string, PanelStyle> panels = [];
    readonly Dictionary<string, TextStyle> texts = [];
    readonly Dictionary<string, ParticleStyle> particles = [];

    public IReadOnlyDictionary<string, PanelStyle> Panels => panels;
    public IReadOnlyDictionary<string, TextStyle> Texts => texts;
    public IReadOnlyDictionary<string, ParticleStyle> Particles => particles;

    /// <exception cref="FormatException">The text is no style sheet; the message names the line.</exception>
    public static StyleSheet Parse(string xml)
    {
        var sheet = new StyleSheet();
        XElement root;
        try
        {
            root = XDocument.Parse(xml, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException error)
        {
            throw new FormatException($"Line {error.LineNumber}: {error.Message}");
        }
        var colors = root.Elements("Color")
            .ToDictionary(color => (string?)color.Attribute("name") ?? "", color => (string?)color.Attribute("value") ?? "");
        foreach (var element in root.Elements())
        {
            var name = (string?)element.Attribute("name") ?? throw Wrong(element, "has no name");
            switch (element.Name.LocalName)
            {
                case "Color":
                    break;
                case "Text":
                    sheet.texts[name] = TextStyle.Parse(new StyleValues(colors, Lineage(root, element)));
                    break;
                case "Panel":
                    sheet.panels[name] = PanelStyle.Parse(name, colors, Lineage(root, element));
                    break;
                case "Particles":
                    sheet.particles[name] = ParticleStyle.Parse(new StyleValues(colors, Lineage(root, element)));
                    break;
                default:
                    throw Wrong(element, "is none of Color, Text, Panel and Particles");
            }
        }
        return sheet;
    }

    /// <summary>The panel style of a name; for an unknown one a placeholder that is easy to see.</summary>
    public PanelStyle Panel(string name) => Find(panels, name, "panel", PanelStyle.Missing);

    public TextStyle Text(string name) => Find(texts, name, "text", TextStyle.Default);

    public ParticleStyle Particle(string name) => Find(particles, name, "particle", ParticleStyle.None);

    static T Find<T>(Dictionary<string, T> styles, string name, string kind, T otherwise)
    {
        if (styles.TryGetValue(name, out var style))
            return style;
        Log.Once($"There is no {kind} style '{name}'.");
        return otherwise;
    }

    /// <summary>A style with those it is like, the first ancestor first.</summary>
    static List<XElement> Lineage(XElement root, XElement element)
    {
        var line = new List<XElement> { element };
        while ((string?)line[0].Attribute("like") is { } model)
        {
            var parent = root.Elements(element.Name).FirstOrDefault(other => (string?)other.Attribute("name") == model);
            if (parent is null || line.Contains(parent))
                throw Wrong(element, $"can't be like '{model}'");
            line.Insert(0, parent);
        }
        return line;
    }

    internal static FormatException Wrong(XElement element, string what) =>
        new($"Line {((IXmlLineInfo)element).LineNumber}: <{element.Name} name=\"{(string?)element.Attribute("name")}\"> {what}.");
}

/// <summary>The attributes of a style and of those it is like; later elements win.</summary>
sealed class StyleValues(IReadOnlyDictionary<string, string> colors, params IReadOnlyList<XElement> elements)
{
    /// <summary>The same values, which an element's own attributes may name as "$name".</summary>
    public StyleValues For(XElement layer) => new(colors, layer) { names = this };

    StyleValues? names;

    public bool Has(string attribute) => Text(attribute) is not (null or "" or "none");

    public string? Text(string attribute)
    {
        for (var i = elements.Count - 1; i >= 0; i--)
            if ((string?)elements[i].Attribute(attribute) is { } text)
                return text;
        return null;
    }

    public float Number(string attribute, float otherwise = 0) => Words(attribute) is [var word, ..] ? ParseNumber(word) : otherwise;

    /// <summary>The numbers at the beginning of an attribute.</summary>
    public float[] Numbers(string attribute) => [.. Words(attribute).TakeWhile(IsNumber).Select(ParseNumber)];

    /// <summary>The colours in an attribute, after its numbers.</summary>
    public Color[] Colors(string attribute)
    {
        var found = new List<Color>();
        foreach (var word in Words(attribute).SkipWhile(IsNumber))
            if (word.EndsWith('%') && found.Count > 0)
                found[^1] = found[^1].WithAlpha(ParseNumber(word));
            else if (Color.TryParse(word, out var color))
                found.Add(color);
            else
                throw StyleSheet.Wrong(elements[^1], $"has the unknown colour '{word}' in {attribute}");
        return [.. found];
    }

    public Color FirstColor(string attribute, Color otherwise) => Colors(attribute) is [var color, ..] ? color : otherwise;

    IEnumerable<string> Expand(string word) =>
        word.StartsWith('$') ? Split(names?.Text(word[1..])).SelectMany(Expand)
        : colors.TryGetValue(word, out var value) ? Split(value).SelectMany(Expand)
        : [word];

    List<string> Words(string attribute) => [.. Split(Text(attribute)).SelectMany(Expand)];

    static string[] Split(string? text) => (text ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);

    static bool IsNumber(string word) => char.IsAsciiDigit(word[0]) || word[0] is '-' or '.';

    float ParseNumber(string word)
    {
        var isShare = word.EndsWith('%');
        if (!float.TryParse(isShare ? word[..^1] : word, out var number))
            throw StyleSheet.Wrong(elements[^1], $"has '{word}' where a number belongs");
        return isShare ? number / 100 : number;
    }
}
