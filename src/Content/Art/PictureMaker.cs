/*
 * Paints the recipes of one file through SpriteRecipes and adds each sprite to the build as a JPEG
 * under the folder named after that file. The picture comes from the SD variant alone, and since
 * JPEG has no alpha channel, transparency in a drawing is lost.
 */
using SkiaSharp;

namespace Dwellory.Content.Art;

/// <summary>Paints large pictures that are loaded one by one, "pictures/{folder}.xml": each becomes "{folder}/{name}".</summary>
sealed class PictureMaker(string recipes) : IContentMaker
{
    const int Quality = 90;

    readonly string folder = Path.GetFileNameWithoutExtension(recipes);

    public string Version => SpritePainter.Version;

    public string Name => $"pictures {folder}";

    public void Make(ContentBuild build)
    {
        foreach (var picture in SpriteRecipes.Paint(build, SpriteRecipes.Read(build, recipes)))
        {
            using var pixels = picture.Sd.Visible.Unpack();
            Add(build, $"{folder}/{picture.Name}", pixels);
        }
    }

    public static void Add(ContentBuild build, string path, SKImage picture)
    {
        using var jpeg = picture.Encode(SKEncodedImageFormat.Jpeg, Quality)!;
        build.Add($"{path}.jpg", jpeg.ToArray());
    }
}
