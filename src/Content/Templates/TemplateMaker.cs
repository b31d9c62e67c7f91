/*
 * Compiles the XML files that lie directly in one folder into ".template" resources, and adds
 * built-in ones a second time under "Export/". One compiler serves the whole folder, so parts and
 * vocabulary once loaded are used again.
 */
using Dwellory.Engine;

namespace Dwellory.Content.Templates;

/// <summary>Compiles the templates of one folder. One with builtin="true" is shown before any bundle can be read.</summary>
sealed class TemplateMaker(string folder) : IContentMaker
{
    public string Name => folder.Replace('/', ' ');

    public void Make(ContentBuild build)
    {
        var sources = new TemplateSources(build);
        var compiler = new TemplateCompiler(sources, new Vocabulary(build), new InlineArt(folder));
        // Each file has a Try of its own, apart from the other templates.
        foreach (var (path, file) in sources.In(folder))
            build.Try(() =>
            {
                var xml = ContentXml.Load(file);
                var template = TemplateFile.Write(compiler.Compile(Path.GetFileNameWithoutExtension(file), xml));
                build.Add(path + ".template", template);
                if (TemplateSources.IsBuiltIn(xml))
                    build.AddBuiltIn($"Export/{path}.template", template);
            });
    }
}
