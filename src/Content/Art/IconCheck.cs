using System.Xml.Linq;

namespace Dwellory.Content.Art;

/// <summary>
/// One picture, one meaning: whoever knows an icon from one place knows it everywhere. An emoji that is an icon by itself belongs
/// to one sprite, whose name says what it means. Others that mean the same are "like" it, and templates show it by its name.
/// </summary>
sealed class IconCheck : IContentMaker
{
    const string Icons = "CommonIconsAtlas";

    /// <summary>Pictures of food are no signs, and what people hold in their hands isn't either.</summary>
    static readonly string[] Scenes = ["Map?Atlas.xml", "Map?GameAtlas.xml"];

    public string Name => "icons";

    public void Make(ContentBuild build)
    {
        var scenes = Scenes.SelectMany(pattern => build.Files("atlases", pattern)).ToHashSet();
        var owners = new Dictionary<string, string>();
        foreach (var file in build.Files("atlases", "*.xml").Except(scenes).OrderByDescending(file => file.Contains(Icons)))
            foreach (var sprite in ContentXml.Load(file).Descendants("Sprite").Where(IsPlain))
                if (sprite.Need("art") is var picture && !owners.TryAdd(picture, $"{Path.GetFileNameWithoutExtension(file)}#{sprite.Need("name")}"))
                    Refuse(sprite, picture);

        foreach (var element in build.Files("templates/UI", "*.xml").Concat(build.Files("templates/parts", "*.xml"))
            .SelectMany(file => ContentXml.Load(file).DescendantsAndSelf()))
            foreach (var picture in element.Attributes().Where(attribute => attribute.Name.LocalName is "sprite" or "icon")
                .Select(attribute => attribute.Value).Where(picture => owners.GetValueOrDefault(picture)?.StartsWith(Icons) == true))
                Refuse(element, picture);

        void Refuse(XElement element, string picture) => build.Try(() => throw element.Wrong(
            $"{picture} is the picture of {owners[picture]}.",
            element.Name == "Sprite" ? $"Write like=\"atlases/{owners[picture]}\" if this means the same, or choose another picture."
                : "Write that name if this means the same, or choose another picture."));
    }

    /// <summary>Tinted or joined with others it is another picture.</summary>
    static bool IsPlain(XElement sprite) => sprite.Attribute("art") is not null
        && sprite.Attributes().All(attribute => attribute.Name.LocalName is "name" or "art" or "size" or "canvas" or "at");
}
