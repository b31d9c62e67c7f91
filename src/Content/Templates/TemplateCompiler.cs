/*
 * Reads a template from the root down, gathers each object in a Draft that hangs on the Draft of
 * its parent, and finishes the tree at the end. Read sorts out conditions, slots and repeats;
 * ReadOnce fills in values, then ReadObject takes the kinds that the engine knows and ReadPart the
 * rest. Both lead back to Read, one level deeper. A Scope carries the values of the part at hand,
 * an Around what the parent says about its children. In ReadObject the order of steps counts,
 * since early ones rewrite the attributes that later ones check.
 */
using System.Xml.Linq;
using Dwellory.Engine;

namespace Dwellory.Content.Templates;

/// <summary>
/// Turns the XML of a template into what the engine reads. Elements that the engine doesn't know are parts: files in
/// "templates/parts" that are put in their place.
/// </summary>
sealed class TemplateCompiler(TemplateSources sources, Vocabulary words, InlineArt art)
{
    /// <summary>
    /// Child objects, roots of parts and contents of slots each count as one level. The outermost
    /// element is at 0, so level 41 is refused.
    /// </summary>
    const int MaxDepth = 40;

    /// <summary>
    /// These steer the compiler and are no settings; ReadObject skips them, or Set would refuse
    /// them as unknown.
    /// </summary>
    static readonly string[] Directions = ["if", "slot", "sample", "repeat", "name", "builtin", "drawing"];
    static readonly string[] Edges = ["left", "right", "top", "bottom"];

    /// <summary>What the objects around an element say about it.</summary>
    readonly record struct Around(bool IsArranged = false, bool IsFace = false, string? Look = null, bool IsOffCentre = false);

    public TemplateNode Compile(string name, XElement root)
    {
        // A nameless group stands in as parent, so the root takes the same path as any element.
        // Its children are counted afterwards, because "if" or "repeat" on the root can leave none
        // or several.
        var stage = new Draft("Group", "");
        Read(root, Scope.Empty, [], stage, default, 0);
        return stage.Children switch
        {
            [var one] => one.Finish() with { Name = name },
            _ => throw root.Wrong("A template is one object.", "Put everything into one element."),
        };
    }

    /// <summary>Reads an element and adds what it stands for to an object.</summary>
    /// <param name="given">Attributes that the use of a part hands to its outermost element.</param>
    void Read(XElement element, Scope scope, Dictionary<string, string> given, Draft parent, Around around, int depth)
    {
        if (depth > MaxDepth)
            throw element.Wrong("Parts hold each other without end.", "Take one out of the other.");
        // The condition is judged once, before the element's own repeat has set "$n".
        if (!scope.Allows(element))
            return;
        if (element.Name.LocalName == "Slot")
        {
            ReadSlot(element, scope, parent, around, depth);
            return;
        }
        foreach (var number in Repeats(element, scope))
            ReadOnce(element, number is { } n ? scope.With("n", n.ToString()) : scope, given, parent, around, depth);
    }

    void ReadOnce(XElement element, Scope scope, Dictionary<string, string> given, Draft parent, Around around, int depth)
    {
        var attributes = element.Attributes()
            .ToDictionary(attribute => attribute.Name.LocalName, attribute => scope.Fill(element, attribute.Value));
        // Given values were already filled in the scope of the part's user, so they aren't filled
        // again. They win over what the part's own root says.
        foreach (var (name, value) in given)
            Override(attributes, name, value);
        if (TemplateKind.Find(element.Name.LocalName) is { } kind)
            ReadObject(element, kind, attributes, scope, parent, around, depth);
        else
            ReadPart(element, attributes, scope, parent, around, depth);
    }

    /// <summary>A new place takes the place of the whole old one: an old "left" must not pull at a new "right".</summary>
    static void Override(Dictionary<string, string> attributes, string name, string value)
    {
        // A new anchor or inset removes the four edges and the other of the two. A new edge
        // removes anchor and inset but no other edge, so a "left" and a "right" handed over
        // together both stay.
        if (name is "anchor" or "inset" || Edges.Contains(name))
            foreach (var old in Edges.Append("anchor").Append("inset")
                .Where(old => old != name && !(Edges.Contains(old) && Edges.Contains(name))))
                attributes.Remove(old);
        attributes[name] = value;
    }

    void ReadPart(XElement usage, Dictionary<string, string> attributes, Scope scope, Draft parent, Around around, int depth)
    {
        var part = sources.FindPart(usage.Name.LocalName)
            ?? throw usage.Wrong(
                $"<{usage.Name}> is unknown.",
                $"Elements are {string.Join(", ", TemplateKind.All.Select(known => known.Name))}; parts are {string.Join(", ", sources.PartNames)}.");
        // The attributes of <Part> are its parameters, and their values are the defaults.
        var values = part.Attributes().ToDictionary(parameter => parameter.Name.LocalName, parameter => parameter.Value);
        var rest = new Dictionary<string, string>();
        // With <Part caption="Hi">, a use with caption="Bye" left="10" changes the caption inside
        // the part, while "left" goes on to the root element. "if", "slot" and "repeat" concern
        // the use itself and end here, unless the part declares them.
        foreach (var (name, value) in attributes)
            if (values.ContainsKey(name))
                values[name] = value;
            else if (name is not ("if" or "slot" or "repeat"))
                rest[name] = value;
        if (part.Elements().Take(2).ToList() is not [var root])
            throw part.Wrong("A part is one object.", "Put everything into one element.");
        // A root without a name is called after the part's tag, unless the use gives a name of its
        // own.
        if (root.Attribute("name") is null)
            rest.TryAdd("name", usage.Name.LocalName);
        // The new scope remembers the use and the scope around it, which ReadSlot needs to find
        // and read the fillings.
        Read(root, new Scope(values, usage, scope), rest, parent, around, depth + 1);
    }

    void ReadSlot(XElement slot, Scope scope, Draft parent, Around around, int depth)
    {
        var name = (string?)slot.Attribute("name");
        // A slot without a name takes the children that have no "slot" attribute, since null
        // equals null here.
        var filling = scope.Usage?.Elements().Where(child => (string?)child.Attribute("slot") == name).ToList() ?? [];
        // Fillings were written by the part's user, so their values come from the outer scope; the
        // slot's own children are a fallback and belong to the part. The fallback depends on
        // whether fillings are written, not on whether their "if" lets them through.
        foreach (var child in filling.Count > 0 ? filling : slot.Elements())
            Read(child, filling.Count > 0 ? scope.Outer! : scope, [], parent, around, depth + 1);
    }

    void ReadObject(XElement element, TemplateKind kind, Dictionary<string, string> attributes, Scope scope, Draft parent,
        Around around, int depth)
    {
        // In name="a/b/ok" the object is called "ok", and "a" and "b" tell the parent where to add
        // it.
        var path = attributes.GetValueOrDefault("name", kind.Name).Split('/');
        var draft = new Draft(kind.Name, path[^1])
        {
            Samples =
            attributes.TryGetValue("sample", out var count) ? (int)Placement.ParseNumbers(element, "sample", count)[0] : 0
        };
        // This must come before the loop over the attributes: it takes "style" away from a text
        // and may add "shrink".
        if (kind.Name == "Text")
            ReadLook(element, attributes, draft, around);
        // A picture written in place of a sprite name becomes a sprite first, because Set checks
        // the name against the vocabulary.
        if (attributes.TryGetValue("sprite", out var sprite) && InlineArt.IsPicture(sprite))
            attributes["sprite"] = art.Take(element, sprite, attributes);
        // "UI_button_ok" moves from "text" to "key", where the vocabulary checks it; "Well done!"
        // has no underscore and stays a text.
        if (attributes.TryGetValue("text", out var text) && Vocabulary.IsKey(text) && attributes.Remove("text"))
            attributes["key"] = text;
        Place(element, kind, attributes, draft, around);
        // Whatever no step has claimed must be a word that this kind takes, so a misspelt
        // attribute is refused rather than ignored.
        foreach (var (name, value) in attributes)
            if (!Directions.Contains(name) && !Placement.Reads(name) && !InlineArt.Reads(name))
                Set(element, kind, draft, name, value);

        // Part "head" of "figures/ida.svg" asks for the sprite "ida-head", and Check puts the
        // atlas before it.
        if (attributes.TryGetValue("drawing", out var drawing))
            FigureDrawing.Build(sources.FindDrawing(element, drawing), draft,
                part => words.Check(element, "sprite", $"{Path.GetFileNameWithoutExtension(drawing)}-{part}"));

        var style = attributes.GetValueOrDefault("style");
        // Only the look is passed on to deeper levels; the other values hold for direct children
        // alone. A style changes the look only if a text style has the same name. Numbers five and
        // six of a place tell whether the object is off centre.
        var inside = new Around(
            IsArranged: kind.IsLayout,
            IsFace: kind.Name is "Button" or "Toggle",
            Look: style is not null && words.HasText(style) ? style : around.Look,
            IsOffCentre: draft.Settings.Any(setting => setting is { Word.Name: "place", Numbers: not [_, _, _, _, 0.5f, 0.5f, ..] }));
        foreach (var child in element.Elements())
            Read(child, scope, [], draft, inside, depth + 1);
        parent.Add(path[..^1], draft);
    }

    /// <summary>A text without a style of its own takes the one that belongs to the face on which it stands.</summary>
    void ReadLook(XElement element, Dictionary<string, string> attributes, Draft draft, Around around)
    {
        attributes.Remove("style", out var look);
        if (look is not null && !words.HasText(look))
            throw element.Wrong($"There is no text style \"{look}\".", $"Choose one of {words.TextStyles}, or add it to content/styles.");
        // The text's own style comes first, then the nearest one around it, then "body".
        draft.Set("look", look ?? around.Look ?? "body");
        // TryAdd lets a text on a button keep its own shrink="false".
        if (around is { IsFace: true, IsArranged: false })
            attributes.TryAdd("shrink", "true");
    }

    static void Place(XElement element, TemplateKind kind, Dictionary<string, string> attributes, Draft draft, Around around)
    {
        var placement = new Placement(element, attributes);
        // These kinds can do without a box: with no rectangle given, a point is enough.
        if (kind.Name is "Node" or "Sprite" or "Figure" or "Particles" && !placement.HasRectangle)
        {
            // Points are measured from the middle of the parent's box, wherever its pivot lies.
            var (x, y) = placement.Point;
            if (around.IsOffCentre)
                draft.Set("place", 0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 0.5f, x, y, 0, 0);
            else if ((x, y) != default)
                draft.Set("at", x, y);
            return;
        }
        // Only these kinds can take their size from what they hold; all others need one from the
        // template or from the usual sizes below.
        var canFit = kind.IsLayout || kind.Name is "Text" or "Image";
        var rest = kind.IsLayout || kind.Name == "Image" ? Rest.Fits : Rest.Fills;
        (float, float)? usual = kind.Name switch { "Button" => (220, 80), "Toggle" => (80, 80), "Input" => (400, 64), _ => null };
        if (around.IsFace && kind.Name == "Text" && !placement.HasRectangle)
            attributes["inset"] = "14 4";
        // A stretched button gets its size from its parent, so the usual 220 by 80 must not apply
        // to it.
        var (place, fit) = placement.Read((rest, rest), canFit, around.IsArranged, IsStretched(attributes) ? null : usual);
        // A positive fit asks for a size from the content, which this kind can't give.
        if (!canFit && (fit[0] > 0 || fit[1] > 0))
            throw element.Wrong($"<{kind.Name} name=\"{draft.Name}\"> has no size.",
                "Add size=\"width height\", or anchor=\"fill\" for a background.");
        draft.Set("place", place);
        if (kind.Name != "Image" && (fit[0] > 0 || fit[1] > 0))
            draft.Set("fit", fit);

        static bool IsStretched(Dictionary<string, string> attributes) =>
            attributes.ContainsKey("inset") || attributes.GetValueOrDefault("anchor")?.Contains("fill") == true;
    }

    void Set(XElement element, TemplateKind kind, Draft draft, string name, string value)
    {
        // Words for places are refused here although they exist, since Place alone sets them.
        if (TemplateWord.Find(name) is not { Value: not TemplateValue.Place } word || !kind.Takes(word))
            throw element.Wrong(
                $"<{kind.Name}> has no attribute \"{name}\".",
                $"It takes {string.Join(", ", TemplateWord.All.Where(kind.Takes).Select(known => known.Name).Except(["place", "at", "fit", "look"]))} and a place.");
        // Check may give back a longer name, such as "Clips/wave" for clips="wave", and that one
        // is stored.
        value = words.Check(element, name, value);
        draft.Settings.Add(word.Value switch
        {
            TemplateValue.Text => new TemplateSetting(word, [], value),
            TemplateValue.Flag => new TemplateSetting(word, [ParseFlag(element, name, value) ? 1 : 0]),
            TemplateValue.Color => new TemplateSetting(word, ParseColor(element, name, value)),
            _ => new TemplateSetting(word, ParseNumbers(element, word, value)),
        });
    }

    static float[] ParseNumbers(XElement element, TemplateWord word, string value)
    {
        var numbers = Placement.ParseNumbers(element, word.Name, value);
        // For sides, "8" becomes 8 8 8 8 and "14 4" becomes 14 4 14 4. A pair may stay a single
        // number.
        return (word.Value, numbers) switch
        {
            (TemplateValue.Number, [_]) or (TemplateValue.Pair, [_] or [_, _]) or (TemplateValue.Sides, [_, _, _, _]) => numbers,
            (TemplateValue.Sides, [var all]) => [all, all, all, all],
            (TemplateValue.Sides, [var across, var down]) => [across, down, across, down],
            _ => throw element.Wrong($"{word.Name}=\"{value}\" has the wrong number of numbers.", "See docs/templates.md."),
        };
    }

    static bool ParseFlag(XElement element, string name, string value) => value switch
    {
        "true" => true,
        "false" => false,
        _ => throw element.Wrong($"{name}=\"{value}\" is neither true nor false.", "Write one of them."),
    };

    static float[] ParseColor(XElement element, string name, string value) =>
        Color.TryParse(value, out var color)
            ? [color.R, color.G, color.B, color.A]
            : throw element.Wrong($"{name}=\"{value}\" is no colour.", "Write #RRGGBB or #RRGGBBAA.");

    /// <summary>The numbers that "$n" stands for: repeat="3" gives 1 2 3, repeat="0-5" gives 0 to 5.</summary>
    static IEnumerable<int?> Repeats(XElement element, Scope scope)
    {
        // The single null means reading the element once, with the scope as it is.
        if ((string?)element.Attribute("repeat") is not { } text)
            return [null];
        var ends = scope.Fill(element, text).Split('-');
        // "3" has one end, so it starts at 1; "0-5" has two. "-3" splits into an empty first end
        // and is refused.
        if (ends.Length > 2 || !int.TryParse(ends[^1], out var last) || !int.TryParse(ends.Length == 2 ? ends[0] : "1", out var first))
            throw element.Wrong($"repeat=\"{text}\" can't be read.", "Write how often, or first-last such as \"0-5\".");
        // repeat="0" runs from 1 to 0 and gives nothing. Max keeps "5-3" from handing Range a
        // negative count, which would throw.
        return Enumerable.Range(first, Math.Max(0, last - first + 1)).Select(number => (int?)number);
    }
}
