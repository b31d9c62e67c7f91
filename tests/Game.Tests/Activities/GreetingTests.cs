/*
 * Checks how often events greet the player at home. Greet runs one named step and tells whether it
 * showed something, so a second call shows whether the step holds back. The first test covers
 * events that invite daily, the second the piggy bank.
 */
using Dwellory.Tools;
using static Dwellory.Tools.CollectionRun;
using static Game.Tests.Samples.LevelEventSamples;

namespace Game.Tests.Activities;

public sealed class GreetingTests : LevelEventGame
{
    [Theory]
    [InlineData(PetalWeek, "CheckSpringChallengeActivity")]
    [InlineData(StreakDay, "CheckWinStreak")]
    [InlineData(LanternWeek, "CheckLanternFestival")]
    [InlineData(CloverChests, "CheckGreenbackActivity")]
    [InlineData(EggHunt, "CheckEasterChallengeActivity")]
    [InlineData(RushDay, "CheckLevelRush")]
    [InlineData(SummerDay, "CheckBeachPartyActivity")]
    [InlineData(SummerDay, "CheckActivityRestaurant")]
    [InlineData(SummerDay, "CheckPropsRush")]
    public void An_event_invites_once_a_day_and_only_as_long_as_it_can_be_played(int day, string step)
    {
        ComeBackOn(day + 0.5);
        PlayUntil(static () => ActivityModel.Instance.HasList);
        Greet(step); // the homecoming may have done so already
        Assert.False(Greet(step));
        // A new day allows one more invitation, while the event is still on.
        SkipTo(day + 1.5);
        Assert.True(Greet(step));
        PlaySeconds(1.2f);
        // Something must really have opened above the main window.
        Assert.IsNotType<UIWorldMainController>(Habits.TopWindow);
        Assert.False(Greet(step));
        // A week after the first visit the event is over, so even a new day brings no invitation.
        SkipTo(day + 7.5);
        Assert.False(Greet(step));
    }

    [Fact]
    public void The_bank_shows_itself_after_a_start_and_once_more_when_it_is_full()
    {
        const string Step = "CheckAotuOpenPiggyBank";
        ComeBackOn(PiggyDay + 0.5);
        // The second call runs only if the first showed something.
        _ = Greet(Step) && Greet(Step); // the very first time a talk comes before
        Assert.False(Greet(Step));
        Piggy.AddRandomDiamondData(Piggy.Bank.RewardUp);
        // The pair is evaluated from left to right: the full bank shows once, then no more.
        Assert.Equal((true, false), (Greet(Step), Greet(Step)));
    }
}
