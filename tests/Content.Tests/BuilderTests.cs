/*
 * Checks the Builder from outside, by the bundles and description files it leaves in the output
 * folder. Each test starts from a small release with two source folders and builds it with
 * CopyMaker, a maker that packs text files unchanged and counts its runs. Several builds in one
 * test share the same source and output, which shows what is kept, made again or removed between
 * them.
 */
using System.IO.Compression;
using System.Text;
using System.Text.Json.Nodes;

namespace Dwellory.Content.Tests;

public sealed class BuilderTests : WrittenContent
{
    /// <summary>
    /// The "#" stands for the number of an area, so "area/102" belongs to the group "Area102"; "*"
    /// takes the other bundles. Code 7 returns in the name of "Version.7.txt".
    /// </summary>
    public BuilderTests()
    {
        Write("release.xml", """
            <Release version="v2_0_0" code="7">
              <Group name="Area#" fetched="Area102" bundles="area/#"/>
              <Group name="CommonRes" bundles="*"/>
            </Release>
            """);
        Write("notes/a.txt", "first");
        Write("areas/b.txt", "second");
    }

    [Fact]
    public void Only_what_changed_is_made_again_and_equal_assets_give_equal_bundles()
    {
        CopyMaker notes = new("notes", "UI/Notes"), areas = new("areas", "Area/102");
        Assert.Empty(Build(notes, areas));
        var bundle = Path.Combine(Output, "android/ui/notes.ab");
        var firstBytes = File.ReadAllBytes(bundle);

        // A newer date with the same content is no change: both makers stay at one run.
        File.SetLastWriteTimeUtc(Path.Combine(Source, "notes/a.txt"), DateTime.UtcNow.AddDays(1));
        Assert.Empty(Build(notes, areas));
        Assert.Equal((1, 1), (notes.Runs, areas.Runs));

        // Changed content and an added file each cost the notes one more run, 3 in all, while the
        // areas stay at 1.
        Write("notes/a.txt", "changed");
        Build(notes, areas);
        Write("notes/New.txt", "new");
        Build(notes, areas);
        Assert.Equal((3, 1), (notes.Runs, areas.Runs));
        // "New.txt" is stored as "new.txt": names in a bundle are lower case.
        Assert.Equal(["a.txt", "new.txt"], Entries(bundle));

        // With the first content back, the bundle must match byte for byte, so neither dates nor
        // earlier builds may leave a trace in it. The areas' maker is missing from this build, and
        // its bundle has to disappear.
        File.Delete(Path.Combine(Source, "notes/New.txt"));
        Write("notes/a.txt", "first");
        Build(notes);
        Assert.Equal(firstBytes, File.ReadAllBytes(bundle));
        Assert.False(File.Exists(Path.Combine(Output, "android/area/102.ab")));
    }

    [Fact]
    public void The_version_file_describes_each_bundle_in_its_group()
    {
        Build(new CopyMaker("notes", "UI/Notes"), new CopyMaker("areas", "Area/102"));

        var version = JsonNode.Parse(File.ReadAllText(Path.Combine(Output, "android/Version.7.txt")))!;
        Assert.Equal("v2_0_0", (string?)version["Version"]);
        var bundle = version["ResGroups"]!["Area102"]!["AssetBundles"]!["area/102.ab"]!;
        var bytes = File.ReadAllBytes(Path.Combine(Output, "android/area/102.ab"));
        // The hash is taken over the finished bundle and written in lower-case hex.
        Assert.Equal(Convert.ToHexStringLower(System.Security.Cryptography.MD5.HashData(bytes)), (string?)bundle["Md5"]);

        var settings = JsonNode.Parse(File.ReadAllText(Path.Combine(Output, "builtin/Settings/AssetConfigController.json")))!;
        // The group with "fetched" isn't in the initial packet, the common one is.
        Assert.Equal(["area/102 False", "ui/notes True"], settings["Groups"]!.AsArray()
            .SelectMany(group => group!["Paths"]!.AsArray())
            .Select(path => $"{path!["Path"]} {(bool)path["InInitialPacket"]!}"));
    }

    [Fact]
    public void A_problem_names_its_place_and_leaves_the_finished_bundles_alone()
    {
        Build(new CopyMaker("notes", "UI/Notes"));
        Write("notes/a.txt", "bad");

        var problem = Assert.Single(Build(new CopyMaker("notes", "UI/Notes")));

        Assert.Equal(("a.txt", 3), (Path.GetFileName(problem.File), problem.Line));
        Assert.Equal(["a.txt"], Entries(Path.Combine(Output, "android/ui/notes.ab")));
        // The source is the same as in the failed build, yet the problem must come again: a
        // failure may not be remembered as done, or the maker would be skipped.
        Assert.Single(Build(new CopyMaker("notes", "UI/Notes")));
    }

    IReadOnlyList<Problem> Build(params IContentMaker[] makers) => Builder.Run(makers, Source, Output);

    static IEnumerable<string> Entries(string bundle)
    {
        using var archive = ZipFile.OpenRead(bundle);
        // The entries are copied into a list before the archive closes; a lazy query would read it
        // too late.
        return [.. archive.Entries.Select(entry => entry.FullName)];
    }

    sealed class CopyMaker(string folder, string target) : IContentMaker
    {
        public int Runs { get; private set; }
        public string Name => folder;

        public void Make(ContentBuild build)
        {
            // Counts at the start, so a run that reports a problem counts too.
            Runs++;
            foreach (var file in build.Files(folder, "*.txt"))
            {
                var text = File.ReadAllText(file);
                // After the report the file is still added, so it is up to the Builder to hold
                // back the result.
                if (text == "bad")
                    build.Report(file, 3, "It is bad.", "Write something good.");
                build.Add($"{target}/{Path.GetFileName(file)}", Encoding.UTF8.GetBytes(text));
            }
        }
    }
}
