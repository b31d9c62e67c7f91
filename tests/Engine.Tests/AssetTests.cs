/*
 * Loads templates, clips and atlases from zip archives through a bundle folder, and checks that a
 * missing or damaged one ends in a log line and a substitute instead of an exception. The
 * constructor resets the stage and then points it at a temporary folder, so a test has to write
 * its archives there with FileOf before it asks for a path. Box builds the small template trees
 * that go into them.
 */
using System.IO.Compression;
using System.Numerics;
using Dwellory.Engine;

namespace Engine.Tests;

public sealed class AssetTests : IDisposable
{
    readonly string output = Directory.CreateTempSubdirectory("assets").FullName;

    public AssetTests()
    {
        Stage.Reset(seed: 1);
        Stage.Assets = new BundleFolder(output);
    }

    public void Dispose()
    {
        Directory.Delete(output, recursive: true);
    }

    string FileOf(string bundle)
    {
        var file = Path.Combine(output, "android", bundle);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        return file;
    }

    static TemplateNode Box(string name, params TemplateNode[] inside) => new(TemplateKind.Find("Group")!, name, [], inside);

    [Fact]
    public void Assets_are_found_by_their_path_in_any_letter_case()
    {
        using (var archive = ZipFile.Open(FileOf("ui/uicommon.ab"), ZipArchiveMode.Create))
        using (var entry = archive.CreateEntry("notice.template").Open())
            entry.Write(TemplateFile.Write(Box("Notice", Box("Inside"))));
        // The path is split in two: "UI/UICommon" leads to the archive ui/uicommon.ab, and
        // "Notice" to its entry notice.template.
        var notice = Template.Create("UI/UICommon/Notice", Stage.Root);
        Assert.Equal("Notice/Inside", notice.Find("Inside")!.PathText());
        Assert.Same(Template.Find("UI/UICommon/Notice"), Template.Find("ui/uicommon/notice"));
        Assert.Empty(TestLog.Lines);
    }

    [Fact]
    public void A_bundle_may_be_broken_at_any_place()
    {
        TestLog.Expect("can't be");
        var file = FileOf("ui/broken.ab");
        using (var archive = ZipFile.Open(file, ZipArchiveMode.Create))
        {
            Add("box.template", TemplateFile.Write(Box("Box", Box("Inside"))));
            Add("box.clips", ClipFile.Write(new ClipSet([new Clip { Name = "appear", Length = 1, Events = [new ClipEvent(0.5f, "open")] }])));
            var lamp = new AtlasSprite("lamp", Vector2.One, default, default, Vector2.One, default, new PackedPixels(1, 1, [1, 2, 3]));
            Add("box.atlas", new AtlasFile([lamp]).ToBytes());

            void Add(string name, byte[] data)
            {
                // Stored without compression, so that a flipped byte reaches the readers of the
                // three formats. The entry must be closed before the next is created, as an
                // archive being written allows one open entry.
                using var entry = archive.CreateEntry(name, CompressionLevel.NoCompression).Open();
                entry.Write(data);
            }
        }
        var whole = File.ReadAllBytes(file);
        var found = 0;
        for (var i = 0; i < whole.Length; i++)
        {
            // A fresh copy each round, so that exactly one byte is wrong at a time.
            byte[] broken = [.. whole];
            broken[i] ^= 0xFF;
            File.WriteAllBytes(file, broken);
            using var bundle = AssetBundle.Open(file);
            bundle?.Load<Template>("box")?.Create();
            bundle?.LoadFile("box.atlas");
            found += bundle?.Load<ClipSet>("box") is null ? 0 : 1;
        }
        // Damage outside the clips must leave them loadable at least once, and some damage must
        // make them unavailable.
        Assert.InRange(found, 1, whole.Length - 1);
    }

    [Fact]
    public void What_is_missing_or_broken_is_said_once_and_can_be_seen()
    {
        TestLog.Expect("ui/broken.ab");
        File.WriteAllText(FileOf("ui/broken.ab"), "no archive");
        // The second round asks for the same things again, yet the counts below must stay at one
        // line each.
        for (var i = 0; i < 2; i++)
        {
            var node = Template.Create("UI/Broken/Window", Stage.Root);
            Assert.NotNull(node.Get<Panel>());
            var image = node.Add<Image>();
            image.Source = "Nowhere#lamp";
            Assert.Same(Sprites.Missing, image.Sprite);
        }
        Assert.Single(TestLog.Lines, line => line.Contains("ui/broken.ab"));
        Assert.Single(TestLog.Lines, line => line.Contains("'UI/Broken/Window' is missing"));
        Assert.Single(TestLog.Lines, line => line.Contains("'Nowhere#lamp' is missing"));
    }
}
