using System.Xml.Linq;
using Dwellory.Content.Tables;
using Dwellory.Content.Templates;

namespace Dwellory.Content.Kitchens;

/// <summary>
/// The node tree of one kitchen. Each thing is a part of "templates/parts/kitchen", which gets the sprites that the
/// tables name; the nodes around it are those that the game looks for.
/// </summary>
sealed class KitchenPicture(int map, TableSources tables, TemplateSources parts)
{
    const int TopLevel = 2;

    /// <summary>What stands higher than the ledge is behind the guests.</summary>
    const float Ledge = -18;

    readonly string atlas = $"Map{map}GameAtlas";
    readonly List<TextRow> foods = [.. tables.Rows($"food {map}")];

    /// <summary>A thing of the kitchen, how high it stands and where it feels taps.</summary>
    sealed record Thing(XElement Picture, float Height, XElement? Tap);

    /// <summary>The kitchen itself, and a picture for each kind of food.</summary>
    public IEnumerable<(string Name, XElement Xml)> Draw()
    {
        yield return ($"map{map}", DrawKitchen());
        foreach (var picture in foods.Select(food => food.Text("picture")).Where(name => name != "").Distinct())
            yield return (picture, DrawWish(picture));
        yield return ($"AnimatorPrewarmPoolMap{map}", DrawAllFood());
    }

    /// <summary>All food at once, shown for a moment behind the closed curtains, so that nothing stutters when it is first served.</summary>
    XElement DrawAllFood() => new("Node", new XAttribute("alpha", "0.01"), foods.SelectMany(food => food.Parts("served")).Distinct()
        .Select(sprite => new XElement("Sprite", new XAttribute("name", sprite), new XAttribute("sprite", $"{atlas}#{sprite}"))));

    XElement DrawKitchen()
    {
        List<Thing> things =
        [
            .. tables.Rows($"furnishing {map}").Select(row => Place(row, Use(row, row.Text("node")), canTap: false)),
            .. tables.Rows($"machine {map}").Select(row => Place(row, DrawMachine(row), canTap: true)),
            .. tables.Rows($"place {map}").Select(row => Place(row, DrawPlace(row), canTap: true)),
        ];
        var kitchen = new XElement("Kitchen", new XAttribute("atlas", atlas));
        // Whatever stands lower is nearer, and lies over the rest.
        foreach (var thing in things.OrderByDescending(thing => thing.Height))
        {
            if (thing.Height > Ledge)
                thing.Picture.SetAttributeValue("slot", "backdrop");
            kitchen.Add(thing.Picture, thing.Tap);
        }
        return kitchen;
    }

    /// <summary>A machine has a picture for each of its levels, and once more as a super cook has it.</summary>
    XElement DrawMachine(TextRow row)
    {
        var raw = FoodOf(row, row.Numbers("cooks")[0]);
        var done = raw.Text("kind") == "drink" ? raw : Made("cooked", raw);
        var burnt = done == raw ? null : Made("burnt", done);
        var looks = new List<XElement> { new("Node", new XAttribute("name", "Normal"), Levels("")) };
        if (PartOf(row).Attribute("super") is not null)
            looks.Add(new XElement("Node", new XAttribute("name", "Ultra"), new XAttribute("active", "false"), Levels("true")));
        return new XElement("Node", new XAttribute("name", row.Text("node")), looks);

        IEnumerable<XElement> Levels(string super) => Enumerable.Range(0, TopLevel + 1).Select(level => Use(row, $"Level{level}",
            ("level", $"{level}"), ("super", super), ("raw", raw.Text("sprite")), ("done", done.Text("sprite")), ("burnt", burnt?.Text("sprite") ?? "")));
    }

    XElement DrawPlace(TextRow row)
    {
        var picture = Use(row, "Level0");
        if (row.Text("holds") == "plate")
            picture.Add(foods.Where(IsPart).Select(DrawPart));
        else if (FoodOf(row, row.Number("holds")) is var food && food.Text("kind") == "drink")
            picture.Add(DrawLevels(food));
        return new XElement("Node", new XAttribute("name", row.Text("node")), picture);
    }

    XElement DrawWish(string picture)
    {
        var ready = foods.Find(food => food.Text("kind") == "drink" && food.Text("picture") == picture);
        var inIt = foods.Where(food => food.Text("picture") == picture).SelectMany(food => food.Numbers("made of")).ToHashSet();
        return new XElement("Wish", new XAttribute("atlas", atlas),
            // A drink is drawn small enough for its machine, and needs no room for a plate.
            ready is null ? null : (XAttribute[])[new("zoom", "1.05"), new("lift", "-24")],
            ready is not null ? DrawLevels(ready) : foods.Where(food => IsPart(food) && inIt.Contains(food.Number("id"))).Select(DrawPart));
    }

    static bool IsPart(TextRow food) => KitchenTables.IsPart(food.Text("kind"));

    XElement DrawPart(TextRow food) => new("Node", new XAttribute("name", KitchenTables.NodeOf(food.Number("id"))), DrawLevels(food));

    IEnumerable<XElement> DrawLevels(TextRow food)
    {
        var sprites = food.Parts("served").ToList();
        if (sprites.Count is not (1 or TopLevel + 1))
            throw food.Wrong($"\"{food.Text("name")}\" is served, but has no picture for it.", "Name its sprite under \"served\", or one for each of its three levels.");
        return Enumerable.Range(0, TopLevel + 1).Select(level => new XElement("Sprite",
            new XAttribute("name", $"Level{level}"), new XAttribute("sprite", $"{atlas}#{sprites[Math.Min(level, sprites.Count - 1)]}")));
    }

    /// <summary>The use of the part that a line names, with all that the part asks for.</summary>
    XElement Use(TextRow row, string name, params (string, string)[] values)
    {
        var part = PartOf(row);
        var kind = row.Text("look").Split(' ').Skip(1).FirstOrDefault("");
        return new XElement(row.Text("look").Split(' ')[0], new XAttribute("name", name),
            values.Append(("atlas", atlas)).Append(("kind", kind)).Where(value => part.Attribute(value.Item1) is not null).Select(value => new XAttribute(value.Item1, value.Item2)));
    }

    XElement PartOf(TextRow row) => parts.FindPart(row.Text("look").Split(' ')[0])
        ?? throw row.Wrong($"There is no look \"{row.Text("look")}\".", "Choose a file of content/templates/parts/kitchen, or write one.");

    Thing Place(TextRow row, XElement picture, bool canTap)
    {
        var at = row.Text("at").Split(' ').Select(row.ToDecimal).ToArray();
        if (at.Length is not (2 or 3))
            throw row.Wrong($"\"{row.Text("at")}\" is no place.", "Write how far to the right and up from the middle of the screen, such as \"-200 -150\".");
        var size = at.ElementAtOrDefault(2) is > 0 and var given ? given : 1;
        Put(picture, at[0], at[1]);
        picture.SetAttributeValue("scale", Text(size));
        return new Thing(picture, at[1], canTap ? TapOf(row, at[0], at[1], size) : null);
    }

    /// <summary>A part tells how large it is for fingers: width, height, and how far the middle of that lies from its point.</summary>
    XElement TapOf(TextRow row, float x, float y, float size)
    {
        if (PartOf(row).Numbers("tap", 4) is not { } tap)
            throw row.Wrong($"The look \"{row.Text("look")}\" can't be tapped.", "Add tap=\"width height x y\" to its <Part>.");
        var area = new XElement("Group", new XAttribute("slot", "taps"), new XAttribute("name", row.Text("node")),
            new XAttribute("size", $"{Text(tap[0] * size)} {Text(tap[1] * size)}"));
        Put(area, x + tap[2] * size, y + tap[3] * size);
        return area;
    }

    static void Put(XElement element, float x, float y)
    {
        element.SetAttributeValue("x", Text(x));
        element.SetAttributeValue("y", Text(y));
    }

    static string Text(float number) => $"{number:0.##}";

    TextRow FoodOf(TextRow row, int id) => foods.Find(food => food.Number("id") == id)
        ?? throw row.Wrong($"There is no food {id}.", $"Correct it, or add it to [food {map}].");

    TextRow Made(string kind, TextRow from) => foods.Find(food => food.Text("kind") == kind && food.Numbers("made of").Contains(from.Number("id")))
        ?? throw from.Wrong($"Nothing says what \"{from.Text("name")}\" becomes when it is {kind}.", $"Add a {kind} food that is made of {from.Key}.");
}
