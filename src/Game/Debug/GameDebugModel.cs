/*
 * Offers commands that end a running level, change its speed or switch its robot. Init stores the
 * level, and the actions reach it through Level and Game only when clicked. So GetCfg may be
 * called before Init, and its rows act on the level that was stored last.
 */
namespace Dwellory;

/// <summary>The commands that act on a running level.</summary>
public sealed class GameDebugModel : Manager<GameDebugModel>
{
    /// <summary>The level from which the panel was opened last.</summary>
    public LevelCollection? LevelCollection { get; set; }

    LevelCollection Level => CommandInput.Found(LevelCollection);
    SceneFsmGame Game => Level.SceneFsmGame;

    public void Init(LevelCollection lvCollection) => LevelCollection = lvCollection;

    public List<Comand> GetCfg() =>
    [
        Row("Robot on / off", _ => CommandInput.Found(Game.Robot).Running ^= true),
        Row("Win now", _ =>
        {
            // Success must be forced before the end event, because "Lose now" sends the same event
            // without it.
            Level.LevelResult.DebugForceSuccess();
            End();
        }),
        Row("Lose now", _ => End()),
        Row("Set speed\n(above 0)", input => Game.SetSpeedRatio(input.First == "" ? 0 : input.Decimal)),
        Row("Speed +1", _ => Game.SetSpeedRatio(Game.GameSpeedRatio + 1)),
        Row("Speed -1", _ => Game.SetSpeedRatio(Game.GameSpeedRatio - 1)),
        Row("Speed 3", _ => Game.SetSpeedRatio(3)),
        Row("Speed 5", _ => Game.SetSpeedRatio(5)),
        Row("Speed 10", _ => Game.SetSpeedRatio(10)),
        Row("Usual speed", _ => Game.SetSpeedRatio(1)),
    ];

    /// <summary>
    /// No row demands an input or a world beforehand; the level itself is looked up when the action
    /// runs.
    /// </summary>
    static Comand Row(string title, Action<CommandInput> action) => new(title, Needs.Nothing, Closes: true, action);

    static void End() => GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GameEnd);
}
