using System.Xml.Linq;
using Dwellory.Content.Tables;
using Dwellory.Content.Templates;

namespace Dwellory.Content.Kitchens;

/// <summary>
/// The node tree of one kitchen. Each thing is a part of "templates/parts/kitchen", which gets the sprites that the
/// tables name; the nodes around it are those that the game looks for.
/// </summary>
sealed class KitchenPicture(int map, TableSources tables, TemplateSources parts, Vocabulary words)
{
    const int TopLevel = 2;

    /// <summary>What stands higher than the ledge is behind the customers.</summary>
    const float Ledge = -18;

    readonly string atlas = $"Map{map}GameAtlas";
    readonly Menu menu = new(map, tables);

    /// <summary>A thing of the kitchen, how high it stands and where it feels taps.</summary>
    sealed record Thing(XElement Picture, float Height, XElement? Tap);

    /// <summary>The kitchen itself, and a picture for each kind of food.</summary>
    public IEnumerable<(string Name, XElement Xml)> Draw()
    {
        foreach (var food in menu.Foods)
        {
            // A drink's "sprite" is only the beginning of the names that its machine shows.
            var alone = food.Kind == "drink" ? "" : food.Line.Optional("sprite");
            foreach (var sprite in food.Line.Parts("served").Append(alone).Where(static name => name != ""))
                words.FindSprite($"{atlas}#{sprite}", food.Line.Wrong);
        }
        yield return ($"map{map}", DrawKitchen());
        foreach (var picture in menu.Foods.Where(food => food.IsWish || food.IsOnPlate).GroupBy(food => food.Line.Text("picture")))
            yield return picture.Key != "" ? (picture.Key, DrawWish(picture))
                : throw picture.First().Line.Wrong($"\"{picture.First().Name}\" has no picture.",
                    "Name one under \"picture\"; dishes with a part in common share it.");
        yield return ($"AnimatorPrewarmPoolMap{map}", DrawAllFood());
    }

    /// <summary>
    /// All food at once, shown for a moment behind the closed curtains, so that nothing stutters when it is first served.
    /// </summary>
    XElement DrawAllFood() =>
        new("Node", new XAttribute("alpha", "0.01"), menu.Foods.SelectMany(food => food.Line.Parts("served")).Distinct()
            .Select(sprite => new XElement("Sprite", new XAttribute("name", sprite), new XAttribute("sprite", $"{atlas}#{sprite}"))));

    XElement DrawKitchen()
    {
        List<Thing> things =
        [
            .. tables.Rows($"furnishing {map}").Select(row => Place(row, Use(row, row.Text("node")), canTap: false)),
            .. tables.Rows($"machine {map}").Select(row => Place(row, DrawMachine(row), canTap: true)),
            .. tables.Rows($"place {map}").Select(row => Place(row, DrawPlace(row), canTap: true)),
            .. Utensil.Of(map, tables).Select(PlaceUtensil),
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
        var supplies = row.Numbers("cooks").ConvertAll(id => menu.Find(id, row));
        var (done, burnt) = menu.Cook(supplies[0]);
        var looks = new List<XElement> { new("Node", new XAttribute("name", "Normal"), Levels("")) };
        if (PartOf(row).Attribute("super") is not null)
            looks.Add(new XElement("Node", new XAttribute("name", "Ultra"), new XAttribute("active", "false"), Levels("true")));
        return new XElement("Node", new XAttribute("name", row.Text("node")), looks);

        IEnumerable<XElement> Levels(string super) => Enumerable.Range(0, TopLevel + 1).Select(level => Draw(level, super));

        XElement Draw(int level, string super)
        {
            var isOven = done.Kind == "baked";
            var machine = Use(row, $"Level{level}", ("level", $"{level}"), ("super", super), ("tapped", row.Optional("tapped")),
                ("utensil", Utensil.Of(map, tables, row)?.Clips ?? ""), ("raw", isOven ? "" : SpriteOf(supplies[0])), ("done", isOven ? "" : SpriteOf(done)),
                ("burnt", burnt is null ? "" : SpriteOf(burnt)));
            // An oven shows whichever parts went in.
            foreach (var part in menu.PartsOf(supplies))
                machine.Add(InSlot("unbaked", DrawPart(part, isUnbaked: true)), InSlot("baking", DrawPart(part)),
                    InSlot("baked", DrawPart(part)));
            return machine;
        }
    }

    /// <summary>What goes from machine to machine lies over all of them.</summary>
    Thing PlaceUtensil(Utensil utensil)
    {
        var thing = Place(utensil.Line, Use(utensil.Line, utensil.Node, ("clips", utensil.Clips)), canTap: false);
        var machines = tables.Rows($"machine {map}").Where(row => utensil.Machines.Contains(row.Number("place"))).ToList();
        if (machines.Count < Math.Max(1, utensil.Machines.Count))
            throw utensil.Line.Wrong("One of its machines isn't there.", $"Write places of [machine {map}].");
        if (Utensil.Of(map, tables).Any(other => other.Line != utensil.Line
            && (other.Node == utensil.Node || other.Machines.Intersect(utensil.Machines).Any())))
            throw utensil.Line.Wrong("Another utensil has the same look or one of these machines.", "Join the two lines, or give each its own.");
        return utensil.Moves ? thing with { Height = machines.Min(row => PlaceOf(row)[1]) } : thing;
    }

    XElement DrawPlace(TextRow row)
    {
        var picture = Use(row, "Level0");
        if (row.Text("holds") == "plate")
        {
            var dishes = menu.DishesOn(row);
            picture.Add(menu.PartsOf(dishes).Select(part => DrawPart(part, isUnbaked: dishes[0].Kind == "unbaked")));
        }
        else if (menu.Find(row.Number("holds"), row) is { Kind: "drink" or "cooked" } food)
            picture.Add(DrawLevels(ServedOf(food)));
        return new XElement("Node", new XAttribute("name", row.Text("node")), picture);
    }

    XElement DrawWish(IGrouping<string, Food> picture) => new("Wish", new XAttribute("atlas", atlas),
        picture.FirstOrDefault(food => food.Kind == "drink") is { } drink
            // A drink is drawn small enough for its machine, and needs no room for a plate.
            ? (object[])[new XAttribute("zoom", "1.05"), new XAttribute("lift", "-24"), DrawLevels(ServedOf(drink))]
            : menu.PartsOf(picture).Select(part => DrawPart(part)));

    XElement DrawPart(Food part, bool isUnbaked = false) =>
        new("Node", new XAttribute("name", part.Node), DrawLevels(isUnbaked ? [SpriteOf(part)] : ServedOf(part)));

    IEnumerable<XElement> DrawLevels(List<string> sprites) => Enumerable.Range(0, TopLevel + 1).Select(level => new XElement("Sprite",
        new XAttribute("name", $"Level{level}"), new XAttribute("sprite", $"{atlas}#{sprites[Math.Min(level, sprites.Count - 1)]}")));

    static string SpriteOf(Food food) => food.Line.Optional("sprite") is { Length: > 0 } sprite ? sprite
        : throw food.Line.Wrong($"\"{food.Name}\" is cooked, but has no picture for it.", "Name its sprite under \"sprite\".");

    static List<string> ServedOf(Food food) => food.Line.Parts("served").ToList() is { Count: 1 or TopLevel + 1 } sprites ? sprites
        : throw food.Line.Wrong($"\"{food.Name}\" is served, but has no picture for it.",
            "Name its sprite under \"served\", or one for each of its three levels.");

    static XElement InSlot(string slot, XElement element)
    {
        element.SetAttributeValue("slot", slot);
        return element;
    }

    /// <summary>The use of the part that a line names, with all that the part asks for.</summary>
    XElement Use(TextRow row, string name, params (string, string)[] values)
    {
        var part = PartOf(row);
        var kind = row.Text("look").Split(' ').Skip(1).FirstOrDefault("");
        return new XElement(row.Text("look").Split(' ')[0], new XAttribute("name", name),
            values.Append(("atlas", atlas)).Append(("kind", kind)).Where(value => part.Attribute(value.Item1) is not null)
                .Select(value => new XAttribute(value.Item1, value.Item2)));
    }

    XElement PartOf(TextRow row) => parts.FindPart(row.Text("look").Split(' ')[0])
        ?? throw row.Wrong($"There is no look \"{row.Text("look")}\".", "Choose a file of content/templates/parts/kitchen, or write one.");

    Thing Place(TextRow row, XElement picture, bool canTap)
    {
        var at = PlaceOf(row);
        if (canTap && at[1] > Ledge)
            throw row.Wrong($"\"{row.Text("at")}\" lies above the worktop, where the guests stand.", "Is a minus missing?");
        var size = at.ElementAtOrDefault(2) is > 0 and var given ? given : 1;
        Put(picture, at[0], at[1]);
        picture.SetAttributeValue("scale", Text(size));
        return new Thing(picture, at[1], canTap ? TapOf(row, at[0], at[1], size) : null);
    }

    static float[] PlaceOf(TextRow row) => row.Text("at").Split(' ').Select(row.ToDecimal).ToArray() is { Length: 2 or 3 } at ? at
        : throw row.Wrong($"\"{row.Text("at")}\" is no place.",
            "Write how far to the right and up from the middle of the screen, such as \"-200 -150\".");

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
}
