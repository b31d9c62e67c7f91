/*
 * Sets up the windows of the piggy bank, the win streak, the level rush and the summer events.
 * Piggy, Streak and Summer each tie a window to the day of its event and share one pattern:
 * Qualify first, then give the event some progress, then open the window. Progress is written
 * straight into the models, so no levels are played for it.
 */
using Dwellory.Tools;

namespace Game.Tests.Samples;

/// <summary>The events that are fed by cooking levels.</summary>
static class LevelEventSamples
{
    public const int PiggyDay = 7, StreakDay = 8, RushDay = 29, SummerDay = 35;

    public static readonly WindowSample[] All =
    [
        Piggy(PiggyBankMainUIController.Path),
        Piggy(PiggyBankHelpController.Path),
        Piggy(PiggyBankWarningController.Path),
        Piggy(PiggyBankLeadController.Path),
        Piggy(PiggyBankRewardController.Path),
        Piggy(PiggyBankRewardAniController.Path),
        Streak("WinStreak/WinStreakNotice"),
        Streak("WinStreak/WinStreakWarning"),
        new(LevelRushMainUIController.Path, static () =>
        {
            Qualify();
            // The state is brought up to date after the player qualifies and before the activity's
            // storage is read and changed.
            LevelRushActivityModel.Instance.UpdateActivityState();
            LevelRushActivityModel.Instance.GetStorageActivityData().CompleteLevels = 4;
            UIManager.Instance.OpenWindow<LevelRushMainUIController>();
        }, Day: RushDay),
        new(LevelRushGetRewardController.Path, static () =>
            UIManager.Instance.OpenWindow<LevelRushGetRewardController>()!.ShowRewards([new(101, 30), new(302, 3600)], null)),
        Summer(UIActivityRestaurantNoticeController.Path),
        Summer(UIActivityRestaurantRewardAniController.Path),
        Summer(UIActivityRestaurantStartUIController.Path, static () => ActivityRestaurantModel.Instance.OpenStartUI()),
        Summer(UIBeachPartyActivityMainUIController.Path),
        Summer(UIBeachPartyActivityStageShowNiticeController.Path),
        Summer(UIPropsRushNoticeController.Path),
        Summer(UIPropsRushConfirmNoticeController.Path),
    ];

    /// <summary>Brings the player so far that all these events admit them.</summary>
    public static void Qualify()
    {
        // Building comes first, then the rewards that it leaves are taken, so that they don't wait
        // in front of the event's window.
        HomeMap.BuildUpTo(3101670);
        HomeMap.TakeRewards();
        UserDataMoudule.Instance.PassLevel(1, LevelIds.Of(1, 22));
    }

    static WindowSample Piggy(string window) => new(window, () =>
    {
        Qualify();
        PiggyBankActivityModel.Instance.AddFreeDiamonds();
        PiggyBankActivityModel.Instance.AddRandomDiamondData(246);
        UIManager.Instance.OpenWindow(window);
    }, Day: PiggyDay);

    static WindowSample Streak(string window) => new(window, () =>
    {
        Qualify();
        // The event doesn't open at once after Qualify, so the game runs on until it has; only
        // then is the number of wins set.
        GameRun.PlayUntil(static () => WinStreakActivityModel.Instance.IsActivityOpened(), "The win streak's windows don't come");
        WinStreakActivityModel.Instance.SetWinLevelContinuousAmount(2);
        UIManager.Instance.OpenWindow(window);
    }, Day: StreakDay);

    static WindowSample Summer(string window, Action? open = null) => new(window, () =>
    {
        Qualify();
        // The call takes the new total, not the gain: a player with 30 is saved with 200.
        ActivityRestaurantModel.Instance.SaveCurrencyNum(ActivityRestaurantModel.Instance.GetTotalCurrencyNum() + 170);
        BeachPartyActivityModel.Instance.AwardBuilding(33001106);
        (open ?? (() => UIManager.Instance.OpenWindow(window)))();
        // Another window may come up over the one wanted. It is closed only if its canvas lies
        // higher, say 12 over 10. If the wanted window is itself on top, the two orders are equal
        // and it stays open.
        if (Habits.TopWindow is { } sale && sale.Node.Get<Canvas>()!.Order > UIManager.Instance.GetUIWindow<UIWindow>(window)!.Node.Get<Canvas>()!.Order)
            sale.Close();
    }, Day: SummerDay);
}
