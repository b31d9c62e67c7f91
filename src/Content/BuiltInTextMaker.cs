namespace Dwellory.Content;

/// <summary>Installs the plain texts of "builtin" with the program, each under its own path.</summary>
sealed class BuiltInTextMaker : IContentMaker
{
    const string Folder = "builtin";

    public string Name => "built-in texts";

    public void Make(ContentBuild build)
    {
        foreach (var file in build.Files(Folder, "*.txt"))
            build.AddBuiltIn(Path.GetRelativePath(build.File(Folder), file).Replace('\\', '/'), File.ReadAllBytes(file));
    }
}
