/*
 * Checks how ResourcesManager turns a path into an asset, and how long bundles stay open on the
 * way. The constructor installs one bundle, ui/cakes.ab, whose only asset is the text "cakes";
 * tests that need more bundles install their own over it. Plain loads return at once through
 * TextOf, while background loads put their results into a shared list and need PlayUntil to let
 * frames pass.
 */
namespace Game.Tests.Assets;

public sealed class LoadingTests : InstalledGame
{
    /// <summary>
    /// Takes the results of background loads in the order of their callbacks. xUnit makes a new
    /// instance for each case, so it starts empty.
    /// </summary>
    readonly List<string?> loaded = [];

    public LoadingTests() => Install("first", new TestBundle("CommonRes", "ui/cakes.ab", "cakes"));

    [Fact]
    public void A_path_names_the_same_asset_in_any_letters_and_it_is_read_once()
    {
        // Same compares references, not letters: two separate reads would give equal but different
        // strings.
        Assert.Same(TextOf("UI/Cakes/Text"), TextOf(@"ui\CAKES\text"));
        Assert.Null(TextOf("UI/Cakes/Bread"));
        foreach (var path in (string?[])["UI/Nowhere/Text", null, "/ui/cakes/text", "../../ui/cakes/text", ""])
            Assert.Null(TextOf(path!));
    }

    static ResourcesManager Resources => ResourcesManager.Instance;

    static bool IsOpen(string bundle) => Resources.AssetBundleCache.CheckAssetBundleExists(bundle + ".ab");

    /// <summary>Bundles "0.ab", "1.ab" and so on, each of which depends on the next; the last one on the first.</summary>
    static void InstallRing(int count) =>
        Install("ring", [.. Enumerable.Range(0, count).Select(i => new TestBundle("CommonRes", $"{i}.ab", $"text {i}") { Needs = [$"{(i + 1) % count}.ab"] })]);

    /// <summary>
    /// The first load opens the bundle, and each request for the missing Bread then finds it open.
    /// After 19 + 110 = 129 seconds, one such request has not kept it open but two have.
    /// </summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void A_bundle_closes_after_a_while_unless_two_more_requests_found_it_open(int requests, bool staysOpen)
    {
        var first = TextOf("UI/Cakes/Text");
        for (var i = 0; i < requests; i++)
            TextOf("UI/Cakes/Bread");
        Stage.Step(19);
        Assert.True(IsOpen("ui/cakes"));
        Stage.Step(110);
        Assert.Equal(staysOpen, IsOpen("ui/cakes"));

        // A loaded asset outlives its bundle, so this gives the same string even in the case where
        // the bundle has closed.
        Assert.Same(first, TextOf("UI/Cakes/Text"));
        TextOf("UI/Cakes/Bread"); // old assets are dropped when another is missed
        Assert.NotSame(first, TextOf("UI/Cakes/Text"));

        // A finished download may have replaced the file, so the event has to close the open
        // bundle.
        EventManager.Instance.Trigger<DownloadFileEvent>().Data("ui/cakes.ab", "finish", 0).Trigger();
        Assert.False(IsOpen("ui/cakes"));
    }

    /// <summary>
    /// In a ring of two, 1.ab leads back to 0.ab and the search has to end there. In a ring of
    /// nine, a plain load opens only 0.ab to 6.ab, while a background load follows the ring through
    /// 8.ab.
    /// </summary>
    [Theory]
    [InlineData(2, false, 2)]
    [InlineData(9, false, 7)]
    [InlineData(9, true, 9)]
    public void Dependencies_are_opened_too_even_in_a_circle(int bundles, bool inBackground, int opened)
    {
        InstallRing(bundles);
        if (inBackground)
            Resources.LoadResourceAsync<string>("0/Text", loaded.Add);
        else
            loaded.Add(TextOf("0/Text"));
        PlayUntil(() => loaded.Count > 0);
        Assert.Equal(["text 0"], loaded);
        Assert.Equal(Enumerable.Range(0, opened), Enumerable.Range(0, bundles).Where(i => IsOpen($"{i}")));
    }

    [Fact]
    public void Fifty_bundles_are_read_at_a_time_and_a_closed_one_is_read_again()
    {
        Install("many", [.. Enumerable.Range(0, 60).Select(i => new TestBundle("CommonRes", $"{i}.ab", $"text {i}"))]);
        Restart();
        for (var round = 0; round < 2; round++)
        {
            loaded.Clear();
            for (var i = 0; i < 60; i++)
                Resources.LoadResourceAsync<string>($"{i}/Text", loaded.Add);
            PlayUntil(() => IsOpen("0"));
            Assert.Equal(50, Enumerable.Range(0, 60).Count(i => IsOpen($"{i}")));
            PlayUntil(() => loaded.Count == 60);
            Assert.Equal(Enumerable.Range(0, 60).Select(i => $"text {i}"), loaded);
            // Closes the bundles; if they stayed open, the second round would count 60 instead of
            // 50.
            Resources.Clear();
        }
    }

    [Fact]
    public void A_bundle_may_be_opened_or_closed_while_it_is_read_in_the_background()
    {
        Resources.LoadResourceAsync<string>("UI/Cakes/Text", loaded.Add);
        // Opens the same bundle at once while the background load is still waiting for it; that
        // load must still call back.
        TextOf("UI/Cakes/Bread");
        PlayUntil(() => loaded.Count == 1);
        Resources.ReleaseRes("UI/Cakes/Text");

        TextOf("UI/Cakes/Bread");
        Resources.LoadResourceAsync<string>("UI/Cakes/Text", loaded.Add);
        Resources.Clear();
        PlayUntil(() => loaded.Count == 2);
        Assert.Equal(["cakes", "cakes"], loaded);
    }

    [Fact]
    public void A_bundle_can_be_opened_at_any_time_of_play()
    {
        Stage.Step(100);
        Assert.Equal("cakes", TextOf("UI/Cakes/Text"));
    }

    [Fact]
    public void Developers_may_put_a_file_of_its_own_beside_a_bundle()
    {
        AssetConfigController.Instance = AssetConfigController.Instance with { UseAssetBundle = false };
        Directory.CreateDirectory(Path.Combine(FilePathTools.streamingAssetsPath_Platform, "ui/cakes"));
        File.WriteAllText(Path.Combine(FilePathTools.streamingAssetsPath_Platform, "ui/cakes/text.txt"), "fresh cakes");
        Assert.Equal("fresh cakes", TextOf("UI/Cakes/Text"));
    }

    [Fact]
    public void A_load_in_the_background_always_calls_back()
    {
        foreach (var path in (string[])["UI/Cakes/Text", "UI/Cakes/Text", "UI/Nowhere/Text"])
            ResourcesManager.Instance.LoadResourceAsync<string>(path, loaded.Add);
        PlayUntil(() => loaded.Count == 3);
        // Order puts null first, so the check holds whichever callback came first.
        Assert.Equal([null, "cakes", "cakes"], loaded.Order());
        Assert.Same(loaded.First(text => text is not null), TextOf("UI/Cakes/Text"));
    }
}
