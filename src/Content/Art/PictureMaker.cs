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
            using var jpeg = pixels.Encode(SKEncodedImageFormat.Jpeg, Quality)!;
            build.Add($"{folder}/{picture.Name}.jpg", jpeg.ToArray());
        }
    }
}
