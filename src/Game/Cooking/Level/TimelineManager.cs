/*
 * Keeps two numbers per map in the save: the player's tier, and a streak that counts losses up and
 * wins down. The finish event calls OnGameFinish, which turns the result, less the help of boosts,
 * into steps for CountWins or CountLosses. The rest of the class builds on the outcome: the streak
 * decides how many things get easier, the tier from which ranges a level is made. InitImmediately
 * has to run first, or no result arrives here.
 */
namespace Dwellory;

/// <summary>
/// Fits the levels to the player, map by map: makes a level easier after each loss, remembers how well the player does, and
/// makes the levels that nobody has written.
/// </summary>
public sealed partial class TimelineManager : Manager<TimelineManager>
{
    /// <summary>Of those who have not been rated yet.</summary>
    const int FirstTier = 4;

    static StorageTimeline Save => StorageManager.Instance.GetStorage<StorageCook>().Timeline;

    public override void InitImmediately() => GameEventDispatcher.Instance.AddListener(RobotEventConst.C_GameFinish, OnGameFinish);

    protected override void OnDestroyed()
    {
        if (GameEventDispatcher.Instance.Alive())
            GameEventDispatcher.Instance.RemoveListener(RobotEventConst.C_GameFinish, OnGameFinish);
    }

    public StorageTimelineState getStorageTimelineState(int mapId) => Save.States.Require(mapId);
    public StorageTimelineLevelData getStorageTimelineLevelData(int mapId) => Save.LevelDatas.Require(mapId);

    /// <summary>0 when the player was never rated there.</summary>
    public int GetPlayerTier(int mapId) => getStorageTimelineState(mapId).PlayerTier;

    /// <summary>
    /// Not a plain read: a tier of 0 is replaced by FirstTier in the save. Gives null when the
    /// table has no row for the tier.
    /// </summary>
    public PlayerTierConfig? GetPlayerTierConfig(int mapId)
    {
        var state = getStorageTimelineState(mapId);
        if (state.PlayerTier == 0)
            state.PlayerTier = FirstTier;
        return Config.Common.PlayerTierConfigs.Find(row => row.Tier == state.PlayerTier);
    }

    /// <summary>All tiers as JSON, for the developers.</summary>
    public string getPlayerTiers() =>
        System.Text.Json.JsonSerializer.Serialize(
            Save.States.ToDictionary(static entry => entry.Key.ToString(), static entry => entry.Value.PlayerTier));

    /// <summary>Rates the player anew after a try. What boosts have done is taken off.</summary>
    public void OnGameFinish(int levelId, LevelInfo levelInfo, int winRateCount, List<int> activeBufs)
    {
        if (winRateCount < 1)
            return;
        var state = getStorageTimelineState(LevelIds.MapOf(levelId));
        var isWon = levelInfo.LevelResult == "pass";
        var score = (isWon ? 1 : -1) - HelpOf(levelInfo, activeBufs);
        // Floor rounds against the player: with help of 0.3 a win scores 0.7 and takes no step,
        // while a loss scores -1.3 and counts as two.
        var steps = (int)MathF.Floor(score);
        if (steps > 0)
            CountWins(state, steps);
        else if (steps < 0)
            CountLosses(state, -steps);
        // A win with much help may take no step or even count as a loss. The streak of losses ends
        // here all the same, but a tier lost on the way stays lost.
        if (isWon && state.FailCount > 0)
            state.FailCount = 0;
        DebugUtil.Log($"[timeline] tier: {state.PlayerTier} losses in a row: {state.FailCount} delta: {steps} score: {score}");
    }

    static float HelpOf(LevelInfo info, List<int> given)
    {
        var rules = Config.Common.DynamicTimelineConfig;
        return Lasting(info.BoostInstanctCook, BoostTypeEnum.E_InstantCook, rules.BoostInstanctCookScore)
            + Lasting(info.BoostNoBurn, BoostTypeEnum.E_SupperCook, rules.BoostNoBurnScore)
            + Lasting(info.BoostAutoServe, BoostTypeEnum.E_AutoServe, rules.BoostAutoServeScore)
            + (info.LevelMode == nameof(GamePassTypeEnum.E_Coin)
                ? Lasting(info.BoostDoubleCoins, BoostTypeEnum.E_DoubleProfit, rules.BoostDoubleCoinsScore)
                : 0)
            + info.BoostRespawn * rules.BoostRespawnScore
            + info.BoostMoreCustomer * rules.BoostMoreCustomerScore
            + info.BoostMoreCustomerAd * rules.BoostMoreCustomerAdScore
            + info.BoostMoreTime * rules.BoostMoreTimeScore
            + info.BoostMoreTimeAd * rules.BoostMoreTimeAdScore;

        // Counts once however often the boost was used, and not at all if given lists it; the
        // respawn, customer and time boosts above count per use.
        float Lasting(uint isUsed, BoostTypeEnum boost, float score) => isUsed > 0 && !given.Contains((int)boost) ? score : 0;
    }

    // The streak is one number: losses count up, wins down.
    static void CountWins(StorageTimelineState state, int steps)
    {
        if (state.FailCount > 0)
            state.FailCount = 0;
        var thresholds = Config.Common.DynamicTimelineConfig.PlayerTierIncControl;
        // With a threshold of 3 the streak goes -1, -2, -3, and the third win raises the tier, as
        // -3 + 3 is below 1. At tier 0 or past the end of the thresholds no win is counted.
        for (; state.PlayerTier > 0 && steps > 0 && state.PlayerTier <= thresholds.Count; steps--)
            if (--state.FailCount + thresholds[state.PlayerTier - 1] < 1)
            {
                state.PlayerTier++;
                state.FailCount = 0;
            }
    }

    static void CountLosses(StorageTimelineState state, int steps)
    {
        if (state.FailCount < 0)
            state.FailCount = 0;
        // The first four losses in a row each cost a tier, but never below 1: from 4 the player
        // goes to 3, 2, 1 and stays. Later losses only lengthen the streak.
        for (; steps > 0; steps--)
            if (++state.FailCount <= 4 && state.PlayerTier >= 2)
                state.PlayerTier--;
    }
}
