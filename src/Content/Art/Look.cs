using System.Xml.Linq;
using SkiaSharp;

namespace Dwellory.Content.Art;

/// <summary>
/// Changes the colours of a whole layer: fade="0.8" takes colour out, light="1.05" brightens, tint="#33246E 0.2" mixes
/// a colour in, alpha="0.5" lets the ground through, blur="3" takes the edges off.
/// </summary>
static class Look
{
    public static SKPaint? Read(XElement recipe)
    {
        string[] attributes = ["fade", "light", "tint", "alpha", "blur"];
        if (attributes.All(name => recipe.Attribute(name) is null))
            return null;
        return new SKPaint
        {
            ColorFilter = ReadColours(recipe),
            ImageFilter = recipe.Attribute("blur") is null
                ? null
                : SKImageFilter.CreateBlur(recipe.Number("blur", 0), recipe.Number("blur", 0)),
        };
    }

    static SKColorFilter ReadColours(XElement recipe)
    {
        var (colour, share) = ReadTint(recipe);
        return Matrix(recipe.Number("fade", 1), recipe.Number("light", 1), colour, share, recipe.Number("alpha", 1));
    }

    static SKColorFilter Matrix(float saturation, float light, SKColor tint, float share, float alpha)
    {
        // How much of red, green and blue the eye takes for brightness.
        const float red = 0.213f, green = 0.715f, blue = 0.072f;
        float grey = 1 - saturation, keep = light * (1 - share);
        return SKColorFilter.CreateColorMatrix(
        [
            keep * (grey * red + saturation), keep * grey * green, keep * grey * blue, 0, share * tint.Red / 255f,
            keep * grey * red, keep * (grey * green + saturation), keep * grey * blue, 0, share * tint.Green / 255f,
            keep * grey * red, keep * grey * green, keep * (grey * blue + saturation), 0, share * tint.Blue / 255f,
            0, 0, 0, alpha, 0,
        ]);
    }

    static (SKColor Colour, float Share) ReadTint(XElement recipe)
    {
        if (recipe.Attribute("tint") is null)
            return default;
        return recipe.Words("tint") is [var colour, var share] && SKColor.TryParse(colour, out var parsed)
            && float.TryParse(share, out var number)
            ? (parsed, number)
            : throw recipe.Wrong("The tint can't be read.", "Write a colour and how much of it, such as tint=\"#33246E 0.2\".");
    }
}
