/*
 * Taps through the events' windows and compares what the analytics received with the expected
 * lines. Walk travels to a day, clears the screen, forgets earlier reports and taps the given
 * buttons in turn; the check after it then covers just those taps. All walks share one game and
 * one StoreReports, so they build on each other's state and go through the days in this order.
 */
using Game.Tests.Store;
using static Dwellory.Tools.CollectionRun;
using static Game.Tests.Samples.LevelEventSamples;

namespace Game.Tests.Activities;

/// <summary>What the server's analytics hear of each event, under the analytics' own type.</summary>
public sealed class EventReportTests : LevelEventGame
{
    readonly StoreReports reports;

    /// <summary>
    /// Server belongs to the base class and exists only once that is constructed, so this can't be
    /// a field initialiser.
    /// </summary>
    public EventReportTests() => reports = new(Server);

    [Fact]
    public void Each_event_reports_its_taps_under_its_own_type()
    {
        Walk(PetalWeek, "UISpringChallengeButton/Root", "InformationButton", "UISpringChallengeMainNotice/Root/SpinButton");
        // The first text names the types to look at, separated by spaces. Each line of the second
        // is one report: type, action, the event's id and then its values. The 0 at the end of an
        // id marks the first round.
        reports.Assert("SpinDecorationCollect", """
            SpinDecorationCollect PopMain petalweek0 0 lobby
            SpinDecorationCollect PopHelp petalweek0 0 0
            SpinDecorationCollect Play petalweek0 0
            SpinDecorationCollect ShowIcon petalweek0 lobby
            """);

        // The piggy bank and the streak share this day, so one walk covers both, and each must
        // report under its own type.
        Walk(StreakDay, "PiggyBankButton/Root", "NextButton", "HelpButton", "Anywhere", "CanNotBuyButton", "RetryButton",
            "WinStreakStartUiSchedule/Root", "PlayerButton");
        reports.Assert("PiggyBank WinStreak", """
            PiggyBank PopEventPromotion piggybank0 1
            PiggyBank PopMain piggybank0 1 0
            PiggyBank PopHelp piggybank0
            PiggyBank ShowIcon piggybank0 lobby
            PiggyBank Play piggybank0 1 100
            WinStreak ShowIcon winstreak0 1000023 0
            WinStreak PopEventPromotion winstreak0 lobby
            WinStreak Play winstreak0 1000023
            """);

        Walk(LanternWeek + 1, "UILanternFestivalButton/Root", "Root/SpinButton");
        reports.Assert("ChineseNewYear2020", """
            ChineseNewYear2020 PopMain lanternweek0 0 lobby
            ChineseNewYear2020 Play lanternweek0 0
            ChineseNewYear2020 ShowIcon lanternweek0 lobby
            """);

        Walk(CloverChests, "UIOpenTreasureBoxActivityButton/Root", "OnceButton");
        reports.Assert("TreasureChest", "TreasureChest Open1Time cloverchests0");

        Walk(RushDay, "UIEasterChallengeButton/Root", "ShowButton", "GoBackButton", "LevelRushButton/Root", "PlayerButton");
        // Going back from the egg hunt leads to the rush on the same day, so both types are
        // checked together.
        reports.Assert("EasterSpin2020 LevelRush", """
            EasterSpin2020 PopMain egghunt0 0 lobby
            EasterSpin2020 ViewReward egghunt0 0
            EasterSpin2020 ShowIcon egghunt0 lobby
            LevelRush PopMain levelrush0
            LevelRush Play levelrush0
            """);

        Walk(SummerDay, "UIActivityRestaurantButton/Root", "UIPropRushFloatingObject/Root", "PlayerButton");
        // The restaurant's entry is expected twice, before and after the rush's window, since that
        // window comes in between.
        reports.Assert("ExternalRestaurant PropRush", """
            ExternalRestaurant PopLevelEntry summerkitchen0 5000001
            PropRush PopMain proprush0 0 0
            ExternalRestaurant ShowIcon summerkitchen0 lobby
            ExternalRestaurant PopLevelEntry summerkitchen0 5000001
            PropRush Play proprush0 0
            """);
    }

    void Walk(int day, params string[] buttons)
    {
        ComeBackOn(day + 0.5);
        ClosePopups();
        // Must come after ClosePopups: the homecoming and its popups send reports too, which would
        // otherwise count as answers to the taps.
        reports.Forget();
        foreach (var button in buttons)
        {
            Tap(button);
            // Gives the window time to open, so that the next button exists and the report is
            // sent.
            PlaySeconds(1);
        }
    }
}
