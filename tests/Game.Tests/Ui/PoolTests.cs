/*
 * Checks how a pool grows, in which order it lends its copies again, and that it destroys a node
 * it hasn't lent.
 */
namespace Game.Tests.Ui;

public sealed class PoolTests : ShownGame
{
    const string Coin = "UI/UIEffect/FlyCoin";

    [Fact]
    public void A_pool_grows_in_doubling_batches_and_lends_again_what_came_back()
    {
        var pools = new SceneObjectPoolManager();
        List<Node> lent = [];
        List<int> copies = [];
        for (var i = 0; i < 8; i++)
        {
            lent.Add(pools.SpawnSceneObject(Coin)!);
            copies.Add(lent[0].Parent!.Children.Count);
        }
        // Batches of 1, 2, 4 and 8 make 1, 3, 7 and 15 copies. Eight are lent, so seven fresh ones
        // go out before the returned two, which follow in the order of their return.
        Assert.Equal([1, 3, 3, 7, 7, 7, 7, 15], copies);

        pools.RecycleSceneObject(lent[3]);
        pools.RecycleSceneObject(lent[1]);
        Assert.False(lent[3].Active);
        for (var i = 0; i < 7; i++)
            Assert.DoesNotContain(pools.SpawnSceneObject(Coin), lent);
        Assert.Equal([lent[3], lent[1]], [pools.SpawnSceneObject(Coin), pools.SpawnSceneObject(Coin)]);

        var stranger = UIRoot.Instance.mRoot.AddChild("Stranger");
        pools.RecycleSceneObject(stranger);
        Assert.True(stranger.IsDestroyed);
    }
}
