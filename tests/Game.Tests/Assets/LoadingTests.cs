namespace Game.Tests.Assets;

public sealed class LoadingTests : InstalledGame
{
    readonly List<string?> loaded = [];

    public LoadingTests() => Install("first", new TestBundle("CommonRes", "ui/cakes.ab", "cakes"));

    [Fact]
    public void A_path_names_the_same_asset_in_any_letters_and_it_is_read_once()
    {
        Assert.Same(TextOf("UI/Cakes/Text"), TextOf(@"ui\CAKES\text"));
        Assert.Null(TextOf("UI/Cakes/Bread"));
        Assert.Null(TextOf("UI/Nowhere/Text"));
    }

    [Fact]
    public void A_bundle_can_be_opened_at_any_time_of_play()
    {
        Stage.Step(100);
        Assert.Equal("cakes", TextOf("UI/Cakes/Text"));
    }

    [Fact]
    public void Makers_may_put_a_file_of_its_own_beside_a_bundle()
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
        Assert.Equal([null, "cakes", "cakes"], loaded.Order());
        Assert.Same(loaded.First(text => text is not null), TextOf("UI/Cakes/Text"));
    }
}
