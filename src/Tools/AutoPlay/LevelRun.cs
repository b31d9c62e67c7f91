namespace Dwellory.Tools;

/// <summary>
/// Lets the <see cref="KitchenPlanner"/> play levels in the running game, without waiting for anybody's clock, and leaves each
/// through the windows at its end as a player does.
/// </summary>
static class LevelRun
{
    static readonly string[] goals = ["coins", "dishes", "likes", "combo coins"];

    // On the way out of a level, won or lost.
    static readonly string[] waysOut = ["ConfirmButton", "CloseButton", "close"];

    /// <summary>Seconds between two taps.</summary>
    public static float Pace { get; set; } = RobotController.ActionDelay;

    /// <summary>The game's own robot plays instead.</summary>
    public static bool UsesRobot { get; set; }

    /// <summary>Every so many seconds the player taps something by mistake; 0 for never.</summary>
    public static float SlipSeconds { get; set; }

    /// <summary>What the player takes along, for nothing.</summary>
    public static List<BoostTypeEnum> Boosts { get; set; } = [];

    /// <exception cref="TimeoutException">The level, or a window after it, stands still.</exception>
    public static LevelReport Play(int levelId)
    {
        var report = Watch(Enter(levelId));
        GameRun.PlayUntil(static () =>
        {
            GameRun.Click(waysOut);
            return SceneFsm.mInstance.GetCurrSceneType() == SceneType.World;
        }, $"Nothing leads home from level {LevelIds.NameOf(levelId)}");
        return report;
    }

    /// <summary>Goes into a level as somebody who has just reached it.</summary>
    public static LevelCollection Enter(int levelId)
    {
        ReachLevel(levelId);
        // As the start window does: each try at a lost level is prepared anew, and easier.
        StartCollection.Instance.Init(levelId, null);
        return GameRun.Enter(levelId, Boosts);
    }

    /// <summary>
    /// A level that was given up eases nothing for the next one. Wins in a row count on: they decide how hard made levels are.
    /// </summary>
    public static void ForgetLosses(int map)
    {
        var state = TimelineManager.Instance.getStorageTimelineState(map);
        state.FailCount = Math.Min(state.FailCount, 0);
    }

    /// <summary>What to call in each frame so that the level is played with a tap every so many seconds.</summary>
    public static Action Cook(LevelCollection level, float pace)
    {
        var (planner, taps, nextSlip) = (new KitchenPlanner(level), new CountDownTimer(pace), SlipSeconds);
        return () =>
        {
            if (level.SceneFsmGame.IsPause || !taps.Tick(Time.RealDelta))
                return;
            var slips = SlipSeconds > 0 && level.SceneFsmGame.SceneTotalElapseTime >= nextSlip;
            nextSlip += slips ? SlipSeconds : 0;
            (slips ? Slip(level) : planner.Choose())?.Run();
        };
    }

    static LevelReport Watch(LevelCollection level)
    {
        var (guests, lost, isOver, frames, present) = (0, 0, false, 0, 0);
        (string Key, Delegate Listener)[] listeners =
        [
            (RobotEventConst.C_CustomerOrder, (Customer _) => { guests++; }),
            (RobotEventConst.C_CustomerLeave, (Customer customer) => { lost += customer.OrderController.IsProvideAll(false) ? 0 : 1; }),
            (GameEventConst.C_GameEnd, () => { isOver = true; }),
        ];
        GameEventDispatcher.Instance.AddListeners(listeners);
        level.SceneFsmGame.Robot!.Running = UsesRobot;
        var (cook, result, goalAt) = (Cook(level, Pace), level.LevelResult, (float?)null);
        GameRun.PlayUntil(() =>
        {
            if (!UsesRobot)
                cook();
            if (goalAt is null && result.CurrentScore >= result.NeedScore)
                goalAt = level.SceneFsmGame.SceneTotalElapseTime;
            (frames, present) = (frames + 1, present + level.CustomerMgr.CustomerBornList.Count);
            return isOver;
        }, $"Level {LevelIds.NameOf(level.LevelId)} doesn't end");
        GameEventDispatcher.Instance.RemoveListeners(listeners);

        return new LevelReport(level.LevelId, result.IsSuccess, level.SceneFsmGame.SceneTotalElapseTime, present / (float)frames,
            guests, lost, goals[(int)result.G_PassType], result.CurrentScore, result.NeedScore, goalAt,
            result.TriggeredFailedType);
    }

    /// <summary>Taps anything that answers: a topping for nobody, batter that burns.</summary>
    static RobotAction? Slip(LevelCollection level)
    {
        var desk = level.DeskCtr;
        List<BaseComponent> things = [.. desk.FoodComponents.Where(static place => place.IsUnlock),
            .. desk.CookComponents.Where(static machine => machine.IsUnlock)];
        things.RemoveAll(static thing => !thing.Precheck_OnBtnClick());
        return things.Count > 0 ? new RobotAction(things[Stage.Random.Next(things.Count)]) : null;
    }

    /// <summary>Gives the player what somebody has who reaches a level: all levels before it, and every upgrade that is open.</summary>
    static void ReachLevel(int levelId)
    {
        var (player, map) = (UserDataMoudule.Instance, LevelIds.MapOf(levelId));
        player.StorageCook.LevelProgressDic[map] = levelId;
        player.SetMaxPassedLevelId(map, levelId - 1);
        foreach (var item in Config.Maps.MapConfigDict[map].UpgradeConfigs.Where(row => row.UnlockLevelId <= levelId)
            .GroupBy(static row => row.Id))
            player.SetUpgradeItemLevel(map, item.Key, item.Max(static row => row.Level));
    }
}
