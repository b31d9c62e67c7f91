using System.Xml.Linq;
using SkiaSharp;

namespace Dwellory.Content.Art;

/// <summary>
/// One of our SVG drawings, made ready to be drawn: a single part of it, states shown and hidden, colours swapped,
/// its slots filled with pictures. Point 0,0 is the anchor.
/// </summary>
sealed class Drawing
{
    static readonly XNamespace Svg = "http://www.w3.org/2000/svg";
    static readonly XName Image = Svg + "image", Group = Svg + "g";

    /// <summary>What lit windows, lamps, paper lanterns, flames and their glow are painted with, and nothing else.</summary>
    static readonly HashSet<string> Lights =
    [
        "#FFF3B0", "#FFE9A0", "#FFF0B8", "#FFF3A8", "#FFF6C0", "#F5702A", "#FFCE58", "#FFC860", "#F4FF8A",
    ];

    readonly XElement root;

    /// <summary>What the drawing may cover, seen from its anchor; y counts down.</summary>
    public SKRect Box { get; private set; }

    /// <summary>True for a part that was cut out around its own joint: it has no place in the whole drawing's box.</summary>
    public bool IsLoosePart { get; private set; }

    /// <summary>How a part that was cut out turns when it is seen from the side.</summary>
    public string Form { get; private set; } = SideView.UsualForm;

    public Drawing(string file)
    {
        root = ContentXml.Load(file);
        var view = Numbers(root.Need("viewBox"));
        Box = SKRect.Create(view[0], view[1], view[2], view[3]);
    }

    /// <summary>Adds what the drawing names and doesn't define: light, surfaces and things that it shares with others.</summary>
    public void Borrow(Lazy<Drawing> shared)
    {
        var defined = root.Descendants().Select(IdOf).OfType<string>().ToHashSet();
        var borrowed = new XElement(Svg + "defs");
        var users = new Queue<XElement>([root]);
        while (users.TryDequeue(out var user))
            foreach (var name in user.DescendantsAndSelf().Attributes().Select(NameIn).OfType<string>().Where(defined.Add))
            {
                var lent = shared.Value.root.Descendants().FirstOrDefault(element => IdOf(element) == name)
                    ?? throw new PartMissingException($"The drawing names \"{name}\", which neither it nor the shared drawing defines.");
                users.Enqueue(lent);
                borrowed.Add(lent);
            }
        if (borrowed.HasElements)
            root.AddFirst(borrowed);
        RefuseHiddenColours();
    }

    /// <summary>A part that is named like a shared colour would take its place, and what it fills would stay clear.</summary>
    void RefuseHiddenColours()
    {
        var colours = root.Descendants().Attributes().Where(attribute => attribute.Value.StartsWith("url(")).Select(NameIn).ToHashSet();
        if (root.Descendants(Group).FirstOrDefault(part => colours.Contains(IdOf(part))) is { } part)
            throw part.Wrong($"The part \"{IdOf(part)}\" bears the name of a colour that the drawing uses.",
                "Give the part another name.");
    }

    static string? IdOf(XElement element) => (string?)element.Attribute("id");

    /// <summary>The id in "#id" of a use, or in a colour "url(#id)".</summary>
    static string? NameIn(XAttribute attribute) => attribute.Value switch
    {
        ['#', .. var name] when attribute.Name == "href" => name,
        ['u', 'r', 'l', '(', '#', .. var name, ')'] => name,
        _ => null,
    };

    /// <summary>The groups that can be drawn alone, shown and hidden.</summary>
    public IEnumerable<string> Parts => root.Elements(Group).Select(group => (string?)group.Attribute("id")).OfType<string>();

    /// <summary>The package's pictures that stand in the drawing.</summary>
    public IEnumerable<string> Emoji => root.Descendants(Image).Select(EmojiOf);

    static string EmojiOf(XElement image) => ((string)image.Attribute("href")!)["art:".Length..];

    /// <summary>Where pictures can stand, each with its foot and its size.</summary>
    public IReadOnlyList<(float X, float Y, float Size)> Slots =>
        [.. root.Words("data-slots").Select(slot => Numbers(slot) is [var x, var y, var size] ? (x, y, size) : default)];

    /// <summary>Keeps one part. One with a joint is turned upright and drawn around it.</summary>
    public void Keep(string part)
    {
        var kept = Find(part);
        root.Elements().Where(element => element.Name != Svg + "defs" && element != kept).Remove();
        kept.SetAttributeValue("display", null);
        Form = (string?)kept.Attribute("data-round") ?? Form;
        if (kept.Attribute("transform") is not { } joint)
            return;
        joint.Remove();
        IsLoosePart = true;
        var reach = Math.Max(Box.Width, Box.Height);
        Box = new SKRect(-reach, -reach, reach, reach);
    }

    public void Show(string part) => Find(part).SetAttributeValue("display", null);

    public void Hide(string part) => Find(part).SetAttributeValue("display", "none");

    public IReadOnlySet<string> Colours => root.Descendants().Attributes().Select(static attribute => attribute.Value)
        .Where(static value => value.StartsWith('#')).ToHashSet(StringComparer.OrdinalIgnoreCase);

    public void Swap(IReadOnlyDictionary<string, string> colours)
    {
        foreach (var attribute in root.Descendants().Attributes())
            if (colours.TryGetValue(attribute.Value, out var colour))
                attribute.Value = colour;
    }

    /// <summary>
    /// Turns all black but what gives light by itself: whatever is filled with a gradient in which one of those colours stands,
    /// and the plain colours in a group with data-light="true".
    /// </summary>
    public void KeepLights()
    {
        foreach (var attribute in root.Descendants().Where(element => !element.AncestorsAndSelf().Any(IsLight)).Attributes())
            if (attribute.Name == "stop-color" || attribute.Name.LocalName is "fill" or "stroke" && attribute.Value[0] == '#')
                attribute.Value = "#000000";
    }

    static bool IsLight(XElement element) => element.Attribute("data-light") is not null || IdOf(element)?.EndsWith("-flame") == true
        || element.Elements().Any(stop => (string?)stop.Attribute("stop-color") is { } shade && Lights.Contains(shade));

    /// <summary>
    /// Stands pictures on the drawing's slots, from back to front, beginning again when there are more slots than
    /// pictures. "-" leaves a slot empty.
    /// </summary>
    public void Fill(IReadOnlyList<string> emoji, Func<string, float> footOf)
    {
        var place = root.Elements(Group).FirstOrDefault(group => (string?)group.Attribute("id") == "slots");
        if (place is null)
            root.Add(place = new XElement(Group));
        foreach (var (index, (x, y, size)) in Slots.Index())
        {
            var picture = emoji[index % emoji.Count];
            if (picture == "-")
                continue;
            var frame = SKRect.Create(x - size / 2, y - size * footOf(picture), size, size);
            place.Add(new XElement(Image,
                new XAttribute("href", "art:" + picture),
                new XAttribute("x", frame.Left), new XAttribute("y", frame.Top),
                new XAttribute("width", size), new XAttribute("height", size)));
            Box = SKRect.Union(Box, frame);
        }
    }

    /// <summary>Puts the package's pictures in. <paramref name="load"/> gets the emoji and its size in drawing units.</summary>
    public void Embed(Func<string, SKSize, string> load)
    {
        foreach (var image in root.Descendants(Image))
        {
            var size = new SKSize((float)image.Attribute("width")!, (float)image.Attribute("height")!);
            image.SetAttributeValue("href", load(EmojiOf(image), size));
        }
    }

    /// <summary>The text to draw; its upper left corner is that of <see cref="Box"/>.</summary>
    public string ToSvg()
    {
        root.SetAttributeValue("viewBox", $"{Box.Left} {Box.Top} {Box.Width} {Box.Height}");
        root.SetAttributeValue("width", Box.Width);
        root.SetAttributeValue("height", Box.Height);
        return root.ToString(SaveOptions.DisableFormatting);
    }

    XElement Find(string part) =>
        root.Descendants(Group).FirstOrDefault(group => (string?)group.Attribute("id") == part)
        ?? throw new PartMissingException($"The drawing has no part \"{part}\". It has: {string.Join(", ", Parts)}.");

    static float[] Numbers(string text) =>
        [.. text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries).Select(number => float.Parse(number))];
}

sealed class PartMissingException(string message) : Exception(message);
