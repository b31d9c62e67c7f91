using Dwellory.Content.Tables;
using Dwellory.Content.Templates;
using Dwellory.Engine;

namespace Dwellory.Content.Kitchens;

/// <summary>
/// Builds the kitchens and their foods out of the same lines that make their tables: what stands where, and how it looks.
/// </summary>
sealed class KitchenMaker : IContentMaker
{
    public string Name => "kitchens";

    public void Make(ContentBuild build)
    {
        var tables = new TableSources(build, "tables");
        var parts = new TemplateSources(build);
        var words = new Vocabulary(build);
        var clips = new ClipCompiler(build, words);
        foreach (var map in tables.Names("place ").Select(name => int.Parse(name["place ".Length..])))
        {
            var art = new InlineArt($"templates/Maps/Map{map}/Kitchen");
            var compiler = new TemplateCompiler(parts, words, art);
            foreach (var (name, xml) in new KitchenPicture(map, tables, parts, words).Draw())
                build.Try(() => build.Add($"Maps/Map{map}/{name}.template", TemplateFile.Write(compiler.Compile(name, xml))));
            art.Paint(build);
            foreach (var utensil in Utensil.Of(map, tables))
                build.Try(() => build.Add($"{utensil.Clips}.clips", ClipFile.Write(clips.Compile(utensil.ReadClips(build)))));
        }
    }
}
