namespace Dwellory.Content.Art;

/// <summary>Puts the weights of the game's typeface among the built-in resources, since the first screen already writes.</summary>
sealed class FontMaker : IContentMaker
{
    static readonly string[] Weights = ["500Medium", "600SemiBold", "700Bold"];

    public string Name => "fonts";

    public void Make(ContentBuild build)
    {
        foreach (var weight in Weights)
            build.AddBuiltIn($"Export/Fonts/Fredoka_{weight[..3]}.ttf", File.ReadAllBytes(NodePackages.Font(build, weight)));
    }
}
