namespace Dwellory.Content.Art;

/// <summary>The sprites of all atlases by the atlas that has them, read from the recipes without painting one.</summary>
static class SpriteNames
{
    public static ILookup<string, string> Read(ContentBuild build) =>
        build.Files("atlases", "*.xml")
            .SelectMany(file => Names(build, file).Select(name => (Atlas: Path.GetFileNameWithoutExtension(file), Name: name)))
            .Concat(build.Files("buildings", "*.xml").SelectMany(file => BuildingMaker.NamesIn(build, file)))
            .ToLookup(sprite => sprite.Atlas, sprite => sprite.Name);

    static IEnumerable<string> Names(ContentBuild build, string file) =>
        SpriteRecipes.Read(build, ContentXml.Load(file)).Select(SpriteRecipes.NameOf);
}
