using System.Xml.Linq;
using Dwellory.Engine;

namespace Dwellory.Content.Art;

/// <summary>Makes one sprite atlas from its recipes, "atlases/{atlas}.xml".</summary>
sealed class AtlasMaker(string recipes) : IContentMaker
{
    readonly string atlas = Path.GetFileNameWithoutExtension(recipes);

    // Raise the first number when the same recipes give another picture.
    public string Version => $"1 {AtlasFile.Format}";

    public string Name => $"atlas {atlas}";

    public void Make(ContentBuild build)
    {
        var painter = new SpritePainter(build);
        var sprites = new Dictionary<string, PaintedSprite>();
        foreach (var recipe in Unfold(build, ContentXml.Load(build.File(recipes))))
        {
            try
            {
                var name = NameOf(recipe);
                if (!sprites.TryAdd(name, painter.Paint(name, recipe)))
                    throw recipe.Wrong($"The atlas has two sprites \"{name}\".", "Rename or delete one.");
            }
            catch (ContentException wrong)
            {
                build.Report(wrong.Problem);
            }
        }
        if (build.Problems.Count > 0)
            return;

        using var file = new MemoryStream();
        AtlasPacker.Pack([.. sprites.Values]).Write(file);
        build.Add($"SpriteAtlas/{atlas}/{atlas}.atlas", file.ToArray());
    }

    /// <summary>The names of the sprites that the atlas of a file will have.</summary>
    public static IEnumerable<string> NamesIn(ContentBuild build, string recipes) => Unfold(build, ContentXml.Load(recipes)).Select(NameOf);

    static string NameOf(XElement recipe) => (string?)recipe.Attribute("name") ?? Path.GetFileNameWithoutExtension(recipe.Need("svg"));

    /// <summary>The recipes of all sprites: those in a "Group" take over what it says of all, "Parts" gives one for each part of a drawing.</summary>
    static IEnumerable<XElement> Unfold(ContentBuild build, XElement group)
    {
        foreach (var recipe in group.Elements())
        {
            foreach (var attribute in group.Attributes().Where(attribute => recipe.Attribute(attribute.Name) is null))
                recipe.SetAttributeValue(attribute.Name, attribute.Value);
            var sprites = recipe.Name.LocalName switch
            {
                "Group" => Unfold(build, recipe),
                "Parts" => TakeApart(build, recipe),
                "Sprite" => [recipe],
                _ => throw recipe.Wrong($"<{recipe.Name}> is unknown.", "An atlas has <Sprite>, <Parts> and <Group>."),
            };
            foreach (var sprite in sprites)
                yield return sprite;
        }
    }

    /// <summary>One sprite for each part of a drawing: "iron-lid_open", "iron-base" and so on.</summary>
    static IEnumerable<XElement> TakeApart(ContentBuild build, XElement recipe)
    {
        var svg = recipe.Need("svg");
        var file = Path.GetFileNameWithoutExtension(svg);
        foreach (var part in new Drawing(build.File($"art/{svg}")).Parts)
        {
            recipe.SetAttributeValue("svg", $"{svg}#{part}");
            recipe.SetAttributeValue("name", $"{file}-{part}");
            yield return recipe;
        }
    }
}
