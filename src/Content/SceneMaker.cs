namespace Dwellory.Content;

/// <summary>
/// Hands the little scenes of the home map to the game, which reads their XML: "scenes/100/Tansy.xml" is the scene "100/Tansy".
/// </summary>
sealed class SceneMaker : IContentMaker
{
    public string Name => "scenes";

    public void Make(ContentBuild build)
    {
        foreach (var file in build.Files("scenes", "*.xml"))
            build.Try(() =>
            {
                ContentXml.Load(file);
                build.Add($"WorldStoryPackData/{Path.GetFileName(Path.GetDirectoryName(file))}/{Path.GetFileName(file)}",
                    File.ReadAllBytes(file));
            });
    }
}
