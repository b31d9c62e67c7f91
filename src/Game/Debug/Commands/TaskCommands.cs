/*
 * Moves daily tasks, the seven-day bonus and the level pass forward without waiting or playing.
 * The daily commands go to one manager, the others to their own models or to the event dispatcher.
 * Most leave Closes false, so that they suit repeated clicks.
 */
namespace Dwellory;

/// <summary>Cheats for main and daily tasks, the seven-day bonus and the level pass.</summary>
static class TaskCommands
{
    static DailyTaskManager Daily => GameMain.App.DailyTaskManager;

    public static Comand DrawTask => new("Daily task: draw one\n(id)", Needs.World, Closes: false,
        input => Daily.Debug_RefreshOneTask(input.X));

    public static Comand NextDay => new("Daily task: next day", Needs.World, Closes: false, _ => Daily.Debug_RefreshTask());
    public static Comand FinishCurrent => new("Daily task: finish it", Needs.World, Closes: false, _ => Daily.Debug_finshNowTask());
    public static Comand FinishAll => new("Daily task: finish all", Needs.World, Closes: false, _ => Daily.Debug_finshAllTask());

    public static Comand CheckMainTasks => new("Check the main tasks", Needs.World, Closes: false,
        _ => GameMain.App.MainTaskManager.Debug_CheckConfig());

    public static Comand AnnounceTasks => new("Announce new tasks\n(id, id)", Needs.World, Closes: true, input =>
    {
        // OfType drops an input that holds no number: 5 and an empty field send one event, for 5.
        // Two equal ids send two events.
        foreach (var id in new[] { input.MaybeX, input.MaybeY }.OfType<int>())
            EventDispatcher.Instance.DispatchEvent(new TaskStartEvent(id));
    });

    public static Comand OpenSevenDays => new("Seven days: open", Needs.World, Closes: true, _ => OpenBonus());

    public static Comand NextOfSevenDays => new("Seven days: next day", Needs.World, Closes: true, _ =>
    {
        // The day moves on before the window opens, so that the window is opened for the new day.
        Day7BonusModel.Instance.DebugToNextDay7Bonus();
        OpenBonus();
    });

    public static Comand CheckLevelPass => new("Level pass: pay what is due", Needs.World, Closes: true,
        _ => LevelPassGuideModel.Instance.CheckAutoReward(null));

    public static Comand ShowLevelPassReward => new("Level pass: show a reward", Needs.World, Closes: true,
        _ => LevelPassGuideModel.Instance.DebugAutoReward());

    /// <summary>
    /// Shared by both seven-day commands, so they open the window with the same checks: a failure
    /// is shown to the user, and the claim check is left out.
    /// </summary>
    static void OpenBonus() => Day7BonusModel.Instance.OpenDay7BonusWithCheck(showFailMessage: true, checkClaim: false);
}
