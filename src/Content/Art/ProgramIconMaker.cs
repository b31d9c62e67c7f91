using SkiaSharp;

namespace Dwellory.Content.Art;

/// <summary>Draws the program's icon for Windows, by the recipe of the window's icon, in each size that Windows shows.</summary>
sealed class ProgramIconMaker : IContentMaker
{
    static readonly int[] sides = [16, 24, 32, 48, 64, 256];

    public string Name => "program's icon";

    public void Make(ContentBuild build)
    {
        var recipe = SpriteRecipes.Read(build, "atlases/UILaunchAtlas.xml").First(recipe => SpriteRecipes.NameOf(recipe) == "WindowIcon");
        var (drawing, size) = (new SpritePainter(build).Record(recipe), recipe.Numbers("canvas", 2)![0]);
        build.AddBuiltIn("dwellory.ico", Pack([.. sides.Select(side => Draw(drawing, side, side / size))]));
    }

    static byte[] Draw(SKPicture drawing, int side, float scale)
    {
        using var surface = SKSurface.Create(new SKImageInfo(side, side));
        surface.Canvas.Translate(side / 2f, side / 2f);
        surface.Canvas.Scale(scale);
        surface.Canvas.DrawPicture(drawing);
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    /// <summary>An icon file: how many pictures, where each lies, and the pictures themselves.</summary>
    static byte[] Pack(byte[][] pictures)
    {
        const int headLength = 6, entryLength = 16;
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        foreach (var number in new[] { 0, 1, pictures.Length })
            writer.Write((short)number);
        var at = headLength + entryLength * pictures.Length;
        foreach (var (side, picture) in sides.Zip(pictures))
        {
            writer.Write([(byte)side, (byte)side, 0, 0, 1, 0, 32, 0]); // 256 is written as 0; one plane of 32 bits
            writer.Write(picture.Length);
            writer.Write(at);
            at += picture.Length;
        }
        foreach (var picture in pictures)
            writer.Write(picture);
        return file.ToArray();
    }
}
