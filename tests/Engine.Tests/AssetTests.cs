using System.IO.Compression;
using Dwellory.Engine;

namespace Engine.Tests;

public sealed class AssetTests : IDisposable
{
    readonly string output = Directory.CreateTempSubdirectory("assets").FullName;
    readonly Action<string> sink = Log.Sink;
    readonly List<string> said = [];

    public AssetTests()
    {
        Stage.Reset(seed: 1);
        Stage.Assets = new BundleFolder(output);
        Log.Sink = said.Add;
    }

    public void Dispose()
    {
        Log.Sink = sink;
        Directory.Delete(output, recursive: true);
    }

    string FileOf(string bundle)
    {
        var file = Path.Combine(output, "android", bundle);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        return file;
    }

    [Fact]
    public void Assets_are_found_by_their_path_in_any_letter_case()
    {
        using (var archive = ZipFile.Open(FileOf("ui/uicommon.ab"), ZipArchiveMode.Create))
        using (var entry = archive.CreateEntry("notice.template").Open())
            entry.Write(TemplateFile.Write(new TemplateNode("Group", "Notice", [], [new TemplateNode("Node", "Inside", [], [])])));
        var notice = Template.Create("UI/UICommon/Notice", Stage.Root);
        Assert.Equal("Notice/Inside", notice.Find("Inside")!.PathText());
        Assert.Same(Template.Find("UI/UICommon/Notice"), Template.Find("ui/uicommon/notice"));
        Assert.Empty(said);
    }

    [Fact]
    public void What_is_missing_or_broken_is_said_once_and_can_be_seen()
    {
        File.WriteAllText(FileOf("ui/broken.ab"), "no archive");
        for (var i = 0; i < 2; i++)
        {
            var node = Template.Create("UI/Broken/Window", Stage.Root);
            Assert.NotNull(node.Get<Panel>());
            var image = node.Add<Image>();
            image.Source = "Nowhere#lamp";
            Assert.Same(Sprites.Missing, image.Sprite);
        }
        Assert.Single(said, line => line.Contains("ui/broken.ab"));
        Assert.Single(said, line => line.Contains("'UI/Broken/Window' is missing"));
        Assert.Single(said, line => line.Contains("'Nowhere#lamp' is missing"));
    }
}
