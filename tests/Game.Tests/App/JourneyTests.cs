/*
 * Plays the first hour with two simulated players, each with a fixed seed. The steady one must
 * reach the Terrace in time without long gaps or early offers; the monkey must merely not get
 * stuck. The journey's lines are collected to explain a failure.
 */
using Dwellory.Tools;

namespace Game.Tests.App;

/// <summary>The first hour, by pointer and keys alone. A logged error fails these as it fails every test.</summary>
public sealed class JourneyTests
{
    [Fact]
    public void A_steady_player_lights_the_Terrace_lantern_in_the_first_hour_and_gets_on_all_the_time()
    {
        List<string> lines = [];
        using var journey = new Journey(JourneyPlayer.Steady, seed: 1, pictures: null, lines.Add);
        // Playing in steps of one minute allows a look at the windows seen so far and ends the
        // journey once the Terrace is lit.
        for (var minute = 0; minute < 60 && journey.Milestones.TerraceMinute is null; minute++)
        {
            journey.PlayMinutes(1);
            // The ban on offers holds until level 10 of the first restaurant is unlocked, and is
            // no longer checked after that.
            if (journey.Milestones.TerraceMinute is null && UserDataMoudule.Instance.GetMaxUnlockLevelId() < LevelIds.Of(1, 10))
                Assert.DoesNotContain(journey.Seen, AsksForSomething);
        }
        // A Terrace that was not reached leaves TerraceMinute null, which fails the range.
        // Lighting it before minute 30 fails, too, so the bounds guard against a game that is too
        // easy.
        Assert.True(journey is
        {
            Milestones: { TerraceMinute: >= 30 and <= 60, LongestGapMinutes: <= 10 }, Novelties.LongestLullMinutes: <= 6,
            LongestWait: <= 60, IsStuck: false,
        }, string.Join('\n', lines));
    }

    /// <summary>Offers but for the wheel's gift, videos and questions.</summary>
    static bool AsksForSomething(Type window) =>
        window.IsSubclassOf(typeof(OfferWindow)) && window != typeof(UISpinSpecialGiftMianController)
        || window.IsSubclassOf(typeof(StorePromotionWindow))
        || ((Type[])[
            typeof(RewardVideoController), typeof(UIMysteryGiftController), typeof(UISpinNoticeGetEnergyBuyVideoController),
            typeof(PromoController), typeof(RateUsController), typeof(FBLikeController), typeof(FBLoginFirstController),
        ]).Contains(window);

    [Fact]
    public void A_monkey_never_gets_stuck()
    {
        List<string> lines = [];
        using var journey = new Journey(JourneyPlayer.Monkey, seed: 1, pictures: null, lines.Add);
        journey.PlayMinutes(60);
        Assert.False(journey.IsStuck, string.Join('\n', lines));
    }
}
