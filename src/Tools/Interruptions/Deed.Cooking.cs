/*
 * Lists the deeds that end a cooking level, won or lost, with the steps they share. Prepare leaves
 * the player inside the level, through Enter or the longer set-up in WinOn, before the first
 * moment is kept. Play then ends the level, and ComeHome waits for the home. A win counts as
 * decided once its completed notice opens, a loss once the failed window does. BeGreeted, Win and
 * WinAndListen serve the event deeds too.
 */
namespace Dwellory.Tools;

partial record Deed
{
    const int Diner = ConstDefine.BUILDING_POINT_DINER;

    /// <summary>
    /// A property and not a field: All is filled by a static initializer, and the order of those
    /// across partial declarations is not defined.
    /// </summary>
    static Deed[] CookingDeeds =>
    [
        new("a won level", static () => Enter(5), Win, IsOpen<UICookingLevelCompletedNoticeController>),
        new("a lost level", static () => Enter(15), static () =>
        {
            Level.SceneFsmGame.OnGameEnd();
            GameRun.Tap("UI/CloseButton");
            ComeHome();
        }, IsOpen<UICookingLevelFailedUIController>),
        new("the first level", static () => Enter(1), WinAndListen, IsOpen<UICookingLevelCompletedNoticeController>) { News = [10100501, 1005001] },
        new("the level that finds the candy maker", static () => Enter(8), WinAndListen, IsOpen<UICookingLevelCompletedNoticeController>)
        {
            News = [10100901, 10100911, 1011101, 1011601],
        },
        WinOn("piggy bank", 7),
        WinOn("win streak", 8),
        WinOn("level rush", 29),
    ];

    /// <summary>Wins a level on a day of the calendar of live events.</summary>
    static Deed WinOn(string happening, int day) => new($"a level won for the {happening}", static () =>
    {
        HomeMap.BuildUpTo(AppleTree);
        HomeMap.TakeRewards();
        UserDataMoudule.Instance.PassLevel(1, LevelIds.Of(1, 22));
        GameRun.Play(120);
        BeGreeted();
        GameRun.Enter(LevelIds.Of(1, 23));
    }, Win, IsOpen<UICookingLevelCompletedNoticeController>)
    { Configure = options => options with { CalendarDay = day } };

    /// <summary>Sends away all that greets a player once a day: it would lead elsewhere.</summary>
    static void BeGreeted()
    {
        foreach (var step in GameMain.App.WorldMgr.PopupSteps)
        {
            _ = step.Run();
            // The list is copied first, since closing a window may change the set being walked.
            foreach (var window in Habits.OpenWindows.Where(static window => window is not UIWorldMainController).ToList())
                window.Close();
            GameRun.Play(1);
        }
    }

    static LevelCollection Level => GameGuideManager.Instance.LevelCollection!;

    /// <summary>Goes into a level of the diner as somebody who has just reached it.</summary>
    static void Enter(int number)
    {
        HomeMap.BuildUpTo(Diner);
        HomeMap.TakeRewards();
        // Enter(5) marks level 4 as passed and then starts level 5.
        UserDataMoudule.Instance.PassLevel(1, LevelIds.Of(1, number - 1));
        GameRun.Enter(LevelIds.Of(1, number));
    }

    static void Win()
    {
        // The result is set before the win is announced, and the button is tapped only after the
        // reward window has opened.
        Level.LevelResult.DebugForceSuccess();
        Level.SceneFsmGame.OnGameWin();
        GameRun.PlayUntil(IsOpen<UICookingCompleteRewardController>);
        GameRun.Play(60);
        GameRun.Tap("ConfirmButton");
        ComeHome();
    }

    static void WinAndListen()
    {
        Win();
        Interruption.Accept();
    }

    /// <summary>
    /// Being at home is not enough: the loading cover must be gone too, or later taps could meet
    /// it.
    /// </summary>
    static void ComeHome() => GameRun.PlayUntil(static () => SceneFsm.IsAtHome && !UIRoot.Instance.IsShowingCookingLoading());
}
