/*
 * Answers which map, round and world a level belongs to, and what it is called. Rounds are config
 * rows whose inclusive range of level ids is kept as text; Region parses it anew on each call. The
 * lookups build on each other, from level to round to world, and give 0 or null where no row
 * matches.
 */
namespace Dwellory;

// Rounds know levels with stages: the level × 10 + its stage, so that 1000021 is the second level of the first restaurant.
public static partial class CommonUtils
{
    public static int GetMapIdByLevelId(int levelId) => LevelIds.MapOf(levelId);
    public static int GetSubLevelFromLevelId(int levelId) => levelId % 10;

    public static string ConvertLevelName(int levelId) => LevelIds.NameOf(levelId);

    public static string GetLevelTitle(string levelName) => LevelSigns.TitleOf(levelName);

    public static string? GetDisplayIDByLevelId(int levelId) => GetLevelCfgByLevelId(Math.Max(levelId, LevelIds.First))?.GetLevelName();

    public static CopyConfig? GetLevelCfgByLevelId(int levelId) => Config.Maps.GetCopyConfig(levelId);

    public static int GetRoundIdByLevelId(int levelId) => GetRoundIdAndConfigByLevelId(levelId, out _);

    public static int GetRoundIdAndConfigByLevelId(int levelId, out RoundConfig? round)
    {
        // The tuple pattern matches every row and only names the two ends; the first row whose
        // range holds the level wins.
        round = Config.Common.RoundConfigs.Find(row => Region(row) is var (start, end) && start <= levelId && levelId <= end);
        return round?.Id ?? 0;
    }

    /// <summary>
    /// Looks only at the start, so a level past the end of a range still gets a round. This relies
    /// on rows sorted by rising start.
    /// </summary>
    public static int DebugGetRoundIdByLevelId(int levelId) =>
        Config.Common.RoundConfigs.FindLast(row => Region(row).Start <= levelId)?.Id ?? 0;

    public static RoundConfig? GetRoundConfig(int roundId) => Config.Common.RoundConfigs.Find(row => row.Id == roundId);
    public static int GetWorldIdByRoundId(int roundId) => GetRoundConfig(roundId)?.WorldId ?? 0;
    public static int GetWorldIdByLevelId(int levelId) => GetWorldIdByRoundId(GetRoundIdByLevelId(levelId));

    public static int GetWorldIdByMapId(int mapId) => Config.Worlds.GetWorldId(mapId);

    public static int GetFirstLevelIdInRound(int roundId) => GetRoundConfig(roundId) is { } round ? Region(round).Start : 0;

    /// <summary>
    /// DefaultIfEmpty puts in a 0, as Min would throw for a world without rounds.
    /// </summary>
    public static int GetFirstRoundIdInWorld(int worldId) =>
        Config.Common.RoundConfigs.Where(row => row.WorldId == worldId).Select(static row => row.Id).DefaultIfEmpty().Min();

    /// <summary>The first stage of the level before; the first level of all stays itself.</summary>
    public static int GetLastLevel(int levelId)
    {
        var rounds = Config.Common.RoundConfigs;
        var at = rounds.FindIndex(row => Region(row) is var (start, end) && start <= levelId && levelId <= end);
        // Inside a round, or in none, arithmetic is enough: 1000023 - 3 - 9 = 1000011. At the
        // start of a round the answer comes from the row before it: an End of 1000103 gives
        // 1000101.
        if (at < 0 || Region(rounds[at]).Start != levelId)
            return levelId - levelId % 10 - 9;
        return at == 0 ? levelId : Region(rounds[at - 1]).End / 10 * 10 + 1;
    }

    public static void GetUpgradeTotalLevelInMap(MapConfigSet map, out int foodLevels, out int cookerLevels) =>
        (foodLevels, cookerLevels) = KitchenLevels.TotalsOf(map);

    public static bool IsLevelUnlocked(int levelId) => UserDataMoudule.Instance.IsLevelUnlocked(levelId);

    static (int Start, int End) Region(RoundConfig round)
    {
        GetStartAndEndValue(round.LevelRegion, out var start, out var end);
        return (start, end);
    }
}
