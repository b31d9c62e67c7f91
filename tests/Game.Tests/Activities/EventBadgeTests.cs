/*
 * Checks the red badge on four event buttons: it must be off at first, come on when the player can
 * just afford or collect something, and go off once that is taken. The table holds a day and two
 * actions for each button, and one test runs them all in the same way.
 */
using Dwellory.Tools;
using static Dwellory.Tools.CollectionRun;
using static Game.Tests.Samples.LevelEventSamples;

namespace Game.Tests.Activities;

public sealed class EventBadgeTests : LevelEventGame
{
    const int CherryPiece = 21130001;

    /// <summary>For each button at the screen's edge: the day, what just suffices for something, and taking that.</summary>
    static readonly Dictionary<string, (int Day, Action Earn, Action Take)> buttons = new()
    {
        ["UISpringChallengeButton"] = (PetalWeek,
            static () => Player.SetResourceAmount(CherryPiece, Config.Common.GetFragementConfig(CherryPiece)!.UpperLimit, true),
            static () => HomeMap.Map.RewardBuilding(FragmentCard.BuildingOf(CherryPiece)!.Id, autoBuild: true)),
        ["PiggyBankButton"] = (PiggyDay,
            static () => Piggy.AddRandomDiamondData(Piggy.Bank.RewardUp),
            static () => Piggy.SelectNextConfigId()),
        ["UIEasterChallengeButton"] = (EggHunt,
            static () => Eggs.GetStorageActivityData().EggCount = Eggs.GetLockedBuildingCells()[0].m_BuildingPrice,
            static () => Eggs.BuyActivityBuilding(Eggs.GetLockedBuildingCells()[0])),
        ["UIBeachPartyActivityButton"] = (SummerDay,
            static () => Kitchen.SaveCurrencyNum(Beach.GetBuildingsStatus()[0].m_BuildingPrice),
            static () => Beach.AwardBuilding(Beach.GetBuildingsStatus()[0].m_BuildingId)),
    };

    /// <summary>
    /// Only the names go to xUnit as test cases; the test looks up the day and actions itself.
    /// </summary>
    public static TheoryData<string> Buttons => [.. buttons.Keys];

    static EasterChallengeModel Eggs => EasterChallengeModel.Instance;

    [Theory, MemberData(nameof(Buttons))]
    public void A_badge_comes_when_something_can_be_taken_and_goes_with_that(string button)
    {
        var (day, earn, take) = buttons[button];
        ComeBackOn(day + 0.5);
        ClosePopups();
        var badge = UIRoot.Instance.Node.FindDeep(button)!.Part("Root/RedPoint");
        // Read before the first deed, so that a badge that is always on fails too.
        List<bool> shown = [badge.ActiveInTree];
        foreach (var deed in new[] { earn, take })
        {
            // The two deeds of a button belong together. For the egg hunt, the first sets the eggs
            // to exactly the price of the first locked building, and the second buys that
            // building.
            deed();
            // The badge gets this long to follow the deed before it is read.
            PlaySeconds(1.2f);
            shown.Add(badge.ActiveInTree);
        }
        Assert.Equal([false, true, false], shown);
    }
}
