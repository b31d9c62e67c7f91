/*
 * Buys the starter pack and then leaves the game twice for a minute: the first return must show no
 * interstitial, the second must show one.
 */
using Dwellory.Tools;
using Game.Tests.Plugins;

namespace Game.Tests.Store;

/// <summary>Where the store meets the interstitials.</summary>
public sealed class StoreBreakTests : VideoGame
{
    [Fact]
    public void Who_comes_back_from_paying_is_spared_one_interstitial()
    {
        OfferRun.MakeRegular(withStarterPack: true);
        Player.PassLevel(1, LevelIds.Of(1, 60));
        // Cleared, so that only the purchase can spare the player.
        Rules.SkipsNextInterstitial = false;
        Tap("UIStarterPackButton/Root");
        StoreRun.Buy("Card1/BuyButton");
        StoreRun.Collect();
        // If the pack switched ads off, the second return could show none.
        Assert.False(StoreUIModel.Instance.GetNoADSState());
        LeaveForAMinute();
        Assert.Null(Sheet.Shown);
        LeaveForAMinute();
        Assert.IsType<BreakSheet>(Sheet.Shown);
        Shoot("Store_Break");
    }

    void LeaveForAMinute()
    {
        WaitForLoad();
        Stage.TellPaused(true);
        Server.Skip(TimeSpan.FromMinutes(1));
        Stage.TellPaused(false);
        PlaySeconds(1);
    }
}
