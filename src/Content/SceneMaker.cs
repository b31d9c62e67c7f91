using Dwellory.Content.Tables;

namespace Dwellory.Content;

/// <summary>
/// Hands the little scenes of the home map to the game, which reads their XML: "scenes/100/Tansy.xml" is the scene "100/Tansy".
/// </summary>
sealed class SceneMaker : IContentMaker
{
    public string Name => "scenes";

    public void Make(ContentBuild build)
    {
        var texts = TextBook.ReadKeys(build);
        foreach (var file in build.Files("scenes", "*.xml"))
            build.Try(() =>
            {
                var scene = ContentXml.Load(file);
                scene.Need("seconds");
                foreach (var bubble in scene.Descendants("TalkBubbleShow"))
                    foreach (var text in bubble.Words("text").Where(text => !texts.Contains(text)))
                        throw bubble.Wrong($"There is no text \"{text}\".", "Correct its key, or add it to content/texts/map.txt.");
                build.Add($"WorldStoryPackData/{Path.GetFileName(Path.GetDirectoryName(file))}/{Path.GetFileName(file)}",
                    File.ReadAllBytes(file));
            });
    }
}
