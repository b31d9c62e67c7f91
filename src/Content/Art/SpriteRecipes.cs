using System.Xml.Linq;

namespace Dwellory.Content.Art;

/// <summary>Reads the recipes of a file: what groups, parts and references to other recipes stand for.</summary>
static class SpriteRecipes
{
    public static IEnumerable<XElement> Read(ContentBuild build, string file) => Read(build, ContentXml.Load(build.File(file)));

    public static string NameOf(XElement recipe) =>
        (string?)recipe.Attribute("name") ?? Path.GetFileNameWithoutExtension(recipe.Need("svg"));

    /// <summary>Paints all recipes and reports those that can't be painted.</summary>
    public static IReadOnlyList<PaintedSprite> Paint(ContentBuild build, IEnumerable<XElement> recipes, bool onlyLights = false)
    {
        var painter = new SpritePainter(build, onlyLights);
        var sprites = new Dictionary<string, Func<PaintedSprite>>();
        foreach (var recipe in recipes)
            build.Try(() =>
            {
                var name = NameOf(recipe);
                if (!sprites.TryAdd(name, painter.Prepare(name, recipe)))
                    throw recipe.Wrong($"The atlas has two sprites \"{name}\".", "Rename or delete one.");
            });
        return [.. sprites.Values.AsParallel().AsOrdered().Select(paint => paint())];
    }

    /// <summary>
    /// Sprites in a "Group" take over what it says of all; "Parts" gives one for each part of a drawing, "Include" those of a
    /// file.
    /// </summary>
    public static IEnumerable<XElement> Read(ContentBuild build, XElement group)
    {
        foreach (var recipe in group.Elements())
        {
            TakeOver(recipe, group.Attributes());
            var sprites = recipe.Name.LocalName switch
            {
                "Group" => Read(build, recipe),
                "Include" => Read(build, recipe.Need("file")),
                "Parts" => TakeApart(build, recipe),
                "Sprite" => [Complete(build, recipe)],
                _ => throw recipe.Wrong($"<{recipe.Name}> is unknown.", "An atlas has <Sprite>, <Parts>, <Group> and <Include>."),
            };
            foreach (var sprite in sprites)
                yield return sprite;
        }
    }

    /// <summary>
    /// A sprite that is "like" another, such as "buildings/100#12000101", is painted like it but for what it says itself.
    /// </summary>
    public static XElement Complete(ContentBuild build, XElement recipe)
    {
        if (recipe.Attribute("like") is not { } like)
            return recipe;
        var place = like.Value.Split('#');
        var model = Read(build, place[0] + ".xml").FirstOrDefault(other => NameOf(other) == place[^1])
            ?? throw recipe.Wrong(
                $"There is no recipe \"{like.Value}\".", "Write a file and a name as in like=\"buildings/100#12000101\".");
        TakeOver(recipe, model.Attributes());
        recipe.Add(model.Elements());
        like.Remove();
        return recipe;
    }

    /// <summary>One sprite for each part of a drawing: "iron-lid_open", "iron-base" and so on.</summary>
    static IEnumerable<XElement> TakeApart(ContentBuild build, XElement recipe)
    {
        var svg = recipe.Need("svg");
        var file = Path.GetFileNameWithoutExtension(svg);
        var wanted = recipe.Words("only");
        foreach (var part in new Drawing(build.File($"art/{svg}")).Parts.Where(part => wanted.Length == 0 || wanted.Contains(part)))
        {
            recipe.SetAttributeValue("svg", $"{svg}#{part}");
            recipe.SetAttributeValue("name", $"{file}-{part}{(recipe.Attribute("view") is { } view ? "-" + view.Value : "")}");
            yield return recipe;
        }
    }

    static void TakeOver(XElement recipe, IEnumerable<XAttribute> attributes)
    {
        foreach (var attribute in attributes.Where(attribute => recipe.Attribute(attribute.Name) is null))
            recipe.SetAttributeValue(attribute.Name, attribute.Value);
    }
}
