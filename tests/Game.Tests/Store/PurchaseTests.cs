using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Store;

public sealed class PurchaseTests : HomeGame
{
    [Fact]
    public void A_bundle_is_bought()
    {
        var before = (UserDataMoudule.Instance.Gem, UserDataMoudule.Instance.SpinEnergy);
        StoreUIModel.Instance.Purchase(11, new());
        GameRun.Play(40);
        Shoot("PurchaseSheet");
        StoreRun.Take();
        StoreRun.Collect();
        Assert.Equal((before.Gem + 600, before.SpinEnergy + 400), (UserDataMoudule.Instance.Gem, UserDataMoudule.Instance.SpinEnergy));
    }
}
