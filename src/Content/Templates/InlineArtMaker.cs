namespace Dwellory.Content.Templates;

/// <summary>
/// Paints the pictures that the templates of one folder draw on the spot. Painting is slow, so it looks at nothing but
/// templates and art: a new text or style does not make it run again.
/// </summary>
sealed class InlineArtMaker(string folder) : IContentMaker
{
    public string Name => folder.Replace('/', ' ') + " art";

    public void Make(ContentBuild build)
    {
        var sources = new TemplateSources(build);
        var art = new InlineArt(folder);
        var compiler = new TemplateCompiler(sources, new Vocabulary(build, isChecked: false), art);
        var isBuiltIn = false;
        foreach (var (_, file) in sources.In(folder))
            try
            {
                var xml = ContentXml.Load(file);
                compiler.Compile("", xml);
                isBuiltIn |= TemplateSources.IsBuiltIn(xml);
            }
            catch (ContentException)
            {
                // The maker of the templates reports it.
            }
        art.Paint(build, isBuiltIn);
    }
}
