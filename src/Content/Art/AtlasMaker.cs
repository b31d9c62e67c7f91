using System.Xml.Linq;
using Dwellory.Engine;

namespace Dwellory.Content.Art;

/// <summary>Makes one sprite atlas from its recipes, "atlases/{atlas}.xml".</summary>
sealed class AtlasMaker(string recipes) : IContentMaker
{
    /// <summary>The folders of an atlas's two variants; each becomes a bundle.</summary>
    public const string Hd = "Hd", Sd = "Sd";

    readonly string atlas = Path.GetFileNameWithoutExtension(recipes);

    public string Version => SpritePainter.Version;

    public string Name => $"atlas {atlas}";

    public void Make(ContentBuild build) => Add(build, atlas, SpriteRecipes.Paint(build, SpriteRecipes.Read(build, recipes)));

    /// <summary>The resource path of a variant.</summary>
    public static string PathOf(string atlas, string variant) => $"SpriteAtlas/{atlas}/{variant}/{atlas}";

    /// <summary>
    /// Adds what of some sprites gives light by itself, under their own names, in an atlas beside theirs. The evening lays it
    /// over the darkened hill.
    /// </summary>
    public static void AddLights(ContentBuild build, string atlas, IEnumerable<XElement> recipes)
    {
        var lights = SpriteRecipes.Paint(build, recipes, onlyLights: true).Where(sprite => sprite.Hd.Visible.Width > 1).ToList();
        if (lights.Count > 0)
            Add(build, SpriteAtlas.LightsOf(atlas), lights);
    }

    /// <param name="isBuiltIn">It is also shown before any bundle can be read.</param>
    public static void Add(ContentBuild build, string atlas, IReadOnlyList<PaintedSprite> sprites, bool isBuiltIn = false)
    {
        var hd = new AtlasFile([.. sprites.Select(sprite => sprite.Hd)]).ToBytes();
        build.Add(PathOf(atlas, Hd) + ".atlas", hd);
        build.Add(PathOf(atlas, Sd) + ".atlas", new AtlasFile([.. sprites.Select(sprite => sprite.Sd)]).ToBytes());
        if (isBuiltIn)
            build.AddBuiltIn(PathOf(atlas, Hd) + ".atlas", hd);
    }
}
