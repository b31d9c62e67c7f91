/*
 * Gathers the makers for one content folder: a fixed set, and further ones for the recipes,
 * template folders and areas found there.
 */
using Dwellory.Content.Art;
using Dwellory.Content.Audio;
using Dwellory.Content.Hill;
using Dwellory.Content.Kitchens;
using Dwellory.Content.Tables;
using Dwellory.Content.Templates;

namespace Dwellory.Content;

/// <summary>All that the content build can make.</summary>
public static class Makers
{
    /// <summary>
    /// The folders are searched during this call, so a new recipe file gets its maker without a
    /// change here, but only at the next call. Source.Find also looks into subfolders, sorts by
    /// ordinal order and gives nothing for a missing folder. Each template folder and each area
    /// brings a pair of makers.
    /// </summary>
    public static IReadOnlyList<IContentMaker> For(string source) =>
    [
        new FontMaker(),
        new ProgramIconMaker(),
        new TablesMaker(),
        new StyleMaker(),
        new ClipMaker(),
        new SettingsMaker(),
        new SceneMaker(),
        new IconCheck(),
        new BuiltInTextMaker(),
        .. new Source("atlases", "*.xml").Find(source).Select(recipes => new AtlasMaker(recipes)),
        .. TemplateSources.FoldersIn(source).SelectMany(folder => (IContentMaker[])[new TemplateMaker(folder), new InlineArtMaker(folder)]),
        new KitchenMaker(),
        new LandMaker(),
        new WoodsMaker(),
        new WorldMapMaker(),
        new FinishPictureMaker(),
        .. HillPlan.AreasIn(source).SelectMany(area => (IContentMaker[])[new AreaMaker(area), new AreaPictureMaker(area)]),
        .. new Source("pictures", "*.xml").Find(source).Select(recipes => new PictureMaker(recipes)),
        .. new Source("buildings", "*.xml").Find(source).Select(recipes => new BuildingMaker(recipes)),
        .. new Source("audio/music", "*.xml").Find(source).Select(score => new MusicMaker(score)),
        .. new Source("audio/effects", "*.xml").Find(source).Select(score => new EffectMaker(score)),
    ];
}
