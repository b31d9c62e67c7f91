/*
 * Checks that NextSceneResources.Prepare fetches what a scene needs and tells whether the scene
 * can open. The game is installed without bundles, and the three bundles of map 2 are only on the
 * resource server. Each test calls the Prepare helper and then looks at host.Questions to see what
 * was asked of the server.
 */
namespace Game.Tests.Assets;

public sealed class NextSceneTests : InstalledGame
{
    /// <summary>
    /// IsWhole is false, so the group is published with UpdateWholeGroup off.
    /// </summary>
    static readonly TestBundle[] secondRestaurant =
    [
        new("MapRes", "maps/map2.ab", "tables", IsWhole: false),
        new("MapRes", "spriteatlas/map2gameatlas.ab", "pictures", IsWhole: false),
        new("MapRes", "audios/bgm/bgm_map2.ab", "song", IsWhole: false),
    ];

    public NextSceneTests()
    {
        Install("first");
        AtlasConfigController.Instance = new()
        {
            AtlasPathNodeList = [new("Map2GameAtlas", "SpriteAtlas/Map2GameAtlas/Map2GameAtlas", "SpriteAtlas/Map2GameAtlas/Map2GameAtlas")],
        };
        Publish("second", secondRestaurant);
    }

    static bool Prepare(SceneType scene, int map, EActivityType activity = EActivityType.NONE)
    {
        // Stays null until the flow has its answer; Play returns only after that, so the value can
        // be read below.
        bool? isReady = null;
        var next = new NextSceneResources(new CurtainsLoadingParm { m_NextSceneType = scene, m_Parm1 = map, m_ActivityType = activity });
        Play(async () => isReady = await next.Prepare());
        return isReady!.Value;
    }

    [Fact]
    public void The_first_restaurant_and_other_scenes_need_nothing()
    {
        Assert.True(Prepare(SceneType.Game, 1));
        Assert.True(Prepare(SceneType.World, 0));
        Assert.Empty(host.Questions);
    }

    [Fact]
    public void Another_restaurant_is_fetched_once_and_then_opens_without_a_connection()
    {
        Assert.True(Prepare(SceneType.Game, 2));
        Assert.All(secondRestaurant, bundle => Assert.True(FilePathTools.IsFileExists(bundle.Name)));

        Machine.IsOnline = false;
        Restart();
        // Drops the requests of the first fetch, so that the last check sees only what was asked
        // while offline.
        host.Questions.Clear();
        Assert.True(Prepare(SceneType.Game, 2));
        Assert.False(Prepare(SceneType.Game, 3));
        Assert.False(Prepare(SceneType.Game, 2, EActivityType.OPS_EVENT_TYPE_EXTERNAL_RESTAURANT));
        Assert.Empty(host.Questions);
    }

    [Fact]
    public void A_missing_file_is_told_and_a_retry_fetches_only_the_rest()
    {
        host.Files.Remove("/android/v1/maps/map2.ab", out var lost);
        Assert.False(Prepare(SceneType.Game, 2));
        host.Files["/android/v1/maps/map2.ab"] = lost!;
        // The song arrived in the failed try, so from here on a request for bgm_map2 would mean it
        // was fetched twice.
        host.Questions.Clear();
        Assert.True(Prepare(SceneType.Game, 2));
        Assert.DoesNotContain(host.Questions, question => question.Contains("bgm_map2"));
    }
}
