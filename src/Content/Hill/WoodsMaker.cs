using Dwellory.Content.Art;

namespace Dwellory.Content.Hill;

/// <summary>Paints the trees, houses and clouds that stand between the areas and over them.</summary>
sealed class WoodsMaker : IContentMaker
{
    public const string Atlas = "HomeAtlas_Surface_ii_tp_2";

    public string Version => $"3 {SpritePainter.Version}";

    public string Name => "hill woods";

    public void Make(ContentBuild build) =>
        Thing.AddAtlas(build, Atlas, new HillPlan(build).Xml.Descendants("Thing").Select(Thing.Read));
}
