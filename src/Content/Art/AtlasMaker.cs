using Dwellory.Engine;

namespace Dwellory.Content.Art;

/// <summary>Makes one sprite atlas from its recipes, "atlases/{atlas}.xml".</summary>
sealed class AtlasMaker(string recipes) : IContentMaker
{
    readonly string atlas = Path.GetFileNameWithoutExtension(recipes);

    // Raise the first number when the same recipes give another picture.
    public string Version => $"2 {AtlasFile.Format}";

    public string Name => $"atlas {atlas}";

    public void Make(ContentBuild build) => Add(build, atlas, SpriteRecipes.Paint(build, SpriteRecipes.Read(build, recipes)));

    /// <param name="isBuiltIn">It is also shown before any bundle can be read.</param>
    public static void Add(ContentBuild build, string atlas, IReadOnlyList<PaintedSprite> sprites, bool isBuiltIn = false)
    {
        using var file = new MemoryStream();
        AtlasPacker.Pack(sprites).Write(file);
        var path = $"SpriteAtlas/{atlas}/{atlas}.atlas";
        build.Add(path, file.ToArray());
        if (isBuiltIn)
            build.AddBuiltIn(path, file.ToArray());
    }
}
