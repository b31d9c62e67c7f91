using System.Xml.Linq;
using Dwellory.Engine;

namespace Dwellory.Content.Templates;

/// <summary>Compiles the templates of one folder and paints the pictures that they draw on the spot.</summary>
sealed class TemplateMaker(string folder) : IContentMaker
{
    public string Name => folder.Replace('/', ' ');

    public void Make(ContentBuild build)
    {
        var sources = new TemplateSources(build);
        var words = new Vocabulary(build);
        var art = new InlineArt(folder);
        var isBuiltIn = false;
        foreach (var (path, file) in sources.In(folder))
            build.Try(() =>
            {
                var xml = ContentXml.Load(file);
                var template = TemplateFile.Write(new TemplateCompiler(sources, words, art).Compile(Path.GetFileNameWithoutExtension(file), xml));
                build.Add(path + ".template", template);
                if (!IsBuiltIn(xml))
                    return;
                build.AddBuiltIn($"Export/{path}.template", template);
                isBuiltIn = true;
            });
        if (art.IsEmpty || build.Problems.Count > 0)
            return;
        build.Try(() =>
        {
            var atlas = art.Paint(build);
            build.Add($"SpriteAtlas/{art.Atlas}/{art.Atlas}.atlas", atlas);
            if (isBuiltIn)
                build.AddBuiltIn($"SpriteAtlas/{art.Atlas}/{art.Atlas}.atlas", atlas);
        });
    }

    /// <summary>Says that a template is shown before any bundle can be read.</summary>
    static bool IsBuiltIn(XElement template) => (bool?)template.Attribute("builtin") ?? false;
}
