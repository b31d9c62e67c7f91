/*
 * Compiles each XML file of the clips folder in a step of its own, with one compiler for them all,
 * and adds the result to the build twice under the same path.
 */
using Dwellory.Engine;

namespace Dwellory.Content.Templates;

/// <summary>Compiles all clips. They are also built in, since the first screen already moves.</summary>
sealed class ClipMaker : IContentMaker
{
    const string Folder = "clips";

    public string Name => "clips";

    public void Make(ContentBuild build)
    {
        var compiler = new ClipCompiler(build, new Vocabulary(build));
        foreach (var file in build.Files(Folder, "*.xml"))
            build.Try(() =>
            {
                var clips = ClipFile.Write(compiler.Compile(ContentXml.Load(file)));
                // "clips/pets/cat.xml" gives "pets/cat": null drops the extension, and the slashes
                // come out alike on Windows and elsewhere.
                var path = Path.ChangeExtension(Path.GetRelativePath(build.File(Folder), file), null).Replace('\\', '/');
                build.Add($"Clips/{path}.clips", clips);
                build.AddBuiltIn($"Clips/{path}.clips", clips);
            });
    }
}
